// The team home of a member: the chat, the members, and the search for another team.
#pragma once

#include "ui/popup_singleton.h"

class UITeamTabChat;
class UITeamTabMember;
class UITeamTabSearch;

class TeamRegisteredPopup final : public PopupSingleton<TeamRegisteredPopup> {
 public:
  TeamRegisteredPopup() : PopupSingleton(POPUP_DEFINE::POPUP_TEAM_REGISTERED) {}

  void Close() override;
  // Cancels a message that is being written, before it closes the home.
  void OnBackKey() override;

 private:
  void Build() override;
  void InitPopup() override;
  void OnOpened() override;
  void OnClosed() override;

  Ref<UITeamTabChat> tabChat;
  Ref<UITeamTabMember> tabMember;
  Ref<UITeamTabSearch> tabSearch;
};
