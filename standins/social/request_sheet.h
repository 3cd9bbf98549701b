// The stand-in social network's dialog for a request: what is sent and to whom, with Send and
// Cancel. A request that names nobody lets the player tick the recipients.
#pragma once

#include <string>
#include <vector>

#include "engine/callback.h"
#include "engine/component.h"
#include "platform/social_sdk.h"

class PushButton;
class Text;

class RequestSheet final : public Component {
 public:
  // `onAnswer` gets the recipients, or none when the request is cancelled.
  static RequestSheet& Show(const SocialRequest& request,
                            Callback<const std::vector<std::string>&> onAnswer);

  // The sheet opens before it knows anybody, and hears of them from a friend list.
  void AddPeople(const SocialResult& list, bool arePlaying);

 private:
  void AddChoice(const std::string& id, const std::string& name, bool isPlaying);
  void Choose(const std::string& id, bool isChosen);

  std::vector<std::string> recipients;
  bool isPicking = false;
  Ref<Text> names;
  Ref<Node> choices;
  Ref<PushButton> sendButton;
};
