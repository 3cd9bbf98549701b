/*
 * Writes translated texts and line spacing into labels, at creation and at each change of
 * language. The three components work alike: OnCreate applies the current language first, then
 * subscribes the same method to the locale manager.
 */
#include "ui/locale.h"

#include "engine/draw/text.h"
#include "ui/locale_manager.h"

void Locale::OnCreate() {
  UpdateText();
  LocaleManager::Instance()->SubscribeLocaleChange({this, &Locale::UpdateText});
}

void Locale::UpdateText() {
  // A faulty pair is logged and passed over, so the remaining labels still get their texts.
  for (const auto& [key, text] : listText) {
    if (!text) {
      LogError("[LOCALE] Key {0}  hasn't text UI {1}", key, node->name);
    } else if (key.empty()) {
      LogError("[LOCALE] Text {0}'s key is empty", text->node->name);
    } else {
      LocaleManager::Instance()->SetString(text, key);
    }
  }
}

void LocaleSingle::OnCreate() {
  UpdateLocale();
  LocaleManager::Instance()->SubscribeLocaleChange({this, &LocaleSingle::UpdateLocale});
}

void LocaleSingle::UpdateLocale() {
  // An empty key leaves the label as it is, without a log entry, unlike in Locale.
  if (localeKey.empty()) return;
  if (!uiText) return LogError("[LOCALE] Key {0}  hasn't text UI", localeKey);
  uiText->text = Tr(localeKey);
}

void LocaleLineSpacing::OnCreate() {
  OnChangeLocale();
  LocaleManager::Instance()->SubscribeLocaleChange({this, &LocaleLineSpacing::OnChangeLocale});
}

void LocaleLineSpacing::OnChangeLocale() {
  if (!uiText) {
    return LogError("[LocaleLineSpacing] UI.Text componemt is missing at {0}", node->name);
  }
  const bool isKorean = LocaleManager::Instance()->LocaleCode() == LocaleManager::LOCALE_CODE::ko;
  uiText->style.lineSpacing = isKorean ? koSpacing : enSpacing;
}
