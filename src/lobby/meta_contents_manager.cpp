#include "lobby/meta_contents_manager.h"

#include "engine/scene.h"

void MetaContentsManager::OnCreate() { KeepAcrossScenes(*node); }
