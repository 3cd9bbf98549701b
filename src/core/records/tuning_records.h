// What the server tunes: options, tutorials, tips and the order of hints.
#pragma once

#include <string>

#include "engine/record.h"

struct OptionInfo_List {
  int oid = 0;
  std::string option_id;
  std::string option_value;
  RECORD_FIELDS(oid, option_id, option_value)
};
using GameOptionInfo_List = OptionInfo_List;

// One step of an in-level tutorial. A cell list reads "3_4^4_4".
struct TutorialInfo_Json {
  int location = 0;  // 0 is inside a level
  int gid = 0;       // the level; level * 100000 + index for a further board
  int order = 0;
  std::string text_key;
  std::string text_location;  // "0" upper, "1" lower
  std::string coordination;   // the cells to lift, or the name of a special step
  std::string move_position;
  std::string start_block_point;  // anchors the arrow
  int arrow_index = 0;
  int character_index = 0;
  int is_action = 0;  // 1 ends with the swap, 0 with the Next button
  int item_index = 0;
  std::string boomerang_coord;
  int tile_mode = 0;  // 1 lifts the cells with their pieces
  RECORD_FIELDS(location, gid, order, text_key, text_location, coordination, move_position,
                start_block_point, arrow_index, character_index, is_action, item_index,
                boomerang_coord, tile_mode)
};

// Whether a tutorial outside the levels has been seen.
struct TutorialFlag {
  int lid = 0;
  int type = 0;  // a GameConstant::FlagType
  int flag = 0;
  RECORD_FIELDS(lid, type, flag)
};

// A tip, for the levels listed or else for a range of levels.
struct ToolTipInfo_Json {
  int tid = 0;
  int type = 0;              // 1 is for the loading screen
  std::string target_level;  // comma-separated
  int more_level = 0;
  int less_level = 0;
  RECORD_FIELDS(tid, type, target_level, more_level, less_level)
};

struct HintInfo_Json {
  int min_level = 0;
  int max_level = 0;
  std::string hint_order;
  int hid = 0;
  RECORD_FIELDS(min_level, max_level, hint_order, hid)
};

struct PopupList_Json {
  int pid = 0;
  int kind = 0;
  int name = 0;
  int order = 0;
  int unlock_level_s = 0;
  int unlock_level_e = 0;
  int activation = 0;
  int day_view_count = 0;
  RECORD_FIELDS(pid, kind, name, order, unlock_level_s, unlock_level_e, activation, day_view_count)
};
