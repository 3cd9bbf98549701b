// The other people of the stand-in server: one roster for friends, teams, leagues and rankings.
// Nothing of theirs is stored. What they have reached is worked out when asked, from the clock and,
// for those on the social network, from how far their friends have come; it only ever rises. Their
// names say that they are not people.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "core/records/user_records.h"

class World;

struct ComputerPlayer {
  // A number from 0 up to but not including `count`, always the same for this player and occasion.
  int Roll(std::string_view occasion, int count) const;

  // The record that a person has too: ids, names, picture, level, trophies and league tier.
  UserInfo_Jons Profile(World& world) const;
  // The level that is being tried; all below it are cleared. Who clears `LastLevel` stays on it.
  int Level(World& world) const;
  bool HasCleared(World& world, int level) const;
  // Friends stop one by one before the end of the map, so as not to stand on each other there.
  int LastLevel(World& world) const;
  // The trophy (1 to 3, or 4 for crystal) and the best score on a cleared level.
  int GradeOn(int level) const;
  int ScoreOn(World& world, int level) const;
  // The medals won by now in a season that runs between those times. They come in a few sittings,
  // and end between a tenth of `most` and all of it, by how keen the player is.
  int Medals(const World& world, std::int64_t start, std::int64_t end, int most) const;

  std::string id;
  int place = 0;  // In the roster.
  // Only the first dozen are on the social network. The others show their stock picture.
  std::string socialId;
  std::string name;  // "Pip (bot)"
  int picture = 0;
  // From 0 to 1, and spread evenly over any stretch of the roster.
  float keenness = 0;
};

// Sixty, in a fixed order; none while `World::hasComputerPlayers` is off.
std::span<const ComputerPlayer> ComputerPlayers(const World& world);
// Those on the social network stay a few levels ahead of the furthest person on it while the map
// goes on, so that no level's ranking is empty. A guest sets no pace.
void KeepPaceWith(World& world, const UserInfo_Jons& person);
// By `id` or `socialId`; null for a person.
const ComputerPlayer* FindComputerPlayer(const World& world, std::string_view id);
// A person's record or a computer player's. Changes to the latter cannot be saved.
std::optional<UserInfo_Jons> FindAnyPlayer(World& world, const std::string& id);
