// Where a guest chooses the name that other players see. A name that will not do is explained, and
// stays in the field to be corrected.
#pragma once

#include <string>
#include <string_view>

#include "ui/popup_singleton.h"

class TextField;
struct UserChangeName;

class ProfileNamePopup final : public PopupSingleton<ProfileNamePopup> {
 public:
  ProfileNamePopup() : PopupSingleton(kNoPopupId) {}

  // The player's first name on the social network, their chosen name, or one made from their id.
  static std::string ShownName();
  // The text key of what is wrong with a name, before and after the server has seen it; or null.
  static const char* ComplaintAbout(std::string_view name);
  static const char* ComplaintAbout(const UserChangeName& verdict);

  // Takes away a complaint first, if one is showing.
  void Close() override;

 private:
  void Build() override;
  void InitPopup() override;
  void OnOpened() override;
  void ChangeUserName();
  void SuccessChangeName(const UserChangeName& verdict);
  void FailChangeName();
  void ShowError(std::string_view key);
  void CloseErrorObject();

  Ref<Text> subInputString;
  Ref<TextField> inputNameField;
  Ref<Node> ErrorObject;
  Ref<Text> errorText;
  Subscription errorTimer;
};
