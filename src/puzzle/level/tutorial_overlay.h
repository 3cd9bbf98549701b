// What a tutorial step puts on the screen: the dimmer, the speaker with their words, an arrow and
// the hand that shows a swap or a tap. TutorialManager decides which of them appear.
#pragma once

#include <string_view>

#include "core/board/data_pos.h"
#include "engine/component.h"
#include "engine/scene.h"
#include "engine/timer.h"

class Sprite;
class Text;

class TutorialOverlay final : public Component {
 public:
  // The sorting order of a part of the HUD that stands in front of the dimmer.
  static constexpr int kLiftedOrder = Layer::kInterface + 10;

  void Show();
  // Also puts back what was lifted and takes the arrow and the hand away.
  void Hide();
  bool IsShown() const { return Switch->IsActiveSelf(); }

  // An unknown character or place leaves things as they are.
  void SetSpeaker(int characterIndex);
  void SetPlace(std::string_view textLocation);
  void Say(std::string_view key);
  // A tap anywhere then ends the step; the button that says so follows a little later.
  void OfferNext(bool isOffered);

  // Brings a part of the HUD in front of the dimmer.
  void Lift(Node& widget);

  // There is one arrow at a time.
  void PointUpAt(const Node& widget);
  void PointRightAt(const Node& widget);
  void PointDownAt(const Node& widget);
  void PointAtCell(DataPos cell, int arrowIndex);
  void ShowSwap(DataPos from, DataPos to);
  void ShowTap(DataPos cell);

  Action onNext;
  Action onSkip;

 private:
  void OnCreate() override;
  void BuildPanel();
  Node& TakeArrow(const char* name, Node& parent);
  void ShowFinger(Vec3 from, Vec3 to);
  void FingerMove1();
  void FingerMove2();

  Ref<Node> Switch;
  Ref<Node> Blocker;
  Ref<Node> desWindow;
  Ref<Node> SkipBtn;
  Ref<Node> NextButtonObj;
  Ref<Node> NextButtonImage;
  Ref<Text> characterName;
  Ref<Text> desText;
  Ref<Sprite> characterImage;
  Ref<Node> IconMove;
  Ref<Node> IconFinger;
  Ref<Node> lifted;
  Vec3 fingerMove1;
  Vec3 fingerMove2;
  Subscription nextAppears;
};
