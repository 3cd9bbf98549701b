// The list of languages, which lies over the settings. A choice takes effect at once. A language
// that the server leaves out is locked.
#pragma once

#include <array>

#include "net/server_wait.h"
#include "ui/popup_singleton.h"

class PushButton;

class LanguagePopup final : public PopupSingleton<LanguagePopup> {
 public:
  struct Language {
    LOCALE_CODE code;
    const char* ownName;
  };

  // Each is named in itself, so that a player can find theirs from any other.
  static constexpr std::array<Language, LocaleManager::kLanguageCount> kLanguages{{
      {LOCALE_CODE::en, "English"},
      {LOCALE_CODE::de, "Deutsch"},
      {LOCALE_CODE::es, "Español"},
      {LOCALE_CODE::fr, "Français"},
      {LOCALE_CODE::it, "Italiano"},
      {LOCALE_CODE::pt, "Português"},
      {LOCALE_CODE::ru, "Русский"},
      {LOCALE_CODE::ja, "日本語"},
      {LOCALE_CODE::ko, "한국어"},
      {LOCALE_CODE::zh, "中文"},
  }};
  static_assert(kLanguages.back().ownName, "every language needs its row");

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
  void OnClosed() override { loading.End(); }
  void ToggleLanguageButton();
  void OnLanguageSelect(LOCALE_CODE code);
  void OnLangChange();

  std::array<LanguageRow, LocaleManager::kLanguageCount> rows;
  Ref<Node> txtComingSoon;
  ServerWait loading;
};
