/*
 * Turns level and stage numbers into places on the map. A level gives a stage, which picks one of
 * the six lands in turn, and a slot, which picks the entry in that land's two coordinate tables.
 * BallPosition stays inside the page's container, while BallHeight adds the container's offset and
 * scale and the pages below. LevelOnMap reads shared game state to choose the level that the map
 * treats as the player's own.
 */
#include "lobby/map/map_layout.h"

#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "net/network_manager.h"

namespace {

// The road in each ground picture runs through these places.
// clang-format off
constexpr std::array<Land, 6> kLands{{
    {"meadow", "map/cottage", {-40, 400},
     {181, 27, -107, -257, -260, -114, 77, 205, 60, -136, -246, -86, 86, 223, 229},
     {68, 163, 49, 99, 268, 383, 436, 583, 692, 674, 900, 933, 941, 1024, 1174}},
    {"orchard", "map/tree@orange", {110, 300},
     {147, -35, -123, -121, 43, 180, 96, -70, -233, -242, -84, 70, 145, -1, -152},
     {-20, 49, 197, 370, 409, 519, 633, 655, 671, 889, 872, 842, 949, 1017, 1073}},
    {"desert", "map/cactus", {200, 190},
     {52, -126, -245, -66, 41, 186, 180, -5, -188, -257, -94, 76, 203, 120, 33},
     {-311, -286, -165, -86, 75, 200, 384, 332, 265, 573, 597, 574, 670, 805, 930}},
    {"snow", "map/snowman", {70, 130},
     {-210, -64, 111, 236, 186, -20, -184, -196, -58, -71, -179, -33, 130, 171, 99},
     {-235, -124, -53, 80, 269, 244, 140, 423, 537, 703, 1014, 935, 921, 1066, 1195}},
    {"candy", "map/cupcake@pink", {-290, 290},
     {-232, -89, 121, 251, 100, -100, -185, 18, 193, 201, 11, -178, -75, 130, 193},
     {-330, -173, -200, -56, 66, 48, 256, 231, 350, 545, 581, 593, 975, 984, 1177}},
    {"twilight", "map/crystals@purple", {-140, 200},
     {95, -4, 149, 61, -130, -230, -100, 97, 253, 202, 46, -135, -206, -51, 72},
     {-381, -221, -106, 43, -1, 150, 301, 362, 481, 664, 758, 773, 918, 976, 1083}},
}};
// clang-format on

}  // namespace

// Stages count from 1: stage 6 is the last land of the table and stage 7 begins again with the
// first. A stage below 1 has no meaning here.
const Land& LandOf(int stage) { return kLands[(stage - 1) % kLands.size()]; }

// Level 17 is slot 1 of stage 2, so it lies in the orchard at (-35, 49).
Vec2 BallPosition(int level) {
  const Land& land = LandOf(GameUtils::LevelToStage(level));
  return {static_cast<float>(land.levelBallX[SlotOf(level)]),
          static_cast<float>(land.levelBallY[SlotOf(level)])};
}

float BallHeight(int level) {
  // For level 17 that is one page below: 2048 + 512 + 1.2 * 49 = 2618.8.
  const auto pagesBelow = static_cast<float>(GameUtils::LevelToStage(level) - 1);
  return pagesBelow * kPageSize.y + STAGE_HALF_HEIGHT +
         LEVELBALL_PARENT_SCALE * BallPosition(level).y;
}

int LevelOnMap() {
  // Both conditions are needed, since without a level in NowPlayLevel the flag alone names no
  // ball. The other branch reads userInfo, which must exist by then, and gives at least 1.
  const bool isMovingOn = Globals().isClearLevel && Globals().NowPlayLevel > 0;
  return isMovingOn ? Globals().NowPlayLevel : std::max(1, NetworkManager::userInfo()->game_level);
}
