// The UFO rises over its cell, sends a ray to every piece of one colour, and takes them all at
// once.
#include <algorithm>

#include "core/game_global_data.h"
#include "engine/random.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/cascade/board_shaker.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/drop_manager.h"
#include "puzzle/cascade/ufo_show.h"
#include "puzzle/level/game_manager.h"

namespace {

constexpr float kHoverSeconds = 0.5f;
constexpr float kBetweenFirings = 0.2f;

// In the order in which they are met.
std::vector<ColorType> ColorsOnBoardExcept(const std::vector<ColorType>& taken) {
  std::vector<ColorType> colors;
  for (const Ref<HexaObject>& block : CreateManager::BlocksByRow()) {
    const ColorType color = block->hexaObjectAttribute.colorType;
    // Leaves out colours already found in this pass as well as those in `taken`, so the result has
    // no duplicates and a random pick gives each colour the same chance, however many pieces wear
    // it.
    const bool isNew = std::ranges::count(colors, color) + std::ranges::count(taken, color) == 0;
    if (color != ColorType::None && isNew) colors.push_back(color);
  }
  return colors;
}

}  // namespace

// Reads the board as it is now. Pieces that are already being deleted or cannot be removed are
// left out, even if their colour matches.
BlockList GetBlockByRainBowSwap(ColorType matchColor) {
  BlockList blocks = CreateManager::BlocksByRow();
  std::erase_if(blocks, [matchColor](const Ref<HexaObject>& block) {
    const HexaObjectAttribute& piece = block->hexaObjectAttribute;
    return block->isDeleting || !piece.isRemoveAble || piece.colorType != matchColor;
  });
  return blocks;
}

void DestroyManager::EffectUFO(Ref<HexaObject> ufoBlock, const BlockList& sourceBlocks) {
  // Asked before the sources are marked and the UFO is deleted. One splash tile under any of them
  // makes every target paint its own.
  const bool paints =
      isCheckSplashTile(ufoBlock) || std::ranges::any_of(sourceBlocks, isCheckSplashTile);
  const std::vector<ColorType> colors = ColorsOnBoardExcept(UseColorList);
  // With no colour left to take there is no show, so the UFO is removed and the drop is started
  // right here.
  if (colors.empty()) {
    GameManager::Instance()->RemoveDeletedSpecialBlock();
    DeleteImmediately1(ufoBlock);
    Globals().isDropStart = true;
    return;
  }

  // The first source decides the colour; only a UFO without sources picks at random. Either way
  // the colour joins UseColorList, so a later UFO does not pick it at random while it is listed.
  const ColorType color = sourceBlocks.empty()
                              ? RandomPick(colors)
                              : sourceBlocks.front()->hexaObjectAttribute.colorType;
  UseColorList.push_back(color);
  for (const Ref<HexaObject>& source : sourceBlocks) source->GotoDelete();
  const BlockList targets = GetBlockByRainBowSwap(color);
  for (const Ref<HexaObject>& target : targets) {
    if (paints) target->isRemoveSplashTile = true;
  }
  DeleteImmediately1(ufoBlock);
  // The targets are passed on as held handles, because pieces may return to the pool or be reused
  // while the beams go out.
  StartRoutine(ShowRainbowEffect(ufoBlock->Cell(), color, Hold(targets)));
}

Routine DestroyManager::ShowRainbowEffect(DataPos origin, ColorType color,
                                          HeldBlocks mainMatchList) {
  // Blocks touches for the whole show. Nothing here switches it off; the ReadyInput listener from
  // OnCreate does.
  BlockBlocker->SetActive(true);
  UfoShow ufo(origin, color);
  ShakeBoard(ShakeType::UFO);
  for (const Spawned<HexaObject>& target : mainMatchList) {
    if (!target.IsOut()) continue;
    ufo.SendBeam(target->Cell()).OnComplete(this, [target] {
      // Tested again on arrival, since the piece may have left the board while the beam was on its
      // way.
      if (target.IsOut()) target->StartWildAni();
    });
    co_await Wait(UfoShow::kBeamInterval);
  }
  // Comes on top of the pauses between beams and counts the whole list, including targets that
  // were skipped: for 10 targets it is 0.5 s plus ten more intervals.
  co_await Wait(kHoverSeconds + UfoShow::kBeamInterval * static_cast<float>(mainMatchList.size()));
  co_await ufo.FlyOff();

  GameManager::Instance()->RemoveDeletedSpecialBlock();
  // Only the targets that are still on the board are destroyed. isNotDrop is false, so the drop
  // starts at once unless one of them fires.
  DestroyBlocks_All_Drop(StillOnBoard(mainMatchList), {}, true, false);
}

void DestroyManager::DestoryBlocks_reByRainBow(const BlockList& matchList) {
  BlockBlocker->SetActive(true);
  StartRoutine(FireOneByOne(Hold(matchList)));
}

Routine DestroyManager::FireOneByOne(HeldBlocks blocks) {
  // Lives as long as the routine, so it also covers the pauses between firings.
  const DropManager::KeepOpen open;
  bool anyHit = false;
  for (const Spawned<HexaObject>& block : blocks) {
    // An earlier firing may have taken a later piece of the list; WasDeleted keeps it from being
    // set off a second time.
    if (!block.IsOut() || !block->hexaObjectAttribute.isSpecialBlock || WasDeleted(block)) continue;
    if (IsFiringPiece(*block)) {
      GetBlockBySpecialBlock(block.ToRef(), false);
    } else {
      DestroBlockOne(block.ToRef());
    }
    anyHit = true;
    co_await Wait(kBetweenFirings);
  }
  // Without a hit no strike has asked for the drop, and the turn would not go on.
  if (!anyHit) Globals().isDropStart = true;
  ++GameManager::Instance()->ComboCount;
}
