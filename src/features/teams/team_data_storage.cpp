/*
 * Keeps the store's node from scene to scene, and sends the signal that the player's team has
 * changed. Assigning the public fields does not send it.
 */
#include "features/teams/team_data_storage.h"

#include "core/signal_manager.h"
#include "engine/scene.h"

void TeamDataStorage::OnCreate() { KeepAcrossScenes(*node); }

void TeamDataStorage::DispatchMyInfoChange() {
  SignalManager<std::string>::Notify(TeamSingalTypes::MY_TEAM_INFO_CHANGE, {});
}
