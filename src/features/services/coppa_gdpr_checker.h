// Decides whether the player has to give their month of birth (COPPA) and accept the privacy policy
// (GDPR), asks them, and keeps the answers. That depends on their country and on the server's
// rules, which are both looked up at boot. When either is unknown nobody is asked, and nothing is
// accepted for them. It lasts for the run.
#pragma once

#include <optional>
#include <string>

#include "core/singleton.h"
#include "engine/callback.h"
#include "engine/record.h"

class Reply;

enum class GDPR_ACTIVATE_TYPE { OFF, NRU_ONLY, ALL };
enum class GDPR_STATUS { NOT_ACCEPTED, ACCEPTED, CONSENT };

struct GDPRStatus {
  int status = -1;
  // The header and the footer of the consent dialog.
  std::string text_1;
  std::string text_2;
  RECORD_FIELDS(status, text_1, text_2)
};

struct GDPR_Json {
  std::optional<GDPRStatus> gdpr_brindles;
  int gdpr_status = 0;
  int gdpr_policy = 0;      // 1 new players, 2 everybody, 3 nobody; 0 leaves it to gdpr_brindles
  int coppa_policy = 0;     // 0 never, 1 at the title, otherwise before the first advertisement
  std::string coppa_birth;  // "2010,7"
  RECORD_FIELDS(gdpr_brindles, gdpr_status, gdpr_policy, coppa_policy, coppa_birth)
};

class CoppaGDPRChecker final : public Singleton<CoppaGDPRChecker> {
 public:
  static constexpr const char* SavePPKey = "PPAgree";
  static constexpr int kUnknown = -1;

  // Starts the two lookups.
  void Initialize();
  // Waits for both, then asks what has to be asked.
  void CheckCoppaGDPR(Action onFinished);
  // Asks for the month of birth that was put off until the first advertisement.
  void ShowReservedCoppaPopup(Action onFinished);
  // Sends a newly entered month of birth, once.
  void SyncToServer();

  bool NeedToAgreeCoppaPolicy() const { return needToAgreeCoppaPolicy; }
  bool IsEU() const { return isEU; }
  bool IsUS() const { return isUS; }
  bool IsGDPRTargetCountry() const { return isEU; }
  bool IsCoppaTargetCountry() const;
  static bool IsConsentCountry(std::string_view code);

  // The answers.
  int UserAge() const { return userAge; }
  bool IsOver13() const { return userAge > 12; }
  void SetUserAge(int age) { userAge = age; }
  void SaveCoppaYearMonth(int year, int month);
  static void SetCoppaAgeToDevice(int year, int month);
  // kUnknown for a month that is not in the calendar.
  static int CalcAge(int year, int month);
  static bool CheckAcceptPP_Local();
  static void SaveAcceptPP();

  std::optional<GDPR_Json> gdprData;

 private:
  void OnCreate() override;

  void GetCountryCodeResult(const std::string& code);
  void RequestRules();
  GDPR_ACTIVATE_TYPE ReadRules(const Reply& reply);
  void GetGDPRResult(GDPR_ACTIVATE_TYPE type);

  Routine WaitForServerCheck(Action onFinished);
  void CheckCoppa(Action next);
  void CheckGDPR(Action next);
  int KnownAge() const;

  int userAge = 0;
  bool syncToServer = false;
  bool needToAgreeCoppaPolicy = false;
  bool isCountryKnown = false;
  bool isEU = false;
  bool isUS = false;
  bool isNeedToShowGDPR = false;
  bool isCountryCheckCompleted = false;
  bool isGDPRCheckCompleted = false;
};
