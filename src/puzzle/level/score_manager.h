// The level's score and the trophy that it has earned so far, with all that shows them: the
// numbers that rise from the board, the counter, and the bar with its three stars.
#pragma once

#include <array>

#include "core/singleton.h"
#include "engine/callback.h"
#include "engine/tween.h"

class HexaObject;
class ProgressBar;
class Text;
class TileObject;
class Widget;

class ScoreManager final : public Singleton<ScoreManager> {
 public:
  // ---- Keeping score (score_manager.cpp) ----

  void Init();
  // The points show at `dest`, or else at `tile`, unless they are `isFake`. Only those that are not
  // `isCollect` grow with the combo. A `tileIndex` from 1 to 6 shifts the number round its cell.
  void AddScore(int score, Ref<HexaObject> dest, bool isCollect, Ref<TileObject> tile,
                bool isFake = false, int tileIndex = 0);
  // Without any show, and also while the finale is being skipped.
  void AddScoreOnly(int score);

  int currentScore = 0;
  // 0 none, 1 bronze, 2 silver, 3 gold.
  int TrophyIndex = 0;

  // ---- The bar (score_bar.cpp) ----

  Widget BuildBar(float width);
  Widget BuildCounter();
  // The opening of a crystal challenge. In any other level nothing happens, not even `OnFinish`.
  void ShowChallengeFX(Action OnFinish);

 private:
  // How full the bar is at the third star.
  static constexpr float kFillAtGold = 0.9f;

  void OnCreate() override;
  void UpdateTrophy();
  Routine ShowScore(int tmpScore, int score);

  static void DefineMedal();
  void ResetBar();
  void FillBar(float fillAtGold);
  void HoldCeremony(int tier);

  int PrevTrophyIndex = 0;
  Ref<Text> scoreText;
  Ref<Node> defaultFrame;
  Ref<Node> crystalFrame;
  Ref<ProgressBar> fillImage;
  Tween filling;
  std::array<Ref<Node>, 3> stars;
  std::array<Ref<Node>, 3> starFx;
};
