/*
 * Builds and fills one entry of a friend ranking. Make lays out the card and binds the fields of
 * the component on it, so it has to come before SetItem, which writes through those fields.
 * SetItem sets the texts, the frame and the rank disc for everybody, and then splits: ids from the
 * made-up table get a bundled picture, while other ids get their own portrait and a league badge.
 */
#include "features/social/ranking/list_items_friend_rank.h"

#include <algorithm>
#include <array>

#include "core/game_utils.h"
#include "features/social/user_picture.h"
#include "net/network_manager.h"
#include "ui/image_manager.h"
#include "ui/theme.h"
#include "ui/ui_portrait.h"

namespace {

constexpr int kGold = 3;
constexpr Color kGuestBlue{0, 0.486f, 1, 1};
// In the order of their pictures in ImageManager::DummyImage.
constexpr std::array<std::string_view, 6> kMadeUpIds{
    ListItemsFriendRank::kGuestId, "Wilmet", "Elka", "Marlo", "Corvin", "Tibbs"};
// Gold, silver and bronze, and then everybody else.
constexpr std::array kRankHues{Hue::Yellow, Hue::Grey, Hue::Wood, Hue::Purple};

}  // namespace

bool ListItemsFriendRank::IsInvented(std::string_view fb_uid) {
  // The guest's id is in the table for its picture, so it has to be excluded here.
  return fb_uid != kGuestId && std::ranges::count(kMadeUpIds, fb_uid) > 0;
}

Widget ListItemsFriendRank::Make() {
  // The component is attached to a nearly empty card first, because the layout below needs its
  // fields to bind to.
  const Widget card = Card(Space(0)).Having<ListItemsFriendRank>();
  ListItemsFriendRank& row = *card.GetNode().Get<ListItemsFriendRank>();
  const Widget badge = Icon({}, 34).At(Anchor::kBottomRight, {-2, 12}).As(row.leagueRankStar);
  return card.As(row.UserFrameImage)
      .Stretch(false)
      .Size(126, 146)
      .Pad(7, 6, 7, 12)
      .With(
          Column(Avatar(66).As(row.ImageProfile).With(badge.Hidden()),
                 Label().FontSize(20).Height(26).Named("Name").As(row.TextUserName),
                 Label().FontSize(23).Height(28).Tint(DarkOf(Hue::Orange)).As(row.TextScore))
              .Gap(0),
          Stack(Icon("ui/round", 42).As(row.rankDisc),
                Outlined({}, 22).MaxWidth(34).At(Anchor::kCenter, {0, 2}).As(row.rankText))
              .Inside(Anchor::kTopLeft, {-1, 1}),
          Icon("icons/trophy_crystal", 36).Inside(Anchor::kTopRight, {-2, -6}).As(row.iconCrystal));
}

void ListItemsFriendRank::SetItem(int rank, const std::string& fb_uid, const std::string& name,
                                  int score, int starPoint, bool isUser) {
  node->name = fmt::format("Rank{}", rank);
  TextUserName->text = name;
  // The player's own row under the guest name shows the name from their profile, or a translated
  // word for "you" if that is empty.
  if (isUser && name == kGuestName) {
    const std::string& chosen = NetworkManager::userInfo()->user_name;
    TextUserName->text = chosen.empty() ? Tr("FriendRank_You") : chosen;
    TextUserName->style.color = kGuestBlue;
  }
  TextScore->text = GameUtils::GetCurrencyNumberString(score);
  // Three star points are gold, so crystal starts at four.
  const bool isCrystal = starPoint > kGold;
  // The player's own frame takes precedence: with four star points they get frame 1 and not 2,
  // though the crystal icon still shows.
  UserFrameImage->name = ImageManager::userFrameImage[isUser ? 1 : isCrystal ? 2 : 0];
  iconCrystal->SetActive(isCrystal);
  ShowRank(rank);

  // The position in the table is also the index of the picture, so "Elka", the third id, gets
  // picture 2. Returning here skips the league badge, which Make has left hidden.
  if (const auto* madeUp = std::ranges::find(kMadeUpIds, fb_uid); madeUp != kMadeUpIds.end())
    return ImageProfile->ShowSprite(ImageManager::DummyImage.at(madeUp - kMadeUpIds.begin()));
  ImageProfile->Initialize(fb_uid);
  ShowLeagueBadge(fb_uid, isUser);
}

void ListItemsFriendRank::ShowRank(int rank) {
  // Ranks 1 to 3 take entries 0 to 2, and from 4 on the minimum stays at 4, which gives entry 3.
  // Ranks must start at 1: for 0 the unsigned subtraction wraps round and at() throws.
  const Hue hue = kRankHues.at(std::min<std::size_t>(rank, kRankHues.size()) - 1);
  SetHue(*rankDisc, hue);
  rankText->text = std::to_string(rank);
  rankText->style.outlineColor = DarkOf(hue);
}

void ListItemsFriendRank::ShowLeagueBadge(const std::string& fb_uid, bool isUser) {
  // The player's tier comes from their own profile first. If that is below 1, or the row is a
  // friend's, the record found by id decides, and without a record the tier stays as it was.
  int tier = isUser ? NetworkManager::userInfo()->league_type : 0;
  const UserInfo_Jons* record = NetworkManager::GetUserInfoByFBUid(fb_uid);
  if (tier < 1 && record) tier = record->league_type;
  ShowLeagueBadgeOn(*leagueRankStar, tier);
}
