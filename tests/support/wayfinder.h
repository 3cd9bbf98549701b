// Gets from level to level with fingers only, backing out of whatever dialogs come in between.
// All throw when there is no way on.
#pragma once

class Game;

// From the map, or from the end of a level, into that one.
void GoOnTo(Game& game, int level);
// From the map, or from a level that is won, to the map with nothing left to show.
void ReturnToMap(Game& game);
// Takes one step out of the dialog on display.
void Dismiss(Game& game);
// Until the dialog of that name is open and at rest.
Game& BackOutTo(Game& game, const char* dialog);
