/*
 * Builds the two pages of the lobby's testing panel from lists of controls, each a caption with
 * the handler that a tap runs. Handlers that only need a fixed argument come from the small
 * factories in the unnamed namespace. Those that read the typed number, change the speed or wait
 * for an answer go through the panel's own methods. Dialogs and scenes take their input from
 * shared objects such as Globals(), so a handler writes there first and opens afterwards.
 */
#include "features/services/developer/lobby_developer_panel.h"

#include <fmt/format.h>

#include "core/game_global_data.h"
#include "features/ads/ad_manager.h"
#include "features/ads/ad_reward_popup.h"
#include "features/services/review/store_page.h"
#include "features/store/item_shop_popup.h"
#include "features/store/lives/life_manager.h"
#include "lobby/feature_button.h"
#include "lobby/levelstart/loading_popup.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "net/server_wait.h"
#include "platform/configuration.h"
#include "platform/settings_store.h"

namespace {

using Id = POPUP_DEFINE;
using G = GameGlobalData;
using Buff = LifeManager::Buff;

// Used below normal speed, and also the floor at which ClickDownSpeed stops.
constexpr float kSlowStep = 0.1f;
constexpr float kFastStep = 0.5f;

// Holds a pointer to a member, not an address, so Globals() is looked up at the tap. The handler
// only raises the flag; tapping again does not lower it.
auto Raising(bool G::* flag) {
  return [flag] { Globals().*flag = true; };
}

// Decides at the tap by the time left: at 0 seconds it grants an hour, and a second tap within
// that hour ends the buff.
auto TogglingForAnHour(Buff buff) {
  return [buff] {
    LifeManager& clock = *LifeManager::Instance();
    clock.GetBuffRemainTimeSec(buff) > 0 ? clock.EndBuff(buff)
                                         : clock.GrantBuff(buff, GameConstant::ONE_HOUR);
  };
}

// The unlock controls queue the same dialog and differ only in the flag, which is therefore raised
// before the dialog is queued.
auto ClickUnlockPopupTest(bool G::* lesson) {
  return [lesson] {
    Globals().*lesson = true;
    Id::Add(Id::POPUP_ITEMUNLOCK);
  };
}

// The item is chosen before the shop is queued, so the shop cannot open on the item of an earlier
// tap.
auto TestClickItemShop(int idx) {
  return [idx] {
    LobbyItemShopPopup::Instance()->CurrentItem = idx;
    Id::Add(Id::POPUP_LOBBYITEMSHOP);
  };
}

auto ShowingAdReward(AdRewardType reward) {
  return [reward] {
    AdRewardPopup::Instance()->reward = reward;
    Id::Add(Id::POPUP_AD_REWARD);
  };
}

// Takes the level from the account, so that a number left in NowPlayLevel by testLevel is not used
// here.
void TestClickLevel() {
  Globals().NowPlayLevel = NetworkManager::userInfo()->game_level;
  Id::Add(Id::POPUP_LEVELINFO);
}

// Changes both the stored record and the live button, so the effect shows without entering the
// lobby again.
void ClickResetFanPage() {
  Service<SettingsStore>().SetInt("FanPageClickInfo", 0);
  Lobby::Instance()->FanPageButtonObject->SetShown(true);
}

// Moves both failure counters together, but takes no life; "Life -1" does that separately.
void failneeew() {
  ++Globals().recommed_retry_count;
  ++Globals().lastFailedCount;
}

// The device forgets the player only once the server has, so a failed reset loses nothing.
void CehcekUser() {
  LifeManager::Instance()->isPure = true;
  Service<SettingsStore>().DeleteAll();
  // Quitting comes last, after the settings have been wiped.
  Lobby::StartQuit();
}

// One decimal is enough, because SetSpeed keeps the speed in whole tenths.
std::string SpeedText() { return fmt::format("Speed x{:.1f}", Globals().timeScaleSpeed); }

}  // namespace

Widget LobbyDeveloperPanel::CheatPage() {
  // "TNT buff" toggles by the time left, while "End TNT buff" ends it without looking. The last
  // value of "Fan page" is false when no social page is configured.
  const Controls player{
      {"Life -1", [] { LifeManager::Instance()->DecreaseLife(); }},
      {"Full lives", [] { LifeManager::Instance()->AddLifeMax(); }},
      {"One more fail", failneeew},
      {"New quests", [] { NetworkManager::Instance()->TestQuestNetwork(); }},
      {"TNT buff", TogglingForAnHour(Buff::Turtle)},
      {"UFO buff", TogglingForAnHour(Buff::UFO)},
      {"End TNT buff", [] { LifeManager::Instance()->EndBuff(Buff::Turtle); }},
      {"Pick rocket", Raising(&G::useRocket)},
      {"Pick TNT", Raising(&G::useTNT)},
      {"Pick boomerang", Raising(&G::useBoomerang)},
      {"Fan page", ClickResetFanPage, !Service<Configuration>().socialPageUrl.empty()}};
  const Controls run{{"Slower", [this] { ClickDownSpeed(); }},
                     {"Faster", [this] { ClickUpSpeed(); }},
                     {"Log a line", [] { LogInfo("[DEV] The test button works"); }}};
  const Controls session{{"Load level", [this] { testLevel(); }},
                         {"Game init", [this] { refreshButton(); }},
                         {"Reset account", [this] { pureButton(); }}};
  // The heading of the speed section is kept in timeScaleText, so that SetSpeed can rewrite it
  // without building the page again.
  return Column(Section("Player", Hue::Green, player, true),
                Section("Advertisements", Hue::Orange, AdControls()),
                Section(SpeedText().c_str(), Hue::Blue, run, true).As(timeScaleText),
                Section("Session", Hue::Red, session));
}

// The first four controls only raise a flag; the last two ask the AdManager for an advertisement
// at once.
DeveloperPanel::Controls LobbyDeveloperPanel::AdControls() {
  const auto interstitial = [this] {
    AdManager::Instance()->ShowInterstitial("", {this, [] { LogInfo("Interstitial Finished"); }});
  };
  return {{"Offer coins", Raising(&G::isShowCoinRV)},
          {"Offer life", Raising(&G::isShowLifeRV)},
          {"Offer booster", Raising(&G::isShowItemRV)},
          {"Ad after level", Raising(&G::isShowInterStitial)},
          {"Interstitial", interstitial},
          {"Video", [this] { ClickTestVideo(); }}};
}

Widget LobbyDeveloperPanel::PopupTestPage() {
  const Controls items{{"Unlock punch", ClickUnlockPopupTest(&G::isPunchGunTutorial)},
                       {"Unlock shovel", ClickUnlockPopupTest(&G::isSandShovelGunTutorial)},
                       {"Unlock dart", ClickUnlockPopupTest(&G::isCrossDartTutorial)},
                       {"Unlock net", ClickUnlockPopupTest(&G::isNetGunTutorial)},
                       {"UFO shop", TestClickItemShop(ItemId::kUfo)},
                       {"TNT shop", TestClickItemShop(ItemId::kTurtle)},
                       {"Rocket shop", TestClickItemShop(ItemId::kThreeMoves)},
                       {"Starter pack", Queueing(Id::POPUP_STARTERPACK)}};
  const Controls rewards{{"Ad booster", ShowingAdReward(AdRewardType::ROCKET)},
                         {"Ad life", ShowingAdReward(AdRewardType::HEART)},
                         {"No ads left", Queueing(Id::POPUP_AD_EXHAUSTED)},
                         {"Free lives", Queueing(Id::POPUP_FREELIFE)},
                         {"Lives are full", Queueing(Id::POPUP_FULLLIFE)}};
  const Controls others{{"Level start", TestClickLevel},
                        {"Loading", [this] { TestClickLoading(); }},
                        {"No connection", Queueing(Id::POPUP_CONNECTION)},
                        {"Review", Queueing(Id::POPUP_REVIEW), HasStorePage()},
                        {"Sign in", Queueing(Id::POPUP_FACEBOOKLOGIN)},
                        {"Signed in", Queueing(Id::POPUP_FACEBOOKSUCCESS)},
                        {"League start", Queueing(Id::POPUP_LEAGUEREJOIN)},
                        {"League result", Queueing(Id::POPUP_LEAGUERESULT)},
                        {"League info", Queueing(Id::POPUP_LEAGUESTARTINFORM)}};
  return Column(Section("Items", Hue::Green, items),
                Section("Lives and videos", Hue::Orange, rewards),
                Section("Others", Hue::Blue, others));
}

// An empty field counts as 0 and is turned away with the numbers out of range: with a GameMaxLevel
// of 500, both 0 and 501 do nothing.
void LobbyDeveloperPanel::testLevel() {
  const int idx = Number().value_or(0);
  if (idx < 1 || idx > Globals().GameMaxLevel) return;
  Globals().NowPlayLevel = idx;
  // Cleared before loading, so that an earlier treasure or challenge run does not carry over to
  // this level.
  Globals().isTreauseLevel = Globals().isChallenge = false;
  LoadPlayScene();
}

// From 0.9 the steps lead to 1.0, 1.5 and 2.0. There is no upper limit here.
void LobbyDeveloperPanel::ClickUpSpeed() {
  const float speed = Globals().timeScaleSpeed;
  SetSpeed(speed + (speed >= 1 ? kFastStep : kSlowStep));
}

// Mirrors ClickUpSpeed: 1.5 falls to 1.0, and 1.0 to 0.9, because the test is "greater than 1"
// here and "at least 1" there. At 0.1 nothing happens, so the speed never steps down to 0.
void LobbyDeveloperPanel::ClickDownSpeed() {
  const float speed = Globals().timeScaleSpeed;
  if (speed > kSlowStep) SetSpeed(speed - (speed > 1 ? kFastStep : kSlowStep));
}

// In whole tenths, so that rounding errors never pick the wrong step.
void LobbyDeveloperPanel::SetSpeed(float speed) {
  // A sum just under 1 becomes exactly 1, so the next step up is 0.5, and 0.1 compares equal to
  // kSlowStep, so the floor holds.
  Globals().timeScaleSpeed = std::round(speed * 10) / 10;
  SetTimeScale(Globals().timeScaleSpeed);
  timeScaleText->text = SpeedText();
}

void LobbyDeveloperPanel::ClickTestVideo() {
  AdManager& ads = *AdManager::Instance();
  // Removed first, so that a second tap before any result does not register the panel twice.
  ads.OnAdResult.Remove(this);
  ads.OnAdResult.Add(this, &LobbyDeveloperPanel::RewardVideoResult);
  ads.ShowAd();
}

// Stops listening after one result, so that advertisements shown elsewhere later are not logged as
// this test.
void LobbyDeveloperPanel::RewardVideoResult(bool result) {
  AdManager::Instance()->OnAdResult.Remove(this);
  LogInfo("{}", result ? "success ad" : "fail ad");
}

// Sends the typed number, or 0 for an empty field. The callback handed to the wait is empty, so
// nothing here reacts to the result.
void LobbyDeveloperPanel::refreshButton() {
  const ServerWait wait = ServerWait::Full();
  NetworkManager::Instance()->SendGameInit("", false, Number().value_or(0),
                                           wait.Then(Callback<bool>()));
}

// The answer is tied to the whole run and not to this panel, so the device is still wiped if the
// panel has gone by then.
void LobbyDeveloperPanel::pureButton() {
  NetworkManager::Instance()->SendMakePureUser({WholeRun(), CehcekUser});
}

// The test flag and number are set before the dialog is shown, and it is shown directly instead of
// being queued.
void LobbyDeveloperPanel::TestClickLoading() {
  LoadingPopup& loading = *LoadingPopup::Instance();
  loading.isTest = true;
  loading.testnum = Number().value_or(0);
  loading.ShowPopup(false, false);
}
