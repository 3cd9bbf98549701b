// The stand-in store's question, which says that no money is charged.
#pragma once

#include <string>

#include "engine/callback.h"

namespace PaymentSheet {

// `onAnswer` runs once: true for a purchase, false when it is cancelled or its scene goes.
void Show(const std::string& price, Callback<bool> onAnswer);

}  // namespace PaymentSheet
