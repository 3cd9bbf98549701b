// One card of the friends' strip: place, picture, name and best score.
#pragma once

#include <string>
#include <string_view>

#include "engine/component.h"

class Sprite;
class Text;
class UIPortrait;
class Widget;

class ListItemsFriendRank final : public Component {
 public:
  // The id and the name of a guest's own card.
  static constexpr const char* kGuestId = "Dulcie";
  static constexpr const char* kGuestName = "You";

  static Widget Make();
  // One of the rivals with whom a short list is made up.
  static bool IsInvented(std::string_view fb_uid);

  void SetItem(int rank, const std::string& fb_uid, const std::string& name, int score,
               int starPoint, bool isUser);

 private:
  void ShowRank(int rank);
  void ShowLeagueBadge(const std::string& fb_uid, bool isUser);

  Ref<UIPortrait> ImageProfile;
  Ref<Text> TextUserName;
  Ref<Text> TextScore;
  Ref<Sprite> rankDisc;
  Ref<Text> rankText;
  Ref<Sprite> leagueRankStar;
  Ref<Sprite> UserFrameImage;
  Ref<Node> iconCrystal;
};
