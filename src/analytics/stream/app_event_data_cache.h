// Batches that could not be delivered, kept in numbered slots of the settings store until they can
// be sent again. A full cache drops what comes next.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace AppEvents {

struct CachedEventData {
  int index = 0;
  std::string data;
};

class AppEventDataCache {
 public:
  static constexpr int MAX_SLOTS = 50;

  static AppEventDataCache& GetInstance();
  // Gives back the emptied slots at the end.
  AppEventDataCache();

  void Cache(std::string_view data);
  // The batch in the lowest slot.
  std::optional<CachedEventData> Retrieve(bool keepData);
  void EmptyIndex(int index);
};

}  // namespace AppEvents
