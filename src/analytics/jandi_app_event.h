// A message to a channel of the developers' messenger.
#pragma once

#include <string>
#include <vector>

#include "engine/record.h"

struct JandiConnectInfo {
  std::string title;
  std::string description;
  RECORD_FIELDS(title, description)
};

struct JandiAppEvent {
  // Nothing waits for the answer. Without an address nothing is sent.
  void Post(const std::string& webhook) const;

  std::string body;
  std::string connectColor = "#FAC11B";
  std::vector<JandiConnectInfo> connectInfo;
  RECORD_FIELDS(body, connectColor, connectInfo)
};
