// Flies a burst of whatever the player has earned to the counter that holds it. It is only show:
// the caller changes the numbers.
#pragma once

#include <string>
#include <vector>

#include "core/singleton.h"
#include "engine/pool.h"
#include "engine/scene.h"
#include "features/store/goods.h"

class GoodsEarnManager final : public Singleton<GoodsEarnManager> {
 public:
  static constexpr int kOverCounters = Layer::kAbovePopups + 50;

  static float GetTotalEmmisionTime(int count);
  // How many coins fly for a purchase of that many.
  static int PiecesForCoins(int coins);

  // Hearts, coins or medals, to the top bar of the lobby or of the level, with the usual sizes and
  // times. Without a time, the pieces set out over GetTotalEmmisionTime(count).
  void FlyToCounter(Goods::Type type, int count, const Node& from, float totalEmissionTime = 0);

  // Places are in the world, and the two "speeds" are durations in seconds.
  void ShowEarnEffect(Node& itemParent, Goods::Type type, int count, float scale, Vec3 from,
                      Vec3 to, float totalEmissionTime, float moveAroundSpeed, float moveToSpeed);
  void ShowEarnEffect(Node& itemParent, std::string sprite, int count, float scale, Vec3 from,
                      Vec3 to, float totalEmissionTime, float moveAroundSpeed, float moveToSpeed,
                      Action onEachLanded = {}, int sortingOrder = kOverCounters);
  void CancelEarnEffect();

 private:
  struct Emission;

  void OnCreate() override;
  void Start(Emission emission);
  Routine Emit(Emission emission);

  std::vector<Spawned<Goods>> listSpawnedGoods;
  RoutineHandle curoutineEffect;
};
