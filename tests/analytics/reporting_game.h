// A game whose analytics are running, and what they have reported.
#pragma once

#include <string>
#include <string_view>

#include "analytics/event_params.h"
#include "core/records/user_records.h"
#include "standins/event_recorder.h"
#include "support/game.h"

class ReportingGame : public Game {
 public:
  explicit ReportingGame(GameOptions options = {});

  // Again after each restart. Forgets the events of the launch.
  void StartAnalytics();
  // Player 77 on level 20, with 150 coins and three purchases worth ten dollars.
  UserInfo_Jons& LogIn();

  // What the social network has been told.
  static std::deque<RecordedEvent>& Events();
  // Of the newest event, as written by `Describe`; "absent" when it has no such key.
  static std::string Last(std::string_view key);
};

// A text in quotes, a float with "f" after it, a double with "d".
std::string Describe(const EventValue& value);
