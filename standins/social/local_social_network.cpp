#include "standins/social/local_social_network.h"

#include "engine/run.h"
#include "engine/timer.h"

void LocalSocialNetwork::Init(Action onCompleted) {
  AfterRealTime(WholeRun(), 0, [this, onCompleted] {
    isInitialized = !failsToInitialize;
    onCompleted();
  });
}

void LocalSocialNetwork::LogAppEvent(std::string_view name, std::optional<float> valueToSum,
                                     const EventFields& parameters) {
  Record({std::string(name), valueToSum, parameters});
}
