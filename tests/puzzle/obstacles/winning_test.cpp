// Each goal that an obstacle can be is reached by plain play, and ends the level.

#include <gtest/gtest.h>

#include "support/auto_player.h"
#include "support/play.h"

namespace {

// The last two rows of a six by six board, with the goals and any further sections of the level
// text after them.
struct Sample {
  const char* name;
  const char* lastRows;
};

// Goals are sized to what the rows can give. Four bricks make 4, but two jacks can make 6 and one
// y8 makes 8, because those goals count hits.
constexpr Sample kSamples[] = {
    {"Bricks", ". . . . . . / w w2 . . w3 w / goals wood 4"},
    {"Jacks", ". . . . . . / . j . . j . / goals jack 6"},
    {"Teddies", ". . . . . . / . t2 . . t1 . / goals teddy 2"},
    {"Shields", ". s . . s . / . . s s . . / goals shield 4"},
    {"Nibs", "g n2 g g n g2 / . . . . . . / goals nibs 2"},
    {"Boats",
     ". . d . . . / . . . . . . / goals bringdown 1 / floor / . . . . . . / . . . . . . /"
     ". . . . . . / . . . . . . / . . . . . . / v v v v v v"},
    {"Buttons", ". . . . . . / b2 b5 b5 c3 c c4 / goals button 3 button2 3"},
    {"Popcorn", ". . . . . . / . p3 . . p2 . / goals popcorn 2"},
    {"Fish", "F . . . . f / . . . . . . / goals bubble 4"},
    {"Yarn", ". . y8 = . . / . . = = . . / goals yarn 8"},
    {"PocketBalls", ". R1 . G2 .3 . / . . . . . . / goals pocket"},
    {"Pumpkins", "k . m2 = . k / . . = = . . / goals pumpkin 3"},
    {"Potions", ". . . . . . / . K! . . K! . / goals red 50"},
};

class Winning : public testing::TestWithParam<Sample> {};

TEST_P(Winning, EndsTheLevel) {
  // The stars need only 1, 2 and 3 points, so reaching the goal within 40 moves is what decides
  // the result.
  auto game = Play(Board(std::string("moves 40 / stars 1 2 3 / drops R Y G B / board /"
                                     ". . . . . . / . . . . . . / . . . . . . / . . . . . . /") +
                         GetParam().lastRows));
  // Prints the final grid on failure, which shows where the play got stuck.
  EXPECT_TRUE(PlayToTheEnd(game)) << game.Grid();
}

INSTANTIATE_TEST_SUITE_P(, Winning, testing::ValuesIn(kSamples),
                         [](const auto& test) { return test.param.name; });

}  // namespace
