// The gift boxes that Dulcie's mission puts on the map, and the mission's button.
#include <algorithm>

#include "core/game_utils.h"
#include "engine/pool.h"
#include "features/events/celebration.h"
#include "features/events/mission/daily_mission_popup.h"
#include "features/events/mission/mission_look.h"
#include "features/events/mission/stm_manger.h"
#include "lobby/feature_button.h"
#include "lobby/lobby.h"
#include "lobby/map/level_ball.h"
#include "lobby/map/stage_manager.h"
#include "ui/image_manager.h"

namespace {

constexpr const char* kBox = "FX_DailyMissionLobbyBox";
constexpr float kBoxScale = 0.7f;
constexpr Vec2 kBoxSize{128, 128};
// It sits on top of its ball, clear of the number.
constexpr float kSeat = 92;
// The fall ends here in the tracks below, and the confetti starts at the same moment.
constexpr float kLandsAt = 0.3f;

// Clips are defined and played by this name, so both sides must build it here. Index 0 gives
// DailyMissionLobbyBox1, or DailyMissionLobbyBoxIdle1 at rest.
std::string TriggerOf(int index, bool isIdle) {
  return fmt::format("{}{}", isIdle ? "DailyMissionLobbyBoxIdle" : "DailyMissionLobbyBox",
                     index + 1);
}

// The box stands still for 1.4 seconds, then hops 20 up and wobbles until 1.9. Each track ends on
// the value it began with, so the loop has no visible seam.
EffectClip Resting(int index) {
  return {.trigger = TriggerOf(index, true),
          .length = 2.2f,
          .loops = true,
          .layers = {{.sprite = "ui/glow",
                      .size = kBoxSize * 1.9f,
                      .y = kSeat,
                      .alpha = {{0, 0.6f}, {1.1f, 1}, {2.2f, 0.6f}}},
                     {.sprite = ImageManager::GiftImages[index],
                      .size = kBoxSize,
                      .y = {{1.4f, kSeat}, {1.65f, kSeat + 20}, {1.9f, kSeat, Ease::InQuad}},
                      .rotation = {{1.4f, 0}, {1.55f, 8}, {1.75f, -8}, {1.9f, 0}}}}};
}

// Drops from 620 to 80, just under the seat, bounces to 126 and settles at 92. That is where
// Resting begins, so the change to the idle clip does not jump.
EffectClip Landing(int index) {
  const EffectLayers box{{.sprite = ImageManager::GiftImages[index],
                          .size = kBoxSize,
                          .y = {{0, 620},
                                {kLandsAt, kSeat - 12, Ease::InQuad},
                                {0.48f, kSeat + 34},
                                {0.64f, kSeat, Ease::InQuad}},
                          .scaleX = {{0.26f, 0.9f}, {0.33f, 1.25f}, {0.48f, 1}},
                          .scaleY = {{0.26f, 1.15f}, {0.33f, 0.75f}, {0.48f, 1}},
                          .alpha = {{0, 0}, {0.1f, 1}}}};
  return {.trigger = TriggerOf(index, false),
          .length = 1.4f,
          .next = TriggerOf(index, true),
          .layers = Confetti(kLandsAt, 0.9f) + box};
}

Node& SpawnFromPool(Node& ball) {
  if (!HasTemplate(kBox)) {
    // All six clips share one template, so a box from the pool can serve any of the three slots.
    DefineEffect(kBox, {Resting(0), Resting(1), Resting(2), Landing(0), Landing(1), Landing(2)});
  }
  return Pool::Named(StageManager::kPool).Spawn(kBox, ball);
}

// Dulcie stands beside the button's gift.
Sprite& MoodPictureOf(FeatureButton& button) {
  Node& face = *button.image->node->Parent();
  // Looked up by name, so the picture is made on the first call and reused afterwards.
  Node* picture = face.Find("Mood");
  if (!picture) picture = &Icon({}, 74).Named("Mood").At(Anchor::kRight, {0, 8}).AddTo(face);
  return *picture->Get<Sprite>();
}

}  // namespace

void Lobby::SpawnGiftIdleBoxes() {
  if (!stmManager) return;
  const auto targets = stmManager->GetGiftBoxGids();
  for (int i = 0; i < STMManger::kGifts; ++i) {
    // Boxes stand only on the reached level and beyond. With 20 reached, targets 20 and 25 get
    // one, and a box on 15 is taken away.
    targets[i] >= ReachedLevel() ? SpawnBox(targets[i], i, true) : DespawnBox(i);
  }
}

// Puts one box on a level's ball, landing or already at rest. If the ball cannot be found, the
// slot keeps what it had, because the return comes before DespawnBox.
void Lobby::SpawnBox(int level, int index, bool isIdle) {
  const Ref<LevelBall> ball = StageManager::Instance()->FindLevelball(level);
  if (!ball) return;
  // The slot holds a single reference, so an older box must go back before it is overwritten.
  DespawnBox(index);
  Node& box = SpawnFromPool(*ball->node);
  // A box that went back to the pool with its page may have come out again for this slot.
  std::ranges::replace(aryGiftBoxes, Ref<Node>(box), Ref<Node>());
  // Stored after the sweep above, which would otherwise clear this entry too.
  aryGiftBoxes.at(index) = box;
  box.SetScale(kBoxScale);
  box.Get<Effect>()->Play(TriggerOf(index, isIdle));
}

// The slot is emptied in the same step, so it cannot later despawn a node that the pool has given
// to someone else.
void Lobby::DespawnBox(int index) { Pool::Despawn(std::exchange(aryGiftBoxes.at(index), {})); }

void Lobby::RemoveAllGiftBoxes() {
  for (int i = 0; i < STMManger::kGifts; ++i) DespawnBox(i);
}

// Moves the boxes along with the map's pages: those on the page that leaves are returned to the
// pool, and those on the page that arrives are put on its balls. Outside IN_PROGRESS and
// GIVE_REWARD nothing is touched, so the landing show keeps control of its own boxes.
void Lobby::OnStageRefresh(int previousStage, int newStage) {
  if (!stmManager || !stmManager->IsUnderWay()) return;
  const auto targets = stmManager->GetGiftBoxGids();
  for (int i = 0; i < STMManger::kGifts; ++i) {
    // A claimed gift has kNoLevel here and belongs to no page.
    if (targets[i] == STMManger::kNoLevel) continue;
    const int stage = GameUtils::LevelToStage(targets[i]);
    if (stage == previousStage) {
      LogInfo("DespawnGift : {}", previousStage);
      DespawnBox(i);
    } else if (stage == newStage && targets[i] >= ReachedLevel()) {
      LogInfo("SpawnGift : {}", newStage);
      SpawnBox(targets[i], i, true);
    }
  }
}

void Lobby::SetActiveDulcieHappinessButton(bool bActive) {
  dailyButton->SetShown(bActive);
  // The mood may have changed while the button was hidden.
  if (bActive) SetDulcieButtonImage();
}

void Lobby::SetDulcieButtonImage() {
  const int mood = STMManger::Instance()->DulcieFeeling();
  MoodPictureOf(*dailyButton).name = MissionLook::DulcieIn(mood);
  // The mood is also the index of the next gift. At mood 3 there is none, so the button keeps its
  // last picture.
  if (mood < STMManger::kGifts) dailyButton->image->name = ImageManager::GiftImages[mood];
}

void Lobby::OnClickDulcieHappinessButton() {
  // This does not set STMManger::isReward, so the dialog claims nothing unless a claim was already
  // waiting.
  if (!POPUP_DEFINE::IsDisplayed()) DailyMissionPopup::Instance()->ShowPopup();
}
