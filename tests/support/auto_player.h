// Plays the level that is on the screen, with its fingers only: it follows the tutorial, and
// otherwise makes the move that does most for the goals.
#pragma once

class Game;

// Waits for the player's turn and takes it. False when the level is over instead. Throws when the
// board does not come to rest within Game::kPatience, or takes no move.
bool PlayOneTurn(Game& game);
// To the end of the finale or of the moves. Answers whether the level was won.
bool PlayToTheEnd(Game& game);
// One attempt at what the tutorial's step asks for. Its button may not have appeared yet.
void FollowLesson(Game& game);
