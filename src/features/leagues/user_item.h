// One row of the league's table: a member's rank and medals, whether that rank goes up or down at
// the end of the season, and what it wins.
#pragma once

#include <string>

#include "engine/component.h"

class RankMark;
class Sprite;
class Text;
class UIImageTextPair;
class UIPortrait;
struct UserInfo;

class UserItem final : public Component {
 public:
  static constexpr float kHeight = 88;

  // The name of the Beginner league's rival with the id -n; empty when there is none.
  static std::string DummyFriendsNaming(int n);
  // Only then does the player's own row bear their social name.
  static bool IsPlayerSignedIn();

  void SetItem(const UserInfo& member);

 private:
  void OnCreate() override;
  void ShowPicture(const UserInfo& member, bool isOwn);
  void ShowArrowAdvancedOrDemoted(int rank);
  void ShowRewardNumPerRank(int rank);
  void InitRankBoard(const UserInfo& member, bool isOwn);

  Ref<Sprite> frame;
  Ref<RankMark> rankMark;
  Ref<UIPortrait> ImageProfile;
  Ref<Text> nameText, honorPointText;
  Ref<Node> Advanced, Demoted, ItemBuff;
  Ref<UIImageTextPair> reward1Obj, reward2Obj;
};
