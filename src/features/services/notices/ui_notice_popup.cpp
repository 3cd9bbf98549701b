/*
 * Builds the view of a notice and fills it anew for each one. Make creates the parts and stores
 * references to them, SetupUI writes words and rewards, and RefreshTexture and SetTexture switch
 * between spinner, picture and bell so that one of the three shows.
 */
#include "features/services/notices/ui_notice_popup.h"

#include <fmt/format.h>

#include "core/game_utils.h"
#include "core/records/event_records.h"
#include "features/services/notices/notice_rewards.h"
#include "ui/image_manager.h"
#include "ui/ui_image_text_pair.h"

namespace {

constexpr Vec2 kPictureSize{UINoticePopup::kPictureWidth, 300};

}  // namespace

Widget UINoticeSlot::Make() {
  const Widget tile = RewardTile();
  return tile.As(tile.GetNode().Add<UINoticeSlot>().reward);
}

bool UINoticeSlot::Setup(int pid, int count) {
  using namespace NoticeReward;
  // Ids 10 and 11 both mean unlimited lives and share the picture of 11.
  const std::string icon =
      ImageManager::GetRewardImage(IsUnlimitedLives(pid) ? kUnlimitedLives : pid);
  node->SetActive(!icon.empty());
  if (icon.empty()) return false;
  // Timed rewards show their seconds as a time; a count of 3 items reads x3.
  reward->Init(icon, IsTimed(pid) ? GameUtils::SecToHM(count) : fmt::format("x{0}", count));
  return true;
}

Widget UINoticePopup::Make(const Handler<>& onOK) {
  const Widget view = Column().Gap(16);
  auto& ui = view.GetNode().Add<UINoticePopup>();
  const Widget slots = Row().Named("Rewards").As(ui.rewards);
  for (auto& slot : ui.listSlots) slots.With(UINoticeSlot::Make().As(slot));
  return view.With(
      Stack(Icon().Size(kPictureSize.x, kPictureSize.y).Named("Picture").As(ui.rawImage),
            Shining(Icon("icons/bell", 180), kPictureSize.y).Named("NoPicture").As(ui.noPicture),
            Spinner().Named("Loading").As(ui.goLoading))
          .Size(kPictureSize.x, kPictureSize.y),
      Heading().Named("Subtitle").As(ui.txtSubTitle), Paragraph().Lines(5).As(ui.txtDesc), slots,
      Button("Button_OK", Hue::Green, onOK));
}

// Needs txtTitle, which the popup sets after Make.
void UINoticePopup::SetupUI(const NoticeInfo_Json& notice) {
  txtTitle->text = Tr(notice.top_title);
  txtSubTitle->text = Tr(notice.desc_title);
  txtDesc->text = Tr(notice.desc);
  std::vector<RewardSlot> offered = notice.Rewards();
  // Pads or cuts the list to the three slots: one reward is followed by two default entries, which
  // Setup hides if their id has no picture.
  offered.resize(listSlots.size());
  bool isAnyShown = false;
  for (std::size_t i = 0; i < listSlots.size(); ++i) {
    // Unlike a short-circuiting "or", this runs Setup for every slot, so none keeps a reward of
    // the previous notice.
    isAnyShown |= listSlots[i]->Setup(offered[i].id, offered[i].count);
  }
  rewards->SetActive(isAnyShown);
}

void UINoticePopup::RefreshTexture() {
  rawImage->node->SetActive(false);
  noPicture->SetActive(false);
  goLoading->SetActive(true);
}

void UINoticePopup::SetTexture(std::shared_ptr<const Picture> picture) {
  goLoading->SetActive(false);
  noPicture->SetActive(!picture);
  rawImage->node->SetActive(picture != nullptr);
  // Moved last, since the lines above still test the pointer.
  rawImage->picture = std::move(picture);
}
