// Fetches the pictures for the rows of the friend lists, one at a time, and keeps them on the
// device. A row that is reused before its picture has come shows only the newer friend's.
#pragma once

#include <deque>
#include <optional>
#include <string>

#include "core/singleton.h"

class Sprite;

class ProfileImageQueue final : public Singleton<ProfileImageQueue> {
 public:
  void ReserveDownloadProfileImage(std::string fbID, std::string url, Ref<Sprite> targetImage);
  void CancelReserveDownloadProfileImage(const Ref<Sprite>& targetImage);
  bool CanIDownloadImage() const { return !loading; }

 private:
  struct Reservation {
    std::string fbID;
    std::string url;
    Ref<Sprite> target;
  };

  void OnFrame() override;
  void Load();

  std::deque<Reservation> waiting;
  std::optional<Reservation> loading;
  float idleSeconds = 0;
};
