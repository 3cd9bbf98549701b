// Explains the leagues, and lets a player join one again.
#pragma once

#include "core/singleton.h"

class LeagueInformPopup final : public Singleton<LeagueInformPopup> {
 public:
  // The server has yet to answer the request to rejoin.
  bool rejoinWaitStateflag = false;
};
