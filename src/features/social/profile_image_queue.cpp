#include "features/social/profile_image_queue.h"

#include "engine/clock.h"
#include "engine/draw/picture.h"
#include "engine/draw/sprite.h"
#include "platform/files.h"
#include "platform/http_client.h"
#include "platform/safety.h"

namespace {

constexpr float kPauseBetweenPictures = 0.1f;
constexpr std::size_t kLargestPicture = 4 << 20;

}  // namespace

void ProfileImageQueue::ReserveDownloadProfileImage(std::string fbID, std::string url,
                                                    Ref<Sprite> targetImage) {
  CancelReserveDownloadProfileImage(targetImage);
  // The id comes from outside, and becomes a file name.
  if (!IsSafeFileName(fbID) || fbID.find('.') != std::string::npos) return;
  waiting.push_back({std::move(fbID), std::move(url), std::move(targetImage)});
}

void ProfileImageQueue::CancelReserveDownloadProfileImage(const Ref<Sprite>& targetImage) {
  std::erase_if(waiting, [&](const Reservation& other) { return other.target == targetImage; });
  if (loading && loading->target == targetImage) loading->target = nullptr;
}

void ProfileImageQueue::OnFrame() {
  idleSeconds = loading ? 0 : idleSeconds + UnscaledDeltaTime();
  if (waiting.empty() || idleSeconds <= kPauseBetweenPictures) return;
  idleSeconds = 0;
  loading = std::move(waiting.front());
  waiting.pop_front();
  Load();
}

void ProfileImageQueue::Load() {
  const std::string file = loading->fbID + ".jpg";
  const std::optional<std::string> cached = Service<Files>().Read(file);
  if ((cached && Deliver(*cached)) || !IsWebAddress(loading->url)) return loading.reset();

  HttpRequest request = HttpRequest::Get(loading->url);
  request.maxResponseBytes = kLargestPicture;
  const auto onDone = [this, file](const HttpResponse& response) {
    if (response.IsSuccess() && Deliver(response.body)) Service<Files>().Write(file, response.body);
    loading.reset();
  };
  Service<HttpClient>().Send(std::move(request), {this, onDone});
}

bool ProfileImageQueue::Deliver(const std::string& bytes) const {
  const auto picture = Picture::FromBytes(bytes);
  if (picture && loading->target) loading->target->picture = picture;
  return picture != nullptr;
}
