// The leagues, from the opening pages to the end of a season.
#include "features/leagues/league_inform_popup.h"
#include "features/leagues/league_notice_popup.h"
#include "features/leagues/league_result_popup.h"
#include "features/leagues/league_reward_popup.h"
#include "features/store/lives/life_manager.h"
#include "gallery.h"
#include "net/network_manager.h"
#include "support/league_seasons.h"
#include "support/quiet_lobby.h"
#include "support/sign_in.h"
#include "ui/dynamic_scroll_rect.h"

namespace {

// The order matters. The player joins on the server, and the game then asks for the league and its
// ranking. The medals are written locally only when the server is idle, so that no late reply
// replaces them. Popups that piled up meanwhile are dropped before the next frame.
void InLeague(Game& game, int tier, int medals) {
  OpenQuietLobby(game, tier == 0 ? 18 : 40);
  JoinLeagueOnServer(tier, medals);
  game.SkipHours(20);
  NetworkManager::Instance()->LeagueAvailableCheck();
  NetworkManager::Instance()->RequestLeagueRankDataOnly();
  UntilServerIsIdle(game);
  NetworkManager::userInfo()->league_honor_point = medals;
  POPUP_DEFINE::Clear();
  game.Step();
}

template <int kTier, int kMedals>
void Table(Game& game) {
  InLeague(game, kTier, kMedals);
  game.Tap("League");
}

void EndOfTable(Game& game) {
  Table<4, 80>(game);
  LifeManager::Instance()->GrantBuff(LifeManager::Buff::Medal, 1800);
  // The list only exists once the dialog is open, hence the second of waiting before the jump.
  game.Run(1).Get("LeagueRankingPopup/List").Get<DynamicScrollRect>()->JumpToIndex(20);
}

// Show cannot be used here, because this dialog's ShowPopup takes the page to open.
template <int kPage>
void Page(Game& game) {
  OpenQuietLobby(game, 16);
  LeagueInformPopup::Instance()->ShowPopup(kPage);
}

// Everything is set before ShowPopup, in place of a season's real result. The extra number stays 2
// even in the exhibits whose item is 0.
template <int kRank, int kItem, int kCoins = 45>
void SeasonReward(Game& game) {
  OpenQuietLobby(game, 25);
  LeagueRewardPopup& dialog = *LeagueRewardPopup::Instance();
  dialog.userRanking = kRank;
  dialog.lastHonorPoint = 132;
  dialog.coinReward = kCoins;
  dialog.extraRewardType = kItem;
  dialog.extraRewardNum = 2;
  dialog.ShowPopup();
}

// kResult is 1 for up, 0 for staying and -1 for down, and is added to the tier: Result<3, -1> goes
// from 3 to 2. The sum is not checked, so pick a pair that gives an existing tier.
template <int kTier, int kResult>
void Result(Game& game) {
  OpenQuietLobby(game, 25);
  // At tier 0 the player's name is left as it was, which is what LeagueResult-Name shows.
  if (kTier > 0) NetworkManager::userInfo()->user_name = "Ada";
  LeagueResultPopup& dialog = *LeagueResultPopup::Instance();
  dialog.curreuntTier = kTier;
  dialog.nextTier = kTier + kResult;
  dialog.upOrDown = kResult;
  dialog.ShowPopup();
}

// LeagueResult-Up is taken at 1.4 seconds, well before the 2.5 of its neighbours, and so shows an
// earlier moment.
const GalleryRoom kRoom{
    {"LeagueButton", [](Game& game) { InLeague(game, 3, 40); }},
    {"LeagueRanking-Beginner", Table<0, 60>},
    {"LeagueRanking", Table<2, 12>},
    {"LeagueRanking-End", EndOfTable},
    {"LeagueInform-Opening", Page<LeagueInformPopup::kOpening>},
    {"LeagueInform-Rewards", Page<LeagueInformPopup::kRewards>},
    {"LeagueInform-TierSteps", Page<LeagueInformPopup::kTierSteps>},
    {"LeagueInform-Rejoin", Page<LeagueInformPopup::kRejoin>},
    {"LeagueNotice", Show<LeagueNoticePopup>},
    {"LeagueReward", SeasonReward<1, ItemId::kSandShovel>, 2},
    {"LeagueReward-Coins", SeasonReward<12, 0>, 2},
    {"LeagueReward-None", SeasonReward<28, 0, 0>, 2},
    {"LeagueResult-Name", Result<0, 1>, 2.5},
    {"LeagueResult-Up", Result<3, 1>, 1.4},
    {"LeagueResult-Stay", Result<2, 0>, 2.5},
    {"LeagueResult-Down", Result<3, -1>, 2.5},
};

}  // namespace
