/*
 * Chooses between going straight to the loading dialog and showing an invitation first, which
 * receives the same step as its closing action.
 */
#include "features/social/share/share_check.h"

#include "engine/scene.h"
#include "features/social/share/success_share_popup.h"
#include "lobby/meta_contents_manager.h"
#include "puzzle/dialogs/in_game_loading_popup.h"

void CheckSuccessShare(bool isRestart, bool isTreasure, bool isChampLeague) {
  using enum SuccessSharePopup::ShareType;
  const Action goOn(&CurrentScene(), [=] {
    InGameLoadingPopup::Instance()->ShowPopup(isRestart, isTreasure, isChampLeague);
  });
  HWShareConditionManager& share = MetaContentsManager::Instance()->hwShareManager;
  if (!share.IsActivated()) return goOn();

  const ConditionCounter& clears = isTreasure      ? share.TreasureSuccess
                                   : isChampLeague ? share.ChampSuccess
                                                   : share.NormalSuccess;
  ConditionCounter& failures = isTreasure      ? share.TreasureFail
                               : isChampLeague ? share.ChampFail
                                               : share.NormalFail;
  const bool isStreak = clears.IsMultipleOf();
  // A streak of clears takes precedence, and the failures then stay counted for a later clear.
  if (!isStreak && failures.IsGreater()) {
    // Read before Reset, because the popup's text needs the number.
    const int count = failures.Count();
    failures.Reset();
    return SuccessSharePopup::Instance()->ShowPopup(CONTINUOUS_FAIL, count, goOn);
  }
  if (!isStreak && !share.IsNoMoreMoveClear()) return goOn();
  // A last-move clear decides the type even during a streak, but the count is kept: a streak of 3
  // ending on the last move gives NO_MORE_MOVE with 3.
  SuccessSharePopup::Instance()->ShowPopup(
      share.IsNoMoreMoveClear() ? NO_MORE_MOVE : CONTINUOUS_SUCCESS, isStreak ? clears.Count() : 0,
      goOn);
}
