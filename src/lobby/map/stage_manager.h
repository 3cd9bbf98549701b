// The level map: a strip of stages, fifteen levels each, that runs upwards to a last page of
// clouds. However many levels there are, it keeps four pages and relabels them as the player
// scrolls. After the newest level is cleared, it lands the stars and walks the player's picture on
// to the next.
#pragma once

#include <string_view>

#include "core/singleton.h"
#include "engine/callback.h"
#include "ui/dynamic_scroll_rect.h"

class LevelBall;
class Stage;
class StageRectOcclusion;
class UserPicture;

class StageManager final : public Singleton<StageManager>, private IEventDynamicScrollRect {
 public:
  static constexpr const char* kPool = "PoolManager_Stage";
  static constexpr int kOwnStage = -1;
  // From the middle of a ball to the tip of the picture that stands on it.
  static constexpr Vec2 kPictureOffset{0, 34};

  void SetStageAll(int stage = kOwnStage);
  void CalculateMaxLevelAndMaxStage();
  // Both are empty while the page is not loaded.
  Ref<Stage> FindStage(int stage) const;
  Ref<LevelBall> FindLevelball(int level) const;

  // Stands the player's picture on their level.
  void LoadUserPictures();
  Ref<UserPicture> SpawnUserPicture(std::string_view fbUid, int profileIndex, Node& parent);
  void ChagePic();

  void JumpToHome();
  void JumpToStage(int stage, bool isHome);
  void SetStageScrollEnable(bool enable);
  void ScrollToStage(int stage, Action onComplete = {});
  void ScrollToLevelBall(int level, Action onArrival);

  // Ends whatever hold is on the map, unless it is moving on after a clear.
  void Release();

  // Never lowers the level, and saves it at once.
  static void RaiseGameLevel(int level);
  void MoveNextLevel();
  void CollectOnlyStarFX();

  Ref<DynamicScrollRect> stageScroll;
  Ref<StageRectOcclusion> stageRectOcclusion;
  Ref<UserPicture> myPicture;
  int UserCurrentStage = 1;
  // The map is in motion, and the lobby's buttons wait.
  bool isPicMove = false;
  // While set, a league answer leaves its dialog in `leaguePopupNum` for the end of the move.
  bool moveNextLevelFlag = false;
  int leaguePopupNum = -1;  // 0 the reward, 1 the start notice, 2 the ranking
  Action OnMoveToLevelBallFinished;

 private:
  void OnCreate() override;
  void OnStart() override;
  void OnLateFrame() override;
  Node* GetReplaceObject(Node& page, int index) override;

  // move_next_level.cpp
  void CollectMedals();
  void PutOnNewHat();
  void LandStars(int level, bool animated);
  void WalkTo(int level);
  void OpenLevel(int level);
  void RedrawAfterMove();
  void FinishMove();

  int offsetLevel = 1;
  bool isMovingOn = false;
  Ref<Node> levelOpenFX;
};
