// The medals that the clear dialog credits and shows.
#include <fmt/format.h>

#include "analytics/catalogue/facts.h"
#include "analytics/facebook_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/level_ranking_info.h"
#include "features/leagues/league_medals.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"
#include "puzzle/dialogs/level_clear_popup.h"

// No result from MedalsForClear means that nothing is credited and false is returned. Zero medals
// is still a result: the frame is hidden and no medal event goes out, but the answer is true.
bool LevelClearPopup::CreditMedals() {
  GameGlobalData& globals = Globals();
  const std::optional<int> honor = MedalsForClear(
      NetworkManager::leagueHonorPointInfo(),
      {globals.NowPlayLevel, NetworkManager::userInfo()->game_level, starPoint, prevStarPoint});
  // Comes before the early return, so a challenge is reported even when the clear has no medal
  // result; that counts as 0.
  if (globals.isChallenge) SendAppEvent_CrystalComplete(honor.value_or(0));
  if (!honor) return false;

  // The bonus is credited together with the medals but shown apart: 6 medals with a bonus of 3
  // credit 9 and read "6" and "(+3)".
  const int bonus = LifeManager::Instance()->isMedalBuff == 1 ? BuffMedalsForClear(*honor) : 0;
  CreditLeagueMedals(*honor + bonus);
  globals.teddyLeagueClearPoint = *honor + bonus;

  frameInlcudeLeague->SetActive(*honor >= 1);
  medalNumText->text = std::to_string(*honor);
  MedalTagObject->SetActive(bonus >= 1);
  medalBuffNumText->text = bonus >= 1 ? fmt::format("(+{})", bonus) : "";
  if (*honor >= 1) {
    FacebookManager::SendMedalPointEarned(
        *honor + bonus, prevStarPoint == 0 ? "Level Clear Reward" : "Second Level Clear Reward");
  }
  return true;
}

void LevelClearPopup::SendAppEvent_CrystalComplete(int earnedMedal) {
  int bronze = 0, silver = 0, gold = 0;
  GameDataManager::LevelRnakingManager()->GetStarCount(bronze, silver, gold);
  // The texts are chosen by the number of crystalAccess, so their order must follow that enum.
  const auto route = EventFacts::Pick(
      static_cast<int>(Globals().crystalAccess),
      {"Level Icon from Lobby", "Go! Icon from Quest Info Popup",
       "Challenge Icon from Level Success Popup", "Level Icon from Trophy Contest & Minimap",
       "Retry from Level Fail Popup", "Retry from Ingame Option Popup"});
  // 3 medals give "Medal+3" and 0 gives "None"; only a negative number would give "Etc".
  const std::string detail = earnedMedal >= 1   ? fmt::format("Medal+{0}", earnedMedal)
                             : earnedMedal == 0 ? "None"
                                                : "Etc";
  // The player's record counts this trophy already.
  FacebookManager::SendAppEventCrystalComplete(
      Globals().NowPlayLevel, bronze, silver, gold, NetworkManager::userInfo()->crystal_star_point,
      earnedMedal >= 1 ? "Medal" : "Etc", detail, route.value_or("etc"));
}
