// The chat and the lives that go round in it.
#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include "core/game_data_manager.h"
#include "engine/draw/text.h"
#include "engine/timer.h"
#include "features/teams/chat/team_chat_data.h"
#include "features/teams/chat/team_chat_message.h"
#include "features/teams/team_game.h"
#include "platform/curl_web_socket.h"
#include "platform/socket_io.h"
#include "platform/socket_io_packet.h"
#include "standins/server/inbox.h"
#include "standins/server/loopback_host.h"
#include "standins/server/stand_in_server.h"
#include "standins/server/teams/chat_room.h"
#include "standins/server/teams/chat_session.h"
#include "standins/server/teams/life_requests.h"
#include "standins/server/teams/team_book.h"
#include "support/server_world.h"
#include "support/start.h"
#include "support/wayfinder.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using Fault = StandInWebSockets::Fault;
using Type = TEAM_CHAT_MSG_TYPE;

// Whether a row in view says exactly this.
bool Says(const Node& branch, const std::string& words) {
  // Searches the whole branch, and the match must be exact. An inactive node ends the search below
  // it, so a hidden text does not count.
  const Text* text = branch.Get<Text>();
  return branch.IsActive() &&
         ((text && text->text == words) ||
          std::ranges::any_of(branch.Children(), [&](auto& child) { return Says(*child, words); }));
}

class TeamChat : public TeamGame {
 protected:
  bool ChatSays(const std::string& words) { return Says(game.Get("ChatLog"), words); }
  static std::size_t LivesInInbox() {
    // Letters without a sender_cid do not count as lives.
    return std::ranges::count_if(ReadInbox(ServerWorld(), Me()),
                                 [](auto& letter) { return !letter.sender_cid.empty(); });
  }
};

TEST_F(TeamChat, RecordsAreReadWarily) {
  const auto read = [](const char* text) {
    return TeamChatMessage::Read(Json::parse(text), false);
  };
  // A record without a message_type, and one that is not an object, are rejected. A type that is
  // unknown or no number at all becomes HELP with no helpers.
  EXPECT_FALSE(read(R"({"message":"a㈛b"})"));
  EXPECT_FALSE(read("7"));
  for (const char* odd : {R"({"message_type":9})", R"({"message_type":"x","helpers":{}})"}) {
    EXPECT_TRUE(read(odd)->type == Type::HELP && read(odd)->helpers.empty());
  }
  // The sign ㈛ parts name and text, and what follows a second one is dropped. br_uid keeps the
  // quotes it had in the JSON. {0} and <b> stay as they are, and a message without the sign has no
  // text.
  const auto said = read(R"({"message_type":5,"br_uid":"7","message":"Ada㈛{0}<b>㈛more"})");
  EXPECT_EQ(said->name + said->text + said->br_uid, R"(Ada{0}<b>"7")");
  EXPECT_EQ(read(R"({"message_type":"5","message":"bare"})")->text, "");

  const std::pair<int, const char*> ages[] = {
      {59, "just now"}, {3599, "59 min ago"}, {3600, "1 h ago"}, {86400, "1 d ago"}};
  for (const auto& [seconds, text] : ages) {
    EXPECT_EQ(TeamChatMessage{.past_time = seconds}.RelativeTime(), text);
  }
}

TEST_F(TeamChat, EnterSendsAndEscapeCancels) {
  StartAsMemberOf("Acorn Club").Tap("Team_Button_Write").Type("never mind").PressBack().Run(1);
  // Enter on an empty field closes it and sends nothing; the single report below rules out the
  // cancelled text as well.
  game.Tap("Team_Button_Write");
  PressEnter().Tap("Team_Button_Write").Type("Привет 你好 {0}");
  PressEnter().Run(1);
  EXPECT_TRUE(ChatSays("Привет 你好 {0}"));
  EXPECT_EQ(Reported("TEAM_CHAT_TALK_M"), 1);
  EXPECT_TRUE(game.Run(2).IsShown("Team_Button_Write") && ChatSays("Welcome to the team!"));
}

TEST_F(TeamChat, HelpIsGivenOnceAndCanBeTriedAgain) {
  StartAsMemberOf("Acorn Club");
  Wire().SetFault(ServerFault::Absent);
  EXPECT_EQ(game.Tap("Team_Button_Help").Run(0.5).TextOf("Request/Helpers"), "2/5");
  // The server counts this help, but its answer is lost. The fault is lifted right after the tap,
  // so the retry is answered and the count goes from 2 to 3, not to 4.
  Wire().SetFault(ServerFault::LostReply);
  game.Tap("Team_Button_Help");
  Wire().SetFault(ServerFault::None);
  UntilServerIsIdle(game);
  EXPECT_EQ(game.TextOf("Request/Helpers"), "3/5");
  EXPECT_EQ(Reported("TEAM_ASKLIFE_HELP_M"), 1);

  Id::Clear();
  game.Run(4).PressBack().Run(1);
  EXPECT_EQ(OpenHome().TextOf("Request/Helpers"), "3/5");
  EXPECT_THAT(ToastAfter("Helped"), HasSubstr("already"));
  EXPECT_EQ(Teams().myMemberInfo.help_count, "1");
}

TEST_F(TeamChat, ARequestBringsFiveLivesAndThenCoolsDown) {
  StartAsMemberOf("Acorn Club").Tap("Team_Button_AskLife").Run(1);
  EXPECT_EQ(game.TextOf("MyRequest/Helpers"), "0/5");
  EXPECT_THAT(game.TextOf("CoolDown"), testing::AnyOf("04:00:00", testing::StartsWith("03:59:5")));
  EXPECT_EQ(Reported("TEAM_ASKLIFE_M"), 1);
  EXPECT_EQ(LivesInInbox(), 0u);
  // The server keeps the cool-down too.
  TeamChatData::Instance()->GetSocket()->Emit(
      "chat", DumpJson({{"team_id", Teams().myCid()}, {"br_uid", Me()}, {"message_type", "6"}}));
  // Six minutes and a little more are enough for five helpers. The second request sent above
  // brings nothing, so the inbox holds five lives and not more.
  game.SkipHours(0.1).Run(11);
  EXPECT_EQ(LivesInInbox(), 5u);
  EXPECT_EQ(game.TextOf("MyRequest/Helpers"), "5/5");

  EXPECT_TRUE(game.Tap("Explain").IsShown("Tooltip"));
  game.Tap("Tooltip");
  TapFor("ToInbox", Id::POPUP_MESSAGE).PressBack().UntilShown("MyRequest").Run(1);
  EXPECT_EQ(game.TextOf("MyRequest/Helpers"), "5/5");
  EXPECT_THAT(game.TextOf("CoolDown"), testing::StartsWith("03:5"));

  OpenQuietLobby(game.Restart(4), 24);
  // After the restart the cool-down no longer stands in the way; the five lives waiting in the
  // inbox do.
  for (int i = 0; i < 5; ++i) PutInInbox(ServerWorld(), Me(), LifeFrom(Player()));
  OpenHome();
  EXPECT_THAT(ToastAfter("Team_Button_AskLife"), HasSubstr("inbox first"));
}

TEST_F(TeamChat, TheCoolDownAlsoEndsWhileTheDeviceSleeps) {
  StartAsMemberOf("Acorn Club").Tap("Team_Button_AskLife").Run(1);
  EXPECT_TRUE(game.IsShown("CoolDown"));
  // The cool-down has to be measured against the clock, because no frames run during the sleep to
  // count it down.
  game.clock.Sleep(4 * GameConstant::ONE_HOUR);
  game.Run(1);
  EXPECT_TRUE(game.CanTap("Team_Button_AskLife"));
}

TEST_F(TeamChat, ATeamMateCanHelpBeforeTheComputerPlayersDo) {
  Start();
  const std::string ada = AddPerson("Ada");
  const Json club = {{"team_id", TeamNamed("Acorn Club")}};
  AskServer(ada, "set_team_join", club);
  TeamBook book(ServerWorld());
  Team& team = *book.TeamOf(ada);
  AskForLife(book, team, ada, "Ada");
  // Read at once, before anything else is added to the room, so the last id is that of Ada's
  // request.
  const int request = ChatRoom(ServerWorld(), team.id).LastId();
  AskServer(Me(), "set_team_join", club);
  EXPECT_EQ(AskServer(Me(), "set_team_life_help", {{"chat_id", request}})["code"], 100);

  const auto livesOfAda = [&] { return AskServer(ada, "message_get")["result"].size(); };
  EXPECT_EQ(livesOfAda(), 1u);
  game.SkipHours(0.1);
  // One life from the player and four from the computer players: help from a person takes one of
  // the five places.
  EXPECT_EQ(livesOfAda(), 5u);
}

TEST_F(TeamChat, RecruitsAnswerAFounderWhoHasAskedAlready) {
  Start();
  AskServer(Me(), "set_team_create", TeamFields("Foxes"));
  OpenHome().Tap("Team_Button_AskLife").Run(5);
  // The founder is alone at first. Members who join later also answer a request older than
  // themselves, and together they stop at five.
  EXPECT_EQ(LivesInInbox(), 0u);
  game.Run(30);
  EXPECT_EQ(LivesInInbox(), 1u);
  game.SkipHours(0.5).Run(25);
  EXPECT_EQ(LivesInInbox(), 5u);
}

TEST_F(TeamChat, ARequestThatTheGameServerMissedIsConfirmedAtTheNextTap) {
  StartAsMemberOf("Acorn Club");
  Wire().SetFault(ServerFault::Absent);
  // The chat has its own line, so the request shows there although the fault keeps it from the
  // game server. The next tap makes up for the missed part, and the report is made once.
  UntilServerIsIdle(game.Tap("Team_Button_AskLife").UntilShown("MyRequest"));
  Wire().SetFault(ServerFault::None);
  EXPECT_TRUE(game.Run(3).Tap("Team_Button_AskLife").Run(1).IsShown("CoolDown"));
  EXPECT_EQ(Reported("TEAM_ASKLIFE_M"), 1);
}

TEST_F(TeamChat, ASilentServerHoldsNothingUp) {
  SetChatFault(Fault::Deaf);
  StartAsMemberOf("Acorn Club").Run(3);
  EXPECT_TRUE(Client().isNetWorking);
  game.Tap("TeamRegisteredPopup/Close");
  ExpectScreenIsFree();
}

TEST_F(TeamChat, AnAbsentServerIsReportedAndFoundAgain) {
  SetChatFault(Fault::Absent);
  StartAsMemberOf("Acorn Club").Run(2.6);
  EXPECT_THAT(game.TextOf("TeamToast"), HasSubstr("can't be reached"));
  EXPECT_TRUE(game.IsShown("ChatAway"));
  EXPECT_EQ(Reported("TEAM_CHAT_LOAD_ERROR_M"), 1);
  // Enter cannot send this while the server is away, so the text stays in the field. That is why a
  // bare Enter sends it below.
  game.Tap("Team_Button_Write").Type("Anybody?");
  PressEnter();

  SetChatFault(Fault::None);
  game.UntilShown("Request");
  EXPECT_FALSE(game.IsShown("ChatAway"));
  PressEnter().Run(1);
  EXPECT_TRUE(ChatSays("Anybody?"));

  // What is said while the line is down shows when it is back.
  game.GoOffline().Run(1);
  SayInChat(Me(), "Meanwhile");
  game.GoOnline().Until([this] { return ChatSays("Meanwhile"); });
}

TEST_F(TeamChat, ATextWhoseLineDiesIsPutBackUnlessItHasArrived) {
  StartAsMemberOf("Acorn Club");
  SetChatFault(Fault::Deaf);
  for (const char* text : {"Heard", "Anybody?", "Where are you?"}) {
    game.Tap("Team_Button_Write").Type(text).Tap("Send").Run(1);
  }
  SetChatFault(Fault::Absent);
  // Put into the room from the server's side, as if this text had arrived and just the news of it
  // was lost. After reconnecting it must not come back to the field, while the other two do, one
  // after the other, which takes two taps on Send.
  SayInChat(Me(), "Heard");
  game.Run(1);
  SetChatFault(Fault::None);
  game.UntilShown("Send").Tap("Send").Run(1).Tap("Send").Run(1);
  EXPECT_TRUE(ChatSays("Anybody?") && ChatSays("Where are you?"));
  EXPECT_TRUE(game.IsShown("Team_Button_Write"));
}

TEST_F(TeamChat, AnAddressInTheClearIsRefused) {
  Start();
  TeamChatData::SetServerURL("http://chat.example.org:3000/");
  AskServer(Me(), "set_team_join", {{"team_id", "1"}});
  EXPECT_TRUE(OpenHome().IsShown("Request"));
  EXPECT_TRUE(TestLog().Contains("refused the chat"));
}

TEST_F(TeamChat, ALongHistoryGetsItsRowsAsTheyAreScrolledTo) {
  Start();
  AskServer(Me(), "set_team_join", {{"team_id", "1"}});
  for (int i = 0; i < 120; ++i) SayInChat(Me(), std::to_string(i));
  OpenHome();
  EXPECT_TRUE(ChatSays("119"));
  EXPECT_LT(game.Get("ChatLog/Content").Children().size(), 25u);
  // Dragging down brings older rows. The limit of 30 flicks turns a row that never appears into a
  // failure rather than an endless loop.
  for (int flick = 0; flick < 30 && !ChatSays("65"); ++flick) game.Drag({0, 150}, {0, -250}, 20);
  EXPECT_TRUE(ChatSays("65"));
  SayInChat(Me(), "New");
  game.Run(1);
  EXPECT_TRUE(ChatSays("New"));
}

TEST_F(TeamChat, AFloodLeavesTheLatestFewHundred) {
  StartAsMemberOf("Acorn Club");
  const auto say = [](int number) {
    const std::string message = fmt::format("Ada㈛{}", number);
    TeamChatData::Instance()->onChatCompleted({{"message_type", "5"}, {"message", message}});
  };
  for (int i = 0; i < 5000; ++i) say(i);
  game.Step();
  // Few rows after one frame: the flood is not turned into rows at once. In the end exactly 300
  // stay, so the older ones have been dropped.
  EXPECT_LT(game.Get("ChatLog/Content").Children().size(), 25u);
  game.Run(6);
  EXPECT_TRUE(ChatSays("4999"));
  for (int i = 5000; i < 5050; ++i) say(i);
  game.Run(2);
  EXPECT_TRUE(ChatSays("5049"));
  EXPECT_EQ(game.Get("ChatLog/Content").Children().size(), 300u);
}

TEST_F(TeamChat, OnlyMembersAreServed) {
  Start();
  const std::string ada = AddPerson("Ada");
  AskServer(Me(), "set_team_create", TeamFields("Foxes"));
  ChatSession session(ServerWorld());
  // 40 is the Socket.IO connect packet; its answer is taken out here so that it does not mix with
  // the answers counted below.
  session.Receive("40");
  session.TakeMessages();
  // Returns whatever the session has to deliver since the last call, which includes texts from
  // others as well as the answer to this event.
  const auto answers = [&](const char* event) {
    const Json request = {{"team_id", TeamNamed("Foxes")}, {"br_uid", ada}, {"message_type", "5"}};
    session.Receive(SocketIoPacket{SocketIoPacket::Kind::Event, event, DumpJson(request)}.Text());
    return session.TakeMessages();
  };
  for (const char* event : {"join", "chats", "chat"}) EXPECT_THAT(answers(event), IsEmpty());
  AskServer(ada, "set_team_join", {{"team_id", TeamNamed("Foxes")}});
  for (const char* event : {"join", "chats", "chat"}) EXPECT_THAT(answers(event), SizeIs(1));
  // Asking again takes nothing from what is passed on.
  SayInChat(Me(), "Meanwhile");
  EXPECT_THAT(answers("chats"), ElementsAre(HasSubstr(R"(["chats")"), HasSubstr("Meanwhile")));
  SayInChat(Me(), "Last words");
  // From the ban on Ada's requests get no answer, but what was said up to it is still delivered,
  // with a type 4 record as the last. Later texts are not.
  AskServer(Me(), "set_team_ban", {{"target_br_uid", ada}});
  SayInChat(Me(), "Now she has gone");
  EXPECT_THAT(answers("chats"),
              ElementsAre(HasSubstr("Last words"), HasSubstr(R"(\"message_type\":\"4\")")));
  EXPECT_THAT(answers("chats"), IsEmpty());
}

TEST_F(TeamChat, OutlivesADamagedServerFile) {
  StartAsMemberOf("Acorn Club");
  GameDataManager::Instance()->SaveTextFileFromJsonData();
  Database& database = ServerWorld().database;
  // Moves the write-ahead log into the main file, and the next line frees cached pages; otherwise
  // the server could go on from those and not notice the damage.
  database.Run("PRAGMA wal_checkpoint(TRUNCATE)");
  database.Run("PRAGMA shrink_memory");
  std::ofstream(game.DataFolder() / World::kFileName) << std::string(1 << 16, 'x');

  // At first the file cannot even be set aside.
  const auto obstacle = game.DataFolder() / "server.db.damaged";
  // A folder that is not empty cannot be replaced, so the damaged file cannot take this name and
  // requests throw.
  std::filesystem::create_directories(obstacle / "full");
  EXPECT_ANY_THROW(AskServer(Me(), "user_info"));
  SetChatFault(Fault::Absent);
  game.Run(0.1);
  SetChatFault(Fault::None);
  game.Run(1);
  EXPECT_THAT(TestLog().TakeErrors(), SizeIs(1));
  std::filesystem::remove_all(obstacle);
  EXPECT_EQ(AskServer(Me(), "user_info")["success"], true);

  // The fresh database knows nothing of the old membership, so the player joins again.
  AskServer(Me(), "set_team_join", {{"team_id", TeamNamed("Acorn Club")}});
  game.Run(15);
  SayInChat(Me(), "Still here");
  game.Run(1);
  EXPECT_TRUE(ChatSays("Still here"));
}

// A process holds one game, so the other player is a bare client.
TEST(TeamChatOnLoopback, TwoPlayersTalkAndOneHelpsTheOther) {
  // Declared first and so destroyed last, after the server that keeps its files in it.
  const TemporaryFolder folder;
  const SystemClock clock;
  StandInServer server(folder.Path(), clock);
  World& world = server.GetWorld();
  // Without computer players the one life in the inbox at the end can come only from the other
  // player.
  world.hasComputerPlayers = false;
  for (const char* id : {"123456789", "5"}) {
    UserInfo_Jons player = world.StartAfresh(id);
    player.game_level = 24;
    world.SavePlayer(player);
    Json params = TeamFields("Foxes");
    // Both players run the same two commands, and both must end up in team 1, which the bare
    // client names in its requests.
    params.update({{"br_uid", id}, {"team_id", "1"}});
    for (const char* command : {"set_team_create", "set_team_join"}) {
      server.Execute({{"cmd", command}, {"params", params}});
    }
  }
  std::optional<LoopbackHost> host(std::in_place, server, 0);

  CurlWebSocketClient web;
  SocketIo ada(web, world.chatUrl, "");
  Object owner;
  std::string heard;
  const auto emit = [&](const char* event, const char* type = "", const char* message = "") {
    ada.Emit(
        event,
        DumpJson(
            {{"team_id", "1"}, {"br_uid", "5"}, {"message_type", type}, {"message", message}}));
  };
  ada.onConnect = {&owner, [&] { emit("join"); }};
  for (const char* event : {"join", "chat"}) {
    ada.On(event, {&owner, [&](const std::string& record) { heard += record; }});
  }

  // The game's clock is driven but the wire is real, so each frame gives it a moment.
  struct PacedGame : Game {
    using Game::Game;
    void RunFrame() override {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      Game::RunFrame();
    }
  };
  GameOptions options;
  options.configuration.UseServer(host->Address());
  PacedGame game(options);
  // The bare client is polled from the game's frames, so it hears nothing unless the game is
  // running.
  EveryFrame(&owner, [&] { ada.Poll(clock.Seconds()); });
  StartAsReturningPlayer(game, {.level = 24}).Until([] {
    return Globals().isCheckedGameStartUpPopup;
  });
  ReturnToMap(game.Run(3));
  // Something heard means that the bare client has joined, so its later messages reach the room.
  game.Until([&] { return !heard.empty() && game.CanTap("Teams"); });
  game.Tap("Teams").UntilShown("ChatLog/Note");

  emit("chat", "5", "Ada㈛こんにちは");
  emit("chat", "6", "Ada");
  game.UntilShown("Team_Button_Help").Run(1).Tap("Team_Button_Help").UntilShown("Helped");
  EXPECT_TRUE(Says(game.Get("ChatLog"), "こんにちは"));
  game.Tap("Team_Button_Write").Type("Держи!").Tap("Send");
  game.Until([&] { return heard.find("Bear123456789㈛Держи!") != std::string::npos; });
  // Stops the host before the inbox is read, so the test has the world to itself.
  host.reset();
  EXPECT_EQ(ReadInbox(world, "5").size(), 1u);
}

}  // namespace
