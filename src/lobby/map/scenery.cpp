/*
 * Reads a land's list of props and draws them, moved by the clock. Show fetches the list through a
 * store shared by all pages, so a land met again is not read again. Draw asks PoseOf for the
 * shift, turn and opacity of each prop at the current time. The pose follows from prop and time
 * alone, so no animation state is kept between frames.
 */
#include "lobby/map/scenery.h"

#include <algorithm>
#include <array>
#include <map>

#include "engine/clock.h"
#include "engine/draw/canvas.h"
#include "engine/draw/sprite.h"
#include "engine/log.h"
#include "engine/run.h"
#include "engine/strings.h"
#include "lobby/map/map_layout.h"
#include "platform/files.h"

namespace {

using Motion = Prop::Motion;

// In the order of Prop::Motion, because a name's index is cast straight to the enum.
constexpr std::array<std::string_view, 8> kMotionNames{"still", "sway", "spin",  "bob",
                                                       "glow",  "roam", "drift", "fall"};
constexpr float kFallHeight = 420;
constexpr float kFallSeconds = 7;
constexpr float kDriftSpeed = 14;

struct LandScenery {
  // A std::map keeps its elements in place when others are added, so a Scenery can hold a pointer
  // to its list.
  std::map<std::string, std::vector<Prop>> byName;
};

// A line holds sprite, x, y, scale and, optionally, a motion. A line that is too short or names an
// unknown motion is logged and skipped; a file that cannot be read gives an empty list.
std::vector<Prop> ReadProps(const std::string& land) {
  std::vector<Prop> props;
  const std::string text = Files::ReadResource("map/" + land + ".txt").value_or("");
  for (const auto& line : SplitNonEmpty(text, '\n')) {
    const auto words = SplitNonEmpty(line, ' ');
    const auto motion = std::ranges::find(kMotionNames, words.size() == 5 ? words[4] : "still");
    if (words.size() < 4 || motion == kMotionNames.end()) {
      LogError("[MAP] {}: cannot read \"{}\"", land, line);
      continue;
    }
    const auto number = [&words](int index) { return ParseFloat(words[index]).value_or(0); };
    Prop& prop = props.emplace_back("map/" + std::string(words[0]));
    const Vec2 size = Sprite::NaturalSize(prop.sprite) * number(3);
    // The listed y is the foot of the prop: with y 100 and height 80 its middle is at 140.
    prop.rect = Rect::Around({number(1), number(2) + size.y / 2}, size);
    prop.motion = static_cast<Motion>(motion - kMotionNames.begin());
  }
  return props;
}

struct Pose {
  Vec2 shift;
  float degrees = 0;
  float alpha = 1;
};

// The clock is wrapped to an hour before it becomes a float, which would lose fine steps on large
// values.
Pose PoseOf(const Prop& prop, double now) {
  // Its place sets each prop off from its neighbours.
  const auto t = static_cast<float>(std::fmod(now, 3600)) + prop.rect.min.y * 0.37f;
  const Vec2 size = prop.rect.Size();
  switch (prop.motion) {
    case Motion::Still:
      return {};
    case Motion::Sway: {
      // The sprite turns about its middle, so a sideways shift holds the foot in place: at 1.8
      // degrees, a height of 100 needs about 1.6 units.
      const float degrees = 1.8f * std::sin(t * 1.4f);
      return {{-Radians(degrees) * size.y / 2, 0}, degrees};
    }
    case Motion::Spin:
      return {{}, std::fmod(t * -28, 360.f)};
    case Motion::Bob:
      return {{0, 4 * std::sin(t * 1.7f)}, 3 * std::sin(t * 1.1f)};
    case Motion::Glow:
      return {{}, 0, 0.6f + 0.4f * std::sin(t * 2.1f)};
    case Motion::Roam:
      return {{60 * std::sin(t * 0.5f), 30 * std::sin(t * 0.9f) + 4 * std::sin(t * 9)},
              16 * std::sin(t * 5)};
    case Motion::Drift: {
      // A lap is the page width plus the prop's own, so it wraps while out of sight beyond the
      // edge. Taking off its centre makes the listed x irrelevant.
      const float across = kPageSize.x + size.x;
      return {{std::fmod(t * kDriftSpeed, across) - across / 2 - prop.rect.Center().x, 0}};
    }
    case Motion::Fall: {
      // Time can be negative for a prop low on the page, hence the abs. Opacity is full from about
      // 8 to 92 percent of the fall, so the jump back to the top is not seen.
      const float share = std::fmod(std::abs(t) / kFallSeconds, 1.f);
      return {{24 * std::sin(t * 1.3f), -kFallHeight * share},
              std::fmod(t * 50, 360.f),
              Clamp01(4 * std::sin(share * kPi))};
    }
  }
  return {};
}

}  // namespace

void Scenery::Show(const std::string& listName) {
  const auto [entry, isNew] = RunState<LandScenery>().byName.try_emplace(listName);
  if (isNew) entry->second = ReadProps(listName);
  props = &entry->second;
}

void Scenery::Draw(Canvas& canvas) {
  if (!props) return;
  for (const Prop& prop : *props) {
    // Marked before the visibility test, so a prop that has moved out of view still counts as
    // moving.
    if (prop.motion != Motion::Still) canvas.MarkAsMoving();
    const Pose pose = PoseOf(prop, RealTime());
    const Rect rect{prop.rect.min + pose.shift, prop.rect.max + pose.shift};
    if (!canvas.IsVisible(rect)) continue;
    canvas.DrawSprite(prop.sprite, rect, kWhite.WithAlpha(pose.alpha), pose.degrees);
  }
}
