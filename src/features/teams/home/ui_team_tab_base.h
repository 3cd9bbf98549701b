// A page of one of the two team homes, with its switch in the tab bar.
#pragma once

#include "engine/component.h"
#include "ui/theme.h"

class ToggleButton;

class UITeamTabBase : public Component {
 public:
  struct Entry {
    UITeamTabBase& tab;
    const char* title;
  };

  // The tab of that type, in a node of its own that stays on while its page is hidden.
  template <class Tab>
  static Entry Make(Ref<Tab>& tab, const char* title) {
    tab = Stack().Named(std::string(title) + "_Page").Stretch().GetNode().Add<Tab>();
    return {*tab, title};
  }
  // The tab bar above the pages.
  static Widget Frame(std::initializer_list<Entry> entries);

  void Choose();
  // At each opening of its home.
  virtual void Reset() {}

 protected:
  static constexpr float kPageHeight = 880;

  virtual Widget BuildPage() = 0;
  bool IsPageShown() const { return ActiveObject->IsActiveSelf(); }

 private:
  void CheckTabState(bool isOn) { isOn ? TabOn() : TabOff(); }
  void TabOn() { ActiveObject->SetActive(true); }
  void TabOff() { ActiveObject->SetActive(false); }

  Ref<ToggleButton> toggle;
  Ref<Node> ActiveObject;
};
