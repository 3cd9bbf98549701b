// The one offer that the server aims at this player: a free bonus or a package. It shows at the
// first visit of the lobby and, if the server says so, on the way to the coin shop. Nothing of it
// is stored on the device.
#pragma once

#include <vector>

#include "core/records/shop_records.h"
#include "engine/callback.h"

namespace OptimoveTargeting {

// The offer and its countdown.
class DataManager : public Object {
 public:
  void Take(const OptimoveExposeInfo& info, const PackageList_Json& package);

  OptimoveExposeInfo exposeInfo;
  PackageList_Json packageInfo;

 private:
  void OnTick(int seconds);

  Subscription countdown;
};

class Manager {
 public:
  // Without a package an earlier offer stays.
  void Initialize(const OptimoveExposeInfo& info, const std::vector<PackageList_Json>& packages);
  bool IsInitialized() const { return isInitialize; }
  const DataManager& DataMgr() const { return optimoveData; }

  bool IsPopupShowed() const { return Info().is_view == 1; }
  bool IsBeforeCoinShop() const { return Info().is_before_coinshop == 1; }
  bool IsShowOnce() const { return Info().is_once == 1; }
  bool IsShowWhenPlayCount() const { return Info().show_playcount != 0; }
  bool IsBonus() const;

  void IncreasePlayCount();
  bool IsPlayCountReachToShowPopup() const;
  void ResetPlayCount() { playCount = 0; }

  // Queues the dialog, unless the offer has been seen or has run out.
  void ShowPopup() const;
  void SendPopupShowed();

  // If that is the offer's package, it has been bought or claimed and never shows again.
  void NoteTaken(int pid);
  bool IsTaken() const { return isTaken; }

  bool IsPopupShowedOnSessionStart = false;

 private:
  const OptimoveExposeInfo& Info() const { return optimoveData.exposeInfo; }
  bool CountsPlays() const;

  bool isInitialize = false;
  DataManager optimoveData;
  int playCount = 0;
  bool isTaken = false;
};

}  // namespace OptimoveTargeting
