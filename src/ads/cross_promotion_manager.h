// Promotes the studio's other games.
#pragma once


#include "core/singleton.h"

// Holds the settings of one promotion, disabled and at level 50 by default, in a public field of a
// singleton.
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
  StudioCrossPromotionInfo ambermothCrossPromotion;

 private:
  void OnCreate() override;
};
