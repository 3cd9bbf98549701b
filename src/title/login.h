// The title. It takes the player through the age gate, consent and the update notice, offers a new
// player the two ways to log in, and moves on once there is game data, be it the server's or the
// copy on the device: into level 1, or to the lobby. Only a compulsory update stops it for good.
#pragma once

#include <string>

#include "core/singleton.h"

class PushButton;
class Scene;

void BuildLoginScene(Scene& scene);

class Login final : public Singleton<Login> {
 public:
  // Seconds that the authentication gets before the game starts without it.
  static constexpr float LoginTimeout = 20;

  // Shows either the buttons or the loading animation.
  void SetActiveButton(bool showButtons);
  void LoginWithFB();
  void LoginWithGuest();

  // Fills an empty store from the copy on the device, whereupon a waiting title moves on. Safe in
  // any scene: data that is in use is never replaced.
  static void StartWithPreviousGameInitData();

  bool IsLeaving() const { return isLeaving; }

 private:
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  void OnAgeKnown();
  Routine CheckConsent();
  void OnGDPRAccepted();
  void moveToLobby();

  void FBCallBack();
  Routine LogIn(std::string loadingStep);

  Routine CoWaitingForMoveToLobby();
  Routine GoToMain();
  Routine LoadScene(std::string sceneName);

  Ref<PushButton> LoginButton;
  Ref<Node> GuestButton;
  Ref<Node> LoadingAnimation;
  Ref<Node> devObject;
  bool isLeaving = false;
};
