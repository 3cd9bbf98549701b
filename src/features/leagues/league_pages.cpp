/*
 * Builds the four panels that the league popup switches between. The functions only compose
 * widgets and keep no state; small helpers supply the shared shapes, such as the block that serves
 * both the podium and the stair of tiers. Texts are passed as keys, and tier badges and names come
 * from the tier helpers.
 */
#include "features/leagues/league_pages.h"

#include "features/leagues/league_tiers.h"
#include "features/leagues/rank_widgets.h"

namespace LeaguePages {

namespace {

// Dulcie beside a prize in a burst of light.
Widget Presenting(Mascot mood, Widget prize) {
  return Stack(Shining(prize, 400).At(Anchor::kCenter, {90, 10}),
               Portrait(mood, 270).At(Anchor::kBottomLeft, {130, 135}))
      .Size(600, 370);
}

Widget Arrow(Hue hue, float degrees) {
  return Icon(InHue("icons/arrow", hue), 56).Rotated(degrees);
}

// A block of a podium or of a stair, with something standing on it.
Widget Step(Widget top, Widget face, Hue hue, float width, float height) {
  // No gap, so that the top piece stands directly on its block, and no stretching, so that the
  // block keeps the width it was given.
  return Column(top, Tile(hue, face).Pad(4, 8, 4, 14).Size(width, height)).Gap(0).Stretch(false);
}

Widget Place(int rank, std::string_view prize, float prizeSize, Hue hue, float height) {
  const Widget mark = RankMark::Make(80);
  // The mark is a component on the widget's node, so the rank is set there before the widget goes
  // into its block.
  mark.GetNode().Get<RankMark>()->Show(rank);
  return Step(Icon(prize, prizeSize), mark, hue, 176, height);
}

Widget Rule(Widget sign, Wording words) {
  return Row(sign, Paragraph(std::move(words)).FontSize(27).Lines(3).Left().Grow());
}

}  // namespace

Widget Opening() {
  return Column(Presenting(Mascot::Cheer, Icon(TierBadge(Tier::kBeginner), 270)),
                Paragraph("League_Open_Text"),
                Well(Row(Icon("icons/star", 72), Icon("icons/star", 72), Icon("icons/star", 72),
                         Arrow(Hue::Green, 0), Icon("icons/medal", 92))
                         .Gap(10)));
}

Widget Rewards() {
  // Second, first and third from left to right, as on a podium. Aligned at the bottom, the heights
  // of 150, 200 and 116 show as steps.
  return Column(Row(Place(2, "icons/coin_bag", 130, Hue::Blue, 150),
                    Place(1, "icons/chest_open", 176, Hue::Purple, 200),
                    Place(3, "icons/coins", 116, Hue::Pink, 116))
                    .Gap(8)
                    .Align(Anchor::kBottom),
                Paragraph("League_Rewards_Text"));
}

Widget TierSteps() {
  // Indexed by tier, so the hues must stay in the order of the tiers.
  constexpr Hue kHues[Tier::kCount] = {Hue::Green, Hue::Wood, Hue::Grey, Hue::Yellow, Hue::Blue};
  const Widget stair = Row().Gap(4).Align(Anchor::kBottom);
  for (int tier = 0; tier < Tier::kCount; ++tier) {
    // Each tier stands 42 higher than the one before: tier 0 gets a block of 76 and tier 4 one of
    // 76 + 168 = 244. With works on the node behind the widget, so the constant stair still grows.
    stair.With(Step(Icon(TierBadge(tier), 112), Outlined(TierNameKey(tier), 21).MaxWidth(104),
                    kHues[tier], 116, 76 + 42 * static_cast<float>(tier)));
  }
  // Both rules use the same arrow picture, turned a quarter one way or the other.
  return Column(stair, Well(Column(Rule(Arrow(Hue::Green, 90), "League_Steps_Up"),
                                   Rule(Arrow(Hue::Red, -90), "League_Steps_Down"))
                                .Gap(12)));
}

Widget Rejoin() {
  return Column(Presenting(Mascot::Wave, Icon("icons/trophy_gold", 250)),
                Paragraph("League_Rejoin_Text"));
}

}  // namespace LeaguePages
