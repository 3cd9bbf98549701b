/*
 * Puts together the address of the help desk's request form and opens it through Device.
 * ShowSupportRequest does nothing unless the host and the form id are both configured.
 * BuildParameters gathers the player's details, appends the form's own fields, and BuildURL
 * encodes the lot as the query.
 */
#include "features/services/customer_support_manager.h"

#include "analytics/facebook_manager.h"
#include "core/player_state.h"
#include "core/version_qf.h"
#include "platform/configuration.h"
#include "platform/device.h"

bool CustomerSupportManager::IsAvailable() {
  const Configuration& configuration = Service<Configuration>();
  return !configuration.helpDeskHost.empty() && !configuration.helpDeskFormId.empty();
}

void CustomerSupportManager::ShowSupportRequest() {
  if (!IsAvailable()) return;
  const Configuration& configuration = Service<Configuration>();
  const HttpFields parameters =
      BuildParameters({{"ticket_form_id", configuration.helpDeskFormId}, {"game", "Fennelwick"}});
  Service<Device>().OpenURL(
      BuildURL(configuration.helpDeskHost + "/hc/en-us/requests/new", parameters));
}

HttpFields CustomerSupportManager::BuildParameters(const HttpFields& baseParameters) {
  // There may be no player record yet. The ids are then sent empty, and the request can still be
  // opened.
  const UserInfo_Jons* player = PlayerState::userInfo();
  HttpFields parameters{
      {"br_uid", player ? player->br_uid : ""},
      {"fb_uid", player ? player->fb_uid : ""},
      {"vip_grade", GetVipGrade()},
      {"platform", GetPlatform()},
      {"g_version", Version_QF::Instance()->versionString},
      {"os_version", GetOSVersion()},
      {"dvid", ""},
      {"login_type", FacebookManager::Instance()->isFBLogin ? "Facebook" : "Guest"}};
  // The caller's fields are appended, not merged: a name already in the list would appear twice.
  parameters.insert(parameters.end(), baseParameters.begin(), baseParameters.end());
  return parameters;
}

std::string CustomerSupportManager::BuildURL(const std::string& address,
                                             const HttpFields& parameters) {
  // The question mark is added here, so the address must not carry a query of its own.
  return address + '?' + EncodeForm(parameters);
}

std::string CustomerSupportManager::GetVipGrade() {
  const UserInfo_Jons* player = PlayerState::userInfo();
  // A player without a record counts as a non-payer, as does one whose pay_price is 0, whatever
  // their vip_grade says.
  return player && player->pay_price > 0 ? "vip_" + player->vip_grade : "non-payer";
}

std::string CustomerSupportManager::GetPlatform() {
  const std::string& device = Version_QF::Instance()->Device_Text();
  if (device == "ios") return "br-ios";
  if (device == "android") return "br-android";
  // A device text other than these three gives an empty platform.
  return device == "aws" ? "br-amazon" : "";
}

std::string CustomerSupportManager::GetOSVersion() {
  const std::string system = Service<Device>().OperatingSystem();
  // Keeps what stands before the first slash, so "A/B" gives "A". Without a slash find returns
  // npos, and substr keeps the whole text.
  return system.substr(0, system.find('/'));
}
