// What the server has said about a purchase or a claim, beyond yes and no.
#pragma once

#include "features/store/receipt_stash.h"

class Reply;

RestoreErrorType ErrorOf(const Reply& reply);
// The goods were granted to an earlier try whose answer was lost, and the riders hold them.
bool WasGrantedBefore(const Reply& reply);
