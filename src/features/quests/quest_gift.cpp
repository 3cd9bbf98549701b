/*
 * Plays the unwrapping of a gift on a layer that is built once, hidden, and used again for each
 * gift. Show picks the picture and name, puts the parts back to their starting state and starts
 * Unwrap, a routine that drops in the box, rattles it, throws off the lid and at last reveals the
 * claim button. The claim handler belongs to whoever called Make. Collect has to come after Show,
 * because it sends off the picture that Show has set.
 */
#include "features/quests/quest_gift.h"

#include "core/game_variables.h"
#include "core/local_data_manager.h"
#include "core/records/user_records.h"
#include "engine/scene.h"
#include "engine/tween.h"
#include "features/store/goods_earn_manager.h"
#include "puzzle/dialogs/trophy_show.h"
#include "ui/audio_manager.h"
#include "ui/image_manager.h"
#include "ui/item_texts.h"
#include "ui/popup_layer.h"
#include "ui/sound_common.h"

namespace {

constexpr Vec2 kBoxPlace{0, -150};
constexpr Vec2 kLidPlace{0, 0};
constexpr Vec2 kPrizePlace{0, 170};
constexpr float kBoxSize = 330;
constexpr float AUDIO_DELAY_OPEN_QUEST_PRESENT = 0.72f;
// Counted from the start of Unwrap, so the claim button appears 2 + 2.183 = 4.183 seconds in.
constexpr float kUntilPrize = 2;
constexpr float kPrizeOnShow = 2.183f;

}  // namespace

Widget QuestGift::Make(const Handler<>& onClaim) {
  const Widget layer = Stack().Named("QuestGift").FillParent().Having<QuestGift>();
  // The component must exist before the children are built, since each As call below fills one of
  // its references.
  QuestGift& gift = *layer.GetNode().Get<QuestGift>();
  PopupLayer::AddShade(layer.GetNode()).SetActive(true);
  const Widget prize = Shining(Icon({}, 230).Named("Item").As(gift.Complete3QuestRewardImage), 520)
                           .With(Outlined({}, 46)
                                     .Named("Name")
                                     .MaxWidth(640)
                                     .At(Anchor::kCenter, {0, -150})
                                     .As(gift.Complete3QuestRewardText));
  return layer
      .With(Headline("Quest_Gift_Title", Hue::Orange).MaxWidth(680).At(Anchor::kCenter, {0, 440}),
            prize.At(Anchor::kCenter, kPrizePlace).As(gift.prize),
            Stack(Icon("quests/gift_box", kBoxSize),
                  Icon("quests/gift_lid", kBoxSize).At(Anchor::kCenter, kLidPlace).As(gift.lid))
                .At(Anchor::kCenter, kBoxPlace)
                .As(gift.box),
            TrophyShow::Confetti().At(Anchor::kCenter, kBoxPlace).As(gift.confetti),
            Button("Common_Button_CLAIM", Hue::Green, onClaim)
                .Named("Claim")
                .At(Anchor::kCenter, {0, -420})
                .As(gift.ExtraCaimButtonObj))
      .Hidden();
}

void QuestGift::Show(int itemID, Action onOpened) {
  const auto& images = ImageManager::questRewardImage;
  // The table is indexed by item id. An id below kPunchGun or past the table's end is shown as the
  // reward box, though its name is still looked up by the id. The signed size keeps the comparison
  // with an int signed.
  const bool isItem = itemID >= ItemId::kPunchGun && itemID < std::ssize(images);
  Complete3QuestRewardImage->name = isItem ? images[itemID] : ImageManager::rewardBox;
  Complete3QuestRewardText->text = ItemName(itemID);
  for (const Ref<Node>& part : {prize, confetti, ExtraCaimButtonObj}) part->SetActive(false);
  // The last unwrapping left the lid at {330, 330}, turned by -70 and transparent, so all three
  // are undone before the next.
  lid->position = kLidPlace;
  lid->rotation = 0;
  lid->alpha = 1;
  node->SetActive(true);
  StartRoutine(Unwrap(std::move(onOpened)));
}

// The action is taken by value so that the coroutine's own frame holds it through the waits; a
// reference could outlive what it refers to.
Routine QuestGift::Unwrap(Action onOpened) {
  AudioManager::PlayEffect(SoundCommon::GET_QUEST_PRESENT);
  box->SetScale(0);
  TweenScale(*box, 1, 0.5f).SetEase(Ease::OutBack);
  co_await Wait(AUDIO_DELAY_OPEN_QUEST_PRESENT);
  AudioManager::PlayEffect(SoundCommon::OPEN__QUEST_PRESENT);
  // What is left of the two seconds after the opening delay: 2 - 0.72 = 1.28.
  const float rattle = kUntilPrize - AUDIO_DELAY_OPEN_QUEST_PRESENT;
  TweenShake(*box, {14, 4}, rattle);
  // Stops 0.1 seconds early, after 1.18, so that the shake is over before the lid flies off.
  TweenShake(*lid, {4, 16}, rattle - 0.1f);
  co_await Wait(rattle);

  TweenAnchorPos(*lid, {330, 330}, 0.6f);
  TweenRotation(*lid, -70, 0.6f);
  TweenFade(*lid, 0, 0.3f).SetDelay(0.3f);
  confetti->SetActive(true);
  prize->SetActive(true);
  prize->SetScale(0);
  // Starting at the box with no size, the prize seems to rise out of it, from -150 up to 170.
  prize->position = kBoxPlace;
  TweenScale(*prize, 1, 0.6f).SetEase(Ease::OutBack);
  TweenAnchorPos(*prize, kPrizePlace, 0.6f).SetEase(Ease::OutBack);
  co_await Wait(kPrizeOnShow);
  ExtraCaimButtonObj->SetActive(true);
  onOpened();
}

void QuestGift::Collect(const Node& to) {
  const GameVariables& var = LocalDataManager::var;
  // The effect is given the scene's interface and not this layer, which is hidden right after.
  // Count, scale and time come from the shared settings.
  GoodsEarnManager::Instance()->ShowEarnEffect(
      CurrentScene().interface, Complete3QuestRewardImage->name, var.QuestReward.count,
      var.QuestRewardScale, prize->WorldPosition(), to.WorldPosition(), var.QuestReward.time, 0.15f,
      1);
  node->SetActive(false);
}
