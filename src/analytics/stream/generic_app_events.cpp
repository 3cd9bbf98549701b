/*
 * Turns each static call and each engine callback into a call on every module. TellModules does
 * the passing on: it takes a pointer to the module's member function, so a new hook needs only one
 * more line here.
 */
#include "analytics/stream/generic_app_events.h"

#include <utility>

#include "engine/scene.h"

namespace AppEvents {

// Only AddModule makes the hub, so a game without a module never gives the install an id.
template <class... Params, class... Args>
void GenericAppEvents::TellModules(void (AppEventModule::*hook)(Params...), const Args&... args) {
  const Ref<GenericAppEvents> hub = Existing();
  // Calls made without a hub or during shutdown are dropped, not queued.
  if (!hub || IsShuttingDown()) return;
  for (const auto& module : hub->eventModules) (*module.*hook)(args...);
}

void GenericAppEvents::AddModule(std::unique_ptr<AppEventModule> module) {
  const Ref<GenericAppEvents> hub = Instance();
  // The module joins the list before OnAdded runs, so an event logged from inside OnAdded reaches
  // it as well.
  hub->eventModules.emplace_back(std::move(module))->OnAdded(hub->deviceData);
}

void GenericAppEvents::Log(std::string_view name, ValueToSum valueToSum,
                           const EventParams& parameters) {
  TellModules(&AppEventModule::Log, name, valueToSum, parameters);
}

void GenericAppEvents::SetUserAttribute(std::string_view name, const EventValue& value) {
  TellModules(&AppEventModule::SetUserAttribute, name, value);
}

void GenericAppEvents::SetUserID(const EventValue& value) {
  TellModules(&AppEventModule::SetUserID, value);
}

void GenericAppEvents::OnCreate() { KeepAcrossScenes(*node); }

void GenericAppEvents::OnPause(bool paused) {
  TellModules(paused ? &AppEventModule::OnAppDeactivated : &AppEventModule::OnAppActivated);
}

void GenericAppEvents::OnQuit() { TellModules(&AppEventModule::OnAppQuitted); }

}  // namespace AppEvents
