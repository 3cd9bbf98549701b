/*
 * Holds the latest age band and policy answer across scene changes, and logs each update.
 */
#include "features/services/policy/policy_connector.h"

#include "engine/log.h"
#include "engine/scene.h"

namespace LUMO_UTIL {

void PolicyConnector::OnCreate() { KeepAcrossScenes(*node); }

void PolicyConnector::Init() {
  COPPA_AgeType = COPPA_AGE_TYPE::NONE;
  COPPA_PolicyType = COPPA_POLICY_TYPE::NONE;
}

void PolicyConnector::SetCOPPAData(COPPA_AGE_TYPE ageType, COPPA_POLICY_TYPE policyType) {
  // Both tables are indexed by the enum's value, so they must follow its order and grow with it:
  // UPPER_AGE is 2, the third name.
  constexpr const char* kAges[] = {"NONE", "LOW_AGE", "UPPER_AGE"};
  constexpr const char* kPolicies[] = {"NONE", "POLICY_OK", "POLICY_NO"};
  COPPA_AgeType = ageType;
  COPPA_PolicyType = policyType;
  LogInfo("[PolicyConnector] SetCOPPAData () ageType : {} / policyType : {}",
          kAges[static_cast<int>(ageType)], kPolicies[static_cast<int>(policyType)]);
}

}  // namespace LUMO_UTIL
