// The cross dart, which clears the row and the column of its target.
#include "board/global_data_manager.h"
#include "board/hexa_object.h"
#include "board/object_utils.h"
#include "board/position_type.h"
#include "board/tile_object.h"
#include "cascade/destroy_manager.h"
#include "cascade/drop_manager.h"
#include "engine/timer.h"
#include "net/records/user_records.h"
#include "play/input_manager.h"
#include "play/tutorial_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

// kStrikes, kColumnHeld and kEnds all count from UseDartItem: the rays fire at 0.4, the column is
// released at 0.6 and the use ends at 1.333.
constexpr float kStrikes = 0.4f;
constexpr float kColumnHeld = 0.6f;
constexpr float kEnds = 1.333f;
constexpr float kRayStarts = 0.01f;
constexpr PositionType kRays[] = {PositionType::Top, PositionType::Down, PositionType::Left,
                                  PositionType::Right};

// A rocket that would fire along the ray fires across it instead.
void TurnRocketAcross(HexaObject& piece, PositionType ray) {
  const bool isColumn = ray == PositionType::Top || ray == PositionType::Down;
  HexaObjectAttribute& kind = piece.hexaObjectAttribute;
  if (!IsRocket(kind.blockType) || kind.HasLayer()) return;
  kind.blockType = isColumn ? BlockType::VerticalRocket : BlockType::HorizontalRocket;
}

// Answers whether the ray carries paint from here on.
bool CrossEmptyCell(TileObject& tile, bool splash) {
  // Sand takes the ray's effect itself and is not painted in this pass, but paint that the ray
  // carries goes on behind it.
  if (IsSand(tile.tileObjectAttribute.tileType)) {
    tile.SetSandTile();
  } else if (splash && tile.Is(TileType::Tile_Normal)) {
    tile.ChangeSplashTile();
  }
  // A cell that is already painted gives paint to a ray that came without any.
  return splash || tile.Is(TileType::Splash_Tile);
}

}  // namespace

BlockList InputManager::GetDartBlocks(const Ref<HexaObject>& piece) {
  BlockList pieces;
  for (const PositionType ray : kRays) {
    for (const DataPos cell : ObjectUtils::GetPositionsOfDirection(piece, ray)) {
      // A piece may turn up under several cells or rays, and AddOnce keeps it single. The target
      // is added last in case no ray listed it.
      if (BlockAt(cell)) AddOnce(pieces, BlockAt(cell));
    }
  }
  AddOnce(pieces, piece);
  return pieces;
}

void InputManager::UseDartItem(Ref<HexaObject> piece, bool isTutorial) {
  const Target target(piece);
  BeginItemUse();
  AudioManager::PlayEffect(SoundCommon::INGAME_ITEM_DART);
  LeaveAiming();
  if (isTutorial) TutorialManager::Instance()->CLoseNextStep();
  ShowItemEffect("FX_Dart", "DartAction", target.cell, kEnds);
  target.Mark();
  DestroyManager::Instance()->BlockBlocker->SetActive(true);
  // Held past the strike, so the flag still stands when the rays fire. StartDrop clears it.
  DropManager::Instance()->isStopToLint.at(target.cell.x) = true;
  StartRoutine(StartDrop(target.cell.x));

  // The closure copies `target`, because it runs long after this function has returned.
  After(this, kStrikes, [this, target] {
    ReportItemUse(ItemId::kCrossDart);
    // Read before anything is struck. Each ray gets its own copy, so paint picked up by one does
    // not reach the others.
    const bool splash = DestroyManager::IsSplashTile(target.piece);
    for (const PositionType ray : kRays) FireDartRay(target, ray, splash);
    target.Strike();
    AudioManager::PlayEffect(SoundCommon::ROCKET_ACTION);
  });
  After(this, kEnds, &InputManager::EndItemUse);
}

Routine InputManager::StartDrop(int column) {
  co_await Wait(kColumnHeld);
  DropManager::Instance()->isStopToLint.at(column) = false;
}

void InputManager::FireDartRay(const Target& target, PositionType direction, bool splash) {
  BlockList hit;
  for (const DataPos cell : ObjectUtils::GetPositionsOfDirection(target.piece, direction)) {
    if (cell == target.cell) continue;
    const Ref<HexaObject> piece = BlockAt(cell);
    if (!piece) {
      splash = CrossEmptyCell(*TileAt(cell), splash);
      continue;
    }
    const HexaObjectAttribute& kind = piece->hexaObjectAttribute;
    // A bare UFO is neither hit nor an end to the ray.
    if (kind.IsBare(BlockType::UFO)) continue;
    piece->isTileAnimation = true;
    // A piece already being deleted is flagged but not struck twice, and leaves the paint as it
    // was.
    if (piece->isDeleting) continue;
    hit.push_back(piece);
    // Turned before GotoDelete, so the new type is in place when the deletion begins.
    TurnRocketAcross(*piece, direction);
    piece->GotoDelete();
    // The shield itself is struck, but nothing behind it.
    if (kind.IsBare(ObstacleType::Shield)) break;
    if (splash && !kind.isObstacle) {
      piece->isRemoveSplashTile = true;
    } else {
      // Reached without paint or at an obstacle; the piece's own tile then decides. A painted ray
      // that meets an obstacle on an unpainted tile goes on without paint.
      splash = DestroyManager::IsSplashTile(piece);
    }
  }
  DestroyManager::Instance()->DestroyBlocks_Routine(hit, kRayStarts, false);
}
