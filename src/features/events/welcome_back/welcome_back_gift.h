// The gift after a few days away. The device grants it without waiting for the server, so it also
// sees to it that the gift is taken once only.
#pragma once

#include <string_view>

#include "core/records/event_records.h"

namespace WelcomeBackGift {

const Respnse_Welcomeback& Record();
// If the server offers a gift that was taken without its hearing of it, this tells it again.
bool IsOnOffer();
// Ends the offer and tells the server. The caller grants the rewards, the timed ones beforehand.
Respnse_Welcomeback Take();
// After any welcome-back claim: "D4~6", or "D7+" and the day.
void ReportClaim(std::string_view rewardType);

}  // namespace WelcomeBackGift
