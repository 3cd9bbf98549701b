/*
 * Builds the play scene and carries a level from loading to the end of its opening.
 * BuildGamePlayScene registers templates, then creates the singletons, whose order matters because
 * later steps read nodes that earlier ones made. OnCreate lays out the backdrop, strips and
 * counters; OnStart clears the flags of the last play, counts the new one, loads the level and
 * starts the opening routine. Much of the state passes through Globals(), which outlives the
 * scene, so a flag that is not reset carries over into the next play.
 */
#include "puzzle/level/game_play.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "analytics/event_params.h"
#include "analytics/facebook_manager.h"
#include "analytics/initial_launch_funnel_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "core/records/level_record.h"
#include "core/records/user_records.h"
#include "core/version_qf.h"
#include "engine/clock.h"
#include "engine/draw/sprite.h"
#include "engine/random.h"
#include "engine/scene.h"
#include "engine/tween.h"
#include "features/services/developer/level_developer_panel.h"
#include "features/store/in_app_manager.h"
#include "features/store/lives/life_manager.h"
#include "features/store/offers/event_sale/event_sale_manager.h"
#include "net/network_manager.h"
#include "puzzle/board/board_templates.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/board_shaker.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/drop_manager.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/cascade/shuffle_manager.h"
#include "puzzle/dialogs/in_game_loading_popup.h"
#include "puzzle/dialogs/play_counters.h"
#include "puzzle/dialogs/play_popup_pump.h"
#include "puzzle/dialogs/slide_manager.h"
#include "puzzle/dialogs/top_bar.h"
#include "puzzle/dialogs/ui_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_flights.h"
#include "puzzle/level/input_manager.h"
#include "puzzle/level/timeline_manager.h"
#include "puzzle/level/tutorial_manager.h"
#include "puzzle/match/match_manager.h"
#include "puzzle/match/pair_effects.h"
#include "puzzle/obstacles/obstacle_templates.h"
#include "ui/audio_manager.h"
#include "ui/popup_define.h"
#include "ui/sound_common.h"
#include "ui/theme.h"

namespace {

constexpr Vec2 kTopStrip{750, 220};
constexpr Vec2 kBottomStrip{750, 160};
constexpr float kBackdropZoom = 1.18f;
constexpr float kZoomSeconds = 2;
constexpr float kBoardAppears = 2.2f;
constexpr float kPopInSeconds = 0.2f;
// The first levels show no pause button, so that a new player plays on.
constexpr int kLastLevelWithoutPause = 3;

Node& AddStrip(const char* name, Vec2 size, Vec2 edge) {
  Node& strip = CurrentScene().interface.AddChild(name);
  strip.size = size;
  strip.anchor = strip.pivot = edge;
  return strip;
}

// Accepts an empty reference, because the HUD makes some of these nodes and one may not exist.
void Show(const Ref<Node>& node, bool isShown) {
  if (node) node->SetActive(isShown);
}

void ShowBoard(bool isShown) {
  GameManager::Instance()->BlocksObject->SetActive(isShown);
  GameManager::Instance()->TilesObject->SetActive(isShown);
}

void PopIn(Node& node) {
  node.SetScale(0.01f);
  TweenScale(node, 1, kPopInSeconds);
}

// The exchange stores the new type and yields the old one, so the run of failures ends only on a
// switch between normal and treasure play. Two normal levels in a row keep it, even if their
// numbers differ.
void SetLastPlayHistory(PlayType type, int level) {
  GameGlobalData& globals = Globals();
  if (std::exchange(globals.LastPlayType, type) != type) globals.continuous_fail_count = 0;
  globals.LastPlayLevel = level;
}

}  // namespace

// The managers that watch the game event are made in the order in which they must look.
void BuildGamePlayScene(Scene& scene) {
  DefineBoardTemplates();
  DefineObstacleTemplates();
  DefinePairEffects();
  // Must exist before GamePlay, whose OnCreate takes the parent of BlocksObject as its shake
  // target and fills in the counters here.
  GameManager::Instance();
  GamePlay::Instance();
  MatchManager::Instance();
  CreateManager::Instance();
  DestroyManager::Instance();
  DropManager::Instance();
  MoveManager::Instance();
  ShuffleManager::Instance();
  HintManager::Instance();
  InputManager::Instance();
  DefineGoalFlights();
  // TopUIObject is set in GamePlay::OnCreate, so the bar can only be built once GamePlay exists.
  BuildTopBar(*GamePlay::Instance()->TopUIObject);
  UIManager::Instance();
  TutorialManager::Instance();
  scene.root.AddChild("PlayPopupPump").Add<PlayPopupPump>();
}

// Both are defined here because the header only forward declares SubGameInfo_Json, the element
// type of a vector member.
GamePlay::GamePlay() = default;
GamePlay::~GamePlay() = default;

void GamePlay::OnCreate() {
  Globals().CURRENT_SCENE = GameGlobalData::INGAME_SCENE;
  SetIngameBackGroundImage();
  boardShaker = node->Add<BoardShaker>();
  // Shaking the parent of the blocks node moves whatever hangs below it in one go, without
  // touching the positions of single pieces.
  boardShaker->listShakeTargets = {GameManager::Instance()->BlocksObject->Parent()};

  GameUITop = AddStrip("GameUITop", kTopStrip, Anchor::kTop);
  GameUIBot = AddStrip("GameUIBot", kBottomStrip, Anchor::kBottom);
  TopUIObject = GameUITop->AddChild("TopUI");
  TopUIObject->fillsParent = true;

  const PlayCounters& counters = AddStrip("Counters", kTopStrip, Anchor::kTop).Add<PlayCounters>();
  const Ref<GameManager> game = GameManager::Instance();
  game->CoinUI = counters.coins;
  game->LifeUI = counters.lives;
  game->HonorUI = counters.league;
  // Also fills SaleTimeText, which RemainSaleTimeCal writes to. The tag stays hidden until
  // CheckSale finds a running sale.
  SaleTimeObj = Tag("Ingame_Sale")
                    .As(SaleTimeText)
                    .At(Anchor::kBottom, {16, -14})
                    .Hidden()
                    .AddTo(*counters.coins);
  CoinPos = counters.coinIcon;
  HeartPos = counters.heartIcon;
  MedalPos = counters.medalIcon;
  coinGlow.image = counters.coinGlow;
  heartGlow.image = counters.heartGlow;

  devObject = CurrentScene().interface.AddChild("CheatPanel");
  // Stays off until OnStart has looked at the cheat flags.
  devObject->SetActive(false);
  devObject->Add<LevelDeveloperPanel>();
}

void GamePlay::SetIngameBackGroundImage() {
  BackImage = CurrentScene().backdrop.AddChild("BackImage");
  BackImage->size = kLongScreen;
  BackImage->Add<Sprite>("IngameBG/Bg_Stage001");
}

void GamePlay::OnStart() {
  GameGlobalData& globals = Globals();
  // The store is set up here only if that has not happened yet and there is a network to do it
  // over.
  if (!InAppManager::Instance()->IsReady() && !NetworkManager::IsOffLine())
    InAppManager::Instance()->Initialize();
  SetLastPlayHistory(globals.isTreauseLevel ? PlayType::TREASURE : PlayType::NORMAL, LevelNumber());
  ResetPlayState();
  // Runs before loading, so a level that then fails to load has still been counted as a play.
  CountPlay();
  AudioManager::StopAll();
  ingameBGMIdx = RandomInt(0, 2);
  // PlayerLevel() is 0 before login, which alone would hide the button, so a missing user is
  // tested first. After login, a player at level 3 does not get the button and one at level 4
  // does.
  Show(OptionButton, !NetworkManager::userInfo() || PlayerLevel() > kLastLevelWithoutPause);
  // Development builds obey one cheat flag and the rest obey the other, so setting the wrong one
  // for the build has no effect.
  Show(devObject,
       Version_QF::Instance()->isDevVersion ? globals.isCheat : globals.isRealServerCheat);
  Show(ObstacleTutorialButtonObject, false);

  globals.INGAME_STATE = GameGlobalData::GAME_START;
  TimelineManager::Instance()->SetEventType(EventType::GameStart);
  // Loading comes before the opening routine, which reads subLevelCount and pops in the pieces on
  // the board. On failure neither the routine nor the start report runs.
  if (!LoadLevel()) return LeaveUnstarted();
  // A level that comes from map tool data shows no sale tag.
  if (globals.mapToolData.empty()) CheckSale();
  StartRoutine(showBackGroundAnimation());
  ReportLevelStart();
}

// The player has paid a life for a level that never began, but nothing for the boosters.
void GamePlay::LeaveUnstarted() {
  LifeManager::Instance()->AddLife1();
  // These choices live in the globals and would otherwise still be set when the next level starts.
  Globals().useUFO = Globals().useRocket = Globals().useTNT = false;
  Quit();
}

// A level that was left in the middle of an effect leaves its flags behind.
void GamePlay::ResetPlayState() {
  GameGlobalData& globals = Globals();
  globals.isOnSkip = globals.isFinale = globals.NowPlayLevelSuccess = false;
  globals.isDropStart = globals.isAllObastacleEnd = globals.isCheckingTurn = false;
  globals.isCheckItemTurn = globals.isUseInGameItem = false;
  globals.isClearLevel = globals.isLastStageLevelClear = false;
  globals.isTutorial = false;
  // With no tutorial running, the resting state is "finished", so this flag starts as true while
  // isTutorial starts as false.
  globals.isTutorialFinished = true;
  globals.isPossibleGet3MoveAd = true;
  globals.NUMBER_OF_MOVES_USED = globals.NUMBER_OF_SHUFFLES = 0;
  globals.startItemUseCount = globals.pocketBallCount = globals.remainMoveCount = 0;
  globals.PocketBallDestinationPosition = globals.PierrotDestinationPosition = nullptr;
  globals.GameStartTime = LocalNow();
}

void GamePlay::InitQuestCount() {
  Globals().ResetQuestCounters();
  Globals().move5ItemCount = 0;
}

void GamePlay::CountPlay() {
  GameGlobalData& globals = Globals();
  FacebookManager::SendAppEventFinalFreezing("Level Start");
  ++globals.sessionPlayCount;
  // nowAdLevel remembers the level of the previous play. Playing levels 7, 7 and 8 in turn gives a
  // nowLevelPlayCount of 1, 2 and 1.
  if (std::exchange(globals.nowAdLevel, globals.NowPlayLevel) != globals.NowPlayLevel)
    globals.nowLevelPlayCount = 0;
  ++globals.nowLevelPlayCount;
  EventSaleManager::Instance()->IncreasePlayCount();
  // Plays before login or below the unlock level do not bring the next interstitial closer.
  if (NetworkManager::userInfo() && PlayerLevel() >= globals.ad_interstitial_play_unlock)
    ++globals.currentInterstitialPlayCount;
  if (LocalDataManager::GetWriteReviewState() == GameConstant::REVIEW_STATE_NOT_WRITE_REVIEW)
    ++globals.review_currentPlayCount;
}

void GamePlay::ReportLevelStart() {
  if (Globals().isTreauseLevel) return;
  const int level = Globals().NowPlayLevel;
  // A map tool level skips the funnel steps but still sends the general level start below.
  if (Globals().mapToolData.empty()) {
    InitialLaunchFunnelManager::SendAppEvent(fmt::format(
        "{}-1. Level : {} Start", InitialLaunchFunnelManager::StepPrefix(level), level));
    // Both must be 1: a player further on who replays level 1 does not send this again.
    if (level == 1 && PlayerLevel() == 1)
      FacebookManager::AppsFlyerRetentionEvent("br_level_start_1");
  }
  FacebookManager::SendAppEventLevelStart(Globals().collectList);
}

Routine GamePlay::showBackGroundAnimation() {
  BackImage->SetScale(kBackdropZoom);
  // Not awaited, so the backdrop settles over two seconds while the rest of the opening goes on.
  TweenScale(*BackImage, 1, kZoomSeconds);
  // A level with further boards opens by moving to the first of them, which replaces the slide and
  // the pop-in.
  if (subLevelCount > 0) {
    CheckBringDownTrigger();
    co_await MoveToFirstSubLevel();
    co_return;
  }

  ShowBoard(false);
  StartSlide();
  // The player may cut the slide short, and must not be left to play on a hidden board.
  const double due = GameTime() + kBoardAppears;
  // Ends at whichever comes first: 2.2 seconds of game time, or an event type other than
  // StartSlide. StartSlide() must therefore have set the type already, or the wait would end at
  // once.
  co_await WaitUntil([due] {
    return GameTime() >= due || !TimelineManager::Instance()->Is(EventType::StartSlide);
  });
  ShowBoard(true);
  CheckBringDownTrigger();
  // Nothing suspends between ShowBoard and this loop, so the pieces shrink before a frame can show
  // them at full size. Cells without a block or tile are skipped.
  for (const DataPos cell : kCellsByRow) {
    if (BlockAt(cell)) PopIn(*BlockAt(cell)->node);
    if (TileAt(cell)) PopIn(*TileAt(cell)->node);
  }
}

void GamePlay::StartSlide() {
  TimelineManager::Instance()->SetEventType(EventType::StartSlide);
  SlideManager::Instance()->ShowSlide_GameStart();
}

int GamePlay::LevelNumber() {
  return Globals().isTreauseLevel ? Globals().NowPlayTreasureLevel : Globals().NowPlayLevel;
}

int GamePlay::PlayerLevel() {
  const UserInfo_Jons* player = NetworkManager::userInfo();
  return player ? player->game_level : 0;
}

std::string_view GamePlay::LevelMusic() {
  if (Globals().isTreauseLevel) return SoundCommon::INGAME_BGM_TREASURE;
  return Instance()->ingameBGMIdx != 0 ? SoundCommon::INGAME_BGM_2 : SoundCommon::INGAME_BGM;
}

const char* GamePlay::LevelType() {
  // Treasure is tested first, so it wins if the challenge flag is set as well.
  return Globals().isTreauseLevel ? "Treasure" : Globals().isChallenge ? "Challenge" : "Normal";
}

// Call only after login, because the player's record is read directly.
EventParams GamePlay::ShoppingFacts(const char* fromWhere) {
  const GameGlobalData& globals = Globals();
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  EventParams facts{{"FROM_WHERE", fromWhere},
                    {"PLAYER_LEVEL", player.game_level},
                    {"LEVEL", globals.NowPlayLevel},
                    {"CURRENT_COINS", player.coin},
                    {"CURRENT_LIVES", player.life}};
  // Present only for treasure levels; LEVEL still carries the map level's number then.
  if (globals.isTreauseLevel) facts.Set("TREASURE_LEVEL", globals.NowPlayTreasureLevel);
  facts.Add({{"LEVEL_TYPE", LevelType()}});
  return facts;
}

bool GamePlay::IsLevelDecided() {
  const int state = Globals().INGAME_STATE;
  return state == GameGlobalData::FINALE || state == GameGlobalData::GAME_FAIL;
}

void GamePlay::CheckSale() {
  // The login test comes first, so the sale record is not read without a user.
  Show(SaleTimeObj, NetworkManager::userInfo() && NetworkManager::coinSaleInfo().remain_time > 0);
}

void GamePlay::RemainSaleTimeCal(int time) {
  SaleTimeText->text = GameUtils::SecToHoursOrDays(time);
}

void GamePlay::ReStart() { LoadScene("GamePlay"); }

void GamePlay::Quit() { InGameLoadingPopup::Instance()->ShowPopup(false, false, false); }
