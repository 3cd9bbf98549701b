/*
 * Fills one row of the league table from a member's record. OnCreate builds the widgets and binds
 * the Refs; SetItem may then be called again and again, since it sets or hides every part anew.
 * The zones, the prizes and the player's own league are looked up in NetworkManager during the
 * call, and the row keeps no copy of them.
 */
#include "features/leagues/user_item.h"

#include <algorithm>
#include <array>

#include "analytics/facebook_manager.h"
#include "engine/strings.h"
#include "features/leagues/league_tiers.h"
#include "features/leagues/rank_widgets.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"
#include "ui/image_manager.h"
#include "ui/ui_image_text_pair.h"
#include "ui/ui_portrait.h"

namespace {

constexpr std::array kRivalNames{"Wilmet", "Elka",  "Marlo", "Corvin", "Tibbs",
                                 "Nibs",   "Bunny", "Jack",  "Tiny"};

const UserInfo_Jons& Player() { return *NetworkManager::userInfo(); }
// An account that isn't linked may carry "0" as well as an empty id.
bool IsSocialId(const std::string& id) { return !id.empty() && id != "0"; }

// From 1 for a rival of the Beginner league, and otherwise 0.
int RivalNumber(const UserInfo& member) {
  // An id that isn't a number becomes 0 and so is no rival. With nine names, "-3" gives 3, while
  // "-10" and "12" give 0. The size has to be signed here, since an unsigned one would wrap when
  // negated.
  const int id = ParseInt(member.br_uid).value_or(0);
  return id < 0 && id >= -std::ssize(kRivalNames) ? -id : 0;
}

int ResultOfRank(int rank) {
  // The Beginner league returns before the zones are read, so none of its rows gets an arrow.
  if (Player().league_type == Tier::kBeginner) return SeasonResult::kStay;
  for (const LeagueResultInfo_Json& zone : NetworkManager::leagueResultInfo()) {
    // Both ends belong to the zone: one from 1 to 5 takes rank 5 but not 6. Where zones overlap,
    // the first in the table wins, and a rank outside them all stays.
    if (zone.league_type == Player().league_type && rank >= zone.rank_s && rank <= zone.rank_e)
      return zone.league_result;
  }
  return SeasonResult::kStay;
}

}  // namespace

std::string UserItem::DummyFriendsNaming(int n) {
  // Rivals count from 1 and the array from 0: 1 gives "Wilmet", 9 gives "Tiny", and 0 or 10 gives
  // an empty name.
  return n >= 1 && n <= std::ssize(kRivalNames) ? kRivalNames[n - 1] : "";
}

bool UserItem::IsPlayerSignedIn() {
  // A linked id on the record isn't enough, because it remains there when the player is logged
  // out.
  return IsSocialId(Player().fb_uid) && FacebookManager::Instance()->isFBLogin;
}

void UserItem::OnCreate() {
  const auto arrow = [](Hue hue, float degrees) {
    return Icon(InHue("icons/arrow", hue), 34).Rotated(degrees).At(Anchor::kLeft, {16, 0});
  };
  const auto prize = [](Ref<UIImageTextPair>& view) {
    return Reward("icons/coin", {}, 48).Width(58).As(view);
  };
  Card(Row(RankMark::Make(60).As(rankMark), Avatar(64).As(ImageProfile),
           Column(Label().FontSize(26).Lines(1).Left().Named("Name").As(nameText),
                  Row(Amount("icons/medal", {}, 34).Named("Medals").As(honorPointText),
                      Icon("items/medal_buff", 34).As(ItemBuff))
                      .Gap(8)
                      .Left())
               .Left()
               .Gap(0)
               .Grow(),
           prize(reward2Obj).Named("ExtraReward"), prize(reward1Obj))
           .Gap(10))
      .Pad(32, 4, 14, 10)
      .As(frame)
      .With(arrow(Hue::Green, 90).Named("Advanced").As(Advanced),
            arrow(Hue::Red, -90).Named("Demoted").As(Demoted))
      .FillParent()
      .AddTo(*node);
}

void UserItem::SetItem(const UserInfo& member) {
  const bool isOwn = member.br_uid == Player().br_uid;
  // The buff belongs to the player and not to the member record, so other rows must not show it.
  ItemBuff->SetActive(isOwn && LifeManager::Instance()->isMedalBuff == 1);
  ShowArrowAdvancedOrDemoted(member.leagueRank);
  ShowRewardNumPerRank(member.leagueRank);
  InitRankBoard(member, isOwn);
  ShowPicture(member, isOwn);
}

void UserItem::ShowPicture(const UserInfo& member, bool isOwn) {
  const bool isHidden = isOwn && !FacebookManager::Instance()->isFBLogin;
  // A member with a social id gets the stock picture only on the player's own row while logged
  // out. Without such an id, being a rival decides: "-4" shows DummyImage[4]. Entry 0 is for the
  // logged-out player, so the array needs entries 0 to 9.
  if (IsSocialId(member.fb_uid) ? isHidden : RivalNumber(member) > 0) {
    ImageProfile->ShowSprite(ImageManager::DummyImage[RivalNumber(member)]);
  } else {
    ImageProfile->ShowPlayer(member.fb_uid, member.user_pic);
  }
}

void UserItem::ShowArrowAdvancedOrDemoted(int rank) {
  Advanced->SetActive(ResultOfRank(rank) == SeasonResult::kUp);
  Demoted->SetActive(ResultOfRank(rank) == SeasonResult::kDown);
}

void UserItem::ShowRewardNumPerRank(int rank) {
  const auto& table = NetworkManager::leagueRewardInfo();
  const auto prize = std::ranges::find_if(table, [rank](const LeagueRewardInfo_Json& row) {
    return row.league_type == Player().league_type && row.rank == rank;
  });
  const bool hasPrize = prize != table.end();
  reward1Obj->node->SetActive(hasPrize);
  // The second prize shows when either its kind or its number is set. hasPrize must be tested
  // first, since otherwise this would read through the table's end.
  reward2Obj->node->SetActive(hasPrize && (prize->reward_2 != 0 || prize->reward_2_num != 0));
  if (!hasPrize) return;
  reward1Obj->txtCount->text = std::to_string(prize->reward_1_num);
  reward2Obj->Init(ImageManager::GetRewardImage(prize->reward_2),
                   std::to_string(prize->reward_2_num));
}

void UserItem::InitRankBoard(const UserInfo& member, bool isOwn) {
  // True only on the player's own row, and only while their social name can't be used.
  const bool isYou = isOwn && !IsPlayerSignedIn();
  // In the Beginner league the other rows are named from the list alone, even if their record
  // bears a name. Elsewhere user_name comes first, then "League_You" for the signed-out player or
  // fname for the rest.
  if (Player().league_type == Tier::kBeginner && !isOwn) {
    nameText->text = DummyFriendsNaming(RivalNumber(member));
  } else if (!member.user_name.empty()) {
    nameText->text = member.user_name;
  } else {
    nameText->text = isYou ? Tr("League_You") : member.fname;
  }
  nameText->style.color = isYou ? kOwnNameColor : kOthersNameColor;
  // The bool serves as the index: 0 for others, 1 for the player. The frame marks the own row even
  // when signed in, whereas the name's colour does so only when signed out.
  frame->name = ImageManager::userFrameImage[isOwn];
  rankMark->Show(member.leagueRank);
  honorPointText->text = std::to_string(member.honor_point);
}
