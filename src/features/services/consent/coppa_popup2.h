// Asks for the month and year of birth, on two wheels that start on a blank.
#pragma once

#include <vector>

#include "features/services/consent/consent_popup.h"

class PushButton;
class ScrollSnaper;
class ScrollView;

class CoppaPopup2 final : public ConsentPopup<CoppaPopup2> {
 public:
  static constexpr int YEAR_MIN = 1900;
  // The blank stands just before this year.
  static constexpr int YEAR_SPLIT = 1972;

  void ShowPopup(Action onAccept);

 private:
  struct Slot {
    Wording words;
    int value = 0;  // 0 for a row that chooses nothing
  };

  struct Wheel {
    Widget Build(std::vector<Slot> rows);
    void RestOn(int row);
    void Select(int row);
    void Highlight(bool on) const;
    int Value() const { return slots[selected].value; }

    std::vector<Slot> slots;
    std::vector<Ref<Text>> labels;
    Ref<ScrollView> scroll;
    Ref<ScrollSnaper> snaper;
    int selected = 0;
  };

  static std::vector<Slot> MonthSlots();
  static std::vector<Slot> YearSlots();

  void Build() override;
  void InitPopup() override;
  void UpdateButtonState();
  void OnClickOK();

  Wheel months;
  Wheel years;
  Ref<PushButton> okButton;
  Action OnAcceptHandler;
};
