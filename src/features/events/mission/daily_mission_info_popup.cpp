/*
 * Fills a dialog with Dulcie's mood, a matching explanation, the gifts still unclaimed and a
 * running countdown. Build makes the widgets, and InitPopup sets them from STMManger. The dialog
 * listens to the manager's time from InitPopup until OnClosed, so the two must stay paired.
 */
#include "features/events/mission/daily_mission_info_popup.h"

#include "features/events/mission/mission_look.h"
#include "features/events/mission/stm_manger.h"
#include "ui/image_manager.h"

namespace {

constexpr const char* KEY_DESC_FIRST = "Outgame_Description_Dulcie_ShortTerm_Mission_Explain_1";
constexpr const char* KEY_DESC = "Outgame_Description_Dulcie_ShortTerm_Mission_Explain_2";
constexpr std::array KEY_STATUS{"Outgame_Description_Dulcie_ShortTerm_Mission_Status_1",
                                "Outgame_Description_Dulcie_ShortTerm_Mission_Status_2",
                                "Outgame_Description_Dulcie_ShortTerm_Mission_Status_3"};

}  // namespace

void DailyMissionInfoPopup::Build() {
  const Widget gifts = Row().Height(140);
  for (std::size_t i = 0; i < goGifts.size(); ++i) {
    gifts.With(Icon(ImageManager::GiftImages[i], 140).As(goGifts[i]));
  }
  Panel("Popup_Title_Gift_Mission", Hue::Green,
        Column(Icon({}, 260).As(dulcie), Paragraph().As(txtDesc), Well(gifts),
               Label().As(txtRemainTime), Button("Button_OK", Hue::Green, &Popup::Close)));
}

void DailyMissionInfoPopup::InitPopup() {
  STMManger& stm = *STMManger::Instance();
  const int mood = stm.DulcieFeeling();
  dulcie->name = MissionLook::DulcieIn(mood);
  // There are three status texts for four moods, so mood 3 shares the last text with mood 2.
  txtDesc->text = Tr(isFirstInform ? KEY_DESC_FIRST : KEY_DESC,
                     Tr(KEY_STATUS[std::min<std::size_t>(mood, KEY_STATUS.size() - 1)]));
  // The mood equals the number of gifts claimed: at mood 1 the first gift is hidden and two
  // remain, at mood 3 none do.
  for (int i = 0; i < std::ssize(goGifts); ++i) goGifts[i]->SetActive(mood <= i);
  stm.OnRemainTimeChange.Add(this, &DailyMissionInfoPopup::UpdateRemainTime);
  // Sets the text at once; otherwise it would stay blank or old until the next tick.
  UpdateRemainTime(stm.RemainTime());
}

void DailyMissionInfoPopup::OnClosed() { STMManger::Instance()->OnRemainTimeChange.Remove(this); }

void DailyMissionInfoPopup::UpdateRemainTime(int seconds) {
  txtRemainTime->text = fmt::format("{} {}", Tr("Outgame_Description_Dulcie_DMisson_leftTime"),
                                    MissionLook::TimeLeft(seconds));
}
