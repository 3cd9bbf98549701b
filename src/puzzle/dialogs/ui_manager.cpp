/*
 * Fills the scene's bottom area with the item row, the pause and help buttons, and a skip button
 * that replaces the bar when it slides away. OnCreate builds them, and InitPositions settles the
 * layout, passes the item positions to the shop and clears the skip state. Pause and help share
 * one test of whether the board is waiting; skipping depends on isSkip, which lets it happen once
 * until InitPositions runs again.
 */
#include "puzzle/dialogs/ui_manager.h"

#include "core/game_global_data.h"
#include "core/records/user_records.h"
#include "engine/animator.h"
#include "engine/tween.h"
#include "features/store/item_shop_popup.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/dialogs/in_game_option_popup.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/score_manager.h"
#include "puzzle/level/timeline_manager.h"
#include "puzzle/level/tutorial_play_popup.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"
#include "ui/theme.h"
#include "ui/widgets/box.h"
#include "ui/widgets/push_button.h"

namespace {

constexpr float kOutOfSight = -260;
constexpr float kBarLeavesSeconds = 0.5f;
constexpr float kSkipArrivesSeconds = 1;
constexpr Vec2 kHelpPlace{-68, 62};  // From the bar's top right corner.
constexpr float kHelpSize = 84;

}  // namespace

void UIManager::OnCreate() {
  GamePlay& scene = *GamePlay::Instance();
  Ref<PushButton> pause;
  Row(BuildItems(), SquareButton("glyphs/pause", Hue::Blue, {this, &UIManager::PauseButton}, 96)
                        .Named("Pause")
                        .As(scene.OptionButton)
                        .As(pause))
      .Gap(30)
      .On("play/shelf")
      .Pad(0, 16, 0, 8)
      .Size(scene.GameUIBot->size.x, scene.GameUIBot->size.y)
      .As(BotUIRect)
      .AddTo(*scene.GameUIBot);
  // PauseButton plays the click itself once the press is accepted, so a refused press makes no
  // sound. The help button is silent for the same reason.
  pause->isSilent = true;

  SkipObject = scene.GameUIBot->AddChild("SkipFinale");
  IconButton("glyphs/skip", "Button_Skip", Hue::Blue, {this, &UIManager::ClickSkipButton})
      .AddTo(*SkipObject);
  HideSkipButton();
  BuildHelpButton();
}

// Hangs on BotUIRect, so the row must have been built before. Makes the real button and a
// lookalike without a click handler, which flies to the same place.
void UIManager::BuildHelpButton() {
  GamePlay& scene = *GamePlay::Instance();
  RoundButton("glyphs/help", Hue::Orange, {this, &UIManager::ClickObstacleTutorialButton},
              kHelpSize)
      .Silent()
      .Named("Help")
      .At(Anchor::kTopRight, kHelpPlace)
      .As(scene.ObstacleTutorialButtonObject)
      .AddTo(*BotUIRect);

  TutoButtonAin = BotUIRect->AddChild("HelpArrives");
  TutoButtonAin->SetActive(false);
  TutoButtonAin->anchor = Anchor::kTopRight;
  Stack(Icon("glyphs/help", kHelpSize * 0.56f))
      .On(InHue("ui/round", Hue::Orange))
      .Size(kHelpSize, kHelpSize)
      .AddTo(*TutoButtonAin);
  // The flight lasts from t = 0.25 to t = 0.85. The badge pops up to about double size by t = 0.2
  // and shrinks to its normal size on the way.
  const auto fly = [badge = TutoButtonAin](float t) {
    const float way = Eased(Ease::InOutCubic, (t - 0.25f) / 0.6f);
    // Putting the badge back at the screen position each time gives the start of the flight in the
    // bar's own coordinates. Without it, each step would start from where the last one ended.
    badge->SetScreenPosition({});
    badge->position = Lerp(badge->position, Vec3{kHelpPlace}, way);
    badge->SetScale(Eased(Ease::OutBack, t * 5) * Lerp(2.f, 1.f, way));
  };
  TutoButtonAin->Add<Animator>().Define("Appear", {.length = 1.9f, .pose = fly});
}

void UIManager::InitPositions() {
  // The world positions read below are right only once the row has been laid out.
  Box::LayOutNow(*BotUIRect);
  ItemShopPopup& shop = *ItemShopPopup::Instance();
  shop.punchGunPos = ButtonOf(ItemId::kPunchGun)->WorldPosition();
  shop.sandShovelPos = ButtonOf(ItemId::kSandShovel)->WorldPosition();
  shop.crossDartPos = ButtonOf(ItemId::kCrossDart)->WorldPosition();
  shop.netGunPos = ButtonOf(ItemId::kNetGun)->WorldPosition();
  StopPunchGunAnimation();
  HideSkipButton();
  // While this is set, ShowSkipButton and ClickSkipButton both return at once.
  isSkip = false;
}

bool UIManager::IsBetweenTurns() {
  return !Globals().isCheckingTurn && !Globals().isUseInGameItem &&
         TimelineManager::Instance()->Is(EventType::ReadyInput);
}

void UIManager::PauseButton() {
  // Pausing is also refused while isDropStart is set, which does not stop the help button.
  if (!IsBetweenTurns() || Globals().isDropStart) return;
  AudioManager::PlayEffect(SoundCommon::BUTTON_CLICK);
  InGameOptionPopup::Instance()->ShowPopup();
}

void UIManager::ClickObstacleTutorialButton() {
  if (!IsBetweenTurns()) return;
  AudioManager::PlayEffect(SoundCommon::BUTTON_CLICK);
  HintManager::Instance()->StopHint();
  TutorialPlayPopup::Instance()->isShowButton = true;
  TutorialPlayPopup::Instance()->ShowPopup();
}

void UIManager::ShowSkipButton() {
  if (isSkip || SkipObject->IsActiveSelf()) return;
  SkipObject->SetActive(true);
  // The button starts at -520 and rises for a second, while the bar sinks to -260 in half that
  // time, so the bar is gone before the button settles.
  SkipObject->position.y = 2 * kOutOfSight;
  TweenAnchorPosY(*SkipObject, 0, kSkipArrivesSeconds);
  TweenAnchorPosY(*BotUIRect, kOutOfSight, kBarLeavesSeconds);
}

void UIManager::HideSkipButton() { SkipObject->SetActive(false); }

void UIManager::ClickSkipButton() {
  // A second press stops here, so the estimate is added to the score once.
  if (std::exchange(isSkip, true)) return;
  Globals().isOnSkip = true;
  // The score is raised before the clear dialog opens.
  CalculateSkipScore();
  GameManager::Instance()->CheckSkipClear();
  Globals().isDropStart = false;
  GameManager::OpenClearDialog();
  HideSkipButton();
}

// An estimate of what the finale would have scored, in round tens.
void UIManager::CalculateSkipScore() {
  const auto moves = static_cast<float>(MoveManager::Instance()->moveCount);
  const auto specials = static_cast<float>(GameManager::Instance()->GetSpecialCount());
  const auto cells = static_cast<float>(GameManager::Instance()->GetTileCount());
  // On 81 cells a blast is worth about 372.2. With 5 moves and 3 specials that gives 15000 + 8 *
  // 372.2, or 17977, which is cut down to 17970.
  const float perBlast = 720 / (cells * cells) * (cells / 81 + (5 / (cells * cells) + 1)) + 372;
  const auto points = static_cast<int>(moves * 3000 + (moves + specials) * perBlast);
  ScoreManager::Instance()->AddScoreOnly(points / 10 * 10);
}
