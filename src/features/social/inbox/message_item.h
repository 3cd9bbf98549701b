// One row of the inbox: a life from a friend, or a friend's request for one. It takes one press.
//
// The row may show another message by the time that an answer comes, so answers go to the inbox,
// with the id of the message that was pressed.
#pragma once

#include "core/records/user_records.h"
#include "engine/component.h"

class InboxPopup;
class PushButton;
class Text;
class UIPortrait;

class MessageItem final : public Component {
 public:
  void SetItem(const MessageInfo_Json& msg);
  int Id() const { return message.mid; }

  void OnPressMessageButton();
  // The server is not told, so the message is back after the next fetch.
  void OnPressCloseButton();

 private:
  enum class Kind { Request, Gift, Other };

  void OnCreate() override;
  InboxPopup& Inbox() const;
  // False if the press is to have no further effect.
  bool TakePress();
  bool CanAnswerSender() const;
  void AcceptGift();
  void AnswerRequest();

  MessageInfo_Json message;
  Kind messageType = Kind::Other;
  bool bPressed = false;

  Ref<Text> BasicTitle;
  Ref<Text> BasicDescription;
  Ref<UIPortrait> ImageProfile;
  Ref<PushButton> BasicBtnReceive;
  Ref<Text> buttonLabel;
  Ref<Node> heart;
  Ref<Node> BasicSendArrow;
  Ref<Node> BasicReceiveArrow;
};
