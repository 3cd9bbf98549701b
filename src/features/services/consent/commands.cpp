// The player's acceptance of the privacy policy has to reach the server, however late.
#include "core/game_global_data.h"
#include "engine/timer.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "platform/settings_store.h"

namespace {

constexpr float kSecondsBetweenAttempts = 60;
constexpr std::string_view kUnsentStatus = "UnsentGDPRStatus";

}  // namespace

// The status is stored before anything is sent, so it outlives a restart, and only a successful
// answer deletes it. Without a user id or a connection, or after a failure, BackgroundSave calls
// back here a minute later, and this repeats until the status is stored on the server.
void NetworkManager::UploadGDPRStatus(int status) {
  Service<SettingsStore>().SetInt(kUnsentStatus, status);
  if (!HasUserId() || IsOffLine()) return BackgroundSave(status);
  SetGDPR(status, {this, [this, status](bool isStored) {
                     if (!isStored) return BackgroundSave(status);
                     Service<SettingsStore>().DeleteKey(kUnsentStatus);
                   }});
}

// Picks up a status that an earlier run stored but did not get through; without the key it does
// nothing.
void NetworkManager::ResumeGDPRUpload() {
  const auto& settings = Service<SettingsStore>();
  if (settings.HasKey(kUnsentStatus)) UploadGDPRStatus(settings.GetInt(kUnsentStatus));
}

void NetworkManager::SetGDPR(int status, Callback<bool> onAnswer) {
  // A failed request and a reply that reports no success both reach the caller as false, so both
  // lead to another attempt.
  const auto failed = [onAnswer](const std::string& error) {
    LogInfo("[GDPR] {}", error);
    onAnswer(false);
  };
  Request(Command("set_gdpr").Set("status", status).Set("locale", Globals().gdprLocale),
          {this, [onAnswer](const Reply& reply) { onAnswer(reply.Succeeded()); }}, {this, failed});
}

void NetworkManager::BackgroundSave(int status) {
  After(this, kSecondsBetweenAttempts, [this, status] {
    // A game init may have taken it along meanwhile.
    if (Service<SettingsStore>().HasKey(kUnsentStatus)) UploadGDPRStatus(status);
  });
}
