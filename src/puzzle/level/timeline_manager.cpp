/*
 * Stores the level's current event, hands it to listeners and turns it into text for the log.
 * SetEventType writes the value, and Listen sets up a watch that reads it back, so the two meet
 * only in currentEventTypeRxProp. The manager is also its own first listener: OnCreate registers a
 * logger by the same route that others use. With logging on, each raise is therefore logged when
 * it is made, and again when the watch notices the change.
 */
#include "puzzle/level/timeline_manager.h"

#include <array>

#include "core/publish_setting.h"
#include "engine/log.h"
#include "engine/timer.h"

namespace {

// Indexed by the numeric value of the event, so the names must stand in the order of the enum:
// None is 0 and StartSlide is 4. A new event needs its name at the same place here.
constexpr auto kEventNames = std::to_array<std::string_view>({"None",
                                                              "GameStart",
                                                              "GameSuccessEnd",
                                                              "GameFailEnd",
                                                              "StartSlide",
                                                              "ReadyToStart",
                                                              "ReadyInput",
                                                              "Swap_Start",
                                                              "Swap_End",
                                                              "Making_End",
                                                              "RainBow_SwapEnd",
                                                              "Special_SwapEnd",
                                                              "CheckMatch_Start",
                                                              "CheckMatch_End",
                                                              "Sap_Start",
                                                              "Sap_End",
                                                              "MatchMiss_Start",
                                                              "MatchMiss_End",
                                                              "Destroy_Start",
                                                              "Destroy_End",
                                                              "MakingSpecialBlock_Start",
                                                              "MakingSpecialBlock_End",
                                                              "Drop_Start",
                                                              "Drop_End",
                                                              "MakingBlock_Start",
                                                              "MakingBlock_End",
                                                              "SpecialBlockEffect_Start",
                                                              "SpecialBlockEffect_End",
                                                              "IsBlockSwapAble_Start",
                                                              "IsBlockSwapAble_End",
                                                              "Shuffle_Start",
                                                              "Shuffle_Fail",
                                                              "Shuffle_End",
                                                              "Item_Use",
                                                              "EndSlide"});
// Compares the sizes alone, so two names in the wrong order would still pass. It relies on
// EndSlide staying the last event.
static_assert(kEventNames.size() == static_cast<int>(EventType::EndSlide) + 1);

}  // namespace

void TimelineManager::OnCreate() {
  // Shows what listeners get, not what was raised. If Drop_End and CheckMatch_Start are raised in
  // one frame, SetEventType logs both, while this line appears for the second alone.
  Listen({this, [](EventType event) {
            if (PublishSetting::Instance()->IsLog) LogInfo("Change Event : {}", NameOf(event));
          }});
}

void TimelineManager::SetEventType(EventType eType) {
  if (PublishSetting::Instance()->IsLog) LogError("SetEventType = {}", NameOf(eType));
  currentEventTypeRxProp.SetAndNotify(eType);
}

void TimelineManager::Listen(const Callback<EventType>& listener) {
  Watch(this, [this] { return currentEventTypeRxProp.Get(); }, listener);
  // Runs before Listen returns, so whatever the listener uses must be ready before it is
  // registered.
  listener(currentEventTypeRxProp.Get());
}

std::string_view TimelineManager::NameOf(EventType eType) {
  // Throws if the value lies outside the table. The returned view points at a string literal and
  // stays valid.
  return kEventNames.at(static_cast<int>(eType));
}
