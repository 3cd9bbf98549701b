// Which of the game's dialogs the monkeys have opened.
#pragma once

#include <string>
#include <vector>

#include "monkey.h"

// In a tally, this and the name of its class stand for a dialog.
inline constexpr const char* kDialogPrefix = "dialog ";

// Prints those that the tally lacks, and answers the ones among them that a player can reach.
std::vector<std::string> ReportUnopenedDialogs(const Tally& reached);
