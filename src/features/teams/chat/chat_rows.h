// The rows of the team chat: notes of the server, texts, and requests for a life.
#pragma once

#include "engine/component.h"
#include "features/teams/chat/team_chat_message.h"
#include "ui/theme.h"

class ProgressBar;

class UITeamChatItemBase : public Component {
 public:
  // The row that suits the message, that wide and as tall as it needs, standing on its node.
  static UITeamChatItemBase& Make(Node& parent, TeamChatMessage message, float width);

  float Height() const { return height; }
  // A row that is out of view keeps its place, and costs nothing.
  void SetActiveteRoot(bool isActive) { itemRoot->SetActive(isActive); }
  virtual void CloseTooltip() {}

 protected:
  virtual Widget Build() = 0;

  TeamChatMessage message;

 private:
  Ref<Node> itemRoot;
  float height = 0;
};

// Somebody has founded the team or joined it.
class UITeamChatBlueMsgItem final : public UITeamChatItemBase {
  Widget Build() override;
};

// Somebody has left, or was removed.
class UITeamChatRedMsgItem final : public UITeamChatItemBase {
  Widget Build() override;
};

class UITeamChatMyMsgItem final : public UITeamChatItemBase {
  Widget Build() override;
};

class UITeamChatMemberMsgItem final : public UITeamChatItemBase {
  Widget Build() override;
};

class LifeRequestRow : public UITeamChatItemBase {
 protected:
  // Who asks and how many have helped, beside that button.
  Widget Request(Widget button);
  void ShowHelpCount(int count);

  int help_count = 0;

 private:
  Ref<ProgressBar> fillArea;
  Ref<Text> txtCount;
};

class UITeamChatMyHeartMsgItem final : public LifeRequestRow {
 public:
  bool AwaitsHelp() const;
  // Does nothing when that is another message.
  void ShowHelpers(const TeamChatMessage& request);
  void CloseTooltip() override { tooltip->SetActive(false); }

 private:
  Widget Build() override;
  void ClickTooltipBtn() { tooltip->SetActive(true); }
  void ClickGoPostBtn();

  Ref<Node> tooltip;
};

class UITeamChatMemberHeartMsgItem final : public LifeRequestRow {
  Widget Build() override;
  void OfferHelp(bool canHelp);
  void ClickHelpBtn();
  void ClickHelpOffBtn();

  Ref<Node> btnHelpOn, btnHelpOff;
  bool bPressed = false;
};
