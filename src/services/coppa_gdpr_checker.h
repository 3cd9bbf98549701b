// Asks for the player's age and consent at start-up, and keeps the answers.
#pragma once

#include "core/singleton.h"

class CoppaGDPRChecker final : public Singleton<CoppaGDPRChecker> {
 public:
  int UserAge() const;
  bool IsOver13() const;
};
