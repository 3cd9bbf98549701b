// How the monkey runs an errand.
#include <fmt/format.h>

#include <algorithm>

#include "core/local_data_manager.h"
#include "engine/input/input.h"
#include "errands.h"
#include "monkey.h"
#include "net/network_manager.h"
#include "support/server_world.h"
#include "ui/popup_define.h"

namespace {

// Looks that find nothing of the road, before whatever is in the way gets a tap.
constexpr int kPatience = 4;

// A name with a leading slash fits in whatever dialog the button lies: "/Close" matches
// "QuitPopup/Close", which is cut to "/Close" first. Targets must contain a slash, as those from
// Targets() do. Only beginnings are compared, so "/Toggle" fits longer names too.
bool Names(std::string_view button, std::string_view target) {
  if (button.starts_with('/')) target.remove_prefix(target.find('/'));
  return target.starts_with(button);
}

}  // namespace

void Monkey::RunErrand() {
  if (Chance(85)) MendNetwork();
  FindTheMap();
  // The errands' scenes are set for a player whom the server knows, so without one there is no
  // errand.
  if (!ServerWorld().LoadPlayer(LocalDataManager::GetBRUID())) return;
  std::vector<const Errand*> open;
  for (const Errand& errand : Errands()) {
    if (errand.fromLevel <= NetworkManager::userInfo()->game_level) open.push_back(&errand);
  }
  if (open.empty()) return;
  const Errand& errand = *open[random.Int(0, static_cast<int>(open.size()))];
  Note(fmt::format("set out to {}", errand.name));
  ++reached[fmt::format("errand: {}", errand.name)];
  if (errand.prepare) errand.prepare(random);
  // Comes after prepare, so that the game boots into the scene just set. With 0 hours the running
  // game goes on.
  if (errand.hoursAway > 0) ComeBackAfter(errand.hoursAway);
  Pursue(errand);
}

void Monkey::LingerAtTitle() {
  game.Run(1);
  if (Chance(50)) game.GoOffline();
  Pursue({.name = "sign in",
          .buttons = {"/Toggle", "/Button_OK", "/Title_Button_SignIn"},
          .seconds = 12});
}

// Each round does one deed and then pauses, which moves the time on and inspects the game. Rounds
// that find nothing of the road add up in looks; from the fourth on, unless it is on the map, the
// monkey tries to get out of the way.
void Monkey::Pursue(const Errand& errand) {
  Tally taken;
  int looks = 0;
  for (const double end = secondsPlayed + errand.seconds; secondsPlayed < end;) {
    if (IsBoardInFront() && !game.IsShown("TutorialNext")) {
      TakeTurn();
      if (Chance(1) && Chance(30)) MakeMischief();
    } else if (game.IsShown("AdCard") && !game.CanTap("AdCard/Button_Continue") && Chance(95)) {
      Note("watch the video");
    } else if (Chance(2)) {
      MakeMischief();
    } else if (Input::Get().wantsText && Chance(80)) {
      TypeSomething();
    } else if (Chance(3)) {
      TapSomething();
    } else if (TapAlong(errand, taken)) {
      looks = 0;
    } else if (++looks >= kPatience && !IsOnMap() && (Chance(20) || !TapWayOut())) {
      // Reached only if TapWayOut was skipped or found nothing; where it did tap something, that
      // was the deed of this round.
      Chance(50) && POPUP_DEFINE::IsDisplayed() ? PressBack() : TapSomething();
    }
    Pause(Chance(20) ? 0.15f : 1.5f);
  }
}

// Of the road's buttons on the screen, one that it has pressed least; the earlier the likelier.
bool Monkey::TapAlong(const Errand& errand, Tally& taken) {
  const UserInfo_Jons* player = NetworkManager::userInfo();
  const std::string newest = fmt::format("/Level{}", player ? player->game_level : 1);
  std::map<float, Target> ranked;
  for (const Target& target : Targets()) {
    // Other levels than the newest are mostly passed over, or the many on the map would crowd out
    // the road.
    if (target.name.starts_with("/Level") && target.name != newest && !Chance(2)) continue;
    const auto button = std::ranges::find_if(
        errand.buttons, [&](std::string_view wanted) { return Names(wanted, target.name); });
    if (button == errand.buttons.end()) continue;
    const auto place = static_cast<float>(button - errand.buttons.begin());
    // The lowest score wins. An untouched third button scores 0.2 to 0.7, a first one pressed once
    // 1 to 1.5, so pressing counts for more than place. Among untouched neighbours the random part
    // often reverses the order.
    ranked.emplace(static_cast<float>(taken[target.Key()]) + place / 10 + random.Float(0, 0.5f),
                   target);
  }
  // One that it keeps pressing may be grey, or lead nowhere.
  if (ranked.empty() || random.Int(0, taken[ranked.begin()->second.Key()] + 1) > kPatience)
    return false;
  // Up to four earlier presses never cause a refusal. After five, the draw of 0 to 5 exceeds the
  // patience once in six, after nine five times in ten. A refusal counts as a look that found
  // nothing, which lets Pursue leave a dead end.
  ++taken[ranked.begin()->second.Key()];
  Tap(ranked.begin()->second);
  return true;
}
