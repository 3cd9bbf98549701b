// Promotes the studio's other games.
#pragma once

#include <memory>

#include "core/singleton.h"

class Picture;

// A default-made record is disabled, has empty links and a level of 50.
struct StudioCrossPromotionInfo {
  bool enabled = false;
  std::string urlAOS;
  std::string urlAWS;
  std::string urlIOS;
  std::string urlImage;
  int level = 50;
};

class CrossPromotionManager final : public Singleton<CrossPromotionManager> {
 public:
  void CheckStudioCrossPromotion();
  StudioCrossPromotionInfo ambermothCrossPromotion;

  bool isCrossPromotionSuceess = false;
  // Shared with other holders of the picture and read-only through this pointer; null until one is
  // assigned.
  std::shared_ptr<const Picture> CM_SmallIcon;

 private:
  void OnCreate() override;
};
