// Where a scene's dialogs live: the popup root, and behind it the blocker, which dims the scene and
// keeps touches from it. Every scene gets one on first use.
#pragma once

#include "core/singleton.h"

class PopupLayer final : public Singleton<PopupLayer> {
 public:
  static void ShowBlocker(bool show);
  static bool IsBlockerShown();

  // A screen-sized sheet that fades in whenever it is switched on and swallows touches.
  static Node& AddShade(Node& parent);

  Ref<Node> blocker;
  Ref<Node> popupRoot;

 private:
  void OnCreate() override;
};
