// The views of two contests that no server runs so far: an invitation to better one's trophies, and
// a row of the crown contest's ranking.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/records/reward_slot.h"
#include "ui/popup_singleton.h"

class RankMark;
class UIImageTextPair;
class UIPortrait;

class TrophyContestPopup final : public PopupSingleton<TrophyContestPopup> {
 public:
  TrophyContestPopup() : PopupSingleton(POPUP_DEFINE::POPUP_TROPHYCONTEST) {}

 private:
  void Build() override;
  void GoButton();
};

struct CrownRankSlotData {
  int rank = 0;
  bool isPlayer = false;
  std::string fb_uid;
  int score = 0;
  std::string name;
  std::vector<RewardSlot> rewards;  // The first two are shown.
};

class UICrownRankSlotItem final : public Component {
 public:
  void SetItem(const CrownRankSlotData& data);

 private:
  void OnCreate() override;

  Ref<Sprite> frame;
  Ref<RankMark> rankMark;
  Ref<UIPortrait> portrait;
  Ref<Text> txtName, txtScore;
  std::array<Ref<UIImageTextPair>, 2> rewardViews;
};

// They only mark the places of the crown contest's button and dialog.
class UICrownContestBtn final : public Component {};
class UICrownRankPopup final : public Component {};
