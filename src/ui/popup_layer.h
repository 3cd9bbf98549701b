// Where a scene's dialogs live, and the one owner of those that are open. Three things follow from
// its stack: the blocker, which dims the scene and keeps touches from it; the displayed id; and
// which counters of the top bar stand above the dialogs. Every scene gets one on first use.
#pragma once

#include <vector>

#include "core/singleton.h"
#include "engine/event.h"

class Popup;

// The counters that a dialog lifts above itself.
struct LiftedCounters {
  bool coins = false;
  bool lives = false;
  bool medals = false;
};

class PopupLayer final : public Singleton<PopupLayer> {
 public:
  // Holds the blocker up until a dialog takes it over, or lets go of it. It stays for as long as an
  // open dialog or a request needs it.
  static void ShowBlocker(bool show);
  static void BlockForRequest(bool isWaiting);
  static bool IsBlockerShown();

  // The open dialogs, the frontmost last.
  static const std::vector<Ref<Popup>>& OpenDialogs() { return Instance()->stack; }

  // A screen-sized sheet that fades in whenever it is switched on and swallows touches.
  static Node& AddShade(Node& parent);
  // For one that is about to be switched off.
  static void FadeOut(Node& shade);
  // For one that was this dark and is switched off at once. The layer's own takes its place, stays
  // under a dialog that opens now, and otherwise fades out.
  static void TakeOverShade(float alpha);
  // Whether the layer's own is up, or still fading out.
  static bool IsDim();

  // What the frontmost dialog lifts, whenever that may have changed.
  Event<LiftedCounters> OnLiftChange;

  Ref<Node> blocker;
  Ref<Node> popupRoot;

 private:
  friend class Popup;

  void OnCreate() override;
  void OnLateFrame() override;

  void Push(Popup& dialog);
  void Remove(const Popup& dialog);
  int FrontId() const;
  void SettleBlocker();
  void SettleCounters() const;

  // Dims the scene behind the dialogs. It fades both ways, so that the moment between two of them
  // is no flash of light.
  Ref<Node> shade;
  bool isDimmed = false;
  bool wasDimmed = false;
  std::vector<Ref<Popup>> stack;
  bool isHeld = false;
  bool isRequestWaiting = false;
  // The blocker stays up between a dialog and the next one of the queue.
  bool isKeptForQueue = false;
};
