// Moments within a level: hints, the finale and the out-of-moves offers.

#include "analytics/catalogue/facts.h"
#include "analytics/facebook_manager.h"

using namespace EventFacts;

namespace {

// Reports single moments of a running level, each as one event with a value of 0, and keeps
// nothing between calls. WhoPlaysWhat and OfferClick supply the rows shared by related events.
// Levels are given in two ways: LevelInPlay follows the treasure hunt when that is being played,
// while NowPlayLevel is read directly elsewhere. The treasure flag is tested ahead of the
// challenge flag, so a treasure level is never labelled "Crystal".
EventParams WhoPlaysWhat() {
  const char* mapLevel = Globals().isChallenge ? "Crystal" : "Normal";
  return {StoredUid(),
          {"LEVEL_NUMBER", LevelInPlay()},
          {"LEVEL_PLAY_TYPE", Globals().isTreauseLevel ? "Treasure" : mapLevel}};
}

// The level is sent as text here, unlike the numeric LEVEL_INFO of other events. The click may be
// absent, which is why it is optional.
EventParams OfferClick(std::optional<std::string_view> click) {
  return {{"QUEST_PROCESS_LEVEL_INFO", std::to_string(Globals().NowPlayLevel)},
          {"CLICK_INFO", click}};
}

}  // namespace

void FacebookManager::SendAppEventFinalFreezing(Text state) {
  SendAppEvent("FREEZING_FINALE", 0, {{"STATE", state}, {"LEVEL", Globals().NowPlayLevel}});
}

void FacebookManager::SendAppEventMissmatchShow(Text show) {
  SendAppEvent("MISS_MATCH_FORCE_HINT", 0,
               {{"MISS_MATCH_ACTION", show}, {"LEVEL_INFO", Globals().NowPlayLevel}});
}

// The target is the score for bronze. The second argument is not reported.
void FacebookManager::SendAppEventScoringUnsatisfied(int bronzeScore, int /*counting*/,
                                                     int currentScore) {
  SendAppEvent("SCORING_UNSATISFIED_M", 0,
               {{"LEVEL_INFO", Globals().NowPlayLevel},
                {"TARGET_SCORE", bronzeScore},
                {"CURRENT_SCORE", currentScore}});
}

void FacebookManager::SendAppEventFinaleTime(int time) {
  SendAppEvent("FINALE_TIME_EARNED", 0,
               {{"FINALE_TIME", time},
                {"LEVEL_INFO", Globals().NowPlayLevel},
                {"REMAIN_MOVE", Globals().remainMoveCount}});
}

void FacebookManager::SendAppEventSKIP(bool isSkip, int time) {
  SendAppEvent(
      "FINALE_SKIP_M", 0,
      {WhoPlaysWhat(), {"IS_SKIP", UpperYesNo(isSkip)}, {"TIME_SPENT_AFTER_FINALE", time}});
}

// Writes "Yes" or "No", whereas FINALE_SKIP_M sends the same key as "YES" or "NO". Keep each form,
// as the reports expect both.
void FacebookManager::SendAppEventSkipButton() {
  SendAppEvent("CLICK_SKIP", 0, {{"IS_SKIP", YesNo(Globals().isOnSkip)}});
}

void FacebookManager::SendAppEventFailSkip(Text clickinfo) {
  // Level 12 of the treasure hunt is sent as "12T" and level 12 of the map as "12", so one text
  // field tells them apart.
  SendAppEvent(
      "FAIL_ANIMATION_SKIP_M", 0,
      {{"FAIL_LEVEL", std::to_string(LevelInPlay()) + (Globals().isTreauseLevel ? "T" : "")},
       {"CLICK_INFO", clickinfo}});
}

void FacebookManager::SendAppEventFreeMove(bool isClick, bool isFree) {
  // The coins are read as they stand, so the balance is the one before the offer only if this is
  // sent ahead of any payment.
  SendAppEvent("FIRST_FAIL_MOVE_M", 0,
               {WhoPlaysWhat(),
                {"STATE", isClick ? "CLICK" : "IMPRESSION"},
                {"FREE_GET", UpperYesNo(isFree)},
                {"PLAYER_COIN_BALANCE_BEFORE", Player().coin}});
}

void FacebookManager::SendAppEventQuestProcessSlide(Text clickinfo) {
  SendAppEvent("QUEST_PROCESS_SLIDE_B_M", 0, OfferClick(clickinfo));
}

void FacebookManager::SendAppEventQuestProcessSlide_B(CLICK_INFO clickInfo) {
  // The texts follow the numeric order of CLICK_INFO from 0, so 0 gives "Show_Slide" and 4 gives
  // "ETC". Reordering the enum would change what is reported, and a value past the list gives no
  // text.
  const auto click =
      Pick(static_cast<int>(clickInfo),
           {"Show_Slide", "Click_Exit_Button", "Click_Continue_Button", "Success_Use_Coin", "ETC"});
  SendAppEvent("QUEST_PROCESS_SLIDE_A_M", 0, OfferClick(click));
}
