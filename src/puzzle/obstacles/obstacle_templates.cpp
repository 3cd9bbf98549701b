/*
 * Registers a template for each obstacle that can be built, after the effects that obstacles show.
 * A template builds the piece first and then adds the behaviour to the same node, because
 * Obstacle::OnCreate looks for the HexaObject there.
 */
#include "puzzle/obstacles/obstacle_templates.h"

#include "engine/pool.h"
#include "puzzle/board/board_templates.h"
#include "puzzle/obstacles/bring_down_block.h"
#include "puzzle/obstacles/bubble_fish_block.h"
#include "puzzle/obstacles/button_block.h"
#include "puzzle/obstacles/cushion_block.h"
#include "puzzle/obstacles/effects/obstacle_effects.h"
#include "puzzle/obstacles/jandi_block.h"
#include "puzzle/obstacles/lego_block.h"
#include "puzzle/obstacles/magic_potion.h"
#include "puzzle/obstacles/pack_block.h"
#include "puzzle/obstacles/pierot_block.h"
#include "puzzle/obstacles/pocket_block.h"
#include "puzzle/obstacles/pop_corn.h"
#include "puzzle/obstacles/pumpkin.h"
#include "puzzle/obstacles/yarn.h"

namespace {

// Without a sprite, the obstacle picks its own picture.
template <class Behaviour>
void DefineObstacle(const char* name, const char* sprite = "",
                    PieceMotion motion = PieceMotion::Still) {
  // The lambda keeps the bare pointer, so the sprite's name must live as long as the template
  // does. String literals do.
  DefineTemplate(name, [sprite, motion](Node& node) {
    BuildPiece(node, sprite, motion);
    node.Add<Behaviour>();
  });
}

}  // namespace

void DefineObstacleTemplates() {
  DefineBreakageEffects();
  DefineCreatureEffects();
  DefineColouredEffects();

  // Templates are asked for by name, as in Obstacle::AddAnimation, so the spelling here has to
  // match that of the callers, odd or not. This one needs no sprite, since SetStage picks the
  // picture by the hits left.
  DefineObstacle<Lego_Block>("LegoBlcok");
  DefineObstacle<PierotBlock>("JackBlock", "obstacles/jack_box");
  // PackBlock has no code of its own to choose a picture, so its sprite must be given here.
  DefineObstacle<PackBlock>("PackBlock", "pieces/teddy_bear");
  DefineObstacle<Cushion_Block>("Cushion", "obstacles/shield", PieceMotion::Lively);
  DefineObstacle<Jandi_Block>("JandiBlock");
  DefineObstacle<BringDownBlock>("Bringdown", "", PieceMotion::Lively);
  DefineObstacle<ButtonBlock>("ButtonBlcok");
  DefineObstacle<ButtonBlock_2>("ButtonBlcok_2");
  DefineObstacle<PopCorn>("PopCorn");
  DefineObstacle<Yarn>("Yarn", "obstacles/yarn_ball@pink");
  DefineObstacle<YarnNear>("YarnNear");
  DefineObstacle<Pocket_Block>("Poketball_Block", "", PieceMotion::Lively);
  DefineObstacle<BubbleFish_Block>("BubbleFishBlock");
  DefineObstacle<Pumpkin>("Pumpkin", "obstacles/pumpkin", PieceMotion::Lively);
  DefineObstacle<Pumpkin_1>("Pumpkin_1");
  DefineObstacle<PumpkinNear>("PumpkinNear");
  DefineObstacle<MagicPotion>("MagicPotion");
}
