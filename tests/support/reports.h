// What a level played offline has queued for the server.
#pragma once

#include <nlohmann/json.hpp>

#include "engine/record.h"
#include "net/offline_data_manager.h"

// The `params` of each queued command of that name, oldest first.
inline Json Queued(const char* command) {
  const Json queue = Json::parse(OfflineDataManager::Instance()->GetOfflineDataToString());
  const Json& params = queue.contains("params") ? queue["params"] : queue;
  return params.contains(command) && params[command].is_array() ? params[command] : Json::array();
}
