// Advertisements and the promotion of the studio's other games.

#include <fmt/format.h>

#include "analytics/catalogue/facts.h"
#include "analytics/facebook_manager.h"

using namespace EventFacts;

namespace {

// Prefixes the id with the kind of login: a social id 42 gives FB-42, a guest's id 7 gives
// GUEST-7. A social login whose id is empty yields the not-applicable text and does not fall back
// to the guest form.
std::string ViewerId() {
  if (IsSocialLogin()) return Player().fb_uid.empty() ? kNotApplicable : "FB-" + Player().fb_uid;
  return HasAccount() ? "GUEST-" + Player().br_uid : kNotApplicable;
}

}  // namespace

void FacebookManager::SendAppEventADRewardComplete(Text acessStr, Text rewardType, int amount,
                                                   Text location) {
  // The report counts one further than this value: 20 is sent as level 21. The stage is worked out
  // from 20 first and then raised by one.
  const int level = Globals().NowPlayLevel;
  // Coins carry their amount in the general type, and the place in the specific one. Coin, 50 and
  // Lobby give "Coin+50" and "Coin+50 : Lobby", while another type such as Hammer with 1 gives
  // "Hammer" and "Hammer+1", without the place.
  const bool isCoin = rewardType == "Coin";
  const std::string reward = fmt::format("{}+{}", rewardType, amount);
  SendAppEvent(
      "REWARD_AD_WATCHING_COMPLETED_M_1", 0,
      {RecordUid(),
       {"SHOWN_TO_WHOM", Player().reg_since_ago >= 28 ? "More than 28 days since installed"
                                                      : "Less than 28 days since installed"},
       DID_PLAYER_EVER_PAY,
       SESSION_COUNT_PLAY,
       PLAYER_DAYS_SINCE_INSTALL,
       UtcTimeStamp(),
       {"PLAYER_LEVEL_HIGHEST_PLAYABLE", level + 1},
       {"PLAYER_STAGE_HIGHEST_PLAYABLE", StageOf(level) + 1},
       PLAYER_COIN_BALANCE_BEFORE_EVENT,
       SinceLastSession(),
       {"ACCESSED_BY", acessStr},
       SceneWhere(),
       {"AD_REWARD_TYPE", isCoin ? reward : rewardType},
       {"AD_REWARD_TYPE_SPECIFIC", isCoin ? fmt::format("{} : {}", reward, location) : reward},
       StorePlatform()});
}

// Identifies the viewer through ViewerId, so social and guest players can be told apart by the
// prefix of PLAYER_UID.
void FacebookManager::SendAppEventInterstitialWatchingComplete(Text adType) {
  SendAppEvent("INTERSTITAL_AD_WATCHING_COMPLETED_M", 0,
               {DID_PLAYER_EVER_PAY,
                SESSION_COUNT_PLAY,
                PLAYER_DAYS_SINCE_INSTALL,
                {"PLAYER_UID", ViewerId()},
                Progress(),
                {"INTERSTITAL_AD_TYPE", adType},
                {"INTERSTITAL_AD_VIEW_TYPE", "Video AD"},
                StorePlatform()});
}

void FacebookManager::SendAppEventInterstitialConversionRate(int /*step*/) {
  SendAppEvent("INTERSTITAL_AD_CONVERSION_RATE_M", 0,
               {IS_FIRST_SESSION, {"LEVEL_NUMBER", Globals().NowPlayLevel}, SESSION_COUNT_PLAY});
}

void FacebookManager::SendAppEventCrossPromotionFWK(int step) {
  // Each text repeats its step number, so the order of the list must match the numbers. Steps
  // outside 0 to 2 select no text.
  const auto stepText =
      Pick(step, {"0: SHOW_FWK_CROSS_PROMOTION_POPUP", "1: CLICK_FWK_CROSS_PROMOTION_MARKET_LINK",
                  "2: CLICK_FWK_CROSS_PROMOTION_CLOSE"});
  SendAppEvent("STUDIO_CROSS_PROMOITON_FWK", 0,
               {{"STEP", stepText},
                PLAYER_DAYS_SINCE_LAST_PURCHASE,
                DID_PLAYER_EVER_PAY,
                IS_FIRST_SESSION,
                SESSION_TIME_IN_SECONDS,
                SESSION_COUNT_FAIL,
                PLACE_LAST_PLAYED,
                LEVEL_LAST_PLAYED,
                COUNT_FAIL_STREAK});
}
