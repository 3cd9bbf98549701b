/*
 * Lays out a picture, a greeting, a row of two reward slots and the claim button. The slots start
 * hidden and SetReward shows them one at a time, so a caller with a single reward need not touch
 * the second.
 */
#include "features/events/welcome_back/ui_welcomeback_popup.h"

#include "ui/ui_image_text_pair.h"

Widget UIWelcomebackPopup::Make(Widget picture, Wording greeting, const Handler<>& onClaim) {
  const Widget row = Row().Gap(50).Stretch(false);
  const Widget widget = Column(picture, Paragraph(std::move(greeting)), Shining(row, 300),
                               Button("Button_Claim", Hue::Green, onClaim));
  auto& view = widget.GetNode().Add<UIWelcomebackPopup>();
  for (auto& reward : view.rewards) row.With(Reward({}, {}, 150).As(reward).Hidden());
  // The row itself is the reward position, so coins start from the rewards as a group.
  row.As(view.trRewardPos);
  return widget;
}

void UIWelcomebackPopup::SetReward(int slot, std::string_view icon, std::string amount) {
  rewards.at(slot)->node->SetActive(!icon.empty());
  rewards.at(slot)->Init(icon, std::move(amount));
}
