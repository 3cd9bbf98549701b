/*
 * Picks the sprite that shows a piece's colour, and records that colour (and, for a special, its
 * type) on the HexaObject of the same node.
 */
#include "puzzle/cascade/block_selectors.h"

#include "engine/draw/sprite.h"
#include "engine/random.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/cascade/piece_sprites.h"

void NormalBlockSelector::SetColor(ColorType colorType) {
  HexaObject& piece = *node->Get<HexaObject>();
  if (colorType == ColorType::Random) {
    colorType = static_cast<ColorType>(
        RandomInt(static_cast<int>(ColorType::Red), static_cast<int>(ColorType::Pink)));
  } else {
    // The colour drawn for Random goes to the sprite alone; the stored colour stays as it was.
    piece.hexaObjectAttribute.colorType = colorType;
  }
  piece.objImg->name = NormalBlockSprite(colorType);
}

void SpecialBlockSelector::SetTypeAndColor(BlockType blockType, ColorType colorType) {
  HexaObject& piece = *node->Get<HexaObject>();
  piece.hexaObjectAttribute.blockType = blockType;
  piece.hexaObjectAttribute.colorType = colorType;
  piece.objImg->name = SpecialBlockSprite(blockType, colorType);
}
