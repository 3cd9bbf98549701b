// A player of level 24 in a quiet lobby, and the taps that lead round the team dialogs.
#pragma once

#include <gmock/gmock.h>

#include <algorithm>

#include "engine/input/input.h"
#include "features/teams/team_data_storage.h"
#include "standins/server/teams/stand_in_web_sockets.h"
#include "standins/social/local_social_network.h"
#include "support/online_game.h"
#include "support/quiet_lobby.h"
#include "support/teams.h"
#include "ui/popup_define.h"
#include "ui/popup_layer.h"

class TeamGame : public testing::Test {
 protected:
  using Id = POPUP_DEFINE;

  Game& Start() { return OpenQuietLobby(game, 24); }
  static std::string Me() { return Player().br_uid; }

  // Taps, and waits for that dialog to have opened and filled.
  Game& TapFor(std::string_view path, int id) {
    return game.Tap(path).Until([id] { return Id::POPUP_STATE() == id; }, 10).Run(1.2);
  }
  Game& OpenHome() { return TapFor("Teams", Id::POPUP_TEAM_REGISTERED); }
  Game& StartAsMemberOf(const std::string& team) {
    Start();
    AskServer(Me(), "set_team_join", {{"team_id", TeamNamed(team)}});
    return OpenHome();
  }
  Game& PressEnter() {
    Input::Get().PressKey(Key::Enter);
    return game.Step(3);
  }
  std::string ToastAfter(std::string_view path) {
    return game.Tap(path).Run(0.2).TextOf("TeamToast");
  }

  void ExpectScreenIsFree() {
    game.Run(1);
    EXPECT_FALSE(Id::IsDisplayed() || PopupLayer::IsBlockerShown() || Client().isNetWorking);
  }
  static auto Reported(std::string_view event) {
    return std::ranges::count(dynamic_cast<LocalSocialNetwork&>(Service<SocialSdk>()).events, event,
                              &RecordedEvent::name);
  }
  static void SetChatFault(StandInWebSockets::Fault fault) {
    Service<StandInWebSockets>().fault = fault;
  }

  Game game;
};
