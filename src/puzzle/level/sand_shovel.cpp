// The sand shovel, which exchanges any two pieces without using a move.
#include "core/board/hexa_object_define.h"
#include "core/records/user_records.h"
#include "engine/draw/sprite.h"
#include "engine/effect.h"
#include "engine/timer.h"
#include "engine/tween.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/level/input_manager.h"
#include "puzzle/level/timeline_manager.h"
#include "puzzle/level/tutorial_manager.h"
#include "puzzle/match/match_manager.h"
#include "puzzle/obstacles/pumpkin.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

// One piece's journey, in seconds from the moment it is dug up.
constexpr float kSetsOut = 0.417f;
constexpr float kCarrySeconds = 0.5f;
// 0.417 + 0.5 = 0.917 seconds, well before the piece is shown again at `kIsDown`.
constexpr float kArrives = kSetsOut + kCarrySeconds;
constexpr float kIsDown = 1.334f;
// The second piece is this far behind the first.
constexpr float kSecondLag = 0.2f;

}  // namespace

// A layer other than a bubble rules the piece out, whatever lies beneath it. Pumpkins pass at
// `modeIndex` 0, or at another index if they are marked `isRemoveAble`.
bool InputManager::CanShovel(const HexaObject& piece) {
  const HexaObjectAttribute& kind = piece.hexaObjectAttribute;
  if (kind.HasLayer() && kind.obstacleLayerType != ObstacleLayerType::Bubble) return false;
  const bool isSmallPumpkin = kind.obstacleType == ObstacleType::Pumpkin && kind.modeIndex == 0;
  return kind.isRemoveAble || isSmallPumpkin || kind.obstacleType == ObstacleType::BringDown_1 ||
         kind.obstacleType == ObstacleType::Shield;
}

// The first call remembers a piece in `shovelObject` and the second exchanges it with another. A
// second call with the same piece returns at once, so it moves no tutorial step on either.
void InputManager::UseSapItem(Ref<HexaObject> piece, bool isTutorial) {
  if (piece == shovelObject) return;
  const bool isFirstPick = !shovelObject;
  if (isFirstPick) {
    shovelObject = piece;
    piece->StartWildAni();
    if (isTutorial) ReportTaughtUse("Sand Shovel Used-1");
  } else {
    ExchangeWithShovel(shovelObject, piece, isTutorial);
  }
  if (!isTutorial) return;
  TutorialManager::Instance()->CLoseNextStep();
  if (isFirstPick) piece->SetTutorialBlock();
}

void InputManager::ResetShovelObject() {
  if (shovelObject) shovelObject->InitBlock();
  shovelObject = nullptr;
}

void InputManager::ExchangeWithShovel(Ref<HexaObject> first, Ref<HexaObject> second,
                                      bool isTutorial) {
  const DataPos from = first->Cell();
  const DataPos to = second->Cell();
  BeginItemUse();
  ResetShovelObject();
  StartRoutine(Carry(first, to));
  After(this, kSecondLag, [this, second, from] { StartRoutine(Carry(second, from)); });
  After(this, kSetsOut, [isTutorial] { ReportItemUse(ItemId::kSandShovel, isTutorial); });
  // By 1.117 seconds both likenesses have arrived. The exchange must come before the first
  // `PutDown` at 1.334, which places the piece by its own cell.
  After(this, kSecondLag + kArrives,
        [from, to] { CreateManager::Instance()->ConvertBlockData(from, to); });
  After(this, kIsDown, [first] {
    LeaveAiming();
    PutDown(*first);
  });
  // The matches are checked after both pieces are back in view and the item use has ended.
  // `Sap_End` is set last, when the bring-down checks have been made.
  After(this, kSecondLag + kIsDown, [this, first, second] {
    PutDown(*second);
    EndItemUse();
    MatchManager::Instance()->CheckBringDown(second);
    MatchManager::Instance()->CheckBringDown(first);
    TimelineManager::Instance()->SetEventType(EventType::Sap_End);
  });
}

// The shovel carries a likeness, while the piece itself waits unseen.
Routine InputManager::Carry(Ref<HexaObject> piece, DataPos to) {
  const Ref<Effect> shovel = ShowItemEffect("FX_ToyShove", "ToyShove1", piece->Cell(), kIsDown);
  shovel->SetPicture("Block", piece->objImg->name);
  // `CanShovel` turns down layers other than a bubble, so one layer picture is enough for a piece
  // that it has passed.
  shovel->SetPicture("LayerImage", piece->hexaObjectAttribute.HasLayer() ? "pieces/bubble" : "");
  piece->SetActive(false);
  AudioManager::PlayEffect(SoundCommon::INGAME_ITEM_SHOVEL_UP);
  co_await Wait(kSetsOut);
  // The tween moves the effect's node, not the piece's. The piece stays where it was until
  // `PutDown` moves it in one step.
  TweenAnchorPos(*shovel->node, ObjectUtils::GetPos(to.x, to.y), kCarrySeconds);
  co_await Wait(kCarrySeconds);
  AudioManager::PlayEffect(SoundCommon::INGAME_ITEM_SHOVEL_DOWN);
  shovel->Play("ToyShove2");
}

// Reads the cell anew instead of being told the target, so the board data must already be
// exchanged. The cell is then reported to `MatchManager` as changed.
void InputManager::PutDown(HexaObject& piece) {
  const DataPos cell = piece.Cell();
  piece.SetActive(true);
  piece.node->position = ObjectUtils::GetPos(cell.x, cell.y);
  MatchManager::Instance()->AddChangedPosition(cell.x, cell.y);
}
