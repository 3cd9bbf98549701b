// The server measures a team's texts in 16-bit units, in which an emoji counts twice.
#pragma once

#include <string>
#include <string_view>

int CountTextUnits(std::string_view text);
// The start of the text, cut between two characters.
std::string GetLimitString(int most, std::string_view text);
