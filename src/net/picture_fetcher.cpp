#include "net/picture_fetcher.h"

#include "engine/draw/picture.h"
#include "engine/run.h"
#include "engine/timer.h"
#include "platform/files.h"
#include "platform/http_client.h"
#include "platform/safety.h"

namespace {

constexpr std::size_t kLargestFile = 4 << 20;
constexpr double kLongestWait = 20;

// Empty where nothing is to be kept.
std::string FileOf(std::string_view name) {
  return IsSafeFileName(name) ? "pictures/" + std::string(name) : std::string();
}

void AnswerLater(const PictureCallback& onDone, std::shared_ptr<const Picture> picture) {
  AfterRealTime(WholeRun(), 0, [onDone, picture = std::move(picture)] { onDone(picture); });
}

void Download(const std::string& address, const std::string& file, const PictureCallback& onDone) {
  if (!IsWebAddress(address)) return AnswerLater(onDone, nullptr);
  HttpRequest request = HttpRequest::Get(address);
  request.maxResponseBytes = kLargestFile;
  request.timeout = kLongestWait;
  const auto answered = [file, onDone](const HttpResponse& response) {
    const bool isSound = response.IsSuccess() && response.body.size() <= kLargestFile;
    const auto picture = isSound ? Picture::FromBytes(response.body) : nullptr;
    if (picture && !file.empty()) Service<Files>().Write(file, response.body);
    onDone(picture);
  };
  Service<HttpClient>().Send(std::move(request), {WholeRun(), answered});
}

}  // namespace

void FetchPicture(const std::string& address, PictureCallback onDone) {
  Download(address, {}, onDone);
}

void FetchAndKeepPicture(const std::string& address, const std::string& name,
                         PictureCallback onDone) {
  const std::string file = FileOf(name);
  const auto bytes = file.empty() ? std::nullopt : Service<Files>().Read(file);
  const auto kept = bytes ? Picture::FromBytes(*bytes) : nullptr;
  kept ? AnswerLater(onDone, kept) : Download(address, file, onDone);
}

bool IsPictureKept(std::string_view name) {
  const std::string file = FileOf(name);
  return !file.empty() && Service<Files>().Exists(file);
}
