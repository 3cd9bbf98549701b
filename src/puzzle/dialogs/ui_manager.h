// The bar under the board: the four items with their counts and locks, the pause button, and the
// button that skips the finale. Its buttons answer only while the board waits for the player.
#pragma once

#include <array>

#include "core/singleton.h"

class Animator;
class PushButton;
class Text;
class Widget;

class UIManager final : public Singleton<UIManager> {
 public:
  // ---- The items (item_bar.cpp). `idx` is an item's id. ----

  void BotUIInit();
  void UseItem(int idx);
  // Makes the item wiggle that would help most with this level.
  void ShowPunchGunAnimation();
  void StopPunchGunAnimation();

  // Marks the item that a tutorial teaches as free.
  void InitFreeCheck();
  // Brings an item's button in front of a tutorial's dimmer, and puts all of them back.
  void SetDepth(int idx);
  void InitDepth();
  // Empty for an item that has none.
  Ref<Node> ButtonOf(int idx);

  bool isShowAni = false;

  // ---- The rest of the bar (ui_manager.cpp) ----

  void InitPositions();
  void PauseButton();
  void ClickObstacleTutorialButton();

  // Does nothing while the button is shown.
  void ShowSkipButton();
  void HideSkipButton();
  void ClickSkipButton();
  static void CalculateSkipScore();

  bool isSkip = false;
  // Carries the help from its dialog to its button.
  Ref<Node> TutoButtonAin;

 private:
  struct ItemSlot {
    Widget Build();
    void ShowCount(int count) const;
    void Lock(int level, int owned) const;

    int itemID = 0;
    Ref<PushButton> button;
    Ref<Animator> highlight;
    Ref<Node> picture;
    Ref<Node> countBadge;
    Ref<Text> countText;
    Ref<Node> buyMark;
    Ref<Node> freeMark;
    Ref<Node> lock;
    Ref<Text> unlockText;
  };

  void OnCreate() override;
  static bool IsBetweenTurns();
  void BuildHelpButton();

  Widget BuildItems();
  ItemSlot* SlotOf(int itemID);

  std::array<ItemSlot, 4> slots;
  Ref<Node> BotUIRect;
  Ref<Node> SkipObject;
};
