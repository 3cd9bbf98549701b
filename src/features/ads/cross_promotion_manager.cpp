/*
 * Marks the manager's node, on creation, to be kept when scenes change.
 */
#include "features/ads/cross_promotion_manager.h"

#include "engine/log.h"
#include "engine/scene.h"

void CrossPromotionManager::OnCreate() { KeepAcrossScenes(*node); }

void CrossPromotionManager::CheckStudioCrossPromotion() { NotBuiltYet(); }
