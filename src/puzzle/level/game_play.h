// The play scene itself. It resets what the last play left behind, puts the chosen level on the
// board and plays the opening, after which GameManager runs the turns.
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "core/board/level_parts.h"
#include "core/singleton.h"
#include "engine/tween.h"

class EventParams;
class BoardShaker;
class Scene;
class Text;
struct GameInfo_Json;
struct SubGameInfo_Json;

void BuildGamePlayScene(Scene& scene);

class GamePlay final : public Singleton<GamePlay> {
 public:
  // ---- The scene (game_play.cpp) ----

  static void InitQuestCount();
  // The number of the treasure level or of the map level that is being played.
  static int LevelNumber();
  // The highest level that the player has reached; 0 before login.
  static int PlayerLevel();
  static std::string_view LevelMusic();
  // As analytics name it.
  static const char* LevelType();
  // What a shop reports about the level from which it was opened.
  static EventParams ShoppingFacts(const char* fromWhere);
  // Won or lost, so that there is nothing left to give up.
  static bool IsLevelDecided();
  void CheckSale();
  void RemainSaleTimeCal(int time);
  void ReStart();
  void Quit();

  Ref<BoardShaker> boardShaker;
  // Empty strips along the top and the bottom of the screen, for the HUD to fill.
  Ref<Node> GameUITop;
  Ref<Node> GameUIBot;
  // The part of GameUITop that shakes.
  Ref<Node> TopUIObject;
  // The HUD makes these.
  Ref<Node> OptionButton;
  Ref<Node> ObstacleTutorialButtonObject;
  Ref<Node> SaleTimeObj;
  Ref<Text> SaleTimeText;
  Ref<Node> devObject;
  // Where earned goods fly to.
  Ref<Node> CoinPos;
  Ref<Node> HeartPos;
  Ref<Node> MedalPos;

  int ingameBGMIdx = 0;
  // The give-up warning has offered its three moves for a video.
  bool isShow3AdB = false;

  // ---- The level (level_loading.cpp, sub_levels.cpp) ----

  // Whether the records of the chosen level are sound. May be asked in any scene.
  static bool CanBuildLevel();
  void StringToGenerateData(std::string_view datas);
  void CheckBoradSize(const std::vector<TileDataObject>& tiles);
  void CheckBringDownTrigger();
  // The record of a further board, counted from 0.
  const SubGameInfo_Json& SubLevel(int idx) const;

  std::array<GenerateObject, 9> genObjectList{};
  int bringDownMaxCount = 0;
  int subLevelCount = 0;

  // ---- Help with shields (obstacle_help.cpp) ----

  bool HasShieldObstacleNowMap() const;
  void CheckObstacleTutorialButton();

  // ---- The top bar (top_bar_effects.cpp) ----

  void HeartAlphaInEffect(float toAlpha) { AlphaInEffect(heartGlow, toAlpha); }
  void CoinAlphaInEffect(float toAlpha) { AlphaInEffect(coinGlow, toAlpha); }
  void HeartAlphaOutEffect() { AlphaOutEffect(heartGlow); }
  void CoinAlphaOutEffect() { AlphaOutEffect(coinGlow); }
  void ShakeTopUI();

  GamePlay();
  ~GamePlay() override;

 private:
  // Lights a counter up while goods land on it.
  struct Glow {
    Ref<Node> image;
    bool isShown = false;
    Subscription fadeOut;
  };

  void OnCreate() override;
  void OnStart() override;
  void SetIngameBackGroundImage();
  void ResetPlayState();
  void LeaveUnstarted();
  void CountPlay();
  void ReportLevelStart();
  void StartSlide();
  Routine showBackGroundAnimation();

  bool LoadLevel();
  void LoadMapDataToShow(const GameInfo_Json& level);
  void CheckForSubLevel();
  Routine MoveToFirstSubLevel();

  void CheckShowObstacleTutorialPlayPopup();

  void AlphaInEffect(Glow& glow, float toAlpha);
  void AlphaOutEffect(Glow& glow);

  Ref<Node> BackImage;
  std::vector<SubGameInfo_Json> subLevels;
  Glow heartGlow;
  Glow coinGlow;
  Tween tweenTopUI;
};
