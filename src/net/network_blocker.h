// What the player sees while the game waits for its server: touches stop at once, and a spinner
// fades in if the wait is long enough to notice. Each scene gets its own on first use. It is up for
// as long as a ServerWait of its scene is open.
#pragma once

#include "core/singleton.h"

class NetworkBlocker final : public Singleton<NetworkBlocker> {
 public:
  // Without `isFull` only the spinner shows, and the dialogs' blocker does the blocking.
  void Show(bool isFull);
  void Hide();

 private:
  friend class ServerWait;

  void OnCreate() override;
  void OnFrame() override;
  void OnDestroy() override;
  void Count(bool isFull, int change);

  Ref<Node> LoadingBlocker;
  Ref<Node> LoadingTextAni;
  double shownAt = 0;
  int fullWaits = 0;
  int otherWaits = 0;
  bool isSceneEnding = false;
};
