// Dulcie slides in on a tray to say that one of her missions is done.
#include <fmt/format.h>

#include <array>
#include <utility>

#include "engine/draw/text.h"
#include "engine/scene.h"
#include "engine/tween.h"
#include "puzzle/level/game_manager.h"
#include "ui/audio_manager.h"
#include "ui/locale_manager.h"
#include "ui/sound_common.h"
#include "ui/theme.h"

namespace {

struct Mission {
  const char* key;
  int count;
};

constexpr std::array kMissions{Mission{"Outgame_Description_Dulcie_DMisson_1", 1},
                               Mission{"Outgame_Description_Dulcie_DMisson_2", 2},
                               Mission{"Outgame_Description_Dulcie_DMisson_3", 1}};
// Missions are numbered from 1, as `idx` is, so this is the second entry of `kMissions`.
constexpr int kFunMission = 2;

constexpr float kTrayShows = 2.5f;
constexpr float kSlideSeconds = 0.3f;
constexpr float kOffScreen = 750;

}  // namespace

void GameManager::ShowDulcieTray(int idx) {
  // `std::exchange` sets the flag and hands back its old value, so mission 2 starts the tray once
  // and is then ignored while the flag stays set. The other missions don't touch the flag.
  if (idx == kFunMission && std::exchange(isShowFunMinssion, true)) return;
  StartRoutine(ShowDulcieTrayFX(idx));
}

Routine GameManager::ShowDulcieTrayFX(int idx) {
  // The tray is built on first use, kept in `DulcieTray` and reused by later calls.
  if (!DulcieTray) {
    DulcieTray = CurrentScene().interface.AddChild("DulcieTray");
    DulcieTray->anchor = Anchor::kTop;
    Card(Row(Portrait(Mascot::Cheer, 84), Paragraph().As(DulcieTrayText).Width(440)))
        .At(Anchor::kCenter, {0, -244})
        .AddTo(*DulcieTray);
  }
  // An `idx` outside 1 to 3 leaves the text as it was, though the tray still slides in. For `idx`
  // 2 the count is 2, and the text ends in "(2/2)".
  if (idx >= 1 && idx <= std::ssize(kMissions)) {
    const auto [key, count] = kMissions[idx - 1];
    DulcieTrayText->text = fmt::format("{0} ({1}/{1})", Tr(key, count), count);
  }
  DulcieTray->SetActive(true);
  DulcieTray->position.x = -kOffScreen;
  TweenAnchorPosX(*DulcieTray, 0, kSlideSeconds).SetEase(Ease::OutBack);
  AudioManager::PlayEffect(SoundCommon::DAILY_MISSION_SLIDE);
  // This wait includes the slide in: 2.2 seconds here and 0.3 for the slide out make 2.5 in all.
  co_await Wait(kTrayShows - kSlideSeconds);
  TweenAnchorPosX(*DulcieTray, kOffScreen, kSlideSeconds).SetEase(Ease::InBack);
  co_await Wait(kSlideSeconds);
  DulcieTray->SetActive(false);
}
