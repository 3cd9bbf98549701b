// The slot of one start booster. It shows the player's stock, lock and buff, and a tap chooses the
// booster or puts it back. The choice itself is kept in the game-wide state, so it outlives the
// dialog.
#pragma once

#include "engine/callback.h"
#include "engine/component.h"
#include "ui/theme.h"
#include "ui/widgets/tap_guard.h"

struct StartBooster;

// The tile under a booster's picture, which lights up when it is chosen.
class BoosterTile {
 public:
  static constexpr float kSize = 136;

  Widget Make(Widget picture);
  void Show(Hue hue, bool isChosen) const;

 private:
  Ref<Sprite> imgBG;
  Ref<Node> goSelectFX, goCheckIcon;
};

class UILevelInfoBooster final : public Component, public TapGuard {
 public:
  static Widget Make(const StartBooster& booster);
  explicit UILevelInfoBooster(const StartBooster& booster) : booster(booster) {}

  // For a new opening of the dialog.
  void Reset();
  // Makes the booster free and waits for the player to choose it, after which it stays chosen.
  // False if the player could not tap it.
  bool Teach();
  // Lifts the slot above the tutorial's shade and points at it.
  void SetSpotlight(bool on);
  // Marks it as the booster that suits a hard level.
  void ShowAsBestItem();
  // Where bought boosters fly to, in the world.
  Vec3 ItemMoveToPosition() const { return node->WorldPosition(); }

  const StartBooster& booster;
  // The player may go without it also while its buff runs.
  bool isBuffOptional = false;
  Action onChosen;
  Action onOutOfStock;

 private:
  Widget Marks();
  Widget TalkBubble();
  void OnFrame() override;
  bool IgnoresTaps() const override { return IsLocked() || (IsFreeByBuff() && !isBuffOptional); }
  void OnTap();
  void Settle();
  void Draw();
  // Both the player's stock and the catalogue know it.
  bool IsListed() const;
  bool IsLocked() const;
  bool IsFreeByBuff() const;
  int Stock() const;

  BoosterTile tile;
  Ref<Node> goIcon, goLocked, goRemainCount, goAddItem, goFree, goBuff, goBestItem, rtArrow;
  Ref<Node> goTalkBubble, trTalkBubbleBG;
  Ref<Text> txtRemainCount, lockText, txtBuffTime;
  bool isTaught = false;
};
