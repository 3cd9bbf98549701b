// What makes the lobby's button a piggy bank: its coins against its capacity, a glow when it is
// full, and the coins of a clear dropping in or bouncing off.
#pragma once

#include "engine/component.h"

class FeatureButton;
class Particles;
class Text;

class UIPiggyBank final : public Component {
 public:
  void SetPiggyCoin(int current, int max);
  // Coins fly in from that place, and the count rises with them from `before` to `after`.
  void ShowCoinsArriving(const Node& from, int before, int after, int max);
  bool IsShowingCoins() const { return showingPiggyCoinEarn; }

 private:
  void OnCreate() override;
  void TakeCoin(int shown, int max);
  void RejectCoins();

  Ref<FeatureButton> button;
  Ref<Text> txtPiggyCoin;
  Ref<Node> goFullFX;
  Ref<Particles> rebound;
  bool showingPiggyCoinEarn = false;
};
