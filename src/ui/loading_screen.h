// What the player looks at between two scenes: a picture that teaches something and, when the wait
// is long, its caption and a tip each from Nibs and Wendel. The loading dialogs of the lobby and of
// the play scene both show one.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/component.h"

class Sprite;
class Text;
struct LoadingPicture;

class LoadingScreen final : public Component {
 public:
  // Fills the parent, and the screen if the parent does.
  static LoadingScreen& AddTo(Node& parent);

  // For the level in Globals(). A hard level has pictures of its own, and counts as failed from
  // here on until it is cleared.
  void ShowPictureFor(bool isTreasure, bool isChampLeague = false);
  void ShowMapSwitch();
  // For the developer's panel; counted from 0. The tips take turns too.
  void ShowPreview(int index);

  // The ids of the pictures that the server's tips name for a level, counted from 1. An id is
  // listed as often as it is named.
  static std::vector<int> TipsFor(int level);
  // The numbers of a comma-separated list; nothing if a piece is no number.
  static std::optional<std::vector<int>> ChecktartGetLevel(std::string_view tmpS);

 private:
  void OnCreate() override;
  void ShowLevelPicture();
  void Show(const LoadingPicture& picture, bool fadesIn = true);
  void ShowRandomTips();
  void ShowTips(int number);

  Ref<Sprite> background;
  Ref<Node> easel;
  Ref<Node> chatter;
  Ref<Text> NibsText;
  Ref<Text> WendelText;
};
