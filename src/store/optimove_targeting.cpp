/*
 * Initialize calls NotBuiltYet and reads neither of its two arguments.
 */
#include "store/optimove_targeting.h"

#include "engine/log.h"

void OptimoveTargeting::Manager::Initialize(const OptimoveExposeInfo&, const std::vector<PackageList_Json>&) { NotBuiltYet(); }
