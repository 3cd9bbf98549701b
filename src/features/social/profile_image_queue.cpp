/*
 * Steps a queue of picture requests once a frame. OnFrame moves the front reservation into
 * loading, Load fetches it, and the answer empties loading so that the next can start. Reserving
 * for a sprite first cancels what was reserved for it before, so a sprite has at most one place in
 * the queue.
 */
#include "features/social/profile_image_queue.h"

#include "engine/clock.h"
#include "engine/draw/sprite.h"
#include "net/picture_fetcher.h"
#include "platform/safety.h"

namespace {

constexpr float kPauseBetweenPictures = 0.1f;
constexpr int kPictureSize = 76;

}  // namespace

void ProfileImageQueue::ReserveDownloadProfileImage(std::string fbID, std::string url,
                                                    Ref<Sprite> targetImage) {
  // Comes before the check of the id, so that a row reused for a friend with an unusable id still
  // cannot receive the former friend's picture.
  CancelReserveDownloadProfileImage(targetImage);
  // The id comes from outside, and becomes a file name.
  if (!IsSafeFileName(fbID)) return;
  waiting.push_back({std::move(fbID), std::move(url), std::move(targetImage)});
}

void ProfileImageQueue::CancelReserveDownloadProfileImage(const Ref<Sprite>& targetImage) {
  std::erase_if(waiting, [&](const Reservation& other) { return other.target == targetImage; });
  // A fetch under way is not stopped. It only loses its target, and the queue moves on when it
  // answers.
  if (loading && loading->target == targetImage) loading->target = nullptr;
}

void ProfileImageQueue::OnFrame() {
  // Held at zero during a fetch, which makes the test below return and keeps a second fetch from
  // starting. The pause therefore counts from the end of a fetch.
  idleSeconds = loading ? 0 : idleSeconds + UnscaledDeltaTime();
  if (waiting.empty() || idleSeconds <= kPauseBetweenPictures) return;
  idleSeconds = 0;
  loading = std::move(waiting.front());
  waiting.pop_front();
  Load();
}

void ProfileImageQueue::Load() {
  const auto fetched = [this](const std::shared_ptr<const Picture>& picture) {
    if (picture && loading->target) loading->target->picture = picture;
    loading.reset();
  };
  FetchAndKeepPicture(loading->url, loading->fbID + ".jpg", kPictureSize, {this, fetched});
}
