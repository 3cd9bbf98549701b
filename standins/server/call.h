// One command being answered: its parameters, its player and its element of the reply.
#pragma once

#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "core/records/reward_slot.h"
#include "engine/record.h"
#include "standins/server/world.h"

// Ends a command with `"success": false`, undoing all that it has changed.
struct Refusal : std::runtime_error {
  enum class CodeIn { Result, Element };

  explicit Refusal(const std::string& reason, std::optional<int> code = {},
                   CodeIn place = CodeIn::Result)
      : std::runtime_error(reason), code(code), place(place) {}

  // Where the game tells refusals apart, it reads this as `result.code` or as the element's `code`.
  std::optional<int> code;
  CodeIn place;
};

class Call {
 public:
  Call(World& world, const Json& params, std::string playerId);

  // Runs the handler of that name, and saves what it did to the player.
  void Run(std::string_view command);

  // A parameter that must be there. Numbers and their texts stand for each other.
  template <class T>
  T Param(std::string_view key) const {
    const Json* member = FindMember(params, key);
    T value{};
    if (!member || !ReadJson(*member, value)) throw Refusal("bad " + std::string(key));
    return value;
  }
  template <class T>
  T Param(std::string_view key, T fallback) const {
    if (const Json* member = FindMember(params, key)) ReadJson(*member, fallback);
    return fallback;
  }

  bool HasPlayer();
  // Changes to it are saved. Refuses when the command names no known player.
  UserInfo_Jons& Player();
  // Refuses when the player has too few coins.
  void Charge(int coins);

  // Whether the player has sent these very parameters before; from now on they have. The hash in
  // them tells a result from another with the same figures.
  bool IsRepeatedResult();
  // The game repeats a purchase whose answer it did not get. The hash tells a repeat from a new
  // wish.
  bool IsRepeatedPurchase();

  // The player's record of that name; the default one until it is first saved.
  template <class T>
  T Load(const std::string& name) {
    return world.Load<T>(Player().br_uid, name);
  }
  template <class T>
  void Save(const std::string& name, const T& record) {
    world.Save(Player().br_uid, name, record);
  }

  World& world;
  const Json& params;
  const std::string playerId;
  // The keys of the reply element besides `id` and `success`.
  Json answer = {{"result", Json::object()}};

 private:
  std::optional<UserInfo_Jons> player;
};

// Adds the rewards that are items to the player's stock. The timed ones are the device's to keep.
void GrantItems(Call& call, const std::vector<RewardSlot>& rewards);
// 0 once the moment has passed.
int SecondsUntil(const Call& call, std::int64_t moment);
