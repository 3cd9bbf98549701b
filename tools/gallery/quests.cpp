/*
 * Stages the quest board, its rewards and failures, the icons and tasks on pages of their own, and
 * the quest dialogs of a level. Board exhibits go through OpenBoard, which hands the quests over
 * before the dialog opens; what is changed afterwards shows only after a Refresh. Level exhibits
 * go through PlayForQuests, which leaves a level at rest with quests and counters filled in, and
 * then adjust those before they open or queue a dialog. Goals and Tasks need neither, and draw
 * straight into the scene.
 */
#include "support/quests.h"

#include "core/game_global_data.h"
#include "engine/scene.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/quests/bunny_quest_popup.h"
#include "features/quests/clear_quest_strip.h"
#include "features/quests/quest_continue_popup.h"
#include "features/quests/quest_icon.h"
#include "features/quests/quest_popup.h"
#include "features/quests/quest_slot.h"
#include "features/store/lives/life_manager.h"
#include "gallery.h"
#include "net/network_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/dialogs/level_clear_popup.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/score_manager.h"
#include "standins/server/stand_in_http_client.h"
#include "support/play.h"
#include "support/quiet_lobby.h"
#include "support/videos.h"

namespace {

// One quest is finished (12 of 12), one is under way (48 of 120) and one is untouched (0 of 2).
std::vector<QuestInfo_Json> ThreeQuests() {
  return {MedalQuest("a", 37, 12, 12, "Quest_Task_Teddies"), MedalQuest("b", 6, 48, 120),
          MedalQuest("c", 19, 0, 2, "Quest_Task_Pair")};
}

// Returns the game after the dialog has had time to open, so that callers can tap its slots at
// once.
Game& OpenBoard(Game& game, const std::vector<QuestInfo_Json>& quests, int claims, int level = 30) {
  StartAds(OpenQuietLobby(game, level));
  GiveQuests(quests, claims);
  Show<QuestPopup>(game);
  return game.Run(0.8);
}

// Puts a quest that cannot be cancelled into the first slot.
void FirstQuest(Game& game, int level, int progress) {
  QuestInfo_Json chase = MedalQuest("a", 52, progress, 10, "Quest_Task_CatchNibs");
  chase.q_reward_1 = 9;
  chase.q_cancelable = 0;
  auto quests = ThreeQuests();
  quests[0] = chase;
  // Without progress the chase stands alone; with some, the other two quests follow it.
  quests.resize(progress > 0 ? 3 : 1);
  OpenBoard(game, quests, 0, level);
}

void WithBuff(Game& game) {
  OpenBoard(game, ThreeQuests(), 2);
  LifeManager::Instance()->isMedalBuff = 1;
  NetworkManager::userInfo()->pay_count = 1;
  // The dialog was already open when the two values changed, so it has to read them again.
  QuestPopup::Instance()->Refresh();
}

void OfferVideo(Game& game) {
  OpenBoard(game, {}, 1);
  // Set after the board has opened, which is why a Refresh follows.
  NetworkManager::questBasicInfo().ad_available_cnt = 1;
  QuestPopup::Instance()->Refresh();
}

void Failure(Game& game) {
  OpenBoard(game, {MedalQuest("a", 34, 9, 9, "Quest_Task_Ropes")}, 1);
  NetworkManager::ad_honor_double_available_cnt() = 0;
  // Set after the board has opened, so that the refusal meets the claim and not the opening.
  Service<StandInHttpClient>().SetFault(ServerFault::Refusal);
  game.Tap("Slot1/Claim");
}

// Shows the images of goals 1 to 61. Seven icons of 88 with six gaps of 8 take 664 of the card's
// width of 720. A goal added beyond 61 needs the loop extended.
void Goals(Game& /*game*/) {
  const Widget grid = Grid(7).Gap(8);
  for (int goal = 1; goal <= 61; ++goal) {
    Ref<QuestIcon> icon;
    grid.With(QuestIcon::Make(88).As(icon));
    icon->CheckGoalImage(goal);
  }
  Card(grid).Width(720).At(Anchor::kCenter).AddTo(CurrentScene().interface);
}

// Draws a single slot without the dialog around it. It shares its signature with AfterLevel, so
// that Tasks can take either one as kDraw.
Widget OnBoard(const QuestInfo_Json& quest) {
  Ref<QuestSlot> slot;
  const Widget widget = QuestSlot::Make({}).As(slot);
  slot->Clear();
  slot->ShowQuest(quest, QuestSlot::Cancel::None);
  return widget;
}

Widget AfterLevel(const QuestInfo_Json& quest) {
  Ref<ClearQuestStrip> strip;
  const Widget widget = ClearQuestStrip::Make().As(strip);
  strip->Show({quest});
  return widget;
}

// A page of all the tasks that a quest can set.
template <Widget (*kDraw)(const QuestInfo_Json&), int kEach, int kPage>
void Tasks(Game& /*game*/) {
  const Widget list = Column().Gap(6);
  int number = 0;
  for (const auto& [key, text] : ReadBuiltInTable("en")) {
    // The number goes up only for keys with the prefix, because the test stops early for others.
    // With 6 to a page, page 2 shows numbers 6 to 11. The four board pages and the two level end
    // pages each cover 24 tasks, so a longer table needs more pages below.
    if (!key.starts_with("Quest_Task_") || number++ / kEach != kPage - 1) continue;
    list.With(kDraw(MedalQuest("a", 2, 3, 30, key.c_str())));
  }
  list.At(Anchor::kCenter).AddTo(CurrentScene().interface);
}

void PlayForQuests(Game& game) {
  InstallLevel(Board(". . . . . . / . . . . . . / . . . . . . / stars 1000 3000 5000", 45), false);
  WaitForRest(game.Load("GamePlay"));
  // Quests, counters and score are filled in once the level is at rest, so that nothing done while
  // it loads can overwrite them.
  NetworkManager::questInfoList() = ThreeQuests();
  Globals().quest_bear_remove = 3;
  Globals().quest_blue_block_remove = 27;
  Globals().quest_boomerang_tnt_create = 1;
  ScoreManager::Instance()->TrophyIndex = 2;
  // 3040 lies just past the second star at 3000, in keeping with the TrophyIndex of 2.
  ScoreManager::Instance()->currentScore = 3040;
}

// Combines no moves left, a running one clear bonus, the medal buff and loaded ads, all set before
// the dialog is queued.
void WarnOfEverything(Game& game) {
  PlayForQuests(game);
  StartAds(game);
  MoveManager::Instance()->moveCount = 0;
  Globals().outofmoveAD_req_since_ago = 0;
  Globals().oneClearInfo->remainTime.Set(3600);
  Globals().oneClearInfo->step.Set(2);
  LifeManager::Instance()->isMedalBuff = 1;
  QuestContinuePopup::QueueFor(QuestContinuePopup::kQuitting);
}

template <int mode>
void Warn(Game& game) {
  PlayForQuests(game);
  // Overrides the 3 from PlayForQuests, so one of the quests has gained nothing in this level.
  Globals().quest_bear_remove = 0;
  QuestContinuePopup::QueueFor(mode);
}

void Clear(Game& game) {
  PlayForQuests(game);
  Globals().quest_boomerang_tnt_create = 0;
  // Moves the unfinished quest to the front; CheckQuest has to run after this and before the
  // dialog, as it works on the list and the counters.
  std::swap(NetworkManager::questInfoList()[0], NetworkManager::questInfoList()[1]);
  GameManager::Instance()->CheckQuest();
  Show<LevelClearPopup>(game);
}

// The longest of the tasks.
void ClearOnTheChase(Game& game) {
  PlayForQuests(game);
  NetworkManager::questInfoList() = {MedalQuest("a", 52, 3, 10, "Quest_Task_CatchNibs")};
  // Fills in by hand what the other exhibit leaves to CheckQuest. The ID must be that of the quest
  // above, and the count of 1 belongs to it.
  GameManager::Instance()->quest_cnt = {1};
  GameManager::Instance()->countedQuestIDs = {"a"};
  Show<LevelClearPopup>(game);
}

// Some entries share their opening and differ only in time: the gift is taken after 0.7 seconds
// and again after 4.4.
const GalleryRoom kRoom{
    {"QuestPopup", [](Game& game) { OpenBoard(game, ThreeQuests(), 1); }, 2},
    {"QuestPopup-Buff", WithBuff},
    {"QuestPopup-First", [](Game& game) { FirstQuest(game, 7, 0); }},
    {"QuestPopup-Caught", [](Game& game) { FirstQuest(game, 17, 10); }, 2},
    {"QuestPopup-Claimed",
     [](Game& game) {
       FirstQuest(game, 17, 10);
       game.Tap("Slot1/Claim");
     },
     3},
    {"QuestPopup-Video", OfferVideo},
    {"QuestPopup-Locked", [](Game& game) { OpenBoard(game, {}, 0, 5); }},
    {"QuestPopup-Failure", Failure},
    {"QuestGift-Wrapped", [](Game& game) { OpenBoard(game, {}, 3); }, 0.7},
    {"QuestGift", [](Game& game) { OpenBoard(game, {}, 3); }, 4.4},
    {"QeustMoreRewardPopup",
     [](Game& game) { OpenBoard(game, ThreeQuests(), 0).Tap("Slot1/Claim"); }},
    {"BunnyQuestPopup", Show<BunnyQuestPopup>},
    {"QuestGoals", Goals},
    {"QuestTasks-1", Tasks<OnBoard, 6, 1>},
    {"QuestTasks-2", Tasks<OnBoard, 6, 2>},
    {"QuestTasks-3", Tasks<OnBoard, 6, 3>},
    {"QuestTasks-4", Tasks<OnBoard, 6, 4>},
    {"QuestTasks-LevelEnd-1", Tasks<AfterLevel, 12, 1>},
    {"QuestTasks-LevelEnd-2", Tasks<AfterLevel, 12, 2>},
    {"QuestContinuePopup", Warn<QuestContinuePopup::kRestarting>},
    {"QuestContinuePopup-Coins", Warn<QuestContinuePopup::kOutOfMoves>},
    {"QuestContinuePopup-Full", WarnOfEverything},
    {"LevelClearPopup-Quests", Clear, 4},
    {"LevelClearPopup-Chase", ClearOnTheChase, 4},
};

}  // namespace
