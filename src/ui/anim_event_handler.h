// Relays from the cues of an animation to whoever listens. A cue that nobody listens to is dropped.
#pragma once

#include <string>

#include "engine/component.h"
#include "engine/event.h"

class AnimEventHandler final : public Component {
 public:
  void AnimEvt() const { OnAnimEvt(); }
  void AnimEvtInt(int value) const { OnAnimEvtInt(value); }
  void AnimEvtFloat(float value) const { OnAnimEvtFloat(value); }
  void AnimEvtString(const std::string& value) const { OnAnimEvtString(value); }

  Event<> OnAnimEvt;
  Event<int> OnAnimEvtInt;
  Event<float> OnAnimEvtFloat;
  Event<const std::string&> OnAnimEvtString;
};

// For an animation that names its sounds.
class AnimEvtHandler final : public Component {
 public:
  void PlaySound(const std::string& param) const { OnPlaySoundEvent(param); }
  void AnimEvtInt(int param) const { OnAnimEvtInt(param); }

  Event<const std::string&> OnPlaySoundEvent;
  Event<int> OnAnimEvtInt;
};
