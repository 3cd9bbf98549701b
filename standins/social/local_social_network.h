// Stands in for the social network. Signing in always leads to one local account, which asks for
// a name but no password, and grants whatever is asked of it. Its friends are known to the stand-in
// server.
#pragma once

#include "platform/social_sdk.h"
#include "standins/event_recorder.h"

class LocalSocialNetwork final : public SocialSdk, public EventRecorder {
 public:
  enum class LoginOutcome { Success, Cancelled, Error, NoUser };

  explicit LocalSocialNetwork(std::string serverHost) : serverHost(std::move(serverHost)) {}

  void Init(Action onCompleted, Callback<bool> onGameShown) override;
  bool IsInitialized() const override { return isInitialized; }
  void ActivateApp() override { ++activations; }
  void LogIn(const std::vector<std::string>& readPermissions,
             Callback<const SocialResult&> onResult) override;
  void LogOut() override;
  bool IsLoggedIn() const override;
  std::string AccessToken() const override;
  void GraphGet(std::string_view path, Callback<const SocialResult&> onResult) override;
  void AppRequest(const SocialRequest& request, Callback<const SocialResult&> onResult) override;
  void LogAppEvent(std::string_view name, std::optional<float> valueToSum,
                   const EventFields& parameters) override;

  LoginOutcome loginOutcome = LoginOutcome::Success;
  bool declinesPermissions = false;
  bool failsToInitialize = false;
  bool isInitialized = false;
  int activations = 0;

 private:
  void Grant(const std::vector<std::string>& permissions, Callback<const SocialResult&> onResult);
  void FetchPeople(std::string_view path, Callback<const SocialResult&> onResult) const;

  std::string serverHost;
  int requestsSent = 0;
};
