/*
 * Runs the gift mission as a state machine, from the first question to the server to the last gift
 * or the end of the time. ChangeState runs a state's entry step, and Init runs the step meant for
 * a lobby that has just started. The server's answer fills `data`, from which the mood, the boxes
 * and the due gifts are worked out. Claims are made by DailyMissionPopup, which reports back
 * through OnGiveRewardResult. The countdown can end the mission while a request or a show is under
 * way, so late callbacks check the state first.
 */
#include "features/events/mission/stm_manger.h"

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "engine/strings.h"
#include "features/events/mission/mission_claims.h"
#include "features/store/lives/life_manager.h"
#include "lobby/lobby.h"
#include "lobby/map/stage_manager.h"
#include "net/network_manager.h"
#include "ui/popup_define.h"

using enum STMManger::eState;

namespace {

const STMSettings& Settings() { return RunState<STMSettings>(); }

bool IsPassLevelTest() { return Lobby::ReachedLevel() >= Settings().StartLevel; }

bool IsUserReachLastStage() {
  // With 500 levels and a gap of 10, this holds from level 490 on.
  return Globals().GameMaxLevel - NetworkManager::userInfo()->game_level <= Settings().MaxLevelGap;
}

// Empty while a level or the treasure map is shown.
Ref<Lobby> LobbyOnMainMap() { return Globals().isTreasureMap ? nullptr : Lobby::Existing(); }

void ShowButton(bool shown) {
  if (const Ref<Lobby> lobby = Lobby::Existing()) lobby->SetActiveDulcieHappinessButton(shown);
}

void RemoveFromLobby() {
  ShowButton(false);
  if (const Ref<Lobby> lobby = Lobby::Existing()) lobby->RemoveAllGiftBoxes();
}

// Their items are in the player's stock on the server.
void GrantUnheardGifts(const std::array<int, STMManger::kGifts>& unclaimed) {
  // A noted level that is absent from the unclaimed ones counts as no longer due.
  const auto isStillDue = [&](int level) { return std::ranges::count(unclaimed, level) > 0; };
  for (const RewardSlot reward : MissionClaims().TakePaid(isStillDue)) {
    if (GameUtils::IsTimedReward(reward.id)) GameUtils::EarnItemByIID(reward.id, reward.count);
  }
}

}  // namespace

// Sets out each state with what happens on entering it and what happens when Init finds it
// current. NOT_INIT and REQUEST_MISSON_START have no step for Init, so a lobby that starts while
// an answer is awaited does not send the request again.
void STMManger::OnCreate() {
  const auto add = [this](eState state, Action onEnter, Action onLobbyStart) {
    fsm.AddState({.id = static_cast<int>(state),
                  .actionOnEnter = std::move(onEnter),
                  .actionOnState = std::move(onLobbyStart)});
  };
  const auto run = [this](auto step) { return Action(this, step); };
  const Action askServer = run([this] { ChangeState(NOT_INIT); });

  add(UNKNOWN, {}, askServer);
  add(NOT_INIT, run(&STMManger::RequestStatus), {});
  add(DISABLED, run([this] {
        ResetAll();
        countdown.Cancel();
      }),
      {});
  // The server is not asked again here: reaching the start level is enough to move on at the next
  // Init.
  add(NOT_A_TARGET, {}, run([this] {
        if (IsPassLevelTest()) ChangeState(READY);
      }));
  add(READY, run([this] { successCount = failCount = 0; }), run(&STMManger::CheckStartCondition));
  add(REQUEST_MISSON_START, run(&STMManger::RequestMissionStart), {});
  // This state and GIVE_REWARD use the same step twice, since both need the lobby's main map. If
  // they are entered elsewhere, the next Init makes up for it.
  add(SHOW_FX, run(&STMManger::ShowSTMFX), run(&STMManger::ShowSTMFX));
  add(IN_PROGRESS, run(&STMManger::ShowProgress), run(&STMManger::ContinueMission));
  add(GIVE_REWARD, run(&STMManger::GiveReward), run(&STMManger::GiveReward));
  add(ALL_REWARD_EARNED, run(RemoveFromLobby), {});
  add(OFF_LINE, {}, run(&STMManger::ResumeWhenOnline));
  add(TIMEOVER, run(&STMManger::ResetAll), askServer);
  fsm.Start(static_cast<int>(UNKNOWN));
}

void STMManger::ChangeState(eState next) {
  // An entry step may itself call ChangeState. Written after the transition, the outer name would
  // then replace the newer one.
  currentStateName = next;
  fsm.Transition(static_cast<int>(next));
}

void STMManger::Init() {
  ShowButton(false);
  LogInfo("[STM] INIT State : {}", fsm.CurrentState()->id);
  fsm.CurrentState()->OnState();
}

bool STMManger::IsUnderWay() const {
  return IsAvailable() && (State() == IN_PROGRESS || State() == GIVE_REWARD);
}

// In the first three states an answer is still to come, and in the fourth QueueClaim may yet add
// the dialog.
bool STMManger::IsHoldForStartPopupOrdering() const {
  return State() == UNKNOWN || State() == NOT_INIT || State() == REQUEST_MISSON_START ||
         State() == GIVE_REWARD;
}

bool STMManger::IsHoldForEndPopupOrdering() const {
  // Both states can still lead to OnFXFinished, which puts two dialogs at the front of the list.
  return State() == REQUEST_MISSON_START || State() == SHOW_FX;
}

int STMManger::GetGiftGIDByIndex(int index) const {
  // A list of any other length than kGifts is treated as no list, and every index gives kNoLevel.
  const bool exists = std::ssize(data.listGID) == kGifts && index >= 0 && index < kGifts;
  return exists ? data.listGID[index] : kNoLevel;
}

// Claimed gifts leave a gap instead of moving the rest up: levels 10, 20, 30 with 10 claimed give
// kNoLevel, 20, 30. The index therefore keeps matching the gift's picture and box.
std::array<int, STMManger::kGifts> STMManger::GetGiftBoxGids() const {
  std::array levels{kNoLevel, kNoLevel, kNoLevel};
  for (std::size_t i = 0; i < std::min(levels.size(), data.listGID.size()); ++i) {
    if (!IsRewarded(data.listGID[i])) levels[i] = data.listGID[i];
  }
  return levels;
}

STMRewardInfo STMManger::GetRewardInfo(int index) const {
  const bool exists = index >= 0 && index < std::ssize(data.listRewardInfo);
  return exists ? data.listRewardInfo[index] : STMRewardInfo{};
}

// ---- Asking the server ----

void STMManger::RequestStatus() {
  // Hidden until the answer leads to a state that shows it again.
  ShowButton(false);
  NetworkManager::Instance()->ReqDulcieHappiness({this, &STMManger::OnResultDulcieHappiness});
}

// Takes over the server's view of the mission and picks the state that fits it. The status belongs
// to the sender's callback and ends with it, so what is needed is copied into `data`.
void STMManger::OnResultDulcieHappiness(const RawGetDulcieHappiness* status) {
  // A mission that is under way outlasts a server that is away.
  if (!status) return hasClaimFailed ? ChangeState(IN_PROGRESS) : OnRequestFailed(NOT_INIT);
  if (status->code != RawGetDulcieHappiness::kValid) return ChangeState(DISABLED);
  // The new lists show whether the doubtful claim went through. The flag is cleared only after the
  // check for a missing answer, which reads it.
  hasClaimFailed = false;
  // Replacing the whole of `data` also empties the reward list that the loop below appends to.
  data = {.listGID = SplitInts(status->happinessGids, ','),
          .ListRewardedGID = SplitInts(status->happinessRewardedGids, ','),
          .remainTime = status->happinessRemainTime};
  for (const RawHappinessRewardInfo& gift : status->happinessRewardInfo) {
    data.listRewardInfo.push_back({gift.step, gift.Rewards()});
  }
  // The mood is the number of gifts claimed, capped at HAPPIEST, so two claimed gifts give mood 2.
  feeling = static_cast<DulcieStatus>(std::min<std::size_t>(data.ListRewardedGID.size(), HAPPIEST));
  GrantUnheardGifts(GetGiftBoxGids());
  // Without this, an earlier answer's timer could go on ticking, and the time would run down twice
  // as fast.
  countdown.Cancel();
  countdown = LifeManager::Instance()->CreateTimer({this, &STMManger::OnTick});

  const eState next = StateAfterStatus();
  // The mark in local data keeps later answers from raising the popup's flag again while it is
  // set.
  if (next == IN_PROGRESS && LocalDataManager::GetOneDaySTM() == 0) {
    LocalDataManager::SetOneDaySTM();
    isShowOneDaySTMPopup = true;
  }
  OnRemainTimeChange(data.remainTime);
  // Comes last: the entry steps read the new data, and that of DISABLED cancels the countdown made
  // above.
  ChangeState(next);
}

// The order of the tests matters. An empty list means that no mission has started, and near the
// last level none will. A finished mission is recognised before the time is looked at, so it ends
// as ALL_REWARD_EARNED even when late. A due gift needs time left, so an unclaimed one ends in
// TIMEOVER.
STMManger::eState STMManger::StateAfterStatus() const {
  if (!IsPassLevelTest()) return NOT_A_TARGET;
  if (data.listGID.empty()) {
    if (IsUserReachLastStage()) return DISABLED;
    return IsAvailable() ? REQUEST_MISSON_START : TIMEOVER;
  }
  if (feeling == HAPPIEST) return ALL_REWARD_EARNED;
  if (IsNeedToReward()) return GIVE_REWARD;
  return IsAvailable() ? IN_PROGRESS : TIMEOVER;
}

// Offline, the failed step is remembered for ResumeWhenOnline; with a connection, the failure
// switches the mission off.
void STMManger::OnRequestFailed(eState waiting) {
  if (!NetworkManager::IsOffLine()) return ChangeState(DISABLED);
  beforeOfflineState = waiting;
  ChangeState(OFF_LINE);
}

void STMManger::ResumeWhenOnline() {
  if (NetworkManager::IsOffLine()) return;
  const eState waiting = std::exchange(beforeOfflineState, UNKNOWN);
  if (waiting == UNKNOWN) LogError("[STM] 오프라인에서 복구 - 이전 상태 모름 ");
  // Entering the remembered state again runs its entry step, which repeats the request.
  ChangeState(waiting == UNKNOWN ? NOT_INIT : waiting);
}

// ---- The start ----

void STMManger::CheckStartCondition() {
  // Either count is enough by itself; both start from 0 when READY is entered.
  if (successCount >= Settings().Show_SuccessCount || failCount >= Settings().Show_FailCount) {
    return ChangeState(REQUEST_MISSON_START);
  }
  LogInfo("[STM] 조건 만족 못함...");
}

void STMManger::RequestMissionStart() {
  NetworkManager::Instance()->ReqDulcieHappinessStart({this, &STMManger::OnResultMissionStart});
}

void STMManger::OnResultMissionStart(const std::string& gids) {
  // The time may have run out meanwhile.
  if (State() != REQUEST_MISSON_START) return;
  // A failed request arrives as an empty string too, because the sender turns failures into empty
  // answers.
  if (gids.empty()) return OnRequestFailed(REQUEST_MISSON_START);
  FacebookManager::SendAppEventSTMStart(successCount >= Settings().Show_SuccessCount);
  // Stored before the change of state, since the show reads its three levels from this list.
  data.listGID = SplitInts(gids, ',');
  ChangeState(SHOW_FX);
}

void STMManger::ShowSTMFX() {
  // Only raises a flag. Away from the main map it stays down, and the state waits for the next
  // Init.
  if (LobbyOnMainMap()) isShowFX = true;
}

void STMManger::OnFXFinished() {
  if (State() != SHOW_FX) return LogWarning("[ERROR] OnFXFinished at : {}", fsm.CurrentState()->id);
  POPUP_DEFINE::AddFirst(POPUP_DEFINE::POPUP_LEVELINFO);
  // Added second, so it goes in front: the mission's dialog comes first and the level's after it.
  POPUP_DEFINE::AddFirst(POPUP_DEFINE::POPUP_DAILYMISSION);
  ChangeState(IN_PROGRESS);
}

// ---- The gifts ----

// A claim that failed may have reached the server all the same, so it is asked what is still due.
void STMManger::ContinueMission() {
  hasClaimFailed && !NetworkManager::IsOffLine() ? ChangeState(NOT_INIT) : ShowProgress();
}

void STMManger::ShowProgress() {
  if (!IsAvailable()) return;
  if (const Ref<Lobby> lobby = LobbyOnMainMap()) {
    lobby->SetActiveDulcieHappinessButton(true);
    lobby->SpawnGiftIdleBoxes();
  }
  // After a failed claim the gift still looks due. Without the flag, the state would swing
  // straight back to GIVE_REWARD and claim again.
  if (!hasClaimFailed && IsNeedToReward()) ChangeState(GIVE_REWARD);
}

bool STMManger::IsRewarded(int level) const {
  return std::ranges::count(data.ListRewardedGID, level) > 0;
}

bool STMManger::IsNeedToReward() const {
  // A gift is due once its level is reached, not cleared: a target of 25 is due when ReachedLevel
  // is 25.
  return IsAvailable() && std::ranges::any_of(GetGiftBoxGids(), [](int level) {
           return level != kNoLevel && level <= Lobby::ReachedLevel();
         });
}

// Handles one gift at a time. OnGiveRewardResult calls it again after each success, until nothing
// is due and the state moves on.
void STMManger::GiveReward() {
  ShowButton(true);
  if (!LobbyOnMainMap()) return;
  if (!IsNeedToReward()) return ChangeState(feeling == HAPPIEST ? ALL_REWARD_EARNED : IN_PROGRESS);
  // A level that was only played again moves nothing, and nobody would call back.
  StageManager& map = *StageManager::Instance();
  if (Globals().NowPlayLevelSuccess && (Globals().isClearLevel || map.isPicMove)) {
    map.OnMoveToLevelBallFinished = {this, &STMManger::QueueClaim};
  } else {
    QueueClaim();
  }
}

void STMManger::QueueClaim() {
  // Dropped first, so that a later move of the map does not queue the claim again.
  StageManager::Instance()->OnMoveToLevelBallFinished = nullptr;
  // The time may have run out while the map was moving.
  if (State() != GIVE_REWARD) return;
  // Tells the dialog to send the claim when it opens.
  isReward = true;
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_DAILYMISSION);
}

void STMManger::NoteClaim() const {
  // The mood counts the claimed gifts, so it is also the index of the next one: after one claim,
  // index 1. ForgetClaim uses the same key and must run before the mood rises.
  MissionClaims().Note(GetGiftGIDByIndex(feeling), GetRewardInfo(feeling).rewards);
}

void STMManger::ForgetClaim() const { MissionClaims().Forget(GetGiftGIDByIndex(feeling)); }

// Records the claim locally without asking the server again. The rewarded list and the mood grow
// together: with 10 of 10, 20, 30 claimed, 20 is added and the mood goes from 1 to 2.
void STMManger::MakeDulcyHappier() {
  const auto next =
      std::ranges::find_if(data.listGID, [this](int level) { return !IsRewarded(level); });
  if (feeling == HAPPIEST || next == data.listGID.end()) return;
  data.ListRewardedGID.push_back(*next);
  feeling = static_cast<DulcieStatus>(feeling + 1);
  if (const Ref<Lobby> lobby = Lobby::Existing()) lobby->SetDulcieButtonImage();
}

void STMManger::OnGiveRewardResult(bool claimed) {
  // With `isReward` still set, the dialog was open for another reason and has claimed nothing.
  if (State() != GIVE_REWARD || isReward) return;
  // The state is already GIVE_REWARD, so the step is called directly to look for another due gift.
  if (claimed) return GiveReward();
  // Set before the change of state, because ShowProgress reads it on entry.
  hasClaimFailed = true;
  ChangeState(IN_PROGRESS);
}

// ---- The end ----

void STMManger::OnTick(int seconds) {
  // A negative time is raised to 0 before the subtraction, so -500 from the server becomes -1
  // after a tick of one second.
  data.remainTime = std::max(data.remainTime, 0) - seconds;
  OnRemainTimeChange(data.remainTime);
  if (IsAvailable()) return;
  countdown.Cancel();
  NotifierTimeOver();
  // This can interrupt a request, the landing show or a claim, which is why their callbacks test
  // State() before acting.
  ChangeState(TIMEOVER);
}

// Clears the progress and the mission's traces in the lobby and the popup list. The lists in
// `data` stay until the server's next valid status replaces them.
void STMManger::ResetAll() {
  successCount = failCount = 0;
  feeling = ANGRY;
  isShowFX = isShowOneDaySTMPopup = isReward = hasClaimFailed = false;
  POPUP_DEFINE::Remove(POPUP_DEFINE::POPUP_DAILYMISSION);
  RemoveFromLobby();
}
