/*
 * The six methods take no arguments and just call NotBuiltYet; none of them touches isShowAni.
 */
#include "ingame/ui_manager.h"
#include "engine/log.h"

void UIManager::InitPositions() { NotBuiltYet(); }
void UIManager::BotUIInit() { NotBuiltYet(); }
void UIManager::ShowPunchGunAnimation() { NotBuiltYet(); }
void UIManager::StopPunchGunAnimation() { NotBuiltYet(); }
void UIManager::ShowSkipButton() { NotBuiltYet(); }
void UIManager::HideSkipButton() { NotBuiltYet(); }
