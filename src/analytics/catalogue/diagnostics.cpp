// Events that tell of the game's health rather than of the player.

#include <utility>

#include "analytics/catalogue/facts.h"
#include "analytics/facebook_manager.h"
#include "ui/locale_manager.h"

using namespace EventFacts;

namespace {

// Lives in per-run state, so the flag starts as false again with each new run.
struct AccountReport {
  bool isSendOff = false;
};

}  // namespace

void FacebookManager::SendAppEventSerVerCall(Text desString, float valtoSum) {
  SendAppEvent("SERVER_CALL", valtoSum, {{"SERVER_STATE", desString}});
}

void FacebookManager::SendAppEventLocaleNotExist(Text key) {
  const auto locale = LocaleManager::Existing();
  // Before the locale manager exists, the missing key is still reported, with the code UNKNOWN.
  const LOCALE_CODE code = locale ? locale->LocaleCode() : LOCALE_CODE::UNKNOWN;
  SendAppEvent("LOCALE_KEY_NOT_EXIST", 0,
               {{"LOCALE_CODE", LocaleManager::NameOf(code)}, {"KEY", key}});
}

void FacebookManager::SendAppEventBackgoundBRUID(float time) {
  SendAppEvent("GET_BRUID_BACKGROUND", 0, {{"DURATION", time}, LanguageAndCountry()});
}

void FacebookManager::SendAppEventOFFBRUID() {
  // The exchange sets the flag and returns its earlier value in one step. Only the first call in a
  // run sends the event, even if the account's state changes afterwards.
  if (std::exchange(RunState<AccountReport>().isSendOff, true)) return;
  SendAppEvent("OFF_BR_UID", 0, {{"BR_UID", HasAccount() ? "OK" : "off"}});
}
