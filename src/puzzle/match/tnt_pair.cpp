// Two TNTs blast a wide square. One of them stays behind, falls with the refill and blasts again.

#include <utility>

#include "engine/timer.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/board_shaker.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/special_ani_control.h"
#include "puzzle/match/match_manager.h"
#include "puzzle/match/reach.h"
#include "puzzle/match/special_pair.h"
#include "puzzle/match/splash.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr float kFirstFuse = 1;
constexpr float kSecondFuse = 0.02f;
// Counted from the lighting of the fuse.
constexpr float kSmokeClears = 2;

void Explode(DataPos centre, const HeldBlocks& reached, float fuse) {
  AudioManager::PlayEffect(SoundCommon::TNTXTNT_BOMB);
  DestroyManager::Instance()->DestroyBlocks_All_Drop(StillTheSame(reached), {}, /*isAround=*/false,
                                                     /*isNotDrop=*/false);
  const SpecialAniControl& blast = SpecialAniControl::Show(
      "FX_BlockTNTxTNT", ObjectUtils::GetPosFX(centre.x, centre.y), "BlockTNTxTNTAction02");
  Pool::DespawnAfter(blast.node, kSmokeClears - fuse);
}

// The lit TNT that is seen in place of the piece.
SpecialAniControl& MountFuse(const HexaObject& tnt) {
  const HexaObjectAttribute& piece = tnt.hexaObjectAttribute;
  const Vec3 place = ObjectUtils::GetPosFX(piece.x, piece.y);
  SpecialAniControl& fuse = SpecialAniControl::Show("FX_BlockTNT", place, "BlockTNTxTNTAction1");
  fuse.SetImage(piece.blockType, piece.colorType);
  fuse.node->SetParent(*tnt.node);
  fuse.node->position = {0, 0, place.z};
  return fuse;
}

}  // namespace

void MatchManager::GetTriangleXTriangleBlock(const SpecialPair& pair) {
  bool paints = pair.isSplash;
  const HeldBlocks reached = Hold(BlastSquare(pair.cell, BlastForce::Usual, paints));
  isTntNow = true;
  doubleBlast = {.TntXTntBlock = pair.first,
                 .createFXTntXTnt = MountFuse(*pair.first),
                 .firstCell = pair.cell};
  ShakeBoard(ShakeType::TNT_X_TNT_1);
  AudioManager::PlayEffect(SoundCommon::TNTXTNT_ACTION);

  After(this, kFirstFuse, [pair, reached, paints, fuse = doubleBlast.createFXTntXTnt] {
    Explode(pair.cell, reached, kFirstFuse);
    if (fuse.IsOut()) fuse->SetAnimation("BlockTNTxTNTAction2");
    RemoveUnseen(pair.second);
    const Ref<TileObject> tile = TileAt(pair.cell);
    tile->SetSandTile();
    if (paints) tile->ChangeSplashTile();
  });
}

void MatchManager::MatchTntAfterDrop() {
  isTntNow = false;
  const DoubleBlast blast = std::exchange(doubleBlast, {});
  const Spawned<HexaObject>& tnt = blast.TntXTntBlock;
  // A boomerang may have struck it meanwhile, which must not cost the player the second blast.
  const DataPos centre = tnt.IsOut() ? tnt->Cell() : blast.firstCell;
  bool paints = false;
  if (tnt.IsOut()) {
    tnt->willBeDeleteTile = nullptr;
    paints = IsSplashTile(tnt.ToRef());
  }

  DestroyManager::Instance()->BlockBlocker->SetActive(true);
  const HeldBlocks reached = Hold(BlastSquare(centre, BlastForce::Overwhelming, paints));
  if (blast.createFXTntXTnt.IsOut()) blast.createFXTntXTnt->SetAnimation("BlockTNTxTNTAction3");
  ShakeBoard(ShakeType::TNT_X_TNT_2);
  AudioManager::PlayEffect(SoundCommon::TNTXTNT_ACTION);

  After(this, kSecondFuse, [centre, reached, tnt] {
    Explode(centre, reached, kSecondFuse);
    // The fuse goes back to its pool with the piece that carries it.
    RemoveUnseen(tnt);
  });
}
