// Opens the pages of the help desk.
#pragma once

class CustomerSupportManager {
 public:
  // Until it is, no button may lead to it.
  static bool IsAvailable();

  static void ShowSupportRequest();
  static void ShowHelpCenter();
};
