// The end of a level: the counters that other features watch, the analytics, and the report to the
// server.
#include <fmt/format.h>

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "analytics/initial_launch_funnel_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "core/progress_keeper.h"
#include "features/events/mission/stm_manger.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/quests/treasure/treasure_hunt.h"
#include "features/quests/treasure/treasure_reward_popup.h"
#include "features/social/share/hw_share_condition_manager.h"
#include "features/store/lives/life_manager.h"
#include "features/store/offers/piggy_bank/piggy_bank_manager.h"
#include "lobby/meta_contents_manager.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "net/server_wait.h"
#include "net/unanswered_play.h"
#include "platform/device.h"
#include "platform/settings_store.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/score_manager.h"

namespace {

// The least number of goals in a report; unused places are sent empty.
constexpr std::size_t kReportedGoals = 5;
constexpr int kCrystalGrade = 4;

HWShareConditionManager& ShareTriggers() { return MetaContentsManager::Instance()->hwShareManager; }

void CountSessionResult(bool isSuccess) {
  auto& globals = Globals();
  ++(isSuccess ? globals.sessionCleartCount : globals.sessionFailCount);
  // Counts losses in a row, so a single win sets it back to 0.
  globals.continuous_fail_count = isSuccess ? 0 : globals.continuous_fail_count + 1;
}

// Both counts are streaks: each result raises its own and clears the other.
void CountForGiftMission(bool isSuccess) {
  const auto mission = STMManger::Instance();
  if (!mission->IsNeedToCheckCondition()) return;
  if (isSuccess) {
    mission->IncreaseSuccessCount();
    mission->ResetFailCount();
  } else {
    mission->ResetSuccessCount();
    mission->IncreaseFailCount();
  }
}

void ReportFunnelStep(std::string_view step) {
  if (!FacebookManager::Instance()->isFirstAppEvent) return;
  // The level is set as the parameter before the step that it belongs to is sent.
  InitialLaunchFunnelManager::SetParameter(std::to_string(Globals().NowPlayLevel));
  InitialLaunchFunnelManager::SendAppEvent(step);
}

void ReportClear(const LevelResult& result) {
  FacebookManager::SendAppEventLevelClear(Globals().collectList, result.moves, result.score,
                                          ScoreManager::Instance()->TrophyIndex);
}

void ReportFailure(const LevelResult& result) {
  FacebookManager::SendAppEventLevelFail(Globals().collectList, result.moves, result.score,
                                         static_cast<int>(result.resultReason));
}

void CountMapWin(const LevelResult& result) {
  // A win is noted with at least one star, even if the score reached none. A challenge win is
  // noted as the crystal grade instead, whatever its stars.
  const int stars = std::max(ScoreManager::Instance()->TrophyIndex, 1);
  ProgressKeeper::NoteWin(result.level, Globals().isChallenge ? kCrystalGrade : stars);
  auto& share = ShareTriggers();
  // Only a win on the level that the player has reached counts here; replays of other levels leave
  // the share triggers and the gift mission alone.
  if (result.level == NetworkManager::userInfo()->game_level) {
    share.IncreaseNormalSuccessCount();
    // The losses are forgotten only while IsGreater is false; otherwise the count outlives this
    // win.
    if (!share.NormalFail.IsGreater()) share.NormalFail.Reset();
    CountForGiftMission(true);
  }
  share.SetNoMoreMoveClear(result.moves == 0);
  ReportClear(result);
  FacebookManager::SendAppEventLevelClearedUsingMove();
  LocalDataManager::ClearBuyingMove5History(Globals().NowPlayLevel, false);
  ReportFunnelStep("90. Level Cleared");
  PiggyBankManager::Instance()->EarnCoins();
}

void CountMapLoss(const LevelResult& result) {
  if (result.level == NetworkManager::userInfo()->game_level) {
    ShareTriggers().NormalSuccess.Reset();
    ShareTriggers().IncreaseNormalFailCount();
  }
  // A loss counts for the gift mission on whatever level it happens, while a win counts only on
  // the level reached.
  CountForGiftMission(false);
  ReportFailure(result);
  if (LifeManager::Instance()->life < 1) ReportFunnelStep("81. No More Lives");
  ReportFunnelStep("91. Level Failed");
}

void CountTreasureWin(const LevelResult& result) {
  // The last level is left out; GameResulttBox does not queue that one either.
  if (result.level < TreasureHunt::kLevels) ProgressKeeper::NoteTreasureWin(result.level);
  auto& share = ShareTriggers();
  share.IncreaseTreasureSuccessCount();
  if (!share.TreasureFail.IsGreater()) share.TreasureFail.Reset();
  share.SetNoMoreMoveClear(result.moves == 0);
  ReportClear(result);
  FacebookManager::SendAppEventTreasureLevelClear(Globals().NowPlayTreasureLevel, result.moves);
  FacebookManager::SendAppEventLevelClearedUsingMove();
  LocalDataManager::ClearBuyingMove5History(Globals().NowPlayTreasureLevel, true);
}

void CountTreasureLoss(const LevelResult& result, bool isQuit) {
  const int level = Globals().NowPlayTreasureLevel;
  ShareTriggers().TreasureSuccess.Reset();
  ShareTriggers().IncreaseTreasureFailCount();
  LocalDataManager::SetTreasureLevelFailCount(level);
  FacebookManager::SendAppEventTreasureLevelFail(level, result.moves,
                                                 static_cast<int>(result.resultReason), isQuit);
  ReportFailure(result);
  // A loss sends the player back to the first treasure level, so the noted win is dropped along
  // with the progress.
  NetworkManager::userInfo()->game_level_tbox = 1;
  ProgressKeeper::ForgetNotedWin();
}

void SetCollectModeRemainGoals(Command& command) {
  const auto& goals = Globals().collectList;
  const auto& remaining = GoalManager::Instance()->colCount;
  // Runs to five at least, and further if the level has more goals. With two goals, the third to
  // fifth go out with an empty type and zeros, so the server finds those fields in every report.
  for (std::size_t i = 0; i < std::max(goals.size(), kReportedGoals); ++i) {
    const bool exists = i < goals.size();
    command
        .Set(fmt::format("goal_{0}_type", i + 1), exists ? GameUtils::GetGoalString(goals[i]) : "")
        .Set(fmt::format("goal_{0}_num", i + 1), exists ? goals[i].collectCount : 0)
        .Set(fmt::format("goal_{0}_remain", i + 1),
             exists && i < remaining.size() ? remaining[i] : 0);
  }
}

void SetPlayFigures(Command& command, const LevelResult& result) {
  command.Set("moves", result.moves).Set("addmove", result.addMove);
  int slot = 0;
  // The names count from 1 in the order of itemsUsed: ingameitem1, ingameitem2 and so on.
  for (const int uses : result.itemsUsed) command.Set(fmt::format("ingameitem{}", ++slot), uses);
  command.Set("resultreason", result.resultReason);
}

// What this play adds to each quest; null when the player has none.
Json TakeQuestProgress(bool isSuccess) {
  auto& quests = NetworkManager::questInfoList();
  Json progress;
  if (quests.empty()) return progress;
  const auto play = GameManager::Instance();
  // Has to come before quest_cnt is read below. After a loss it is not run.
  if (isSuccess) play->CheckQuest();
  for (std::size_t i = 0; i < quests.size(); ++i) {
    Json entry = {{"qid", quests[i].qid}};
    // There can be more quests than counts; such a quest is still listed by its id, but without a
    // value.
    if (i < play->quest_cnt.size()) {
      entry["value"] = play->quest_cnt[i];
      // A loss reports its counts too, but only a win adds them to the progress held on the
      // device.
      if (isSuccess) quests[i].process_value += play->quest_cnt[i];
    }
    progress.push_back(std::move(entry));
  }
  return progress;
}

// For the developer's clear buttons.
Json CompleteQuest(int number) {
  auto& quests = NetworkManager::questInfoList();
  // The number counts from 1, so 3 with only two quests gives null. The caller lets through only 1
  // to 3, which keeps the index below from going negative.
  if (number > std::ssize(quests)) return nullptr;
  QuestInfo_Json& quest = quests[number - 1];
  quest.process_value = quest.q_goal_num;
  return Json::array({{{"qid", quest.qid}, {"value", quest.q_goal_num}}});
}

void ReadUpdateHint(const Reply& reply) {
  // Without the key the flag stays as it was; with it, any value but "1" clears the flag.
  if (const Json* hint = reply.Find(0, "check_update")) Globals().updateExist = *hint == "1";
}

}  // namespace

void NetworkManager::GameResult(const LevelResult& result, int isQuestTest) {
  // The counters change before anything is sent, so they are right even if the result is queued
  // and no answer comes.
  result.isSuccess ? CountMapWin(result) : CountMapLoss(result);
  if (Globals().oneClearInfo->IsAvailable()) {
    Globals().oneClearInfo->UpdateOnGameResult(result.isSuccess);
  }
  CountSessionResult(result.isSuccess);

  Command command("game_end");
  command.Set("score", result.score)
      .Set("gid", result.level)
      .Set("result", result.isSuccess ? "success" : "fail");
  // Only a lost level reports how much of its goals remained.
  if (!result.isSuccess) SetCollectModeRemainGoals(command.Set("game_mode", Globals().GAME_MODE));
  SetPlayFigures(command, result);
  // 0 sends the real progress, and 1 to 3 complete that quest for a test. Any other number sends
  // no quest field at all.
  if (isQuestTest == 0) command.Set("quest", TakeQuestProgress(result.isSuccess));
  if (isQuestTest >= 1 && isQuestTest <= 3) command.Set("quest", CompleteQuest(isQuestTest));
  command.Set("crystal", Globals().isChallenge ? 1 : 0);
  // Two plays can end with the very same figures, and the second is no repeat of the first.
  command.Set("hash", NewGuid()).Then("quest_process");

  // The command carries a second one, so the answer has two elements: 0 belongs to game_end and 1
  // to quest_process.
  const auto accepted = [this](const Reply& reply) {
    ReadUpdateHint(reply);
    if (const Json* oneClear = reply.Find(0, "oneClearResult")) {
      Globals().oneClearInfo->UpdateOnGameEnd(FromJson<JsonOneClearResult>(*oneClear));
    }
    if (reply.Result(1)) DataParseForNimbus_GameResultForQuest(reply[1]);
  };
  // Behind earlier play its answer may go unread, and only the server deals new quests.
  const bool mayMissQuests = CanSendPlay() && !UnansweredPlay::Instance()->IsAllHeard();
  // mayMissQuests is worked out before this call, as the result sent here may itself become play
  // that is still unanswered.
  SendOrQueue(command, EnumOfflineDataType::game_end, {this, accepted});
  if (mayMissQuests) AskNewQuestForServer();
  // Comes last, after the counters and the quest progress have changed.
  GameDataManager::Instance()->SaveTextFileFromJsonData();
}

void NetworkManager::GameResulttBox(const LevelResult& result, bool isQuit) {
  result.isSuccess ? CountTreasureWin(result) : CountTreasureLoss(result, isQuit);
  CountSessionResult(result.isSuccess);
  // Saved before sending, because the function can return early below.
  GameDataManager::Instance()->SaveTextFileFromJsonData();

  Command command("game_end_tbox");
  command.Set("score", result.score)
      .Set("gid", result.level)
      .Set("tboxID", tboxID())
      .Set("result", result.isSuccess ? "success" : "fail");
  SetPlayFigures(command, result);

  const bool opensBox = result.isSuccess && TreasureHunt::HasBox(result.level);
  // Clears the reward of an earlier box, so that it cannot be taken for this one while the answer
  // is awaited.
  if (opensBox) treasureResult.reset();

  // The last level's reward comes only with the reply, so the play scene sends that one again.
  const bool isQueued = result.level != TreasureHunt::kLevels;
  constexpr auto kKind = EnumOfflineDataType::game_end_tbox;
  // Either way, true means that no request goes out now: an ordinary level's result has been
  // queued, and the last level's cannot be sent. The result is then ended at once, so that a retry
  // is not left hanging.
  if (isQueued ? QueuePlay(kKind, command.Params()) : !CanSendPlay()) return EndTreasureResult();

  isSuceesTreasureResult = result.isSuccess;
  // Only a result that opens a box gets the full wait, since its reward has to come from the
  // answer.
  const ServerWait wait = opensBox ? ServerWait::Full() : ServerWait();
  // The life that a win gives back is kept before the server hears of the win.
  Service<SettingsStore>().Commit();
  const auto play = UnansweredPlay::Instance();
  // The callbacks can run after this function has returned, so they hold copies of the command,
  // the wait and the flags.
  const auto send = [=, this] {
    // An ordinary result is kept with its parameters until it is answered; the last level's only
    // takes a ticket. Both tickets are settled in end.
    const int ticket =
        isQueued ? play->KeepUntilAnswered(kKind, command.Params()) : play->AwaitAnswer();
    // Every outcome of the request passes through here, so the wait closes and the ticket is
    // settled on failure as well.
    const auto end = [=, this](bool isAccepted) {
      wait.End();
      EndTreasureResult();
      play->Settle(ticket, isAccepted);
    };
    const auto answered = [=, this](const Reply& reply) {
      LogInfo("[ServerProxy] game_end_tbox : {}", DumpJson(reply.Document()));
      if (reply.Succeeded()) ReadTreasureResult(reply);
      end(reply.Succeeded());
    };
    Send(command, {this, answered}, {this, [end] { end(false); }});
  };
  // An ordinary result goes out right away. The last level's waits until all earlier play has been
  // heard, and if that fails, the wait and the result are ended without sending it.
  isQueued ? send()
           : play->WhenAllIsHeard({this, send},
                                  wait.Then(Action(this, &NetworkManager::EndTreasureResult)));
}

void NetworkManager::EndTreasureResult() {
  isSuceesTreasureResult = false;
  // The answer can arrive after the level has gone, so this looks for an existing one and does not
  // create it. The exchange clears the flag, so that one retry is reported once.
  const Ref<GameManager> level = GameManager::Existing();
  if (level && std::exchange(level->isOffTreasure, false)) {
    TreasureRewardPopup::Instance()->OnRetryEnded();
  }
}

void NetworkManager::ReadTreasureResult(const Reply& reply) {
  const Json* reward = reply.Result(0);
  // Without a reward in the first element nothing else is read, not even the update hint.
  if (!reward) return;
  ReadUpdateHint(reply);
  if (!TreasureHunt::HasBox(Globals().NowPlayTreasureLevel)) return;
  DataParseForNimbus_treasureResult(*reward);
  // Marked before the stock is renewed, so that the renewal below counts as a later refresh.
  TreasureRewardPopup::Instance()->refreshesWhenPaid = StockRefreshes::SoFar();
  // The box may have been paid for an earlier result, whose answer was lost. Then the device may
  // have its prizes already.
  RenewStock();
}

// Fills in the box's prizes from the list on the device, replacing whatever result was held. A
// level without an entry there changes nothing.
void NetworkManager::SetLocalReward(int level) {
  const auto box = std::ranges::find(tBoxRewardList(), level, &TreasureRewardsInfo::gid);
  if (box == tBoxRewardList().end()) return;
  auto& rewards = treasureResult.emplace().rewardInfo;
  for (const auto& [id, count] : box->Rewards()) rewards.push_back({id, std::to_string(count)});
}
