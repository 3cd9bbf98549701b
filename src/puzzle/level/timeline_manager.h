// Where the level stands: one current event that each step sets as it begins or ends. ReadyInput
// means that the board waits for the player, so raising anything else also locks the board.
//
// There is no queue. Listeners look once a frame and react to a change, so of several events raised
// in one frame they see only the last, and raising the current one again does nothing.
#pragma once

#include <string_view>

#include "core/singleton.h"
#include "engine/event.h"

class TimelineManager final : public Singleton<TimelineManager> {
 public:
  enum class EventType {
    None,
    GameStart,
    GameSuccessEnd,
    GameFailEnd,
    StartSlide,
    ReadyToStart,
    ReadyInput,
    Swap_Start,
    Swap_End,
    Making_End,
    RainBow_SwapEnd,
    Special_SwapEnd,
    CheckMatch_Start,
    CheckMatch_End,
    Sap_Start,
    Sap_End,
    MatchMiss_Start,
    MatchMiss_End,
    Destroy_Start,
    Destroy_End,
    MakingSpecialBlock_Start,
    MakingSpecialBlock_End,
    Drop_Start,
    Drop_End,
    MakingBlock_Start,
    MakingBlock_End,
    SpecialBlockEffect_Start,
    SpecialBlockEffect_End,
    IsBlockSwapAble_Start,
    IsBlockSwapAble_End,
    Shuffle_Start,
    Shuffle_Fail,
    Shuffle_End,
    Item_Use,
    EndSlide,
  };

  void SetEventType(EventType eType);
  bool Is(EventType eType) const { return currentEventTypeRxProp.Get() == eType; }
  // Reports the current event at once and then every change, in the order in which listeners came.
  void Listen(const Callback<EventType>& listener);

  static std::string_view NameOf(EventType eType);

  Observable<EventType> currentEventTypeRxProp;

 private:
  void OnCreate() override;
};

using EventType = TimelineManager::EventType;
