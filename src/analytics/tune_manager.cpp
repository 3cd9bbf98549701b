/*
 * Hands the configured key to the attribution SDK and stores the conversion data that its callback
 * brings; with an empty key the SDK is not initialised at all.
 */
#include "analytics/tune_manager.h"

#include "engine/scene.h"
#include "platform/attribution_sdk.h"
#include "platform/configuration.h"

void TuneManager::OnCreate() { KeepAcrossScenes(*node); }

void TuneManager::OnStart() {
  const std::string& key = Service<Configuration>().attributionKey;
  if (key.empty()) return;
  AttributionSdk& sdk = Service<AttributionSdk>();
  sdk.Init(key, {this, [](const std::string& data) {
                   RunState<AppsFlyerTrackerCallbacks>().didReceiveConversionData(data);
                 }});
  sdk.SetAppID("com.brindles.fennelwick");
}
