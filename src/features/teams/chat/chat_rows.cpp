/*
 * Makes the rows of the team chat, one class for each kind of message. UITeamChatItemBase::Make
 * picks the class from the message's type and sender, hands it the message, calls its Build and
 * measures the result, so that ChatLog can stack the rows. The two kinds of life request share
 * LifeRequestRow, which draws the sender, the button and the bar of helpers. A member's request
 * also sends the player's help to the server and updates itself when that succeeds.
 */
#include "features/teams/chat/chat_rows.h"

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "features/teams/team_alert.h"
#include "features/teams/ui_team_alert_message_controller.h"
#include "net/network_manager.h"
#include "ui/popup.h"
#include "ui/widgets/progress_bar.h"

namespace {

using Type = TEAM_CHAT_MSG_TYPE;
using TeamStaticVariables::kMostHelpers;

constexpr float kRowGap = 10;
constexpr int kMostLines = 40;

const std::string& MyId() { return NetworkManager::userInfo()->br_uid; }

UITeamChatItemBase& AddRowFor(const TeamChatMessage& message, Node& node) {
  // The same message gives a different row to its sender than to the other members.
  const bool isMine = message.br_uid == MyId();
  switch (message.type) {
    case Type::CREATE:
    case Type::JOIN:
      return node.Add<UITeamChatBlueMsgItem>();
    case Type::LEAVE:
    case Type::BAN:
      return node.Add<UITeamChatRedMsgItem>();
    case Type::NORMAL:
      if (isMine) return node.Add<UITeamChatMyMsgItem>();
      return node.Add<UITeamChatMemberMsgItem>();
    // Any type without a case above is treated as a request for lives.
    default:
      if (isMine) return node.Add<UITeamChatMyHeartMsgItem>();
      return node.Add<UITeamChatMemberHeartMsgItem>();
  }
}

Widget Note(const char* key, const TeamChatMessage& message, Hue hue) {
  // Without a user id there is no one to name, so the note stays blank.
  const std::string text = message.br_uid.empty() ? "" : Tr(key, message.br_uid);
  return Caption(Verbatim(text)).Named("Note").Tint(DarkOf(hue)).Lines(2).Stretch();
}

// The player's own stand on the right.
Widget Speech(const TeamChatMessage& message, bool isMine) {
  const Widget from =
      Row(Label(Verbatim(message.name)).FontSize(23).Tint(DarkOf(isMine ? Hue::Green : Hue::Blue)),
          Caption(Verbatim(message.RelativeTime())).FontSize(20).Lines(1));
  const Widget words =
      Paragraph(Verbatim(message.text)).FontSize(27).Lines(kMostLines).Align(Anchor::kTopLeft);
  // A word that is too long for a line is cut, not shrunk.
  words.Named("Words").GetNode().Get<Text>()->style.minScale = 1;
  const Widget column = Column(from.Left().Gap(12), words).Gap(0);
  const Widget card = isMine ? Card(Hue::Green, column) : Card(column);
  return Stack(card.Pad(22, 12, 22, 20).Stretch(false).MaxWidth(490))
      .Align(isMine ? Anchor::kRight : Anchor::kLeft)
      .Stretch();
}

}  // namespace

UITeamChatItemBase& UITeamChatItemBase::Make(Node& parent, TeamChatMessage message, float width) {
  Node& node = parent.AddChild("Chat" + message.chat_id);
  node.anchor = Anchor::kBottom;
  // The class is chosen while the message is still whole; the next line moves it into the row.
  UITeamChatItemBase& row = AddRowFor(message, node);
  row.message = std::move(message);
  // Build reads the row's message, so it must be set by now. The width is fixed here, since the
  // height of wrapped text depends on it.
  row.itemRoot = Stack(row.Build()).Width(width).Inside(Anchor::kBottom).AddTo(node);
  // The gap is part of the height, so ChatLog can stack rows by adding heights alone.
  row.height = row.itemRoot->Size().y + kRowGap;
  return row;
}

Widget UITeamChatBlueMsgItem::Build() {
  return Note("Popup_Description_Team_Chat_Join", message, Hue::Blue);
}

Widget UITeamChatRedMsgItem::Build() {
  return Note(message.type == Type::LEAVE ? "Popup_Description_Team_Chat_Leave"
                                          : "Popup_Description_Team_Chat_Kickedoff",
              message, Hue::Red);
}

Widget UITeamChatMyMsgItem::Build() { return Speech(message, true); }
Widget UITeamChatMemberMsgItem::Build() { return Speech(message, false); }

Widget LifeRequestRow::Request(Widget button) {
  const Widget state = Column(Label(Verbatim(message.name)).FontSize(27).Left(),
                              Caption("Team_Chat_Asks").Lines(1).Left(),
                              Bar(Hue::Red, 36).Named("Helpers").As(fillArea).As(txtCount));
  // Must follow the bar above, which fills in fillArea and txtCount.
  ShowHelpCount(static_cast<int>(message.helpers.size()));
  return Card(Hue::Pink, Row(Icon("icons/heart", 84), state.Gap(2).Grow(), button).Gap(14));
}

void LifeRequestRow::ShowHelpCount(int count) {
  help_count = count;
  txtCount->text = fmt::format("{}/{}", help_count, kMostHelpers);
  // The bar stops at full, while the text beside it shows the count as it is.
  fillArea->Set(std::min(help_count, kMostHelpers), kMostHelpers);
}

Widget UITeamChatMyHeartMsgItem::Build() {
  using Self = UITeamChatMyHeartMsgItem;
  // The player cannot help with a request of their own, so its buttons explain it and lead to the
  // inbox.
  const Widget buttons =
      Row(RoundButton("glyphs/help", Hue::Orange, &Self::ClickTooltipBtn, 64).Named("Explain"),
          RoundButton("glyphs/mail", Hue::Blue, &Self::ClickGoPostBtn, 80).Named("ToInbox"));
  const Widget explanation =
      Card(Hue::Yellow, Paragraph("Team_Chat_Tooltip").FontSize(26).Lines(3));
  return Request(buttons.Gap(10).Stretch(false))
      .Named("MyRequest")
      .With(explanation.Named("Tooltip")
                .FillParent()
                .OnTap(&Self::CloseTooltip)
                .As(tooltip)
                .Hidden());
}

// Goes by the count last shown, so it follows ShowHelpers and not the message that the row was
// made from.
bool UITeamChatMyHeartMsgItem::AwaitsHelp() const { return help_count < kMostHelpers; }

void UITeamChatMyHeartMsgItem::ShowHelpers(const TeamChatMessage& request) {
  // An update for another request is ignored, because chat_id tells requests apart.
  if (request.chat_id == message.chat_id) ShowHelpCount(static_cast<int>(request.helpers.size()));
}

void UITeamChatMyHeartMsgItem::ClickGoPostBtn() {
  // The row does not open the inbox itself; it asks the popup around it to make way.
  node->GetInParents<Popup>()->StepAsideFor(POPUP_DEFINE::POPUP_MESSAGE);
}

Widget UITeamChatMemberHeartMsgItem::Build() {
  using Self = UITeamChatMemberHeartMsgItem;
  const Widget buttons =
      Stack(SmallButton("Team_Button_Help", Hue::Green, &Self::ClickHelpBtn).As(btnHelpOn),
            SmallButton("Team_Button_Help", Hue::Grey, &Self::ClickHelpOffBtn)
                .Named("Helped")
                .As(btnHelpOff));
  // Help is offered while there is room for another helper and the player is not yet among them.
  OfferHelp(std::ssize(message.helpers) < kMostHelpers &&
            std::ranges::count(message.helpers, MyId()) == 0);
  return Request(buttons.Width(160)).Named("Request");
}

// Exactly one of the two buttons shows. The grey one still takes taps, to say why no help is
// possible.
void UITeamChatMemberHeartMsgItem::OfferHelp(bool canHelp) {
  btnHelpOn->SetActive(canHelp);
  btnHelpOff->SetActive(!canHelp);
}

void UITeamChatMemberHeartMsgItem::ClickHelpBtn() {
  // A second tap while the request is under way is dropped, so that one tap sends one request.
  if (std::exchange(bPressed, true)) return;
  const Action release(this, [this] { bPressed = false; });
  const auto helped = [this] {
    // Counts the player's own help at once, without waiting for the server to send the request
    // again.
    ShowHelpCount(help_count + 1);
    // The button goes away after a success, so this path need not reset bPressed. A refusal runs
    // release, which lets the player try again.
    OfferHelp(false);
    FacebookManager::SendAppEventTeamHelpLife(help_count);
  };
  NetworkManager::Instance()->RequestTeamChatHelpLife(message.chat_id, {this, helped},
                                                      TeamAlert::OnRefusal(release), release);
}

void UITeamChatMemberHeartMsgItem::ClickHelpOffBtn() {
  ShowTeamToast("Popup_Description_Team_Already_Helped");
}
