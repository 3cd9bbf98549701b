#include "obstacles/obstacle_templates.h"

#include "board/board_templates.h"
#include "engine/pool.h"
#include "obstacles/bring_down_block.h"
#include "obstacles/bubble_fish_block.h"
#include "obstacles/button_block.h"
#include "obstacles/cushion_block.h"
#include "obstacles/jandi_block.h"
#include "obstacles/lego_block.h"
#include "obstacles/magic_potion.h"
#include "obstacles/pierot_block.h"
#include "obstacles/pocket_block.h"
#include "obstacles/pop_corn.h"
#include "obstacles/pumpkin.h"
#include "obstacles/yarn.h"

namespace {

template <class Behaviour>
void DefineObstacle(const char* name) {
  DefineTemplate(name, [](Node& node) {
    BuildPiece(node, "", PieceMotion::Still);
    node.Add<Behaviour>();
  });
}

}  // namespace

void DefineObstacleTemplates() {
  DefineTemplate("PackBlock",
                 [](Node& node) { BuildPiece(node, "pieces/teddy_bear", PieceMotion::Still); });
  DefineObstacle<Lego_Block>("LegoBlcok");
  DefineObstacle<PierotBlock>("JackBlock");
  DefineObstacle<Cushion_Block>("Cushion");
  DefineObstacle<Jandi_Block>("JandiBlock");
  DefineObstacle<BringDownBlock>("Bringdown");
  DefineObstacle<ButtonBlock>("ButtonBlcok");
  DefineObstacle<ButtonBlock_2>("ButtonBlcok_2");
  DefineObstacle<PopCorn>("PopCorn");
  DefineObstacle<Yarn>("Yarn");
  DefineObstacle<YarnNear>("YarnNear");
  DefineObstacle<Pocket_Block>("Poketball_Block");
  DefineObstacle<BubbleFish_Block>("BubbleFishBlock");
  DefineObstacle<Pumpkin>("Pumpkin");
  DefineObstacle<Pumpkin_1>("Pumpkin_1");
  DefineObstacle<PumpkinNear>("PumpkinNear");
  DefineObstacle<MagicPotion>("MagicPotion");
}
