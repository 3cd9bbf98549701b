// The ranking dialog, and the views of the contests.
#include "analytics/facebook_manager.h"
#include "features/leagues/ranking/contest_views.h"
#include "gallery.h"
#include "net/network_manager.h"
#include "standins/server/computer_players.h"
#include "standins/server/stand_in_http_client.h"
#include "support/quiet_lobby.h"
#include "support/server_world.h"
#include "support/start.h"
#include "ui/dynamic_scroll_rect.h"

namespace {

// Expects an open lobby, and waits a second so that callers can tap a tab right away.
Game& OpenRanking(Game& game) { return game.Tap("Ranking").Run(1); }

void WorldTab(Game& game) { OpenRanking(OpenQuietLobby(game, 18)); }

// Fills the list with nine computer players and the player, and sets the login and the permission
// before the dialog opens. With permission it goes on to the gold tab; without, it stays on the
// friends tab.
void FriendsTab(Game& game, bool hasPermission) {
  OpenQuietLobby(game, 18);
  World& world = ServerWorld();
  auto& friends = NetworkManager::friendsList();
  for (const ComputerPlayer& player : ComputerPlayers(world).first(9))
    friends.push_back(player.Profile(world));
  friends[1].life_remain_time = 600;
  // Adds a copy of the player's own entry, so the changed ID and name do not touch the real one.
  friends.emplace_back(*NetworkManager::userInfo()).fb_uid = "0";
  friends.back().name = "Wilhelmina";
  FacebookManager::Instance()->isFBLogin = true;
  FacebookManager::Instance()->Permission_User_Friends = hasPermission;
  OpenRanking(game).Tap("Ranking_Tab_Friends").Step();
  if (hasPermission) game.Tap("Ranking_Tab_Gold");
}

void TeamTab(Game& game) {
  OpenQuietLobby(game, 18);
  // Raised after the lobby has opened at level 18, and before the ranking is opened.
  NetworkManager::userInfo()->game_level = 30;
  OpenRanking(game).Tap("Ranking_Tab_Teams").Step(2).Tap("TeamList/Card");
}

void AsGuest(Game& game) {
  AnswerTitleQuestions();
  OpenRanking(OpenQuietLobby(game, 18)).Tap("Ranking_Tab_Friends");
}

void WithoutAnswer(Game& game) {
  OpenQuietLobby(game, 18);
  // Set between the lobby and the dialog, so that the lobby still loads normally.
  Service<StandInHttpClient>().SetFault(ServerFault::Refusal, "_rank");
  OpenRanking(game);
}

// A dialog that exists only here, to show crown rows with fixed data. Build creates the list that
// InitPopup fills, so it has to run first.
class CrownRows final : public PopupSingleton<CrownRows> {
 public:
  CrownRows() : PopupSingleton(kNoPopupId) {}

 private:
  void Build() override {
    // The height of 464 fits the four rows exactly: 4 * 110 + 3 * 8.
    Panel("Ranking_Title", Hue::Purple, Well(RecyclingList(464).As(list)).Pad(0, 10));
  }
  void InitPopup() override {
    // Covers rows with two rewards, one and none; only the second row has its flag set.
    const std::vector<CrownRankSlotData> rows{{1, false, "", 31, "Marlo", {{9, 80}, {11, 3600}}},
                                              {2, true, "", 27, "Wilhelmina", {{9, 40}, {2, 1}}},
                                              {3, false, "", 19, "Elka", {{9, 20}}},
                                              {4, false, "", 8, "Tibbs"}};
    // The callback holds its own copy of the rows, because it may be called after this function
    // has returned. The count must match the number of rows, as the index is not checked.
    list->ShowRows<UICrownRankSlotItem>(
        {.maxListCount = 4, .itemSize = 110, .itemSpacing = 8},
        {this, [rows](UICrownRankSlotItem& row, int index) { row.SetItem(rows[index]); }});
  }

  Ref<DynamicScrollRect> list;
};

const GalleryRoom kRoom{
    {"Ranking-World", WorldTab},
    {"Ranking-Friends", [](Game& game) { FriendsTab(game, true); }},
    {"Ranking-Teams", TeamTab},
    {"Ranking-Guest", AsGuest},
    {"Ranking-Permission", [](Game& game) { FriendsTab(game, false); }},
    {"Ranking-NoAnswer", WithoutAnswer},
    {"TrophyContest", Show<TrophyContestPopup>},
    {"CrownRows", Show<CrownRows>},
};

}  // namespace
