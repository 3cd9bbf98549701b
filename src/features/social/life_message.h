// The `message_type` of a message about a life, and its two values of `message_form`.
#pragma once

namespace LifeMessage {

inline constexpr int kType = 1;
inline constexpr int kGift = 1;
inline constexpr int kRequest = 2;

}  // namespace LifeMessage
