/*
 * Holds the list given to Initialize, searches it by gid and can log it on a dev version.
 */
#include "puzzle/level/hard_level_manager.h"

#include <algorithm>

#include "core/version_qf.h"
#include "engine/log.h"
#include "engine/scene.h"

void HardLevelManager::OnCreate() { KeepAcrossScenes(*node); }

const HardLevelInfo* HardLevelManager::GetHardLevelInfo(int level) const {
  const auto info = std::ranges::find(listInfos, level, &HardLevelInfo::gid);
  // The pointer leads into listInfos, so a later Initialize leaves it dangling.
  return info == listInfos.end() ? nullptr : &*info;
}

void HardLevelManager::PrintHardLevel() const {
  if (!Version_QF::Instance()->isDevVersion) return;
  for (const HardLevelInfo& info : listInfos)
    LogInfo("Level {} - item {}", info.gid, info.best_iid);
}
