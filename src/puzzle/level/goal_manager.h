// What the level asks for and how much of it is left. Everything that leaves the board is reported
// here once. The counts that decide the level go down at once; the panel follows when the
// collected thing has flown to it.
#pragma once

#include <array>
#include <optional>
#include <vector>

#include "core/board/hexa_object_define.h"
#include "core/board/level_parts.h"
#include "core/singleton.h"
#include "engine/easing.h"

class GoalSlot;
class HexaObject;
class Text;
class TileObject;
class Widget;

class GoalManager final : public Singleton<GoalManager> {
 public:
  using Goals = std::vector<CollectObject>;

  static constexpr std::size_t kMostGoals = 4;

  // ---- Counting (goal_manager.cpp) ----

  // Writes the counts of the goals that depend on the board back into `goals`.
  void Init(Goals& goals);
  // `type` is a toy's type or a yarn ball's place.
  void CollectCheck(BlockType blockType, ColorType colColor, ObstacleType obstacleType,
                    Ref<HexaObject> block, Ref<TileObject> tile, int type);
  void SplashTileCountCheck();
  // Meets the first goal outright.
  void CheckPogoMode();
  // Every goal is met, and outside the treasure hunt the score has earned a star.
  bool isMissionSuccess();

  // Only levels of pieces or of sand count as having anything left.
  int GetLeftObjectCount(int gameMode) const;
  static int GetRequiredObjectCount(const Goals& goals);
  // In percent.
  float GetProgressRatioFloat(int gameMode, const Goals& goals) const;
  int GetProgressRatioPercentile(int gameMode, const Goals& goals) const;
  // The same for every kind of level, with the percentage cut to two decimals.
  int GetLeftObjectCount_net() const;
  int GetRequiredObjectCount_net() const { return GetRequiredObjectCount(collectList); }
  float GetProgressRatioFloat_net() const;
  // Nothing before Init.
  std::optional<Goals> TryToGetCollectList() const;

  // On a level of sand, a paper plane takes off from the cell. It counts for nothing.
  static void CheckSandTile_Collect(const TileObject& tile);
  static int GetSandTileCount();
  static int GetWhitePaperTile() { return GetSandTileCount(); }
  static int GetColorPaperTile() { return 0; }

  Goals collectList;
  std::array<int, kMostGoals> colCount{};
  bool hasJackCollect = false;
  bool hasYarnCollect = false;
  bool hasBubbleCollect = false;
  int bubbleCollectCount = 0;
  int bringDownCount = 0;
  int whitePaperCount = 0;
  int colorPaperCount = 0;

  // ---- The panel (goal_panel.cpp) ----

  Widget BuildPanel(float width);
  // The panel has counted every goal down, which is later than `colCount` says so.
  bool AreLabelsEmpty() const;
  // Nothing is on its way to it.
  bool IsUpToDate() const;
  // For the obstacles that fly to the panel by themselves, when they arrive.
  void ChangeGoalTextForJack() { CountArrival(jackIndex); }
  void ChangeGoalTextForPockeBall() { CountArrival(pocketBallIndex); }
  void ChangeGoalTextForTopSpin() { CountArrival(topSpinIndex); }
  // Brings the panel level with `colCount`.
  void ChangeGoalText();
  void SetScoreModeText(int score);

  // The vertical motion of what flies to the panel: a dip, then the climb.
  Curve anim1{{0, 0}, {0.3f, -0.1f}, {1, 1}};

 private:
  void CheckCollectJack(const Goals& goals);
  void GetCollectCount(std::size_t slot, const ObjectType& removed, const Ref<HexaObject>& block,
                       const Ref<TileObject>& tile, int type);

  void FillPanel();
  void CountArrival(int slot);

  std::vector<Ref<GoalSlot>> slots;
  Ref<Node> slotRow;
  Ref<Node> ScoreObj;
  Ref<Text> UserScoreText;
  float panelWidth = 0;
  int jackIndex = -1;
  int pocketBallIndex = -1;
  int topSpinIndex = -1;
  int scoringUnsatifiedCount = 0;
  bool hasGoalList = false;
};
