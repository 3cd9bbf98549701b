#include "lobby/levelstart/level_info_popup.h"

void LevelInfoPopup::InitGoal(int) { NotBuiltYet(); }

void LevelInfoPopup::Build() { NotBuiltYet(); }
