// A player of level 24 in a quiet lobby, and the taps that lead round the team dialogs.
#pragma once

#include "engine/input/input.h"
#include "features/teams/team_data_storage.h"
#include "standins/server/teams/stand_in_web_sockets.h"
#include "support/feature_test.h"
#include "support/quiet_lobby.h"
#include "support/teams.h"

class TeamGame : public FeatureTest {
 protected:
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

  static void SetChatFault(StandInWebSockets::Fault fault) {
    Service<StandInWebSockets>().fault = fault;
  }
};
