/*
 * Builds the lives, coins and league pills in a hidden state and keeps them current once other
 * code switches them on. Each frame OnFrame first fades the goal bar, then reads the player's data
 * and refreshes only the pills that are active. Taps on lives and coins go to GameManager.
 */
#include "puzzle/dialogs/play_counters.h"

#include <fmt/format.h>

#include <algorithm>

#include "core/game_utils.h"
#include "core/records/user_records.h"
#include "core/version_qf.h"
#include "engine/scene.h"
#include "features/leagues/league_tiers.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"
#include "puzzle/board/notation/symbols.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "ui/popup_layer.h"
#include "ui/theme.h"
#include "ui/widgets/widget.h"

namespace {

constexpr Vec2 kPill{200, 58};
constexpr float kIconSize = 78;
constexpr float kFromTop = -58;
constexpr float kApart = 240;
// An eighth per frame takes the goal bar from full to gone, or back, in 8 frames.
constexpr float kFadePerFrame = 0.125f;

Widget Pill(Widget icon, Widget label, float x) {
  // The 60 taken off the width are the side paddings of 48 and 12, which leaves 140 for the text.
  return Stack(label.MaxWidth(kPill.x - 60), icon.At(Anchor::kLeft, {8, 0}))
      .On("ui/pill")
      .Pad(48, 0, 12, 0)
      .Size(kPill.x, kPill.y)
      .At(Anchor::kTop, {x + 12, kFromTop})
      .Hidden();
}

Widget Glowing(std::string_view icon, Ref<Node>& glow) {
  return Stack(Icon("ui/glow", 2 * kIconSize).At(Anchor::kCenter).As(glow).Hidden(),
               Icon(icon, kIconSize));
}

}  // namespace

void PlayCounters::OnCreate() {
  const Ref<GameManager> game = GameManager::Instance();
  const Widget heart =
      Glowing("icons/heart", heartGlow)
          .As(heartIcon)
          .With(Outlined({}, 36).As(LifeText), Icon("icons/infinity", 44).As(infiniteLifeObj));
  Stack(Pill(heart, Label().As(LifeTimeText), -kApart)
            .Named("LifeUI")
            .As(lives)
            .OnTap({game, &GameManager::OnPressLifeButton}),
        Pill(Glowing("icons/coin", coinGlow).As(coinIcon), Label().As(CoinText), 0)
            .Named("CoinUI")
            .As(coins)
            .OnTap({game, &GameManager::OnPressCoinButton}),
        Pill(Icon("icons/medal", kIconSize).As(medalIcon), Label().As(LeagueNumText), kApart)
            .Named("HonorUI")
            .As(league)
            .With(Outlined({}, 22).As(LeagueTimeText).At(Anchor::kBottom, {16, -14})))
      .Size(node->size.x, node->size.y)
      .AddTo(*node);
  // Elsewhere questText stays null, and OnFrame's test of it skips the quest counts.
  if (Version_QF::Instance()->isDevVersion) {
    Outlined({}, 20).As(questText).Named("QuestCounts").At(Anchor::kBottom, {0, -16}).AddTo(*node);
  }
  // Dialogs would otherwise cover the counters that they switch on.
  node->sortingOrder = Layer::kAbovePopups;
}

// The counters stand where the goals are, so those make way for them.
void PlayCounters::FadeGoalBar() {
  // A counter showing without the blocker leaves the goal bar in place, as does the blocker
  // without a counter.
  const bool isCovered = PopupLayer::IsBlockerShown() &&
                         (lives->IsActive() || coins->IsActive() || league->IsActive());
  float& alpha = GamePlay::Instance()->TopUIObject->alpha;
  // The clamp lets this run every frame: the alpha rests at 0 or 1 until the condition changes.
  alpha = Clamp01(alpha + (isCovered ? -kFadePerFrame : kFadePerFrame));
}

void PlayCounters::OnFrame() {
  // Comes before the check for a player, so the goal bar fades back even without one.
  FadeGoalBar();
  const UserInfo_Jons* player = NetworkManager::userInfo();
  if (!player) return;
  if (league->IsActive() && NetworkManager::Instance()->includeLeague) RefreshLeague(*player);
  if (coins->IsActive()) CoinText->text = std::to_string(player->coin);
  if (lives->IsActive()) RefreshLives();
  if (questText) ShowQuestText();
}

void PlayCounters::ShowQuestText() {
  // The counts that the result has carried stay as they are, for the clear dialog.
  if (!GamePlay::IsLevelDecided()) GameManager::Instance()->CheckQuest();
  const auto& quests = NetworkManager::questInfoList();
  const auto& counts = GameManager::Instance()->quest_cnt;
  questText->text.clear();
  // The two lists may differ in length, so only the pairs that both hold are shown. A goal of 12
  // with 5 collected reads "12 : 5".
  for (std::size_t i = 0; i < std::min(quests.size(), counts.size()); ++i) {
    questText->text += fmt::format("  {} : {}  ", quests[i].q_goal, counts[i]);
  }
}

void PlayCounters::RefreshLives() {
  const Ref<LifeManager> clock = LifeManager::Instance();
  // Asking for the time also credits the lives that have come due.
  LifeTimeText->text = clock->RefreshLifeTime();
  // Read after RefreshLifeTime, or a life that has just come due would be missing from this
  // frame's number.
  LifeText->text = std::to_string(clock->life);
  LifeText->node->SetActive(clock->isFreeLife != 1);
  infiniteLifeObj->SetActive(clock->isFreeLife == 1);
}

// Between two seasons the player has no rank, but medals all the same.
void PlayCounters::RefreshLeague(const UserInfo_Jons& player) {
  // Rank 12 shows as "# 12"; with rank 0 and 340 medals the label reads "340".
  LeagueNumText->text = player.leagueRank > 0 ? fmt::format("# {}", player.leagueRank)
                                              : std::to_string(player.league_honor_point);
  // Up to the beginner tier there is no countdown, and clearing the text removes one left from
  // before.
  if (player.league_type <= Tier::kBeginner) return LeagueTimeText->text.clear();
  const int endTime = NetworkManager::Instance()->leagueEndTime;
  // An end time of 0 leaves remainTime as it was, rather than counting from zero.
  if (endTime != 0) remainTime = endTime - GameUtils::ConvertToTimestamp(UtcNow());
  if (remainTime > 0) LeagueTimeText->text = GameUtils::SecToDHMS(remainTime);
}
