// What the player has done in this level, counted for the quests. The counters are part of the
// game-wide state: `++Globals().quest_rocket_create`.
#pragma once

// A _create counter with two kinds counts the combinations of those two specials.
struct QuestCounters {
  // Assigns a freshly built object, so a counter added below is reset without being listed here.
  // In a type derived from this one, only the counters are cleared, not the rest of that type.
  void ResetQuestCounters() { *this = {}; }

  int quest_red_block_remove = 0;
  int quest_orange_block_remove = 0;
  int quest_yellow_block_remove = 0;
  int quest_green_block_remove = 0;
  int quest_blue_block_remove = 0;
  int quest_purple_block_remove = 0;
  int quest_pink_block_remove = 0;
  int quest_rocket_create = 0;
  int quest_boomerang_create = 0;
  int quest_tnt_create = 0;
  int quest_turtle_create = 0;
  int quest_ufo_create = 0;
  // Each unordered pair of the five specials has one field, 15 in all, named in the order rocket,
  // boomerang, tnt, turtle, ufo. A tnt combined with a rocket therefore belongs in
  // quest_rocket_tnt_create; there is no tnt_rocket field.
  int quest_rocket_rocket_create = 0;
  int quest_rocket_boomerang_create = 0;
  int quest_rocket_tnt_create = 0;
  int quest_rocket_turtle_create = 0;
  int quest_rocket_ufo_create = 0;
  int quest_boomerang_boomerang_create = 0;
  int quest_boomerang_tnt_create = 0;
  int quest_boomerang_turtle_create = 0;
  int quest_boomerang_ufo_create = 0;
  int quest_tnt_tnt_create = 0;
  int quest_tnt_turtle_create = 0;
  int quest_tnt_ufo_create = 0;
  int quest_turtle_turtle_create = 0;
  int quest_turtle_ufo_create = 0;
  int quest_ufo_ufo_create = 0;
  int quest_topspin_remove = 0;
  int quest_jack_remove = 0;
  int quest_pocketball_remove = 0;
  int quest_ballpool_remove = 0;
  int quest_paperflight_remove = 0;
  int quest_colorpaperflight_remove = 0;
  int quest_tick_remove = 0;
  int quest_legoblock_remove = 0;
  int quest_button_remove = 0;
  int quest_popcorn_remove = 0;
  int quest_pack_remove = 0;
  int quest_bear_remove = 0;
  int quest_bubble_remove = 0;
  int quest_bunny_remove = 0;
  int quest_jandi_remove = 0;
  int quest_shiled_remove = 0;
  int quest_random_remove = 0;
  // The specials are counted apart from their _create fields above, so raising one of these leaves
  // the other unchanged.
  int quest_rocket_remove = 0;
  int quest_boomerang_remove = 0;
  int quest_tnt_remove = 0;
  int quest_turtle_remove = 0;
  int quest_ufo_remove = 0;
  int quest_3move_use = 0;
  // ufo and turtle have a _create, a _remove and a _use counter, so check the suffix when choosing
  // one.
  int quest_ufo_use = 0;
  int quest_turtle_use = 0;
  int quest_punchgun_use = 0;
  int quest_sandshovel_use = 0;
  int quest_crossdart_use = 0;
  int quest_netgun_use = 0;
  int quest_scissors_use = 0;
  int quest_over_mypoint = 0;
  int quest_over_friends_point = 0;
  int quest_gold_trophy = 0;
  int quest_cristal_trophy = 0;
};
