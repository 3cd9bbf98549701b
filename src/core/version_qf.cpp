/*
 * Keeps the build's identity across scenes and sets its device text.
 */
#include "core/version_qf.h"

#include "engine/log.h"
#include "engine/scene.h"

void Version_QF::OnCreate() {
  KeepAcrossScenes(*node);
  deviceText = "android";
  LogInfo("[Version] Device: {}", deviceText);
}
