// A scene's table from popup id to dialog. Its rows name the dialogs' types:
//
//   constexpr DialogRoute kDialogs[] = {Route<QuitPopup>(Id::POPUP_QUIT, kBackKey), ...};
#pragma once

#include <span>

#include "ui/popup.h"

// Whether the queue may open an id's dialog, and whether the back key reaches it.
enum DialogWays { kQueue = 1, kBackKey = 2, kBothWays = kQueue | kBackKey };

// A screen that is no Popup has a row with functions of its own. Either may be null.
struct DialogRoute {
  int id;
  void (*show)(int popupID);
  void (*back)();
};

// Opens the dialog as the queue does.
template <class Dialog>
void ShowById(int popupID) {
  static_cast<Popup&>(*Dialog::Instance()).ShowFromQueue(popupID);
}

template <class Dialog>
void PassBackKey() {
  if (const Ref<Popup> dialog = Dialog::Existing()) dialog->OnBackKey();
}

template <class Dialog>
constexpr DialogRoute Route(int id, DialogWays ways = kBothWays) {
  return {id, ways & kQueue ? &ShowById<Dialog> : nullptr,
          ways & kBackKey ? &PassBackKey<Dialog> : nullptr};
}

// Both do nothing for an id that has no such way in the table. A dialog without an id needs no row:
// while it is in front, the back key is its own.
void ShowRoute(std::span<const DialogRoute> table, int popupID);
void PassBackKey(std::span<const DialogRoute> table, int popupID);
