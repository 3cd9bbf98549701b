// What the level-start dialog shows: goals, booster slots, the Play button, the hat of the
// one-clear event and the tutorial's speaker. It decides nothing about the game.
#pragma once

#include <array>
#include <vector>

#include "engine/component.h"
#include "lobby/levelstart/start_booster.h"
#include "ui/theme.h"

class Pulse;
class UIImageTextPair;
class UILevelInfoAD;
class UILevelInfoBooster;
struct CollectObject;

class UILevelInfo final : public Component {
 public:
  static constexpr int MAX_GOAL_COUNT = 4;

  struct Handlers {
    Handler<> onPlay, onPlayChallenge, onWatchVideo;
  };

  // The three parts, each made once: inside the panel, on its frame, and over the whole screen.
  Widget Content(const Handlers& handlers);
  Widget Hat();
  void AddTutorialLayer(Node& parent);

  void SetGoals(const std::vector<CollectObject>& goals);
  void SetChallengeMode(bool challenge, bool hardLevel);
  void SetActiveAdSlot(bool active);
  // Null for an item that is no start booster.
  UILevelInfoBooster* SlotOf(int iid) const;
  // Sets the item shop to that booster, with the slots as the places that purchases fly to. Answers
  // the shop's popup id in this scene.
  int PrepareItemShop(int iid) const;

  void SetTutorial(std::string_view textKey, int characterIndex);
  void SetActiveTutorial(bool active) { goTutorial->SetActive(active); }
  bool IsActiveTutorial() const { return goTutorial->IsActiveSelf(); }

  // Takes the hat away and calms the Play button.
  void StopPlayButtonAnim();
  void PlayPlayButtonAnim();
  // In the lobby: puts on the hat of the step that the player has reached.
  void SetOneClearBooster();
  // After a failure: knocks off the hat that was lost, if one was.
  void DropLostHat();

  std::array<Ref<UILevelInfoBooster>, StartBooster::kCount> slots;
  Ref<UILevelInfoAD> uiAD;

 private:
  Widget Goals();
  Widget Slots(const Handler<>& onWatchVideo);
  // Answers whether the hat's entrance is still to be played, which it is only once.
  bool ShowHat(int step);
  Routine PutHatOn();
  Routine KnockHatOff();

  std::array<Ref<UIImageTextPair>, MAX_GOAL_COUNT> listGoals;
  Ref<Node> goHardLevelPivot, talkBubbleRoom, slotRow;
  Ref<Node> defaultButtonFrame, challengeButtonFrame;
  Ref<Pulse> playPulse;
  Ref<Sprite> hat;
  Ref<Node> goTutorial;
  Ref<Sprite> imgCharacter;
  Ref<Text> txtCharacterName, txtTutorialDesc;
  bool isChallengeMode = false;
};
