#include "puzzle/board/board_templates.h"

#include <cmath>
#include <string>

#include "core/publish_setting.h"
#include "engine/animator.h"
#include "engine/draw/sprite.h"
#include "engine/draw/text.h"
#include "engine/easing.h"
#include "puzzle/board/cover_effects.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/hexa_object_move_controller.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/block_selectors.h"
#include "puzzle/obstacles/warp_hole.h"

namespace {

constexpr float kArtUnitsPerCell = 108;
constexpr float kCoverDepth = -3;
// From a piece's centre down to where it touches what it stands on.
constexpr float kFoot = 0.42f;

// One whole sine turn per unit, so a pose that uses a whole multiple of t starts and ends at zero
// and its loop closes without a jump.
float Wave(float turns) { return std::sin(2 * kPi * turns); }

Sprite& AddLook(Node& parent, std::string_view name, std::string_view sprite, float depth = 0) {
  Node& look = parent.AddChild(std::string(name));
  look.position.z = depth;
  look.size = {1, 1};
  return look.Add<Sprite>(sprite);
}

// Both clips drive this one body, so each pose sets scale, height and rotation, even to zero.
// Otherwise a landing would keep the tilt of a shiver that was cut short.
Node& BuildStandIn(Node& piece) {
  Node& body = *AddLook(piece, "BlockFX", "").node;
  body.SetActive(false);
  // The foot stays put while the body flattens. At depth 0.17 the height is 0.83, which lifts the
  // foot from -0.42 to -0.3486, and the shift of -0.0714 brings it back to -0.42.
  const auto squash = [&body,
                       depth = Curve{{0, 0}, {0.3f, 0.17f}, {0.75f, -0.04f}, {1, 0}}](float t) {
    body.scale = {1 + depth(t) * 0.8f, 1 - depth(t)};
    body.position.y = -kFoot * depth(t);
    body.rotation = 0;
  };
  const auto shiver = [&body](float t) {
    body.SetScale(1.12f + 0.04f * Wave(2 * t));
    body.position.y = 0;
    body.rotation = 9 * Wave(t);
  };
  Animator& animator = body.Add<Animator>();
  animator.Define("BlockDrop", {.length = kLandingSeconds, .pose = squash});
  animator.Define("BlockReady", {.length = 0.16f, .loops = true, .pose = shiver});
  return body;
}

// Starts hidden and with no block picture; both are reached through the fields set here.
void BuildFallingBubble(HexaObject& piece) {
  Node& bubble = piece.node->AddChild("BubbleDrop");
  bubble.SetActive(false);
  piece.BubbleDropObj = bubble;
  piece.BubbleBlockImg = AddLook(bubble, "Block", "");
  AddLook(bubble, "Bubble", "pieces/bubble").node->scale = {0.92f, 1.1f};
}

// Specials glow and fidget, each in its own way, so that the eye finds them among plain pieces.
void AddIdleLife(HexaObject& piece) {
  Node& body = *piece.IdleObj;
  Sprite& glow = AddLook(body, "Glow", "fx/glow", 0.5f);
  glow.node->SetScale(1.8f);
  // The kind is read anew at each pose, so one template serves all special kinds and follows a
  // piece whose kind changes.
  const auto fidget = [&piece, &body, &glow](float t) {
    const BlockType kind = piece.hexaObjectAttribute.blockType;
    const float sway = 0.03f * Wave(t);
    // TNT shakes just in the last stretch. Wave(7) is zero at t = 0.7, so the shake starts without
    // a jump, and it first peaks at t = 0.725 with a tilt of 4.
    const float fizz = kind == BlockType::TNT && t > 0.7f ? 4 * Wave(t * 10) : 0;
    body.position.x = kind == BlockType::VerticalRocket ? sway : 0;
    body.position.y = kind == BlockType::HorizontalRocket || kind == BlockType::UFO ? sway : 0;
    body.rotation = kind == BlockType::Boomerang || kind == BlockType::UFO ? 7 * Wave(t) : fizz;
    glow.color.a = 0.85f + 0.15f * Wave(t);
  };
  body.Add<Animator>().Define("Idle", {.length = 1.8f, .loops = true, .pose = fidget});
}

}  // namespace

Sprite& AddBoardSprite(Node& parent, std::string_view name, std::string_view sprite,
                       Vec3 position) {
  Sprite& picture = AddLook(parent, name, sprite);
  picture.node->position = position;
  // With no drawing named there is nothing to measure, so the sprite keeps the one-cell size from
  // AddLook. A drawing of 54 by 108 units becomes half a cell wide and one cell high.
  if (!sprite.empty()) picture.node->size = Sprite::NaturalSize(sprite) / kArtUnitsPerCell;
  return picture;
}

HexaObject& BuildPiece(Node& node, std::string_view sprite, PieceMotion motion) {
  HexaObject& piece = node.Add<HexaObject>();
  piece.hexaObjectMoveController = node.Add<HexaObjectMoveController>(piece);
  piece.objImg = AddLook(node, "Idle", sprite);
  piece.IdleObj = piece.objImg->node;
  piece.LayerImg = AddLook(node, "Layer", "", kCoverDepth);
  piece.LayerObject = piece.LayerImg->node;
  piece.LayerObject->SetActive(false);
  piece.isFixed = motion == PieceMotion::Still;
  if (PublishSetting::Instance()->IsTestLogic) {
    Node& debugLabel = node.AddChild("DebugLabel");
    // One step beyond the cover's depth, so that the two don't share a plane.
    debugLabel.position.z = kCoverDepth - 1;
    debugLabel.Add<Text>(node.name, TextStyle{.size = 0.14f, .outline = 0.02f});
  }
  if (motion == PieceMotion::Lively) {
    piece.BlockFXObject = BuildStandIn(node);
    BuildFallingBubble(piece);
  }
  return piece;
}

void DefineBoardTemplates() {
  DefineTemplate("Normal_Block", [](Node& node) {
    BuildPiece(node, "pieces/red", PieceMotion::Lively);
    node.Add<NormalBlockSelector>();
  });
  DefineTemplate("Special_Block", [](Node& node) {
    AddIdleLife(BuildPiece(node, "pieces/tnt", PieceMotion::Lively));
    node.Add<SpecialBlockSelector>();
  });
  DefineTemplate("BackgroundTile", [](Node& node) { node.Add<TileObject>(); });
  DefineTemplate("WarpHole_1", [](Node& node) { node.Add<WarpHole_1>(); });
  DefineTemplate("WarpHole_2", [](Node& node) { node.Add<WarpHole_2>(); });
  DefineCoverEffects();
  DefineFloorEffects();
}
