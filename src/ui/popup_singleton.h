// The base of every dialog: a Popup of which a scene has one. Instance() makes it on first use,
// hidden and without side effects. Deriving from this also lets the popup queue find it by its
// name.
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
      LogError("[POPUP_QUEUE] {} cannot be opened by id {}", kRoute.name, popupID);
    }
  }

 protected:
  explicit PopupSingleton(int id) { this->popupID = id; }
  // Mentioning the route is what makes the compiler emit it.
  ~PopupSingleton() override { static_cast<void>(&kRoute); }

 private:
  static void Show(int popupID) { static_cast<Popup&>(*Instance()).ShowFromQueue(popupID); }
  static void Back(int /*popupID*/) {
    if (const Ref<Popup> dialog = PopupSingleton::Existing()) dialog->OnBackKey();
  }

  static inline const PopupRoute kRoute{TypeName(typeid(T)), &Show, &Back};
};
