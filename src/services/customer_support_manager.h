// Opens the pages of the help desk.
#pragma once

class CustomerSupportManager {
 public:
  static void ShowSupportRequest();
  static void ShowHelpCenter();
};
