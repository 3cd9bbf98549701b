#include "lobby/map/map_layout.h"

#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "net/network_manager.h"

namespace {

// The road in each ground picture runs through these places, which keep between the lobby's two
// columns of buttons.
// clang-format off
constexpr std::array<Land, 6> kLands{{
    {"meadow", "map/cottage", {-40, 400},
     {128, 16, -103, -159, -129, -28, 89, 132, 33, -96, -154, -80, 51, 142, 142},
     {61, 131, 76, 196, 323, 409, 470, 595, 682, 701, 819, 927, 943, 1039, 1170}},
    {"orchard", "map/tree@orange", {70, 300},
     {113, -10, -87, -118, -58, 69, 129, 42, -90, -163, -108, 16, 116, 15, -109},
     {-20, 33, 142, 273, 392, 430, 550, 651, 657, 770, 891, 836, 924, 1009, 1062}},
    {"desert", "map/cactus", {200, 190},
     {48, -77, -144, -56, 23, 103, 144, 20, -115, -157, -83, 50, 137, 90, 29},
     {-332, -280, -164, -62, 47, 153, 281, 331, 342, 470, 580, 597, 698, 823, 940}},
    {"snow", "map/snowman", {70, 130},
     {-137, -53, 63, 136, 135, 3, -129, -132, -67, -49, -86, -114, 17, 125, 85},
     {-237, -130, -60, 54, 190, 223, 256, 393, 515, 649, 782, 915, 953, 1033, 1163}},
    {"candy", "map/cupcake@pink", {-290, 290},
     {-142, -52, 106, 134, -8, -135, -6, 121, 146, 7, -131, -127, -37, 106, 132},
     {-321, -189, -168, -13, 61, 155, 245, 341, 498, 579, 658, 815, 945, 1014, 1170}},
    {"twilight", "map/crystals@purple", {-140, 200},
     {82, -4, 93, 69, -75, -142, -93, 37, 135, 152, 84, -54, -140, -41, 66},
     {-363, -247, -138, 4, 16, 143, 279, 342, 448, 590, 718, 767, 883, 989, 1085}},
}};
// clang-format on

}  // namespace

const Land& LandOf(int stage) { return kLands[(stage - 1) % kLands.size()]; }

Vec2 BallPosition(int level) {
  const Land& land = LandOf(GameUtils::LevelToStage(level));
  return {static_cast<float>(land.levelBallX[SlotOf(level)]),
          static_cast<float>(land.levelBallY[SlotOf(level)])};
}

float BallHeight(int level) {
  const auto pagesBelow = static_cast<float>(GameUtils::LevelToStage(level) - 1);
  return pagesBelow * kPageSize.y + STAGE_HALF_HEIGHT +
         LEVELBALL_PARENT_SCALE * BallPosition(level).y;
}

int LevelOnMap() {
  const bool isMovingOn = Globals().isClearLevel && Globals().NowPlayLevel > 0;
  return isMovingOn ? Globals().NowPlayLevel : std::max(1, NetworkManager::userInfo()->game_level);
}
