/*
 * Builds a page once and redraws it for whatever number currentStageNumber holds. Refresh does the
 * redraw: it returns the borrowed objects, dresses the page as its land, and then either sets up
 * the fifteen balls or spreads the clouds. SpawnLevelball gives each ball its look and click
 * action from the player's progress, and PlaceFriends adds pictures beside it. Setting
 * currentStageNumber draws nothing by itself; StageManager compares it with the drawn number and
 * calls Refresh.
 */
#include "lobby/map/stage.h"

#include "analytics/facebook_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "engine/pool.h"
#include "features/social/user_picture.h"
#include "lobby/lobby.h"
#include "lobby/map/level_ball.h"
#include "lobby/map/scenery.h"
#include "lobby/map/stage_manager.h"
#include "net/network_manager.h"
#include "puzzle/level/hard_level_manager.h"
#include "ui/theme.h"
#include "ui/widgets/push_button.h"

namespace {

// The ground reaches this far over both edges, so that no crack opens between two pages.
constexpr float kGroundOverlap = 2;
// Each further friend on a ball is set off by this much, so the third stands at (14, 14).
constexpr Vec2 kNextFriend{7, 7};

Node& AddLayer(Node& page, std::string name, int order) {
  Node& layer = page.AddChild(std::move(name));
  layer.anchor = Anchor::kBottom;
  layer.sortingOrder = order;
  return layer;
}

void StartLevel(int level) {
  Lobby::Instance()->GameStart(level, false, false);
  NetworkManager::Instance()->GetLevelCollectData(level);
}

}  // namespace

void Stage::OnCreate() {
  node->size = kPageSize;
  Node& ground = node->AddChild("Ground");
  ground.size = kPageSize + Vec2{0, 2 * kGroundOverlap};
  BackFroundImage = ground.Add<Sprite>();
  scenery = AddLayer(*node, "Scenery", MapLayer::kScenery).Add<Scenery>();

  signpost = scenery->node->AddChild("Signpost");
  signpost->pivot = Anchor::kBottom;
  signpost->Add<Sprite>("map/signpost");
  Node& label = signpost->AddChild("StageNumber");
  label.size = {84, 56};
  label.position.y = 84;
  stageText = label.Add<Text>("", OutlinedStyle(40, DarkOf(Hue::Wood)));
  stageText->style.wrap = false;

  pivotLevelBalls = AddLayer(*node, "LevelBalls", MapLayer::kBalls);
  // BallHeight repeats this offset and scale in its sum, so both must keep using the same
  // constants.
  pivotLevelBalls->position.y = STAGE_HALF_HEIGHT;
  pivotLevelBalls->SetScale(LEVELBALL_PARENT_SCALE);
  // The balls are made once and then relabelled. Their index is the slot, which is how
  // SpawnLevelball and FindLevelball reach them.
  for (Ref<LevelBall>& ball : listLevelBalls) ball = pivotLevelBalls->AddChild().Add<LevelBall>();
}

void Stage::Refresh() {
  // The number is -1 until StageManager has assigned one.
  if (currentStageNumber < 1) return;
  drawnStageNumber = currentStageNumber;
  // Done before the balls are set up, as halos and friends' pictures hang on balls that are about
  // to stand for other levels.
  for (const Ref<Node>& object : std::exchange(borrowed, {})) Pool::Despawn(object);

  const Land& land = LandOf(currentStageNumber);
  BackFroundImage->name = fmt::format("map/ground_{}", land.name);
  scenery->Show(land.name);
  signpost->position = land.signpost;
  stageText->text = std::to_string(currentStageNumber);

  // The page after the last stage has no levels and shows the clouds instead.
  const bool hasLevels = currentStageNumber <= Globals().GameMaxStage;
  pivotLevelBalls->SetActive(hasLevels);
  signpost->SetActive(hasLevels);
  if (hasLevels) {
    for (int slot = 0; slot < kLevelsPerStage; ++slot) {
      SpawnLevelball(FirstLevelOf(currentStageNumber) + slot);
    }
  } else {
    Borrow("FX_ComingSoon", *node);
  }
  // The page may have gained or lost the player's ball, so the picture is placed anew after each
  // refresh.
  StageManager::Instance()->LoadUserPictures();
}

void Stage::SpawnLevelball(int level) {
  LevelBall& ball = *listLevelBalls[SlotOf(level)];
  // With the player on level 20 of 100, level 19 is open with its stars, 20 is current and 21 is
  // locked. Once the player is past the last level, no ball is current.
  const bool isReleased = level <= Globals().GameMaxLevel;
  const bool isOpen = isReleased && level <= LevelOnMap();
  const bool isCurrent = isOpen && level == LevelOnMap();
  // The stars of the level just cleared arrive with the move to the next.
  const int grade = isOpen && !isCurrent ? GameDataManager::Instance()->GetStarPoint(level) : -1;

  ball.node->position = BallPosition(level);
  // Comes before SetLevelBallImage, so no old star flight runs on into the new look.
  ball.SetLevel(level);
  ball.SetActiveLevelBallImage(true);
  ball.SetLevelBallImage(!isOpen     ? LevelBallType::LOCKED
                         : isCurrent ? LevelBallType::CURRENT
                                     : LevelBallType::BASIC,
                         grade);
  ball.crystal->SetActive(grade == kCrystalGrade);
  // A locked or current ball has grade -1 and hides the hard base; for a level just cleared,
  // LandStars shows it later.
  ball.SetActiveHardLevelBottom(grade >= 0 && HardLevelManager::Instance()->IsHardLevel(level));
  // Assigned on each pass, null included, because the ball may keep the action of the level it
  // stood for before.
  ball.btnLevelBall->onClick = isOpen ? Action(this, [level] { StartLevel(level); }) : nullptr;
  // During a move after a clear the halo is held back; RedrawAfterMove drops the flag and
  // refreshes, and the next ball gets it.
  if (isCurrent && !Globals().isClearLevel) {
    Borrow("FX_LevelBallIdle", *ball.node).SetSiblingIndex(1);
  }
  // Tests for released, not open, so friends who are ahead show on locked balls too.
  if (isReleased && FacebookManager::Instance()->isFBLogin) PlaceFriends(level, *ball.node);
}

void Stage::PlaceFriends(int level, Node& ball) {
  Vec2 place;
  for (const UserInfo_Jons& other : NetworkManager::friendsList()) {
    if (other.game_level != level || other.fb_uid == NetworkManager::userInfo()->fb_uid) continue;
    auto& picture = *Borrow("FriendPicture", ball).Get<FriendsPicture>();
    picture.node->position = place;
    // Beside the ball, on the side that has room.
    picture.StandAside(ball.position.x > 0);
    picture.uidString = other.fb_uid;
    picture.SetUserImage();
    // An entry without an id still gets its picture, but ends the row.
    if (other.fb_uid.empty()) break;
    place += kNextFriend;
  }
}

Node& Stage::Borrow(std::string_view templateName, Node& parent) {
  return *borrowed.emplace_back(Pool::Named(StageManager::kPool).Spawn(templateName, parent));
}
