// The lives that wait in the player's inbox.
#pragma once

#include <algorithm>

#include "feature.h"
#include "features/social/life_message.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"

// A gift without a sender's id counts as coming from friends.
inline Feature GiverOf(const MessageInfo_Json& gift) {
  return gift.sender_cid.empty() ? Feature::Friends : Feature::Teams;
}

inline std::vector<MessageInfo_Json> GiftsWaiting() {
  std::vector<MessageInfo_Json> gifts = NetworkManager::messageList();
  // This filters a copy, so the network manager's own list keeps its other messages.
  std::erase_if(gifts, [](const auto& gift) { return gift.message_form != LifeMessage::kGift; });
  return gifts;
}

inline auto GiftsFrom(Feature giver) { return std::ranges::count(GiftsWaiting(), giver, GiverOf); }

// Unlimited lives leave no room either, even when the count is not full.
inline bool HasRoomForLife() {
  const LifeManager& lives = *LifeManager::Instance();
  return !lives.IsLifeFull() && lives.isFreeLife == 0;
}
