/*
 * Runs the chat page: it joins the team's room, fills the log, sends texts and requests, and
 * follows the cool-down between requests. SetChatInit waits for the connection, then JoinRoom asks
 * to join, the answer to that asks for the history, and ResInitalChat shows it. Sending adds no
 * row; the row comes with the server's echo, which also strikes the text from unheardTexts or
 * confirms a request. The callbacks sit on the shared TeamChatData, so StopListening has to run
 * when the page is left.
 */
#include "features/teams/chat/ui_team_tab_chat.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "analytics/facebook_manager.h"
#include "core/time_manager.h"
#include "core/version_qf.h"
#include "engine/clock.h"
#include "features/social/life_message.h"
#include "features/social/social_widgets.h"
#include "features/teams/chat/chat_log.h"
#include "features/teams/chat/chat_rows.h"
#include "features/teams/chat/team_chat_data.h"
#include "features/teams/team_alert.h"
#include "features/teams/team_data_storage.h"
#include "features/teams/team_summary.h"
#include "features/teams/ui_team_alert_message_controller.h"
#include "net/network_manager.h"
#include "platform/socket_io.h"
#include "ui/widgets/text_field.h"

namespace {

using TeamStaticVariables::LIFE_REQUEST_REMAIN_TIME;

constexpr float kConnectionPoll = 0.1f;
constexpr int kConnectionPolls = 30;
constexpr int kLongestText = 140;
// A message's age comes in whole seconds.
constexpr double kAgeRounding = 1;
constexpr int kSecondsBetweenHelpChecks = 10;
// With that many lives waiting in the inbox, the player may not ask for more.
constexpr int kMostWaitingLives = 10;

TeamChatData& Chat() { return *TeamChatData::Instance(); }
std::string MyName() { return GetChatName(*NetworkManager::userInfo()); }
std::string TextOf(TEAM_CHAT_MSG_TYPE type) { return std::to_string(static_cast<int>(type)); }
void SayChatIsDown() { ShowTeamToast("Popup_Description_Team_Chat_LoadFail"); }

}  // namespace

// ---- Layout ----

Widget UITeamTabChat::BuildPage() {
  const Widget away = InPlaceOfList(Mascot::Bored, "Team_Chat_Away");
  const Widget rows =
      Well(ChatLog::Make().As(log))
          .Pad(4, 8, 4, 4)
          .With(away.Named("ChatAway").Width(500).At(Anchor::kCenter).As(awayNote).Hidden());
  // Buttons and keyboard row share one place, and OpenKeyboard and CloseKeyboard show one and hide
  // the other.
  const Widget page = Column(TeamSummary::Header().As(header), rows.Grow(),
                             Stack(BuildButtons(), BuildKeyboard()).Height(106).Stretch());
  if (Version_QF::Instance()->isDevVersion) page.With(BuildTestRow());
  return page.Gap(12);
}

Widget UITeamTabChat::BuildButtons() {
  // The green button and the grey clock lie on top of each other. The clock has no action, and its
  // one widget serves both as the node to show and as the text that counts down.
  const Widget ask = Stack(
      IconButton("icons/heart", "Team_Button_AskLife", Hue::Green, &UITeamTabChat::ClickAskLifeBtn)
          .Stretch()
          .As(btnAskLifeOn),
      IconButton("icons/clock", {}, Hue::Grey, {})
          .Named("CoolDown")
          .FontSize(34)
          .Stretch()
          .As(btnAskLifeOff)
          .As(txtAskLifeCoolTime));
  return Row(ask.Grow(), IconButton("glyphs/speech", "Team_Button_Write", Hue::Blue,
                                    &UITeamTabChat::ClickChatBtn)
                             .Grow())
      .As(buttons);
}

Widget UITeamTabChat::BuildKeyboard() {
  const Widget row =
      Row(RoundButton("glyphs/left", Hue::Blue, &UITeamTabChat::StopTyping, 68).Named("Cancel"),
          Field("Team_Chat_Hint", kLongestText).Grow().As(keyboard),
          RoundButton("glyphs/check", Hue::Green, &UITeamTabChat::FinishTyping).Named("Send"));
  // The field exists only once the row above is built, so its submit handler is added here. It
  // does the same as the Send button.
  keyboard->onSubmit.Add(this, &UITeamTabChat::FinishTyping);
  return row.Gap(10).As(keyboardRow).Hidden();
}

Widget UITeamTabChat::BuildTestRow() {
  const auto TryTestChatEmit = [this] { TryChatEmit(inputField->GetText()); };
  return Row(Field(Verbatim("Test"), kLongestText).Grow().As(inputField),
             RoundButton("glyphs/play", Hue::Grey, TryTestChatEmit, 64),
             RoundButton("glyphs/retry", Hue::Grey, &UITeamTabChat::SetChatInit, 64),
             RoundButton("glyphs/skip", Hue::Grey, &UITeamTabChat::ResetCoolTime, 64))
      .Gap(8);
}

void UITeamTabChat::Reset() {
  header->Show(Teams().myTeamInfo.team_info);
  _br_uid = NetworkManager::userInfo()->br_uid;
  const std::string team = Teams().myCid();
  // Texts without an echo survive a reset within the same team, so that the next history can
  // settle them. In another team they would return to the field and could be sent to the wrong
  // people.
  if (_team_id != team) unheardTexts.clear();
  _team_id = team;
  isUnconfirmed = false;
  // The log is emptied until ResInitalChat brings the history. tryAskLife is left alone, so a
  // request whose echo was missed can still be confirmed from there.
  log->ShowHistory({});
  awayNote->SetActive(false);
  CloseKeyboard();
  FollowCoolDown();
}

// ---- The room ----

void UITeamTabChat::SetChatInit() {
  // Ends an earlier wait or join, so that two of them never run side by side.
  StopAllRoutines();
  StartRoutine(SetChat());
}

Routine UITeamTabChat::SetChat() {
  LogInfo("Enter SetChat");
  // 30 polls of 0.1 seconds give the connection about 3 seconds.
  for (int polls = 0; polls < kConnectionPolls && !Chat().IsConnected(); ++polls) {
    co_await WaitRealTime(kConnectionPoll);
  }
  // Set after the wait, because a connection made during it is joined just below, and the handler
  // would join a second time. It stays set for later connections, so a chat that comes up after
  // the failure notice, or comes back, joins its room too.
  Chat().onConnected = {this, [this] { StartRoutine(JoinRoom()); }};
  if (Chat().IsConnected()) {
    co_await JoinRoom();
  } else {
    awayNote->SetActive(true);
    FacebookManager::SendAppEventTeamChatLoadError();
    SayChatIsDown();
  }
}

Routine UITeamTabChat::JoinRoom() {
  awayNote->SetActive(false);
  // All three callbacks are in place before "join" goes out, so no answer can come too early for
  // them.
  Chat().onJoinCompleted = {this, [this] {
                              // Noted before the request leaves: a text sent earlier than this
                              // should be in the history, and ResInitalChat counts on that.
                              historyAskedAt = RealTimeWithSleep();
                              Emit("chats", Json::object());
                            }};
  Chat().onChatsCompleted = {this, &UITeamTabChat::ResInitalChat};
  Chat().onChatCompleted = {this, &UITeamTabChat::ResNewChat};
  // The wait lasts until the history arrives or StopListening ends it.
  joining = ServerWait::BehindDialogs();
  co_await WaitRealTime(kConnectionPoll);
  Emit("join", Json::object());
}

void UITeamTabChat::StopListening() {
  // Routines stop first, since a waiting SetChat or JoinRoom would set the callbacks again. The
  // socket itself stays open.
  StopAllRoutines();
  Chat().onConnected = Chat().onJoinCompleted = {};
  Chat().onChatsCompleted = {};
  Chat().onChatCompleted = {};
  TimeManager::RemoveTickListener(LIFE_REQUEST_REMAIN_TIME, this);
  joining.End();
}

bool UITeamTabChat::Emit(const char* event, const Json& more) {
  Json record = {{"team_id", _team_id}, {"br_uid", _br_uid}};
  // Fields in `more` replace the two above if they share a name.
  record.update(more);
  // False means that nothing was sent. IsConnected is asked first because it is also false when
  // there is no socket, and GetSocket would then be null.
  return Chat().IsConnected() && Chat().GetSocket()->Emit(event, DumpJson(record));
}

void UITeamTabChat::ResInitalChat(const std::string& payload) {
  // Ends the wait before anything is parsed, so an unreadable history does not leave the page
  // waiting. It then shows as an empty log, and no text is judged lost.
  joining.End();
  std::vector<TeamChatMessage> history;
  if (const auto records = ParseJson(payload); records && records->is_array()) {
    for (const Json& record : *records) {
      if (auto message = TeamChatMessage::Read(record, false))
        history.push_back(std::move(*message));
    }
    // Texts found in the history are struck off first. Of the rest, one sent before the history
    // was asked for is lost; one sent later may still be on its way.
    for (const TeamChatMessage& message : history) HearMyText(message);
    for (SentText& sent : unheardTexts) sent.isLost = sent.sentAt < historyAskedAt;
  }
  // Has to come before ShowHistory, which takes the messages over.
  for (const TeamChatMessage& message : history) ConfirmIfMyRequest(message);
  log->ShowHistory(std::move(history));
  PutBackLostText();
}

void UITeamTabChat::ResNewChat(const Json& record) {
  const auto message = TeamChatMessage::Read(record, true);
  if (!message) return;
  log->AddChatItem(*message);
  ConfirmIfMyRequest(*message);
  HearMyText(*message);
}

// ---- Writing ----

void UITeamTabChat::ClickChatBtn() {
  OpenKeyboard({});
  keyboard->Focus();
}

void UITeamTabChat::OpenKeyboard(const std::string& text) {
  buttons->SetActive(false);
  keyboardRow->SetActive(true);
  keyboard->SetText(text);
}

bool UITeamTabChat::CloseKeyboard() {
  // Read before the row is hidden, or the answer would be false each time.
  const bool wasWriting = keyboardRow->IsActive();
  keyboard->SetText("");
  keyboardRow->SetActive(false);
  buttons->SetActive(true);
  return wasWriting;
}

// A text that cannot be sent is kept for another try.
void UITeamTabChat::FinishTyping() {
  // An empty field closes without sending anything.
  if (keyboard->GetText().empty() || TryChatEmit(keyboard->GetText())) {
    StopTyping();
  } else {
    SayChatIsDown();
    keyboard->Focus();
  }
}

void UITeamTabChat::StopTyping() {
  CloseKeyboard();
  PutBackLostText();
}

bool UITeamTabChat::TryChatEmit(const std::string& text) {
  // The name travels inside the message, in the form that ReadNameAndText takes apart again.
  const std::string message =
      fmt::format("{}{}{}", MyName(), TeamStaticVariables::TEAM_CHAT_MESSAGE_SEPARATOR, text);
  if (!Emit("chat", {{"message_type", TextOf(TEAM_CHAT_MSG_TYPE::NORMAL)}, {"message", message}})) {
    return false;
  }
  LogInfo("TryChatEmit");
  FacebookManager::SendAppEventTeamChatTalk();
  // Kept only once the text has gone out; after a failure FinishTyping leaves it in the field
  // instead.
  unheardTexts.push_back({text, RealTimeWithSleep()});
  return true;
}

void UITeamTabChat::HearMyText(const TeamChatMessage& message) {
  if (message.type != TEAM_CHAT_MSG_TYPE::NORMAL || message.br_uid != _br_uid) return;
  // The player may have said the same before.
  const double writtenAt = RealTimeWithSleep() - message.past_time.value_or(0);
  const auto heard = std::ranges::find_if(unheardTexts, [&](const SentText& sent) {
    return sent.text == message.text && sent.sentAt < writtenAt + kAgeRounding;
  });
  // One message strikes off one text, the oldest that matches.
  if (heard != unheardTexts.end()) unheardTexts.erase(heard);
}

// One at a time, and not while the player is writing another.
void UITeamTabChat::PutBackLostText() {
  const auto lost = std::ranges::find(unheardTexts, true, &SentText::isLost);
  if (lost == unheardTexts.end() || keyboardRow->IsActiveSelf()) return;
  // The text is copied into the field before erase makes `lost` invalid. Further lost texts wait
  // until StopTyping calls this again.
  OpenKeyboard(lost->text);
  unheardTexts.erase(lost);
}

// ---- Asking for a life ----

void UITeamTabChat::ClickAskLifeBtn() {
  // The team has the request already, and only the cool-down is missing.
  if (isUnconfirmed) return ConfirmRequest();
  // Further presses are ignored until the inbox has been fetched.
  if (std::exchange(bPressed, true)) return;
  const auto fetched = [this] {
    bPressed = false;
    const auto isLife = [](const MessageInfo_Json& letter) {
      return letter.message_type == LifeMessage::kType && letter.message_form == LifeMessage::kGift;
    };
    // Nine waiting lives still allow a request, ten do not.
    if (std::ranges::count_if(NetworkManager::messageList(), isLife) < kMostWaitingLives) {
      ReqAskLife();
    } else {
      ShowTeamToast("Popup_Description_Club_Main_Joined_Chat_CantRequestLife");
    }
  };
  const ServerWait wait = ServerWait::Full();
  NetworkManager::Instance()->GetMessageList(wait.Then(Action(this, fetched)));
}

void UITeamTabChat::ReqAskLife() {
  if (!Emit("chat", {{"message_type", TextOf(TEAM_CHAT_MSG_TYPE::HELP)},
                     {"message", MyName()},
                     {"helpers", Json::object()}})) {
    return SayChatIsDown();
  }
  // Set only when the request went out. ConfirmIfMyRequest waits for the echo, so the cool-down
  // does not start for a request that never reached the team.
  tryAskLife = true;
  FacebookManager::SendAppEventTeamAskLife();
}

// The game server hears of a request once the chat has passed it back.
void UITeamTabChat::ConfirmIfMyRequest(const TeamChatMessage& message) {
  if (message.type != TEAM_CHAT_MSG_TYPE::HELP || message.br_uid != _br_uid) return;
  // The flag is cleared at once, so one request is confirmed by one message, even if several in
  // the history are the player's.
  if (std::exchange(tryAskLife, false)) ConfirmRequest();
}

void UITeamTabChat::ConfirmRequest() {
  // When no answer comes at all, neither callback runs and this stays set. The next press of the
  // button then repeats only this step and does not post to the team again.
  isUnconfirmed = true;
  const Action answered(this, [this] {
    isUnconfirmed = false;
    FollowCoolDown();
  });
  NetworkManager::Instance()->RequestTeamChatAskLife({this, answered},
                                                     TeamAlert::OnRefusal(answered));
}

void UITeamTabChat::FollowCoolDown() {
  // Reset and each confirmation come through here, so the old listener goes first to avoid a
  // second one.
  TimeManager::RemoveTickListener(LIFE_REQUEST_REMAIN_TIME, this);
  TimeManager::AddTickListener(LIFE_REQUEST_REMAIN_TIME,
                               {this, &UITeamTabChat::UpdateAskLifeTimer});
  const Ref<TimeCounter> countdown = TimeManager::getTimeCounter(LIFE_REQUEST_REMAIN_TIME);
  // Sets the buttons right now instead of at the next tick. Without a counter the time left is 0,
  // and the player may ask.
  UpdateAskLifeTimer(countdown ? countdown->getRemainTime() : 0);
}

void UITeamTabChat::UpdateAskLifeTimer(int seconds) {
  btnAskLifeOn->SetActive(seconds < 1);
  btnAskLifeOff->SetActive(seconds >= 1);
  txtAskLifeCoolTime->text = TimeManager::parseHourMinSec(std::max(0, seconds));
  // Asks at 30, 20, 10 and 0 seconds left, for example, and not in between.
  if (seconds % kSecondsBetweenHelpChecks == 0) AskWhoHasHelped();
}

// The chat passes on each message only once, so it is the history that tells who has helped since.
void UITeamTabChat::AskWhoHasHelped() {
  const auto* request = log->MyRequest();
  // A callback that is still set means that a history is on its way. Replacing it would take the
  // answer from ResInitalChat and leave the log unfilled.
  if (!request || !request->AwaitsHelp() || Chat().onChatsCompleted) return;
  Chat().onChatsCompleted = {this, &UITeamTabChat::ShowHelpers};
  Emit("chats", Json::object());
}

void UITeamTabChat::ShowHelpers(const std::string& payload) {
  // The row is looked up again, because the log may have changed while the answer was under way.
  auto* request = log->MyRequest();
  const auto records = ParseJson(payload);
  if (!request || !records || !records->is_array()) return;
  for (const Json& record : *records) {
    // Each record is offered to the row, which takes only its own.
    if (const auto message = TeamChatMessage::Read(record, false)) request->ShowHelpers(*message);
  }
}

void UITeamTabChat::ResetCoolTime() {
  // Counter and stored value change together, as they do in StartCoolDown.
  TimeManager::RefreshTime(LIFE_REQUEST_REMAIN_TIME, 1);
  Teams().myTeamInfo.life_request_remain_time = 1;
}
