// One friend in a picker: a picture, a name and a tick box. A tap anywhere on the row ticks it.
#pragma once

#include <string>

#include "engine/callback.h"
#include "engine/component.h"

struct FB_Friends_Data;
class Text;
class ToggleButton;
class UIPortrait;

class InviteListItem final : public Component {
 public:
  using OnToggle = Callback<const std::string&, bool>;

  enum class Type { Invite, AskLife, SendLife };

  void SetItem(const FB_Friends_Data& fbFriensData, OnToggle onValueChanged,
               bool defaultToggleValue, Type type);
  // A request to this friend alone. No row shows a button for it at present.
  void OnPressSendButton() const;

 private:
  void OnCreate() override;
  void OnValueChanged(bool toggle);

  Ref<Text> TextName;
  Ref<UIPortrait> ImageProfile;
  Ref<ToggleButton> toggleCheck;
  Ref<Node> HeartIcon;
  OnToggle eventToogle;
  std::string userID;
  Type messageType = Type::Invite;
};

using SendLifeItem = InviteListItem;
