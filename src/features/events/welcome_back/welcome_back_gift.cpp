/*
 * Offers the welcome-back gift, hands it out and makes sure the server hears of it. Take empties
 * the record, stores the gift's id as unconfirmed and sends the claim; the id is deleted once the
 * server confirms. Until then IsOnOffer recognises the same gift by that id and repeats the claim
 * instead of offering it again.
 */
#include "features/events/welcome_back/welcome_back_gift.h"

#include "analytics/facebook_manager.h"
#include "analytics/standard_params.h"
#include "core/game_data_manager.h"
#include "net/network_manager.h"
#include "platform/settings_store.h"

namespace WelcomeBackGift {
namespace {

// The id of a gift that has been taken, until the server has confirmed it.
constexpr std::string_view kUnconfirmedKey = "WelcomebackUnconfirmed";

}  // namespace

// A reference into the game data, which must be loaded; after Take it shows the emptied record, so
// copy what is needed first.
const Respnse_Welcomeback& Record() { return GameDataManager::GameData()->welcomeback; }

bool IsOnOffer() {
  if (Record().sid <= 0 || Record().remain_time <= 0) return false;
  if (Record().sid != Service<SettingsStore>().GetInt(kUnconfirmedKey)) return true;
  // The player already had this gift, so the returned copy is dropped and only the saving and the
  // request are repeated.
  Take();
  return false;
}

Respnse_Welcomeback Take() {
  Respnse_Welcomeback gift = std::exchange(GameDataManager::GameData()->welcomeback, {});
  // Stored before the game data is saved: if the run stops in between, the file still holds the
  // gift, but its id marks it as taken.
  Service<SettingsStore>().SetInt(kUnconfirmedKey, gift.sid);
  // What has been granted is kept before the gift is struck off anywhere else.
  Service<SettingsStore>().Commit();
  GameDataManager::Instance()->SaveTextFileFromJsonData();
  const auto answered = [](bool isConfirmed) {
    LogInfo("[Welcomeback] Claim confirmed: {}", isConfirmed);
    // A refusal keeps the id, so the claim is sent again when the same gift turns up in IsOnOffer.
    if (isConfirmed) Service<SettingsStore>().DeleteKey(kUnconfirmedKey);
  };
  NetworkManager::Instance()->ReqSetWelcomebackReward({WholeRun(), answered});
  return gift;
}

void ReportClaim(std::string_view rewardType) {
  using enum ParamType;
  // The reward type is the one value supplied here; the other entries are bare ParamType names.
  FacebookManager::SendAppEvent("WELCOMEBACK_REWARD_RECEIVED_M", std::nullopt,
                                {PLAYER_COIN_BALANCE_BEFORE_EVENT,
                                 PLAYER_APP_VERSION,
                                 PLAYER_TOTAL_SPENT_IN_DOLLAR,
                                 PLAYER_TOTAL_PURCHASE_COUNT,
                                 PLAYER_AVERAGE_PRICE_PER_PURCHASE,
                                 PLAYER_DAYS_SINCE_INSTALL,
                                 PLAYER_DAYS_SINCE_LAST_PURCHASE,
                                 PLAYER_DAYS_SINCE_LAST_LOGIN,
                                 PLAYER_LEVEL_HIGHEST_PLAYABLE,
                                 PLAYER_NUMBER_OF_GAME_FRIENDS,
                                 DID_PLAYER_EVER_PAY,
                                 {"WELCOMEBACK_REWARD_TYPE", rewardType},
                                 PLATFORM,
                                 PLAYER_UID,
                                 PLAYER_LOGGED_IN_AS});
}

}  // namespace WelcomeBackGift
