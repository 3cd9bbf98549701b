// Giving a quest back, and watching a video for one more.
#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_data_manager.h"
#include "features/ads/ad_manager.h"
#include "features/quests/quest_popup.h"
#include "features/quests/quest_reports.h"
#include "net/network_manager.h"

namespace {

using GameConstant::ADType;
using GameConstant::QuestADType;

// The result says whether the ad manager took the request. `onWatched` runs later, and only if the
// video is reported as watched, so a video that was broken off brings nothing.
bool Watch(ADType type, const char* scene, const Action& onWatched) {
  const Ref<AdManager> ads = AdManager::Instance();
  return ads->Watch({type, NetworkManager::userInfo()->game_level, scene},
                    {ads, [onWatched](bool isWatched) {
                       if (isWatched) onWatched();
                     }});
}

}  // namespace

// The placement is tested for null before its level is read. The player's level has to reach
// `unlock_level`: with 20 there, level 19 is refused and level 20 passes if an ad is loaded.
bool QuestPopup::IsVideoReady(ADType type) {
  const ADList_Json* placement = GameDataManager::GameData()->FindAdPlacement(type);
  return placement && placement->unlock_level <= NetworkManager::userInfo()->game_level &&
         AdManager::Instance()->IsAdLoaded();
}

void QuestPopup::CancleQuestClick(const std::string& qid) {
  if (!IsAtRest()) return;
  NetworkManager::Instance()->CancelQuestForNetwork(qid, {this, &QuestPopup::Refresh},
                                                    {this, &QuestPopup::OnRequestFailed});
}

void QuestPopup::CancleQuestRewardAdClick(const std::string& qid) {
  const QuestInfo_Json* quest = FindQuest(qid);
  // The id is captured rather than the record, because the quest list can be replaced while the
  // video runs and a pointer into it would then dangle.
  const Action watched(this, [this, qid] { OnCancelVideoWatched(qid); });
  // `Watch` stands last, so a missing quest or a busy board starts no video, and the reports below
  // are sent only for one that was accepted.
  if (!quest || !IsAtRest() || !Watch(ADType::R_QUEST_SKIP, "Quest Cancel", watched)) return;
  ReportVideoStarted(QuestADType::Quest_Cancel, *quest);
  FacebookManager::SendAppEventQuestCMReward("Quest Cancel Reward", qid, quest->q_order);
}

void QuestPopup::OnCancelVideoWatched(const std::string& qid) {
  const QuestInfo_Json* quest = FindQuest(qid);
  // The quest can have left the list during the video. Then there is nothing to report or cancel,
  // and the board is only redrawn.
  if (!quest) return Refresh();
  ReportVideoFinished(QuestADType::Quest_Cancel, *quest);
  ReportCancel(*quest);
  CancleQuestClick(qid);
}

void QuestPopup::ShowADVideo() {
  const Action watched(this, &QuestPopup::OnQuestVideoWatched);
  if (!IsAtRest() || !Watch(ADType::R_QUEST_ADD_1, "Quest Reward", watched)) return;
  // No quest belongs to this video yet, so -1 stands in for its id, type and goal.
  FacebookManager::SendAppEventQuestAdStarted(QuestADType::Quest_Add, "-1", -1, -1);
  NetworkManager::Instance()->SetAdLog(ADType::R_QUEST_ADD_1, true, "", "", "");
  FacebookManager::SendAppEventQuestCMReward("Quest Reward", "-1", -1);
}

void QuestPopup::OnQuestVideoWatched() {
  const auto& quests = NetworkManager::questInfoList();
  // The ids are copied before the request because `quests` refers to the live list. `OnQuestAdded`
  // needs the state from before the answer to tell which quest is new.
  std::vector<std::string> prevQuestIDs;
  for (const QuestInfo_Json& quest : quests) prevQuestIDs.push_back(quest.qid);
  NetworkManager::Instance()->AdViewAndCallNetwork(
      {this, [this, prevQuestIDs] { OnQuestAdded(prevQuestIDs); }},
      {this, &QuestPopup::OnRequestFailed});
  if (quests.empty()) return;
  FacebookManager::SendAppEventQuestCMReward("Quest Reward", quests[0].qid, quests[0].q_order);
}

void QuestPopup::OnQuestAdded(const std::vector<std::string>& prevQuestIDs) {
  const auto& quests = NetworkManager::questInfoList();
  // The new quest is the first whose id was not there before: with a and b earlier and a, b and c
  // now, it is c. If none is new, the finished video is not reported for a quest, but the reward
  // event and the redraw still follow.
  const auto added = std::ranges::find_if(quests, [&](const QuestInfo_Json& quest) {
    return std::ranges::count(prevQuestIDs, quest.qid) == 0;
  });
  if (added != quests.end()) ReportVideoFinished(QuestADType::Quest_Add, *added);
  FacebookManager::SendAppEventADRewardComplete("Quest Info Popup", "Quest", 1, "");
  Refresh();
}
