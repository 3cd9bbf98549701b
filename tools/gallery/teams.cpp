// Teams: finding, founding and running one, and its chat.
#include "support/teams.h"

#include <ranges>

#include "core/game_global_data.h"
#include "engine/scene.h"
#include "features/teams/ui_team_alert_message_controller.h"
#include "gallery.h"
#include "net/network_manager.h"
#include "platform/settings_store.h"
#include "standins/server/teams/stand_in_web_sockets.h"
#include "support/quiet_lobby.h"
#include "support/sign_in.h"
#include "ui/theme.h"

namespace {

// Read on each call and not stored, so a request goes out under the id of whoever is signed in by
// then.
std::string Me() { return NetworkManager::userInfo()->br_uid; }

// The run after the tap gives the page time to answer before the next tap. As the game is
// returned, calls nest, and the innermost tap comes first.
Game& Tap(Game& game, std::string_view path) { return game.Tap(path).Run(1.5); }

// Level 24 is enough for Teams to open, whereas Lock stays at 12 to be turned away.
Game& InLobby(Game& game) {
  OpenQuietLobby(game, 24);
  ChangePlayer([](UserInfo_Jons& player) { player.user_name = "Marlo"; });
  return game;
}

Game& WithoutTeam(Game& game) { return Tap(InLobby(game), "Teams"); }

// The player joins on the server before Teams is tapped, so the page opens straight on the team
// and not on the offers for players without one.
Game& AsMember(Game& game) {
  InLobby(game);
  AskServer(Me(), "set_team_join", {{"team_id", TeamNamed("Acorn Club")}});
  return Tap(game, "Teams");
}

Game& AsLeader(Game& game) {
  InLobby(game);
  AskServer(Me(), "set_team_create", TeamFields("Fox Den"));
  // The team has to be founded first, since TeamNamed looks its id up by name. The second member
  // gives the leader somebody to remove.
  AskServer(AddPerson("Wilhelmina Feathers"), "set_team_join", {{"team_id", TeamNamed("Fox Den")}});
  return Tap(game.SkipHours(1), "Teams");
}

void Lock(Game& game) { OpenQuietLobby(game, 12).Tap("Teams"); }

void Lesson(Game& game) {
  InLobby(game);
  // With the setting at 0 the lesson counts as not yet seen. It has to be so before Teams is
  // tapped.
  Service<SettingsStore>().SetInt("TeamTutorial", 0);
  game.Tap("Teams");
}

void Create(Game& game) {
  InLobby(game);
  // Set before the page opens, so that the page is built with this price.
  Globals().team_create_cost = 50;
  Tap(Tap(game, "Teams"), "Team_Tab_Create").Tap("Team_Name_Hint").Type("Fox Den");
  game.Tap("CannotCreate");
}

void Emblems(Game& game) { Tap(WithoutTeam(game), "Team_Tab_Create").Tap("ChooseEmblem"); }

Game& Search(Game& game, const char* text) {
  // The path names the page as well, because the page for founding a team has a Team_Name_Hint of
  // its own.
  return Tap(Tap(game, "Team_Tab_Search").Tap("Team_Tab_Search_Page/Team_Name_Hint").Type(text),
             "Find");
}

void Change(Game& game) {
  // A found team's button is named after its id, so an id of 2 makes the path Team2. Asking to
  // join it while still in Acorn Club is what calls for the dialog about changing teams.
  Tap(Search(AsMember(game), "moon"), "Team" + TeamNamed("Moon Moths")).Tap("Team_Button_Join");
}

void ChatAway(Game& game) {
  // The fault has to be in place before AsMember opens the chat, or the chat would connect
  // normally. The run that follows gives it time to notice.
  Service<StandInWebSockets>().fault = StandInWebSockets::Fault::Absent;
  AsMember(game).Run(5);
}

void Talk(Game& game) {
  // Teams is open from here on, so the joining, the message and the leaving below reach a chat
  // that is already on screen.
  AsLeader(game);
  const std::string other = AddPerson("Ада");
  AskServer(other, "set_team_join", {{"team_id", TeamNamed("Fox Den")}});
  // One message mixes Cyrillic, Japanese, an emoji and Latin, which shows whether the fonts cover
  // them together.
  SayInChat(other, "Привет! こんにちは! 🎉 Has anybody found a way through level 24 yet?");
  AskServer(other, "set_team_leave");
  // The long word has no space at which a line could break, so it tests how a bubble copes with
  // its width.
  game.Run(1).Tap("Team_Button_Write").Type("Hurraaaaaaaaaaaaaaaaaaaaaaaaaaaaaaah 🚀");
  Tap(Tap(game, "Send"), "Team_Button_AskLife");
}

// The text is typed but not sent, so the room shows the chat with a draft in its field.
void Writing(Game& game) { AsMember(game).Run(3).Tap("Team_Button_Write").Type("Hello, all!"); }

Game& Members(Game& game) { return Tap(AsLeader(game), "Team_Tab_Members").Tap("Member7000049"); }

// What may rise over the dialogs.
constexpr const char* kNotices[] = {"Lobby_Description_Team_Nono",
                                    "Popup_Description_Team_Chat_LoadFail",
                                    "Popup_Description_Team_Already_Helped",
                                    "Popup_Description_Club_Main_Joined_Chat_CantRequestLife",
                                    "Popup_Description_Team_Noteam_Create_Error_Nametooshort",
                                    "Popup_Description_Team_Noteam_Create_Error_Nametoolong",
                                    "Popup_Description_Team_Noteam_Create_Error_Nointroduce",
                                    "Popup_Description_Team_Noteam_Create_Error_Nocoin",
                                    "Popup_Description_Team_Noteam_Search_Tooshort",
                                    "Popup_Description_Team_Noteam_Search_Noresult",
                                    "Popup_Description_Team_Already_Member",
                                    "Popup_Description_Team_Disappeared",
                                    "Popup_Description_Team_Kickedout_message",
                                    "Popup_Description_Team_Already_Kickedout",
                                    "Popup_Description_Team_Member_Kicked_Cannotjoin",
                                    "Popup_Description_Team_Join_Full",
                                    "Popup_Description_Team_Join_Lowlevel"};

// Shows one page of the notices, six at a time and counted from 1. Page 2 drops 6 keys and takes
// the next 6; page 3 drops 12 and shows the 5 that remain of the 17, as take stops at the end of
// the list. A nineteenth key would need a fourth room.
template <int kPage>
void Notices(Game& /*game*/) {
  constexpr int kEach = 6;
  const Widget list = Column().Gap(14);
  for (const char* key :
       kNotices | std::views::drop((kPage - 1) * kEach) | std::views::take(kEach)) {
    Ref<Text> words;
    // As fills words with the text inside the notice just made, so the translation can be set only
    // after this.
    list.With(UITeamAlertMessageController::Make().As(words));
    words->text = Tr(key);
  }
  // The column goes straight into the current scene, with no dialog around it and no lobby opened
  // first.
  list.At(Anchor::kCenter).AddTo(CurrentScene().interface);
}

// Helpers that hand the game back for chaining are wrapped in lambdas here, while those that
// return nothing are named directly.
const GalleryRoom kRoom{
    {"TeamLockPopup", Lock},
    {"TeamLesson", Lesson},
    {"TeamLesson-2",
     [](Game& game) {
       // Lesson stops at the first step. After a moment, a tap on the lesson itself moves it on to
       // the next.
       Lesson(game);
       game.Run(1).Tap("Lesson");
     }},
    {"TeamSuggest", [](Game& game) { WithoutTeam(game); }},
    {"TeamCreate", Create},
    {"TeamEmblems", Emblems},
    {"TeamSearch", [](Game& game) { Search(WithoutTeam(game), "ou"); }},
    {"TeamJoinInfoPopup", [](Game& game) { WithoutTeam(game).Tap("Team2"); }, 2},
    {"TeamChangePopup", Change, 2},
    {"TeamChat", [](Game& game) { AsMember(game); }},
    {"TeamChatAway", ChatAway},
    {"TeamChatTalk", Talk},
    {"TeamChatWriting", Writing},
    {"TeamMembers", [](Game& game) { Members(game); }},
    {"TeamBanPopup", [](Game& game) { Members(game).Tap("Team_Button_Remove"); }, 2},
    {"TeamInfoPopup", [](Game& game) { AsLeader(game).Tap("Info"); }, 2},
    {"TeamInfoEditPopup", [](Game& game) { Tap(AsLeader(game), "Info").Tap("Team_Button_Edit"); },
     2},
    {"TeamNotices-1", Notices<1>},
    {"TeamNotices-2", Notices<2>},
    {"TeamNotices-3", Notices<3>},
};

}  // namespace
