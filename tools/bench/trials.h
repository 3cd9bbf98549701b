// What the bench measures. Each trial wants a fresh process, so that nothing is warm for it, and
// does the very same every time.
#pragma once

#include <vector>

#include "stopwatch.h"

// The game's window with a background and 162 sprites in it, and no game.
std::vector<Took> BareFirstFrame();
std::vector<Took> BareFrames();

// From before the window opens, on the real clock and a new data folder.
std::vector<Took> TitleFirstFrame();
// Each frame from a swap of two UFOs, on a board strewn with specials, until the board rests.
std::vector<Took> CascadeFrames();
// The same frames, drawn by SDL's software renderer.
std::vector<Took> CascadeFramesWithoutOpenGL();
// The same frames, not drawn.
std::vector<Took> CascadeLogic();
// Each frame from the tap on a level to the end of its clear dialog.
std::vector<Took> LevelFrames();
// Loading the lobby and drawing its first three frames, for a player near the end of the map who
// has every feature.
std::vector<Took> OpenLobby(int levelCount);
// Each frame of the two seconds after a tap on the coins, on a ranking of over a hundred players,
// and on a team whose chat has a long history.
std::vector<Took> OpenShop();
std::vector<Took> OpenRanking();
std::vector<Took> OpenChat();

struct Megabytes {
  double resident = 0;
  double peak = 0;
};

// Memory at the clear dialog of each level of one long sitting, with SDL's dummy video and sound.
std::vector<Megabytes> LongSitting(int levelCount);
