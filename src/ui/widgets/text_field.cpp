/*
 * Edits a line of text at its end only, taking keys from Input each frame while it has the focus.
 * Every change of the text passes through SetTextWithoutNotify, which filters and cuts it, and
 * ShowText, which puts it in the label with the composed part behind it. OnFrame reads the keys
 * and may end the editing; OnLateFrame then places the caret and the underline by what the label
 * holds.
 */
#include "ui/widgets/text_field.h"

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/draw/sprite.h"
#include "engine/draw/text.h"
#include "engine/input/input.h"
#include "engine/input/touchable.h"
#include "engine/node.h"
#include "engine/run.h"
#include "engine/strings.h"

namespace {

constexpr float kCaretWidth = 3;
constexpr float kUnderlineHeight = 2;
constexpr double kBlinkSeconds = 1;

}  // namespace

void TextField::OnCreate() {
  node->GetOrAdd<Touchable>().onClick = {this, &TextField::Focus};
  caret = label->node->AddChild("Caret");
  caret->Add<Sprite>(label->style.color);
  underline = label->node->AddChild("Underline");
  underline->Add<Sprite>(label->style.color);
  for (const auto& mark : {caret, underline}) {
    mark->anchor = Anchor::kLeft;
    mark->SetActive(false);
  }
}

void TextField::SetText(std::string_view newText) {
  const std::string before = text;
  SetTextWithoutNotify(newText);
  // Compared after the filter, so a refused character is no change. The listener gets a copy,
  // which stays as it is even if it sets the text again.
  if (text != before) onValueChanged(std::string(text));
}

void TextField::SetTextWithoutNotify(std::string_view newText) {
  std::string kept(newText);
  // Unsigned, because the bytes of letters beyond ASCII would be negative in a signed char and
  // fall to the test for control characters.
  std::erase_if(kept, [this](unsigned char c) {
    return digitsOnly ? c < '0' || c > '9' : c < ' ' || c == 0x7f;
  });
  // The limit comes after the filter: with digitsOnly and a limit of 2, "1a2b3" becomes "12".
  text = characterLimit > 0 ? FirstCharacters(kept, characterLimit) : kept;
  ShowText();
}

void TextField::Focus() {
  if (!interactable || hasFocus) return;
  hasFocus = true;
  Input::Get().wantsText = true;
  ShowText();
}

void TextField::Blur() {
  if (!hasFocus) return;
  // Emptied before SetText runs, or ShowText would show the composed part twice. It must also come
  // before DropCaret, which throws that part away.
  if (!composed.empty()) SetText(text + std::exchange(composed, {}));
  DropCaret();
  onEndEdit(std::string(text));
}

void TextField::OnDisable() {
  if (hasFocus && !IsShuttingDown()) DropCaret();
}

void TextField::DropCaret() {
  hasFocus = false;
  composed.clear();
  Input::Get().wantsText = false;
  ShowText();
}

void TextField::OnFrame() {
  if (!hasFocus) return;
  // Keys come first, so that what was typed in the frame of a tap elsewhere is still kept.
  ReadKeys();
  const Input& input = Input::Get();
  if (input.TouchBegan() && input.Touched() != node->Get<Touchable>()) Blur();
}

void TextField::ReadKeys() {
  const Input& input = Input::Get();
  if (!input.TypedText().empty()) SetText(text + input.TypedText());
  if (composed != input.ComposedText()) {
    composed = input.ComposedText();
    ShowText();
  }
  if (input.KeyPressed(Key::Backspace) && !text.empty()) {
    SetText(FirstCharacters(text, CharacterCount(text) - 1));
  }
  // Last, so that Enter submits what was typed in the same frame. Blur adds the composed part
  // before onSubmit gets the text.
  if (input.KeyPressed(Key::Enter)) {
    Blur();
    onSubmit(std::string(text));
  }
}

// Wrapped text does not tell where its last line ends, so there the caret is a letter.
void TextField::OnLateFrame() {
  // Lit for the first half of each second: at 12.3 it shows, at 12.7 it does not.
  const bool lit = hasFocus && std::fmod(RealTime(), kBlinkSeconds) < kBlinkSeconds / 2;
  caret->SetActive(lit && !label->style.wrap);
  underline->SetActive(!composed.empty() && !label->style.wrap);
  if (!label->style.wrap) ScrollLine();
  if (!hasFocus) return;
  Input::Get().fieldPlace = node->ScreenRect();
  if (label->style.wrap) {
    // Written anew each frame, as ShowText leaves the letter out; that is also how it goes when
    // the focus does.
    label->text = text + composed + '|';
  } else {
    const float end = label->text.empty() ? 0 : label->FittedSize().x;
    caret->size = {kCaretWidth, label->style.size * 1.1f};
    caret->position.x = end + kCaretWidth;
    // If the text is 80 wide and the whole label 120, the line runs from 80 to 120: 40 wide, with
    // its middle at 100.
    if (!composed.empty()) Underline(Text::Measure(text, label->style).x, end);
  }
}

void TextField::Underline(float from, float to) const {
  underline->size = {to - from, kUnderlineHeight};
  underline->position = {(from + to) / 2, -label->style.size * 0.6f};
}

// A line that is too long shows its end while it is typed, and its start otherwise.
void TextField::ScrollLine() const {
  Node& line = *label->node;
  const float spare = line.Parent()->Size().x - line.Size().x - 2 * kCaretWidth;
  // In a parent 300 wide, a line of 340 has -46 to spare and moves left by 46, which leaves room
  // for the caret. A short line has a positive spare and stays at 0.
  line.position.x = hasFocus ? std::min(0.f, spare) : 0;
}

void TextField::ShowText() {
  if (label) label->text = text + composed;
  if (placeholder) placeholder->SetActive(text.empty() && !hasFocus);
}
