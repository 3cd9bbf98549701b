// The lessons of the early levels, shown one step at each rest of the board. Nothing is
// remembered: a level teaches again whenever it is played, except that an item is taught only on
// the player's newest level.
#pragma once

#include <string_view>
#include <vector>

#include "core/board/data_pos.h"
#include "core/records/tuning_records.h"
#include "core/singleton.h"
#include "engine/pool.h"

class HexaObject;
class TutorialOverlay;

class TutorialManager final : public Singleton<TutorialManager> {
 public:
  // As a board is set up: notes whether it has a lesson.
  static void firstCheckTutorial(int level);
  void firstCheckTutorialSubLevel(int level, int subIdx);
  // Both show the next step, and answer false when there is none.
  bool CheckInGameTutotrial(int level);
  bool CheckInGameTutotrialSubLevel(int level, int subIdx);

  // Ends the step and shows the next one.
  void CLoseNextStep();
  // Ends the step; the next one waits until the board is at rest again.
  void CloseTutorial();
  // No further step is shown in this play.
  void SkipButton();
  // Whether this play teaches the item, or has taught it.
  bool IsTaught(int itemID) const;

  // "3_4^4_4". What is not a cell is left out.
  static std::vector<DataPos> ParseBlockPosition(std::string_view text);

  // The cells that the step lets the player touch.
  std::vector<DataPos> movePos;
  bool isSwapAction = false;
  // The item that was taught last.
  int itemTutorialLevel = 0;
  int itemTutoIndex = 0;
  // While set, a boomerang must strike `bmData`.
  bool isBoomerang = false;
  DataPos bmData;

 private:
  void OnCreate() override;
  bool Continue(std::vector<TutorialInfo_Json> steps);
  bool ShowTutorial(int orderId);
  void ShowPanel(const TutorialInfo_Json& step);
  void TeachItem(const TutorialInfo_Json& step);
  void LiftCells();
  void LowerCells();
  void EndStep();

  Ref<TutorialOverlay> overlay;
  std::vector<TutorialInfo_Json> nowTutorialList;
  TutorialInfo_Json currentTutorial;
  int currentOrderId = 1;
  std::vector<DataPos> coordiPos;
  std::vector<Spawned<HexaObject>> liftedPieces;
  bool isStepShown = false;
  bool isSkip = false;
};
