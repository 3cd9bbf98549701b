/*
 * Turns numbers and types of the game into sprite names by looking them up in tables. The two
 * reward tables hold positions in TreasureRewardIconImage, so reordering that array changes what
 * they show. GetImageName tries the obstacles first and then builds a name from piece and colour.
 */
#include "ui/image_manager.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

namespace {

// By ColorType. A goal of any colour shows in grey.
constexpr std::array kColours{"grey", "red", "orange", "yellow", "green", "blue", "purple", "pink"};

// Only the middle of the name: TNT in blue becomes "pieces/tnt@blue".
constexpr std::pair<BlockType, const char*> kSpecialIcons[] = {
    {BlockType::Boomerang, "boomerang"},
    {BlockType::HorizontalRocket, "rocket_column"},
    {BlockType::VerticalRocket, "rocket_row"},
    {BlockType::TNT, "tnt"},
};

// Whole names, used without a colour. An obstacle that is not listed falls back to the piece.
constexpr std::pair<ObstacleType, const char*> kObstacleIcons[] = {
    {ObstacleType::WoodBlock, "obstacles/brick_1"},
    {ObstacleType::JackInTheBox, "obstacles/jack_icon"},
    {ObstacleType::TeddyBear, "pieces/teddy_bear"},
    {ObstacleType::Shield, "obstacles/shield"},
    {ObstacleType::Nibs, "obstacles/nibs"},
    {ObstacleType::MiddleLayerObstacle, "board/toy_square"},
    {ObstacleType::BringDown_1, "obstacles/boat"},
    {ObstacleType::SplashTile, "board/splash_icon"},
    {ObstacleType::ButtonBlock, "obstacles/button_round_icon"},
    {ObstacleType::ButtonBlock_2, "obstacles/button_square_icon"},
    {ObstacleType::Popcorn, "obstacles/popcorn_icon"},
    {ObstacleType::Bubble, "pieces/bubble_icon"},
    {ObstacleType::Yarn, "obstacles/yarn_ball@pink"},
    {ObstacleType::PocketBall, "obstacles/pocket_ball_icon"},
    {ObstacleType::Pumpkin, "obstacles/pumpkin"},
};

// Elements of TreasureRewardIconImage by reward id.
constexpr int kNone = -1;
// The place is the reward id and the value the element: id 10 gives element 10,
// "icons/heart_infinite", as do 11 and 12.
constexpr std::array kTimedRewardIcons{kNone, kNone, 1,  2,  3,  4,  5,  6,  7,  15, 10, 10, 10,
                                       kNone, kNone, 11, 13, 14, 13, 14, 13, 14, 15, 16, 16, 16};
// Numbered differently from the table above: id 17 is "items/tnt_buff" here and "items/ufo_buff"
// there.
constexpr std::array kStoreRewardIcons{kNone, 0, 1,  2,     3,  4,     5,  6,     7,
                                       8,     9, 10, kNone, 12, kNone, 11, kNone, 13};

template <std::size_t Count>
std::string RewardIcon(const std::array<int, Count>& elements, int rewardID) {
  // The range is tested before the element is read. An id out of range and one marked kNone both
  // give an empty name.
  if (rewardID < 0 || rewardID >= std::ssize(elements) || elements[rewardID] == kNone) return {};
  return ImageManager::TreasureRewardIconImage[elements[rewardID]];
}

template <class Key, std::size_t Count>
const char* Lookup(const std::pair<Key, const char*> (&table)[Count], Key key) {
  const auto* found = std::ranges::find(table, key, &std::pair<Key, const char*>::first);
  return found == std::end(table) ? nullptr : found->second;
}

}  // namespace

std::string ImageManager::GetIconImage(int idx) { return RewardIcon(kTimedRewardIcons, idx); }

std::string ImageManager::GetRewardImage(int rewardID) {
  return RewardIcon(kStoreRewardIcons, rewardID);
}

std::string ImageManager::GetImageName(BlockType blockType, ColorType color,
                                       ObstacleType obstacleType) {
  if (const char* icon = Lookup(kObstacleIcons, obstacleType)) return icon;
  // Comes before the colour check, as this picture has no colour and needs no valid one.
  if (blockType == BlockType::UFO) return "pieces/ufo";
  const int colour = static_cast<int>(color);
  // Guards the reads of kColours below.
  if (colour < 0 || colour >= std::ssize(kColours)) return {};
  if (blockType == BlockType::Normal) {
    return color == ColorType::Random ? "pieces/red@grey"
                                      : fmt::format("pieces/{}", kColours[colour]);
  }
  const char* special = Lookup(kSpecialIcons, blockType);
  return special ? fmt::format("pieces/{}@{}", special, kColours[colour]) : "";
}

std::string ImageManager::GetProfileImage(int userPic) {
  // With 11 pictures, 0 to 10 are used as they are, while -1 or 11 becomes 0.
  return ProfileImage[userPic >= 0 && userPic < std::ssize(ProfileImage) ? userPic : 0];
}
