/*
 * Shows one player's entry as a row that can be refilled. OnCreate lays out every view a row may
 * need, and SetItem then switches them on or off by circle and measure, so the views must exist
 * before the first entry arrives. The row remembers just the player's id, by which it finds the
 * league badge and asks the dialog to send a life.
 */
#include "features/leagues/ranking/items_all_ranking.h"

#include <fmt/format.h>

#include <algorithm>

#include "features/leagues/league_tiers.h"
#include "features/leagues/rank_widgets.h"
#include "features/leagues/ranking/ranking_popup.h"
#include "features/social/user_picture.h"
#include "net/network_manager.h"
#include "ui/image_manager.h"
#include "ui/ui_image_text_pair.h"
#include "ui/ui_portrait.h"

namespace {

// For a player with neither name the id stands in: br_uid 42 gives nibs42.
std::string NameOf(const RankInfo& entry) {
  if (!entry.fname.empty()) return entry.fname;
  return entry.user_name.empty() ? fmt::format("nibs{0}", entry.br_uid) : entry.user_name;
}

}  // namespace

void ItemsAllRanking::OnCreate() {
  const Widget send =
      SquareButton("icons/heart", Hue::Green, &ItemsAllRanking::OnPressSendLifeButton, 70);
  Card(Row(RankMark::Make().As(rankMark),
           Avatar(72)
               .As(imageProfile)
               .With(Icon({}, 44)
                         .Named("LeagueBadge")
                         .At(Anchor::kBottomRight, {-4, 12})
                         .As(leagueIcon)),
           Label().FontSize(27).Lines(1).Left().Grow().Named("Name").As(txtName),
           Amount("icons/crown_gold", {}, 40).As(worldChampLeague),
           Amount({}, {}, 48).Named("Trophies").As(trophy), Label().Named("Level").As(txtLevel),
           send.Named("SendLife").As(buttonSend),
           Stack(Icon("icons/check", 54)).Width(70).Named("LifeSent").As(CheckObj))
           .Gap(12))
      .Pad(12, 4, 16, 10)
      .As(userFrameImage)
      .FillParent()
      .AddTo(*node);
}

void ItemsAllRanking::SetItem(MainState circle, SubState measure, const RankInfo& entry) {
  // The id is stored first because ShowLeagueBadge below and a later press of the button both go
  // by it.
  br_uid = entry.br_uid;
  const bool isOwn = br_uid == NetworkManager::userInfo()->br_uid;
  userFrameImage->name = ImageManager::userFrameImage[isOwn];
  rankMark->Show(entry.rank);
  imageProfile->ShowPlayer(entry.fb_uid, entry.user_pic);
  txtName->text = NameOf(entry);
  txtName->style.color = isOwn ? kOwnNameColor : kOthersNameColor;
  ShowLeagueBadge();

  const bool isLevel = measure == SubState::LEVEL;
  txtLevel->node->SetActive(isLevel);
  txtLevel->text = Tr("Common_Level_Short", entry.value);
  trophy->node->SetActive(!isLevel);
  trophy->Init(measure == SubState::GOLD ? "icons/trophy_gold" : "icons/trophy_crystal",
               std::to_string(entry.value));
  worldChampLeague->node->SetActive(isLevel && circle == MainState::WORLD &&
                                    entry.champPoint != -1);
  worldChampLeague->txtCount->text = std::to_string(entry.champPoint);

  const bool isFriend = circle == MainState::FRIENDS && !isOwn;
  // Outside the friends' list and on the player's own row neither shows. For a friend, a
  // life_remain_time of 0 brings the button, and another value, such as 12000, the check mark.
  buttonSend->SetActive(isFriend && entry.life_remain_time == 0);
  CheckObj->SetActive(isFriend && entry.life_remain_time != 0);
}

// Of other players, the tier is known only for friends.
void ItemsAllRanking::ShowLeagueBadge() {
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  if (br_uid == player.br_uid) return ShowLeagueBadgeOn(*leagueIcon, player.league_type);
  const auto& friends = NetworkManager::friendsList();
  const auto record = std::ranges::find(friends, br_uid, &UserInfo_Jons::br_uid);
  // A player who is not among the friends gets Tier::kNone rather than no call, since a refilled
  // row may still carry the previous entry's badge.
  ShowLeagueBadgeOn(*leagueIcon, record != friends.end() ? record->league_type : Tier::kNone);
}

void ItemsAllRanking::OnPressSendLifeButton() { RankingPopup::Instance()->SendLife(br_uid); }
