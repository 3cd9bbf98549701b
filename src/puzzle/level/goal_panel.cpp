// The row of goals on the top bar.
#include <algorithm>

#include "core/game_global_data.h"
#include "engine/tween.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/goal_slot.h"
#include "ui/audio_manager.h"
#include "ui/image_manager.h"
#include "ui/sound_common.h"
#include "ui/theme.h"
#include "ui/widgets/box.h"

namespace {

// Upper limit on a slot's width. FillPanel shares the panel out evenly and uses this when the
// share would be wider.
constexpr float kWidestSlot = 168;
constexpr float kScorePopSeconds = 0.2f;
constexpr Color kScoreReached{0.619f, 0.874f, 1, 1};

}  // namespace

Widget GoalManager::BuildPanel(float width) {
  panelWidth = width;
  return Stack(Row().Named("GoalRow").Gap(0).As(slotRow),
               Outlined({}, 48).As(UserScoreText).As(ScoreObj).Hidden())
      .Named("Goals")
      .Size(width, 86);
}

// Each board gets new slots, so that what is still in the air cannot count against the next one.
void GoalManager::FillPanel() {
  for (const Ref<GoalSlot>& slot : std::exchange(slots, {})) slot->node->SetActive(false);
  slotRow->DestroyChildren();
  ScoreObj->SetActive(false);
  jackIndex = pocketBallIndex = -1;
  // colCount has room for kMostGoals numbers, and IsUpToDate and ChangeGoalText read it by slot
  // index. A longer list therefore gets no slots at all, and the panel stays empty.
  if (collectList.size() > kMostGoals) return;

  for (const auto& [kind, count] : collectList) {
    // With a panel 600 wide, four goals get 150 each, while two would get 300 each and are held to
    // 168.
    const float width = std::min(kWidestSlot, panelWidth / static_cast<float>(collectList.size()));
    const int index = static_cast<int>(slots.size());
    GoalSlot::Make(ImageManager::GetImageName(kind.blockType, kind.colorType, kind.obstacleType),
                   count, width)
        .As(slots.emplace_back())
        .AddTo(*slotRow);
    // These two kinds fly to the panel by themselves, so the icon is published as their
    // destination and the index is kept for CountArrival. If a kind is listed twice, the later
    // slot takes both.
    if (kind.obstacleType == ObstacleType::PocketBall) {
      Globals().PocketBallDestinationPosition = slots.back()->icon->node;
      pocketBallIndex = index;
    } else if (kind.obstacleType == ObstacleType::JackInTheBox) {
      Globals().PierrotDestinationPosition = slots.back()->icon->node;
      jackIndex = index;
    }
  }
  Box::LayOutNow(*slotRow);
}

bool GoalManager::AreLabelsEmpty() const {
  // True for a panel without slots as well.
  return std::ranges::all_of(slots, [](const Ref<GoalSlot>& slot) { return slot->IsMet(); });
}

bool GoalManager::IsUpToDate() const {
  for (std::size_t slot = 0; slot < slots.size(); ++slot) {
    // A label above the real count means that something is still in the air: showing 5 with
    // colCount at 3, two arrivals are due.
    if (slots[slot]->Shown() > colCount[slot]) return false;
  }
  return true;
}

void GoalManager::CountArrival(int slot) {
  // An index of -1 means that this board has no such goal. A slot that is already met makes no
  // further sound.
  if (slot < 0 || slot >= std::ssize(slots) || slots[slot]->IsMet()) return;
  AudioManager::PlayEffect(SoundCommon::COLLECT_UI);
  slots[slot]->CountDown();
}

void GoalManager::ChangeGoalText() {
  for (std::size_t index = 0; index < slots.size(); ++index) {
    GoalSlot& slot = *slots[index];
    // Slots that already agree are passed over, so the sound and the pop come just with a change.
    // A met slot keeps its check mark.
    if (slot.IsMet() || slot.Shown() == colCount[index]) continue;
    AudioManager::PlayEffect(SoundCommon::COLLECT_UI);
    slot.Pop();
    slot.Show(colCount[index]);
  }
}

void GoalManager::SetScoreModeText(int score) {
  UserScoreText->text = std::to_string(score);
  Sequence(ScoreObj)
      .Append(TweenScale(*ScoreObj, 1.1f, kScorePopSeconds))
      .Append(TweenScale(*ScoreObj, 1, kScorePopSeconds));
  if (score >= Globals().star_point_1) UserScoreText->style.color = kScoreReached;
}
