// The age gate. It asks for the player's age once, at the first title, and keeps it on the device.
// The age decides which advertisements suit them and whether they may sign in to the social
// network.
#pragma once

#include "engine/callback.h"

enum class Enum_AgeGrade { None, Unter13, Teen, MaturAudience };

class GoogleFamilyPolicyManager {
 public:
  static constexpr const char* GFPKey = "GFPAgeGrade";  // Holds the age, despite its name.
  static constexpr const char* GFPRegDataKey = "GFPAgeGradeRegDate";

  // Answers at once when the age is known, and otherwise once the player has given it.
  static void CheckGoogleFamilyPolicy(Callback<Enum_AgeGrade> onResultCallback);
  static void SaveAge(int age);

  static Enum_AgeGrade GetAgeGrade(int age);
  // Allows for the years that have passed since the age was given.
  static Enum_AgeGrade GetSavedAgeGrade();
  // Goes by the age as it was given.
  static bool IsOver13Age();
};
