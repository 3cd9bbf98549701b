// What the phone does to the game.
#include <fmt/format.h>

#include "engine/run.h"
#include "monkey.h"
#include "standins/server/stand_in_http_client.h"
#include "standins/server/teams/stand_in_web_sockets.h"

// The thresholds are running sums: 25 in 100 for the focus, 13 for the clock, 22 for the
// connection, 28 for the server and 12 for a relaunch.
void Monkey::MakeMischief() {
  const int roll = random.Int(0, 100);
  if (roll < 25) {
    Note("lose the focus");
    ++reached["mischief focus"];
    game.LoseFocus().Run(random.Float(0, 2));
    // The clock may jump while the game is in the background, before it regains the focus.
    if (Chance(30)) JumpClock();
    game.RegainFocus();
  } else if (roll < 38) {
    JumpClock();
  } else if (roll < 60) {
    // A phone that is offline always comes back; one that is online drops out 60 times in 100.
    // Only dropping out is tallied.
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
    // Sleeping lets the hours pass, while setting the clock shifts only its start, possibly
    // backwards: -90 minutes take 5400 seconds off the date.
    game.SkipHours(minutes / 60.0);
  } else {
    const int change = Chance(50) ? minutes : -minutes;
    Note(fmt::format("set the clock by {} minutes", change));
    game.clock.unixStart += std::int64_t{change} * 60;
  }
}

void Monkey::SpoilServer() {
  constexpr double kLatencies[] = {0, 0, 0.2, 1, 4};
  // LostReply has to stay the last fault, since one listed after it would never be drawn. Latency
  // is drawn apart from this, so a server without a fault may still be slow.
  const int fault = Chance(55) ? 0 : random.Int(1, static_cast<int>(ServerFault::LostReply) + 1);
  auto& network = Service<StandInHttpClient>();
  network.SetFault(static_cast<ServerFault>(fault));
  network.latencySeconds = kLatencies[random.Int(0, std::size(kLatencies))];
  Note(fmt::format("server fault {}, latency {}", fault, network.latencySeconds));
  // The sockets can fail only along with the server, and even then one draw in three leaves them
  // at 0.
  Service<StandInWebSockets>().fault =
      static_cast<StandInWebSockets::Fault>(fault == 0 ? 0 : random.Int(0, 3));
  reached["mischief server"] += fault != 0;
}

// Clears the faults but keeps the latency last drawn by SpoilServer.
void Monkey::MendNetwork() {
  Note("the network is sound");
  game.GoOnline();
  Service<StandInHttpClient>().SetFault(ServerFault::None);
  Service<StandInWebSockets>().fault = StandInWebSockets::Fault::None;
}

void Monkey::Relaunch() {
  ++reached["mischief restart"];
  // A game that has asked to quit is restarted in the ordinary way, never crashed.
  if (!Engine::Current().quitRequested && Chance(50)) {
    Note("crash");
    game.Crash();
    Watch();
    game.Boot();
  } else {
    ComeBackAfter(Chance(50) ? 0 : random.Float(0, 50));
  }
  if (Chance(30)) SpoilServer();
}

void Monkey::ComeBackAfter(double hours) {
  Note(fmt::format("restart after {:.0f} hours", hours));
  game.Restart(hours);
  // Must stand between Restart and Boot, or the new run would start unwatched.
  Watch();
  game.Boot();
}
