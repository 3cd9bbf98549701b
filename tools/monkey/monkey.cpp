/*
 * Prepares a random player, boots the game, and alternates errands, earnest play and fooling
 * around until the game time is used up, while watching for states that must not occur. Before
 * each boot, Watch hangs a callback on the end of the frame, which advances secondsPlayed and the
 * two time stamps measured against it. Inspect, called at the end of each Pause, compares these
 * stamps with their limits, checks the player and the log, and throws through Require. Note keeps
 * the latest deeds, so that Describe can tell what led up to a throw.
 */
#include "monkey.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <stdexcept>

#include "core/game_global_data.h"
#include "dialogs.h"
#include "engine/run.h"
#include "features/store/lives/life_manager.h"
#include "lobby/lobby.h"
#include "lobby/map/stage_manager.h"
#include "net/network_manager.h"
#include "puzzle/level/timeline_manager.h"
#include "standins/server/stand_in_http_client.h"
#include "support/offers.h"
#include "support/play.h"
#include "support/server_world.h"
#include "support/start.h"
#include "ui/popup.h"

namespace {

constexpr std::size_t kDeedsRemembered = 25;
constexpr double kLongestIdleBlocker = 3;
// However long a frame claims to have lasted, it adds no more than this to secondsPlayed, so a
// jump of the clock neither uses up the playing time nor makes a turn look stuck.
constexpr float kLongestFrame = 0.1f;
// Winning one of these brings something new.
constexpr int kThresholds[] = {6, 15, 17, 19, 22, 24, 26, 30, 32, 34, 40, 45, 90};

// Some games are given the addresses without which whole dialogs stay away.
GameOptions OptionsFor(std::uint64_t seed) {
  // Seed 3 gets the long screen, seed 4 the addresses, seed 12 both.
  GameOptions options{.seed = seed, .screenSize = seed % 3 == 0 ? kLongScreen : kShortScreen};
  if (seed % 4 == 0) {
    Configuration& addresses = options.configuration;
    addresses.policyHost = addresses.crossPromotionHost = addresses.storePageUrl =
        addresses.helpDeskHost = StandInHttpClient::kHost;
    addresses.helpDeskFormId = "1";
  }
  return options;
}

// A game that is being quit keeps it up to the end.
bool IsBlockerIdle() {
  return !Engine::Current().quitRequested && PopupLayer::IsBlockerShown() &&
         PopupLayer::OpenDialogs().empty() && POPUP_DEFINE::IsEmpty() &&
         !POPUP_DEFINE::IsDisplayed() && !NetworkManager::Instance()->isNetWorking;
}

// Screens that take the displayed id without being a dialog. The loading dialog takes it early,
// for a video that comes first, and the coin sale's notice for its picture.
bool IsOverlay(int popupID) {
  return popupID == POPUP_DEFINE::POPUP_MINIMAP || popupID == POPUP_DEFINE::POPUP_GACHA_TUTORIAL ||
         popupID == POPUP_DEFINE::POPUP_LOADING || popupID == POPUP_DEFINE::POPUP_COINSALEINFO;
}

// Read off the form as it is, since parsing every request would take much of the monkey's time.
std::string FirstCommandOf(const HttpRequest& request) {
  // The body is URL-encoded, so the key is sought in that form, and the next percent sign is the
  // closing quote of the value: %22cmd%22%3A%22login%22 yields "login". Without a percent sign the
  // rest of the body is taken.
  const std::string opening = UrlEncode(R"("cmd":")");
  const std::size_t found = request.body.find(opening);
  if (found == std::string::npos) return {};
  const std::size_t start = found + opening.size();
  return request.body.substr(start, request.body.find('%', start) - start);
}

std::string Place() {
  const Popup* dialog = Popup::Displayed();
  return dialog ? "dialog " + dialog->node->name : "scene " + CurrentScene().name;
}

}  // namespace

void Monkey::Require(bool holds, std::string_view otherwise) {
  if (!holds) throw std::runtime_error(std::string(otherwise));
}

bool Monkey::IsIn(std::string_view scene) { return CurrentScene().name == scene; }

// A time scale of 0 means a halted game, whose board takes no moves and whose turn must not count
// as stuck.
bool Monkey::IsBoardInFront() {
  return IsIn("GamePlay") && !POPUP_DEFINE::IsDisplayed() && !IsLevelOver() && TimeScale() > 0;
}

// The game gets the seed itself and the monkey its complement, so the two do not start from the
// same number.
Monkey::Monkey(std::uint64_t seed, bool isTraced)
    : game(OptionsFor(seed)), random(~seed), isTraced(isTraced) {}

// The time is looked at only between rounds, so play runs past it by as much as the last round
// takes. The final search makes sure that the map can be reached from wherever the monkey ended
// up.
void Monkey::Play(double gameSeconds) {
  Begin();
  while (secondsPlayed < gameSeconds) {
    if (Chance(50)) RunErrand();
    if (Chance(45)) PlayInEarnest();
    FoolAround();
    if (Chance(40)) FindTheMap();
  }
  FindTheMap();
}

void Monkey::Begin() {
  // Some events keep to days of the week, and some questions to countries.
  game.SkipHours(random.Int(0, 7 * 24));
  Service<StandInServer>().countryCode = game.device->region = Chance(50) ? "US" : "DE";
  const bool isNew = Chance(12);
  if (!isNew) {
    // The upper bound of random.Int is excluded, hence the + 1 to let the last level be drawn too.
    const int level = Chance(35) ? kThresholds[random.Int(0, std::size(kThresholds))]
                                 : random.Int(2, ServerWorld().LevelCount() + 1);
    const auto giveItems = [this](UserInfo_Jons& player) {
      for (int iid = ItemId::kPunchGun; iid <= ItemId::kThreeMoves; ++iid) {
        // AddItem takes a difference: with 3 in hand and 1 drawn it adds -2. Each item ends up at
        // 0, 1 or 2.
        player.AddItem(iid, random.Int(0, 3) - player.ItemCount(iid));
      }
    };
    PrepareReturningPlayer({.level = level,
                            .coins = random.Int(0, Chance(50) ? 100 : 3000),
                            .change = giveItems,
                            .knowsLeagues = Chance(60),
                            .meetsOffers = Chance(50),
                            .knowsTeams = Chance(50)});
    if (Chance(50)) BeginOffer(static_cast<Offer>(random.Int(0, kOfferCount)));
    Note(fmt::format("start at level {}", level));
  }
  // Before Boot, so that the first frames are watched as well.
  Watch();
  game.Boot();
  if (isNew && Chance(50)) LingerAtTitle();
}

// Called anew for each launch, after a crash or restart too, and draws afresh how many frames the
// phone drops and whether levels are to be shortened.
void Monkey::Watch() {
  Service<StandInHttpClient>().isRecording = true;
  droppedFrames = random.Int(0, 4);
  wantsFewMoves = Chance(40);
  Engine::Current().OnFrameEnd.Add(WholeRun(), [this] {
    secondsPlayed += std::min(UnscaledDeltaTime(), kLongestFrame);
    // The stamp follows the clock while no turn is running and stands still during one. If the
    // board last awaited a move at 100 seconds, Inspect throws from 190 on.
    if (!IsBoardInFront() || IsAwaitingMove()) boardBusySince = secondsPlayed;
    if (!IsBlockerIdle()) blockerIdleSince = secondsPlayed;
    const bool isWon = IsIn("GamePlay") && IsLevelWon();
    // Only the change from not won to won counts, or each frame of the victory would.
    if (isWon && !wasWon) ++reached["level won"];
    wasWon = isWon;
    CountDialogs();
  });
}

// Compares with the list of the frame before, so a dialog counts once each time it opens, however
// long it stays. Entries can be null and are passed over.
void Monkey::CountDialogs() {
  if (!PopupLayer::Existing()) return;
  const std::vector<Ref<Popup>>& open = PopupLayer::OpenDialogs();
  for (const Ref<Popup>& dialog : open) {
    if (dialog && std::ranges::count(openDialogs, dialog) == 0) {
      ++reached[kDialogPrefix + dialog->node->name];
    }
  }
  openDialogs = open;
}

void Monkey::Inspect() {
  for (const std::string& error : log.TakeErrors()) Require(false, "logged: " + error);
  log.Clear();
  // Without a player there is nothing to check yet.
  if (const UserInfo_Jons* player = NetworkManager::userInfo()) {
    Require(player->coin >= 0, "fewer than no coins");
    for (const MyItem_Json& item : player->myItemList) {
      Require(item.item_cnt >= 0, fmt::format("fewer than none of item {}", item.iid));
    }
  }
  if (const auto lives = LifeManager::Existing()) Require(lives->life >= 0, "fewer than no lives");
  Require(secondsPlayed - boardBusySince < kLongestTurn, "the turn never ends");

  // The stamp is renewed on each frame in which the blocker has a reason or is down, so only an
  // unbroken stretch of 3 seconds fails.
  Require(secondsPlayed - blockerIdleSince < kLongestIdleBlocker, "the blocker is up for nothing");
  const int displayed = POPUP_DEFINE::POPUP_STATE();
  Require(displayed == 0 || Popup::Displayed() || IsOverlay(displayed),
          "an id is displayed without its dialog");
  const Ref<Lobby> lobby = Lobby::Existing();
  Require(!lobby || !lobby->waitUpdatePopups || StageManager::Instance()->isPicMove,
          "dialogs wait for a map that does not move");

  auto& network = Service<StandInHttpClient>();
  for (const HttpRequest& request : network.recorded) {
    if (const std::string command = FirstCommandOf(request); !command.empty()) {
      ++reached["sent " + command];
    }
  }
  // Emptied so that the next inspection does not count the same requests again.
  network.recorded.clear();
  if (wantsFewMoves && IsIn("Lobby")) ShortenLevels();
  // Last, since it replaces the game that the checks above have looked at. With a quit requested,
  // Relaunch takes the restart, not the crash.
  if (Engine::Current().quitRequested) Relaunch();
}

// It seldom has the patience to run out of moves, and much of the game lies beyond that.
void Monkey::ShortenLevels() {
  // Once per launch is enough, as the change is made to the list of all levels. They get 5 to 7
  // moves.
  wantsFewMoves = false;
  for (GameInfo_Json& level : NetworkManager::levelInfoList()) level.moves = random.Int(5, 8);
}

void Monkey::Note(const std::string& deed) {
  deeds.push_back(fmt::format("{:8.2f} {:34} {}", secondsPlayed, Place(), deed));
  if (isTraced) fmt::print(stderr, "{}\n", deeds.back());
  if (deeds.size() > kDeedsRemembered) deeds.pop_front();
}

// Taps nothing and moves no time, so it shows the state as it was at the throw.
std::string Monkey::Describe() const {
  std::vector<std::string> names;
  for (const Target& target : Targets()) names.push_back(target.name);
  return fmt::format(
      "{}\nlevel {}, dialog {}, {} queued, time scale {}, event {}; can tap: {}",
      fmt::join(deeds, "\n"), Globals().NowPlayLevel, POPUP_DEFINE::POPUP_STATE(),
      POPUP_DEFINE::GetPopupCount(), TimeScale(),
      IsIn("GamePlay")
          ? TimelineManager::NameOf(TimelineManager::Instance()->currentEventTypeRxProp.Get())
          : "none",
      fmt::join(names, " "));
}
