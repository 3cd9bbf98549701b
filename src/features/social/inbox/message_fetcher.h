// Keeps the inbox fresh while the lobby is shown. Once the device is offline it stops until the
// next visit.
#pragma once

#include "engine/component.h"

class MessageFetcher final : public Component {
 private:
  void OnStart() override;
  void Fetch();
  void OnGetMessageListFinished();
  void FetchMessageList();
  Routine getMessageListTimer();

  RoutineHandle waiting;
};
