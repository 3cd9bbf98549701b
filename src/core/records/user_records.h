// The player, the items they own, and other players.
#pragma once

#include <string>
#include <vector>

#include "engine/record.h"

// Ids of the item catalogue and of the player's stock.
namespace ItemId {
inline constexpr int kMovePack = 1;
inline constexpr int kPunchGun = 2;
inline constexpr int kSandShovel = 3;
inline constexpr int kCrossDart = 4;
inline constexpr int kNetGun = 5;
inline constexpr int kUfo = 6;
inline constexpr int kTurtle = 7;      // to the player, a TNT
inline constexpr int kThreeMoves = 8;  // to the player, a rocket
inline constexpr int kScissors = 15;
inline constexpr int kInGameItems[] = {kPunchGun, kSandShovel, kCrossDart, kNetGun, kScissors};
}  // namespace ItemId

struct MyItem_Json {
  int iid = 0;
  int item_cnt = 0;
  RECORD_FIELDS(iid, item_cnt)
};

// The player's own record; each friend has one too.
struct UserInfo_Jons {
  std::string br_uid = "none";
  std::string fb_uid;
  int game_level = 0;  // the highest level reached
  int game_level_tbox = 0;
  int star_point = 0;
  int gold_star_point = 0;
  int crystal_star_point = 0;
  int life = 0;
  int coin = 0;
  int league_honor_point = 0;  // medals
  int leagueRank = 0;
  std::string fb_imgsrc;
  std::string fname;
  std::string name;
  int life_remain_time = 0;  // seconds until this friend may be sent a life again
  int life_once_received = 0;
  int league_type = -1;
  int pay_count = 0;
  int pay_price = 0;
  int is_new = 0;
  int reg_since_ago = 0;  // days since registration
  int last_pay_since_ago = 0;
  int last_login_since_ago = 0;
  std::string reg_date;
  int first_fail_level = 0;
  int first_pay_level = 0;
  int first_login_level = 0;
  int connect_count = 0;
  int game_success_count = 0;
  int game_fail_count = 0;
  int game_again_count = 0;
  int game_again_success_count = 0;
  int game_again_fail_count = 0;
  int total_play = 0;
  int move_once_received = 0;
  std::string vip_grade;
  std::string user_name;
  int user_pic = 0;
  RECORD_FIELDS(br_uid, fb_uid, game_level, game_level_tbox, star_point, gold_star_point,
                crystal_star_point, life, coin, league_honor_point, leagueRank, fb_imgsrc, fname,
                name, life_remain_time, life_once_received, league_type, pay_count, pay_price,
                is_new, reg_since_ago, last_pay_since_ago, last_login_since_ago, reg_date,
                first_fail_level, first_pay_level, first_login_level, connect_count,
                game_success_count, game_fail_count, game_again_count, game_again_success_count,
                game_again_fail_count, total_play, move_once_received, vip_grade, user_name,
                user_pic)

  // Travels beside this record, under the game data's own key.
  std::vector<MyItem_Json> myItemList;

  bool IsVIP() const;
  // Lists are sized by the level, so one beyond all reason marks the record as damaged.
  bool HasPlausibleLevel() const;
  // The stock entry of an item, or null.
  MyItem_Json* FindItem(int iid);
  int ItemCount(int iid) const;
  // Makes the entry when there is none. `count` may be negative.
  void AddItem(int iid, int count);
};

// A friend or a league member, as ranking rows show them.
struct UserInfo {
  std::string br_uid;
  std::string fb_uid;
  int gameLevel = 0;
  int starPoint = 0;
  int goldPoint = 0;
  int life = 0;
  int coin = 0;
  int honor_point = 0;
  int leagueRank = 0;
  std::string fbImgsrc;
  std::string fname;
  std::string name;
  int sendAbleTime = 0;
  std::string user_name;
  int user_pic = 0;
  RECORD_FIELDS(br_uid, fb_uid, gameLevel, starPoint, goldPoint, life, coin, honor_point,
                leagueRank, fbImgsrc, fname, name, sendAbleTime, user_name, user_pic)
};

// A message of the inbox.
struct MessageInfo_Json {
  int mid = 0;
  int message_type = 0;  // 1 is about a life
  int message_form = 0;  // 1 a life was sent, 2 a life is asked for
  std::string sender;
  std::string fb_uid;
  std::string name;
  std::string user_pic;
  std::string fname;
  std::string sender_cid;
  std::string sender_c_name;
  std::string sender_c_emblem;
  std::string reg_date;
  RECORD_FIELDS(mid, message_type, message_form, sender, fb_uid, name, user_pic, fname, sender_cid,
                sender_c_name, sender_c_emblem, reg_date)
};
