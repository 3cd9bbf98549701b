/*
 * Fills a flask hit by hit and then recolours a piece with it. ActionMagicPotion counts the hits
 * up to isReadyToShot, after which more are ignored until ChangeBlock empties the flask.
 * ChangeBlock starts ChangeColoBlock if there is a piece to pour on, and that routine holds the
 * turn until the colour has soaked in.
 */
#include "puzzle/obstacles/magic_potion.h"

#include <fmt/format.h>

#include "core/game_global_data.h"
#include "engine/tween.h"
#include "puzzle/cascade/board_effects.h"
#include "puzzle/cascade/piece_sprites.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/match/match_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr int kHitsToFill = 3;
constexpr float kTiltSeconds = 0.5f;
constexpr float kTrailSeconds = 0.6f;
constexpr float kSoakSeconds = 0.4f;
constexpr float kSplashSeconds = 0.8f;

Node& ShowInColor(std::string_view name, ColorType color, DataPos cell) {
  const std::string inColor = fmt::format("{}{}", name, LetterOf(color));
  return *ShowEffect(CollectEffectPool(), inColor, EffectPlace(cell)).node;
}

}  // namespace

void MagicPotion::SetMagicPotion(ColorType color) {
  isFlag = isReadyToShot = false;
  nowIndex = 0;
  myColor = color;
  // Stays null without a colour, and Play then does nothing.
  anim = nullptr;
  ShowPicture(fmt::format("obstacles/potion_0@{}", IsRealColor(color) ? HueOf(color) : "grey"));
  // One without a colour stands there as an empty flask.
  HidePicture(IsRealColor(color));
  if (IsRealColor(color)) {
    anim = BlockPool().Spawn(fmt::format("FX_Potion{}", LetterOf(color)), *node).Get<Effect>();
  }
}

void MagicPotion::Play(std::string_view trigger) {
  if (anim) anim->Play(trigger);
}

void MagicPotion::SetIdle() { Play("Potion1Idle"); }

void MagicPotion::ActionMagicPotion() {
  if (isFlag || isReadyToShot) return;
  LockAfterHit();
  // The timer that LockAfterHit has just started clears this again, together with isFlag.
  piece->isDeleting = true;
  // The first hit plays Potion2; the third makes nowIndex 3, sets isReadyToShot and plays Potion4.
  isReadyToShot = ++nowIndex == kHitsToFill;
  Play(fmt::format("Potion{}", nowIndex + 1));
  AudioManager::PlayEffect(SoundCommon::POTION1);
}

void MagicPotion::ChangeBlock() {
  nowIndex = 0;
  isReadyToShot = false;
  const Ref<GameManager> game = GameManager::Instance();
  if (const Ref<HexaObject> target = GameManager::GetChangeAbleBlock(myColor)) {
    Play("Potion1");
    // On the referee, so that the turn goes on whatever becomes of this piece.
    game->StartRoutine(ChangeColoBlock(target));
    return;
  }
  SetIdle();
  // No routine runs in this case, so no ReleaseTurn will follow, and the game is moved on from
  // here unless drops or a turn are still being checked.
  if (game->checkAfterDropList.empty() && !Globals().isCheckingTurn) game->initGames();
}

Routine MagicPotion::ChangeColoBlock(Spawned<HexaObject> target) {
  const Ref<GameManager> game = GameManager::Instance();
  // Noted now, because the trail and the splash go to this cell even if the piece is gone by then.
  const DataPos cell = target->Cell();
  game->HoldTurn();
  game->isNeedDropCheck = true;
  co_await Wait(kTiltSeconds);

  AudioManager::PlayEffect(SoundCommon::POTION2);
  Node& trail = ShowInColor("FX_PotionTrail", myColor, piece->Cell());
  TweenLocalMoveX(trail, EffectPlace(cell).x, kTrailSeconds).SetEase(Ease::InSine);
  TweenLocalMoveY(trail, EffectPlace(cell).y, kTrailSeconds).SetEase(Ease::Linear);
  Pool::DespawnAfter(trail, kTrailSeconds + kSoakSeconds);
  co_await Wait(kTrailSeconds);

  // The piece was chosen 1.1 seconds ago and may have been removed since. If not, its cell is read
  // afresh for the match check.
  if (target.IsOut()) {
    target->ChangeColor(myColor);
    target->isDeleting = false;
    MatchManager::Instance()->AddChangedPosition(target->Cell().x, target->Cell().y);
  }
  Pool::DespawnAfter(ShowInColor("FX_PotionChange", myColor, cell), kSplashSeconds);
  co_await Wait(kSoakSeconds);
  game->ReleaseTurn();
}
