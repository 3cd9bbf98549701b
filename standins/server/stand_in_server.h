// A small local stand-in for the game's server: a function from request to reply over one SQLite
// file. It answers what the game sends and nothing more, and it also plays the country lookup, the
// reachability probe, the language and picture hosts and the far side of the social network. It
// trusts its callers, so it belongs on this machine.
//
// The commands are in commands/, one file for each feature; command_table.h says how to add one.
#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

#include "engine/record.h"

class Clock;
struct HttpResponse;
class World;

class StandInServer {
 public:
  // Nothing is opened or read before a command needs it.
  StandInServer(std::filesystem::path dataFolder, const Clock& clock);
  ~StandInServer();

  // `path` is without the query; `body` is a form.
  HttpResponse Answer(std::string_view path, std::string_view body);
  // One command or an array of them. The answer is always an array, with one element for each.
  Json Execute(const Json& message);

  // For tests that set the scene.
  World& GetWorld();

  // What the country lookup answers.
  std::string countryCode = "US";
  // Whether the game has an address for its privacy policy. Set it before the first command.
  bool hasPolicyPage = false;
  // The address at which the game reaches it. Whoever serves it sets this.
  std::string host;

 private:
  void Open();
  void StartOver();
  Json ExecuteOrRecover(const Json& command);
  Json ExecuteOne(const Json& command);
  HttpResponse Route(std::string_view path, std::string_view body);
  HttpResponse AnswerCommands(std::string_view form);

  std::filesystem::path dataFolder;
  const Clock& clock;
  // Made once, because the chat holds on to it.
  std::unique_ptr<World> world;
  bool isOpen = false;
};
