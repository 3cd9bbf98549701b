/*
 * Shows one message and carries out the press on it. SetItem sorts the message into gift, request
 * or other and dresses the row to match. Both buttons go through TakePress, which lets one press
 * through until SetItem runs again. Accepting a gift credits the life locally and then has the
 * inbox confirm it, while answering a request confirms after the network's dialog.
 */
#include "features/social/inbox/message_item.h"

#include "analytics/facebook_manager.h"
#include "engine/strings.h"
#include "features/social/app_requests.h"
#include "features/social/inbox/credited_gifts.h"
#include "features/social/inbox/inbox_popup.h"
#include "features/social/life_message.h"
#include "features/store/goods_earn_manager.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"
#include "ui/ui_portrait.h"
#include "ui/widgets/push_button.h"

namespace {

constexpr const char* strID_LifeReceive = "Popup_Description_Message_Box_Life_Receive";
constexpr const char* strID_LifeRequest = "Popup_Description_Message_Box_Life_Request";

// One picture serves both badges: turned by 90 degrees for sending and by -90 for receiving.
Widget Arrow(Hue hue, float degrees) {
  return Icon(InHue("icons/arrow", hue), 32).Rotated(degrees).At(Anchor::kRight, {2, -8});
}

}  // namespace

void MessageItem::OnCreate() {
  const Widget badge = Icon("icons/heart", 44)
                           .At(Anchor::kBottomRight, {-22, 10})
                           .As(heart)
                           .With(Arrow(Hue::Orange, 90).As(BasicSendArrow),
                                 Arrow(Hue::Green, -90).As(BasicReceiveArrow));
  Card(Row(Avatar(84).As(ImageProfile).With(badge), Space(4),
           Column(Label().FontSize(28).Left().As(BasicTitle),
                  Caption().Lines(2).Left().As(BasicDescription))
               .Left()
               .Gap(0)
               .Grow(),
           SmallButton({}, Hue::Green, &MessageItem::OnPressMessageButton)
               .Named("Accept")
               .Width(156)
               .As(BasicBtnReceive)
               .As(buttonLabel),
           RoundButton("glyphs/close", Hue::Grey, &MessageItem::OnPressCloseButton, 48)
               .Named("Dismiss"))
           .Gap(10))
      .FillParent()
      .AddTo(*node);
}

// Rows are reused, so whatever depends on the message is set on each call, including what the last
// message had hidden or disabled.
void MessageItem::SetItem(const MessageInfo_Json& msg) {
  message = msg;
  bPressed = false;
  const bool isLife = msg.message_type == LifeMessage::kType;
  const bool isGift = isLife && msg.message_form == LifeMessage::kGift;
  const bool isRequest = isLife && msg.message_form == LifeMessage::kRequest;
  messageType = isGift ? Kind::Gift : isRequest ? Kind::Request : Kind::Other;

  node->name = fmt::format("Message{}", msg.mid);
  BasicTitle->text = msg.fname.empty() ? msg.name : msg.fname;
  BasicDescription->text = isGift ? Tr(strID_LifeReceive) : isRequest ? Tr(strID_LifeRequest) : "";
  buttonLabel->text = Tr(isGift ? "Button_AcceptGift" : "Button_Send");
  // A message of another kind keeps only its close button; the label set above is then out of
  // sight.
  BasicBtnReceive->node->SetActive(isGift || isRequest);
  BasicBtnReceive->SetInteractable(true);
  heart->SetActive(isGift || isRequest);
  BasicReceiveArrow->SetActive(isGift);
  BasicSendArrow->SetActive(isRequest);
  // A picture number that can't be parsed counts as 0.
  ImageProfile->ShowPlayer(msg.fb_uid, ParseInt(msg.user_pic).value_or(0));
}

// The result is dereferenced unchecked, so a row must sit below an InboxPopup.
InboxPopup& MessageItem::Inbox() const { return *node->GetInParents<InboxPopup>(); }

bool MessageItem::TakePress() {
  // The exchange returns the old value: false on the first press, which goes on, and true on the
  // second, which stops here. A press made offline is used up as well, and the row takes another
  // only after SetItem.
  if (std::exchange(bPressed, true)) return false;
  BasicBtnReceive->SetInteractable(false);
  if (!NetworkManager::IsOffLine()) return true;
  Inbox().StepAsideFor(POPUP_DEFINE::POPUP_CONNECTION);
  return false;
}

// Answering takes both a login to send with and an id to send to.
bool MessageItem::CanAnswerSender() const {
  return FacebookManager::Instance()->isFBLogin && !message.fb_uid.empty();
}

void MessageItem::OnPressMessageButton() {
  // The kind is tested first, so that a message of another kind does not use up the press.
  if (messageType == Kind::Other || !TakePress()) return;
  messageType == Kind::Gift ? AcceptGift() : AnswerRequest();
}

void MessageItem::AcceptGift() {
  // A gift that has been credited already skips the life and the thanks, and is only confirmed
  // again.
  if (!CreditedGifts::Contains(message.mid)) {
    LifeManager& lives = *LifeManager::Instance();
    // With full or free lives the gift is neither credited nor confirmed, so the server still
    // holds it for a later visit.
    if (lives.IsLifeFull() || lives.isFreeLife == 1) return Inbox().ShowAlertMessage();
    // The life comes before the record because Add commits the settings, and the commit is to take
    // in both.
    lives.AddLife1();
    CreditedGifts::Add(message.mid);
    GoodsEarnManager::Instance()->FlyToCounter(Goods::Type::HEART, 1, *heart);
    // Confirm below does not wait for this dialog, so turning down the return gift costs nothing.
    if (CanAnswerSender()) AppRequests::kReturnGift.SendTo({message.fb_uid});
  }
  Inbox().Confirm(message.mid);
}

// Cancelling the network's dialog is the way to turn a request down for good.
void MessageItem::AnswerRequest() {
  if (!CanAnswerSender()) return;
  InboxPopup* inbox = &Inbox();
  // The action ignores whether the request was sent, so a cancelled or failed one confirms the
  // message too.
  AppRequests::kAnswerRequest.SendTo({message.fb_uid},
                                     {inbox, [inbox, mid = message.mid] { inbox->Confirm(mid); }});
}

void MessageItem::OnPressCloseButton() {
  // Closing counts as a press, so offline it brings up the connection dialog and the row stays.
  if (TakePress()) Inbox().SlideOut(message.mid);
}
