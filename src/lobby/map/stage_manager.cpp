/*
 * Runs the scrolling map: it keeps a few pooled pages, moves them along the stages, and places the
 * player's picture. OnStart builds the pages with SetStageAll and then either plays the move after
 * a clear or goes straight to the popups. While the map scrolls, GetReplaceObject merely renumbers
 * a page, and OnLateFrame redraws those whose number has changed. Each redraw comes back through
 * LoadUserPictures. Lookups of pages and balls can come up empty, so callers test the result.
 */
#include "lobby/map/stage_manager.h"

#include <algorithm>

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "engine/pool.h"
#include "engine/timer.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/social/user_picture.h"
#include "lobby/lobby.h"
#include "lobby/map/level_ball.h"
#include "lobby/map/map_layout.h"
#include "lobby/map/map_templates.h"
#include "lobby/map/stage.h"
#include "lobby/map/stage_rect_occlusion.h"
#include "net/network_manager.h"

namespace {

// The top of the last page is never shown.
constexpr float kCutFromTop = 362;
// The callback of ScrollToStage is timed by this and does not listen for the scroll's end.
constexpr float kScrollToStageSeconds = 1.2f;

// A run may end between a clear and the map's move to the next level. With no server to say so
// afterwards, the stars on the player's level are what tells.
void CatchUpWithStars() {
  // Climbs to the first level without stars: from 20, with stars on 20 and 21, it stops at 22.
  int level = NetworkManager::userInfo()->game_level;
  while (GameDataManager::Instance()->GetStarPoint(level) > 0) ++level;
  if (level > NetworkManager::userInfo()->game_level) StageManager::RaiseGameLevel(level);
}

}  // namespace

void StageManager::OnCreate() {
  DefineMapTemplates();
  stageScroll = node->Add<DynamicScrollRectVerticalReverse>();
  stageScroll->ends = ScrollView::Ends::Clamped;
  stageRectOcclusion = node->Add<StageRectOcclusion>();
}

void StageManager::OnStart() {
  if (!NetworkManager::userInfo()) return LogWarning("game_init doesn't call");
  const bool isAfterClear = Globals().isClearLevel;
  // After a clear this is left out, because OpenLevel raises the level during the move.
  if (!isAfterClear) CatchUpWithStars();
  // Must come before MoveNextLevel, which looks up balls on the pages made here.
  SetStageAll();
  if (Lobby::ReachedLevel() <= Globals().GameMaxLevel) {
    NetworkManager::Instance()->GetLevelCollectData(Lobby::ReachedLevel());
  }
  // FinishMove goes on to the popup sequence itself, so this path must not start it as well.
  if (isAfterClear) return MoveNextLevel();
  CollectOnlyStarFX();
  Lobby::Instance()->StartLevelEndPopupSequence();
}

void StageManager::RaiseGameLevel(int level) {
  int& own = NetworkManager::userInfo()->game_level;
  // The level cannot go down: raising to 18 when 20 is reached keeps 20. It is saved in either
  // case.
  own = std::max(own, level);
  LocalDataManager::SetGameLevel(own);
  GameDataManager::Instance()->SaveTextFileFromJsonData();
}

void StageManager::CalculateMaxLevelAndMaxStage() {
  offsetLevel = Globals().NowPlayLevel > 0 ? Globals().NowPlayLevel : LevelOnMap();
  // One past the last stage is allowed, since that is the page of clouds.
  UserCurrentStage = std::min(GameUtils::LevelToStage(offsetLevel), Globals().GameMaxStage + 1);
}

void StageManager::SetStageAll(int stage) {
  CalculateMaxLevelAndMaxStage();
  if (stage != kOwnStage) {
    // Overrides what was just calculated and aims at the stage's first level, such as 31 for stage
    // 3.
    UserCurrentStage = stage;
    offsetLevel = FirstLevelOf(stage);
  }
  for (const Ref<Node>& page : stageScroll->Rows()) Pool::Despawn(page);

  const int pageCount = Globals().GameMaxStage + 1;
  const int kept = std::min(StageRectOcclusion::MaxContentSize, pageCount);
  // Begins one page below the player's where it can. With 11 pages and 3 kept, stage 1 gives pages
  // 1 to 3 and stage 11 gives 9 to 11.
  const int first = std::clamp(UserCurrentStage - 1, 1, pageCount + 1 - kept);
  std::vector<Ref<Node>> pages;
  for (int i = 0; i < kept; ++i) {
    Node& page = Pool::Named(kPool).Spawn("Stage", *stageScroll->content);
    page.Get<Stage>()->currentStageNumber = first + i;
    pages.emplace_back(page);
  }
  stageScroll->Init(
      *this, pages,
      {.maxListCount = pageCount, .itemSize = kPageSize.y, .startListIndex = first - 1});
  stageScroll->content->size.y -= kCutFromTop;
  stageRectOcclusion->Init(offsetLevel);
  // Refresh needs the scroll view filled, because it looks up the player's ball among the rows. It
  // is called outright, as a page from the pool may still carry the same drawn number and would be
  // passed over by OnLateFrame.
  for (const Ref<Node>& page : pages) {
    page->Get<Stage>()->Refresh();
    Lobby::Instance()->OnStageRefresh(0, page->Get<Stage>()->currentStageNumber);
  }
}

// On a long jump a page passes through many numbers, so it is drawn only for the last.
Node* StageManager::GetReplaceObject(Node& page, int index) {
  page.Get<Stage>()->currentStageNumber = index + 1;
  return &page;
}

void StageManager::OnLateFrame() {
  // Comes first, so that pages renumbered by the scrolling are redrawn in the same frame.
  stageScroll->FollowView();
  for (const Ref<Node>& page : stageScroll->Rows()) {
    Stage& stage = *page->Get<Stage>();
    const int previous = stage.DrawnStageNumber();
    if (previous == stage.currentStageNumber) continue;
    stage.Refresh();
    Lobby::Instance()->OnStageRefresh(previous, stage.currentStageNumber);
  }
}

Ref<Stage> StageManager::FindStage(int stage) const {
  const Ref<Node> page = stageScroll->GetListItem(stage - 1);
  return page ? page->Get<Stage>() : nullptr;
}

// Empty for a level below 1, one past the last stage, or one whose page is not loaded. The stage
// limit matters because the page of clouds has balls too, though hidden.
Ref<LevelBall> StageManager::FindLevelball(int level) const {
  const int number = GameUtils::LevelToStage(level);
  const Ref<Stage> stage =
      level >= 1 && number <= Globals().GameMaxStage ? FindStage(number) : nullptr;
  return stage ? stage->listLevelBalls[SlotOf(level)] : nullptr;
}

void StageManager::LoadUserPictures() {
  // The member is emptied as the picture goes back, so if no ball is found below, myPicture does
  // not point to a pooled object.
  if (myPicture) Pool::Despawn(std::exchange(myPicture, {})->node);
  const Ref<LevelBall> ball = FindLevelball(LevelOnMap());
  if (!ball) return;
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  // The parent is the balls' container, not the ball, so the picture can walk from one to the next
  // in the coordinates of BallPosition.
  myPicture = SpawnUserPicture(player.fb_uid, player.user_pic, *ball->node->Parent());
  myPicture->node->position = BallPosition(LevelOnMap()) + kPictureOffset;
}

Ref<UserPicture> StageManager::SpawnUserPicture(std::string_view fbUid, int profileIndex,
                                                Node& parent) {
  UserPicture& picture = *Pool::Named(kPool).Spawn("FX_PictureB", parent).Get<UserPicture>();
  // Used up on a picture's first spawn; when it is reused, it keeps the hat that was last set.
  if (std::exchange(picture.isFirstInit, false)) {
    const OneClearBoosterInfo& booster = *Globals().oneClearInfo;
    picture.SetActiveHitFXPivot(false);
    picture.SetActiveHitImagePivot(booster.IsAvailable());
    // While a step up is still to be shown, the earlier hat is worn: step 3 shows hat 2 until the
    // change has played.
    picture.SetActiveHatImage(booster.step.Get() - (booster.stepUp.showLobbyProfileStepUp ? 1 : 0));
  }
  picture.uidString = fbUid;
  picture.profileId = profileIndex;
  picture.SetUserImage();
  return picture;
}

void StageManager::ChagePic() {
  if (!myPicture) return;
  myPicture->profileId = NetworkManager::userInfo()->user_pic;
  myPicture->SetUserImage();
}

void StageManager::JumpToHome() {
  // Limited to the last real stage, so home is not the page of clouds.
  JumpToStage(std::min(GameUtils::LevelToStage(LevelOnMap()), Globals().GameMaxStage), true);
}

void StageManager::JumpToStage(int stage, bool isHome) {
  stageRectOcclusion->JumpToStage(stage, isHome);
}

void StageManager::SetStageScrollEnable(bool enable) { stageScroll->interactable = enable; }

void StageManager::ScrollToStage(int stage, Action onComplete) {
  SetStageScrollEnable(true);
  stageRectOcclusion->ScrollToStage(stage);
  if (onComplete) After(this, kScrollToStageSeconds, std::move(onComplete));
}

void StageManager::ScrollToLevelBall(int level, Action onArrival) {
  // Without a loaded ball there is nothing to scroll to, and the callback runs at once, so a
  // caller must pass one.
  if (!FindLevelball(level)) return onArrival();
  stageRectOcclusion->moveToLevelBall(level, std::move(onArrival));
}

void StageManager::Release() {
  // FinishMove lowers the flag before it calls this; until then the move keeps its hold.
  if (isMovingOn) return;
  isPicMove = false;
  SetStageScrollEnable(true);
}
