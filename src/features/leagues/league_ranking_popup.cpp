/*
 * Shows the league table from a copy of the client's member list, fetched rows or rows still on
 * their way. InitPopup clears what the last showing left and starts a routine that waits for the
 * network, then MemberSpawn copies the list and fills the rows. OnFrame keeps the season's time
 * and the medal buff current and carries out a requested close. RiseRankCheck works on the
 * client's own list instead, so its changes reach the popup only at the next copy.
 */
#include "features/leagues/league_ranking_popup.h"

#include <algorithm>

#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "features/leagues/league_inform_popup.h"
#include "features/leagues/rank_widgets.h"
#include "features/leagues/user_item.h"
#include "features/store/lives/life_manager.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "ui/dynamic_scroll_rect.h"

namespace {

constexpr float kRowGap = 5.4f;
constexpr int kRowsInView = 7;
constexpr float kUnreachedAlpha = 0.255f;

NetworkManager& Network() { return *NetworkManager::Instance(); }
UserInfo_Jons& Player() { return *NetworkManager::userInfo(); }

}  // namespace

void LeagueRankingPopup::RiseRankCheck() {
  std::vector<UserInfo>& table = Network().leagueMemberList;
  UserInfo_Jons& player = Player();
  // A player at the top, without a rank or beyond the table's end has no row that could rise.
  if (player.leagueRank < 2 || player.leagueRank > std::ssize(table)) return;
  const auto own = table.begin() + player.leagueRank - 1;
  auto place = own;
  // Equal totals are passed too. With 90, 70, 70 and an own total of 70 at rank 4, the place moves
  // up to index 1 and the rank becomes 2.
  while (place != table.begin() && std::prev(place)->honor_point <= player.league_honor_point)
    --place;
  if (place == own) return;
  // Rotating puts the own row in its new place and moves the rows between down by one, in
  // unchanged order. Their ranks no longer fit, so the whole table is numbered again below.
  std::rotate(place, own, std::next(own));
  player.leagueRank = static_cast<int>(place - table.begin()) + 1;
  for (int rank = 0; UserInfo & row : table) row.leagueRank = ++rank;
}

void LeagueRankingPopup::CloseWhenAtRest() {
  POPUP_DEFINE::Remove(POPUP_DEFINE::POPUP_LEAGUERANKING);
  // Only a mark is set here; OnFrame does the closing, and InitPopup clears the mark for the next
  // showing.
  if (const auto dialog = Existing()) dialog->mustClose = dialog->IsOpen();
}

void LeagueRankingPopup::Build() {
  const Widget ladder = Row().Gap(4).Named("Tiers");
  for (int tier = 0; tier < Tier::kCount; ++tier) ladder.With(TierStep(tier));
  // Seven rows have six gaps between them, hence one gap is taken off.
  const Widget list = Stack(RecyclingList(kRowsInView * (UserItem::kHeight + kRowGap) - kRowGap)
                                .As(dynamicScrollRect))
                          .Stretch();
  // The pinned row is a child of the list's frame and not one of the recycled rows, so scrolling
  // does not carry it away.
  Node& pinned = list.GetNode().AddChild("UserRank");
  pinned.SetActive(false);
  highLightObj = pinned.Add<UserItem>();
  Panel("League_Title", Hue::Blue,
        Column(ladder, SeasonBar(), Well(list).Pad(0, 10),
               Caption("League_Rivals_Note").Lines(1).As(rivalsNote))
            .Gap(12));
}

Widget LeagueRankingPopup::TierStep(int tier) {
  return Stack(
             Stack().On("ui/card_lit@yellow").FillParent().As(tierHighLight[tier]),
             Column(Icon(TierBadge(tier), 88), Label(TierNameKey(tier)).FontSize(21).MaxWidth(104))
                 .Gap(0)
                 .Pad(0, 0, 0, 10)
                 .As(tierBadges[tier]))
      .Named(std::string(TierWord(tier)))
      .Size(116, 146);
}

Widget LeagueRankingPopup::SeasonBar() {
  const auto help = [this](std::string_view icon, const char* name, int page) {
    return RoundButton(icon, Hue::Orange, [this, page] { InfoButton(page); }, 66).Named(name);
  };
  // The clock and the star counter take turns: MemberSpawn shows the first above the beginner tier
  // and the second otherwise.
  return Row(Space(4), Counter("icons/clock", 280).As(leftTimeframe).As(LeagueLeftTimeText),
             Counter("icons/star", 280).As(inProgressFrame).As(inProgressText), Spring(),
             Reward("items/medal_buff", {}, 52).Width(96).As(MedalBuffObject).As(BuffTimeText),
             help("icons/gift", "Rewards", LeagueInformPopup::kRewardsAgain),
             help("glyphs/help", "TierSteps", LeagueInformPopup::kTierStepsAgain))
      .Gap(8)
      .Height(72);
}

void LeagueRankingPopup::ShowPopup() {
  if (isTween) return;
  // With no table and none being fetched there is nothing to show, so the case is counted on the
  // server and the popup stays shut.
  if (!Globals().isLeagueNetworking && Network().leagueMemberList.empty())
    return Network().SendOurServerCount("No League Member ", "0");
  Open();
}

void LeagueRankingPopup::InitPopup() {
  mustClose = false;
  members.clear();
  ownIndex = -1;
  dynamicScrollRect->RemoveAllListObjects();
  for (const Ref<Node>& part : tierHighLight) part->SetActive(false);
  for (Node* part : {highLightObj->node, leftTimeframe.Get(), inProgressFrame.Get()})
    part->SetActive(false);
  rivalsNote->alpha = 0;
  // Dims the ladder from what is known already; MemberSpawn does it again once the table is in,
  // when the tier may have changed.
  CheckMyMaxLeague();
  tableWait = StartRoutine(WaitForTable());
}

Routine LeagueRankingPopup::WaitForTable() {
  if (Globals().isLeagueNetworking) {
    loading = ServerWait::BehindDialogs();
    co_await WaitUntil([] { return !Globals().isLeagueNetworking; });
    loading.End();
  }
  MemberSpawn();
}

void LeagueRankingPopup::MemberSpawn() {
  members = Network().leagueMemberList;
  // The wait can end without a table, and then the popup closes instead of showing an empty list.
  if (members.empty()) return CloseWhenAtRest();

  const int tier = Player().league_type;
  const int endLevel = LocalDataManager::GetBeginnerEndLevel();
  leftTimeframe->SetActive(tier > Tier::kBeginner);
  inProgressFrame->SetActive(tier <= Tier::kBeginner);
  inProgressText->text = endLevel > 0 ? Tr("League_Until_Level", endLevel) : Tr("League_Running");
  rivalsNote->alpha = tier == Tier::kBeginner ? 1 : 0;
  for (int step = 0; step < Tier::kCount; ++step) tierHighLight[step]->SetActive(step == tier);
  CheckMyMaxLeague();

  // A player who is not in the list leaves ownIndex at -1 and the pinned row unfilled.
  const auto own = std::ranges::find(members, Player().br_uid, &UserInfo::br_uid);
  if (own != members.end()) {
    ownIndex = static_cast<int>(own - members.begin());
    highLightObj->SetItem(*own);
  }
  // Rows are filled on demand by index from members, so the copy has to stay unchanged while they
  // show. InitPopup therefore empties both together.
  dynamicScrollRect->ShowRows<UserItem>(
      {.maxListCount = static_cast<int>(members.size()),
       .itemSize = UserItem::kHeight,
       .itemSpacing = kRowGap},
      {this, [this](UserItem& row, int index) { row.SetItem(members.at(index)); }});
}

void LeagueRankingPopup::CheckMyMaxLeague() {
  // The higher of the recorded best and the present tier counts, so a new promotion is not dimmed
  // when the record lags behind. A best outside the ladder leaves the badges as they are.
  const int best = std::max(Network().myMaxLeagueType, Player().league_type);
  if (best < 0 || best >= Tier::kCount) return;
  for (int tier = 0; tier < Tier::kCount; ++tier)
    tierBadges[tier]->alpha = tier > best ? kUnreachedAlpha : 1;
}

void LeagueRankingPopup::UserRankHighlight() {
  // Uses the same row height and gap that MemberSpawn gives the list; if they differed, the own
  // row's position would be worked out wrongly.
  PinToEdge(*highLightObj->node, *dynamicScrollRect, ownIndex, UserItem::kHeight, kRowGap);
}

void LeagueRankingPopup::OnFrame() {
  if (!IsOpen()) return;
  // Close can refuse while an explanation page lies on top, and since the mark stays set it is
  // tried again in the next frame.
  if (mustClose) Close();
  if (const auto lobby = Lobby::Existing(); lobby && lobby->remainTime > 0)
    RemainLeagueTimeCal(lobby->remainTime);
  LifeManager& lives = *LifeManager::Instance();
  MedalBuffObject->SetActive(lives.isMedalBuff == 1);
  if (lives.isMedalBuff == 1) BuffTimeText->text = lives.RefreshMedalTime();
}

void LeagueRankingPopup::RemainLeagueTimeCal(int seconds) {
  LeagueLeftTimeText->text = GameUtils::SecToDHMS(seconds);
}

void LeagueRankingPopup::InfoButton(int index) {
  LeagueInformPopup::Instance()->QuestionMarkButton(index);
}

void LeagueRankingPopup::Close() {
  // The table must outlast the page over it, because that page's OK leads back here.
  if (!LeagueInformPopup::IsOverRanking()) Popup::Close();
}

void LeagueRankingPopup::OnClosed() {
  // Stopping the routine keeps it from filling a closed popup. It may stop before reaching its own
  // loading.End, so the wait is ended here as well.
  tableWait.Stop();
  loading.End();
}
