// Components that keep labels in the player's language. Each applies itself when it is made and
// again whenever the language changes. The theme's labels carry a LocaleSingle already.
#pragma once

#include <string>
#include <vector>

#include "engine/component.h"

class Text;

class Locale final : public Component {
 public:
  struct KeyTextPair {
    std::string key;
    Ref<Text> text;
  };

  explicit Locale(std::vector<KeyTextPair> listText) : listText(std::move(listText)) {}
  void UpdateText();

  std::vector<KeyTextPair> listText;

 private:
  void OnCreate() override;
};

class LocaleSingle final : public Component {
 public:
  LocaleSingle(Ref<Text> uiText, std::string localeKey)
      : uiText(std::move(uiText)), localeKey(std::move(localeKey)) {}
  void UpdateLocale();

  Ref<Text> uiText;
  std::string localeKey;

 private:
  void OnCreate() override;
};

// Korean needs more room between its lines than the other scripts.
class LocaleLineSpacing final : public Component {
 public:
  LocaleLineSpacing(Ref<Text> uiText, float enSpacing, float koSpacing)
      : uiText(std::move(uiText)), enSpacing(enSpacing), koSpacing(koSpacing) {}

 private:
  void OnCreate() override;
  void OnChangeLocale();

  Ref<Text> uiText;
  float enSpacing;
  float koSpacing;
};
