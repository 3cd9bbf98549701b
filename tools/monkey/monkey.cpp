#include "monkey.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <stdexcept>

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "engine/draw/draw_order.h"
#include "engine/input/input.h"
#include "engine/input/touchable.h"
#include "engine/run.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"
#include "platform/http_client.h"
#include "puzzle/level/timeline_manager.h"
#include "standins/server/stand_in_http_client.h"
#include "standins/server/stand_in_server.h"
#include "standins/server/world.h"
#include "support/auto_player.h"
#include "support/move_chooser.h"
#include "support/offers.h"
#include "support/play.h"
#include "support/start.h"
#include "ui/popup.h"

namespace {

constexpr std::size_t kDeedsRemembered = 25;
// Long enough to sit out every time-out, and to win the first level, which has no way out.
constexpr double kSecondsToFindTheMap = 400;
constexpr double kLongestTurn = 90;
constexpr double kSuspiciousTurn = 4;
constexpr double kLongestIdleBlocker = 3;
constexpr double kLongestEarnestPlay = 240;
constexpr float kLongestFrame = 0.1f;
constexpr int kMischiefPercent = 6;

bool IsIn(std::string_view scene) { return CurrentScene().name == scene; }

bool IsBoardInFront() {
  return IsIn("GamePlay") && !POPUP_DEFINE::IsDisplayed() && !IsLevelOver() && TimeScale() > 0;
}

// A lesson and an item that is being aimed wait for a finger, however long it takes.
bool IsBoardOnItsOwn() { return !Globals().isTutorial && !Globals().isUseInGameItem; }

bool IsOnMap(const Game& game) {
  return IsIn("Lobby") && !POPUP_DEFINE::IsDisplayed() && POPUP_DEFINE::IsEmpty() &&
         game.CanTap("Settings");
}

bool IsBlockerIdle() {
  return PopupLayer::IsBlockerShown() && PopupLayer::OpenDialogs().empty() &&
         POPUP_DEFINE::IsEmpty() && !POPUP_DEFINE::IsDisplayed() &&
         !NetworkManager::Instance()->isNetWorking;
}

// Screens that take the displayed id without being a dialog. The loading dialog takes it early,
// for a video that comes first.
bool IsOverlay(int popupID) {
  return popupID == POPUP_DEFINE::POPUP_MINIMAP || popupID == POPUP_DEFINE::POPUP_GACHA_TUTORIAL ||
         popupID == POPUP_DEFINE::POPUP_LOADING;
}

std::string Place() {
  const Popup* dialog = Popup::Displayed();
  return dialog ? "dialog " + dialog->node->name : "scene " + CurrentScene().name;
}

void Require(bool holds, std::string_view otherwise) {
  if (!holds) throw std::runtime_error(std::string(otherwise));
}

}  // namespace

Monkey::Monkey(std::uint64_t seed, bool isTraced)
    : game({.seed = seed, .screenSize = seed % 3 == 0 ? kLongScreen : kShortScreen}),
      random(~seed),
      isTraced(isTraced) {}

void Monkey::Play(double gameSeconds) {
  Begin();
  while (secondsPlayed < gameSeconds) {
    if (Chance(55)) PlayInEarnest();
    FoolAround();
    if (Chance(40)) FindTheMap();
  }
  FindTheMap();
}

void Monkey::Begin() {
  if (Chance(88)) {
    const int level = random.Int(2, Service<StandInServer>().GetWorld().LevelCount() + 1);
    const auto giveItems = [this](UserInfo_Jons& player) {
      for (int iid = ItemId::kPunchGun; iid <= ItemId::kThreeMoves; ++iid) {
        player.AddItem(iid, random.Int(0, 3) - player.ItemCount(iid));
      }
    };
    PrepareReturningPlayer({.level = level,
                            .coins = random.Int(0, Chance(50) ? 100 : 3000),
                            .change = giveItems,
                            .knowsTeams = Chance(50)});
    if (Chance(50)) BeginOffer(static_cast<Offer>(random.Int(0, kOfferCount)));
    Note(fmt::format("start at level {}", level));
  }
  Watch();
  game.Boot();
}

void Monkey::Watch() {
  Service<StandInHttpClient>().isRecording = true;
  droppedFrames = random.Int(0, 4);
  wantsFewMoves = Chance(40);
  Engine::Current().OnFrameEnd.Add(WholeRun(), [this] {
    secondsPlayed += std::min(UnscaledDeltaTime(), kLongestFrame);
    if (!IsBoardInFront() || IsAwaitingMove()) boardBusySince = secondsPlayed;
    if (!IsBlockerIdle()) blockerIdleSince = secondsPlayed;
    const bool isWon = IsIn("GamePlay") && IsLevelWon();
    if (isWon && !wasWon) ++reached["level won"];
    wasWon = isWon;
  });
}

void Monkey::Inspect() {
  for (const std::string& error : log.TakeErrors()) Require(false, "logged: " + error);
  log.Clear();
  if (const UserInfo_Jons* player = NetworkManager::userInfo()) {
    Require(player->coin >= 0, "fewer than no coins");
    for (const MyItem_Json& item : player->myItemList) {
      Require(item.item_cnt >= 0, fmt::format("fewer than none of item {}", item.iid));
    }
  }
  if (const auto lives = LifeManager::Existing()) Require(lives->life >= 0, "fewer than no lives");
  Require(secondsPlayed - boardBusySince < kLongestTurn, "the turn never ends");

  Require(secondsPlayed - blockerIdleSince < kLongestIdleBlocker, "the blocker is up for nothing");
  const int displayed = POPUP_DEFINE::POPUP_STATE();
  Require(displayed == 0 || Popup::Displayed() || IsOverlay(displayed),
          "an id is displayed without its dialog");

  if (const std::string place = Place(); std::exchange(lastPlace, place) != place) ++reached[place];
  auto& network = Service<StandInHttpClient>();
  for (const char* purchase : {"item_buy", "life_buy", "item_use"}) {
    reached[fmt::format("sent {}", purchase)] += static_cast<int>(network.Sent(purchase).size());
  }
  network.recorded.clear();
  if (wantsFewMoves && IsIn("Lobby")) ShortenLevels();
  if (Engine::Current().quitRequested) Relaunch();
}

// It seldom has the patience to run out of moves, and much of the game lies beyond that.
void Monkey::ShortenLevels() {
  wantsFewMoves = false;
  for (GameInfo_Json& level : NetworkManager::levelInfoList()) level.moves = random.Int(5, 8);
}

void Monkey::Note(const std::string& deed) {
  deeds.push_back(fmt::format("{:8.2f} {:34} {}", secondsPlayed, Place(), deed));
  if (isTraced) fmt::print(stderr, "{}\n", deeds.back());
  if (deeds.size() > kDeedsRemembered) deeds.pop_front();
}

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

// ---- Moods ----

void Monkey::FoolAround() {
  for (int deed = random.Int(8, 40); deed > 0; --deed) {
    const int roll = random.Int(0, 100);
    if (Chance(kMischiefPercent)) {
      MakeMischief();
    } else if (Input::Get().wantsText && Chance(50)) {
      TypeSomething();
    } else if (IsIn("GamePlay") && Globals().isUseInGameItem && Chance(70)) {
      Tap({"a cell", ScreenPositionOf({random.Int(1, 8), random.Int(1, 8)})});
    } else if (IsBoardInFront() && Chance(35)) {
      TakeTurn();
    } else if (roll < 20 &&
               TapOneOf({"/NormalButton", "/Button_RefillLives", "ItemShopPopup/Buy"})) {
      ++reached["tried to spend coins"];
    } else if (roll < 74) {
      TapSomething();
    } else if (roll < 84) {
      Tap({"anywhere", Anywhere()});
    } else if (roll < 92) {
      DragSomewhere();
    } else {
      PressBack();
    }
    // Often too soon, while things are still moving.
    Pause(Chance(35) ? 0.15f : 1.5f);
  }
}

// Until a level has ended, so that fooling around goes on at its last dialogs.
void Monkey::PlayInEarnest() {
  const double end = secondsPlayed + kLongestEarnestPlay;
  bool hasPlayed = false;
  for (int detours = 0; secondsPlayed < end && detours < 25; Pause(0.5f)) {
    if (IsIn("GamePlay") && hasPlayed && IsLevelOver()) return Pause(6);
    if (Chance(1)) MakeMischief();
    if (IsBoardInFront()) {
      hasPlayed |= TakeTurn();
      continue;
    }
    ++detours;
    const UserInfo_Jons* player = NetworkManager::userInfo();
    const std::string newest = fmt::format("/Level{}", player ? player->game_level : 1);
    if (!TapOneOf({"Button_Play", newest, "TutorialNext", "Pause_Resume", "Button_Next",
                   "Button_Retry", "/Close"})) {
      TapSomething();
    }
    Pause(1.5f);
  }
}

// The network stays as it is: a player without one must get back too.
void Monkey::FindTheMap() {
  Note("look for the map");
  const double end = secondsPlayed + kSecondsToFindTheMap;
  for (; !IsOnMap(game); Pause(1)) {
    Require(secondsPlayed < end, "no way back to the map");
    if (Input::Get().wantsText) TypeSomething();
    const bool mustPlay = Globals().isTutorial || Globals().NowPlayLevel == 1;
    if (IsBoardInFront() && (mustPlay ? Chance(95) : Chance(10))) {
      TakeTurn();
    } else if (Chance(25) || !TapOneOf({"Button_Stay", "InGameOptionPopup/Button_Quit", "/Close",
                                        "/Pause", "Button_OK"})) {
      // Quitting the game would be too easy a way out.
      Chance(50) || game.IsShown("QuitPopup/Button_Stay") ? PressBack() : TapSomething();
    }
  }
  ++reached["found the map"];
}

// ---- Fingers ----

std::vector<Monkey::Target> Monkey::Targets() const {
  std::vector<Target> targets;
  DrawOrder order;
  const Rect screen = Engine::Current().Root().LocalRect();
  // Front to back, and only as far as the first blocker of the whole screen.
  const auto entries = order.Collect<Touchable>(Engine::Current().Root());
  for (const DrawOrder::Entry& entry : entries | std::views::reverse) {
    const auto& touchable = static_cast<const Touchable&>(*entry.component);
    const Rect rect = touchable.node->ScreenRect();
    const Vec2 middle = rect.Center();
    if ((touchable.onClick || touchable.onPress) && screen.Contains(middle) &&
        entry.clip.Contains(middle)) {
      const Popup* dialog = touchable.node->GetInParents<Popup>();
      targets.push_back({(dialog ? dialog->node->name : "") + "/" + touchable.node->name, middle});
    }
    if (rect.Contains(screen.min * 0.99f) && rect.Contains(screen.max * 0.99f)) break;
  }
  return targets;
}

// Many buttons have no name of their own, and the levels of the map move about.
std::string Monkey::Target::Key() const {
  if (name.starts_with("/Level")) return "/Level";
  return fmt::format("{} {:.0f} {:.0f}", name, position.x / 100, position.y / 100);
}

void Monkey::Tap(const Target& target) {
  Note("tap " + target.name);
  ++tapped[target.Key()];
  if (target.name == "/Button_Buy") ++reached["paid in the store"];
  game.TapAt(target.position);
  if (Chance(8)) game.TapAt(target.position);
}

// What it has not tried yet attracts it most.
void Monkey::TapSomething() {
  const auto staleness = [this](const Target& target) {
    return static_cast<float>(1 + tapped[target.Key()]) * random.Float(0, 1);
  };
  std::map<float, Target> ranked;
  for (Target& target : Targets()) ranked.emplace(staleness(target), std::move(target));
  Tap(ranked.empty() ? Target{"anywhere", Anywhere()} : ranked.begin()->second);
}

bool Monkey::TapOneOf(std::initializer_list<std::string_view> endings) {
  const std::vector<Target> targets = Targets();
  for (const std::string_view ending : endings) {
    const auto target = std::ranges::find_if(
        targets, [ending](const Target& candidate) { return candidate.name.ends_with(ending); });
    if (target == targets.end()) continue;
    Tap(*target);
    return true;
  }
  return false;
}

void Monkey::PressBack() {
  Note("back key");
  game.PressBack();
}

void Monkey::DragSomewhere() {
  Note("drag");
  const Vec2 from = Anywhere();
  const Vec2 to = Anywhere();
  game.Drag(from, to, random.Int(1, 12));
}

void Monkey::TypeSomething() {
  constexpr const char* kTexts[] = {"30", "30", "9", "Dulcie", "\"%s{0}\\", "きつね"};
  Note("type");
  for (int letter = 0; letter < 3; ++letter) Input::Get().PressKey(Key::Backspace);
  game.Type(kTexts[random.Int(0, std::size(kTexts))]).Step(4);
}

// Answers whether there was a move to make.
bool Monkey::TakeTurn() {
  if (Globals().isTutorial) {
    Note("follow the lesson");
    FollowLesson(game);
    return false;
  }
  if (!IsAwaitingMove()) return false;
  const std::vector<Move> moves = RankMoves();
  if (moves.empty()) return false;
  // A forced hint takes no move but its own, which need not be the best.
  const Move& move = moves[Chance(85) ? 0 : random.Int(0, static_cast<int>(moves.size()))];
  Note(fmt::format("swap {},{} {},{}", move.from.x, move.from.y, move.to.x, move.to.y));
  game.Drag(ScreenPositionOf(move.from), ScreenPositionOf(move.to), 1);
  return true;
}

// It sits out a turn that is taking long. By pausing or leaving it would hide one that is stuck.
void Monkey::Pause(float longest) {
  const auto isTurnInDoubt = [this] {
    const double busy = secondsPlayed - boardBusySince;
    return busy > kSuspiciousTurn && busy < kLongestTurn && IsBoardOnItsOwn();
  };
  const double end = secondsPlayed + random.Float(0, longest);
  while (secondsPlayed < end || isTurnInDoubt()) {
    game.clock.Advance(droppedFrames * Game::kFrameSeconds);
    game.Step();
  }
  Inspect();
}

Vec2 Monkey::Anywhere() {
  const Rect screen = Engine::Current().Root().LocalRect();
  return {random.Float(screen.min.x, screen.max.x), random.Float(screen.min.y, screen.max.y)};
}

// ---- The phone ----

void Monkey::MakeMischief() {
  const int roll = random.Int(0, 100);
  if (roll < 25) {
    Note("lose the focus");
    ++reached["mischief focus"];
    game.LoseFocus().Run(random.Float(0, 2));
    if (Chance(30)) JumpClock();
    game.RegainFocus();
  } else if (roll < 38) {
    JumpClock();
  } else if (roll < 60) {
    game.device->isOnline = !game.device->isOnline || Chance(40);
    Note(game.device->isOnline ? "online" : "offline");
    reached["mischief offline"] += !game.device->isOnline;
  } else if (roll < 88) {
    SpoilServer();
  } else {
    Relaunch();
  }
}

void Monkey::JumpClock() {
  constexpr int kMinutes[] = {5, 25, 90, 7 * 60, 26 * 60, 8 * 24 * 60, 40 * 24 * 60};
  const int minutes = kMinutes[random.Int(0, std::size(kMinutes))];
  ++reached["mischief clock"];
  if (Chance(60)) {
    Note(fmt::format("sleep for {} minutes", minutes));
    game.SkipHours(minutes / 60.0);
  } else {
    const int change = Chance(50) ? minutes : -minutes;
    Note(fmt::format("set the clock by {} minutes", change));
    game.clock.unixStart += std::int64_t{change} * 60;
  }
}

void Monkey::SpoilServer() {
  constexpr double kLatencies[] = {0, 0, 0.2, 1, 4};
  const int fault = Chance(55) ? 0 : random.Int(1, static_cast<int>(ServerFault::LostReply) + 1);
  auto& network = Service<StandInHttpClient>();
  network.SetFault(static_cast<ServerFault>(fault));
  network.latencySeconds = kLatencies[random.Int(0, std::size(kLatencies))];
  Note(fmt::format("server fault {}, latency {}", fault, network.latencySeconds));
  reached["mischief server"] += fault != 0;
}

void Monkey::Relaunch() {
  const bool isCrash = !Engine::Current().quitRequested && Chance(50);
  Note(isCrash ? "crash" : "restart");
  ++reached["mischief restart"];
  isCrash ? game.Crash() : game.Restart(Chance(50) ? 0 : random.Float(0, 50));
  Watch();
  if (Chance(30)) SpoilServer();
  game.Boot();
}
