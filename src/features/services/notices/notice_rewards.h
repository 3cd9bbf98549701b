// The reward ids of a notice that are not items. The timed ones count seconds.
#pragma once

namespace NoticeReward {

inline constexpr int kCoins = 9;
inline constexpr int kUnlimitedLives = 11;
inline constexpr int kMedalBuff = 13;

constexpr bool IsUnlimitedLives(int id) { return id == 10 || id == kUnlimitedLives; }
constexpr bool IsTimed(int id) { return IsUnlimitedLives(id) || id == kMedalBuff; }

}  // namespace NoticeReward
