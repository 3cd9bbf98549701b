// What several of the dialogs about friends show.
#pragma once

#include <string_view>

#include "ui/theme.h"

// Dulcie among a few of the other players' faces.
Widget FriendlyCrowd(Mascot mood);
// Dulcie and a few words, in the place of a list.
Widget InPlaceOfList(Mascot mood, Wording words);
// The same, asking to see the player's friends.
Widget PermissionRequest(const Handler<>& onAllow);

// As(Ref<PushButton>).
Widget SignInButton(const Handler<>& onTap);
// The coins that the first sign-in pays, for the corner of a button that leads to it.
Widget SignInReward();
// Nobody is promised them twice, nor is a child, who may not sign in.
bool IsSignInRewarded();
// Reports the tap and starts the login, which ends in a new lobby. Offline it answers false.
bool SignInFrom(std::string_view location);
