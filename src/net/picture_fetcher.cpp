/*
 * Brings a picture from the device or the web and decodes it to the size it will be shown at. Both
 * public fetches end in Download, and every picture that reaches the caller has passed through
 * Decode. FileOf decides whether a name may be kept, and an empty path then means "keep nothing"
 * all the way down. The inner callbacks belong to the whole run and carry copies of what they
 * need, since they outlive the call that made them.
 */
#include "net/picture_fetcher.h"

#include <limits>
#include <utility>

#include "engine/draw/picture_decoder.h"
#include "engine/run.h"
#include "engine/timer.h"
#include "platform/files.h"
#include "platform/http_client.h"
#include "platform/safety.h"

namespace {

// In bytes: 2 << 20 is 2,097,152, or 2 MiB.
constexpr std::size_t kLargestFile = 2 << 20;
constexpr double kLongestWait = 20;
// On the largest screens.
constexpr int kPixelsPerUnit = 2;

// Empty where nothing is to be kept.
std::string FileOf(std::string_view name) {
  return IsSafeFileName(name) ? "pictures/" + std::string(name) : std::string();
}

// The limit is in pixels: a shownSize of 170 allows a longer side of 340. kOwnSize is 0, which
// would multiply to a limit of 0, so it is turned into the largest int instead.
void Decode(std::string bytes, int shownSize, PictureCallback onDone) {
  const int longestSide =
      shownSize == kOwnSize ? std::numeric_limits<int>::max() : shownSize * kPixelsPerUnit;
  RunState<PictureDecoder>().Decode(std::move(bytes), longestSide, std::move(onDone));
}

void Download(const std::string& address, const std::string& file, int shownSize,
              const PictureCallback& onDone) {
  if (!IsWebAddress(address)) {
    // A delay of 0 still puts the answer off, which keeps the promise that onDone runs in a later
    // frame and not inside this call.
    AfterRealTime(WholeRun(), 0, [onDone] { onDone(nullptr); });
    return;
  }
  HttpRequest request = HttpRequest::Get(address);
  request.maxResponseBytes = kLargestFile;
  request.timeout = kLongestWait;
  const auto answered = [file, shownSize, onDone](const HttpResponse& response) {
    if (!response.IsSuccess() || response.body.size() > kLargestFile) return onDone(nullptr);
    const auto decoded = [file, bytes = response.body, onDone](const auto& picture) {
      // Written only once the bytes have proved to decode, so a broken answer never replaces a
      // kept file. The downloaded bytes are kept, not the reduced picture, so a later request may
      // ask for a larger size.
      if (picture && !file.empty()) Service<Files>().Write(file, bytes);
      onDone(picture);
    };
    Decode(response.body, shownSize, {WholeRun(), decoded});
  };
  Service<HttpClient>().Send(std::move(request), {WholeRun(), answered});
}

}  // namespace

void FetchPicture(const std::string& address, int shownSize, PictureCallback onDone) {
  Download(address, {}, shownSize, onDone);
}

void FetchAndKeepPicture(const std::string& address, const std::string& name, int shownSize,
                         PictureCallback onDone) {
  const std::string file = FileOf(name);
  auto kept = file.empty() ? std::nullopt : Service<Files>().Read(file);
  if (!kept) return Download(address, file, shownSize, onDone);
  const auto decoded = [address, file, shownSize, onDone](const auto& picture) {
    // A kept file that no longer decodes counts as missing: it is downloaded again, and
    // overwritten if the new one decodes.
    picture ? onDone(picture) : Download(address, file, shownSize, onDone);
  };
  Decode(*std::move(kept), shownSize, {WholeRun(), decoded});
}

bool IsPictureKept(std::string_view name) {
  const std::string file = FileOf(name);
  return !file.empty() && Service<Files>().Exists(file);
}
