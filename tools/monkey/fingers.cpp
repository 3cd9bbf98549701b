// What the monkey sees, and its single deeds.
#include <fmt/format.h>

#include <algorithm>
#include <ranges>

#include "core/game_global_data.h"
#include "engine/draw/draw_order.h"
#include "engine/input/input.h"
#include "engine/input/touchable.h"
#include "engine/run.h"
#include "monkey.h"
#include "support/auto_player.h"
#include "support/move_chooser.h"
#include "support/play.h"
#include "ui/popup.h"

namespace {

constexpr double kSuspiciousTurn = 4;

// A lesson and an item that is being aimed wait for a finger, however long it takes.
bool IsBoardOnItsOwn() { return !Globals().isTutorial && !Globals().isUseInGameItem; }

// What takes the touch may be a nameless part of a button.
std::string NameOf(const Node& node) {
  const bool isNameless = node.name == "Stack" || node.name == "Row" || node.name == "Column";
  return isNameless && node.Parent() ? NameOf(*node.Parent()) : node.name;
}

}  // namespace

std::vector<Monkey::Target> Monkey::Targets() const {
  std::vector<Target> targets;
  DrawOrder order;
  const Rect screen = Engine::Current().Root().LocalRect();
  // Front to back, and only as far as the first blocker of the whole screen.
  const auto entries = order.Collect<Touchable>(Engine::Current().Root());
  for (const DrawOrder::Entry& entry : entries | std::views::reverse) {
    const auto& touchable = static_cast<const Touchable&>(*entry.component);
    const Rect rect = touchable.node->ScreenRect();
    const Vec2 middle = rect.Center();
    if ((touchable.onClick || touchable.onPress) && screen.Contains(middle) &&
        entry.clip.Contains(middle)) {
      const Popup* dialog = touchable.node->GetInParents<Popup>();
      targets.push_back(
          {(dialog ? dialog->node->name : "") + "/" + NameOf(*touchable.node), middle});
    }
    if (rect.Contains(screen.min * 0.99f) && rect.Contains(screen.max * 0.99f)) break;
  }
  return targets;
}

// Many buttons have no name of their own, and the levels of the map move about.
std::string Monkey::Target::Key() const {
  if (name.starts_with("/Level")) return "/Level";
  return fmt::format("{} {:.0f} {:.0f}", name, position.x / 100, position.y / 100);
}

void Monkey::Tap(const Target& target) {
  Note("tap " + target.name);
  ++tapped[target.Key()];
  if (target.name == "/Button_Buy") ++reached["paid in the store"];
  game.TapAt(target.position);
  if (Chance(8)) game.TapAt(target.position);
}

// What it has not tried yet attracts it most.
void Monkey::TapSomething() {
  const auto staleness = [this](const Target& target) {
    return static_cast<float>(1 + tapped[target.Key()]) * random.Float(0, 1);
  };
  std::map<float, Target> ranked;
  for (Target& target : Targets()) ranked.emplace(staleness(target), std::move(target));
  Tap(ranked.empty() ? Target{"anywhere", Anywhere()} : ranked.begin()->second);
}

bool Monkey::TapOneOf(std::initializer_list<std::string_view> endings) {
  const std::vector<Target> targets = Targets();
  for (const std::string_view ending : endings) {
    const auto target = std::ranges::find_if(
        targets, [ending](const Target& candidate) { return candidate.name.ends_with(ending); });
    if (target == targets.end()) continue;
    Tap(*target);
    return true;
  }
  return false;
}

void Monkey::PressBack() {
  Note("back key");
  game.PressBack();
}

void Monkey::DragSomewhere() {
  Note("drag");
  const Vec2 from = Anywhere();
  const Vec2 to = Anywhere();
  game.Drag(from, to, random.Int(1, 12));
}

void Monkey::TypeSomething() {
  constexpr const char* kTexts[] = {"30", "30", "9", "Dulcie", "\"%s{0}\\", "きつね", "Club"};
  Note("type");
  for (int letter = 0; letter < 3; ++letter) Input::Get().PressKey(Key::Backspace);
  game.Type(kTexts[random.Int(0, std::size(kTexts))]).Step(4);
  if (Chance(60)) Input::Get().PressKey(Key::Enter);
}

// Answers whether there was a move to make.
bool Monkey::TakeTurn() {
  if (Globals().isTutorial) {
    Note("follow the lesson");
    FollowLesson(game);
    return false;
  }
  if (!IsAwaitingMove()) return false;
  const std::vector<Move> moves = RankMoves();
  if (moves.empty()) return false;
  // A forced hint takes no move but its own, which need not be the best.
  const Move& move = moves[Chance(85) ? 0 : random.Int(0, static_cast<int>(moves.size()))];
  Note(fmt::format("swap {},{} {},{}", move.from.x, move.from.y, move.to.x, move.to.y));
  game.Drag(ScreenPositionOf(move.from), ScreenPositionOf(move.to), 1);
  return true;
}

// It sits out a turn that is taking long. By pausing or leaving it would hide one that is stuck.
void Monkey::Pause(float longest) {
  const auto isTurnInDoubt = [this] {
    const double busy = secondsPlayed - boardBusySince;
    return busy > kSuspiciousTurn && busy < kLongestTurn && IsBoardOnItsOwn();
  };
  const double end = secondsPlayed + random.Float(0, longest);
  while (secondsPlayed < end || isTurnInDoubt()) {
    game.clock.Advance(droppedFrames * Game::kFrameSeconds);
    game.Step();
  }
  Inspect();
}

Vec2 Monkey::Anywhere() {
  const Rect screen = Engine::Current().Root().LocalRect();
  return {random.Float(screen.min.x, screen.max.x), random.Float(screen.min.y, screen.max.y)};
}
