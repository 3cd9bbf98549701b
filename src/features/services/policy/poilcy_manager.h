// The maker's policy library, which stands apart from the game's own consent check and is in none
// of its scenes. Added to one, it asks the policy service whether this app must show the COPPA
// notice, shows it if so, and reports each step to the maker's statistics.
#pragma once

#include <string>

#include "engine/component.h"
#include "engine/event.h"
#include "engine/record.h"

struct HttpResponse;

namespace LUMO_UTIL {

struct ExposureData {
  std::string coppa;  // "1" while the notice is due, and "check" once it has been answered.
  RECORD_FIELDS(coppa)
};

class PoilcyManager final : public Component {
 public:
  bool isReset = false;  // Asks again at every start.
  std::string _facebookAppID;
  // The flow is over, whether or not anything was asked.
  Event<> _endCallback;

 private:
  void OnStart() override { Init(); }
  void Init();
  void OnExposure(const HttpResponse& response);
  void goPolicy();
  void startCOPPA();
  void coppaCheckComplete();
  void EndPolicy() const;
  void pushLogData(const std::string& status) const;

  ExposureData _exposureData;
};

}  // namespace LUMO_UTIL
