/*
 * Sends a stream of small pieces from the place where goods were earned to the place where they
 * are kept. The public calls choose picture, scale and landing action, pack them into an Emission
 * and pass it to Start(), which runs Emit() as a routine. Emit() spawns the pieces from the pool
 * and lets each Goods fly by itself. One routine and one list of spawned pieces serve the whole
 * manager, so a new effect replaces the one still being sent out. OnCreate() must have defined the
 * templates before anything is spawned.
 */
#include "features/store/goods_earn_manager.h"

#include <algorithm>

#include "core/game_constant.h"
#include "core/game_utils.h"
#include "core/game_variables.h"
#include "core/local_data_manager.h"
#include "core/player_state.h"
#include "engine/draw/sprite.h"
#include "engine/scene.h"
#include "features/store/top_counters.h"
#include "puzzle/cascade/effects/flourishes.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

using enum Goods::Type;
using namespace GameConstant;

constexpr float kPieceSize = 68;
constexpr float kItemSize = 96;
constexpr float kBurstSeconds = 0.5f;
// Pieces that are due closer together than this set out in batches.
constexpr float kShortestWait = 0.01f;

// The goods that have a counter of their own.
struct Currency {
  Goods::Type type;
  const char* piece;
  const char* sprite;
  const char* sound;
  // Members of GameVariables rather than values, so the table can be constexpr while the scale is
  // read from LocalDataManager::var when an effect starts.
  float GameVariables::* scaleInLobby;
  float GameVariables::* scaleInGame;
};

constexpr Currency kCurrencies[] = {
    {HEART, GOODS_EFFECT_HEART, "icons/heart", SoundCommon::GET_LIFE_UI,
     &GameVariables::EarnHeartScaleLobby, &GameVariables::EarnHeartScaleInGame},
    {COIN, GOODS_EFFECT_COIN, "icons/coin", SoundCommon::GET_COIN_UI,
     &GameVariables::EarnCoinScaleLobby, &GameVariables::EarnCoinScaleInGame},
    {MEDAL, GOODS_EFFECT_MEDAL, "icons/medal", SoundCommon::GET_MEDAL_UI,
     &GameVariables::EarnMedalScaleLobby, &GameVariables::EarnMedalScaleInGame},
};

const Currency* FindCurrency(Goods::Type type) {
  const Currency* found = std::ranges::find(kCurrencies, type, &Currency::type);
  return found == std::end(kCurrencies) ? nullptr : found;
}

std::string PictureOf(Goods::Type type) {
  // Inverts Goods::TypeOfItem() by trying the ids from kPunchGun to kScissors. NONE must skip the
  // loop, because an id in between that does not fly would match it and lend its icon.
  for (int iid = ItemId::kPunchGun; type != NONE && iid <= ItemId::kScissors; ++iid) {
    if (Goods::TypeOfItem(iid) == type) return GameUtils::GetItemIcon(iid);
  }
  return {};
}

void DefinePiece(const char* name, float size) {
  DefineTemplate(name, [size](Node& node) {
    node.size = {size, size};
    // The sprite starts without a picture, and Emit() names it for each piece, so one template can
    // serve many items.
    node.Add<Goods>().renderer = node.Add<Sprite>("");
  });
}

void DefineBurst(const char* name, float size) {
  DefineEffect(name, {{.length = kBurstSeconds, .layers = Flash(0, 1.2f) + Sparkles(0, 4, 0.8f)}},
               [size](Node& node) {
                 node.SetScale(size);
                 node.sortingOrder = GoodsEarnManager::kOverCounters + 1;
               });
}

void Land(const Currency& currency, const Ref<Node>& parent, Vec3 at) {
  const char* name = GameUtils::IsLobbyScene() ? GOODS_EFFECT_ACQUIRE : GOODS_EFFECT_ACQUIRE_S;
  // The parent may have gone while the piece was in flight. The burst is then left out, but the
  // sound and the counter's glow still follow.
  if (parent) {
    Node& burst = Pool::Named(POOL_GOODS).Spawn(name, *parent);
    burst.SetWorldPosition(at);
    Pool::DespawnAfter(burst, kBurstSeconds);
  }
  AudioManager::PlayEffect(currency.sound);
  TopCounters::Glow(currency.type);
}

}  // namespace

struct GoodsEarnManager::Emission {
  Ref<Node> parent;
  const char* piece;
  std::string sprite;
  int count;
  float seconds;
  // Whether pieces due in very quick succession may set out several at a time. Currencies use
  // this; items given by picture do not.
  bool batches = false;
  float scale;
  float radius;
  Goods::Flight flight;
  Action onEachLanded;
  int sortingOrder = kOverCounters;
};

void GoodsEarnManager::OnCreate() {
  DefinePiece(GOODS_EFFECT, kItemSize);
  for (const Currency& currency : kCurrencies) DefinePiece(currency.piece, kPieceSize);
  DefineBurst(GOODS_EFFECT_ACQUIRE, 90);
  DefineBurst(GOODS_EFFECT_ACQUIRE_S, 70);
}

float GoodsEarnManager::GetTotalEmmisionTime(int count) {
  // A hundredth of a second per piece within limits: 5 pieces take 0.1, 20 take 0.2 and 50 take
  // 0.3 seconds.
  return std::clamp(static_cast<float>(count) * 0.01f, 0.1f, 0.3f);
}

int GoodsEarnManager::PiecesForCoins(int coins) {
  // Up to 10 coins make one piece, and the division rounds down: 499 coins give 49 pieces, while
  // 500 give 33 because the divisor changes.
  return coins < 11 ? 1 : coins / (coins < 500 ? 10 : 15);
}

// Does nothing for goods without a currency entry or a counter on show. A totalEmissionTime of
// zero or less picks the time by count.
void GoodsEarnManager::FlyToCounter(Goods::Type type, int count, const Node& from,
                                    float totalEmissionTime) {
  const Currency* currency = FindCurrency(type);
  const Node* counter = TopCounters::Find(type);
  if (!currency || !counter) return;
  const GameVariables& var = LocalDataManager::var;
  const float scale =
      var.*(GameUtils::IsLobbyScene() ? currency->scaleInLobby : currency->scaleInGame);
  // Not under the counter, which in a level is hidden together with the dialog.
  ShowEarnEffect(CurrentScene().interface, type, count, scale, from.WorldPosition(),
                 counter->WorldPosition(),
                 totalEmissionTime > 0 ? totalEmissionTime : GetTotalEmmisionTime(count),
                 var.EarnAroundTime, var.EarnMoveToTime);
}

void GoodsEarnManager::ShowEarnEffect(Node& itemParent, Goods::Type type, int count, float scale,
                                      Vec3 from, Vec3 to, float totalEmissionTime,
                                      float moveAroundSpeed, float moveToSpeed) {
  const Currency* currency = FindCurrency(type);
  if (!currency) {
    // Items have no counter to glow, so landing just plays a sound, and scissors land silently.
    // For NONE the picture is empty and the other overload shows nothing.
    const Action chime(this, [] { AudioManager::PlayEffect(SoundCommon::GET_LIFE_UI); });
    return ShowEarnEffect(itemParent, PictureOf(type), count, scale, from, to, totalEmissionTime,
                          moveAroundSpeed, moveToSpeed, type == SCISSORS ? Action() : chime);
  }
  // Captured as a Ref so that Land() can notice when the parent has gone.
  const Ref<Node> parent = itemParent;
  Start({.parent = parent,
         .piece = currency->piece,
         .sprite = currency->sprite,
         .count = count,
         .seconds = totalEmissionTime,
         .batches = true,
         .scale = scale,
         .radius = LocalDataManager::var.EarnAroundRadius,
         .flight = {from, to, moveAroundSpeed, moveToSpeed},
         .onEachLanded = {this, [currency, parent, to] { Land(*currency, parent, to); }}});
}

void GoodsEarnManager::ShowEarnEffect(Node& itemParent, std::string sprite, int count, float scale,
                                      Vec3 from, Vec3 to, float totalEmissionTime,
                                      float moveAroundSpeed, float moveToSpeed, Action onEachLanded,
                                      int sortingOrder) {
  // Returns before Start(), so an effect already running is not disturbed.
  if (sprite.empty()) return;
  Start({.parent = itemParent,
         .piece = GOODS_EFFECT,
         .sprite = std::move(sprite),
         .count = count,
         .seconds = totalEmissionTime,
         .scale = scale,
         .radius = Goods::aroundRadius,
         .flight = {from, to, moveAroundSpeed, moveToSpeed},
         .onEachLanded = std::move(onEachLanded),
         .sortingOrder = sortingOrder});
}

void GoodsEarnManager::Start(Emission emission) {
  curoutineEffect.Stop();
  // Pieces already in flight are merely forgotten here, and CancelEarnEffect() will no longer
  // reach them.
  listSpawnedGoods.clear();
  // A count of zero still ends the previous effect. The test also keeps Emit() from dividing by
  // zero.
  if (emission.count > 0) curoutineEffect = StartRoutine(Emit(std::move(emission)));
}

// Takes the emission by value because the routine outlives the call that started it; a reference
// would dangle after the first wait.
Routine GoodsEarnManager::Emit(Emission emission) {
  const float interval = emission.seconds / static_cast<float>(emission.count);
  int batch = 1;
  if (emission.batches && interval > 0 && interval < kShortestWait) {
    // With 100 pieces in 0.3 seconds the interval is 0.003, and 0.01 / 0.003 rounds down to
    // batches of 3. The test for a positive interval keeps a zero duration out of this division.
    batch = static_cast<int>(kShortestWait / interval);
  }
  // The parent is tested on every turn, since it may disappear during a wait and pieces need it to
  // be spawned.
  for (int sent = 1; sent <= emission.count && emission.parent; ++sent) {
    Goods& goods = *Pool::Named(POOL_GOODS).Spawn(emission.piece, *emission.parent).Get<Goods>();
    // Must precede ShowEarnEffect(), which reads the scale to work out how far to scatter.
    goods.node->SetScale(emission.scale);
    goods.node->sortingOrder = emission.sortingOrder;
    goods.renderer->name = emission.sprite;
    goods.ShowEarnEffect(emission.flight, emission.radius, emission.onEachLanded);
    listSpawnedGoods.emplace_back(goods);
    if (sent % batch == 0) co_await Wait(interval);
  }
}

void GoodsEarnManager::CancelEarnEffect() {
  // Stopped first, so that no further piece sets out while the others are being finished.
  curoutineEffect.Stop();
  // A copy, since a landing may start another effect.
  for (const Spawned<Goods>& goods : std::vector(listSpawnedGoods)) {
    // A piece that has landed is back in the pool and may be serving another effect, so it is
    // skipped.
    if (goods.IsOut()) goods->Cancel();
  }
}
