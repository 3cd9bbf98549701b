// The bar holds no state of its own: it is read afresh every frame.
#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "engine/scene.h"
#include "features/services/coppa_gdpr_checker.h"
#include "features/social/inbox/policy_notice.h"
#include "features/store/lives/life_manager.h"
#include "lobby/counter_glow.h"
#include "lobby/feature_button.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"

namespace {

void Lift(Node& counter, bool lifted) {
  // Lowering removes the counter's own order instead of setting a lower number. The layer is
  // wrapped in an optional so that both arms of the choice have one type.
  counter.sortingOrder = lifted ? std::optional(Layer::kAbovePopups) : std::nullopt;
}

}  // namespace

void Lobby::SetTopUI() {
  const UserInfo_Jons* player = NetworkManager::userInfo();
  // This runs every frame, also before the player's data is there. Past this line the pointer can
  // be used freely.
  if (!GameUtils::IsLobbyScene() || !player) return;
  LifeManager& lives = *LifeManager::Instance();
  // Asking for the time also credits the lives that have come due.
  textLifeTime->text = lives.RefreshLifeTime();
  // The count is read after the refresh above; the other way round, a life just credited would
  // show a frame late.
  textLifeCount->text = std::to_string(lives.life);
  textLifeCount->node->SetActive(lives.isFreeLife != 1);
  // Exactly 1 means free lives. Any other value brings the number back, so one of the two is
  // always switched on.
  infiniteLifeObj->SetActive(lives.isFreeLife == 1);

  UpdateCoinUI();
  textHonor->text = std::to_string(player->league_honor_point);
  UpdateMessageCount();
  // The sale's time is worked out only while its tag is switched on; the tag is not switched here.
  if (SaleTimeObj->IsActiveSelf()) RemainSaleTimeCal(NetworkManager::coinSaleInfo().remain_time);
  RemainTBoxTimeCal(NetworkManager::tBoxRemainTime());
  medalBuffObj->SetActive(lives.isMedalBuff == 1);
  // The text is refreshed only while the buff lasts, and the line above hides the tag once it
  // ends.
  if (lives.isMedalBuff == 1) medalBufftimeText->text = lives.RefreshMedalTime();
}

void Lobby::UpdateCoinUI() {
  // The check is repeated here, so that the coins can be updated on their own, outside SetTopUI.
  if (const auto* player = NetworkManager::userInfo())
    textCoin->text = std::to_string(player->coin);
}

// The request for consent waits in the inbox like a message.
void Lobby::UpdateMessageCount() {
  // Messages count only with a Facebook login: with three of them, no login and consent given,
  // there is no mark. Consent that is still due marks the button without a login. Either way
  // isShowMesaage holds the mark back.
  const bool hasMail =
      (!IsAcceptedGDPR() && PolicyNotice::HasPolicy()) ||
      (FacebookManager::Instance()->isFBLogin && !NetworkManager::messageList().empty());
  messageButton->SetMarked(hasMail && !Globals().isShowMesaage);
}

bool Lobby::IsAcceptedGDPR() {
  // Outside the countries concerned this is true without a stored answer, so nobody there is
  // asked.
  return !CoppaGDPRChecker::Instance()->IsGDPRTargetCountry() ||
         CoppaGDPRChecker::CheckAcceptPP_Local();
}

void Lobby::SaveAceptedPP() { CoppaGDPRChecker::SaveAcceptPP(); }

void Lobby::RemainSaleTimeCal(int seconds) {
  SaleTimeText->text = GameUtils::SecToHoursOrDays(seconds);
}

// InitSTM subscribes this to the mission's time and also calls it once for the first value.
void Lobby::RemainDailyTimeCal(int seconds) { dailyButton->ShowTime(seconds); }

void Lobby::SetTopUIDepth(int idx) {
  switch (idx) {
    case kRaiseCoins:
    case kRaiseCoinsForLeague:
      // Falls through on purpose: these two cases lift the lives and then the coins, while
      // kRaiseCoinsOnly starts at the coins. kLowerCoins puts both back, whichever of them was
      // lifted.
      Lift(*LifeUI, true);
      [[fallthrough]];
    case kRaiseCoinsOnly:
      return Lift(*CoinUI, true);
    case kLowerCoins:
      Lift(*LifeUI, false);
      return Lift(*CoinUI, false);
    case kRaiseMedals:
    case kLowerMedals:
      // One line serves both cases, since the comparison is false for kLowerMedals. An unknown
      // index changes nothing.
      return Lift(*HonorUI, idx == kRaiseMedals);
    default:
      return;
  }
}

// The glows are the references filled by TopBar, so none of these six can be called before
// BuildLayout.
void Lobby::HeartAlphaInEffect(float toAlpha) { imgHeartAlpha->AlphaInEffect(toAlpha); }
void Lobby::CoinAlphaInEffect(float toAlpha) { imgCoinAlpha->AlphaInEffect(toAlpha); }
void Lobby::MedalAlphaInEffect(float toAlpha) { imgMedalAlpha->AlphaInEffect(toAlpha); }
void Lobby::HeartAlphaOutEffect() { imgHeartAlpha->AlphaOutEffect(); }
void Lobby::CoinAlphaOutEffect() { imgCoinAlpha->AlphaOutEffect(); }
void Lobby::MedalAlphaOutEffect() { imgMedalAlpha->AlphaOutEffect(); }
