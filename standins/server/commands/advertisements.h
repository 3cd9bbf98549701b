#pragma once

class Call;

// The player has one of today's videos for double medals left.
bool MayDoubleMedals(Call& call);
