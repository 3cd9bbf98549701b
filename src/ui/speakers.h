// The two friends who explain the game, Dulcie and Bramble, each in three poses.
#pragma once

#include <array>
#include <optional>

struct Speaker {
  const char* nameKey;
  const char* portrait;
};

// By a tutorial step's `character_index`.
inline std::optional<Speaker> SpeakerOf(int characterIndex) {
  constexpr const char* strID_Bunny = "Common_Character_Name_Bunny";
  constexpr const char* strID_Teddy = "Common_Character_Name_Teddy";
  constexpr std::array charImage{"mascot/wave",       "mascot/bear_wave", "mascot/cheer",
                                 "mascot/bear_cheer", "mascot/surprised", "mascot/bear_surprised"};
  if (characterIndex < 0 || characterIndex >= std::ssize(charImage)) return std::nullopt;
  return Speaker{characterIndex % 2 == 0 ? strID_Bunny : strID_Teddy, charImage[characterIndex]};
}
