#include "lobby/levelstart/level_info_popup.h"

#include "net/records/user_records.h"

void LevelInfoPopup::ShowPopup(int) { NotBuiltYet(); }
void LevelInfoPopup::ShowFromQueue(int) { NotBuiltYet(); }
void LevelInfoPopup::Close() { NotBuiltYet(); }
void LevelInfoPopup::OnBackKey() { NotBuiltYet(); }
void LevelInfoPopup::InitGoal(int) { NotBuiltYet(); }
void LevelInfoPopup::Build() { NotBuiltYet(); }
void LevelInfoPopup::InitPopup() {}
void LevelInfoPopup::OnOpened() {}
void LevelInfoPopup::OnClosed() {}

bool LevelInfoPopup::IsMoveTutorial() const { return Teaches(ItemId::kThreeMoves); }
bool LevelInfoPopup::IsUFOTutorial() const { return Teaches(ItemId::kUfo); }
bool LevelInfoPopup::IsTurtleTutorial() const { return Teaches(ItemId::kTurtle); }
