// The scrolling rows of the team chat. They stack upwards from the newest, and older ones are made
// only as the view nears them, one a frame, so a long history costs no more than a short one. New
// ones come one a frame too, and only the latest few hundred are kept, so a flood is no trouble.
#pragma once

#include <deque>
#include <vector>

#include "engine/component.h"
#include "features/teams/chat/team_chat_message.h"
#include "ui/theme.h"

class ScrollView;
class UITeamChatItemBase;
class UITeamChatMyHeartMsgItem;

class ChatLog final : public Component {
 public:
  static Widget Make();

  // Replaces all rows. Oldest first.
  void ShowHistory(std::vector<TeamChatMessage> history);
  // Its row appears in the next frames.
  void AddChatItem(TeamChatMessage message);
  // The player's latest request for lives; null while it has no row.
  UITeamChatMyHeartMsgItem* MyRequest() const;

 private:
  void OnFrame() override;
  void ShowNext();
  void DropOldest();
  void CloseMyHeartTooltip();
  UITeamChatItemBase& MakeRow(TeamChatMessage message);
  void PlaceRows();

  Ref<ScrollView> view;
  std::deque<Ref<UITeamChatItemBase>> listChatItems;  // Newest first.
  // Those without a row yet, oldest first.
  std::deque<TeamChatMessage> older, newer;
};
