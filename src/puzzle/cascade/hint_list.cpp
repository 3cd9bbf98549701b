/*
 * Shows a hinted move by rocking one of its two pieces towards the other, and puts both back when
 * the motion is stopped.
 */
#include "puzzle/cascade/hint_list.h"

#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/dialogs/tween_manager.h"

namespace {

constexpr float kRockDistance = 0.1f;
constexpr float kRockSeconds = 0.5f;

void PutBack(const Ref<HexaObject>& block) {
  // The piece may have been matched away while the hint was showing.
  if (!block || !Pool::IsSpawned(block->node)) return;
  block->StopHintMotion();
  block->SetTutorialBlockInit();
  if (const Ref<TileObject> tile = TileAt(block->Cell())) tile->initTutorialTile();
}

}  // namespace

bool HintList::IsStillPossible() const {
  // Checks only that both pieces still stand where the hint found them; the pattern itself is not
  // searched again.
  return moveBlock && targetBlock && BlockAt(moveBlock->Cell()) == moveBlock &&
         BlockAt(moveBlock->Cell() + swipeDirection) == targetBlock;
}

void HintList::ShowHintMotion() {
  StopHintMotion();
  // The piece that completes the pattern leans towards it.
  const bool targetRocks =
      hintAbleList.size() > 2 && targetBlock->hexaObjectAttribute.colorType == color;
  const Ref<HexaObject> rocking = targetRocks ? targetBlock : moveBlock;
  const Ref<HexaObject> partner = targetRocks ? moveBlock : targetBlock;
  rocking->StopHintMotion();
  // Cell rows count downwards and positions upwards, so y is subtracted the other way round. A
  // partner one cell below gives a step of 0,-0.1.
  const Vec2 step = Vec2{static_cast<float>(partner->Cell().x - rocking->Cell().x),
                         static_cast<float>(rocking->Cell().y - partner->Cell().y)} *
                    kRockDistance;
  tr1 = TweenManager::MoveLoop(*rocking->node, step.x, step.y, kRockSeconds);
}

void HintList::StopHintMotion() {
  if (!tr1.IsPlaying()) return;
  tr1.Kill();
  PutBack(targetBlock);
  PutBack(moveBlock);
}
