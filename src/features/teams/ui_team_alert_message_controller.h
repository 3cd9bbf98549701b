// A line of text that rises over everything and goes by itself. A new one replaces the last.
#pragma once

#include <string>

#include "core/singleton.h"

class Widget;

class UITeamAlertMessageController final : public Singleton<UITeamAlertMessageController> {
 public:
  static Widget Make();

  void AlertByLocalKey(const std::string& key);
  void AlertByMessage(const std::string& message);

 private:
  void OnCreate() override;

  Ref<Node> msgGo;
};

inline void ShowTeamToast(const std::string& key) {
  UITeamAlertMessageController::Instance()->AlertByLocalKey(key);
}
