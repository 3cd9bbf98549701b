/*
 * Shows a lock over the teams icon and writes the required level into the sentence at InitPopup,
 * from the value that Globals() holds then.
 */
#include "features/teams/home/team_lock_popup.h"

#include "core/game_global_data.h"

void TeamLockPopup::Build() {
  const Widget lock = Icon("icons/lock", 110).At(Anchor::kBottomRight, {-6, 34});
  Panel("Popup_Title_Teams", Hue::Blue,
        Column(Shining(Stack(Icon("icons/friends", 230), lock)), Paragraph().As(joinText),
               Button("Button_OK", Hue::Green, &Popup::Close)));
}

void TeamLockPopup::InitPopup() {
  joinText->text = Tr("Popup_Description_Team_Notyet_Level", Globals().team_unlock_level);
}
