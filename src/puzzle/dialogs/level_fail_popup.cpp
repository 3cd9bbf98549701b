/*
 * Fills the dialog for a lost level and handles the two ways out of it. Build lays out the
 * widgets, and InitPopup fills them from the globals, the league table and LifeManager at an
 * opening. Since the dialog can come back for the same failure, medalSumComp and counted remember
 * what has already been credited or counted. Earned medals are credited at once, but
 * medalsInTheAir holds them back from the counter until their flight ends or the dialog closes.
 * RetryButton queues further dialogs, while Close goes on to the loading screen.
 */
#include "puzzle/dialogs/level_fail_popup.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "engine/timer.h"
#include "engine/tween.h"
#include "features/events/one_clear/hats.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/leagues/league_medals.h"
#include "features/social/ranking/scroll_friend_rank_view.h"
#include "features/store/goods_earn_manager.h"
#include "features/store/lives/free_life_popup.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"
#include "puzzle/dialogs/in_game_item_recommed_popup.h"
#include "puzzle/dialogs/in_game_loading_popup.h"
#include "puzzle/level/game_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"
#include "ui/widgets/pulse.h"

namespace {

constexpr float kLiftOverFriends = 44;
constexpr int kFailedClearType = 0;
constexpr int kMedalsPerPiece = 10;
constexpr float kMedalFlightSeconds = 2 * 0.667f;
constexpr float kHatOffSoundDelay = 0.8f;
constexpr float kHatFallSeconds = 2;

// Gives no value outside a league, on a level that oneClearInfo does not accept, or when the table
// has no row for a failed clear; the medal frame is then hidden. A row worth 0 points still gives
// a value, so the frame shows a zero.
std::optional<int> MedalsForTrying() {
  if (!IsPlayerInLeague() || !Globals().oneClearInfo->IsVaildLevel()) return std::nullopt;
  const auto& table = NetworkManager::leagueHonorPointInfo();
  const auto row = std::ranges::find(table, kFailedClearType, &LeagueHonorInfo_Json::clear_type);
  return row == table.end() ? std::nullopt : std::optional(row->honor_point);
}

void QueueWayToALife() {
  if (NetworkManager::Instance()->IsEarnFreeLifeForFirstZeroLife()) {
    Globals().lifeshopBecauseNoLife = true;
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_LEVELFAIL);
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_LIFESHOP);
  } else {
    FreeLifePopup::Instance()->lifeLocation = FreeLifePopup::kAtRetry;
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_LEVELINFO);
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_FREELIFE);
  }
  FacebookManager::SendAppEventFirstZeroLife();
}

}  // namespace

void LevelFailPopup::Build() {
  const Widget dulcie =
      Portrait(Mascot::Sad, 320)
          .With(Icon({}, 130).Named("Hat").At(Anchor::kTop, {0, -62}).As(hat).Hidden());
  const Widget medals =
      Row(Label("LevelFail_Medals"), Amount("icons/medal", {}, 72).As(medalNumText),
          Tag({}, Hue::Green).As(MedalTagObject).As(medalBuffNumText));
  Panel({}, Hue::Blue,
        Column(Row(dulcie, Icon("icons/heart_broken", 130).Rotated(-12))
                   .Gap(0)
                   .With(Icon("items/medal_buff", 80).Inside(Anchor::kTopRight).As(ItemBuff)),
               Headline("LevelFail_Headline", Hue::Blue), Paragraph("LevelFail_Description"),
               Well(medals).As(medalFrame),
               Stack(IconButton("glyphs/retry", "Button_Retry", Hue::Green,
                                &LevelFailPopup::RetryButton)
                         .Width(360))
                   .Having<Pulse>()
                   .As(retryPulse)));
  friendRankView = ScrollFriendRankView::AddTo(*this, kLiftOverFriends);
}

// ShowMedals has to run before DropHat, because it decides whether medalFrame is active, and the
// hat makes its sound only when that frame is showing.
void LevelFailPopup::InitPopup() {
  ++Globals().recommed_retry_count;
  titleText->text = Tr("Common_Level", Globals().NowPlayLevel);
  ItemBuff->SetActive(LifeManager::Instance()->isMedalBuff == 1);
  ShowMedals();
  DropHat(medalFrame->IsActiveSelf());
  friendRankView->SetLevel(Globals().NowPlayLevel);
  CountFailure();
}

// The dialog comes back after an invitation or a visit to the life shop. That counts once more for
// the first failure of a level, and not at all for the later ones.
void LevelFailPopup::CountFailure() {
  GameGlobalData& globals = Globals();
  if (globals.NowPlayLevel != globals.lastFailedLevel) {
    globals.lastFailedLevel = globals.NowPlayLevel;
    // The flag counted is left untouched here, so the next opening on this level still adds one.
    // Starting from a new level the count goes 1, then 2, and stays at 2 for further openings of
    // this dialog.
    globals.lastFailedCount = 1;
  } else if (!std::exchange(counted, true)) {
    ++globals.lastFailedCount;
  }
}

void LevelFailPopup::ShowMedals() {
  const std::optional<int> medals = MedalsForTrying();
  medalFrame->SetActive(medals.has_value());
  if (!medals) return;
  // The buff adds one medal however many were earned, and nothing to zero: 3 medals show "(+1)"
  // and credit 4.
  const int bonus = *medals >= 1 && LifeManager::Instance()->isMedalBuff == 1 ? 1 : 0;
  medalNumText->text = std::to_string(*medals);
  medalBuffNumText->text = fmt::format("(+{})", bonus);
  // Only the first showing with medals credits them. A later one still fills in the numbers, but
  // leaves the bonus tag hidden.
  const bool isNew = !std::exchange(medalSumComp, true);
  if (isNew) EarnMedals(*medals, bonus);
  MedalTagObject->SetActive(isNew && bonus > 0);
}

void LevelFailPopup::EarnMedals(int medals, int bonus) {
  CreditLeagueMedals(medals + bonus);
  // An attempt worth nothing ends here, with no event, no counter and no flight.
  if (medals < 1) return;
  FacebookManager::SendMedalPointEarned(medals + bonus, "Other Reward");
  medalsInTheAir.HoldBack(&UserInfo_Jons::league_honor_point, medals + bonus);
  GameManager::Instance()->HonorUI->SetActive(true);
  StartRoutine(ShowMedalAni());
  // One piece flies for every ten medals, with at least one: 7 medals send 1 piece and 25 send 2.
  // The bonus does not count towards the pieces.
  GoodsEarnManager::Instance()->FlyToCounter(Goods::Type::MEDAL,
                                             std::max(1, medals / kMedalsPerPiece), *Main);
}

Routine LevelFailPopup::ShowMedalAni() {
  co_await Wait(kMedalFlightSeconds);
  // If the dialog closed during the 1.334 seconds of flight, OnClosed has already released the
  // medals and hidden the counter.
  if (!IsOpen()) co_return;
  medalsInTheAir.Release();
  co_await Wait(1);
  GameManager::Instance()->HonorUI->SetActive(false);
}

void LevelFailPopup::DropHat(bool withSound) {
  // Taking the step also clears it, so the hat falls once and a reopened dialog finds 0 and keeps
  // it hidden.
  const int step = std::exchange(Globals().oneClearInfo->boosterFailedStep, 0);
  Node& falling = *hat->node;
  // The range check guards the lookup below, where step 1 picks the first hue.
  falling.SetActive(step >= 1 && step <= std::ssize(kHatHues));
  if (!falling.IsActiveSelf()) return;
  hat->name = InHue("events/hat", kHatHues[step - 1]);
  // The hat waits 0.8 seconds, then turns, drifts and drops together for 0.7, lies for 3 and fades
  // in 0.5, which makes 5 seconds in all.
  Sequence(falling)
      .AppendInterval(kHatOffSoundDelay)
      .Append(TweenRotation(falling, 100, 0.7f))
      .Join(TweenAnchorPosX(falling, -170, 0.7f))
      .Join(TweenAnchorPosY(falling, -270, 0.7f).SetEase(Ease::InBack))
      .AppendInterval(3)
      .Append(TweenFade(falling, 0, 0.5f));
  if (withSound) {
    After(this, kHatOffSoundDelay,
          [] { AudioManager::PlayEffect(SoundCommon::ONE_CLEAR_HAT_OFF); });
  }
  // The button keeps still, so that the eye follows the hat.
  retryPulse->SetEnabled(false);
  // The fall ends after 0.8 + 0.7 = 1.5 seconds, so the pulse comes back half a second later,
  // while the hat is still lying there.
  After(this, kHatFallSeconds, [this] { retryPulse->SetEnabled(true); });
}

void LevelFailPopup::RetryButton() {
  // A tap that CloseThen turns down must not queue anything or touch the globals.
  if (!CloseThen({})) return;
  Globals().crystalAccess = GameGlobalData::CrystalAccess::RETRY_FROM_FAIL;
  if (!LifeManager::Instance()->HasLifeToPlay()) return QueueWayToALife();
  InGameItemRecommedPopup::QueueRetry();
}

void LevelFailPopup::Close() {
  const Action leave(this, [] { InGameLoadingPopup::Instance()->ShowPopup(false, false, false); });
  // The flying medals are cancelled only when the close has been accepted; otherwise the dialog
  // stays and they go on.
  if (CloseThen(leave, {.blocker = Blocker::Keep}))
    GoodsEarnManager::Instance()->CancelEarnEffect();
}

// Medals still in flight are released here, so that a close before ShowMedalAni finishes does not
// leave the counter short.
void LevelFailPopup::OnClosed() {
  GameManager::Instance()->HonorUI->SetActive(false);
  medalsInTheAir.Release();
  friendRankView->OnClose();
}
