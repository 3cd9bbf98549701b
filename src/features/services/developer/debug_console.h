// The newest lines of the log, over the game, for a developer who has opened the panels in a live
// build and has no terminal to read. It lasts for the run, and shows while the panels do.
#pragma once

#include <deque>
#include <string>

#include "core/singleton.h"
#include "engine/log.h"

class Text;

class DebugConsole final : public Singleton<DebugConsole> {
 private:
  void OnCreate() override;
  void OnFrame() override;

  LogCapture log;
  std::deque<std::string> lines;
  Ref<Text> view;
};
