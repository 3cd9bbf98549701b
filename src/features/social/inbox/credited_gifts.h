// The gifts whose life the player has had. The life is added before the server hears of it, so a
// gift whose receipt was lost comes back, and must not pay again.
#pragma once

namespace CreditedGifts {

bool Contains(int mid);
// Stored at once and together with the lives, so that no crash parts the two, or comes between the
// server's dropping the gift and the life's being kept.
void Add(int mid);

}  // namespace CreditedGifts
