// What the game-server client tells the analytics and the developers.
#include "analytics/facebook_manager.h"
#include "analytics/jandi_app_event.h"
#include "core/version_qf.h"
#include "engine/strings.h"
#include "features/teams/ui_team_alert_message_controller.h"
#include "net/network_manager.h"
#include "platform/configuration.h"

void NetworkManager::SendNetworkLog(const std::string& name, const std::string& value) {
  // A value that does not parse as a number is reported as 0, so the call is still counted under
  // its name.
  FacebookManager::SendAppEventSerVerCall(name, ParseFloat(value).value_or(0));
}

void NetworkManager::SendErrorLogToJandi(const std::string& cmd, const Json* reply) {
  // Only development versions report. The user must be known as well, because the next line reads
  // br_uid from it.
  if (!Version_QF::Instance()->isDevVersion || !userInfo()) return;
  JandiAppEvent report{.body = cmd, .connectInfo = {{"BR_UID", userInfo()->br_uid}}};
  // A null reply is allowed and leaves br_uid as the only entry.
  if (reply) report.connectInfo.push_back({"cmd", FromJson<std::string>(*reply)});
  report.Post(Service<Configuration>().errorWebhookUrl);
}

void NetworkManager::AlertErrorExceptionCode(const std::string& code) {
  // Players on other versions never see the raw code.
  if (!Version_QF::Instance()->isDevVersion) return;
  UITeamAlertMessageController::Instance()->AlertByMessage("Server Exception Code : " + code);
}
