// When a gift mission starts, the map travels to each of its three levels and a box lands there.
#include <exception>

#include "core/do_sequencer.h"
#include "engine/input/touchable.h"
#include "features/events/mission/stm_manger.h"
#include "lobby/lobby.h"
#include "lobby/map/stage_manager.h"
#include "net/network_manager.h"
#include "ui/audio_manager.h"
#include "ui/popup_layer.h"
#include "ui/sound_common.h"

namespace {

constexpr float kBeforeFirstBox = 0.5f;
constexpr float kAfterEachBox = 1;

// The sequence goes on after any other step that throws, but would wait for this one for ever.
DoWait ScrollTo(Lobby& lobby, int level) {
  return {{&lobby, [level](const Action& arrived) {
             try {
               StageManager::Instance()->ScrollToLevelBall(level, arrived);
             } catch (const std::exception& error) {
               LogError("[STM] Exception occured while ShowSTMFX {}", error.what());
               arrived();
             }
           }}};
}

}  // namespace

void Lobby::ShowSTMFX() {
  PopupLayer::ShowBlocker(false);
  doSequencer->Clear();
  doSequencer->Add(DoInstant{{this, [] { StageManager::Instance()->JumpToHome(); }}});
  doSequencer->Add(DoDelay{kBeforeFirstBox});
  for (int i = 0; i < STMManger::kGifts; ++i) {
    const int level = stmManager->GetGiftGIDByIndex(i);
    doSequencer->Add(ScrollTo(*this, level));
    doSequencer->Add(DoInstant{{this, [this, level, i] {
                                  AudioManager::PlayEffect(SoundCommon::GIFT_BOX_LAND);
                                  SpawnBox(level, i, false);
                                }}});
    doSequencer->Add(DoDelay{kAfterEachBox});
  }
  doSequencer->Add(ScrollTo(*this, NetworkManager::userInfo()->game_level));

  // The lobby is held only from here, where nothing can keep the sequence from its end.
  const Ref<Node> goTransparentBlocker = node->AddChild("MissionEffectBlocker");
  goTransparentBlocker->fillsParent = true;
  goTransparentBlocker->Add<Touchable>();
  StageManager::Instance()->isPicMove = true;
  doSequencer->StartSequence({this, [this, goTransparentBlocker] {
                                goTransparentBlocker->Destroy();
                                StageManager::Instance()->isPicMove = false;
                                // The time may have run out while the boxes fell.
                                if (!stmManager->IsAvailable()) RemoveAllGiftBoxes();
                                stmManager->OnFXFinished();
                              }});
}
