/*
 * Builds a dialog with one heart icon for each life that a player can hold, and an OK button that
 * only closes it.
 */
#include "features/store/lives/life_full_popup.h"

#include "features/store/lives/life_manager.h"

void LifeFullPopup::Build() {
  Widget hearts = Row().Gap(6);
  for (int i = 0; i < LifeManager::maxLifeCount; ++i) hearts.With(Icon("icons/heart", 100));
  Panel("Popup_Title_Life_Full", Hue::Pink,
        Column(Portrait(Mascot::Happy, 240), Well(hearts), Paragraph("Popup_Description_Life_Full"),
               Button("Button_OK", Hue::Green, &LifeFullPopup::Close)));
}
