/*
 * Builds the pig and four coins and gives them an Animator with five clips. Each pose works from
 * the clip's time alone: Stand sets the pig and hides the coins, then DropCoins shows those in the
 * air. The two idles loop, and the three others run once and lead into the idle that fits the
 * bank's new state.
 */
#include "features/store/offers/piggy_bank/piggy_figure.h"

#include <cmath>
#include <numbers>

#include "engine/animator.h"
#include "ui/theme.h"

namespace {

constexpr float kSize = 340;
constexpr float kCoinSize = 64;
constexpr int kCoins = 4;
constexpr Vec2 kSlot{14, 96};
constexpr float kDropHeight = 130;
// Shares of a clip: from one coin to the next, and the fall of each.
constexpr float kCoinGap = 0.14f;
// The fourth coin starts at 0.42 and lands at 0.68, just before the pig turns full at 0.7. A
// change to the gap, the fall or the number of coins shifts that.
constexpr float kFall = 0.26f;

// With a whole number of swings the wave is zero at both 0 and 1, so a clip starts and ends
// without a jump.
float Wave(float t, float swings) { return std::sin(t * swings * 2 * std::numbers::pi_v<float>); }

struct Figure {
  void Stand(bool isFull, float squash, float tilt) const {
    pig->name = isFull ? "offers/piggy_full" : "offers/piggy";
    pig->node->scale = {1 + squash, 1 - squash};
    pig->node->rotation = tilt;
    // Clears the coins of the last pose, so DropCoins has to come after Stand.
    for (const Ref<Node>& coin : coins) coin->alpha = 0;
  }

  void DropCoins(float t, bool bounceOff) const {
    for (int i = 0; i < kCoins; ++i) {
      // 0 as the coin sets off and 1 as it lands. At 0.27 the second coin is at 0.5, and has come
      // down from 130 to 97.5.
      const float fall = (t - i * kCoinGap) / kFall;
      const float after = std::max(fall - 1, 0.0f);
      const float side = i % 2 == 0 ? 1 : -1;
      // The fall speeds up like a real one. After it comes an arc that peaks at 65 halfway and is
      // back at the slot's height when `after` is 1.
      const float height = fall < 1 ? kDropHeight * (1 - fall * fall) : 260 * after * (1 - after);
      coins[i]->position = kSlot + Vec2{side * 190 * after, height + (bounceOff ? 40 : 0)};
      coins[i]->rotation = side * 200 * after;
      // Fades in over the first quarter of the fall; a coin yet to start has a negative share and
      // stays hidden. An accepted coin vanishes on landing, while a refused one fades over the
      // last third of its arc.
      coins[i]->alpha = Clamp01(fall * 4) * (bounceOff ? Clamp01(3 - 3 * after) : fall < 1);
    }
  }

  Ref<Sprite> pig;
  std::vector<Ref<Node>> coins;
};

}  // namespace

Widget PiggyFigure() {
  Figure figure;
  const Widget widget = Stack(Icon("offers/piggy", kSize).As(figure.pig)).Named("Piggy");
  for (int i = 0; i < kCoins; ++i) {
    Node& coin = widget.GetNode().AddChild("Coin");
    coin.size = {kCoinSize, kCoinSize};
    coin.Add<Sprite>("icons/coin");
    figure.coins.emplace_back(coin);
  }
  // The clips copy the figure, list of coins included, so they are made only after the coins have
  // been added.
  const auto idle = [figure](bool isFull) {
    return AnimationClip{.length = 2, .loops = true, .pose = [=](float t) {
                           figure.Stand(isFull, 0.015f * Wave(t, 1), isFull ? 3 * Wave(t, 2) : 0);
                         }};
  };
  const auto earn = [figure](bool fillsUp) {
    return AnimationClip{.length = 1,
                         .next = fillsUp ? ANIM_KEY_IsFull : ANIM_KEY_IdleNotfull,
                         .pose = [=](float t) {
                           // The pig keeps still until the first coin lands, then wobbles less and
                           // less until the clip ends.
                           figure.Stand(fillsUp && t > 0.7f,
                                        t < kFall ? 0 : 0.07f * (1 - t) * Wave(t, 7), 0);
                           figure.DropCoins(t, false);
                         }};
  };
  Animator& animator = widget.GetNode().Add<Animator>();
  animator.realTime = true;
  animator.Define(ANIM_KEY_IdleNotfull, idle(false));
  animator.Define(ANIM_KEY_IsFull, idle(true));
  animator.Define(ANIM_KEY_Earn, earn(false));
  animator.Define(ANIM_KEY_BeFull, earn(true));
  animator.Define(ANIM_KEY_Refuse, {.length = 1, .next = ANIM_KEY_IsFull, .pose = [=](float t) {
                                      figure.Stand(true, 0, 9 * (1 - t) * Wave(t, 4));
                                      figure.DropCoins(t, true);
                                    }});
  return widget;
}
