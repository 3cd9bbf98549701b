// Knows which levels the server marks as hard, and the start booster that it recommends for each.
#pragma once

#include <vector>

#include "core/records/level_record.h"
#include "core/singleton.h"

class HardLevelManager final : public Singleton<HardLevelManager> {
 public:
  void Initialize(std::vector<HardLevelInfo> rawData) { listInfos = std::move(rawData); }
  bool IsHardLevel(int level) const { return GetHardLevelInfo(level) != nullptr; }
  const HardLevelInfo* GetHardLevelInfo(int level) const;
  void PrintHardLevel() const;

 private:
  void OnCreate() override;

  std::vector<HardLevelInfo> listInfos;
};
