// The pictures that are picked by number while the game runs: the icon of a reward, a goal or a
// player. Each is a sprite name, and an empty name means that there is none.
#pragma once

#include <array>
#include <string>
#include <string_view>

#include "core/board/hexa_object_define.h"

class ImageManager {
 public:
  // Rewards of the gacha and the missions, where 9 is the one-move buff.
  static std::string GetIconImage(int idx);
  // Rewards of the store, quests, the treasure hunt and leagues, where 1 is medals and 9 coins.
  static std::string GetRewardImage(int rewardID);
  // What stands for a goal. An obstacle with an icon of its own replaces the piece.
  static std::string GetImageName(BlockType blockType, ColorType color, ObstacleType obstacleType);
  // The default picture for a number that names none.
  static std::string GetProfileImage(int userPic);

  static constexpr const char* textureDefaultPic = "avatars/default";
  static constexpr const char* defaultPortrait = textureDefaultPic;
  static constexpr const char* rewardBox = "icons/gift";

  // By a player's `user_pic`.
  static constexpr std::array ProfileImage{textureDefaultPic, "avatars/fox",  "avatars/bear",
                                           "avatars/cat",     "avatars/frog", "avatars/panda",
                                           "avatars/chick",   "avatars/pig",  "avatars/owl",
                                           "avatars/mouse",   "avatars/dog"};
  // The player as a guest, then the players that the game makes up.
  static constexpr std::array DummyImage{
      textureDefaultPic, "avatars/bear", "avatars/cat",   "avatars/frog",  "avatars/panda",
      "avatars/chick",   "avatars/nibs", "avatars/bunny", "avatars/mouse", "avatars/dog"};
  // Other players' rows, the player's own, and that of another who has won crystal.
  static constexpr std::array userFrameImage{"ui/card", "ui/card_lit@yellow", "ui/card_lit@blue"};
  static constexpr std::array teamCrownImage{"icons/crown_gold", "icons/crown_silver",
                                             "icons/crown_bronze"};
  // By stars; the last is for a crystal challenge.
  static constexpr std::array TrophyImage{"", "icons/trophy_bronze", "icons/trophy_silver",
                                          "icons/trophy_gold", "icons/trophy_crystal"};
  // The gift mission's boxes, by Dulcie's mood.
  static constexpr std::array GiftImages{"events/gift@blue", "events/gift@purple",
                                         "events/gift@red"};
  // Closed, then opened.
  static constexpr std::array WelcomebackRewardBox{"events/gift@pink", "events/gift_open@pink"};
  // By booster id.
  static constexpr std::array adRewardImage{"", "items/booster_boomerang", "items/booster_rocket",
                                            "items/booster_tnt"};

  // clang-format off
  static constexpr std::array ItemIconImage{
      "items/booster_move5", "items/punch_gun", "items/shovel", "items/dart", "items/net_gun",
      "items/booster_ufo", "items/booster_tnt", "items/booster_rocket", "items/move_buff",
      "icons/heart_infinite", "items/scissors", "items/tnt_buff", "items/ufo_buff"};
  static constexpr std::array TreasureRewardIconImage{
      "icons/medal", "items/punch_gun", "items/shovel", "items/dart", "items/net_gun",
      "items/booster_ufo", "items/booster_tnt", "items/booster_rocket", "icons/coin",
      "icons/heart", "icons/heart_infinite", "items/scissors", "items/medal_buff",
      "items/tnt_buff", "items/ufo_buff", "items/move_buff", "items/rocket_buff"};
  static constexpr std::array questRewardImage{
      "icons/medal", "icons/coin", "items/punch_gun", "items/shovel", "items/dart", "items/net_gun",
      "items/booster_ufo", "items/booster_tnt", "items/booster_rocket"};
  // By BoosterType.
  static constexpr std::array BoosterItemImage{
      "items/booster_boomerang", "items/booster_rocket", "items/booster_tnt",
      "items/booster_turtle", "items/booster_ufo", "items/booster_move3", "items/booster_move1"};
  // clang-format on
};
