// What a clear brings besides its trophy: progress on quests, and medals.
#include "puzzle/dialogs/level_clear_popup.h"

Widget LevelClearPopup::QuestStrip() { return Stack(); }

void LevelClearPopup::ShowQuests() { NotBuiltYet(); }
