/*
 * Works out which dialogs the monkeys have failed to open. Each dialog in the full list that the
 * tally lacks is printed, with a known reason or as missed, and the missed ones are returned to
 * the caller.
 */
#include "dialogs.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/strings.h"

namespace {

struct OutOfReach {
  std::string_view dialog;
  std::string_view reason;
};

constexpr std::string_view kUnused = "nothing in the game opens it";

// A name has to match its entry in ALL_DIALOGS exactly, or the dialog counts as missed. An entry
// whose dialog does get opened has no effect, because the tally is asked first.
constexpr OutOfReach kOutOfReach[] = {
    {"AskMovePopup", kUnused},
    {"AskPushPopup", "no rule for asking is ever loaded"},
    {"BunnyQuestPopup", kUnused},
    {"COPPAManager", kUnused},
    {"CoppaPopup2", "the stand-in asks for no birthday"},
    {"DailyMissionInfoPopup", kUnused},
    {"ForceUpdatePopup", "the stand-in knows of no newer version"},
    {"InGameCoinShopPopup", kUnused},
    {"InvitePopup", "its button is in no list"},
    {"LeagueNoticePopup", "the stand-in never shortens its seasons"},
    {"MothersDayWelcomePopup", kUnused},
    {"OptionPopup", kUnused},
    {"PopupBrindlesGDPR", kUnused},
    {"SendMovePopup", kUnused},
    {"ShareRewardPopup", kUnused},
    {"TrophyContestPopup", kUnused},
};

}  // namespace

std::vector<std::string> ReportUnopenedDialogs(const Tally& reached) {
  std::vector<std::string> missed;
  for (const std::string& dialog : Split(ALL_DIALOGS, ',')) {
    if (reached.contains(kDialogPrefix + dialog)) continue;
    // The search compares the dialog field alone; reaching the end means that no reason is known.
    const auto excuse = std::ranges::find(kOutOfReach, dialog, &OutOfReach::dialog);
    const bool isMissed = excuse == std::end(kOutOfReach);
    fmt::print("not opened: {} ({})\n", dialog, isMissed ? "missed" : excuse->reason);
    if (isMissed) missed.push_back(dialog);
  }
  return missed;
}
