// The analytics events of this run, as the stand-in social network has received them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "standins/social/local_social_network.h"

LocalSocialNetwork& Social();

// How many events of that name there were.
int Reported(std::string_view event);
// How many of their parameters had that text.
int Reported(std::string_view event, std::string_view text);
// One parameter of each of them, oldest first.
std::vector<std::string> ReportedValues(std::string_view event, std::string_view key);
