/*
 * Holds the loading pictures as constant data and builds the widget for one of them. Each prop
 * array belongs to an entry that pairs it with a landscape and a caption key. The accessors hand
 * out views of these entries, and Framed turns an entry into widgets. Callers pick from the lists
 * by position, so the order of the entries is part of the contract.
 */
#include "ui/loading_pictures.h"

#include "ui/theme.h"

namespace {

using Prop = LoadingPicture::Prop;

// The four red pieces form a row, 75 apart at a size of 72, which leaves a gap of 3 before their
// slight tilts.
constexpr Prop kRocket[] = {
    {"fx/smoke", {-10, -70}, 90},       {"fx/smoke", {45, -25}, 120},
    {"fx/flame", {92, 42}, 120, 135},   {"pieces/rocket_column@red", {170, 120}, 200, -45},
    {"pieces/red", {20, -170}, 72, 8},  {"pieces/red", {95, -170}, 72, -6},
    {"pieces/red", {170, -170}, 72, 6}, {"pieces/red", {245, -170}, 72, -8},
    {"icons/sparkle", {50, 170}, 44},   {"mascot/cheer", {-170, -75}, 290},
};

// The swirl and the boomerang share one centre. The four green pieces make a two by two block, 72
// apart across and 70 along the other axis.
constexpr Prop kBoomerang[] = {
    {"fx/swirl", {130, 115}, 220},     {"pieces/boomerang@green", {130, 115}, 160, -35},
    {"pieces/green", {120, -105}, 72}, {"pieces/green", {192, -105}, 72},
    {"pieces/green", {120, -175}, 72}, {"pieces/green", {192, -175}, 72},
    {"icons/sparkle", {-10, 150}, 40}, {"mascot/wave", {-130, -75}, 290},
};

// Five purple pieces make an L: three share x = -230, and two more go on from the corner at y =
// -181.
constexpr Prop kTnt[] = {
    {"fx/blast", {-130, 105}, 270},      {"pieces/tnt@purple", {-130, 105}, 160, 12},
    {"pieces/purple", {-230, -55}, 66},  {"pieces/purple", {-230, -118}, 66},
    {"pieces/purple", {-230, -181}, 66}, {"pieces/purple", {-165, -181}, 66},
    {"pieces/purple", {-100, -181}, 66}, {"mascot/surprised", {150, -75}, 290, -6},
};

// The cone, the ufo and the middle yellow piece share x = 110. The other pieces mirror each other
// around it, 67 apart and with opposite tilts, so moving the ufo means moving them all.
constexpr Prop kUfo[] = {
    {"fx/cone", {110, -25}, 330},       {"pieces/ufo", {110, 145}, 210, -6},
    {"pieces/yellow", {-24, -178}, 64}, {"pieces/yellow", {43, -165}, 64, 10},
    {"pieces/yellow", {110, -140}, 64}, {"pieces/yellow", {177, -165}, 64, -10},
    {"pieces/yellow", {244, -178}, 64}, {"mascot/surprised", {-185, -85}, 270},
};

// The two pieces stand at either side of the impact, at the same height, and are turned
// separately.
constexpr Prop kPair[] = {
    {"fx/rays", {0, 120}, 330},
    {"items/impact", {0, 125}, 130},
    {"pieces/tnt@orange", {135, 125}, 150, 14},
    {"pieces/rocket_row@blue", {-140, 125}, 170, 170},
    {"fx/star@pink", {-230, -20}, 50, 20},
    {"fx/star@yellow", {220, -10}, 56, -15},
    {"fx/star@green", {-170, -110}, 38},
    {"fx/star@blue", {175, -105}, 40, 30},
    {"mascot/cheer", {0, -95}, 260},
};

constexpr Prop kBoosters[] = {
    {"items/booster_tnt", {150, -140}, 150, -8}, {"items/booster_rocket", {70, 50}, 140},
    {"items/booster_ufo", {190, 140}, 140, -12}, {"icons/sparkle", {230, 30}, 40},
    {"mascot/wink", {-120, -80}, 290},
};

// The outer stars mirror each other in place and tilt, around a larger one in the middle.
constexpr Prop kStars[] = {
    {"icons/star", {-130, 130}, 110, 16},        {"icons/star", {0, 160}, 136},
    {"icons/star", {130, 130}, 110, -16},        {"icons/trophy_gold", {190, -135}, 150},
    {"pieces/teddy_bear", {-195, -155}, 120, 8}, {"mascot/happy", {0, -85}, 280},
};

constexpr Prop kHardAhead[] = {{"icons/warning", {200, -150}, 120, -8},
                               {"mascot/surprised", {-160, -85}, 280}};
// Rays and trophy share a centre, so they have to be moved together.
constexpr Prop kHardWon[] = {{"fx/rays", {110, 120}, 260},
                             {"icons/trophy_gold", {110, 120}, 150},
                             {"mascot/cheer", {-150, -80}, 290}};
constexpr Prop kHardLost[] = {{"icons/heart_broken", {170, -160}, 110, -14},
                              {"mascot/sad", {-130, -85}, 280}};
constexpr Prop kChampion[] = {{"fx/rays", {130, 80}, 300},
                              {"icons/crown_gold", {130, 80}, 190, -10},
                              {"mascot/cheer", {-130, -80}, 290}};
constexpr Prop kChampionOffline[] = {{"icons/crown_silver", {160, -150}, 140},
                                     {"icons/offline", {140, 90}, 150},
                                     {"mascot/bored", {-130, -80}, 290}};
constexpr Prop kTreasure[] = {{"fx/rays", {120, -80}, 300},
                              {"icons/chest_open", {120, -115}, 200},
                              {"icons/coins", {235, -185}, 90},
                              {"mascot/cheer", {-130, -80}, 290}};

// A tip id is the position here plus one: id 3 shows the third entry, kTnt. Inserting or
// reordering entries changes what the ids mean. The last entry is special too, since its id makes
// the loading screen choose at random.
constexpr LoadingPicture kTips[] = {
    {"loading/meadow", "Loading_Rocket", kRocket},
    {"loading/orchard", "Loading_Boomerang", kBoomerang},
    {"loading/canyon", "Loading_Tnt", kTnt},
    {"loading/night", "Loading_Ufo", kUfo},
    {"loading/village", "Loading_Pair", kPair},
    {"loading/beach", "Loading_Boosters", kBoosters},
    {"loading/orchard", "Loading_Stars", kStars},
};
// The loading screen uses the value of HardLevelLoaderType as the index, so these entries must
// keep the order of that enum.
constexpr LoadingPicture kHardLevels[] = {
    {"loading/storm", "Loading_HardAhead", kHardAhead},
    {"loading/summit", "Loading_HardWon", kHardWon},
    {"loading/storm", "Loading_HardLost", kHardLost},
};
constexpr LoadingPicture kChampLoading{"loading/village", "Loading_Champion", kChampion};
constexpr LoadingPicture kChampNoInternetLoading{"loading/night", "Loading_ChampionOffline",
                                                 kChampionOffline};
constexpr LoadingPicture kTreasureMap{"loading/beach", "Loading_TreasureMap", kTreasure};

}  // namespace

// The span points at a constant with static storage, so it stays valid for the whole run.
std::span<const LoadingPicture> TipPictures() { return kTips; }

std::span<const LoadingPicture> HardLevelPictures() { return kHardLevels; }

// Both pictures are constants, so the reference may be kept.
const LoadingPicture& ChampionPicture(bool isOnline) {
  return isOnline ? kChampLoading : kChampNoInternetLoading;
}

const LoadingPicture& TreasureMapPicture() { return kTreasureMap; }

// Layers the landscape, the frame, the props in array order and last the caption. The whole view
// is named after its caption key.
Widget Framed(const LoadingPicture& picture) {
  const Widget view = Stack(Image(picture.landscape), Image("loading/frame").At(Anchor::kCenter));
  // The result of With is dropped, so the loop relies on its adding to this view and not to a
  // copy.
  for (const Prop& prop : picture.props)
    view.With(Icon(prop.sprite, prop.size).Rotated(prop.degrees).At(Anchor::kCenter, prop.place));
  // LoadingScreen::Show looks the caption up by the name "Caption" to fade it in later than the
  // picture, and uses the result without a check.
  const Widget caption =
      Tile(Hue::Orange, Outlined(picture.caption, 32).Lines(2)).Size(600, 110).Named("Caption");
  return view.With(caption.At(Anchor::kBottom, {0, -48})).Named(picture.caption);
}
