// A question from something outside the game. It lies over everything on a plain white plate, as
// the real one would, and takes the back key for a no.
#pragma once

#include <string>

#include "engine/callback.h"
#include "engine/component.h"

class Widget;

class StandInSheet final : public Component {
 public:
  // `onAnswer` runs once: true on Agree, false on Cancel or when the scene goes.
  static StandInSheet& Show(std::string name, Widget content, Callback<bool> onAnswer);

  // For the buttons of the content.
  void Agree() { Answer(true); }
  void Cancel() { Answer(false); }

 private:
  void OnDestroy() override;
  void TakeBackKey();
  void Answer(bool agreed);

  Callback<bool> onAnswer;
};
