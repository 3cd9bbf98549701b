/*
 * Registers a named template for each obstacle, together with the effects they use. DefineObstacle
 * ties a name to a builder that makes a piece with the given sprite and motion and adds the
 * behaviour component to it.
 */
#include "obstacles/obstacle_templates.h"

#include "board/board_templates.h"
#include "engine/pool.h"
#include "obstacles/bring_down_block.h"
#include "obstacles/bubble_fish_block.h"
#include "obstacles/button_block.h"
#include "obstacles/cushion_block.h"
#include "obstacles/effects/obstacle_effects.h"
#include "obstacles/jandi_block.h"
#include "obstacles/lego_block.h"
#include "obstacles/magic_potion.h"
#include "obstacles/pack_block.h"
#include "obstacles/pierot_block.h"
#include "obstacles/pocket_block.h"
#include "obstacles/pop_corn.h"
#include "obstacles/pumpkin.h"
#include "obstacles/yarn.h"

namespace {

// Without a sprite, the obstacle picks its own picture.
template <class Behaviour>
void DefineObstacle(const char* name, const char* sprite = "",
                    PieceMotion motion = PieceMotion::Still) {
  // The builder keeps the bare pointer to the sprite's name and not its text, so the name has to
  // outlive the template. String literals, as used below, do.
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

  // The template's name need not match its type: PierotBlock goes by "JackBlock". With only a name
  // given, the obstacle has no sprite and stays Still; a Lively one without a sprite passes "" to
  // reach the third argument.
  DefineObstacle<Lego_Block>("LegoBlcok");
  DefineObstacle<PierotBlock>("JackBlock", "obstacles/jack_box");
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
