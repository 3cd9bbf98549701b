/*
 * Keeps the node across scene changes, so changed settings survive them.
 */
#include "core/publish_setting.h"

#include "engine/scene.h"

void PublishSetting::OnCreate() { KeepAcrossScenes(*node); }
