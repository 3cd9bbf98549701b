/*
 * Registers by name the templates and effects that the map later spawns from its pool.
 * DefineMapTemplates is the one entry, and StageManager calls it on creation, before it spawns any
 * page. The names must match the strings given to Spawn and Borrow in the map's other code.
 */
#include "lobby/map/map_templates.h"

#include "engine/effect.h"
#include "engine/pool.h"
#include "features/social/user_picture.h"
#include "lobby/map/stage.h"
#include "ui/theme.h"

namespace {

// One burst whose stars leave at between half and full speed: 420 gives 210 to 420.
EffectLayer Stars(int count, float speed) {
  return {.particles = {{
              .sprite = "fx/star@yellow",
              .burst = count,
              .life = {0.35f, 0.5f},
              .speed = {speed / 2, speed},
              .drag = 3,
              .size = {14, 26},
              .spin = {-200, 200},
          }}};
}

void DefineBallEffects() {
  // The first halo ends at the scale it began with, so the loop shows no jump. The second grows
  // and has faded out by 1.4 seconds, which hides its return to the small size at 1.6.
  DefineEffect("FX_LevelBallIdle", {{.length = 1.6f,
                                     .loops = true,
                                     .layers = {{.sprite = "map/ball_halo",
                                                 .size = {116, 116},
                                                 .scale = {{0, 1}, {0.8f, 1.08f}, {1.6f, 1}}},
                                                {.sprite = "map/ball_halo",
                                                 .size = {116, 116},
                                                 .scale = {{0, 0.8f}, {1.4f, 1.6f}},
                                                 .alpha = {{0.2f, 1}, {1.4f, 0}}}}}});
  // Over within half a second, the time between OpenLevel spawning it and RedrawAfterMove giving
  // it back.
  DefineEffect("FX_LevelBallOpen", {{.layers = {{.sprite = "fx/ring",
                                                 .size = {120, 120},
                                                 .scale = {{0, 0.5f}, {0.45f, 1.9f}},
                                                 .alpha = {{0.15f, 1}, {0.45f, 0}}},
                                                Stars(16, 420)}}});
  DefineEffect("FX_LevelBallStar", {{.layers = {Stars(6, 180)}}});
}

void BuildComingSoon(Node& node) {
  // Above scenery, balls and player, as the clouds cover the whole page.
  node.sortingOrder = MapLayer::kSky;
  node.anchor = node.pivot = Anchor::kBottom;
  node.size = kPageSize;
  node.Add<Sprite>("map/cloud_bank");
  // On the jetty, where a player who has just won the last level sees her without scrolling, and
  // her words between the lobby's buttons.
  Column(Bubble(Paragraph("Text_Comingsoon").Width(300), {0.57f, 0}), Portrait(Mascot::Wave, 230))
      .Right()
      .Inside(Anchor::kBottom, {75, 36})
      .AddTo(node);
}

}  // namespace

void DefineMapTemplates() {
  DefineTemplate("Stage", [](Node& node) { node.Add<Stage>(); });
  DefineTemplate("FX_PictureB", [](Node& node) {
    // The picture is a child of the balls' container, so it needs an order of its own to stand in
    // front of them.
    node.sortingOrder = MapLayer::kPlayer;
    node.Add<UserPicture>();
  });
  DefineTemplate("FriendPicture", [](Node& node) { node.Add<FriendsPicture>(); });
  DefineTemplate("FX_ComingSoon", BuildComingSoon);
  DefineBallEffects();
}
