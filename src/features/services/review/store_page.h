// The game's page in the app store that this build is made for.
#pragma once

#include <string>

// Whether one is configured. Otherwise nobody is asked for a rating.
bool HasStorePage();
void OpenStorePage();
// Another game's page.
void OpenStorePage(const std::string& address);
