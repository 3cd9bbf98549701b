/*
 * Closes off a won level: it reports and records the result, celebrates it and leads the player
 * onward. ShowPopup sends the item histories and opens the panel; InitPopup fills it, but runs
 * RecordClear and Celebrate the first time only. The three exits all pass through CloseForGood,
 * which sets hasLeft so that the popup cannot be shown again and a late fanfare stays silent. What
 * follows, be it the lobby, the next level or the challenge, is handed along as the action to run
 * after closing.
 */
#include "puzzle/dialogs/level_clear_popup.h"

#include <fmt/format.h>

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "analytics/initial_launch_funnel_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "engine/scene.h"
#include "engine/tween.h"
#include "features/leagues/league_medals.h"
#include "features/services/notifications/ask_push_popup.h"
#include "features/services/notifications/ios_push_manager.h"
#include "features/social/ranking/scroll_friend_rank_view.h"
#include "features/social/share/share_check.h"
#include "features/store/goods_earn_manager.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"
#include "puzzle/dialogs/score_count.h"
#include "puzzle/dialogs/trophy_show.h"
#include "puzzle/dialogs/ui_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/score_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr int kGold = 3;
// A grade above the three star counts, reached only in a challenge.
constexpr int kCrystal = 4;
// Lets the score start counting before the trophy appears.
constexpr float kTrophyDelay = 0.8f;
// With everything shown, the panel just fills a short screen above the friends.
constexpr float kLiftOverFriends = 88;
constexpr float kQuestStripHeight = 104;

int Score() { return ScoreManager::Instance()->currentScore; }

bool IsNewestLevel() { return Globals().NowPlayLevel == NetworkManager::userInfo()->game_level; }

// Each threshold belongs to the higher count: with points at 1000, 2000 and 3000, a score of 1999
// gives 1, 2000 gives 2 and 3000 gives 3.
int StarsFor(int score) {
  const GameGlobalData& level = Globals();
  if (score >= level.star_point_1 && score < level.star_point_2) return 1;
  return score >= level.star_point_2 && score < level.star_point_3 ? 2 : kGold;
}

// The grade picks the praise and goes into the ranking, while the stars still choose the fanfare.
// Any cleared challenge has grade 4, whatever its stars.
int GradeFor(int stars) { return Globals().isChallenge ? kCrystal : stars; }

// Each history is sent before it is cleared; the other way round there would be nothing left to
// report.
void ReportItemHistories(int level) {
  FacebookManager::SendAppeventBoosterUseHistory(level);
  LocalDataManager::ClearStartItemUseHistory(level);
  FacebookManager::SendAppeventInGameItemUseHistory(level);
  LocalDataManager::ClearInGameItemUseHistory(level);
  FacebookManager::SendAppeventInGameItemPurchaseHistory(level);
  LocalDataManager::ClearInGameItemPurchaseHistory(level);
}

void ReportFinale() {
  // If the clock is set back during the finale, the difference turns negative and is reported as
  // 0.
  const auto seconds = static_cast<int>(std::max<std::int64_t>(
      0, LocalNow().ToUnixSeconds() - GameManager::Instance()->finaleTime.ToUnixSeconds()));
  FacebookManager::SendAppEventFinaleTime(seconds);
  FacebookManager::SendAppEventSKIP(UIManager::Instance()->isSkip, seconds);
}

// Only for players who are not logged in to Facebook.
void ReportGuestStep(const char* step) {
  if (!FacebookManager::Instance()->isFBLogin) FacebookManager::SendAppEventShareButton(step);
}

void GoToLobby() { CheckSuccessShare(false, false, false); }

// The question for the last level goes before the ordinary one. With or without a question, the
// way ends in the lobby.
void AskForPushThenGoToLobby() {
  const bool isLastLevel = IosPushManager::CheckLastLevelClearPushAsking(Globals().NowPlayLevel);
  if (!isLastLevel && !IosPushManager::CheckLevelClearPushAsking(Globals().NowPlayLevel))
    return GoToLobby();
  const Ref<AskPushPopup> question = AskPushPopup::Instance();
  question->popupType =
      isLastLevel ? AskPushPopup::Type::LAST_LEVEL_CLEAR : AskPushPopup::Type::LEVEL_CLEAR;
  question->ShowPopup({question, [] { GoToLobby(); }});
}

// This start skips the lobby, so the life is taken here.
void PlayAtOnce() {
  LifeManager::Instance()->RemoveOneLife();
  CheckSuccessShare(true, false, false);
}

// LevelUp has to come before PlayAtOnce, or the level just cleared would start again.
void GoOn() {
  if (!GameManager::IsShortcutOn("skip_lobby_level")) return GoToLobby();
  GameManager::LevelUp();
  PlayAtOnce();
}

}  // namespace

Widget LevelClearPopup::ScoreAndMedals() {
  const Widget score = Column(Label("LevelClear_Score").FontSize(26).Tint(kSoftInk),
                              Headline().FontSize(60).Named("Score").As(socreText));
  const Widget medals = Row(Amount("icons/medal", {}, 68).As(medalNumText),
                            Tag({}, Hue::Green).As(MedalTagObject).As(medalBuffNumText).Hidden());
  return Well(Row(score.Gap(0).Grow(),
                  medals.Gap(8).Stretch(false).Named("Medals").As(frameInlcudeLeague).Hidden()))
      .Pad(24, 10, 24, 8);
}

void LevelClearPopup::Build() {
  Panel({}, Hue::Purple,
        Column(TrophyShow::Make().As(starFx).With(
                   Icon("items/medal_buff", 80).Inside(Anchor::kBottomRight).As(ItemBuff)),
               Headline({}, Hue::Orange).Tint(BodyOf(Hue::Yellow)).As(praiseText), ScoreAndMedals(),
               Stack(QuestStrip())
                   .Named("Quests")
                   .Size(600, kQuestStripHeight)
                   .As(QuestSlotObject)
                   .Hidden(),
               Row(IconButton("icons/trophy_crystal", "LevelClear_Challenge", Hue::Blue,
                              &LevelClearPopup::OnChallengeButtonClick)
                       .As(GoldFrame),
                   Button("Button_Next", Hue::Green, &LevelClearPopup::NextButton)))
            .Gap(12));
  friendRankView = ScrollFriendRankView::AddTo(*this, kLiftOverFriends);
  // The confetti falls in front of everything on the panel.
  starFx->node->Find("Confetti")->sortingOrder = Layer::kPopups + 1;
}

void LevelClearPopup::ShowPopup() {
  // Refused during a tween and after leaving, so that nothing is reported twice on the way out.
  if (isTween || hasLeft) return;
  GameGlobalData& globals = Globals();
  ReportItemHistories(globals.NowPlayLevel);
  // A win ends the run of failures on this level; failures counted for another level are kept.
  if (globals.NowPlayLevel == globals.lastFailedLevel) {
    globals.lastFailedCount = 0;
    globals.lastFailedLevel = -1;
  }
  Open();
  globals.NowPlayLevelSuccess = true;
}

void LevelClearPopup::InitPopup() {
  GameGlobalData& globals = Globals();
  globals.isAfterClearLevel = true;
  ++globals.playCountForAd;
  FacebookManager::SendAppEventSkipButton();
  if (globals.hardLevelLoaderType != HardLevelLoaderType::NONE)
    globals.SetHardLevelLoaderType(HardLevelLoaderType::SUCCESSED);
  // Read once, before RecordClear passes on the new result. A later showing keeps both values, and
  // a negative stored value counts as 0 stars.
  if (!isShowPopup) {
    prevStarPoint = std::max(0, GameDataManager::Instance()->GetStarPoint(globals.NowPlayLevel));
    starPoint = StarsFor(Score());
  }

  ItemBuff->SetActive(LifeManager::Instance()->isMedalBuff == 1);
  // The challenge is offered for three stars on an older level, once the player has reached
  // challengeLevel, and not from within a challenge.
  GoldFrame->SetActive(NetworkManager::userInfo()->game_level >= globals.challengeLevel &&
                       starPoint == kGold && !IsNewestLevel() && !globals.isChallenge);
  ShowQuests();
  titleText->text = Tr("Common_Level", globals.NowPlayLevel);
  praiseText->text = Tr(fmt::format("LevelClear_Praise_{}", GradeFor(starPoint)));
  // Everything above may be repeated to refresh the panel. What follows would record the clear a
  // second time.
  if (std::exchange(isShowPopup, true)) return;
  RecordClear();
  Celebrate();
}

void LevelClearPopup::RecordClear() {
  ReportFinale();
  ReportGuestStep("0");
  NetworkManager::Instance()->RefreshRankData(Globals().NowPlayLevel, Score(), GradeFor(starPoint));
}

void LevelClearPopup::Celebrate() {
  const GameGlobalData& globals = Globals();
  StartRoutine(ShowScore(socreText, Score()));
  friendRankView->SetLevel(globals.NowPlayLevel);
  // Medals need a connection and a league. A challenge earns them at any level, normal play only
  // from the first league level on.
  const bool earnsMedals = !NetworkManager::IsOffLine() && IsPlayerInLeague() &&
                           (globals.isChallenge || globals.NowPlayLevel >= FirstLeagueLevel());
  // CreditMedals runs only if medals are due, and it runs for older levels too, which is why it is
  // not part of the condition below. Without medals, the clear counts as an improvement.
  const bool isImprovement = !earnsMedals || CreditMedals();
  StartRoutine(ShowFX(isImprovement && IsNewestLevel() &&
                      globals.NowPlayLevel < globals.trophy_fx_skip_limit_level));
}

Routine LevelClearPopup::ShowFX(bool withFlourish) {
  constexpr std::array kFanfares{SoundCommon::BRONZE_TROPHY_CLEAR, SoundCommon::SILVER_TROPHY_CLEAR,
                                 SoundCommon::GOLD_TROPHY_CLEAR};
  co_await Wait(kTrophyDelay);
  // The player may have left during the delay.
  if (hasLeft) co_return;
  // 1 to 3 stars map to places 0 to 2; at() would throw for any other count.
  AudioManager::PlayEffect(kFanfares.at(starPoint - 1));
  starFx->Play(starPoint, GradeFor(starPoint));
  if (withFlourish) AudioManager::PlayEffect(SoundCommon::BRONZE_TROPHY_CLEAR);
}

// Answers false and changes nothing if the popup cannot close now, so callers do their reporting
// only after a true. The action runs last, when the honour display and the friends are already put
// away.
bool LevelClearPopup::CloseForGood(Action then) {
  const Action closed(this, [this, then] {
    GameManager::Instance()->HonorUI->SetActive(false);
    friendRankView->OnClose();
    then();
  });
  if (!CloseThen(closed)) return false;
  // An assignment, not a comparison: it marks the popup as left and returns true.
  return hasLeft = true;
}

void LevelClearPopup::Close() {
  // A second tap during closing stops here and sends no second report.
  if (!CloseForGood({this, [] { AskForPushThenGoToLobby(); }})) return;
  ReportGuestStep("2");
  GoodsEarnManager::Instance()->CancelEarnEffect();
  FacebookAppEvent();
}

void LevelClearPopup::NextButton() {
  if (!CloseForGood({this, [] { GoOn(); }})) return;
  ReportGuestStep("3");
  FacebookAppEvent();
}

void LevelClearPopup::CloseToChallenge() {
  if (!CloseForGood({this, [] { PlayAtOnce(); }})) return;
  // Set only once the closing is accepted, so that a refused tap does not turn the level into a
  // challenge.
  Globals().isChallenge = true;
  Globals().showCrystalEarn = false;
  Globals().crystalAccess = GameGlobalData::CrystalAccess::CHALLENGE;
}

// Makes the cleared level an older one: at level 20, game_level goes from 20 to 21. A second call
// then finds that 20 is no longer the newest and adds nothing.
void LevelClearPopup::LevelUpForChallenge() {
  if (!isTween && IsNewestLevel()) ++NetworkManager::userInfo()->game_level;
}

// Sent only while isFirstAppEvent is set. For level 7, the text is the step prefix followed by
// "-3. Level 7 : Cleared".
void LevelClearPopup::FacebookAppEvent() {
  if (!FacebookManager::Instance()->isFirstAppEvent) return;
  const int level = Globals().NowPlayLevel;
  InitialLaunchFunnelManager::SendAppEvent(fmt::format(
      "{}-3. Level {} : Cleared", InitialLaunchFunnelManager::StepPrefix(level), level));
}
