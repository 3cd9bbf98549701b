// Every tutorial in assets/levels, followed step by step with the fingers.
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <optional>
#include <string>
#include <vector>

#include "core/game_global_data.h"
#include "engine/assets.h"
#include "puzzle/level/tutorial_manager.h"
#include "support/auto_player.h"
#include "support/play.h"
#include "ui/locale_manager.h"

namespace {

using Step = TutorialInfo_Json;

// So that a lesson on a further board is always reached.
constexpr int kPlentyOfMoves = 300;
// What is taught must not depend on the pieces that chance deals.
constexpr int kSeeds = 3;

// The result is empty for a number that has no readable file, and the scan below takes that as its
// end.
std::optional<std::string> LevelText(int number) {
  return ReadWholeFile(AssetPath(fmt::format("levels/{:03}.txt", number)));
}

// Counts up from 1 and stops at the first number without a file, so a gap in the numbering would
// hide the levels behind it.
std::vector<int> LevelsWithTutorials() {
  std::vector<int> numbers;
  for (int number = 1; const auto text = LevelText(number); ++number) {
    if (!ParseLevelText(*text, number).tutorial.empty()) numbers.push_back(number);
  }
  return numbers;
}

// Such a step has no speech to compare, so the test skips the text check for it.
bool IsPage(const Step& step) { return step.coordination.starts_with("play_"); }

// The step's data picks the gesture: an item index wins over cells, one cell is a tap, two are a
// swap, and any other number leaves the Next button.
void Follow(PlayedLevel& game, const Step& step) {
  const std::vector<DataPos> cells = TutorialManager::ParseBlockPosition(step.move_position);
  if (step.item_index > 0) {
    game.Tap(fmt::format("Item{}", step.item_index));
  } else if (cells.size() == 1) {
    game.TapCell(cells[0]);
  } else if (cells.size() == 2) {
    // A swap that makes no match swings back without costing a move, so a count that drops by
    // exactly one proves that the taught swap matched.
    const int moves = game.MovesLeft();
    game.Swipe(cells[0], cells[1]).UntilAtRest();
    EXPECT_EQ(game.MovesLeft(), moves - 1) << "the taught swap was taken back";
  } else {
    // The button cannot be tapped from the first frame, hence the wait and the extra half second.
    game.Until([&] { return game.CanTap("TutorialNext"); }).Run(0.5).Tap("TutorialNext");
  }
  game.Run(1);
}

class ShippedTutorial : public testing::TestWithParam<int> {};

TEST_P(ShippedTutorial, EveryStepSpeaksAndCanBeFollowed) {
  LevelSource level = ParseLevelText(*LevelText(GetParam()), GetParam());
  level.record.moves = kPlentyOfMoves;
  for (int seed = 1; seed <= kSeeds; ++seed) {
    auto game = Play(level, Seed(seed));
    for (const Step& step : level.tutorial) {
      SCOPED_TRACE(fmt::format("seed {}, {}", seed, step.text_key));
      // A first step whose gid differs from the level's own belongs to a later board. Ordinary
      // turns are played until that board raises the tutorial flag.
      const bool opensFurtherBoard = step.order == 1 && step.gid != level.record.gid;
      while (opensFurtherBoard && !Globals().isTutorial) ASSERT_TRUE(PlayOneTurn(game));

      ASSERT_TRUE(game.RunUntil([] { return Globals().isTutorial; }));
      if (!IsPage(step)) {
        // A key that comes back unchanged from Tr is taken as one without a text.
        EXPECT_NE(Tr(step.text_key), step.text_key) << "no such text";
        ASSERT_EQ(game.TextOf("Speech/Words"), Tr(step.text_key));
      }
      Follow(game, step);
    }
    game.UntilAtRest();
    EXPECT_FALSE(Globals().isTutorial);
    EXPECT_TRUE(PlayOneTurn(game)) << "the lesson leaves nothing to play";
  }
}

INSTANTIATE_TEST_SUITE_P(Level, ShippedTutorial, testing::ValuesIn(LevelsWithTutorials()),
                         testing::PrintToStringParamName());

}  // namespace
