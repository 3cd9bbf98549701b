/*
 * Turns the finger's state on each frame into swaps and item uses. OnFrame first decides whether
 * the board is listening at all, and if not, drops any touch in progress. Otherwise one handler
 * gets the frame: the tutorial first, then aiming if an aimed item is armed, then the swap
 * gesture. A swap keeps the pressed piece in firstPick until the finger reaches another one, while
 * aiming shows a preview during the hold and acts on release. The two items that are not aimed act
 * on the press itself.
 */
#include "puzzle/level/input_manager.h"

#include <algorithm>
#include <utility>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "engine/animator.h"
#include "engine/input/input.h"
#include "engine/pool.h"
#include "engine/scene.h"
#include "features/services/developer/developer_panel.h"
#include "puzzle/board/board_pools.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/item_effects.h"
#include "puzzle/level/timeline_manager.h"
#include "puzzle/level/tutorial_manager.h"
#include "ui/audio_manager.h"
#include "ui/popup_define.h"
#include "ui/sound_common.h"

// One row of the table in ArmedAimedItem. Holding the flag, the use and the reach as pointers lets
// HandleAiming and the tutorial run whichever item is armed without naming it.
struct InputManager::AimedItem {
  bool GlobalDataManager::* isArmed;
  const char* effect;
  const char* idleTrigger;
  void (InputManager::*use)(Ref<HexaObject>, bool);
  // What it would hit besides the piece under the finger.
  BlockList (*reach)(const Ref<HexaObject>&);
};

namespace {

constexpr float kFingerDepth = -1900;
constexpr float kPreviewScale = 1.15f;

Ref<HexaObject> PlaceholderAt(DataPos cell) {
  for (const Ref<HexaObject>& placeholder : CreateManager::Instance()->fakeBlocks) {
    if (placeholder->Cell() == cell) return placeholder;
  }
  return nullptr;
}

Ref<HexaObject> TouchedPiece() {
  const Transform toBoard = CreateManager::Instance()->LiveBlocks().ScreenTransform().Inverse();
  // The touch is taken into board space and measured from cell (0, 0), then rounded to the nearest
  // cell. Rows count downwards while y grows upwards, hence the minus: an offset of 1.4 widths and
  // -2.6 heights gives cell (1, 3).
  const Vec2 fromCorner = toBoard.Apply(Input::Get().TouchPosition()) - ObjectUtils::GetPos(0, 0);
  const DataPos cell{static_cast<int>(std::lround(fromCorner.x / GlobalDataManager::BlockWidth)),
                     static_cast<int>(std::lround(-fromCorner.y / GlobalDataManager::BlockHeight))};
  // A real piece comes before a placeholder on the same cell. The result is null where there is
  // neither.
  return BlockAt(cell) ? BlockAt(cell) : PlaceholderAt(cell);
}

// A remembered piece may have left its cell since it was picked, so the board is asked again. Null
// and placeholders fail too.
bool IsOnBoard(const Ref<HexaObject>& piece) { return piece && BlockAt(piece->Cell()) == piece; }

bool CanCut(const HexaObjectAttribute& piece) { return piece.isRemoveAble && !piece.HasLayer(); }

bool IsPlayersTurn() {
  return !Globals().isCheckingTurn && Globals().INGAME_STATE == GameGlobalData::GAME_PLAY;
}

// After several missed swaps a hint insists on its own two pieces.
bool IsHintForced() {
  const Ref<HintManager> hints = HintManager::Instance();
  // IsHinted reads nowHintList without a check, so callers must have had true from here first.
  return hints->isForceHint && hints->nowHintList;
}

bool IsHinted(const HexaObject& piece) {
  const auto& hint = *HintManager::Instance()->nowHintList;
  return piece.Cell() == hint.moveBlock->Cell() || piece.Cell() == hint.targetBlock->Cell();
}

void Swap(const Ref<HexaObject>& first, const Ref<HexaObject>& second) {
  // Leaving ReadyInput makes OnFrame drop the finger from the next frame on, until the timeline is
  // ready again.
  TimelineManager::Instance()->SetEventType(EventType::Swap_Start);
  HintManager::Instance()->StopHint();
  MoveManager::Instance()->SwapBlock(first, second);
}

}  // namespace

const InputManager::AimedItem* InputManager::ArmedAimedItem() {
  static constexpr AimedItem kItems[] = {
      {&GlobalDataManager::isPunchGunButton, "FX_PunchGun", "PunchGunIdle",
       &InputManager::UsePunchGunItem, [](const Ref<HexaObject>&) { return BlockList{}; }},
      {&GlobalDataManager::isNetButton, "FX_NetGun", "NetGunIdle", &InputManager::UseNetGunItem,
       [](const Ref<HexaObject>& piece) { return DestroyManager::GetTriangleOnlyBlocks(piece); }},
      {&GlobalDataManager::isDartButton, "FX_Dart", "DartIdle", &InputManager::UseDartItem,
       &GetDartBlocks},
  };
  const GlobalDataManager& board = *GlobalDataManager::Instance();
  // If several flags are set, the first in the table wins.
  for (const AimedItem& item : kItems) {
    if (board.*item.isArmed) return &item;
  }
  return nullptr;
}

void InputManager::OnCreate() { DefineItemEffects(); }

void InputManager::OnFrame() {
  HintManager::Instance()->initHintManager();
  GameManager::Instance()->ShowJackIdle();

  if (!TimelineManager::Instance()->Is(EventType::ReadyInput) || isItemActive ||
      POPUP_DEFINE::IsDisplayed() || DeveloperPanel::IsTouched()) {
    ForgetTouch();
  } else if (Globals().isTutorial) {
    HandleTutorial();
  } else if (const AimedItem* item = ArmedAimedItem()) {
    HandleAiming(*item);
  } else {
    HandleSwapGesture();
  }
}

// Whatever has come between the finger and the board, the release will not be meant for it.
void InputManager::ForgetTouch() {
  ResetDownUpAttrs();
  if (std::exchange(isItemTouchDown, false)) ResetItemFingerEffect();
}

void InputManager::HandleSwapGesture() {
  const Input& input = Input::Get();
  // Lifting the finger ends the gesture, so a swap needs one unbroken drag.
  if (!input.TouchHeld()) return ResetDownUpAttrs();
  const Ref<HexaObject> piece = TouchedPiece();
  // Passing over a hole keeps firstPick, and the drag can go on from there.
  if (!piece) return;
  if (input.TouchBegan()) {
    Press(piece);
  } else if (IsOnBoard(firstPick) && IsPlayersTurn() && !Globals().isUseInGameItem) {
    DragOnto(piece);
  }
}

void InputManager::Press(const Ref<HexaObject>& piece) {
  const Ref<GlobalDataManager> board = GlobalDataManager::Instance();
  if (board->isScssorsButton) {
    if (CanCut(piece->hexaObjectAttribute)) UseSissorItem(piece, false);
  } else if (board->isSapButton) {
    if (CanShovel(*piece)) UseSapItem(piece, false);
  } else if (!IsHintForced() || IsHinted(*piece)) {
    // While a hint is forced, a press on any other piece picks nothing, and the drag that follows
    // has no effect.
    firstPick = piece;
  }
}

void InputManager::DragOnto(const Ref<HexaObject>& piece) {
  const HexaObjectAttribute& from = firstPick->hexaObjectAttribute;
  const HexaObjectAttribute& to = piece->hexaObjectAttribute;
  // Resting on the same piece or crossing one that can't be swapped keeps the pick.
  if (piece == firstPick || !from.isSwapAble || !to.isSwapAble) return;
  // The pick is given up before the remaining tests, so a jump to a distant cell or to a piece
  // outside a forced hint ends the gesture. The player has to press again.
  const Ref<HexaObject> first = std::exchange(firstPick, nullptr);
  if (!ObjectUtils::IsAroundPosition(from.x, from.y, to.x, to.y)) return;
  if (IsHintForced()) {
    if (!IsHinted(*piece)) return;
    FacebookManager::SendAppEventMissmatchShow("MATCH");
  }
  Swap(first, piece);
}

void InputManager::HandleAiming(const AimedItem& item) {
  const Input& input = Input::Get();
  if (input.TouchBegan()) {
    isItemTouchDown = true;
    ResetItemFingerEffect();
    ItemFingerAniObject = BoardInterfacePool().Spawn(item.effect, CurrentScene().world);
    ItemFingerAniObject->Get<Animator>()->SetTrigger(item.idleTrigger);
  }
  // Set just by a press seen here, so a finger that was already down when the item was armed
  // neither aims nor cancels.
  if (!isItemTouchDown) return;

  Ref<HexaObject> target = TouchedPiece();
  if (target && !IsAbleToUseItem(*target)) target = nullptr;
  if (input.TouchHeld()) {
    if (ItemFingerAniObject)
      ItemFingerAniObject->position = ScreenToWorld(input.TouchPosition()).WithZ(kFingerDepth);
    // The preview is rebuilt when the target changes, not on each frame of the hold. A null target
    // clears it.
    if (target != ItemMoveBlock) Preview(item, target);
    return;
  }
  isItemTouchDown = false;
  // Scales and finger effect are reset before the item acts. The local target keeps its own
  // reference, since this clears ItemMoveBlock.
  ResetItemFingerEffect();
  // A touch that the system cancels leaves the item armed. Only a real release without a valid
  // target calls the item off.
  if (input.TouchCancelled()) return;
  if (target) {
    (this->*item.use)(target, false);
  } else {
    CancelItem();
  }
}

void InputManager::Preview(const AimedItem& item, const Ref<HexaObject>& piece) {
  ClearPreview();
  if (!piece) return;
  ItemMoveBlock = piece;
  MoveListBlock = item.reach(piece);
  // The reach may be empty, as with the punch gun, so the aimed piece is added to be enlarged too.
  AddOnce(MoveListBlock, piece);
  for (const Ref<HexaObject>& hit : MoveListBlock) hit->node->SetScale(kPreviewScale);
}

void InputManager::ClearPreview() {
  ItemMoveBlock = nullptr;
  // The list is emptied as it is walked, so calling this again without a new preview changes
  // nothing.
  for (const Ref<HexaObject>& hit : std::exchange(MoveListBlock, {})) hit->node->SetScale(1);
}

void InputManager::ResetItemFingerEffect() {
  ClearPreview();
  Pool::Despawn(std::exchange(ItemFingerAniObject, nullptr));
}

void InputManager::CancelItem() {
  // Once the item is acting on the board it is too late to call it off.
  if (isItemActive) return;
  AudioManager::PlayEffect(SoundCommon::BUTTON_CLICK);
  ResetShovelObject();
  EndItemUse();
  LeaveAiming();
  Globals().isCheckItemTurn = false;
}

// A release forgets nothing here, so the two cells may also be tapped one after the other.
void InputManager::HandleTutorial() {
  if (!Input::Get().TouchHeld() || !IsPlayersTurn()) return;
  const Ref<HexaObject> piece = TouchedPiece();
  const Ref<TutorialManager> tutorial = TutorialManager::Instance();
  // Any cell outside the step's movePos is ignored, and the piece picked before stays picked.
  if (!piece || std::ranges::count(tutorial->movePos, piece->Cell()) == 0) return;

  if (Globals().isUseInGameItem) {
    UseItemInTutorial(piece);
  } else if (!IsOnBoard(tutorialObject)) {
    // Also replaces an earlier pick that is no longer on the board.
    tutorialObject = piece;
  } else if (piece != tutorialObject) {
    tutorial->CloseTutorial();
    Swap(std::exchange(tutorialObject, nullptr), piece);
  }
}

void InputManager::UseItemInTutorial(const Ref<HexaObject>& piece) {
  // Drops a piece picked for a swap, so it can't pair up with a tap made after the item.
  tutorialObject = nullptr;
  const HexaObjectAttribute& kind = piece->hexaObjectAttribute;
  const Ref<GlobalDataManager> board = GlobalDataManager::Instance();
  if (const AimedItem* item = ArmedAimedItem()) {
    if (IsAbleToUseItem(*piece)) (this->*item->use)(piece, true);
  } else if (board->isScssorsButton) {
    if (CanCut(kind)) UseSissorItem(piece, true);
  } else if (board->isSapButton) {
    if (CanCut(kind) || kind.IsBare(ObstacleType::Shield)) UseSapItem(piece, true);
  }
}
