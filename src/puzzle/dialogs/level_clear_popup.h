// Celebrates a level that is won: the score rolls up and the stars and the trophy appear. It leads
// on to the lobby, straight into the next level, or into the crystal challenge of this one. The
// server has been told of the win before it opens.
#pragma once

#include "ui/popup_singleton.h"

class ScrollFriendRankView;
class TrophyShow;

class LevelClearPopup final : public PopupSingleton<LevelClearPopup> {
 public:
  LevelClearPopup() : PopupSingleton(POPUP_DEFINE::POPUP_LEVELCLEAR) {}

  void ShowPopup();
  void Close() override;
  void NextButton();
  void OnChallengeButtonClick() { CloseToChallenge(); }
  void CloseToChallenge();
  // Makes way for inviting friends, after which the dialog is shown again.
  void Close1() { CloseThen({}); }
  void LevelUpForChallenge();

 private:
  void Build() override;
  Widget ScoreAndMedals();
  void InitPopup() override;
  void RecordClear();
  void Celebrate();
  Routine ShowFX(bool withFlourish);
  // False if the dialog is not at rest.
  bool CloseForGood(Action then);
  static void FacebookAppEvent();

  // ---- Quests (features/quests/clear_quest_strip.cpp) ----

  // What `QuestSlotObject` holds.
  Widget QuestStrip();
  void ShowQuests();

  // ---- Medals (features/leagues/level_clear_medals.cpp) ----

  // False for a replay that has earned nothing new.
  bool CreditMedals();
  static void SendAppEvent_CrystalComplete(int earnedMedal);

  Ref<Text> socreText;
  Ref<Text> praiseText;
  Ref<TrophyShow> starFx;
  Ref<Node> GoldFrame;
  Ref<Node> ItemBuff;
  // These are hidden until there is something to show, and the layout closes up round them.
  Ref<Node> QuestSlotObject;
  Ref<Node> frameInlcudeLeague;
  Ref<Node> MedalTagObject;
  Ref<Text> medalNumText;
  Ref<Text> medalBuffNumText;
  Ref<ScrollFriendRankView> friendRankView;

  // The clear has been recorded and celebrated.
  bool isShowPopup = false;
  bool hasLeft = false;
  int starPoint = 0;
  int prevStarPoint = 0;
};
