// Stands in for the device's share sheet. It shows what would be shared and posts nothing.
#pragma once

#include "platform/share_sheet.h"

class LocalShareSheet final : public ShareSheet {
 public:
  void Share(const Content& content) override;
};
