// A player's row in the ranking dialog. Among friends it has a button that sends them a life.
#pragma once

#include <string>

#include "engine/component.h"
#include "features/leagues/ranking/rank_lists.h"

class RankMark;
class Sprite;
class Text;
class UIImageTextPair;
class UIPortrait;

class ItemsAllRanking final : public Component {
 public:
  void SetItem(MainState circle, SubState measure, const RankInfo& entry);

 private:
  void OnCreate() override;
  void ShowLeagueBadge();
  void OnPressSendLifeButton();

  Ref<Sprite> userFrameImage, leagueIcon;
  Ref<RankMark> rankMark;
  Ref<UIPortrait> imageProfile;
  Ref<Text> txtName, txtLevel;
  Ref<UIImageTextPair> trophy, worldChampLeague;
  Ref<Node> buttonSend, CheckObj;
  std::string br_uid;
};
