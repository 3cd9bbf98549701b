/*
 * Checks the pieces that fly to a counter when goods are earned, using the pool and the played
 * sounds as evidence. Fly starts an effect with a fixed target, and InTheAir counts the pieces
 * that have not yet returned to the pool. The game has to run for pieces to land.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "core/game_constant.h"
#include "engine/scene.h"
#include "features/store/goods_earn_manager.h"
#include "support/game.h"
#include "ui/sound_common.h"

namespace {

constexpr Vec3 kTarget{2, 6, 0};

std::size_t InTheAir() { return Pool::Named(GameConstant::POOL_GOODS).SpawnedNodes().size(); }

void Fly(Goods::Type type, int count, float seconds) {
  GoodsEarnManager::Instance()->ShowEarnEffect(CurrentScene().interface, type, count, 1, {},
                                               kTarget, seconds, 0.2f, 0.5f);
}

TEST(EarnEffect, EveryPieceLandsAndReturnsToThePool) {
  Game game;
  Fly(Goods::Type::COIN, 40, 0.1f);
  EXPECT_GE(InTheAir(), 3u) << "they set out in batches";
  // Holding the node allows its last position to be read after it has gone back to the pool.
  const Ref<Node> first = Pool::Named(GameConstant::POOL_GOODS).SpawnedNodes().front();
  game.Run(2);
  EXPECT_NEAR(first->WorldPosition().y, kTarget.y, 0.01);
  EXPECT_EQ(std::ranges::count(game.audio->played, std::string(SoundCommon::GET_COIN_UI)), 40);
  EXPECT_EQ(InTheAir(), 0u);
}

TEST(EarnEffect, ANewEffectOrACancelEndsTheEmissionButNotTheFlights) {
  Game game;
  Fly(Goods::Type::PUNCH_GUN, 10, 5);
  Fly(Goods::Type::HEART, 10, 5);
  GoodsEarnManager::Instance()->CancelEarnEffect();
  // An effect without a type and one without pieces must neither start anything nor disturb the
  // flights.
  Fly(Goods::Type::NONE, 3, 1);
  Fly(Goods::Type::MEDAL, 0, 1);
  game.Run(3);
  // The two hearts that set out before the cancel still land and sound; the other eight never
  // leave.
  EXPECT_EQ(std::ranges::count(game.audio->played, std::string(SoundCommon::GET_LIFE_UI)), 2);
  EXPECT_EQ(InTheAir(), 0u);
}

}  // namespace
