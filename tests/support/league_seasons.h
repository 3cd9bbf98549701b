// Puts the signed-in player into a league on the stand-in server, without the dialogs of joining.
#pragma once

// A season of that tier that begins now. The game learns of it at its next check.
void JoinLeagueOnServer(int tier, int medals = 0);
// Makes a player who is old enough for the leagues a member who has seen today's table, so that no
// dialog of the leagues greets them.
void SettleIntoLeague();
