// The base of every dialog: a Popup of which a scene has one. Instance() makes it on first use,
// hidden and without side effects.
#pragma once

#include <type_traits>

#include "core/singleton.h"
#include "ui/popup.h"
#include "ui/popup_manager.h"

// Dialogs that share their code name the Popup that holds it as `Base`.
template <class T, class Base = Popup>
class PopupSingleton : public SingleInstance<T, Base> {
 public:
  static Ref<T> Instance() {
    return PopupSingleton::FindOrMake(
        [] { PopupManager::MakePopupObject(TypeName(typeid(T))).template Add<T>(); });
  }

  // A dialog whose ShowPopup needs arguments overrides this.
  void ShowFromQueue(int popupID) override {
    if constexpr (requires(T& dialog) { dialog.ShowPopup(); }) {
      static_cast<T*>(this)->ShowPopup();
    } else if constexpr (requires(T& dialog) { dialog.ShowPopup(Action()); }) {
      static_cast<T*>(this)->ShowPopup(Action());
    } else {
      LogError("[POPUP_QUEUE] {} cannot be opened by id {}", TypeName(typeid(T)), popupID);
    }
  }

 protected:
  explicit PopupSingleton(int id) { this->popupID = id; }
};
