/*
 * Puts the game into the states in which the level start dialog, the loading popup, the settings
 * and the dialogs behind the settings are to be photographed. State is set before the dialog that
 * depends on it opens. The links, language, picture and name exhibits go through ShowSettings and
 * tap on from there. Building kRoom while the program starts adds its table to the list that main
 * later walks through.
 */
#include "core/game_global_data.h"
#include "features/ads/ad_manager.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/services/consent/google_family_policy_manager.h"
#include "features/store/lives/life_manager.h"
#include "gallery.h"
#include "lobby/levelstart/loading_popup.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "platform/configuration.h"
#include "puzzle/level/hard_level_manager.h"
#include "support/quiet_lobby.h"

namespace {

void ShowLevelStart(Game& game) {
  OpenQuietLobby(game, 42);
  // Set between the lobby and the dialog, so that the dialog opens with none of this item in
  // stock.
  SetStock(ItemId::kTurtle, 0);
  OpenLevelStart(game, 42).Tap("LevelInfoPopup/Rocket");
}

void ShowLockedBoosters(Game& game) { OpenLevelStart(OpenQuietLobby(game, 20), 20); }

// The level is a template argument so that each instance is a plain function that fits the table
// below.
template <int kLevel>
void ShowTutorial(Game& game) {
  OpenLevelStart(OpenQuietLobby(game, kLevel), kLevel);
}

void ShowEverything(Game& game) {
  OpenQuietLobby(game, 45);
  // The hard level, the last failed level and the opened level must all be 45 for these states to
  // meet in one dialog.
  HardLevelManager::Instance()->Initialize({{.gid = 45, .best_iid = ItemId::kTurtle}});
  LifeManager::Instance()->GrantBuff(LifeManager::Buff::UFO, 5400);
  GameGlobalData& state = Globals();
  state.lastFailedLevel = 45;
  state.lastFailedCount = state.continueFailRewardCount;
  state.oneClearInfo->remainTime.Set(3600);
  state.oneClearInfo->step.Set(3);
  AdManager::Instance()->InitAdMobMediation();
  // Loading takes several frames, and the dialog should open with the ad ready.
  game.Until([] { return AdManager::Instance()->IsAdLoaded(); });
  OpenLevelStart(game, 45);
}

void ShowMapSwitch(Game& game) {
  OpenQuietLobby(game, 3);
  LoadingPopup::Instance()->ShowPopup(false, true);
}

void ShowSettings(Game& game) {
  GoogleFamilyPolicyManager::SaveAge(30);
  OpenQuietLobby(game, 3);
  Lobby::Instance()->ShowOption();
  // Callers tap buttons in this dialog next, so it gets time to open.
  game.Run(0.8);
}

void ShowSettingsWithLinks(Game& game) {
  Configuration& addresses = Service<Configuration>();
  addresses.helpDeskHost = addresses.storePageUrl = addresses.socialPageUrl = "https://a.invalid";
  addresses.helpDeskFormId = "1";
  ShowSettings(game);
  game.Tap("Option_Hints");
}

void ShowLanguages(Game& game) {
  ShowSettings(game);
  LocaleManager::Instance()->GetAllLangVersionFromServer({}, {});
  game.Run(0.2).Tap("Button_Language");
}

void ShowPictures(Game& game) {
  ShowSettings(game);
  game.Tap("EditPicture").Run(0.8).Tap("Picture4");
}

void ShowNameError(Game& game) {
  ShowSettings(game);
  game.Tap("EditName").Run(0.8).Type("Featherstonehaugh").Tap("Button_Save");
}

const GalleryRoom kRoom{
    {"LevelInfoPopup", ShowLevelStart},
    {"LevelInfoPopup-locked", ShowLockedBoosters},
    {"LevelInfoPopup-rocket", ShowTutorial<17>},
    {"LevelInfoPopup-ufo", ShowTutorial<37>},
    {"LevelInfoPopup-tnt", ShowTutorial<39>},
    {"LevelInfoPopup-hard", ShowEverything},
    {"LoadingPopup-maps", ShowMapSwitch},
    {"OptionPopup_Re", ShowSettings},
    {"OptionPopup_Re-links", ShowSettingsWithLinks, 0.5},
    {"LanguagePopup", ShowLanguages},
    {"ProfilePicturePopup", ShowPictures},
    {"ProfileNamePopup", ShowNameError},
};

}  // namespace
