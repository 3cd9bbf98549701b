// What all dialogs have in common. Opening puts the dialog on its scene's stack (ui/popup_layer.h),
// fills it and animates it in; closing animates it out and takes it off. While it animates, further
// calls and its own buttons are ignored.
//
// A dialog derives from PopupSingleton, lays itself out in Build and fills itself in InitPopup.
// puzzle/dialogs/quit_popup.cpp is the smallest example.
#pragma once

#include <optional>

#include "engine/callback.h"
#include "engine/component.h"
#include "ui/popup_define.h"
#include "ui/popup_layer.h"
#include "ui/theme.h"

class PopupTween;

class Popup : public Component {
 public:
  // A dialog that needs arguments declares its own ShowPopup, which calls Open.
  void ShowPopup(Action onClose = {});
  virtual void Close() { CloseThen({}); }

  // What the popup queue and the back key do, where that is not ShowPopup() and Close().
  virtual void ShowFromQueue(int /*popupID*/) {}
  virtual void OnBackKey() { Close(); }

  // The open dialog whose id is the displayed one, if there is one.
  static Popup* Displayed();
  // Makes way for another dialog, and comes back when that one has closed.
  virtual void StepAsideFor(int otherPopupID);

  bool IsOpen() const { return Switch && Switch->IsActiveSelf(); }
  bool HasId() const { return popupID != kNoPopupId; }

  // For this opening: these counters stand above the dialog whenever it is the frontmost.
  void Lift(LiftedCounters counters);

  // On while the dialog is open. The dialog's own node stays on, so its routines run on.
  Ref<Node> Switch;
  Ref<Node> Main;
  bool isTween = false;
  // Runs after each close.
  Action OnCloseHandler;

 protected:
  // For a dialog that leaves the displayed id to the one beneath it. On its own it holds the screen
  // too: this is then the displayed id, and the queue waits.
  static constexpr int kNoPopupId = POPUP_DEFINE::POPUP_NONE;

  struct Opening {
    bool animated = true;
    bool blocker = true;  // Without it the dialog itself keeps touches from the scene.
  };

  // Keep holds it up for a dialog or a scene that follows outside the queue.
  enum class Blocker { HideIfQueueEmpty, Hide, Keep };

  struct Closing {
    bool animated = true;
    Blocker blocker = Blocker::HideIfQueueEmpty;
    // The displayed id afterwards. If not given: that of the open dialog beneath, or else 0.
    std::optional<int> displayed;
  };

  struct PanelOptions {
    bool closeButton = true;
    Handler<> onClose;  // Close, unless given.
    float width = 690;
  };

  // Once, when the instance is made. It lays the dialog out and has no other effect.
  virtual void Build() = 0;
  // On every opening, before the animation.
  virtual void InitPopup() {}
  // After the opening animation.
  virtual void OnOpened() {}
  // After any close, before the close's own action and OnCloseHandler.
  virtual void OnClosed() {}

  // Both answer false, and do nothing, while an animation runs. A closed dialog stays closed.
  bool Open();
  bool Open(Opening how);
  bool CloseThen(Action then);
  bool CloseThen(Action then, Closing how);

  // The standard frame: a title ribbon and a close button round content that it grows to fit.
  Widget Panel(Wording title, Hue hue, Widget content);
  Widget Panel(Wording title, Hue hue, Widget content, const PanelOptions& options);
  // In place of Panel, for a dialog with a shape of its own.
  Widget Body(Widget content);
  void SetPanelHue(Hue hue);
  // For a dialog that has opened without the blocker and comes to need it.
  void RaiseBlocker();

  int popupID = kNoPopupId;
  Ref<Text> titleText;
  Ref<PopupTween> popupTween;
  // Whether touches beside the dialog stop at it.
  bool isModal = true;

  void OnCreate() override;

 private:
  friend class PopupLayer;

  void TweenComp();
  void TweenCompClose(const Action& then, const Closing& how);

  bool needsBlocker = false;
  LiftedCounters lifted;
  Ref<Node> shade;
  Ref<Node> guard;
  Ref<Sprite> frame;
  Ref<Sprite> ribbon;
};
