/*
 * Turns a stage or a level into an offset of the scroll view and takes the view there, at once or
 * by a glide. A glide is a target in lerpTarget, which OnFrame approaches frame by frame; a newer
 * target replaces it, and a drag or a jump drops it. The callback given to moveToLevelBall runs on
 * arrival or when the glide is dropped. CurrentStage follows the view after a drag and while it
 * still has speed, but names the destination as soon as a jump or a glide to a stage begins.
 */
#include "lobby/map/stage_rect_occlusion.h"

#include <algorithm>

#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "engine/strings.h"
#include "lobby/map/map_layout.h"
#include "lobby/map/stage.h"
#include "lobby/map/stage_manager.h"
#include "ui/widgets/scroll_view.h"

namespace {

constexpr float kTransitionSpeed = 7.5f;
constexpr float kArrivedWithin = 3;
constexpr float kEndsWithin = 0.5f;

// A level in view keeps clear of the bars, with room for the next one. Where the road runs out to a
// side, the level and what stands on it also keep below the lobby's buttons, and there are more of
// them on the left.
constexpr float kRoomBelowLevel = 210;
constexpr float kRoomAboveLevel = 480;
constexpr float kRoomAboveLevelOnTheLeft = 1000;
constexpr float kRoomAboveLevelOnTheRight = 850;
constexpr float kReachBetweenButtons = 205;

float RoomAbove(int level) {
  const float x = LEVELBALL_PARENT_SCALE * BallPosition(level).x;
  if (std::abs(x) < kReachBetweenButtons) return kRoomAboveLevel;
  return x < 0 ? kRoomAboveLevelOnTheLeft : kRoomAboveLevelOnTheRight;
}

// How far up its page the view opens, by stage and by each three levels after the first three.
constexpr float StageOffSetLevelY[5][4] = {{281, 621, 993, 1369},
                                           {315, 612, 917, 1265},
                                           {286, 686, 949, 1254},
                                           {260, 560, 956, 1304},
                                           {100, 454, 812, 1172}};

bool HasLevels(int stage) { return stage >= 1 && stage <= Globals().GameMaxStage; }

}  // namespace

float StageRectOcclusion::GetPositionFromStage(int stage) {
  return kPageSize.y * static_cast<float>(stage - 1);
}

int StageRectOcclusion::GetStageFromPosition(float offset) {
  // Rounds to the nearest page, so the stage changes halfway: an offset of 1.4 pages is stage 2,
  // one of 1.6 pages is stage 3.
  return 1 + RoundHalfToEven(offset / kPageSize.y);
}

void StageRectOcclusion::OnCreate() {
  scrollRect = node->Get<ScrollView>();
  scrollRect->onDrag.Add(this, &StageRectOcclusion::StopLerp);
  scrollRect->onDragEnd.Add(this, &StageRectOcclusion::FollowView);
}

void StageRectOcclusion::FollowView() { CurrentStage = GetStageFromPosition(scrollRect->Offset()); }

Ref<Stage> StageRectOcclusion::GetCurrentStage() const {
  return StageManager::Instance()->FindStage(GetStageFromPosition(scrollRect->Offset()));
}

float StageRectOcclusion::PositionShowing(int level) const {
  const int stage = GameUtils::LevelToStage(level);
  // Slots 0 to 2 give -1 and open at the page's foot. Slot 7 gives 7 / 3 - 1 = 1, which in stage 7
  // picks 612 from the second row, since the five rows repeat.
  const int column = SlotOf(level) / 3 - 1;
  return NearestShowing(level, GetPositionFromStage(stage) +
                                   (column < 0 ? 0 : StageOffSetLevelY[(stage - 1) % 5][column]));
}

// Returns the offset unchanged if the level already has its room, which is how Follow knows that
// no glide is needed. The view must be at least as tall as both rooms together, 1210 on the left,
// because std::clamp needs its bounds in order.
float StageRectOcclusion::NearestShowing(int level, float offset) const {
  const float height = BallHeight(level);
  return std::clamp(offset, height + RoomAbove(level) - scrollRect->GetViewSize(),
                    height - kRoomBelowLevel);
}

void StageRectOcclusion::Init(int level) {
  // One level past the last is let through, for a player who has cleared them all. If it falls on
  // a page without levels, the view opens at that page's start.
  level = std::clamp(level, 1, Globals().GameMaxLevel + 1);
  StopLerp();
  CurrentStage = GameUtils::LevelToStage(level);
  scrollRect->JumpTo(HasLevels(CurrentStage) ? PositionShowing(level)
                                             : GetPositionFromStage(CurrentStage));
}

void StageRectOcclusion::JumpToStage(int stage, bool isHome) {
  if (!HasLevels(stage)) return;
  const int ownLevel = std::min(LevelOnMap(), Globals().GameMaxLevel);
  Init(isHome && stage == GameUtils::LevelToStage(ownLevel) ? ownLevel : FirstLevelOf(stage));
}

void StageRectOcclusion::ScrollToStage(int stage) {
  if (!HasLevels(stage)) return;
  CurrentStage = stage;
  GlideTo(PositionShowing(FirstLevelOf(stage)));
}

void StageRectOcclusion::ScrollToClosestStage() {
  ScrollToStage(GetStageFromPosition(scrollRect->Offset()));
}

void StageRectOcclusion::Follow(int level) {
  const float offset = scrollRect->Offset();
  const float target = NearestShowing(level, offset);
  if (target != offset) GlideTo(target);
}

void StageRectOcclusion::moveToLevelBall(int level, Action onArrival) {
  OnMoveToLevelFinished = std::move(onArrival);
  GlideTo(NearestShowing(level, BallHeight(level) - scrollRect->GetViewSize() / 2));
}

void StageRectOcclusion::GlideTo(float offset) {
  scrollRect->StopMovement();
  lerpTarget = std::clamp(offset, 0.f, scrollRect->MaxOffset());
}

// Whoever waits for the glide must not wait for ever because it was cut short.
void StageRectOcclusion::StopLerp() {
  lerpTarget.reset();
  std::exchange(OnMoveToLevelFinished, {})();
}

void StageRectOcclusion::OnFrame() {
  if (scrollRect->velocity != 0) FollowView();
  if (!lerpTarget) return;
  // At 60 frames a second each frame covers an eighth of the rest. The cap of 1 keeps a long frame
  // from overshooting the target.
  const float share = std::min(1.f, UnscaledDeltaTime() * kTransitionSpeed);
  scrollRect->SetOffset(Lerp(scrollRect->Offset(), *lerpTarget, share));
  const float rest = std::abs(scrollRect->Offset() - *lerpTarget);
  if (rest < kEndsWithin) scrollRect->SetOffset(*std::exchange(lerpTarget, {}));
  // Runs last, so that a glide which the callback starts is not wiped by the reset above.
  if (rest < kArrivedWithin) std::exchange(OnMoveToLevelFinished, {})();
}
