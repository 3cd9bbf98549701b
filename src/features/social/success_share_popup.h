// Invites the player to share a remarkable clear.
#pragma once

#include "core/singleton.h"
#include "engine/callback.h"

class SuccessSharePopup final : public Singleton<SuccessSharePopup> {
 public:
  enum class ShareType { CONTINUOUS_SUCCESS, CONTINUOUS_FAIL, NO_MORE_MOVE };

  void ShowPopup(ShareType type, int count, const Action& onClose);
};
