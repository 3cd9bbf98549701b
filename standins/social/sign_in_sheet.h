// The stand-in social network's page for signing in. All that the account needs is a name, by which
// its friends will know it.
#pragma once

#include <string>
#include <string_view>

#include "engine/callback.h"
#include "engine/component.h"

class PushButton;
class TextField;

class SignInSheet final : public Component {
 public:
  // `onAnswer` gets the name, or nothing when the player does not sign in.
  static void Show(std::string_view suggestedName, Callback<const std::string&> onAnswer);

 private:
  std::string Name() const;
  void CheckName();
  void Submit();

  Ref<TextField> field;
  Ref<PushButton> signInButton;
};
