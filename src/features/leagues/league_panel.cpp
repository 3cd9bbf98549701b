/*
 * Puts a league component on the node of an ordinary feature button and drives its emblem, rank
 * tag and caption. Callers push in the standing, the frame and the seconds; OnFrame writes the
 * caption for three of the frames and leaves the countdown to ShowTime.
 */
#include "features/leagues/league_panel.h"

#include "features/leagues/league_tiers.h"
#include "lobby/feature_button.h"

namespace {

constexpr char kPlainEmblem[] = "icons/trophy_gold";

}  // namespace

Widget LeaguePanel::Make(const Handler<>& onTap) {
  const Widget widget = FeatureButton::Make("League", kPlainEmblem, Hue::Blue, {}, onTap);
  LeaguePanel& panel = widget.GetNode().Add<LeaguePanel>();
  widget.As(panel.button);
  // The tag is bound twice, as a node to show or hide and as the text to write.
  return widget.With(Tag({}, Hue::Orange)
                         .Named("LeagueRank")
                         .Scaled(0.85f)
                         .At(Anchor::kTopRight, {-24, -2})
                         .As(panel.rankTag)
                         .As(panel.leagueRankingText)
                         .Hidden());
}

void LeaguePanel::ShowStanding(int tier, int rank) {
  // A tier without a word, such as one out of range, falls back to the plain trophy.
  button->image->name = TierWord(tier).empty() ? kPlainEmblem : TierBadge(tier);
  rankTag->SetActive(rank >= 1);
  leagueRankingText->text = "# " + std::to_string(rank);
}

// Anew in each frame, so that the caption follows the language.
void LeaguePanel::OnFrame() {
  // Writing a caption here would overwrite the time that ShowTime puts under the button.
  if (frame == Frame::Countdown) return;
  button->caption->text = Tr(frame == Frame::Beginner      ? TierNameKey(Tier::kBeginner)
                             : frame == Frame::ContestOver ? "League_Over"
                                                           : "League_Title");
}

void LeaguePanel::ShowTime(int seconds) {
  if (frame == Frame::Countdown) button->ShowTime(seconds);
}
