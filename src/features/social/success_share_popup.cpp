/*
 * Answers a share request by running the given close action at once.
 */
#include "features/social/success_share_popup.h"

#include "engine/log.h"

void SuccessSharePopup::ShowPopup(ShareType, int, const Action& onClose) {
  NotBuiltYet();
  onClose();
}
