/*
 * Plays the part of an advertisement from loading to closing and reports each step through the
 * callbacks of the ad. Load settles after a delay whether there is something to show; Show uses
 * that up and puts an AdCard over the scene. A rewarded card counts down in OnFrame and then
 * grants the reward, while any other can be continued from the start and grants none.
 */
#include "standins/ads/local_ad_network.h"

#include <cmath>
#include <utility>

#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/input/touchable.h"
#include "engine/run.h"
#include "engine/scene.h"
#include "engine/timer.h"
#include "platform/device.h"
#include "ui/theme.h"
#include "ui/widgets/progress_bar.h"

namespace {

constexpr float kVideoSeconds = 3;
constexpr Color kScreen = Color::Hex(0x241c4a);

class AdCard final : public Component {
 public:
  AdCard(LocalAd& ad, bool isRewarded) : ad(ad), isPlaying(isRewarded) {}

 private:
  void OnCreate() override {
    KeepAcrossScenes(*node);
    node->fillsParent = true;
    node->sortingOrder = Layer::kOverlay + 50;
    node->Add<Sprite>(kScreen);
    node->Add<Touchable>();
    const Widget progress = Column(Bar(Hue::Purple).Width(480).As(bar), Label().As(status));
    Card(Column(Heading("StandIn_Ad_Title"), Portrait(Mascot::Wink),
                Paragraph("StandIn_Ad_Description"), progress.Hidden(!isPlaying),
                Button("Button_Continue", Hue::Green, &AdCard::Close).As(done).Hidden(isPlaying))
             .Pad(24))
        .Width(640)
        .At(Anchor::kCenter)
        .AddTo(*node);
    RoundButton("glyphs/close", Hue::Grey, &AdCard::Close)
        .Named("Close")
        .Inside(Anchor::kTopRight, {-24, -24})
        .AddTo(*node);
    // Before the game looks at the keys, so that the dialog underneath stays open.
    Engine::Current().OnFrameBegin.Add(this, &AdCard::TakeBackKey);
  }

  void OnFrame() override {
    if (!isPlaying) return;
    played += UnscaledDeltaTime();
    bar->Set(played, kVideoSeconds);
    // Rounded up, so it starts at 3 and reads 1 until the time is over.
    status->text = Tr("StandIn_Ad_Wait", static_cast<int>(std::ceil(kVideoSeconds - played)));
    if (played < kVideoSeconds) return;
    // Cleared before the reward is given, so that later frames return at the top and it is given
    // once.
    isPlaying = false;
    status->text = Tr("StandIn_Ad_Earned");
    done->SetActive(true);
    ad->rewarded({.type = "reward", .amount = 1});
  }

  void TakeBackKey() {
    if (!Input::Get().BackPressed()) return;
    Input::Get().Swallow(Key::Escape);
    Close();
  }

  void Close() {
    // The card is switched off below, so a second call ends here and closed is reported once.
    if (!node->IsActiveSelf()) return;
    node->SetActive(false);
    node->Destroy();
    ad->closed();
  }

  Ref<LocalAd> ad;
  bool isPlaying;
  float played = 0;
  Ref<ProgressBar> bar;
  Ref<Text> status;
  Ref<Node> done;
};

}  // namespace

void LocalAd::Load(const AdRequest& request, std::string_view /*unitId*/) {
  requests.push_back(request);
  AfterRealTime(this, loadSeconds, [this] {
    // Decided when the delay is over, so failsToLoad and the connection count as they are then,
    // not as they were at the call.
    isLoaded = !failsToLoad && Service<Device>().IsInternetReachable();
    isLoaded ? loaded() : failedToLoad("No advertisement to show");
  });
}

void LocalAd::Show() {
  // Each showing uses up one load; without a new one, Show does nothing and reports nothing.
  if (!std::exchange(isLoaded, false)) return;
  CurrentScene().interface.AddChild("AdCard").Add<AdCard>(*this, isRewarded);
  opened();
  started();
}
