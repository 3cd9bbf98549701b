/*
 * Takes the webhook address once, at creation; each press posts the text shown at that moment, or
 * an empty one without a LogString.
 */
#include "analytics/sr_log_send_to_jandi.h"

#include "analytics/jandi_app_event.h"
#include "engine/draw/text.h"
#include "engine/run.h"
#include "platform/configuration.h"

void SRLogSendToJandi::OnCreate() { url = Service<Configuration>().logWebhookUrl; }

void SRLogSendToJandi::OnPressSendToJandi() const {
  JandiAppEvent{"Debug Log Trace", "#FF9966", {{"Log", LogString ? LogString->text : ""}}}.Post(
      url);
}
