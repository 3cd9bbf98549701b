// A shortcut past the title scene, for tests that need a player whom the server knows.
#pragma once

#include <functional>

class Game;
struct UserInfo_Jons;

// Authenticates, loads the levels and applies the server's game-init reply.
void SignIn(Game& game);

// Runs frames until the stand-in server has answered everything, retries included.
void UntilServerIsIdle(Game& game);

// The signed-in player as the stand-in server has them.
UserInfo_Jons PlayerOnServer();

// Changes the signed-in player alike on the stand-in server and in the game.
void ChangePlayer(const std::function<void(UserInfo_Jons&)>& change);
