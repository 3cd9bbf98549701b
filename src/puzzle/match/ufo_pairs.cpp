/*
 * Plays out the swap of a UFO with another UFO, with another special or with a plain colour. The
 * first sets all its timers at once and returns, while the other two are routines that send one
 * beam after another and then wait before they destroy what was hit. Their targets are gathered
 * before the first wait. Pieces may vanish in between, so each is asked again whether it is still
 * out before a beam is sent and when that beam arrives.
 */
#include <cmath>
#include <memory>
#include <vector>

#include "core/game_global_data.h"
#include "engine/timer.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/board_effects.h"
#include "puzzle/cascade/board_shaker.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/ufo_show.h"
#include "puzzle/match/match_manager.h"
#include "puzzle/match/reach.h"
#include "puzzle/match/special_pair.h"
#include "puzzle/match/splash.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr float kUfosMerge = 2.5f;
constexpr float kWaveStarts = 3.2f;
constexpr float kWaveCellsPerSecond = 11;
// The wave has 0.8 seconds between its start and this moment, in which it covers 8.8 cells.
constexpr float kRefillStarts = 4;

// After the last beam has left, on top of as long again as sending them took.
constexpr float kPauseOverSpecials = 0.5f;
constexpr float kPauseOverPlain = 0.2f;

// Counts all the targets held, even those that vanished and got no beam, so the pause can outlast
// the sending.
float SendingTime(const HeldBlocks& targets) {
  return static_cast<float>(targets.size()) * UfoShow::kBeamInterval;
}

// Specials that a beam meets stay what they are.
Ref<HexaObject> Convert(Ref<HexaObject> target, BlockType kind, bool isSplash) {
  if (target->hexaObjectAttribute.blockType == BlockType::Normal) {
    // What ChangeBlock hands back is the piece to go on with, so both the painting and the
    // caller's list use it instead of the old one.
    target = ObjectUtils::ChangeBlock(target, kind, /*isNoRandom=*/true);
  }
  if (isSplash) ChangeSplashTileForSpectial(target);
  return target;
}

}  // namespace

void CheckRainBowXRainBow(const SpecialPair& pair) {
  // A cell with a tile but no piece has nothing for DestroyDelayBlock to work on, so its tile is
  // kept here and dealt with directly when the UFOs merge.
  std::vector<Ref<TileObject>> emptyCells;
  for (const DataPos cell : kCellsByColumn) {
    const Ref<HexaObject> block = BlockAt(cell);
    if (!block) {
      if (TileAt(cell)) emptyCells.push_back(TileAt(cell));
    } else if (IsWithinReach(*block)) {
      ClaimInArea(*block, pair.isSplash);
      const auto distance =
          static_cast<float>(std::hypot(cell.x - pair.cell.x, cell.y - pair.cell.y));
      // The wave runs outwards from the swap. A cell 3 away in x and 4 in y lies at distance 5 and
      // goes after 3.2 + 5 / 11, about 3.65 seconds.
      DestroyManager::Instance()->DestroyDelayBlock(block,
                                                    kWaveStarts + distance / kWaveCellsPerSecond);
    }
  }

  AudioManager::PlayEffect(SoundCommon::WILD_WILD_ACTION);
  Pool::DespawnAfter(
      ShowEffect(SpecialEffectPool(), "FX_Block_WxWAction", EffectPlace(pair.cell)).node,
      kRefillStarts);
  ShakeBoard(ShakeType::UFO_X_UFO);

  After(MatchManager::Instance(), kUfosMerge, [pair, emptyCells] {
    pair.Remove();
    for (const Ref<TileObject>& tile : emptyCells) tile->SetSandTile();
  });
  After(MatchManager::Instance(), kRefillStarts, [] { Globals().isDropStart = true; });
}

Routine CheckRainBowXSpecial(SpecialPair pair) {
  // A copy, which the beams capture as well, so kind and colour stay known whatever becomes of the
  // piece itself.
  const HexaObjectAttribute partner = pair.PartnerOf(BlockType::UFO)->hexaObjectAttribute;
  const HeldBlocks targets = Hold(GetBlockByRainBowSwap(partner.colorType));
  // Shared with the beams, which belong to the manager and not to this routine.
  const auto converted = std::make_shared<HeldBlocks>();

  UfoShow ufo(pair.cell, partner.colorType);
  for (const Spawned<HexaObject>& target : targets) {
    if (!target.IsOut()) continue;
    ufo.SendBeam(target->Cell()).OnComplete(MatchManager::Instance(), [=] {
      if (target.IsOut())
        converted->emplace_back(Convert(target.ToRef(), partner.blockType, pair.isSplash));
    });
    co_await Wait(UfoShow::kBeamInterval);
  }
  co_await Wait(SendingTime(targets) + kPauseOverSpecials);

  pair.Remove();
  co_await ufo.FlyOff();
  DestroyManager::Instance()->DestoryBlocks_reByRainBow(StillTheSame(*converted));
}

Routine CheckRainBowXColor(DataPos origin, ColorType color, bool isSplash) {
  const HeldBlocks targets = Hold(GetBlockByRainBowSwap(color));
  // No wait lies between gathering the targets and this loop, so it does without the check that
  // the next one makes.
  for (const Spawned<HexaObject>& target : targets) target->GotoDelete();

  UfoShow ufo(origin, color);
  for (const Spawned<HexaObject>& target : targets) {
    if (!target.IsOut()) continue;
    // Here the paint is only marked on the piece, whereas Convert paints the cell as soon as the
    // beam arrives.
    target->isRemoveSplashTile = isSplash;
    ufo.SendBeam(target->Cell()).OnComplete(MatchManager::Instance(), [target] {
      if (target.IsOut()) target->StartWildAni();
    });
    co_await Wait(UfoShow::kBeamInterval);
  }
  co_await Wait(SendingTime(targets) + kPauseOverPlain);

  co_await ufo.FlyOff();
  DestroyManager::Instance()->DestroyBlocks_All_Drop(StillTheSame(targets), {}, /*isAround=*/true,
                                                     /*isNotDrop=*/false);
}
