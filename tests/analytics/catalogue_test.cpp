// Reports and dashboards depend on every name, key, kind of value and their order, so the whole
// catalogue is held against catalogue.txt. After a deliberate change, run with
// FENNELWICK_RECORD=1 to write that file anew, and read its difference.

#include <gmock/gmock.h>

#include <cstdlib>
#include <fstream>
#include <sstream>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "core/records/costume_info.h"
#include "core/records/event_records.h"
#include "core/version_qf.h"
#include "engine/assets.h"
#include "reporting_game.h"
#include "ui/locale_manager.h"

namespace {

using FB = FacebookManager;

// The arguments and the order of the calls are both part of the recorded result: moving a call
// moves its line in catalogue.txt, and a changed number shows up as a difference.
void ReportPlay() {
  const std::vector<CollectObject> goals = {{{BlockType::TNT}, 5}};
  FB::SendAppEventLevelStart(goals);
  FB::SendAppEventLevelClear(goals, 7, 12345, 2);
  FB::SendAppEventLevelClearedUsingMove();
  FB::SendAppEventLevelFail(goals, 7, 12345, 1);
  FB::SendAppEventFinalFreezing("state");
  FB::SendAppEventMissmatchShow("show");
  FB::SendAppEventScoringUnsatisfied(1000, 1, 800);
  FB::SendAppEventFinaleTime(8);
  FB::SendAppEventSKIP(true, 8);
  FB::SendAppEventSkipButton();
  FB::SendAppEventFailSkip("click");
  FB::SendAppEventFreeMove(true, false);
  FB::SendAppEventQuestProcessSlide("click");
  FB::SendAppEventQuestProcessSlide_B(CLICK_INFO::Success_Use_Coin);
  FB::SendAppEventTreasureLevelStart(3, true, true, false, true);
  FB::SendAppEventTreasureLevelClear(3, 7);
  FB::SendAppEventTreasureLevelFail(3, 7, 3, false);
  FB::SendAppeventTreasureTutorial("Shield", 4, true);
}

// Also leaves state behind, such as the purchase and the product type in Globals, which is still
// set when the later groups run.
void ReportSpending() {
  FB::SendAppEventItemUSED("item", 5);
  FB::SendAppEventBoosterUSED("booster", 6);
  FB::SendAppEventItemSpend("Start Tnt");
  FB::SendAppEventItemSpend(20, "when", 5);
  FB::SendAppEventItemBuy("item");
  FB::SendAppEventBuyCoinForFacebook("item");
  FB::SendAppEventMovePurchase();
  FB::SendAppEventStartItem("a", "b", "c", "d", "e", "f");
  // The history senders below receive nothing but a level, so the histories for that same level,
  // 20, are filled first.
  LocalDataManager::UpdateStartItemUseHistory(20, true, false, true);
  LocalDataManager::UpdateInGameItemUseHistory(20, 1);
  LocalDataManager::UpdateInGameItemPurchaseHistory(20, 4, 5);
  FB::SendAppeventBoosterUseHistory(20);
  FB::SendAppeventInGameItemUseHistory(20);
  FB::SendAppeventInGameItemPurchaseHistory(20);

  // Put in place before the purchase events, so that they are sent while a purchase is under way.
  Globals().coinPurchaseInfo.emplace(60, "4.5", 2, "User click", false);
  Globals().productType = GameGlobalData::eProductType::LABOR_PACK;
  FB::SendAppEventPurchaseStep(IAP_PURCHASE_STEP::IAP_SUCCES, 12);
  FB::SendAppEventIAPFail("reason");
  FB::SendAppEventPlayerCoinPurchase(false);
  FB::SendAppEventPlayerFirstPurchase(60, "$4.50", 1, true, true);
  FB::SendAppEventPurchaseFunnel(3, true);
  FB::SendAppEventStarterPack(2, 5);
  FB::SendAppEventSpecialPackOpen();
  FB::SendAppEventSpecialPackPurchased(2, 1);
  FB::SendAppEventCoinEarned(100, "by", true, false);
  FB::SendAppEventConsumeCoin(50, "category", "product", COIN_CONSUME_SUBCATEGORY::NET_GUN);
}

// Runs once with a player who has logged in and once with only the login flag set, so these calls
// have to work in both states.
void ReportPlayerAndFriends() {
  FB::SendAppEventPlayerState();
  FB::SendAppEventPlayerSessionState();
  FB::SendAppEventFirsteSessonTime(5);
  FB::SendAppEventTimeSpent(TimeSpent::WHERE::Lobby, 30, "level", "stage", "type", 1);
  FB::SendAppEventFreeLife(1, "start", "end");
  FB::SendAppEventFirstZeroLife();
  FB::SendAppEventFBLOGIN("Title", 1);
  FB::SendAppEvent_AddFriendsInited("scene");
  FB::SendAppEvent_AddFriendsAccepted("scene");
  FB::SendAppEvent_AddFriendsRejected("scene");
  FB::SendAppEventShareStatus("status");
  FB::SendAppEventShareLogin();
  FB::SendAppEventShareButton("0");
  FB::FanPageAppEvent("step");
  FB::HardwareShareAppEvent("step");
  FB::SendAppEventTeamChatTalk();
  FB::SendAppEventTeamChatLoadError();
  FB::SendAppEventTeamAskLife();
  FB::SendAppEventTeamHelpLife(2);
}

void ReportSideGames() {
  FB::SendAppEventChampLeagueJoined();
  FB::SendAppEventLeagueIconClick();
  FB::SendAppeventLeagueFinished();
  FB::SendAppLeagueTimeFailed();
  FB::SendMedalPointEarned(25, "Other Reward");
  FB::SendAppEventCrystalComplete(12, 1, 2, 3, 4, "type", "specific", "route");
  FB::SendAppEventQuestIconClick();
  // The same quest is sent at 4 of 5 and then at 5 of 5 with the first flag turned on, which puts
  // both forms in the listing.
  FB::SendAppEventQuestInfo("q1", 2, 3, 4, 5, 60, 1, false, false);
  FB::SendAppEventQuestInfo("q1", 2, 3, 5, 5, 60, 1, true, false);
  FB::SendAppEventQuestClearLevelSuccess("q1", 2);
  FB::SendAppEventQuestCMReward("status", "-1", -1);
  FB::SendAppEventQuestAdStarted(GameConstant::QuestADType::Quest_Cancel, "q1", 3, 5);
  FB::SendAppEventQuestAdFinished(GameConstant::QuestADType::Quest_Reward_X2, "q1", 3, 5);
  FB::SendAppEventQuestInucement("1", 8);
  FB::SendAppEventBUNNYTUTO("state");
  FB::SendAppEventSTMStart(true);
  FB::SendAppEventSTMBoxOpen(2);
  FB::SendAppEventDulcieMissionStart();
  FB::SendAppEventDulcieMissionClearedSingle(3, "toy");
  FB::SendAppEventDulcieMissionClearedAll("reward", true);

  const GachRewardList capsule = {.reward_id = 9, .reward_num = 50};
  // The costumes cover different cases: 30 sets no card requirement, 31 has 7 against a required
  // 5, 32 has 2 against 6, and 35 is in the player's list without being among the specifications.
  const CostumeInfo costumes = {
      .specCostume = {{.iid = 30}, {.iid = 31, .require_card = 5}, {.iid = 32, .require_card = 6}},
      .myCostumeList = {{30, 1}, {31, 7}, {32, 2}, {35, 1}}};
  FB::SendAppEventGachaPopup("step", 1, true);
  FB::SendAppEventGachaRewardFree({capsule, {}});
  // The empty entry between two full ones covers a reward that is absent in the middle of the
  // list.
  FB::SendAppEventGachaReward(59, "which", {capsule, {}, capsule});
  FB::SendAppEventCostumeFirstMax(31, &costumes);
  FB::SendAppEventCostumeEffect(31);
  // Unlike 31, the id 33 is in neither of the lists above, so this covers a costume that is not
  // known there.
  FB::SendAppEventCostumeEffect(33);
}

// Runs last, with whatever the earlier groups have left in Globals and in the local data.
void ReportDialogs() {
  FB::SendAppEventADRewardComplete("route", "Coin", 20, "P");
  FB::SendAppEventInterstitialWatchingComplete("type");
  FB::SendAppEventInterstitialConversionRate(1);
  FB::SendAppEventCrossPromotionFWK(1);
  FB::SendAppEventOptionPopup("a", "b", "c", "d", "e");
  FB::SendAppEventClickOptionLanguage(LOCALE_CODE::fr);
  FB::SendAppEventMiniMap("2", "2", "HOME");
  FB::SendAppEventUpdatePopup("FORCE", "OPEN");
  FB::SendAppEventReviewPopup("2");
  FB::SendAppEventIosPush({1, 2, "place", 3, 1});
  FB::SendAppEventGDPR("DE", true, 0);
  FB::SendAppEventPolicyUpdate("status");
  FB::SendAppEventCoppa(1);
  FB::SendAppEventSerVerCall("state", 1.5f);
  FB::SendAppEventLocaleNotExist("key");
  FB::SendAppEventBackgoundBRUID(1.5f);
  FB::SendAppEventOFFBRUID();
}

// Sends the whole catalogue and returns what was recorded as text. The groups share one game and
// its state, so they must keep this order for the listing to stay the same.
std::string ReportEverything() {
  ReportPlay();
  ReportSpending();
  ReportPlayerAndFriends();
  ReportSideGames();
  ReportDialogs();

  std::string listing;
  for (const RecordedEvent& event : ReportingGame::Events()) {
    // Gives lines that begin like "IAP_FAILED_M 0 user_id='N/A'". A missing value is written as
    // "-", which keeps it apart from a real 0. Parameters follow in their recorded order, so a
    // change of order alone also fails the comparison.
    listing += event.name + " " + (event.valueToSum ? ToText(*event.valueToSum) : "-");
    for (const auto& [key, value] : event.parameters) listing += " " + key + "=" + Describe(value);
    listing += "\n";
  }
  return listing;
}

TEST(Catalogue, EveryEventKeepsItsNameAndParameters) {
  ReportingGame game;
  game.LogIn();
  // Scene, mode, level and version are pinned here, so the listing does not hang on their
  // defaults.
  Globals().CURRENT_SCENE = GameGlobalData::INGAME_SCENE;
  Globals().GAME_MODE = GameGlobalData::GAME_COLLECT;
  Globals().NowPlayLevel = 20;
  Version_QF::Instance()->versionAndroid = 123;
  const std::string listing = ReportEverything();

  // The asset path is resolved before going up to its parent, so a link to the assets still leads
  // to the folder where the real ones lie.
  const auto file =
      std::filesystem::canonical(AssetPath()).parent_path() / "tests/analytics/catalogue.txt";
  // The temporary stream closes at the end of the statement, so the text is on disk before it is
  // read back. A recording run goes on to the comparison and so also checks that the file was
  // written.
  if (std::getenv("FENNELWICK_RECORD")) std::ofstream(file) << listing;
  std::stringstream recorded;
  recorded << std::ifstream(file).rdbuf();
  // A file that cannot be opened reads as empty text and fails here.
  EXPECT_EQ(listing, recorded.str());
}

// Sets the login flag without logging anyone in, then sends everything. Senders that look up a
// player, a team or a level must get through without one and write a placeholder such as 'N/A' or
// 0.
TEST(Catalogue, NoEventNeedsAPlayerATeamOrALevel) {
  ReportingGame game;
  FB::Instance()->isFBLogin = true;
  EXPECT_THAT(ReportEverything(), testing::HasSubstr("IAP_FAILED_M 0 user_id='N/A'"));

  // Sent once more so that it stands at the end of the record for the checks that follow.
  FB::SendAppEventInterstitialWatchingComplete("type");
  EXPECT_EQ(game.Last("PLAYER_UID"), "'N/A'");
  EXPECT_EQ(game.Last("PLAYER_LEVEL_HIGHEST_PLAYABLE"), "0");
}

}  // namespace
