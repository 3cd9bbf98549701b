// The banner that stays up for as long as the player's progress cannot be written.
#include "core/progress_keeper.h"
#include "engine/run.h"
#include "engine/scene.h"
#include "platform/files.h"
#include "platform/settings_store.h"
#include "ui/theme.h"

void ProgressKeeper::WarnWhileUnsaved() {
  const bool isUnsaved =
      Service<SettingsStore>().HasCommitFailed() || Service<Files>().HasLastWriteFailed();
  if (isUnsaved && !warning) {
    warning = CurrentScene().interface.AddChild("SaveWarning");
    warning->fillsParent = true;
    warning->sortingOrder = Layer::kOverlay;
    Tile(Hue::Red, Outlined("Storage_Cannot_Save", 24))
        .Pad(20, 10)
        .Inside(Anchor::kTop, {0, -180})
        .AddTo(*warning);
  }
  if (warning) warning->SetActive(isUnsaved);
}
