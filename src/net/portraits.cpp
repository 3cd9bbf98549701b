// Profile pictures from the social network, kept on the device under the user's id.
#include <algorithm>
#include <cctype>

#include "engine/run.h"
#include "net/network_manager.h"
#include "net/picture_fetcher.h"
#include "platform/configuration.h"

namespace {

constexpr std::size_t kLongestUserId = 128;
// In interface units. The fetcher allows two pixels for each, so a portrait is decoded to at most
// 340 pixels on its longer side.
constexpr int kLargestPortrait = 170;

// The id comes from outside and becomes part of an address.
bool IsPlainToken(std::string_view id) {
  // The unsigned char matters, as std::isalnum is undefined for negative values. The 0x80 test
  // keeps the locale from letting in other letters. A slash, dot, percent sign or question mark
  // fails, so an id can neither change the path nor add to the query.
  return !id.empty() && id.size() <= kLongestUserId && std::ranges::all_of(id, [](unsigned char c) {
    return (c < 0x80 && std::isalnum(c)) || c == '_' || c == '-';
  });
}

}  // namespace

std::string NetworkManager::GetPictureURL(const std::string& userId) {
  const std::string& host = Service<Configuration>().socialPictureHost;
  if (host.empty() || !IsPlainToken(userId)) return {};
  return host + "/" + userId + "/picture?width=50&height=50";
}

// onLoaded runs only with a real picture: a refused id or a failed fetch ends in silence. Without
// a configured host the address is empty, yet a portrait already kept on the device still loads,
// because the file is tried first.
void NetworkManager::GetImage(const std::string& userId, ResponseImgDelegate onLoaded) {
  if (!IsPlainToken(userId)) return;
  const auto fetched = [onLoaded](const std::shared_ptr<const Picture>& picture) {
    if (picture) onLoaded(picture);
  };
  FetchAndKeepPicture(GetPictureURL(userId), userId, kLargestPortrait, {this, fetched});
}

// Looks in memory only, and calls setter before it returns, with null when the portrait is not
// there.
bool NetworkManager::GetPortraitFromCache(const std::string& userId,
                                          const ResponseImgDelegate& setter) const {
  const auto found = userPictureDictionary.find(userId);
  const bool isCached = found != userPictureDictionary.end();
  setter(isCached ? found->second : nullptr);
  return isCached;
}

bool NetworkManager::IsPortraitExistInStorage(const std::string& userId) {
  return IsPlainToken(userId) && IsPictureKept(userId);
}

void NetworkManager::GetPortraitFromStorage(const std::string& userId,
                                            Callback<const std::string&> onReady) {
  // The listener joins before the fetch starts. The notifier is shared by all portraits and passes
  // the id of the one that arrived, so a listener has to compare it with the id it wants.
  NotifierPortraitReady.Add(std::move(onReady));
  GetImage(userId, CacheAndNotify(userId));
}

void NetworkManager::RequestDownLoadPortrait(const std::string& userId,
                                             Callback<const std::string&> onReady) {
  NotifierPortraitReady.Add(std::move(onReady));
  GetImage(userId, CacheAndNotify(userId));
}

NetworkManager::ResponseImgDelegate NetworkManager::CacheAndNotify(const std::string& userId) {
  return {this, [this, userId](std::shared_ptr<const Picture> picture) {
            // emplace leaves an existing entry alone, so when two requests for one user overlap,
            // the first picture stays and the second is dropped. The entry is made before the
            // notice, so that listeners can read it with GetPortraitFromCache.
            userPictureDictionary.emplace(userId, std::move(picture));
            NotifierPortraitReady(userId);
          }};
}
