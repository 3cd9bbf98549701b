// The gifts whose life the player has had. The life is added before the server hears of it, so a
// gift whose receipt was lost comes back, and must not pay again.
#pragma once

namespace CreditedGifts {

bool Contains(int mid);
// Stored together with the lives, so that no crash parts the two.
void Add(int mid);

}  // namespace CreditedGifts
