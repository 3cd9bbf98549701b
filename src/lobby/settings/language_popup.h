// The list of languages, which lies over the settings. A choice takes effect at once. A language
// that the server leaves out is locked.
#pragma once

#include <array>

#include "ui/popup_singleton.h"

class PushButton;

class LanguagePopup final : public PopupSingleton<LanguagePopup> {
 public:
  LanguagePopup() : PopupSingleton(kNoPopupId) {}

  Action onChanged;

 private:
  struct LanguageRow {
    Ref<PushButton> button;
    Ref<Sprite> card;
    Ref<Node> check, lock;
  };

  void Build() override;
  void InitPopup() override { ToggleLanguageButton(); }
  void ToggleLanguageButton();
  void OnLanguageSelect(LOCALE_CODE code);
  void OnLangChange();

  std::array<LanguageRow, LocaleManager::kLanguageCount> rows;
  Ref<Node> txtComingSoon;
};
