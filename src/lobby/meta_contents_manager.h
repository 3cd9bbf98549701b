// Holds the small features around the levels that have no manager of their own.
#pragma once

#include "core/singleton.h"
#include "social/hw_share_condition_manager.h"

class MetaContentsManager final : public Singleton<MetaContentsManager> {
 public:
  HWShareConditionManager hwShareManager;
};
