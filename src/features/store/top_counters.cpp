/*
 * Finds and lights the heart, coin and medal counters of whichever scene is present, so that a
 * dialog need not know whether it is over the lobby or a level. Without either scene, Find gives
 * null and Glow does nothing.
 */
#include "features/store/top_counters.h"

#include "core/game_variables.h"
#include "core/local_data_manager.h"
#include "lobby/lobby.h"
#include "puzzle/level/game_play.h"

namespace TopCounters {
namespace {

using enum Goods::Type;

template <class Screen>
void GlowOn(Screen& screen, Goods::Type type) {
  // Any other type lights nothing, so a level has no glow for medals.
  if (type == HEART) {
    screen.HeartAlphaInEffect(LocalDataManager::var.EarnHeartAlpha);
    screen.HeartAlphaOutEffect();
  } else if (type == COIN) {
    screen.CoinAlphaInEffect(LocalDataManager::var.EarnCoinAlpha);
    screen.CoinAlphaOutEffect();
  }
}

}  // namespace

LiftedCounters Coins() { return {.coins = true, .lives = static_cast<bool>(Lobby::Existing())}; }

Node* Find(Goods::Type type) {
  const auto pick = [type](const Ref<Node>& heart, const Ref<Node>& coin, const Ref<Node>& medal) {
    return (type == HEART ? heart : type == COIN ? coin : medal).Get();
  };
  if (const Ref<Lobby> lobby = Lobby::Existing()) {
    return pick(lobby->heartIcon, lobby->coinIcon, lobby->medalIcon);
  }
  const Ref<GamePlay> level = GamePlay::Existing();
  return level ? pick(level->HeartPos, level->CoinPos, level->MedalPos) : nullptr;
}

void Glow(Goods::Type type) {
  if (const Ref<GamePlay> level = GamePlay::Existing()) return GlowOn(*level, type);
  const Ref<Lobby> lobby = Lobby::Existing();
  if (!lobby) return;
  // Medals glow in the lobby alone, and are handled here because GlowOn knows just hearts and
  // coins.
  if (type != MEDAL) return GlowOn(*lobby, type);
  lobby->MedalAlphaInEffect(LocalDataManager::var.EarnMedalAlpha);
  lobby->MedalAlphaOutEffect();
}

}  // namespace TopCounters
