/*
 * Keeps the manager's node across scene changes from its creation onwards.
 */
#include "ads/cross_promotion_manager.h"

#include "engine/scene.h"

void CrossPromotionManager::OnCreate() { KeepAcrossScenes(*node); }
