// What else the lives clock counts: seconds for its listeners, the times that the server gives, and
// the wait between two videos for coins.
#include "core/game_global_data.h"
#include "engine/timer.h"
#include "features/events/challenge/aws_challenge_info.h"
#include "features/store/lives/life_manager.h"
#include "lobby/feature_button.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "platform/settings_store.h"
#include "puzzle/level/game_play.h"

namespace {

constexpr const char* kAdCoinTimeKey = "Ad_Coin_Tiem";
// NOLINTNEXTLINE(bugprone-incorrect-roundings): never negative, and lround is not constexpr.
constexpr int kStepsPerSecond = static_cast<int>(1 / kFixedStepSeconds + 0.5f);

// Answers whether this second was the last.
template <class Seconds>
bool CountDown(Seconds& left) {
  if (left <= 0) return false;
  return --left <= 0;
}

void AskForNewQuests() {
  NetworkManager::questBasicInfo().newQuestRemainTime = GameConstant::ONE_DAY;
  NetworkManager::Instance()->AskNewQuestForServer();
  if (const Ref<Lobby> lobby = Lobby::Existing())
    lobby->QuestButton->SetMarked(lobby->IsQuestActive());
}

void HideSaleTimer() {
  if (const Ref<Lobby> lobby = Lobby::Existing()) lobby->SaleTimeObj->SetActive(false);
  const Ref<GamePlay> level = GamePlay::Existing();
  if (level && level->SaleTimeObj) level->SaleTimeObj->SetActive(false);
}

}  // namespace

Subscription LifeManager::CreateTimer(Callback<int> handler) {
  return EveryFrame(this, [handler, counter = SecondCounter()]() mutable {
    if (const int seconds = counter.Take()) handler(seconds);
  });
}

void LifeManager::TickingEvt() {
  if (const int seconds = tickingSeconds.Take()) OnTicking(seconds);
}

// The seconds are taken also while there is no challenge, or its first tick would lose all the time
// since the game was started.
void LifeManager::CountDownChallenge() {
  const int seconds = challengeSeconds.Take();
  if (!initAWSChallenge || seconds == 0) return;
  Observable<int>& left = Globals().awsChallengeInfo->remain_time;
  left.Set(left.Get() - seconds);
}

// These stand still while the game does; the server's next answer sets them right.
void LifeManager::CountDownServerTimes() {
  if (isPure || !NetworkManager::userInfo() || ++stepsIntoSecond < kStepsPerSecond) return;
  stepsIntoSecond = 0;
  if (CountDown(NetworkManager::questBasicInfo().newQuestRemainTime)) AskForNewQuests();
  if (CountDown(NetworkManager::coinSaleInfo().remain_time)) HideSaleTimer();
  CountDown(NetworkManager::tBoxRemainTime());
  CountDown(NetworkManager::Instance()->freeGachaRemaintime);
}

void LifeManager::StartCoinADWaiting() {
  isCoinADWaiting = true;
  AdCoinLifeTick = Now();
  SetAdCoinTime(AdCoinLifeTick);
}

int LifeManager::GetFreeCoinRemainTimeSec() const {
  return SecondsLeft(AdCoinLifeTick, adCoinFeedTime);
}

void LifeManager::LoadCoinADWaiting() {
  isCoinADWaiting = GetAdCoinTime() != 0;
  AdCoinLifeTick = isCoinADWaiting ? GetAdCoinTime() : Now();
}

void LifeManager::UpdateCoinADWaiting() {
  if (isPure || !isCoinADWaiting) return;
  isCoinADWaiting = GetFreeCoinRemainTimeSec() > 0;
  SetAdCoinTime(isCoinADWaiting ? AdCoinLifeTick : 0);
}

int LifeManager::GetAdCoinTime() { return Service<SettingsStore>().GetInt(kAdCoinTimeKey); }

void LifeManager::SetAdCoinTime(int timestamp) {
  Service<SettingsStore>().SetInt(kAdCoinTimeKey, timestamp);
}
