/*
 * Builds the level-start dialog's contents and changes them on request. The building methods fill
 * the references that the setters and animations use, so Content, Hat and AddTutorialLayer have to
 * run before the calls that touch their parts. The Play button's pulse and the hat work together:
 * an animated hat comes first and its routine starts the pulse at the end, while without one the
 * pulse starts at once. SetChallengeMode has to come before SetOneClearBooster, which reads the
 * mode it stores.
 */
#include "lobby/levelstart/ui_level_info.h"

#include <algorithm>

#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "engine/tween.h"
#include "features/events/one_clear/hats.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/store/item_shop_popup.h"
#include "lobby/levelstart/ui_level_info_ad.h"
#include "lobby/levelstart/ui_level_info_booster.h"
#include "net/network_manager.h"
#include "ui/audio_manager.h"
#include "ui/image_manager.h"
#include "ui/popup_layer.h"
#include "ui/sound_common.h"
#include "ui/speakers.h"
#include "ui/ui_image_text_pair.h"
#include "ui/widgets/box.h"
#include "ui/widgets/pulse.h"

namespace {

constexpr float kSlotGap = 40;
constexpr float kCrowdedSlotGap = 12;
constexpr float kCrowdedSlotScale = 0.9f;

constexpr Vec2 kHatPlace{44, 26};
constexpr float kHatTilt = 20;
constexpr float kHatOnSoundDelay = 0.3f;
constexpr float kHatOnSeconds = 2.5f;
constexpr float kHatOffSoundDelay = 0.8f;
constexpr float kHatOffSeconds = 2;

}  // namespace

Widget UILevelInfo::Content(const Handlers& handlers) {
  const Widget play =
      Stack(Button("Button_Play", Hue::Green, handlers.onPlay)
                .FontSize(54)
                .Size(380, 120)
                .As(defaultButtonFrame),
            IconButton("icons/trophy_crystal", "Button_Play", Hue::Purple, handlers.onPlayChallenge)
                .Named("PlayChallenge")
                .Size(380, 120)
                .As(challengeButtonFrame))
          .Having<Pulse>()
          .As(playPulse);
  const Widget hardLevel =
      Row(Icon("icons/warning", 52),
          Lettering("Popup_Description_Hard_Level", OutlinedStyle(38, DarkOf(Hue::Red))));
  return Column(hardLevel.Gap(10).Named("HardLevel").As(goHardLevelPivot),
                Heading("Popup_Description_Level_Goals"), Goals(), Space(2),
                Heading("Popup_Description_Select_Boosters"), Slots(handlers.onWatchVideo),
                Space(64).As(talkBubbleRoom), Space(6), play)
      .Gap(16);
}

Widget UILevelInfo::Goals() {
  const Widget row = Row().Gap(24).Height(140);
  for (std::size_t i = 0; i < listGoals.size(); ++i) {
    row.With(Reward({}, {}, 118).FontSize(42).Named(fmt::format("Goal{}", i + 1)).As(listGoals[i]));
  }
  return Well(row);
}

Widget UILevelInfo::Slots(const Handler<>& onWatchVideo) {
  // The ad slot has the crowded scale from the start, as it is only seen in a crowded row. The
  // booster slots change theirs in SetActiveAdSlot.
  const Widget row = Row(UILevelInfoAD::Make(onWatchVideo).Scaled(kCrowdedSlotScale).As(uiAD));
  for (std::size_t i = 0; i < slots.size(); ++i) {
    // Slot i belongs to row i of kAll. SlotOf finds a slot by the id of that row.
    row.With(UILevelInfoBooster::Make(StartBooster::kAll[i]).As(slots[i]));
  }
  return row.Pad(0, 10, 0, 0).As(slotRow);
}

Widget UILevelInfo::Hat() {
  return Stack(Icon("events/hat", 160).Named("Hat").At(Anchor::kCenter).As(hat).Hidden())
      .At(Anchor::kTopLeft, kHatPlace);
}

void UILevelInfo::AddTutorialLayer(Node& parent) {
  goTutorial = PopupLayer::AddShade(parent);
  goTutorial->name = "BoosterTutorial";
  const Widget words = Column(Heading().Tint(BodyOf(Hue::Purple)).As(txtCharacterName),
                              Paragraph().Named("Line").As(txtTutorialDesc));
  Row(Portrait(Mascot::Wave, 250).As(imgCharacter), Bubble(words.Gap(4), Anchor::kLeft).Grow())
      .Width(710)
      .At(Anchor::kCenter, {-6, 236})
      .AddTo(*goTutorial);
}

void UILevelInfo::SetGoals(const std::vector<CollectObject>& goals) {
  for (std::size_t i = 0; i < listGoals.size(); ++i) {
    listGoals[i]->node->SetActive(i < goals.size());
    // With two goals, the first two places are filled and the other two are switched off and
    // skipped. Places exist for MAX_GOAL_COUNT goals, and further entries are not shown.
    if (i >= goals.size()) continue;
    const ObjectType& type = goals[i].collectObjectType;
    listGoals[i]->Init(
        ImageManager::GetImageName(type.blockType, type.colorType, type.obstacleType),
        std::to_string(goals[i].collectCount));
  }
}

void UILevelInfo::SetChallengeMode(bool challenge, bool hardLevel) {
  // Asking for the challenge is not enough: a player below challengeLevel gets the ordinary Play
  // button.
  isChallengeMode = challenge && NetworkManager::userInfo()->game_level >= Globals().challengeLevel;
  defaultButtonFrame->SetActive(!isChallengeMode);
  challengeButtonFrame->SetActive(isChallengeMode);
  goHardLevelPivot->SetActive(hardLevel);
  // The spacer takes up room only on a hard level, where the best booster's talk bubble can hang
  // below the slots.
  talkBubbleRoom->SetActive(hardLevel);
}

void UILevelInfo::SetActiveAdSlot(bool active) {
  uiAD->node->SetActive(active);
  slotRow->Get<Box>()->gap = active ? kCrowdedSlotGap : kSlotGap;
  for (const auto& slot : slots) slot->node->SetScale(active ? kCrowdedSlotScale : 1);
}

UILevelInfoBooster* UILevelInfo::SlotOf(int iid) const {
  const auto found = std::ranges::find(slots, iid, [](auto& slot) { return slot->booster.iid; });
  return found == slots.end() ? nullptr : found->Get();
}

int UILevelInfo::PrepareItemShop(int iid) const {
  const Ref<ItemShopPopup> shop = ItemShopPopup::Instance();
  shop->CurrentItem = iid;
  // The slots are made from kAll, which holds these three ids, so each lookup finds a slot. The
  // positions are those of this moment, so the shop has to be prepared again once the row has been
  // laid out differently.
  shop->move3Pos = SlotOf(ItemId::kThreeMoves)->ItemMoveToPosition();
  shop->ufoPos = SlotOf(ItemId::kUfo)->ItemMoveToPosition();
  shop->turtlePos = SlotOf(ItemId::kTurtle)->ItemMoveToPosition();
  return GameUtils::IsLobbyScene() ? POPUP_DEFINE::POPUP_LOBBYITEMSHOP
                                   : POPUP_DEFINE::POPUP_INGAMEITEMSHOP;
}

void UILevelInfo::SetTutorial(std::string_view textKey, int characterIndex) {
  txtTutorialDesc->text = Tr(textKey);
  // For an index without a speaker only the line changes, and the former portrait and name stay.
  if (const std::optional<Speaker> speaker = SpeakerOf(characterIndex)) {
    imgCharacter->name = speaker->portrait;
    txtCharacterName->text = Tr(speaker->nameKey);
  }
}

void UILevelInfo::StopPlayButtonAnim() {
  // Has to stop the hat routines first, since either of them would otherwise switch the pulse on
  // again after its wait.
  StopAllRoutines();
  hat->node->SetActive(false);
  playPulse->SetEnabled(false);
}

void UILevelInfo::PlayPlayButtonAnim() { playPulse->SetEnabled(true); }

bool UILevelInfo::ShowHat(int step) {
  Node& worn = *hat->node;
  // Steps count from 1 and hues from 0, so step 1 wears kHatHues[0]. Step 0, or one past the last
  // hue, hides the hat.
  const bool hasHat = step >= 1 && step <= std::ssize(kHatHues);
  worn.SetActive(hasHat);
  if (hasHat) SetHue(*hat, kHatHues[step - 1]);
  // Brings the hat back to rest, because a fall that has played leaves it low, turned and
  // transparent, and a tween still running would go on moving it.
  KillTweens(worn);
  worn.position = {};
  worn.rotation = kHatTilt;
  worn.alpha = 1;
  return std::exchange(Globals().oneClearInfo->showHatFX, false);
}

void UILevelInfo::SetOneClearBooster() {
  const OneClearBoosterInfo& event = *Globals().oneClearInfo;
  // In challenge mode ShowHat is not called, so showHatFX stays set for a later ordinary opening.
  // Staying at the top adds one: step 3 with isStayMax asks for hat 4.
  if (!isChallengeMode && ShowHat(event.step.Get() + (event.isStayMax ? 1 : 0))) {
    StartRoutine(PutHatOn());
  } else {
    PlayPlayButtonAnim();
  }
}

Routine UILevelInfo::PutHatOn() {
  Node& worn = *hat->node;
  // Starts 420 units off its place and turned to -180 degrees, then turns 200 degrees to its tilt
  // of 20 while it drops.
  worn.position.y = 420;
  worn.rotation = kHatTilt - 200;
  TweenAnchorPosY(worn, 0, 0.9f).SetEase(Ease::OutBounce).InRealTime();
  TweenRotation(worn, kHatTilt, 0.5f).InRealTime();
  co_await WaitRealTime(kHatOnSoundDelay);
  AudioManager::PlayEffect(SoundCommon::ONE_CLEAR_HAT_ON);
  // The total counts from the start of the routine: 2.5 seconds less the 0.3 already waited leaves
  // 2.2.
  co_await WaitRealTime(kHatOnSeconds - kHatOnSoundDelay);
  PlayPlayButtonAnim();
}

void UILevelInfo::DropLostHat() {
  // Taking the step also resets it to 0, so one loss is shown once. Without a loss ShowHat is not
  // reached and showHatFX keeps its value.
  const int lostStep = std::exchange(Globals().oneClearInfo->boosterFailedStep, 0);
  if (lostStep != 0 && ShowHat(lostStep)) {
    StartRoutine(KnockHatOff());
  } else {
    PlayPlayButtonAnim();
  }
}

Routine UILevelInfo::KnockHatOff() {
  // ShowHat has already put the lost hat in place, so the player sees it worn for 0.8 seconds
  // before it falls.
  co_await WaitRealTime(kHatOffSoundDelay);
  AudioManager::PlayEffect(SoundCommon::ONE_CLEAR_HAT_OFF);
  Node& worn = *hat->node;
  TweenAnchorPosY(worn, -700, 0.9f).SetEase(Ease::InBack).InRealTime();
  TweenRotation(worn, 200, 0.9f).SetEase(Ease::InQuad).InRealTime();
  // The fade runs from 0.7 to 0.9 seconds and so ends together with the fall, well within the 1.2
  // seconds waited below.
  TweenFade(worn, 0, 0.2f).SetDelay(0.7f).InRealTime();
  co_await WaitRealTime(kHatOffSeconds - kHatOffSoundDelay);
  PlayPlayButtonAnim();
}
