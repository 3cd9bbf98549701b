/*
 * Adds dialog nodes under the layer's popup root, each filling its parent.
 */
#include "ui/popup_manager.h"

#include "ui/popup_layer.h"

Node& PopupManager::MakePopupObject(std::string popup) {
  Node& node = PopupLayer::Instance()->popupRoot->AddChild(std::move(popup));
  node.fillsParent = true;
  return node;
}
