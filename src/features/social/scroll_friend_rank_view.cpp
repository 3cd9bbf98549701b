/*
 * Shifts the dialog's main panel by the given lift and adds a strip component under its switch
 * node.
 */
#include "features/social/scroll_friend_rank_view.h"

#include "engine/log.h"
#include "ui/popup.h"

ScrollFriendRankView& ScrollFriendRankView::AddTo(Popup& dialog, float lift) {
  dialog.Main->position.y += lift;
  return dialog.Switch->AddChild("Friends").Add<ScrollFriendRankView>();
}

void ScrollFriendRankView::SetLevel(int) { NotBuiltYet(); }

void ScrollFriendRankView::OnClose() { NotBuiltYet(); }
