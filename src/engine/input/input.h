// The player's finger and keys. The window and the tests feed it alike; what they feed takes effect
// at the start of the next frame, first on the `Touchable` under the finger and then for whoever
// polls. A press, the moves after it and the release each get a frame of their own, so that even
// the quickest swipe is seen whole. Positions are in interface units from the screen's centre.
#pragma once

#include <bitset>
#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.h"
#include "engine/object.h"

class Touchable;

// clang-format off
enum class Key {
  A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
  Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
  F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
  Escape, Enter, Space, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End,
  Count
};
// clang-format on

class Input : public Object {
 public:
  static Input& Get();
  Input();

  // This frame.
  bool TouchBegan() const { return began; }
  bool TouchHeld() const { return held; }  // From the frame it began, not the one it ended.
  bool TouchEnded() const { return ended; }
  bool TouchCancelled() const { return ended && cancelled; }
  Vec2 TouchPosition() const { return finger; }
  bool KeyPressed(Key key) const { return keys[static_cast<std::size_t>(key)]; }
  bool BackPressed() const { return KeyPressed(Key::Escape); }
  float Wheel() const { return wheelTurn; }  // Notches; positive is away from the player.
  const std::string& TypedText() const { return typed; }
  // What an input method is still composing, to be shown behind the typed text. Until it is typed,
  // all keys belong to the input method.
  const std::string& ComposedText() const { return composed; }
  // What the current or last touch came down on; empty if it was the bare scene.
  Ref<Touchable> Touched() const { return touched; }

  // Hides this frame's press from whoever polls later.
  void Swallow(Key key) { keys.reset(static_cast<std::size_t>(key)); }

  // The frontmost enabled touchable at a point.
  static Ref<Touchable> HitTest(Vec2 position);

  // Feeding.
  void PressTouch(Vec2 position);
  void MoveTouch(Vec2 position);
  void ReleaseTouch(Vec2 position);
  void CancelTouch();  // Ends the touch without a click.
  void TurnWheel(Vec2 position, float notches);
  void PressKey(Key key);
  void TypeText(std::string_view text);
  void ComposeText(std::string_view text);  // In place of what was being composed.
  bool HasPendingInput() const { return !pending.empty(); }

  // A text field sets this while it has the caret, which brings up the system's input method.
  bool wantsText = false;
  // Where that field is, so that the input method's list of candidates stays clear of it.
  Rect fieldPlace;

 private:
  struct Happening {
    enum class Kind { Press, Move, Release, Cancel, Wheel, Key, Text, Composition } kind;
    Vec2 position{};
    float notches = 0;
    Key key = Key::Count;
    std::string text{};
  };

  void BeginFrame();
  bool MustWaitForNextFrame(const Happening& next) const;
  void Apply(const Happening& happening);
  void Press(Vec2 position);
  void Move(Vec2 position);
  void BeginDrag();
  void Release(bool mayClick);
  void Scroll(Vec2 position, float notches);

  std::vector<Happening> pending;
  bool began = false;
  bool held = false;
  bool moved = false;
  bool ended = false;
  bool cancelled = false;
  Vec2 finger;
  Vec2 pressedAt;
  float wheelTurn = 0;
  std::bitset<static_cast<std::size_t>(Key::Count)> keys;
  std::string typed;
  std::string composed;
  Ref<Touchable> touched;
  Ref<Touchable> pressed;
  Ref<Touchable> dragged;
};
