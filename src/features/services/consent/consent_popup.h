// What the dialogs that ask for age or consent have in common. They stand outside the popup queue,
// over whatever is open, and only an answer closes them.
#pragma once

#include "platform/device.h"
#include "ui/popup_singleton.h"

// Hidden while the page has no address.
inline Widget PageLink(Wording words, const std::string& address) {
  return Link(std::move(words), [address] { Service<Device>().OpenURL(address); })
      .Hidden(address.empty());
}

template <class T>
class ConsentPopup : public PopupSingleton<T> {
 public:
  void OnBackKey() override {}

 protected:
  ConsentPopup() : PopupSingleton<T>(Popup::kNoPopupId) {}

  Widget Question(Wording title, Hue hue, Widget content) {
    return this->Panel(std::move(title), hue, content, {.closeButton = false});
  }
  void Ask() { this->Open({.blocker = false}); }
  // True for the first answer only.
  bool Dismiss() { return this->CloseThen({}); }
};
