// Who may watch a video for coins: only a player who has never paid, and not too new to the game.
#pragma once

namespace CoinVideo {

// Whether one is loaded is not asked.
bool IsAllowed();
bool IsADAvailable();
// One is available, and the wait since the last is over.
bool FollowsShop();

}  // namespace CoinVideo
