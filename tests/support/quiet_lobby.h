// The lobby without the dialogs that greet a player, for looking at one dialog at a time.
#pragma once

class Game;

// Signs in a player who has reached that level, and loads the lobby. The map has that many copies
// of one small level with three goals, none of them hard.
Game& OpenQuietLobby(Game& game, int level, int levelCount = 60);
// Shows the buttons of all features at once, and disables the lobby, which would hide them again.
void ShowEveryButton();
// Opens the level-start dialog as a tap on the level's ball does.
Game& OpenLevelStart(Game& game, int level);
// Changes the stock in the game and on the server.
void SetStock(int iid, int count);
