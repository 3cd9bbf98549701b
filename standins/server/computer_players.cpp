/*
 * Answers questions about a fixed roster of computer players by working out their progress afresh
 * instead of storing it. Ids, keenness and a hash of the occasion settle what never changes, such
 * as trophies and scores, while the clock moves levels and medals. Two shared values are saved:
 * the moment somebody first asked, and the pace that KeepPaceWith raises and ReachOf reads. Level,
 * HasCleared and Profile all rest on ReachOf, and FindAnyPlayer lets callers treat a computed
 * profile like a person's record.
 */
#include "standins/server/computer_players.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

#include "core/game_constant.h"
#include "standins/server/stable_hash.h"
#include "standins/server/world.h"
#include "ui/image_manager.h"

namespace {

// A name's index settles its id, picture and keenness, and whether it has a social id. Inserting
// or reordering names hands existing ids to other names; appending does not.
constexpr std::array kNames{
    "Pip",  "Juniper", "Otto",  "Mabel",  "Rufus",  "Clover", "Basil",  "Tansy", "Hugo",   "Wren",
    "Milo", "Poppy",   "Alder", "Bree",   "Cosmo",  "Dilly",  "Ember",  "Fig",   "Gus",    "Hazel",
    "Ivo",  "Jojo",    "Kiki",  "Lumi",   "Moss",   "Nell",   "Olive",  "Pecan", "Quill",  "Rolo",
    "Sage", "Tuck",    "Uma",   "Vesper", "Wally",  "Yuzu",   "Ziggy",  "Acorn", "Birdie", "Cocoa",
    "Dot",  "Enzo",    "Fern",  "Gigi",   "Hob",    "Indie",  "Jasper", "Kit",   "Lark",   "Maple",
    "Nico", "Opal",    "Plum",  "Reed",   "Sorrel", "Toffee", "Una",    "Vito",  "Willow", "Zuzu"};
constexpr int kOnSocialNetwork = 12;
constexpr int kLongestLead = 10;
constexpr const char* kShared = "computer players";

constexpr int kGold = 3;
constexpr int kCrystal = 4;
constexpr int kLeagueTiers = 4;
constexpr int kSittingsPerSeason = 12;

// A person's ids have nine digits, so these seven never meet one.
std::vector<ComputerPlayer> MakeRoster() {
  // Steps of this size, wrapped at 1, keep neighbours far apart and leave no gaps: 0.1, 0.718,
  // 0.336, 0.954, 0.572.
  constexpr double kGoldenRatio = 0.6180339887;
  constexpr int kFaces = ImageManager::ProfileImage.size() - 1;
  std::vector<ComputerPlayer> roster;
  for (int i = 0; i < std::ssize(kNames); ++i) {
    roster.push_back({.id = std::to_string(7'000'001 + i),
                      .place = i,
                      .socialId = i < kOnSocialNetwork ? std::to_string(8'000'001 + i) : "",
                      .name = fmt::format("{} (bot)", kNames[i]),
                      .picture = 1 + (i + 1) % kFaces,
                      .keenness = static_cast<float>(std::fmod(0.1 + i * kGoldenRatio, 1))});
  }
  return roster;
}

// They set out when somebody first asks after them.
double DaysPlayed(World& world) {
  auto since = world.LoadShared<Moment<>>(kShared, "since");
  // Saved at once, so that all later calls count from the same moment. The very first call yields
  // zero days.
  if (since == 0) world.SaveShared(kShared, "since", since = world.Now());
  return static_cast<double>(world.Now() - since) / GameConstant::ONE_DAY;
}

// Spread over the whole map from the start, and slowing down so that they stay spread for weeks.
// It runs on beyond the last level.
int ReachOf(const ComputerPlayer& player, World& world) {
  // Runs from 3 to three short of the map's end; the power crowds more players into the lower
  // levels. With 306 levels and a keenness of 0.25 it is 3 + 0.125 * 300 = 40.5, and after 16 days
  // 1.75 * 4 = 7 more make level 47.
  const double headStart = 3 + std::pow(player.keenness, 1.5) * (world.LevelCount() - 6);
  const double gained = (1 + 3 * player.keenness) * std::sqrt(DaysPlayed(world));
  const int alone = static_cast<int>(headStart + gained);
  if (player.socialId.empty()) return alone;
  // From 1 to 10 levels: a keenness of 0.718 leads by 8. Taking the larger value below means that
  // the pace can lift a player but never hold one back.
  const int lead = 1 + static_cast<int>(player.keenness * kLongestLead);
  return std::max(alone, world.LoadShared<int>(kShared, "pace") + lead);
}

}  // namespace

// `count` divides the hash, so it must not be zero. The occasion's wording is part of the key, and
// changing it rolls new results for everybody.
int ComputerPlayer::Roll(std::string_view occasion, int count) const {
  // The last characters of a text hardly reach the upper bits of its hash, hence the id behind it.
  return static_cast<int>((StableHash(fmt::format("{}/{}/", occasion, id)) >> 16) % count);
}

int ComputerPlayer::Level(World& world) const {
  return std::min(LastLevel(world), ReachOf(*this, world));
}

bool ComputerPlayer::HasCleared(World& world, int level) const {
  // Compares the uncapped reach, since Level cannot tell trying the last level from having cleared
  // it. With a last level of 97, a reach of 97 or 98 gives level 97, but only 98 has cleared it.
  return level <= LastLevel(world) && ReachOf(*this, world) > level;
}

int ComputerPlayer::LastLevel(World& world) const {
  return world.LevelCount() - (socialId.empty() ? 0 : place);
}

int ComputerPlayer::GradeOn(int level) const {
  // Between 0 and 98. A keenness of 0.5 adds 15, which makes 84 at best and so never crystal;
  // 0.954 adds 28, which rules out the lowest trophy.
  const int form = Roll(fmt::format("grade {}", level), 70) + static_cast<int>(30 * keenness);
  if (form >= 85) return kCrystal;
  return form >= 55 ? kGold : form >= 25 ? 2 : 1;
}

int ComputerPlayer::ScoreOn(World& world, int level) const {
  const GameInfo_Json* found = world.FindLevel(level);
  if (!found) return 0;
  const std::array steps{found->star_point_1, found->star_point_2, found->star_point_3,
                         found->star_point_3 * 5 / 4};
  const int stars = std::min(GradeOn(level), kGold);
  // Counts the steps of ten points up to the next threshold, at least one so that Roll gets no
  // zero. With thresholds of 1000, 2000 and 3000, three stars score from 3000 to 3740, in line
  // with the trophy.
  const int tens = std::max(1, (steps[stars] - steps[stars - 1]) / 10);
  return steps[stars - 1] + 10 * Roll(fmt::format("score {}", level), tens);
}

int ComputerPlayer::Medals(const World& world, std::int64_t start, std::int64_t end,
                           int most) const {
  constexpr int kMoments = 1000;
  // Thousandths of the season gone by. The sittings below lie between -100 and 999, so all of them
  // count once it has ended.
  const std::int64_t passed =
      (world.Now() - start) * kMoments / std::max<std::int64_t>(1, end - start);
  int sittings = 0;
  for (int i = 0; i < kSittingsPerSeason; ++i) {
    // Some fall before the start, so that a new table is not all zeros.
    const int moment =
        Roll(fmt::format("sitting {} {}", start, i), kMoments * 11 / 10) - kMoments / 10;
    sittings += moment <= passed;
  }
  // A keenness of 0.5 with 6 of 12 sittings done gives 0.55 / 2 = 0.275, or 55 medals when `most`
  // is 200.
  const double share = (0.1 + 0.9 * keenness) * sittings / kSittingsPerSeason;
  return static_cast<int>(std::lround(most * share));
}

UserInfo_Jons ComputerPlayer::Profile(World& world) const {
  UserInfo_Jons profile;
  profile.br_uid = id;
  profile.fb_uid = socialId;
  profile.name = profile.fname = profile.user_name = name;
  profile.user_pic = picture;
  profile.game_level = Level(world);
  for (int level = 1; level < profile.game_level; ++level) {
    const int grade = GradeOn(level);
    profile.star_point += std::min(grade, kGold);
    // A crystal trophy counts as a gold one too, and brings three star points like gold.
    profile.gold_star_point += grade >= kGold;
    profile.crystal_star_point += grade == kCrystal;
  }
  if (profile.game_level >= world.Option("league_start_level").value_or(16))
    profile.league_type = static_cast<int>(keenness * (kLeagueTiers + 1));
  return profile;
}

std::span<const ComputerPlayer> ComputerPlayers(const World& world) {
  // Built once and never changed, so the spans and pointers handed out stay valid.
  static const std::vector<ComputerPlayer> kRoster = MakeRoster();
  return world.hasComputerPlayers ? kRoster : std::span<const ComputerPlayer>();
}

void KeepPaceWith(World& world, const UserInfo_Jons& person) {
  if (!person.fb_uid.empty() && person.game_level > world.LoadShared<int>(kShared, "pace"))
    world.SaveShared(kShared, "pace", person.game_level);
}

const ComputerPlayer* FindComputerPlayer(const World& world, std::string_view id) {
  // Players outside the social network have an empty `socialId`, so an empty id would match the
  // first of them.
  if (id.empty()) return nullptr;
  for (const ComputerPlayer& player : ComputerPlayers(world)) {
    if (player.id == id || player.socialId == id) return &player;
  }
  return nullptr;
}

std::optional<UserInfo_Jons> FindAnyPlayer(World& world, const std::string& id) {
  const ComputerPlayer* computer = FindComputerPlayer(world, id);
  return computer ? computer->Profile(world) : world.LoadPlayer(id);
}
