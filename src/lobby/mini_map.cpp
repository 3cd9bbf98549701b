/*
 * Builds the sliding panel of stages and moves the map to the stage that is tapped. Initialize
 * must run before ShowMap, which fills the list on its first call and refreshes it on each one.
 * isPlayingAnim is set when a slide starts and cleared when it ends, and in between further calls
 * to show, hide or choose are ignored. Rows run from the last stage down to the first, so a
 * stage's place in the list is counted from totalStage.
 */
#include "lobby/mini_map.h"

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "engine/input/touchable.h"
#include "engine/scene.h"
#include "engine/tween.h"
#include "lobby/map/map_layout.h"
#include "lobby/map/stage_manager.h"
#include "lobby/map/stage_rect_occlusion.h"
#include "net/network_manager.h"
#include "ui/popup_define.h"
#include "ui/popup_layer.h"
#include "ui/theme.h"

namespace {

constexpr float kPanelWidth = 430;
constexpr float kRowHeight = 124;
constexpr float kRowSpacing = 8;
constexpr float kRowsAtMost = 7;
constexpr float kShownX = -8;
// The panel hangs from the right edge by its own right side, so moving it by more than its width,
// 470 against 430, takes it wholly out of sight.
constexpr float kHiddenX = kPanelWidth + 40;
constexpr float kSlideSeconds = 0.3f;
constexpr float kGlideSeconds = 0.5f;
// Later stages stand higher in the list, so jumping to stage 10 puts stage 6 in the fifth row,
// with four rows above it.
constexpr int kRowsAboveContestStage = 4;
constexpr int kFirstStageToGlideTo = 5;

// How the overview was left, for the report.
constexpr const char* kByCloseButton = "0";
constexpr const char* kByBlocker = "1";
constexpr const char* kByMoving = "2";

// Can be one more than the last stage once everything is cleared; HomeStage brings it back into
// range.
int PlayerStage() { return GameUtils::LevelToStage(NetworkManager::userInfo()->game_level); }
int StageInView() { return StageManager::Instance()->stageRectOcclusion->CurrentStage; }

// Counts the levels of the stage whose grade is at least the given one, so a better trophy counts
// towards the lesser kind too.
int CountTrophies(int stage, int leastGrade) {
  int count = 0;
  for (int level = FirstLevelOf(stage); level < FirstLevelOf(stage + 1); ++level) {
    if (GameDataManager::Instance()->GetStarPoint(level) >= leastGrade) ++count;
  }
  return count;
}

}  // namespace

void MiniMap::OnCreate() {
  node->sortingOrder = Layer::kPopups;
  Switch = node->AddChild("Switch");
  Switch->SetActive(false);
  Switch->fillsParent = true;
  shade = PopupLayer::AddShade(*Switch);
  shade->SetActive(true);
  shade->Get<Touchable>()->onClick = {this, [this] { Dismiss(kByBlocker); }};
  map = Switch->AddChild("Panel");
  map->anchor = map->pivot = Anchor::kRight;
  map->position.x = kHiddenX;
}

void MiniMap::Initialize() {
  totalStage = Globals().GameMaxStage;
  // The list is as tall as its rows up to seven: three stages take 3 * 132 = 396, twenty take 924.
  const float rows = std::min(kRowsAtMost, static_cast<float>(totalStage));
  const Widget home = IconButton("glyphs/home", "Lobby_Button_Home", Hue::Green,
                                 [this] { OnSlotMoveToClick(HomeStage(), true); });
  const Widget sheet =
      Column(RecyclingList(rows * (kRowHeight + kRowSpacing)).As(dynamicScrollRect),
             home.As(goHomeButton));
  Stack(sheet.On("ui/sheet").Pad(10, 44, 10, 16),
        Ribbon("Lobby_Button_Stages", Hue::Pink).Scaled(0.78f).At(Anchor::kTop, {0, -12}),
        RoundButton(
            "glyphs/close", Hue::Red, [this] { Dismiss(kByCloseButton); }, 72)
            .Named("Close")
            .At(Anchor::kTopLeft, {10, -14}))
      .On(InHue("ui/panel", Hue::Blue))
      .Pad(18, 30, 18, 28)
      .Width(kPanelWidth)
      .Having<Touchable>()
      .Inside(Anchor::kRight)
      .AddTo(*map);
}

void MiniMap::ShowMap(bool crystalContest) {
  if (std::exchange(isPlayingAnim, true)) return;
  bOpenByContest = crystalContest;
  PopupLayer::ShowBlocker(false);
  Switch->SetActive(true);
  goHomeButton->SetActive(HomeStage() != StageInView());
  if (dynamicScrollRect->Rows().empty()) {
    const auto fill = [this](MiniMapSlot& row, int index) {
      // With 20 stages, index 0 is stage 20 and index 19 is stage 1.
      const int stage = totalStage - index;
      row.Initialize(stage, CountTrophies(stage, kGoldGrade), CountTrophies(stage, kCrystalGrade),
                     PlayerStage());
    };
    dynamicScrollRect->ShowRows<MiniMapSlot>(
        {.maxListCount = totalStage, .itemSize = kRowHeight, .itemSpacing = kRowSpacing},
        {this, fill});
    // Starts at the foot of the list, so that the glide of the first opening has a way to travel.
    JumpToStage(1);
  }
  // The rows outlive a closing, so trophies won and stages opened since then show up only through
  // this refresh.
  dynamicScrollRect->RefreshRows();
  ChooseFirstRow();
  POPUP_DEFINE::POPUP_STATE() = POPUP_DEFINE::POPUP_MINIMAP;
  TweenAnchorPosX(*map, kShownX, kSlideSeconds).SetEase(Ease::OutBack).OnComplete(this, [this] {
    isPlayingAnim = false;
  });
}

// A contest opening jumps to the first stage short of a full set of crystal trophies, or to the
// player's stage if none is short. Otherwise the very first opening glides to the player from
// stage 5 on, with one later stage above. Later openings leave the list where it was. A contest
// opening uses up the first one as well.
void MiniMap::ChooseFirstRow() {
  const bool isFirstOpening = !std::exchange(firstScrolled, true);
  if (bOpenByContest) {
    int stage = 1;
    while (stage <= totalStage && CountTrophies(stage, kCrystalGrade) == kLevelsPerStage) ++stage;
    JumpToStage(stage <= totalStage ? stage + kRowsAboveContestStage : PlayerStage());
  } else if (isFirstOpening && PlayerStage() >= kFirstStageToGlideTo) {
    ScrollToStage(PlayerStage() + 1);
  }
}

void MiniMap::HideMap() {
  if (std::exchange(isPlayingAnim, true)) return;
  PopupLayer::FadeOut(*shade);
  TweenAnchorPosX(*map, kHiddenX, kSlideSeconds).SetEase(Ease::InCubic).OnComplete(this, [this] {
    isPlayingAnim = false;
    // Switched off only after the slide, or the panel would vanish at once instead of moving out.
    // The popup state is likewise held until then.
    Switch->SetActive(false);
    POPUP_DEFINE::POPUP_STATE() = 0;
  });
}

float MiniMap::OffsetOf(int stage) const {
  // Stage 15 of 20 lies 5 * 132 = 660 down. Callers may ask for a stage past the last, such as
  // PlayerStage() + 1, and the zero then means the top of the list.
  return (kRowHeight + kRowSpacing) * static_cast<float>(std::max(0, totalStage - stage));
}

// Whoever has cleared the last level is at home in its stage.
int MiniMap::HomeStage() const { return std::min(PlayerStage(), totalStage); }

void MiniMap::JumpToStage(int stage) { dynamicScrollRect->JumpTo(OffsetOf(stage)); }
void MiniMap::ScrollToStage(int stage) {
  dynamicScrollRect->GlideTo(OffsetOf(stage), kGlideSeconds);
}

void MiniMap::OnSlotMoveToClick(int targetStage, bool isOnHome) {
  // A tap during a slide or while the list still glides is dropped, so it cannot pick a row that
  // is passing under the finger.
  if (isPlayingAnim || IsTweening(dynamicScrollRect)) return;
  StageManager::Instance()->JumpToStage(targetStage, isOnHome);
  Report(kByMoving, targetStage);
  // Remembers which stage was chosen from the contest; ordinary openings leave the earlier value
  // alone.
  if (bOpenByContest) Globals().crystalMiniMapStage = targetStage;
  HideMap();
}

void MiniMap::Dismiss(const char* action) {
  // HideMap has the same check, but without this one a second tap during the slide would be
  // reported again.
  if (isPlayingAnim) return;
  Report(action, StageInView());
  HideMap();
}

void MiniMap::Report(const char* action, int targetStage) const {
  FacebookManager::SendAppEventMiniMap(
      std::to_string(PlayerStage()), action,
      targetStage == HomeStage() ? "HOME" : std::to_string(targetStage));
}

void MiniMapSlot::OnCreate() {
  const Widget picture = Stack(Icon({}, 96).As(emblem),
                               Outlined({}, 36).At(Anchor::kBottomRight, {-8, 16}).As(txtStage));
  Row(picture,
      Column(Amount("icons/trophy_gold", {}, 42).FontSize(28).Named("Gold").As(txtGold),
             Amount("icons/trophy_crystal", {}, 42).FontSize(28).Named("Crystal").As(txtCrystal))
          .Gap(2)
          .Left()
          .Grow(),
      Icon("icons/lock", 52).As(goLockFrame), Icon("icons/check", 52).As(goCompleteIcon))
      .Gap(18)
      .On("ui/card")
      .As(card)
      .Pad(14, 6, 12, 12)
      .Size(node->size.x, node->size.y)
      .OnTap({this, &MiniMapSlot::OnMoveToClick})
      .AddTo(*node);
}

// The list recycles its rows, so each part that depends on the stage is set here both ways; a lock
// left untouched would stay on from the row's previous stage.
void MiniMapSlot::Initialize(int newStage, int gold, int crystal, int playerLastStage) {
  stage = newStage;
  node->name = fmt::format("StageRow{}", stage);
  card->name = stage == playerLastStage ? "ui/card_lit@yellow" : "ui/card";
  emblem->name = LandOf(stage).emblem;
  emblem->node->alpha = stage > playerLastStage ? 0.55f : 1;
  txtStage->text = std::to_string(stage);
  txtGold->text = fmt::format("{}/{}", gold, kLevelsPerStage);
  txtCrystal->text = fmt::format("{}/{}", crystal, kLevelsPerStage);
  // A stage beyond the player's is locked and dimmed, yet its row still answers a tap.
  goLockFrame->SetActive(stage > playerLastStage);
  goCompleteIcon->SetActive(crystal == kLevelsPerStage);
}
