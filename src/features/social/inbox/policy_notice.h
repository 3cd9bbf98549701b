// The news of a changed privacy policy, at the top of the inbox. Reading on counts as accepting it.
#pragma once

#include "engine/component.h"

class Text;
class Widget;

class PolicyNotice final : public Component {
 public:
  static Widget Make();
  // Nobody is asked to accept a policy that has no address.
  static bool HasPolicy();

  void InitGDPR(bool isDue);

 private:
  Widget Notice();
  Widget Information();
  Widget DeveloperBlock();
  void ReadMore();
  void CloseInformation();
  void ForgetAcceptance();
  void Show(bool notice, bool information);

  Ref<Node> goTopGDPRNotice;
  Ref<Node> goGDPRInfo;
  Ref<Node> goTestRoot;
  Ref<Text> txtStatus;
};
