/*
 * Builds the content of a Mother's Day reward dialog and a lobby button with a tier picture and a
 * countdown. Each Make adds the component to the widget's node and binds its Refs to the parts, so
 * the setters rely on a view that came from Make.
 */
#include "features/events/mothers_day/mothers_day_views.h"

#include "core/game_utils.h"
#include "lobby/feature_button.h"
#include "ui/widgets/push_button.h"

namespace {

constexpr std::array aryTierImage{"pieces/pink", "events/bouquet", "events/gift@pink"};

}  // namespace

Widget UIMothersDayPopup::Make(const Handler<>& onClaim, const Handler<>& onClose) {
  // The column comes before its children, because the Refs they bind live in the component on its
  // node.
  const Widget widget = Column();
  auto& view = widget.GetNode().Add<UIMothersDayPopup>();
  return widget.With(
      Icon("events/bouquet", 240), Paragraph("MothersDay_Greeting"),
      Shining(Reward("icons/coins", {}, 150).As(view.txtRewardCount).As(view.trRewardPos), 300),
      Row(Button("Button_Later", Hue::Blue, onClose).As(view.btnClose),
          Button("Button_Claim", Hue::Green, onClaim).As(view.btnClaim)));
}

void UIMothersDayPopup::SetRewardCount(int count) { txtRewardCount->text = std::to_string(count); }

Widget UIMothersEventBtn::Make(const Handler<>& onTap) {
  const Widget widget = FeatureButton::Make("MothersDay", {}, Hue::Purple, {}, onTap);
  return widget.As(widget.GetNode().Add<UIMothersEventBtn>().btnMothersEvent);
}

void UIMothersEventBtn::SetTier(int tier) {
  // Tiers 1 to 3 pick entries 0 to 2; 0 or 4 fails the test and leaves the image without a name.
  const bool exists = tier >= 1 && tier <= std::ssize(aryTierImage);
  btnMothersEvent->image->name = exists ? aryTierImage[tier - 1] : "";
}

void UIMothersEventBtn::SetRemainTime(int seconds) {
  btnMothersEvent->caption->text = GameUtils::SecToMinSec(seconds);
}
