// A place to type. A tap gives it the caret; Enter or a tap elsewhere takes it away again. What an
// input method is composing shows behind the text, and a tap elsewhere keeps it.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>

#include "engine/component.h"
#include "engine/event.h"

class Text;

class TextField final : public Component {
 public:
  TextField(Ref<Text> label, Ref<Node> placeholder)
      : label(std::move(label)), placeholder(std::move(placeholder)) {}

  const std::string& GetText() const { return text; }
  void SetText(std::string_view newText);
  void SetTextWithoutNotify(std::string_view newText);

  bool HasFocus() const { return hasFocus; }
  void Focus();
  void Blur();

  std::size_t characterLimit = 0;  // 0 for none.
  bool digitsOnly = false;
  bool interactable = true;

  Event<const std::string&> onValueChanged;
  Event<const std::string&> onEndEdit;  // However the caret left.
  Event<const std::string&> onSubmit;   // By Enter, after onEndEdit.

 private:
  void OnCreate() override;
  void OnDisable() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void DropCaret();
  void ReadKeys();
  void Underline(float from, float to) const;
  void ScrollLine() const;
  void ShowText();

  Ref<Text> label;
  Ref<Node> placeholder;
  Ref<Node> caret;
  Ref<Node> underline;
  std::string text;
  std::string composed;
  bool hasFocus = false;
};
