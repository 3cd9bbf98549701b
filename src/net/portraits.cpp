// Profile pictures from the social network: kept in the data folder, one file for each user.
#include <algorithm>
#include <cctype>

#include "engine/draw/picture.h"
#include "engine/timer.h"
#include "net/network_manager.h"
#include "platform/configuration.h"
#include "platform/files.h"
#include "platform/http_client.h"

namespace {

constexpr std::size_t kLongestStub = 100;
constexpr std::size_t kLongestUserId = 128;
constexpr std::size_t kLargestPicture = 4 << 20;

// The id comes from outside and becomes a file name and part of an address. All the game's own
// files have a dot in their names; the local server's folder has none.
bool IsPlainToken(std::string_view id) {
  if (id == "server") return false;
  return !id.empty() && id.size() <= kLongestUserId && std::ranges::all_of(id, [](unsigned char c) {
    return (c < 0x80 && std::isalnum(c)) || c == '_' || c == '-';
  });
}

void Download(const std::string& id, const NetworkManager::ResponseImgDelegate& onLoaded) {
  const std::string address = NetworkManager::GetPictureURL(id);
  if (address.empty()) return;
  HttpRequest request = HttpRequest::Get(address);
  request.maxResponseBytes = kLargestPicture;
  const auto onDone = [id, onLoaded](const HttpResponse& response) {
    const auto picture = response.IsSuccess() ? Picture::FromBytes(response.body) : nullptr;
    if (picture && Service<Files>().Write(id, response.body)) onLoaded(picture);
  };
  Service<HttpClient>().Send(std::move(request), {WholeRun(), onDone});
}

}  // namespace

std::string NetworkManager::GetPictureURL(const std::string& userId) {
  const std::string& host = Service<Configuration>().socialPictureHost;
  if (host.empty() || !IsPlainToken(userId)) return {};
  return host + "/" + userId + "/picture?width=50&height=50";
}

// A stored file that is too short, or no picture, is fetched again.
void NetworkManager::GetImage(const std::string& userId, ResponseImgDelegate onLoaded) {
  if (!IsPlainToken(userId)) return;
  AfterRealTime(this, 0, [userId, onLoaded] {
    const std::string bytes = Service<Files>().Read(userId).value_or("");
    const auto picture = bytes.size() > kLongestStub ? Picture::FromBytes(bytes) : nullptr;
    picture ? onLoaded(picture) : Download(userId, onLoaded);
  });
}

bool NetworkManager::GetPortraitFromCache(const std::string& userId,
                                          const ResponseImgDelegate& setter) const {
  const auto found = userPictureDictionary.find(userId);
  const bool isCached = found != userPictureDictionary.end();
  setter(isCached ? found->second : nullptr);
  return isCached;
}

bool NetworkManager::IsPortraitExistInStorage(const std::string& userId) {
  return IsPlainToken(userId) && Service<Files>().Exists(userId);
}

void NetworkManager::GetPortraitFromStorage(const std::string& userId,
                                            Callback<const std::string&> onReady) {
  NotifierPortraitReady.Add(std::move(onReady));
  GetImage(userId, CacheAndNotify(userId));
}

void NetworkManager::RequestDownLoadPortrait(const std::string& userId,
                                             Callback<const std::string&> onReady) {
  NotifierPortraitReady.Add(std::move(onReady));
  Download(userId, CacheAndNotify(userId));
}

NetworkManager::ResponseImgDelegate NetworkManager::CacheAndNotify(const std::string& userId) {
  return {this, [this, userId](std::shared_ptr<const Picture> picture) {
            userPictureDictionary.emplace(userId, std::move(picture));
            NotifierPortraitReady(userId);
          }};
}
