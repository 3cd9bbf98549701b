/*
 * Keeps the record of one player's road in `arrival`, with a short log of the latest lines. See
 * collects dialogs only between ReturnToMap and TakeOver, while `unasked` holds a list.
 * WatchRewards compares the player's holdings from one frame to the next and credits a gain to the
 * dialog in front. Complain and GiveUp keep the trouble that the campaign prints.
 */
#include "diary.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "engine/scene.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"
#include "support/game.h"
#include "ui/popup.h"

namespace {

constexpr std::size_t kLinesRemembered = 16;
constexpr std::size_t kMostUnasked = 2;

// These cover a dialog or the map without being dialogs.
constexpr const char* kPages[] = {
    "SignInSheet",  "RequestSheet",  "GiftReveal",   "QuestGift",       "Capsule1",
    "LastTutorial", "GachaTutorial", "TeamTutorial", "BoosterTutorial", "MissionEffectBlocker"};

// Of unlimited lives and of the timed boosters together.
int GiftSecondsLeft() {
  using enum LifeManager::Buff;
  const Ref<LifeManager> lives = LifeManager::Existing();
  if (!lives) return 0;
  int seconds = lives->isFreeLife == 1 ? lives->GetFreeLifeRemainTimeSec() : 0;
  // An expired buff must not eat into another: -30 and 600 seconds make 600, not 570.
  for (const auto buff : {Medal, Turtle, Rocket, UFO})
    seconds += std::max(0, lives->GetBuffRemainTimeSec(buff));
  return seconds;
}

std::string Place() {
  const std::string& scene = CurrentScene().name;
  if (scene != "Lobby") return scene;
  if (Globals().isTreasureMap) return "Island";
  return fmt::format("Map{}", GameUtils::LevelToStage(NetworkManager::userInfo()->game_level));
}

}  // namespace

std::string FrontDialog() {
  if (!PopupLayer::Existing() || PopupLayer::OpenDialogs().empty()) return {};
  return PopupLayer::OpenDialogs().back()->node->name;
}

std::string Diary::Screen() const {
  const std::string dialog = FrontDialog();
  // The first page shown, in the order of kPages, names the screen. Over a dialog it gives a name
  // such as QuestPopup-QuestGift.
  const auto* page = std::ranges::find_if(kPages, [&](auto name) { return game.IsShown(name); });
  if (page != std::end(kPages)) return dialog.empty() ? *page : dialog + "-" + *page;
  return dialog.empty() ? Place() : fmt::format("{}-{}", dialog, POPUP_DEFINE::POPUP_STATE());
}

void Diary::See(const std::string& screen) {
  // True only at the first meeting. The size already includes this screen, so numbering starts at
  // 001.
  if (seen.insert(screen).second) {
    Note("meets " + screen);
    if (road.picturesAll) Photograph(fmt::format("{:03}-{}", seen.size(), screen));
  }
  // The next level's dialog is what the player came for, and a feature's pages count as one.
  if (!unasked || screen == Place() || screen.find("LevelInfo") != std::string::npos) return;
  // Pages of an unknown dialog are joined by cutting the name at the first dash. Only the latest
  // topic is compared, so A, B, A counts as three.
  const std::optional<Feature> feature = FeatureOf(screen);
  const std::string topic =
      feature ? std::string(NameOf(*feature)) : screen.substr(0, screen.find('-'));
  if (unasked->empty() || unasked->back() != topic) unasked->push_back(topic);
}

void Diary::ReturnToMap() {
  ++arrival.returns;
  // An empty list means watching with nothing met yet; no list means not watching.
  unasked.emplace();
}

void Diary::TakeOver() {
  // Taking the list away ends the watch, so further calls do nothing until the next return to the
  // map.
  const auto dialogs = std::exchange(unasked, std::nullopt);
  if (!dialogs || dialogs->empty()) return;
  Note(fmt::format("is shown {} unasked: {}", dialogs->size(), fmt::join(*dialogs, ", ")));
  if (dialogs->size() > kMostUnasked) ++arrival.crowdedReturns;
}

void Diary::WatchRewards() {
  const UserInfo_Jons* player = NetworkManager::userInfo();
  const std::string dialog = FrontDialog();
  // Forgetting the holdings keeps gains made between dialogs from being credited to the next one.
  // Its first frame only sets a new baseline, `giftSeconds` included.
  if (!player || dialog.empty()) return held.reset();
  // The server has paid for the hunt's box before it opens.
  if (dialog == "TreasureRewardPopup") NotePaid(Feature::Hunt);
  const Holdings now(*player);
  // Both baselines are replaced before the test, so a gain is reported once. Gift time runs down
  // by itself, and only a rise counts.
  const int secondsBefore = std::exchange(giftSeconds, GiftSecondsLeft());
  const std::optional<Holdings> before = std::exchange(held, now);
  if (!before || !(now.HasMoreThan(*before) || giftSeconds > secondsBefore)) return;
  Note(fmt::format("gains in {}: {}, {} min of gifts", dialog, now.Describe(), giftSeconds / 60));
  if (const std::optional<Feature> feature = FeatureOf(dialog)) NotePaid(*feature);
}

void Diary::NotePaid(Feature feature) {
  const auto index = static_cast<std::size_t>(feature);
  if (!arrival.paid[index]) Note(fmt::format("is first paid by {}", NameOf(feature)));
  arrival.paid.set(index);
}

void Diary::Note(const std::string& line) {
  const UserInfo_Jons* player = NetworkManager::userInfo();
  lastLines.push_back(fmt::format("seed {} day {} level {}: {}", road.seed, arrival.days,
                                  player ? player->game_level : 1, line));
  if (road.isTraced) fmt::print(stderr, "{}\n", lastLines.back());
  if (lastLines.size() > kLinesRemembered) lastLines.pop_front();
}

void Diary::Complain(const std::string& error) {
  Note("ERROR " + error);
  // Only the first error is kept as the trouble, and the rest are counted. GiveUp overwrites it.
  if (arrival.errors++ == 0) KeepTrouble(lastLines.back());
}

void Diary::GiveUp(const std::string& reason) {
  arrival.isStuck = true;
  KeepTrouble(fmt::format("{} ({})\n    {}", reason, Photograph("trouble").string(),
                          fmt::join(lastLines, "\n    ")));
}

std::filesystem::path Diary::Photograph(const std::string& name) const {
  std::filesystem::create_directories(road.pictures);
  const auto file = road.pictures / fmt::format("seed-{}-{}.png", road.seed, name);
  game.SavePicture(file);
  return file;
}

void Diary::KeepTrouble(const std::string& trouble) {
  // Clearing first leaves no tail of a longer text, and the last byte stays zero because copy adds
  // no terminator.
  arrival.trouble.fill(0);
  trouble.copy(arrival.trouble.data(), arrival.trouble.size() - 1);
}
