// Promotes the studio's other games in two ways: a banner from the promotion service, behind a
// button of the lobby, and one game named by the server's options, for a player who is out of
// lives. Without the service's address both are off. It lasts for the run.
#pragma once

#include <memory>
#include <string>

#include "core/singleton.h"
#include "platform/http_client.h"

class Picture;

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
  // Asks for the list of banners, as "json" or "xml". Done once at the start.
  void callAppInfo(const std::string& projectCode, const std::string& display,
                   const std::string& platform, const std::string& format);
  // Only the first call of a run looks for the picture.
  void CheckStudioCrossPromotion();
  const std::string& GetStudioPromotionURL() const { return ambermothCrossPromotion.urlAOS; }

  // The banner has both its pictures.
  bool isCrossPromotionSuceess = false;
  std::string TargetProjectCode;
  std::string TargetProjectID;
  std::string TargetAppUrl;
  std::shared_ptr<const Picture> CM_SmallIcon;
  std::shared_ptr<const Picture> CM_LageIconIcon;

  StudioCrossPromotionInfo ambermothCrossPromotion;
  std::shared_ptr<const Picture> texStudioCrossPromotionImage;

 private:
  void OnCreate() override;
  void OnStart() override;
  void CallforCrosspromotionByCourier(const HttpFields& fields);
  void OnRequestFinished(const HttpResponse& response);
  void FetchImage(const std::string& address, std::shared_ptr<const Picture>& image);

  std::string dataFormat;
  bool checkStudioCrossPromition = false;
};
