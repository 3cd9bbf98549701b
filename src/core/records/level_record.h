// A level as it is stored and sent: a flat record whose larger fields are texts in small formats of
// their own, which DataParsingManager decodes.
#pragma once

#include <string>
#include <vector>

#include "engine/record.h"

// What every board has.
struct GameInfoBase_Json {
  int gid = 0;                 // the level number, from 1
  std::string block_data;      // pieces
  std::string tile_data;       // cells
  std::string drop_rate;       // what the refill drops into each column
  std::string block_data_add;  // pieces queued before the drop rates apply
  std::string collect_data;    // goals
  std::string fence_data;
  std::string tile_collect;
  std::string middle_data;    // hidden toys
  std::string generate_data;  // generator settings
  int bringdown_count = 0;
  int game_mode = 0;  // GameGlobalData::GAME_COLLECT and its siblings
  RECORD_FIELDS(gid, block_data, tile_data, drop_rate, block_data_add, collect_data, fence_data,
                tile_collect, middle_data, generate_data, bringdown_count, game_mode)
};

// A level of the map.
struct GameInfo_Json : GameInfoBase_Json {
  std::string random_data;
  int star_point_1 = 0;
  int star_point_2 = 0;
  int star_point_3 = 0;
  int moves = 0;
  int moves_crystal = 0;  // moves in challenge mode, when 1 or more
  bool is_drop = false;   // the board falls once before the first move
  RECORD_FIELDS_AFTER(GameInfoBase_Json, random_data, star_point_1, star_point_2, star_point_3,
                      moves, moves_crystal, is_drop)
};

// A further board of the level `gid`.
struct SubGameInfo_Json : GameInfoBase_Json {
  int order = 0;  // 2 for the second board
  bool is_drop = false;
  RECORD_FIELDS_AFTER(GameInfoBase_Json, order, is_drop)
};

// A level of the treasure hunt.
struct tBoxGameInfo_Json : GameInfoBase_Json {
  std::string random_data;
  int star_point = 0;  // stands for all three star scores
  int moves = 0;
  bool is_drop = false;
  RECORD_FIELDS_AFTER(GameInfoBase_Json, random_data, star_point, moves, is_drop)
};

using tBoxSubGameInfo_Json = SubGameInfo_Json;

// The level list. Level n is element n - 1.
struct GameLevelDataContainer {
  std::vector<GameInfo_Json> gameRankList;
  std::vector<SubGameInfo_Json> subGameList;
  RECORD_FIELDS(gameRankList, subGameList)
};

// Levels that the server sent after the game was shipped.
struct NewGameLevelDataContainer {
  std::vector<GameInfo_Json> game;
  std::vector<SubGameInfo_Json> game_sub;
  RECORD_FIELDS(game, game_sub)

  void ClearAllData() {
    game.clear();
    game_sub.clear();
  }
};

struct HardLevelInfo {
  int gid = 0;
  int best_iid = 0;  // the start booster recommended for the level
  RECORD_FIELDS(gid, best_iid)
};
