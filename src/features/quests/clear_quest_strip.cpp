/*
 * Gathers the quests a level has counted towards and shows them as cards side by side behind a
 * clipped window. LevelClearPopup::ShowQuests makes the list and hands it to Show, which lays out
 * the cards and starts PageThrough. That routine and the arrows both move ContestList through
 * SlideTo, and the current page is worked out from its position rather than stored.
 */
#include "features/quests/clear_quest_strip.h"

#include <cmath>

#include "analytics/facebook_manager.h"
#include "engine/draw/clip.h"
#include "features/quests/clear_quest_slot.h"
#include "features/quests/quest.h"
#include "puzzle/dialogs/level_clear_popup.h"
#include "puzzle/level/game_manager.h"

namespace {

constexpr Vec2 kPage{480, 104};
constexpr float kGap = 8;
constexpr float kArrowSize = 56;

}  // namespace

Widget LevelClearPopup::QuestStrip() { return ClearQuestStrip::Make(); }

void LevelClearPopup::ShowQuests() {
  const GameManager& play = *GameManager::Instance();
  std::vector<QuestInfo_Json> advanced;
  for (int k = 0; k < kQuestSlots; ++k) {
    // The records may have been replaced since the level began, so a counted id can have no quest
    // any more. Such a slot is skipped, as is one without progress.
    const QuestInfo_Json* quest = FindQuest(play.countedQuestIDs[k]);
    if (!quest || play.quest_cnt[k] < 1) continue;
    advanced.push_back(*quest);
    FacebookManager::SendAppEventQuestClearLevelSuccess(quest->qid, quest->q_order);
  }
  QuestSlotObject->SetActive(!advanced.empty());
  // Show must not get an empty list, because PageThrough reads the first card at once.
  if (!advanced.empty()) QuestSlotObject->GetInChildren<ClearQuestStrip>()->Show(advanced);
}

Widget ClearQuestStrip::Make() {
  const Widget row = Row().Gap(4).Having<ClearQuestStrip>();
  ClearQuestStrip& strip = *row.GetNode().Get<ClearQuestStrip>();
  const Widget pages = Stack().Size(kPage.x, kPage.y).At(Anchor::kCenter).As(strip.ContestList);
  return row.With(
      RoundButton("glyphs/left", Hue::Blue, &ClearQuestStrip::LeftSlideButton, kArrowSize)
          .Named("Left")
          .As(strip.LeftSlideObject),
      Stack(pages).Size(kPage.x, kPage.y).Having<Clip>(),
      RoundButton("glyphs/right", Hue::Blue, &ClearQuestStrip::RightSlideButton, kArrowSize)
          .Named("Right")
          .As(strip.RightSlideObject));
}

void ClearQuestStrip::Show(const std::vector<QuestInfo_Json>& quests) {
  // An earlier showing may still be running, and its routine and slide would work on cards that
  // are about to be destroyed. isSlide is reset by hand because otherwise only a finished slide
  // clears it, and the arrows would stay dead.
  StopAllRoutines();
  slide.Kill();
  isSlide = false;
  ContestList->DestroyChildren();
  ContestList->position.x = 0;
  listObj.clear();
  for (const QuestInfo_Json& quest : quests) {
    // Taken before the card joins listObj, so the cards stand at 0, 480 and 960.
    const float x = kPage.x * static_cast<float>(listObj.size());
    ClearQuestSlot::Make()
        .Named(fmt::format("Quest{}", listObj.size() + 1))
        .Size(kPage.x - kGap, kPage.y)
        .At(Anchor::kCenter, {x, 0})
        .As(listObj.emplace_back())
        .AddTo(*ContestList);
    listObj.back()->SetSlot(quest);
  }
  LeftSlideObject->SetActive(quests.size() > 1);
  RightSlideObject->SetActive(quests.size() > 1);
  StartRoutine(PageThrough());
}

Routine ClearQuestStrip::PageThrough() {
  listObj[0]->SetAnimation();
  if (listObj.size() < 2) co_return;
  co_await Wait(1.5f);
  SlideTo(1, 1);
  listObj[1]->SetAnimation();
  if (listObj.size() < 3) co_return;
  co_await Wait(1);
  SlideTo(2, 1);
  co_await Wait(1);
  listObj[2]->SetAnimation();
}

// The strip moves left as pages go up: at -480 it shows page 1, at -720 it is halfway between 1
// and 2.
float ClearQuestStrip::Page() const { return -ContestList->position.x / kPage.x; }

// Rounding towards the far side makes a tap during a slide go to the nearest page in the arrow's
// direction: from 1.5, left leads to 1 and right to 2. At rest on page 1 they lead to 0 and 2.
void ClearQuestStrip::LeftSlideButton() { TurnTo(static_cast<int>(std::ceil(Page())) - 1); }
void ClearQuestStrip::RightSlideButton() { TurnTo(static_cast<int>(std::floor(Page())) + 1); }

void ClearQuestStrip::TurnTo(int page) {
  // Only an arrow's own slide blocks further taps; one started by PageThrough can be cut short.
  // Past either end nothing happens.
  if (isSlide || page < 0 || page >= std::ssize(listObj)) return;
  SlideTo(page, 0.5f);
  isSlide = true;
}

void ClearQuestStrip::SlideTo(int page, float seconds) {
  // Two tweens at once would pull the strip to different pages.
  slide.Kill();
  slide = TweenAnchorPosX(*ContestList, -kPage.x * static_cast<float>(page), seconds)
              .OnComplete(this, [this] { isSlide = false; });
}
