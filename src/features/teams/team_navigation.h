// The ways from one team dialog to another that several of them share.
#pragma once

class Popup;

// Fetches the player's team afresh and queues the members' home.
void ReturnToTeamHome();
// Joins the team that is being looked at, and leads from that dialog to the members' home.
void JoinShownTeam(Popup& from);
