// What pieces and cells are made of.
#pragma once

#include <string_view>

#include "engine/geometry.h"
#include "puzzle/board/board_fwd.h"

class Node;
class Sprite;

// A child that shows a drawing in the board's scale, where 108 of its units span one cell.
Sprite& AddBoardSprite(Node& parent, std::string_view name, std::string_view sprite,
                       Vec3 position = {});

enum class PieceMotion {
  Still,   // An obstacle that is neither swapped nor falls. Its own component animates it.
  Lively,  // Squashes as it lands and shivers before it goes.
};

// Makes a piece of a template's node: its body, its cover and its fall. The picture fills one cell.
HexaObject& BuildPiece(Node& node, std::string_view sprite, PieceMotion motion);

// Plain and special pieces, cells, warp holes, and the effects of covers and floors.
void DefineBoardTemplates();
