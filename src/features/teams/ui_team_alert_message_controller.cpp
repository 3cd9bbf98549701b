#include "features/teams/ui_team_alert_message_controller.h"

#include "engine/log.h"

void UITeamAlertMessageController::AlertByMessage(const std::string&) { NotBuiltYet(); }

void UITeamAlertMessageController::AlertByLocalKey(const std::string& /*key*/) { NotBuiltYet(); }
