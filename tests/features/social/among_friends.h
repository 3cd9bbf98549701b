// A player in the lobby, with the computer players for friends unless they are a guest.
#pragma once

#include <gmock/gmock.h>

#include "analytics/facebook_manager.h"
#include "engine/scene.h"
#include "features/store/lives/life_manager.h"
#include "standins/social/local_social_network.h"
#include "support/friends.h"
#include "support/online_game.h"
#include "support/play.h"
#include "support/quiet_lobby.h"
#include "support/start.h"
#include "ui/popup_define.h"
#include "ui/popup_layer.h"

inline LocalSocialNetwork& Social() {
  return dynamic_cast<LocalSocialNetwork&>(Service<SocialSdk>());
}
inline int Lives() { return LifeManager::Instance()->life; }

// How many events of that name have had a parameter with that text.
inline int Reported(std::string_view event, std::string_view text) {
  int count = 0;
  for (const RecordedEvent& recorded : Social().events) {
    for (const auto& [key, value] : recorded.parameters) {
      const auto* said = std::get_if<std::string>(&value);
      count += recorded.name == event && said && *said == text;
    }
  }
  return count;
}

class AmongFriends : public testing::Test {
 protected:
  using Id = POPUP_DEFINE;
  static constexpr int kLevel = 4;
  // What the one move of PlayLevel does.
  static constexpr char kWins[] = "moves 1 / goals red 3";
  static constexpr char kGoesOn[] = "moves 9 / goals red 90";

  void ArriveAsGuest(int level = kLevel) {
    AnswerTitleQuestions();
    OpenQuietLobby(game, level);
    Wire().isRecording = true;
  }
  void Arrive(int level = kLevel) {
    SignInToSocialNetwork(game);
    ArriveAsGuest(level);
  }

  void PlayLevel(const std::string& rules) {
    const int level = Player().game_level;
    NetworkManager::tutorialList().clear();
    NetworkManager::levelInfoList().at(level - 1) =
        Board("board / R R B G / G Y R O / K O K P / O K O P / stars 10 20 30 / " + rules, level)
            .record;
    Globals().NowPlayLevel = level;
    WaitForRest(game.Load("GamePlay"));
    game.Drag(ScreenPositionOf({2, 1}), ScreenPositionOf({2, 0}), 1);
  }

  static void KeepLives(int lives) {
    while (Lives() > lives) LifeManager::Instance()->RemoveOneLife();
  }

  Game& UntilOpen(const std::string& dialog) {
    return game.Run(0.3).UntilShown(dialog + "/Switch").Run(1.3);
  }
  Game& Open(int id, const std::string& dialog) {
    Id::Add(id);
    return UntilOpen(dialog);
  }
  Game& AnswerSheet(const char* button) {
    return game.Run(0.2).Tap(std::string("RequestSheet/") + button).Run(1);
  }
  void ExpectScreenIsFree() {
    game.Run(1);
    EXPECT_FALSE(Id::IsDisplayed());
    EXPECT_FALSE(PopupLayer::IsBlockerShown());
    EXPECT_FALSE(Client().isNetWorking);
  }

  static std::string Message(int mid, const char* part = "") {
    return fmt::format("Message{}{}{}", mid, *part ? "/" : "", part);
  }
  // The recipients of the last such command.
  static std::vector<std::string> SentTo(const char* command) {
    const Json answer =
        Json::parse(Wire().Sent(command).back()["params"]["recvURL"].get<std::string>());
    return answer["to"];
  }

  Game game;
};
