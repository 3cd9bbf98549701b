// The tick that says a quest is done. It pops in with a burst of stars whenever it is switched on.
#pragma once

#include "ui/theme.h"

Widget CompletionMark(float size);
