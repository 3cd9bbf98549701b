// A player in the lobby, with the computer players for friends unless they are a guest.
#pragma once

#include "analytics/facebook_manager.h"
#include "engine/scene.h"
#include "features/store/lives/life_manager.h"
#include "support/feature_test.h"
#include "support/friends.h"
#include "support/play.h"
#include "support/quiet_lobby.h"
#include "support/small_level.h"
#include "support/start.h"

inline int Lives() { return LifeManager::Instance()->life; }

class AmongFriends : public FeatureTest {
 protected:
  static constexpr int kLevel = 4;

  void ArriveAsGuest(int level = kLevel) {
    AnswerTitleQuestions();
    OpenQuietLobby(game, level);
    // Recording begins once the lobby is open, which keeps the commands of a first arrival out of
    // what Sent finds.
    Wire().isRecording = true;
  }
  // The social sign-in has to come first, because ArriveAsGuest already opens the lobby.
  void Arrive(int level = kLevel) {
    SignInToSocialNetwork(game);
    ArriveAsGuest(level);
  }

  void PlayLevel(const std::string& rules) {
    EnterSmallLevel(game, Player().game_level, rules);
    MakeSmallLevelMove(game);
  }

  // Only ever lowers the count; a player who has fewer lives keeps them.
  static void KeepLives(int lives) {
    while (Lives() > lives) LifeManager::Instance()->RemoveOneLife();
  }

  Game& UntilOpen(const std::string& dialog) {
    return game.Run(0.3).UntilShown(dialog + "/Switch").Run(1.3);
  }
  // The id and the name must belong to the same dialog, or the wait is for one that was not asked
  // for.
  Game& Open(int id, const std::string& dialog) {
    Id::Add(id);
    return UntilOpen(dialog);
  }
  Game& AnswerSheet(const char* button) {
    return game.Run(0.2).Tap(std::string("RequestSheet/") + button).Run(1);
  }

  // Message(7) gives "Message7", and Message(7, "Accept") gives "Message7/Accept".
  static std::string Message(int mid, const char* part = "") {
    return fmt::format("Message{}{}{}", mid, *part ? "/" : "", part);
  }
  // The recipients of the last such command.
  static std::vector<std::string> SentTo(const char* command) {
    // The recvURL parameter is itself JSON text, hence the second parse. At least one such command
    // must have been recorded, since back() needs an element.
    const Json answer =
        Json::parse(Wire().Sent(command).back()["params"]["recvURL"].get<std::string>());
    return answer["to"];
  }
};
