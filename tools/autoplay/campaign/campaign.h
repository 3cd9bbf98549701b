// The whole game as new players meet it: each goes the road from the first launch to the last
// level (road.h), and the last line printed sums them up.
//
//   {"level":91,"days":23,"stuck":0,"errors":0,"features":["friends","teams",...],...}
//
// `level` is the lowest that a player reached and `days` the most that one took. `features` are
// those that paid every player. Of all `returns` to the map, the `crowded` ones brought more than
// two dialogs unasked.
#pragma once

#include "road.h"

// The players' seeds count up from that of `first`. Answers whether all arrived without trouble.
bool PlayCampaign(const Road& first, int players, int jobs);
