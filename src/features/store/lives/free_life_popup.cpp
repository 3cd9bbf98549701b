/*
 * Grants unlimited lives as the dialog is set up, then records the gift with the server and the
 * analytics; the OK button only closes it.
 */
#include "features/store/lives/free_life_popup.h"

#include "analytics/facebook_manager.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "core/version_qf.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"

void FreeLifePopup::Build() {
  const Widget length = Outlined({}, 52).As(lengthText).At(Anchor::kBottom, {0, 16});
  Panel("Popup_Title_Free_Life", Hue::Pink,
        Column(Shining(Icon("icons/heart_infinite", 220).With(length)),
               Paragraph("Popup_Description_Free_Life"),
               Button("Button_OK", Hue::Green, &FreeLifePopup::Close)));
}

// The grant happens here and not on OK, so each run of this method gives the time again.
// Development builds use a length of their own.
void FreeLifePopup::InitPopup() {
  const int seconds = Version_QF::Instance()->isDevVersion ? GameConstant::INFINITY_LIFE_DEV
                                                           : GameConstant::ONE_HOUR;
  lengthText->text = LifeManager::MakeTimeString(seconds);
  LifeManager::Instance()->GrantUnlimitedLives(seconds);
  NetworkManager::Instance()->SetEarnFreeLifeForFirstZeroLife();

  constexpr int kReportedLobby = 0, kReportedRetry = 1, kReportedLevelStart = 3;
  // In the play scene, kAtLevelStart is reported as 3 and kAtRetry as 1. Elsewhere `lifeLocation`
  // is ignored and 0 is reported, so the numbers must not be confused with the constants of the
  // header.
  int location = lifeLocation == kAtLevelStart ? kReportedLevelStart : kReportedRetry;
  if (!NetworkManager::IsPlayScene()) {
    location = kReportedLobby;
    LocalDataManager::SetFreeLifeUp(1);
  }
  const std::string level = std::to_string(NetworkManager::userInfo()->game_level);
  FacebookManager::SendAppEventFreeLife(location, level, "NULL");
}
