/*
 * Takes a picture of the screen and posts it as a form together with the level, the kind of build
 * and the app's short name. The button made in OnCreate starts RecordFrame, which waits a frame,
 * takes the screenshot and hands the form to the HttpClient. The outcome is logged and passed to
 * the caller's callback.
 */
#include "features/services/developer/screen_capture_and_send.h"

#include <fmt/format.h>

#include "engine/draw/screenshot.h"
#include "engine/run.h"
#include "engine/scene.h"
#include "platform/configuration.h"
#include "platform/device.h"
#include "platform/http_client.h"
#include "ui/theme.h"

namespace {

constexpr Vec2 kButtonPlace{300, -100};
constexpr float kButtonSize = 100;
constexpr int kSampleLevel = 2;

// Each field becomes a part opened by two dashes and the boundary; the same line with two more
// dashes ends the body. A fresh GUID as boundary keeps it from turning up inside the JPEG's bytes.
// The extra text of a part goes straight after its name, which lets the picture add a file name
// and its own content type.
HttpRequest MultipartForm(std::string uri, const HttpFields& fields, const std::string& jpeg) {
  const std::string boundary = NewGuid();
  HttpRequest request = HttpRequest::Get(std::move(uri));
  request.method = "POST";
  request.headers.emplace_back("Content-Type", "multipart/form-data; boundary=" + boundary);
  const auto addPart = [&](std::string_view name, std::string_view more, std::string_view content) {
    request.body +=
        fmt::format("--{}\r\nContent-Disposition: form-data; name=\"{}\"{}\r\n\r\n{}\r\n", boundary,
                    name, more, content);
  };
  for (const auto& [name, value] : fields) addPart(name, "", value);
  addPart("screenshot", "; filename=\"screenshot.jpg\"\r\nContent-Type: image/jpeg", jpeg);
  request.body += fmt::format("--{}--\r\n", boundary);
  return request;
}

}  // namespace

std::string ScreenCaptureAndSend::Endpoint() {
  const std::string& host = Service<Configuration>().screenshotUploadHost;
  return host.empty() ? "" : host + "/ambermoth/ad__min/level_screenshot_upload.php";
}

void ScreenCaptureAndSend::OnCreate() {
  const auto capture = [this] {
    StartRoutine(
        RecordFrame(Endpoint(), kSampleLevel, true, kAppName, {this, [] { RemindOfRetries(); }}));
  };
  node->fillsParent = true;
  node->sortingOrder = Layer::kOverlay;
  // Whether the button is hidden is settled once, when the component is created.
  Tile(Hue::Purple, Outlined(Verbatim("Capture"), 20))
      .Pad(4)
      .Size(kButtonSize, kButtonSize)
      .OnTap(capture)
      .Named("Capture")
      .Inside(Anchor::kTopLeft, kButtonPlace)
      .Hidden(Endpoint().empty())
      .AddTo(*node);
}

// The arguments are taken by value, because the routine goes on after the caller's own have gone
// out of scope.
Routine ScreenCaptureAndSend::RecordFrame(std::string uri, int level, bool isDev,
                                          std::string appName, Callback<bool> onComplete) {
  co_await NextFrame();
  const HttpFields fields{{"level", std::to_string(level)},
                          {"version", isDev ? "development" : "production"},
                          {"app_name_abbrev", appName}};
  // Holds its own copy of the callback, since the answer comes after the routine has ended. A
  // failure is reported too, as false.
  const auto answered = [onComplete](const HttpResponse& response) {
    response.IsSuccess() ? LogInfo("Finished Uploading Screenshot")
                         : LogWarning("[DEV] {}", response.Problem());
    onComplete(response.IsSuccess());
  };
  Service<HttpClient>().Send(MultipartForm(uri, fields, TakeScreenshot().ToJpeg()),
                             {WholeRun(), answered});
}

void ScreenCaptureAndSend::RemindOfRetries() {
  LogInfo("결과에 따라 재시도 또는 목록 따로 뒀다가 다시 보낼 수 있도록 해주세요. ");
}
