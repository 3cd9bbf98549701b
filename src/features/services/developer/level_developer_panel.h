// The testers' panel of a level: it wins, loses, reshapes or restarts the level, opens its dialogs
// and uploads pictures of it. What would change the board works only while it waits for a move.
#pragma once

#include "features/services/developer/developer_panel.h"

class LevelDeveloperPanel final : public DeveloperPanel {
 private:
  Widget CheatPage() override;
  Widget PopupTestPage() override;

  void BuyItem(int idx);
  void ClickTestLoading();
  // Uploads a picture of this level, and then loads the next.
  void testgg();
  void OnUploaded(bool isUploaded);

  int selectItemId = 0;  // The item whose shop was opened last.
  bool isUploading = false;
};
