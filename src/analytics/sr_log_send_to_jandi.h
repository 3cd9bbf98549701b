// Gives a log view a way to post what it shows to the developers' messenger.
#pragma once

#include <string>

#include "engine/component.h"

class Text;

class SRLogSendToJandi final : public Component {
 public:
  void OnPressSendToJandi() const;

  std::string url;  // Empty switches the button off.
  Ref<Text> LogString;

 private:
  void OnCreate() override;
};
