/*
 * Puts a tutorial step on the screen from widgets that are built once and afterwards only filled,
 * moved and switched. The words, Skip and the tap catcher hang under Switch, while the dimmer
 * hangs in the world and has to be switched on its own. Arrow and hand come from a pool: a new
 * arrow replaces the old one, but a new hand does not, so Hide has to run between two steps that
 * show the hand. Hide is also what gives a lifted widget its order back. Set the place before the
 * arrow, since PointUpAt may move Skip.
 */
#include "puzzle/level/tutorial_overlay.h"

#include <utility>

#include "engine/input/touchable.h"
#include "engine/tween.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/board_effects.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "ui/popup_layer.h"
#include "ui/speakers.h"
#include "ui/theme.h"

namespace {

// In front of the board, and behind the pieces and cells that a step lifts.
constexpr float kDimmerDepth = -1000;
// From back to front: lifted parts of the HUD, then the speech and Skip, then the arrow and the
// hand. A lifted widget can so never cover the words.
constexpr int kPanelOrder = TutorialOverlay::kLiftedOrder + 1;
constexpr int kPointerOrder = kPanelOrder + 1;
constexpr float kNextAppears = 1.5f;
constexpr float kPopInSeconds = 0.3f;
constexpr float kFingerBelowCell = -0.3f;
// A tap starts a little to the right of the cell and below it, in world units, and moves up onto
// it.
constexpr Vec3 kTapComesFrom{0.12f, -0.2f};
constexpr float kFingerMoves = 1;
constexpr float kFingerFades = 0.3f;
// From a widget's edge to the arrow's middle, in world units.
constexpr float kArrowGap = 0.6f;

// The speech and Skip move together, so that each place of the words has a spot for Skip that they
// leave free.
struct PanelPlace {
  Vec2 panel;
  Vec2 skip;
};
constexpr PanelPlace kUpper{{0, 428}, {232, 612}};
constexpr PanelPlace kLower{{0, -544}, {-229, 412}};
// In world units.
constexpr float kLeftCorner = -2;

// By `arrow_index`, from 1: up, right, down and left, on one side of the swap and then the other.
struct CurvedArrow {
  Vec2 offset;
  float degrees;
  bool isMirrored;
};
// The entry for `arrow_index` 1 is at 0, so the order of the rows is part of the level data's
// meaning. The degrees are those of the unmirrored picture; PointAtCell turns their sign for a
// mirrored one.
constexpr CurvedArrow kCurvedArrows[] = {
    {{0.26f, 0.643f}, 60, true},      {{0.581f, -0.366f}, 180, true},
    {{-0.319f, -0.668f}, -120, true}, {{-0.542f, 0.438f}, 0, true},
    {{-0.323f, 0.657f}, 60, false},   {{-0.569f, -0.31f}, 180, false},
    {{0.252f, -0.63f}, -120, false},  {{0.544f, 0.347f}, 0, false}};
constexpr int kStraightArrow = 13;
constexpr Vec2 kAboveTheCell{-0.02f, 0.958f};

// All pointers share a loop of 0.8 seconds. Moving pictures therefore have their last key at 0.8,
// with the value of the first, or they would jump at each repeat.
void DefinePointer(const char* name, EffectLayer picture) {
  DefineEffect(name, {{.length = 0.8f, .loops = true, .layers = {std::move(picture)}}},
               [](Node& pointer) { pointer.sortingOrder = kPointerOrder; });
}

void DefinePointers() {
  // The turn of the picture makes the arrow point down while its node is not rotated. The node's
  // 90 then points right and 180 points up.
  DefinePointer("Icon_Arrow", {.sprite = "icons/arrow@yellow",
                               .y = {{0, 0}, {0.4f, 0.25f}, {0.8f, 0, Ease::InQuad}},
                               .rotation = -90});
  DefinePointer("Icon_Move1", {.sprite = "play/curved_arrow",
                               .scale = {{0, 0.85f}, {0.4f, 1}, {0.8f, 0.85f, Ease::InQuad}}});
  DefinePointer(
      "Icon_Finger",
      {.sprite = "icons/hand", .size = {1.2f, 1.2f}, .x = 0.25f, .y = -0.25f, .rotation = 12});
}

// The dimmer lies in the world, so the HUD has to step behind that to be dimmed.
void DimHud(bool isDimmed) {
  const GamePlay& scene = *GamePlay::Instance();
  // No earlier order is kept: an empty one simply lifts the override. An order that other code
  // gives these strips would be lost here.
  for (const Ref<Node>& strip : {scene.GameUITop, scene.GameUIBot})
    strip->sortingOrder = isDimmed ? std::optional(Layer::kWorld - 1) : std::nullopt;
}

void PopIn(Node& part) {
  part.SetScale(0.6f);
  TweenScale(part, 1, kPopInSeconds).SetEase(Ease::OutBack);
}

// Pointers at cells are children of this node and take their positions from ObjectUtils. Those at
// widgets are children of the world and take theirs from ScreenToWorld, so parent and position
// have to be changed together.
Node& OverTheBoard() { return *GameManager::Instance()->specialBlockPool; }

// In front of the arrow.
Vec3 FingerOn(DataPos cell) {
  // Hand and arrow have the same sorting order, which leaves it to the smaller z to put the hand
  // in front.
  return ObjectUtils::GetPosFXTutoFinger(cell.x, cell.y, kFingerBelowCell) - Vec3{0, 0, 1};
}

}  // namespace

void TutorialOverlay::OnCreate() {
  DefinePointers();
  Blocker = PopupLayer::AddShade(CurrentScene().world);
  Blocker->fillsParent = false;
  Blocker->size = ScreenToWorld(kLongScreen * 1.5f).XY();
  Blocker->position.z = kDimmerDepth;
  // The dimmer only darkens. If it took touches, it could keep the player from making the move
  // that the step asks for.
  Blocker->Get<Touchable>()->SetEnabled(false);

  node->fillsParent = true;
  Switch = node->AddChild("Switch");
  Switch->SetActive(false);
  Switch->fillsParent = true;

  // The dimmer lets touches through, so this catches those on the bottom bar. As a child of Switch
  // it does so only during a step.
  Node& barGuard = Switch->AddChild("BarGuard");
  barGuard.size = GamePlay::Instance()->GameUIBot->size;
  barGuard.anchor = barGuard.pivot = Anchor::kBottom;
  barGuard.Add<Touchable>();

  NextButtonObj = Switch->AddChild("TutorialNext");
  NextButtonObj->fillsParent = true;
  // The action is looked up at the tap, not here, so the owner may set `onNext` after the overlay
  // has been created.
  NextButtonObj->Add<Touchable>().onClick = {this, [this] { onNext(); }};
  BuildPanel();
}

void TutorialOverlay::BuildPanel() {
  desWindow = Switch->AddChild("Speech");
  Stack(Paragraph().FontSize(29).Lines(3).As(desText).Named("Words"),
        Icon({}, 226).At(Anchor::kLeft, {72, 26}).As(characterImage),
        Tag({}, Hue::Purple).Inside(Anchor::kTopLeft, {178, 26}).As(characterName),
        SmallButton("Button_Next", Hue::Green, {this, [this] { onNext(); }})
            .Inside(Anchor::kBottomRight, {-14, -50})
            .As(NextButtonImage))
      .On("ui/bubble")
      .Pad(180, 24, 24, 26)
      .Size(700, 172)
      .At(Anchor::kCenter, {8, 44})
      .AddTo(*desWindow);

  SkipBtn = Switch->AddChild("TutorialSkip");
  SmallButton("Button_Skip", Hue::Blue, {this, [this] { onSkip(); }}).AddTo(*SkipBtn);
  desWindow->sortingOrder = SkipBtn->sortingOrder = kPanelOrder;
  // SetPlace ignores places that it does not know, so a first step with such a place still needs a
  // position to keep.
  SetPlace("0");
}

void TutorialOverlay::Show() {
  Switch->SetActive(true);
  Blocker->SetActive(true);
  DimHud(true);
  PopIn(*desWindow);
}

void TutorialOverlay::Hide() {
  // This comes at once, so that IsShown already answers false when the delayed check below decides
  // about the dimmer. If Show has run by then, the answer is true and the dimmer stays.
  Switch->SetActive(false);
  DimHud(false);
  // One step may follow another at once, and the dimmer must not blink between them.
  After(this, 0, [this] { Blocker->SetActive(IsShown()); });
  if (lifted) std::exchange(lifted, nullptr)->sortingOrder.reset();
  Pool::Despawn(std::exchange(IconMove, nullptr));
  // The moves of the hand start each other without end, and each reaches through IconFinger, which
  // is emptied next.
  if (IconFinger) KillTweens(IconFinger);
  Pool::Despawn(std::exchange(IconFinger, nullptr));
}

void TutorialOverlay::SetSpeaker(int characterIndex) {
  const std::optional<Speaker> speaker = SpeakerOf(characterIndex);
  if (!speaker) return;
  characterName->text = Tr(speaker->nameKey);
  characterImage->name = speaker->portrait;
}

void TutorialOverlay::SetPlace(std::string_view textLocation) {
  if (textLocation != "0" && textLocation != "1") return;
  const PanelPlace& place = textLocation == "0" ? kUpper : kLower;
  desWindow->position = place.panel;
  // This also undoes the shift that PointUpAt may have given to Skip.
  SkipBtn->position = place.skip;
}

void TutorialOverlay::Say(std::string_view key) { desText->text = Tr(key); }

void TutorialOverlay::OfferNext(bool isOffered) {
  // A button still due from the step before would otherwise pop up too early, or in a step that
  // offers none.
  nextAppears.Cancel();
  // The catcher works from the start, so a quick reader can tap on during the 1.5 seconds before
  // the button appears.
  NextButtonObj->SetActive(isOffered);
  NextButtonImage->SetActive(false);
  if (!isOffered) return;
  nextAppears = After(this, kNextAppears, [this] {
    NextButtonImage->SetActive(true);
    PopIn(*NextButtonImage);
  });
}

Node& TutorialOverlay::TakeArrow(const char* name, Node& parent) {
  Pool::Despawn(IconMove);
  IconMove = BoardInterfacePool().Spawn(name, parent);
  return *IconMove;
}

// Only one widget is remembered. A second one lifted before Hide would leave the first in front
// for good.
void TutorialOverlay::Lift(Node& widget) {
  lifted = widget;
  widget.sortingOrder = kLiftedOrder;
}

void TutorialOverlay::PointRightAt(const Node& widget) {
  Node& arrow = TakeArrow("Icon_Arrow", CurrentScene().world);
  arrow.position = ScreenToWorld(widget.ScreenRect().At(Anchor::kLeft)) - Vec3{kArrowGap, 0};
  arrow.rotation = 90;
}

// An arrow at x -2.5 is left of the corner limit of -2 and sends Skip to x 229, the mirror image
// of its lower place at -229.
void TutorialOverlay::PointUpAt(const Node& widget) {
  Node& arrow = TakeArrow("Icon_Arrow", CurrentScene().world);
  arrow.position = ScreenToWorld(widget.ScreenRect().At(Anchor::kBottom)) - Vec3{0, kArrowGap};
  arrow.rotation = 180;
  // Skip would stand right under the arrow.
  if (arrow.position.x < kLeftCorner) SkipBtn->position.x = -kLower.skip.x;
}

void TutorialOverlay::PointDownAt(const Node& widget) {
  TakeArrow("Icon_Arrow", CurrentScene().world).position =
      ScreenToWorld(widget.ScreenRect().At(Anchor::kTop)) + Vec3{0, kArrowGap};
}

// An index with no picture, such as 0 or 9, draws nothing and leaves an arrow that is already
// there.
void TutorialOverlay::PointAtCell(DataPos cell, int arrowIndex) {
  const auto beside = [cell](Vec2 offset) {
    return ObjectUtils::GetPosFXTuto(cell.x, cell.y, offset.x, offset.y);
  };
  if (arrowIndex == kStraightArrow) {
    TakeArrow("Icon_Arrow", OverTheBoard()).position = beside(kAboveTheCell);
  } else if (arrowIndex >= 1 && arrowIndex <= std::ssize(kCurvedArrows)) {
    const CurvedArrow& look = kCurvedArrows[arrowIndex - 1];
    Node& arrow = TakeArrow("Icon_Move1", OverTheBoard());
    arrow.position = beside(look.offset);
    arrow.scale.x = look.isMirrored ? -1 : 1;
    // Mirroring reverses the turn: index 1 has 60 degrees and a scale of -1, which gives -60,
    // while index 5 stays at 60.
    arrow.rotation = look.degrees * arrow.scale.x;
  }
}

void TutorialOverlay::ShowSwap(DataPos from, DataPos to) {
  ShowFinger(FingerOn(from), FingerOn(to));
}

// An arrow would lie on the piece above, which may be lifted too. A fingertip lies on its own.
void TutorialOverlay::ShowTap(DataPos cell) {
  ShowFinger(FingerOn(cell) + kTapComesFrom, FingerOn(cell));
}

void TutorialOverlay::ShowFinger(Vec3 from, Vec3 to) {
  IconFinger = BoardInterfacePool().Spawn("Icon_Finger", OverTheBoard());
  fingerMove1 = from;
  fingerMove2 = to;
  FingerMove1();
}

// One round takes 1.3 seconds: a second of moving, then 0.3 of fading at the goal. Position and
// alpha are set anew because the last round left the hand there, invisible.
void TutorialOverlay::FingerMove1() {
  IconFinger->position = fingerMove1;
  IconFinger->alpha = 1;
  TweenLocalMove(*IconFinger, fingerMove2, kFingerMoves)
      .SetEase(Ease::InOutQuad)
      .OnComplete(this, &TutorialOverlay::FingerMove2);
}

void TutorialOverlay::FingerMove2() {
  TweenFade(*IconFinger, 0, kFingerFades).OnComplete(this, &TutorialOverlay::FingerMove1);
}
