/*
 * Stores the waiting ids in a vector in the run state, next to the displayed id. The back of the
 * vector is served first, and the other calls rest on GetIndex and GetPopupCount for their checks.
 */
#include "ui/popup_define.h"

#include <algorithm>
#include <string>
#include <vector>

#include "engine/log.h"
#include "engine/run.h"

namespace {

struct PopupQueue {
  std::vector<int> listPopup;
  int currentPopupState = 0;
};

std::vector<int>& Queue() { return RunState<PopupQueue>().listPopup; }

}  // namespace

void POPUP_DEFINE::Add(int popupID) {
  if (!IsContain(popupID)) Queue().push_back(popupID);
}

void POPUP_DEFINE::PushLast(int popupID) {
  // With 4, 7, 9 queued, PushLast(4) gives 7, 9, 4.
  Remove(popupID);
  Queue().push_back(popupID);
}

void POPUP_DEFINE::MoveLast(int popupID) {
  if (IsContain(popupID)) PushLast(popupID);
}

void POPUP_DEFINE::Insert(int index, int popupID) {
  // With two ids queued, index 9 is clamped to 2, the back, so the new id is shown next.
  Queue().insert(Queue().begin() + std::clamp(index, 0, GetPopupCount()), popupID);
}

void POPUP_DEFINE::Remove(int popupID) {
  // Takes out the match nearest the front; a duplicate further back stays.
  if (IsContain(popupID)) Queue().erase(Queue().begin() + GetIndex(popupID));
}

void POPUP_DEFINE::Clear() { Queue().clear(); }

int POPUP_DEFINE::GetNextPopup() {
  const int next = PeekPopup();
  // The check is needed because pop_back on an empty vector is undefined.
  if (!IsEmpty()) Queue().pop_back();
  return next;
}

int POPUP_DEFINE::PeekPopup() { return IsEmpty() ? POPUP_NONE : Queue().back(); }

int POPUP_DEFINE::GetIndex(int popupID) {
  const auto found = std::ranges::find(Queue(), popupID);
  return found == Queue().end() ? -1 : static_cast<int>(found - Queue().begin());
}

int POPUP_DEFINE::GetPopupCount() { return static_cast<int>(Queue().size()); }

int& POPUP_DEFINE::POPUP_STATE() { return RunState<PopupQueue>().currentPopupState; }

void POPUP_DEFINE::Print() {
  std::string lines;
  for (int i = 0; i < GetPopupCount(); ++i) lines += fmt::format("[{0}] : {1}\n", i, Queue()[i]);
  if (!lines.empty()) LogInfo("{}", lines);
}

void POPUP_DEFINE::Log() {
  for (int i = 0; i < GetPopupCount(); ++i) LogInfo("[POPUP_QUEUE] {0}  ID : {1}", i, Queue()[i]);
}
