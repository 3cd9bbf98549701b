// The piggy of the piggy bank's dialog, with an Animator that knows these triggers.
#pragma once

#include "ui/widgets/widget.h"

inline constexpr const char* ANIM_KEY_IdleNotfull = "PiggyBankIdleA";
inline constexpr const char* ANIM_KEY_IsFull = "PiggyBankIdleB";
inline constexpr const char* ANIM_KEY_Earn = "PiggyBankA";
inline constexpr const char* ANIM_KEY_BeFull = "PiggyBankB";
inline constexpr const char* ANIM_KEY_Refuse = "PiggyBankC";

Widget PiggyFigure();
