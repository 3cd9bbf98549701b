// The player's lives, coins and league standing, at the top of the play scene. They are hidden
// during play; the dialogs that spend or earn them switch them on, and they keep themselves
// current.
#pragma once

#include "engine/component.h"

class Text;
struct UserInfo_Jons;

class PlayCounters final : public Component {
 public:
  Ref<Node> lives;
  Ref<Node> coins;
  Ref<Node> league;
  Ref<Node> heartIcon;
  Ref<Node> coinIcon;
  Ref<Node> medalIcon;
  Ref<Node> heartGlow;
  Ref<Node> coinGlow;

 private:
  void OnCreate() override;
  void OnFrame() override;
  void FadeGoalBar();
  void RefreshLives();
  void RefreshLeague(const UserInfo_Jons& player);
  void ShowQuestText();

  Ref<Text> CoinText;
  Ref<Text> LifeText;
  Ref<Text> LifeTimeText;
  Ref<Node> infiniteLifeObj;
  Ref<Text> LeagueNumText;
  Ref<Text> LeagueTimeText;
  Ref<Text> questText;  // Only in development.
  int remainTime = 0;
};
