// The referee of a level. It builds the board from its record and, whenever the board comes to
// rest, decides what happens next: another turn, a shuffle, the next board, the finale or the end.
// Every load of the play scene makes a new one, so its counters are those of one play.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/board/level_parts.h"
#include "core/board/tile_object_define.h"
#include "core/singleton.h"
#include "engine/clock.h"
#include "engine/easing.h"
#include "engine/pool.h"
#include "net/network_types.h"
#include "puzzle/board/hexa_object_attribute.h"
#include "puzzle/level/booster_type.h"

class Animator;
class FxOneTryBooster;
class HexaObject;
class LevelClearText;
class SewnButton;
class Text;
class TileObject;
enum class ResultReason;

class GameManager final : public Singleton<GameManager> {
 public:
  using BoosterType = ::BoosterType;
  using Pieces = std::vector<Ref<HexaObject>>;

  static constexpr int kMaxSubLevels = 8;
  // Between the boards of a level, which stand in a row. In world units.
  static constexpr float kBoardSpacing = 10;

  // ---- The scene (game_manager.cpp) ----

  // The pieces of the board in play that pass the test, row by row.
  static Pieces PiecesWhere(bool (*test)(const HexaObjectAttribute&));

  Ref<Node> BlocksObject;  // The first board's pieces...
  Ref<Node> TilesObject;   // ...and its cells.
  std::vector<Ref<Node>> SubBlocks;
  std::vector<Ref<Node>> SubTiles;
  // Parents for effects. They are scaled with the board, so a cell's place is a local position.
  Ref<Node> EffectObject1;
  Ref<Node> EffectObject2;
  Ref<Node> specialBlockPool;
  Ref<Node> popUpBlocker;
  Ref<Node> CoinUI;
  Ref<Node> LifeUI;
  Ref<Node> HonorUI;
  Curve anim{{0, 0}, {0.2f, 0.08f}, {0.7f, 0.9f}, {1, 1}};

  // ---- The turn (turn_cycle.cpp) ----

  // Ends the turn if the board is at rest. Harmless at any other moment.
  void initGames();
  // Whether some cell is empty.
  bool isDropBlock() const;
  void SetBringDownCount();
  // The turn does not end while a special piece's effect runs.
  void AddDeletedSpecialBock() { ++specialBlockCount; }
  void RemoveDeletedSpecialBlock();
  // Around an obstacle's action between turns. The last one to end lets the turn go on.
  void HoldTurn();
  void ReleaseTurn(bool settlesAgain = true);
  // No more steps follow on this board: the player goes on at once, and start boosters may land.
  void EndLesson();

  int specialBlockCount = 0;
  int ComboCount = 0;
  int bringdownObjectCount = 0;
  bool isFirstCheck = false;
  // The last levels that give early hints.
  int fastHintLevel = 30;
  int allFastHintLevel = 10;
  int specialFastHintLevel = 30;

  // ---- Setting a board up (level_setup.cpp) ----

  void GameStart(const std::vector<BlockDataObject>& resultBlockDataList,
                 const std::vector<TileDataObject>& resultTileDataList,
                 const std::string& dropRateData);
  // An empty text keeps what is queued.
  void QueueExtraPieces(const std::string& blockDataAdd);
  void SettingMode();
  void SettingDropRate(const std::string& dropRateData);
  void SettingDoNotMatch();
  void SetBringDownMode();
  void SettingFinaleDropMode();
  void AddDropColoList();
  void SetNextMapInit();
  void SetScale(bool isScale);

  // All by column.
  std::vector<std::vector<DropRateObject>> dropPointList;
  std::vector<std::vector<DropObjectType>> GetRandomBlockList;  // The refill's bags.
  std::array<std::vector<DropObjectType>, 9> dropAddList;       // Queued ahead of the bags.
  std::array<bool, 9> isBringLineDown{};
  int givenMoveCount = 0;

  // ---- Hidden toys (hidden_toys.cpp) ----

  void SettingMiddleLayer(std::string_view middleStr);
  // Frees the toys that have no sand left on them.
  void CheckMiddleTile();

  std::vector<MiddleObject> middleObjects;         // Still hidden.
  std::vector<Ref<TileObject>> midddleLayerDatas;  // Every cell over a toy.
  std::vector<Ref<TileObject>> middleTile;         // The cells that carry one.

  // ---- Further boards (sub_levels.cpp) ----

  Routine MoveLevel(int idx);
  // Brings that board to the middle of the screen; 0 is the first.
  void SlideToBoard(int board, float seconds, const Curve& ease = {});

  int showedSubLevelCount = 0;

  // ---- Start boosters (start_boosters.cpp) ----

  void OnReadyToStartComplet();
  void CheckingBoostItems();
  bool IsBoosterQueued() const;
  BoosterType GetTopBoosteType() const;

  std::array<int, kBoosterTypeCount> waitingBoosters{};
  bool nowSpawning = false;

  // ---- Aiming an item (item_aiming.cpp) ----

  void SetItemUse(bool isActive, int type);

  // Uses in this play: punch gun, sand shovel, cross dart, net gun, scissors.
  std::array<int, 5> itemCnt{};
  int addMoveCnt = 0;

  // ---- The coin and life counters (top_bar_buttons.cpp) ----

  void OnPressCoinButton();
  void OnPressLifeButton();
  void ShowCoinUI(bool bShow, bool overBlocker);

  // ---- Winning (finale.cpp) ----

  bool CheckIsText() const;
  void ShowFinale();
  void ShowFinaleReal();
  // The bare plain pieces, row by row.
  Pieces GetSortedNormal() const;
  int GetSplashRemainCount() const;
  int GetTileCount() const;
  int GetSpecialCount() const;

  bool isShowSuceesSlide = false;
  DateTime finaleTime;

  // ---- The end of a level (level_end.cpp) ----

  // Reports this play, as a treasure level or as a level of the map. For developers,
  // `isQuestTest` names a quest, from 1, to report as complete.
  void SendResult(ResultReason reason, int moves, int isQuestTest = 0);
  // Reports the level as lost, once, and keeps whatever still moves from ending it another way.
  void GiveUp(bool isLeaving);
  static void ReportOutOfMoves(const char* event);
  void CheckSkipClear();
  void ReTryTBoxResult();
  void GameSuccessClose();
  // The server may hurry a new player through the first levels, up to the one that the option
  // names.
  static bool IsShortcutOn(std::string_view option);
  // Makes the next level the newest and the chosen one, for a player who is spared the map.
  static void LevelUp();
  // Of a treasure level or of a level of the map.
  static void OpenClearDialog();
  static void OpenFailDialog();
  Routine ShowClearPopup();
  Routine ShowContinuePopup();
  Routine ShowNoMoreMatch();

  bool isOffTreasure = false;

  // ---- What obstacles do between turns (puzzle/obstacles/turn_end_actions.cpp) ----

  // Fires the fish and the potions that are ready. If it answers true, they will settle the turn.
  bool CheckBubbleFish();
  void ChangeBubble(int idx, Ref<HexaObject> startBlock);
  static Pieces GetChanageBubbleAbleBlocks();
  static int GetBubbleCount();
  void SleepBubbleFishBlock();
  void CheckBubbleFishSleep();
  // Claims a piece for a potion of that colour to pour on.
  static Ref<HexaObject> GetChangeAbleBlock(ColorType color);
  void CheckBunnyMove();
  Ref<HexaObject> FindBunnyRoute(Ref<HexaObject> block) const;
  void ParseBunnyMoveAblity();
  // Wakes the pocket balls of the next number.
  void SetPoketIndex();
  // Breaks every button that is sewn to this one.
  void CheckButton(const SewnButton& buttonBlock);
  // The turn stays open until then.
  Routine StartDropDelay(float delay);
  void ShowJackIdle();
  void resetJackIdle();
  void StartObstacleIdles();
  void WiggleJacks();
  // Some jack is on its way out of its box.
  bool IsJackSpringing() const;

  Pieces PocketList;
  Pieces JackBlockList;
  Pieces BunnyObjects;
  Pieces BubbleFishObject;
  Pieces MagicPotionObject;
  int poketIndex = 0;
  int pendingPops = 0;
  int makeBubbleCount = 0;  // Promised by the fish that were hit in this turn.
  bool needToBubbleFishSleep = false;
  int bunnyOneMoveProba = 50;  // Percent of hops that go to the next cell, if he could go further.
  // One entry for each action that the end of the turn is waiting for.
  std::vector<int> checkAfterDropList;
  bool isNeedDropCheck = false;

  // ---- The pogo stick's path (puzzle/obstacles/pogo.cpp) and Dulcie's tray (mission_tray.cpp)
  // ----

  void ShowPogoLoad();
  // For mission 1, 2 or 3.
  void ShowDulcieTray(int idx);

  std::vector<Ref<TileObject>> PogoTileList;
  Ref<TileObject> PogoEndTile;

  // ---- Quests (features/quests/quest_counting.cpp) ----

  // How far this play has come with that goal.
  static int CheckCountQuest(int idx);
  void CheckQuest();

  // What this play adds to each of the player's quests.
  std::array<int, 3> quest_cnt{};
  // Which quests those were, since an answer of the server may change the list.
  std::array<std::string, 3> countedQuestIDs;

 private:
  void OnCreate() override;
  void BuildBoardHolders();
  void ReadHintOptions();

  void OnGameEvent();
  void OnReadyInput();
  static void ReportGoalRateNearTheEnd(int result);
  void AdvanceTutorial();
  void SuggestItems();
  bool StartOpeningDrop();
  bool AwaitGoalsForLesson();
  bool AwaitPointsOfJacks();
  void StartFirstTurn();
  void OnGoalsMet();
  void OnOutOfMoves();
  void StartNextTurn();

  void ForgetBoardColors();
  void SetMiddleDatas(const MiddleObject& toy);
  void SetUpSubLevel(int idx);
  void ShowHiddenToys(bool isShown);

  int& Waiting(BoosterType type) { return waitingBoosters.at(static_cast<int>(type)); }
  void InitBooster();
  void InitStartItems();
  void AddBoosterUfo();
  void AddBooster(BoosterType type, std::string_view spentAs);
  void InitOneClearBooster();
  void InitAdBooster();
  void GiveMoves(BoosterType type, int movesEach);
  Routine DoSpawn();
  void LandBooster(BoosterType type, const Spawned<HexaObject>& target);
  Routine SendAgain();

  Routine SuccessProcessRoutine();
  void SuccessProcess();
  Routine ShowLevelClearText();
  Routine FinaleRoutine();
  void ShootRocketAt(Ref<HexaObject> target, float delayShot);
  bool isGetSpecialBlock();

  void OnQuit() override;
  LevelResult ResultOf(ResultReason reason, int moves) const;
  void OnGameSuccessEnd();
  void CountCrystalTrophy();
  void CountGoldTrophy();
  void FinishWithoutFinale();
  void ClearSkipFinaleLevels();

  Routine ShowLoadEffect();
  Routine ShowDulcieTrayFX(int idx);

  float buttonDelayTime = 0;
  // How long the player has been idle, and whether a jack may still peep out about it.
  float HINT_TIME = 0;
  bool isShow = true;
  Ref<Node> DulcieTray;
  Ref<Text> DulcieTrayText;
  bool isShowFunMinssion = false;
  Ref<LevelClearText> levelClearObject;
  Ref<Node> clearBlocker;
  Ref<Animator> animatorCannon;
  Ref<Node> cannonPivot;
  Ref<Node> fxPivot;
  Ref<FxOneTryBooster> fx;
  bool isShowPunchAni = false;
  bool isGivenUp = false;
  // From the moment the goals are met until that step of the celebration has run its course.
  bool isSuccessPending = false;
  // The goals of the last board are met, but the win has yet to be reported.
  bool isWinUnreported = false;
  // GameFailEnd was raised, but has not been heard: a later event of its frame may have replaced
  // it.
  bool isFailEndUnheard = false;
};
