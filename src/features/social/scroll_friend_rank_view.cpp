#include "features/social/scroll_friend_rank_view.h"

#include "engine/log.h"

void ScrollFriendRankView::SetLevel(int) { NotBuiltYet(); }

void ScrollFriendRankView::OnClose() { NotBuiltYet(); }
