// Development builds copy a few events to the developers' messenger, to be watched live.

#include <algorithm>

#include "analytics/catalogue/facts.h"
#include "analytics/facebook_manager.h"
#include "analytics/jandi_app_event.h"
#include "platform/configuration.h"

namespace {

// Posts chosen analytics events to a messenger webhook, in development builds only.
// InitSendToJandi fills a list of event names held in shared run state, and SendAppEventToJandi
// posts an event only if its exact name is on that list, so nothing goes out until the list has
// been filled.
struct Mirror {
  std::vector<std::string_view> listSendToJandiAppEvents;
};

}  // namespace

void FacebookManager::InitSendToJandi() {
  auto& mirrored = RunState<Mirror>().listSendToJandiAppEvents;
  // Clearing comes before the build check, so other builds are left with an empty list.
  mirrored.clear();
  if (!EventFacts::IsDevelopmentBuild()) return;
  mirrored = {"LEVEL_STARTED_M_1", "DAILY_PLAYER_STATUS_M_1", "TEAM_CHAT_TALK_M", "TEAM_ASKLIFE_M",
              "TEAM_ASKLIFE_HELP_M"};
}

void FacebookManager::SendAppEventToJandi(Text eventName, ValueToSum valueToSum,
                                          const EventParams& dicParam) {
  const auto& mirrored = RunState<Mirror>().listSendToJandiAppEvents;
  if (!EventFacts::IsDevelopmentBuild() || std::ranges::count(mirrored, eventName) == 0) return;

  JandiAppEvent message;
  message.body = eventName;
  // An event sent without a sum, such as the team chat one, shows the text null here, which keeps
  // it apart from a sum of 0.
  message.connectInfo.push_back({"_vts", valueToSum ? ToText(*valueToSum) : "null"});
  for (const auto& [key, value] : dicParam) message.connectInfo.push_back({key, ToText(value)});
  message.Post(Service<Configuration>().eventWebhookUrl);
}
