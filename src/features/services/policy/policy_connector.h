// Where the policy library publishes its two results, for any code to read.
#pragma once

#include "core/singleton.h"

namespace LUMO_UTIL {

class PolicyConnector final : public Singleton<PolicyConnector> {
 public:
  enum class COPPA_AGE_TYPE { NONE, LOW_AGE, UPPER_AGE };
  enum class COPPA_POLICY_TYPE { NONE, POLICY_OK, POLICY_NO };

  void Init();
  void SetCOPPAData(COPPA_AGE_TYPE ageType, COPPA_POLICY_TYPE policyType);

  COPPA_AGE_TYPE COPPA_AgeType = COPPA_AGE_TYPE::NONE;
  COPPA_POLICY_TYPE COPPA_PolicyType = COPPA_POLICY_TYPE::NONE;

 private:
  void OnCreate() override;
};

}  // namespace LUMO_UTIL
