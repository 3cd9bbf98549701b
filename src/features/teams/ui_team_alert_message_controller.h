// A line of text that shows for a moment on top of everything.
#pragma once

#include <string>

#include "core/singleton.h"

class UITeamAlertMessageController final : public Singleton<UITeamAlertMessageController> {
 public:
  void AlertByLocalKey(const std::string& key);
  void AlertByMessage(const std::string& message);
};
