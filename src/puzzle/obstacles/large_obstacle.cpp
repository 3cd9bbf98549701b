/*
 * Finds the cells of a two by two obstacle through the board, with no stored links, so anchor and
 * parts must stand in their places; empty cells and other pieces are passed over.
 */
#include "puzzle/obstacles/large_obstacle.h"

#include "puzzle/board/global_data_manager.h"

void ObstaclePart::RemoveAllOf(const HexaObject& anchor) {
  for (const PositionType way :
       {PositionType::Right, PositionType::Down, PositionType::RightDown}) {
    const Ref<HexaObject> block = BlockAt(anchor.Cell() + way);
    if (const auto* part = block ? block->node->Get<ObstaclePart>() : nullptr) part->Remove();
  }
}

const Node* ObstaclePart::Neighbour(PositionType way) const {
  const Ref<HexaObject> block = BlockAt(piece->Cell() + way);
  return block ? block->node : nullptr;
}
