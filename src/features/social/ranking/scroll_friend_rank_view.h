// The strip under a level's dialog that ranks the player's friends by their score on that level.
// Its button invites more of them, or leads a guest to signing in.
#pragma once

#include <vector>

#include "core/records/league_records.h"
#include "engine/component.h"

class Popup;
class PushButton;
class ScrollView;
class Sprite;
class Text;
class Widget;

class ScrollFriendRankView final : public Component {
 public:
  // Along the bottom of the screen. The dialog's panel moves up by `lift` to make room.
  static ScrollFriendRankView& AddTo(Popup& dialog, float lift);

  void SetLevel(int level);
  // An answer that is still on its way builds nothing.
  void OnClose();
  void OnPressLevelInfoButton();

 private:
  Widget Tray();
  void OnEnable() override;
  void RemoveItemList();
  void onGetFriendListComplete(const std::vector<GameRank_Json>& listItem);
  void AddRow(int rank, const GameRank_Json& entry);

  Ref<Node> tray;
  Ref<Text> caption;
  Ref<ScrollView> scroll;
  Ref<Node> rows;
  Ref<Node> IconLoading;
  Ref<PushButton> FBButton;
  Ref<Text> fbString;
  Ref<Sprite> buttonIcon;
};

// A button for a level's dialog that leads to the invitations, or signs a guest in at once. No
// dialog carries it at present.
class ListFBButton final : public Component {
 public:
  static Widget Make();

  void OnPressLevelInfoButton();
};
