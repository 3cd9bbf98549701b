// Switches for developer output, and the pace of a swap.
#pragma once

#include "core/singleton.h"

class PublishSetting final : public Singleton<PublishSetting> {
 public:
  // Traces single instances, game events and match tests.
  bool IsLog = false;
  // Shows each piece's debug label.
  bool IsTestLogic = false;
  float swapSpeed = 0.17f;

 private:
  void OnCreate() override;
};
