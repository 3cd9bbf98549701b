/*
 * Turns each kind of outside data into a fuzz target: Seeds builds sound inputs from the game's
 * own data, and Feed runs one input through the real reader. Input that the reader refuses is
 * dropped quietly or checked for a consistent refusal. Input that it accepts must keep the
 * promises passed to Require, which throws when one is broken. FuzzTargets ties names to functions
 * that make the targets, so a caller can list the names without starting a game.
 */
#include "fuzz/fuzz_target.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "core/game_data_manager.h"
#include "core/zip_codec.h"
#include "engine/draw/picture.h"
#include "engine/log.h"
#include "engine/strings.h"
#include "features/teams/chat/team_chat_message.h"
#include "net/network_manager.h"
#include "platform/files.h"
#include "platform/socket_io_packet.h"
#include "platform/web_socket_frames.h"
#include "puzzle/board/data_parsing_manager.h"
#include "puzzle/cascade/level_check.h"
#include "standins/server/languages.h"
#include "support/game.h"
#include "support/sign_in.h"
#include "ui/locale_manager.h"

namespace {

std::string PackedLevels() { return Files::ReadResource("InitData/GameLevelData").value(); }

// A level and its further boards, as the server sends them.
class LevelRecord final : public FuzzTarget {
  std::vector<std::string> Seeds() override {
    const std::string text = Decompressor(PackedLevels()).Finish().value();
    // Only the first pack of levels is used.
    const auto packed = ParseRecord<std::vector<GameLevelDataContainer>>(text).value().at(0);
    std::vector<std::string> seeds;
    for (const GameInfo_Json& level : packed.gameRankList) {
      NewGameLevelDataContainer one{{level}, packed.subGameList};
      // Each seed carries one level and just the further boards that share its gid, which keeps it
      // short and still complete.
      std::erase_if(one.game_sub, [&](const auto& board) { return board.gid != level.gid; });
      seeds.push_back(ToJsonText(one));
    }
    return seeds;
  }

  void Feed(std::string_view input) override {
    const auto levels = ParseRecord<NewGameLevelDataContainer>(input);
    if (!levels) return;
    for (const GameInfo_Json& level : levels->game) {
      // The check for faults runs only on levels that passed the check of their form. A fault it
      // finds is a fair result and is not looked at; what counts is that the search ends without a
      // crash.
      if (DataParsingManager::IsWellFormed(level)) FindLevelFault(level, levels->game_sub);
    }
  }
};

class CompressedFile final : public FuzzTarget {
  std::vector<std::string> Seeds() override {
    // The last seed is a compressed empty text, the smallest sound file there is.
    return {PackedLevels(), Compress(GameDataManager::LoadFirstInitData(), 1), Compress("", 1)};
  }

  void Feed(std::string_view input) override {
    constexpr std::size_t kChunkBytes = 4096;
    // The loop runs until no chunk is left or the data proves broken; Finish then tells which.
    Decompressor inChunks{std::string(input)};
    while (inChunks.DecodeChunk(kChunkBytes)) continue;
    // A broken file must also give the same result both ways, so a refusal in chunks has to be a
    // refusal at once.
    Require(inChunks.Finish() == Decompressor(std::string(input)).Finish(),
            "a file reads the same in chunks as at once");
    // Here the input serves as plain content, so any bytes will do, even none.
    Require(Decompressor(Compress(input, 1)).Finish() == input, "what was written reads back");
  }
};

class LanguageTableText final : public FuzzTarget {
  // A few rows each, since a short input is tried many times as fast.
  std::vector<std::string> Seeds() override {
    constexpr std::size_t kRowsPerSeed = 8;
    std::vector<std::string> seeds;
    Json rows;
    for (const Json& row : Json::parse(LanguageTableAt("/language/real/en.txt").value())) {
      rows.push_back(row);
      // Taking the rows out leaves a null value, which the next push_back turns into an array
      // again. Only full groups become seeds: 20 rows would give two, and the last four would be
      // left out.
      if (rows.size() == kRowsPerSeed) seeds.push_back(DumpJson(std::exchange(rows, {})));
    }
    return seeds;
  }

  void Feed(std::string_view input) override {
    // A long number, a negative one and a word, to fill the different placeholders a text may
    // hold.
    const std::string values[] = {"1234567", "-5", "Dulcie"};
    // A table that is refused counts as an empty one, so the loop has nothing to do.
    for (const auto& [key, text] : ParseLanguageTable(input).value_or(LanguageTable())) {
      const std::string shown = FillPlaceholders(text, values);
      // Half the characters are kept, so 2 of 5. The result must match the whole byte for byte as
      // far as it goes.
      Require(shown.starts_with(FirstCharacters(shown, CharacterCount(shown) / 2)),
              "a shortened text is the start of the whole");
    }
  }
};

// The game lasts from one input to the next, as it does when a player logs in again.
class GameInitReply final : public FuzzTarget {
 public:
  GameInitReply() { SignIn(game); }

 private:
  // The whole reply, and each of its members alone beside the player's level.
  std::vector<std::string> Seeds() override {
    const auto reply = [](const Json& result) {
      return DumpJson(Json::array({{{"success", true}, {"result", result}}}));
    };
    const Json whole = ToJson(*GameDataManager::GameData());
    std::vector<std::string> seeds = {reply(whole)};
    for (const auto& [key, member] : whole.items()) {
      // The level gives each reply a player to go with its one member. When that member is
      // userInfo itself, it replaces this small one.
      Json result = {{"userInfo", {{"game_level", 45}}}};
      result[key] = member;
      seeds.push_back(reply(result));
    }
    return seeds;
  }

  void Feed(std::string_view input) override {
    LogCapture log;
    const auto store = GameDataManager::Instance();
    if (!store->SetAllGameData(input)) return;
    // The level file is brought up to date only from a reply that was accepted.
    store->CompareAndUpdateCachedLevelDataFile(GameDataManager::GameData()->newLevelsInfo);
    // 0.001 hours are 3.6 seconds, time for delayed callbacks to meet the new data. What they
    // throw ends up in the log, which is checked next.
    game.Step().SkipHours(0.001);
    RequireNoException(log);
  }

  Game game;
};

class PictureFile final : public FuzzTarget {
  std::vector<std::string> Seeds() override {
    // Unequal sides would show up a mix-up of width and height, and the alpha of 128 makes the
    // picture half transparent.
    const Picture picture(5, 3, {200, 100, 50, 128});
    return {picture.ToPng(), picture.ToJpeg()};
  }

  void Feed(std::string_view input) override {
    const auto picture = Picture::FromBytes(input);
    // Refusing the bytes is fine, but a picture that was accepted must not be empty.
    Require(!picture || !picture->IsEmpty(), "a picture has pixels");
  }
};

// What the chat's two ends hear from each other, from the bytes on the wire up.
class ChatPackets final : public FuzzTarget {
  std::vector<std::string> Seeds() override {
    const std::string record = R"({"chat_id":1,"br_uid":7,"message_type":"5","message":"A㈛b"})";
    std::vector<std::string> seeds = {
        R"(0{"sid":"a","pingInterval":25000,"pingTimeout":20000})",
        R"(40{"sid":"b"})",
        "2",
        "41",
        R"(42/,7["chats",[{"message_type":6,"helpers":"1,2"}]])",
        SocketIoPacket{SocketIoPacket::Kind::Event, "chat", record}.Text()};
    // The last seed is all the earlier ones sent as frames by a server, one after another in a
    // single stream. Feed reads it with the client's end.
    WebSocketFrames server(WebSocketFrames::End::Server);
    for (const std::string& seed : seeds) server.Send(seed);
    seeds.push_back(server.outgoing);
    return seeds;
  }

  void Feed(std::string_view input) override {
    WebSocketFrames client(WebSocketFrames::End::Client);
    client.Receive(input);
    std::vector<std::string> messages = client.TakeMessages();
    // The raw input is tried as a message too, so the text seeds reach the packet reader without
    // any framing.
    messages.emplace_back(input);
    for (const std::string& message : messages) {
      const SocketIoPacket packet = SocketIoPacket::Read(message);
      Require(SocketIoPacket::Read(packet.Text()) == packet, "a packet reads back as it was");
      // This must hold for packets that carry no times at all, and for those that give zero or
      // less.
      Require(packet.pingInterval > 0 && packet.pingTimeout > 0, "a line has time to answer");
      if (const auto record = ParseJson(packet.payload)) TeamChatMessage::Read(*record, false);
    }
  }

  Game game;
};

// Gives every target a maker of the same type, so that all fit into one map of plain function
// pointers.
template <class Target>
std::unique_ptr<FuzzTarget> Make() {
  return std::make_unique<Target>();
}

}  // namespace

void FuzzTarget::Require(bool isKept, std::string_view promise) {
  if (!isKept) throw std::logic_error(std::string(promise));
}

void FuzzTarget::RequireNoException(LogCapture& log) {
  // Other logged errors are let through, since complaining about bad input is allowed. The logged
  // text itself becomes the message of the failure.
  for (const std::string& error : log.TakeErrors()) Require(!error.starts_with("Exception"), error);
}

std::map<std::string, std::unique_ptr<FuzzTarget> (*)()> FuzzTargets() {
  return {{"level", Make<LevelRecord>},          {"compressed", Make<CompressedFile>},
          {"language", Make<LanguageTableText>}, {"game_init", Make<GameInitReply>},
          {"chat", Make<ChatPackets>},           {"server", MakeServerRequests},
          {"replies", MakeFeatureReplies},       {"picture", Make<PictureFile>}};
}
