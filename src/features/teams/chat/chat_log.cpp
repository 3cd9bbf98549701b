/*
 * Shows a team's chat as rows that stack upwards from the newest, which lies at offset 0. Messages
 * wait in two queues, and OnFrame turns at most one of each into a row per frame. PlaceRows must
 * run after each change to the rows, since it sets their positions and the height that can be
 * scrolled.
 */
#include "features/teams/chat/chat_log.h"

#include "engine/input/touchable.h"
#include "engine/timer.h"
#include "features/teams/chat/chat_rows.h"
#include "ui/widgets/box.h"
#include "ui/widgets/scroll_view.h"

namespace {

constexpr float kMargin = 10;
constexpr float kScrollDelay = 0.2f;
constexpr float kScrollSeconds = 0.25f;
// Rows are kept ready this many views ahead, so that a quick flick does not run out of them.
constexpr float kViewsReady = 3;
constexpr std::size_t kMostMessages = 300;

void KeepLatest(std::deque<TeamChatMessage>& messages, std::size_t count) {
  while (messages.size() > count) messages.pop_front();
}

}  // namespace

Widget ChatLog::Make() {
  const Widget widget = Widget("ChatLog").Stretch();
  widget.GetBox().fillsHeight = true;
  Node& node = widget.GetNode();
  auto& log = node.Add<ChatLog>();
  log.view = node.Add<ScrollView>(ScrollView::Direction::Up);
  log.view->onDragBegin.Add(&log, &ChatLog::CloseMyHeartTooltip);
  node.Get<Touchable>()->onClick = {&log, &ChatLog::CloseMyHeartTooltip};
  return widget;
}

void ChatLog::ShowHistory(std::vector<TeamChatMessage> history) {
  for (const auto& row : std::exchange(listChatItems, {})) {
    row->node->SetActive(false);
    row->node->Destroy();
  }
  // Waiting messages belong to the log that is being replaced, so they go too.
  newer.clear();
  older.assign(std::make_move_iterator(history.begin()), std::make_move_iterator(history.end()));
  KeepLatest(older, kMostMessages);
  PlaceRows();
  view->JumpToStart();
}

void ChatLog::AddChatItem(TeamChatMessage message) {
  newer.push_back(std::move(message));
  KeepLatest(newer, kMostMessages);
}

UITeamChatMyHeartMsgItem* ChatLog::MyRequest() const {
  for (const auto& row : listChatItems) {
    // Rows run from newest to oldest, so the first match is the latest request.
    if (auto* request = row->node->Get<UITeamChatMyHeartMsgItem>()) return request;
  }
  return nullptr;
}

void ChatLog::ShowNext() {
  TeamChatMessage message = std::move(newer.front());
  newer.pop_front();
  const bool isNote = message.type < TEAM_CHAT_MSG_TYPE::NORMAL;
  // Less than one unit from the newest end still counts as being there.
  const bool wasAtEnd = view->Offset() < 1;
  listChatItems.emplace_front(MakeRow(std::move(message)));
  DropOldest();
  PlaceRows();
  // What the player is reading stays where it is, for now.
  view->JumpTo(view->Offset() + listChatItems.front()->Height());
  // A join or leave note does not pull a player away from older messages, but a real message or a
  // life request does.
  if (isNote && !wasAtEnd) return;
  AfterRealTime(this, kScrollDelay, [this] { view->GlideTo(0, kScrollSeconds); });
}

void ChatLog::DropOldest() {
  // One row is added at a time, so dropping one is enough.
  if (listChatItems.size() > kMostMessages) {
    listChatItems.back()->node->Destroy();
    listChatItems.pop_back();
  }
  // Rows and unmade messages share the limit: with 121 rows, 179 older messages may stay. The row
  // count is at most 300 by now, so the unsigned subtraction cannot wrap.
  KeepLatest(older, kMostMessages - listChatItems.size());
}

UITeamChatItemBase& ChatLog::MakeRow(TeamChatMessage message) {
  return UITeamChatItemBase::Make(*view->content, std::move(message), node->Size().x - 2 * kMargin);
}

void ChatLog::PlaceRows() {
  // Positions count up from the bottom: rows of height 90 and 60 start at 10 and 100, and the
  // content is 160 high.
  float y = kMargin;
  for (const auto& row : listChatItems) {
    row->node->position.y = y;
    y += row->Height();
  }
  view->content->size = {node->Size().x, y};
}

void ChatLog::OnFrame() {
  if (!newer.empty()) ShowNext();
  const float bottom = view->Offset();
  const float height = view->GetViewSize();
  // With a view 1000 high at offset 500, rows are made until the content reaches 3500.
  if (!older.empty() && view->content->size.y < bottom + kViewsReady * height) {
    listChatItems.emplace_back(MakeRow(std::move(older.back())));
    older.pop_back();
    PlaceRows();
  }
  for (const auto& row : listChatItems) {
    const float y = row->node->position.y - bottom;
    // Rows within a quarter of a view beyond either edge stay active. In a view 1000 high, that is
    // from -250 to 1250.
    row->SetActiveteRoot(y + row->Height() > -height / 4 && y < height * 5 / 4);
  }
}

void ChatLog::CloseMyHeartTooltip() {
  for (const auto& row : listChatItems) row->CloseTooltip();
}
