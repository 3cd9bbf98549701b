/*
 * Fetches one banner with its two pictures for the lobby, fetches the poster of the studio's own
 * promotion, and logs what happens to the banner. OnStart leads through callAppInfo to a single
 * GET request, and OnRequestFinished reads the reply in the format that was asked for. FetchImage
 * then fills each picture as it arrives and has the lobby look again. The two pictures may arrive
 * in either order, since the banner is ready only when both are there.
 * SendCrossPromotionImpression later reads the target fields that the reply has filled.
 */
#include "features/ads/cross_promotion/cross_promotion_manager.h"

#include <optional>
#include <pugixml.hpp>

#include "core/version_qf.h"
#include "engine/record.h"
#include "engine/scene.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "net/picture_fetcher.h"
#include "platform/configuration.h"

namespace {

constexpr int kPosterSize = 580;

// The fields are optional so that one missing from the JSON can be told from one that is empty.
struct Banner {
  std::optional<std::string> destination_app, id, store_url, icon_url, image_url;
  RECORD_FIELDS(destination_app, id, store_url, icon_url, image_url)
};

const std::string& Host() { return Service<Configuration>().crossPromotionHost; }

// Only the first entry counts. If it lacks a field there is no banner, even when the second entry
// is whole.
std::optional<Banner> FirstBannerOfJson(std::string_view text) {
  const auto list = ParseRecord<std::vector<Banner>>(text);
  if (!list || list->empty()) return std::nullopt;
  const Banner& first = list->front();
  const bool isWhole =
      first.destination_app && first.id && first.store_url && first.icon_url && first.image_url;
  return isWhole ? std::optional(first) : std::nullopt;
}

std::optional<Banner> FirstBannerOfXml(std::string_view text) {
  pugi::xml_document document;
  if (!document.load_buffer(text.data(), text.size())) return std::nullopt;
  // Searches the whole tree, so the element may lie at any depth. The name must match in upper
  // case.
  const pugi::xml_node first = document.find_node(
      [](pugi::xml_node element) { return element.name() == std::string_view("BANNER"); });
  if (!first) return std::nullopt;
  // child_value gives an empty string for an absent element, so each field holds something and the
  // value() calls in OnRequestFinished can rely on it.
  return Banner{"", "", first.child_value("store_url"), first.child_value("icon_url"),
                first.child_value("image_url")};
}

}  // namespace

void CrossPromotionManager::OnCreate() { KeepAcrossScenes(*node); }

void CrossPromotionManager::OnStart() {
  callAppInfo("FWK", "all", Version_QF::Instance()->Device_Text(), "json");
}

void CrossPromotionManager::callAppInfo(const std::string& projectCode, const std::string& display,
                                        const std::string& platform, const std::string& format) {
  // Remembered because the reply is read later, and OnRequestFinished chooses its parser by this.
  dataFormat = format;
  CallforCrosspromotionByCourier(
      {{"from", projectCode}, {"display", display}, {"platform", platform}, {"data", format}});
}

void CrossPromotionManager::CallforCrosspromotionByCourier(const HttpFields& fields) {
  if (Host().empty()) return;
  const std::string BannerURL = Host() + "/mobile_xpromo/list.php";
  Service<HttpClient>().Send(HttpRequest::Get(BannerURL + "?" + EncodeForm(fields)),
                             {this, &CrossPromotionManager::OnRequestFinished});
}

void CrossPromotionManager::OnRequestFinished(const HttpResponse& response) {
  // The old state is cleared before the checks, so a failed or unreadable reply leaves no banner
  // on show.
  isCrossPromotionSuceess = false;
  CM_SmallIcon = CM_LageIconIcon = nullptr;
  if (!response.IsSuccess()) return;
  const std::optional<Banner> banner = dataFormat == "json"  ? FirstBannerOfJson(response.body)
                                       : dataFormat == "xml" ? FirstBannerOfXml(response.body)
                                                             : std::nullopt;
  if (!banner) return;
  TargetProjectCode = banner->destination_app.value();
  TargetProjectID = banner->id.value();
  TargetAppUrl = banner->store_url.value();
  FetchImage(banner->image_url.value(), CM_LageIconIcon);
  FetchImage(banner->icon_url.value(), CM_SmallIcon);
}

void CrossPromotionManager::FetchImage(const std::string& address,
                                       std::shared_ptr<const Picture>& image) {
  // `image` is captured by reference and written after this function has returned, so it must be a
  // member of this object. A caller's local variable would be gone by then.
  const auto arrived = [this, &image](std::shared_ptr<const Picture> picture) {
    image = std::move(picture);
    // After the first picture this is still false, and the second makes it true. The lobby is told
    // both times.
    isCrossPromotionSuceess = CM_SmallIcon && CM_LageIconIcon;
    if (const Ref<Lobby> lobby = Lobby::Existing()) lobby->InitCrossPromotion();
  };
  FetchPicture(address, kPosterSize, {this, arrived});
}

void CrossPromotionManager::CheckStudioCrossPromotion() {
  const std::string& address = ambermothCrossPromotion.urlImage;
  // The exchange comes first in the test, so the first call uses up the run's only attempt even if
  // an address is empty.
  if (std::exchange(checkStudioCrossPromition, true) || address.empty() || Host().empty()) return;
  const auto arrived = [this](std::shared_ptr<const Picture> picture) {
    texStudioCrossPromotionImage = std::move(picture);
  };
  // Drops the query and the fragment to get a file name: "a/poster.png?v=2" becomes "a/poster.png"
  // and is kept as "poster.png". Without a slash, rfind gives npos, adding 1 wraps to 0, and the
  // whole path is the name.
  const std::string path = address.substr(0, address.find_first_of("?#"));
  FetchAndKeepPicture(address, path.substr(path.rfind('/') + 1), kPosterSize, {this, arrived});
}

// Nothing waits for the outcome of this request. Without a player's record, the device key comes
// from a default one.
void NetworkManager::SendCrossPromotionImpression(const std::string& action) {
  if (Host().empty()) return;
  const CrossPromotionManager& promotion = *CrossPromotionManager::Instance();
  const HttpFields fields{{"origin", "QF"},
                          {"target", promotion.TargetProjectCode},
                          {"id", promotion.TargetProjectID},
                          {"platform", Version_QF::Instance()->isAmazon ? "aws" : "android"},
                          {"action", action},
                          {"device_key", userInfo() ? userInfo()->br_uid : UserInfo_Jons().br_uid}};
  Service<HttpClient>().Send(HttpRequest::PostForm(Host() + "/mobile_xpromo/log.php", fields), {});
}
