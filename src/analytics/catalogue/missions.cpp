// The gift mission and the mascot's missions.

#include "analytics/catalogue/facts.h"
#include "analytics/facebook_manager.h"

using namespace EventFacts;

namespace {

// Reports the progress of two missions as analytics events. The box mission puts together its own
// set of facts, while the three Dulcie events start from MissionPlayer, which reads the level once
// so that level and stage number describe the same level. Box and mission types come from the
// caller as numbers counted from 1, and Pick turns them into texts.
EventParams MissionPlayer() {
  const int level = Player().game_level;
  return {StoredUid(),
          DID_PLAYER_EVER_PAY,
          PLAYER_LOGGED_IN_AS,
          PLAYER_COIN_BALANCE_BEFORE_EVENT,
          {"LEVEL_NUMBER", level},
          {"STAGE_NUMBER", StageOf(level)},
          LocalTimeStamp()};
}

}  // namespace

// startBy names the condition that began the mission: true for two cleared levels, false for one
// failed level.
void FacebookManager::SendAppEventSTMStart(bool startBy) {
  SendAppEvent("BOX_MISSION_STARTED_M", 0,
               {{"MISSION_START_CONDITION", startBy ? "Cleared 2 Levels" : "Failed 1 Level"},
                PLAYER_UID,
                PLAYER_LOGGED_IN_AS,
                PLATFORM,
                PLAYER_VIP_TIER,
                Progress(),
                PLAYER_LIFE_REMAINS});
}

void FacebookManager::SendAppEventSTMBoxOpen(int boxID) {
  const EventParams params = {PLAYER_LIFE_REMAINS, PLAYER_VIP_TIER, Progress(),
                              PLAYER_WHICH_LEAGUE, IS_PARTY_TIME,   {"WHICH_BOX", boxID},
                              PLAYER_UID,          PLATFORM};
  SendAppEvent("BOX_COMPLETED_M", 0, params);
  // Boxes 1 to 3 send a second event with the same parameters: box 2 sends BOX_COMPLETED_M and
  // then SECOND_BOX_COMPLETED_M. For other numbers Pick gives nothing and only the general event
  // goes out.
  const auto ownEvent =
      Pick(boxID, {"FIRST_BOX_COMPLETED_M", "SECOND_BOX_COMPLETED_M", "THIRD_BOX_COMPLETED_M"}, 1);
  if (ownEvent) SendAppEvent(*ownEvent, 0, params);
}

void FacebookManager::SendAppEventDulcieMissionStart() {
  SendAppEvent("MISSION_STARTED_M", 0, MissionPlayer());
}

// toyType counts only for mission type 3; types 1 and 2 report kNotApplicable as the reward. Both
// Pick lists must keep the types in the same order.
void FacebookManager::SendAppEventDulcieMissionClearedSingle(int missionType, Text toyType) {
  SendAppEvent("MISSION_CLEARED_SINGLE_M", 0,
               {MissionPlayer(),
                {"MISSION_TYPE",
                 Pick(missionType, {"1 Level Played", "2 Combo Complete", "3 Toy Earned"}, 1)},
                {"MISSION_TOYEARNED_REWARD_TYPE",
                 Pick(missionType, {kNotApplicable, kNotApplicable, toyType}, 1)}});
}

void FacebookManager::SendAppEventDulcieMissionClearedAll(Text rewardType, bool isReward) {
  SendAppEvent(
      "MISSION_CLEARED_ALL_M_163", 0,
      {MissionPlayer(), {"REWARD_TYPE", rewardType}, {"REWARD_EARNDED", UpperYesNo(isReward)}});
}
