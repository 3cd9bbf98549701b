// Keeps the receipt of every payment in a file until the game server has granted its goods, and
// sends again those that were left over. It lasts for the run.
//
// The server grants coins and items once for each receipt. Unlimited lives are kept on the device,
// so the stash itself remembers for which receipts they have been given.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/singleton.h"
#include "engine/callback.h"
#include "engine/record.h"

class IAPSuccessResult;

enum class ReceiptPurchaseType { COIN, PACKAGE };

struct Receipt {
  // Empty when the store's text lacks one of its parts.
  static std::optional<Receipt> FromStore(std::string_view text, int id, ReceiptPurchaseType type);
  // Empty when the signed data cannot be read.
  std::string ProductID() const;
  bool operator==(const Receipt&) const = default;

  int id = 0;  // The coin id or the package id.
  ReceiptPurchaseType type = ReceiptPurchaseType::COIN;
  std::string signed_data;
  std::string signature;
  RECORD_FIELDS(id, type, signed_data, signature)
};

struct ReceiptContainer {
  std::vector<Receipt> receipts;
  RECORD_FIELDS(receipts)
};

// Those from 101 on are the server's codes.
enum class RestoreErrorType {
  UNKNOWN = -1,
  ITEM_INFO_NOT_EXIST = 0,
  NETWORK_FAIL = 1,
  SERVER_UNKNOWN_DEVICE = 101,
  SERVER_IOS_TRANSACTION_ERROR = 102,
  SERVER_EMPTY_RECEIPT = 103,
  SERVER_DUPLICATED_RECEIPT = 104,
  SERVER_VALIDATE_FAIL = 105,
  SERVER_AOS_SSL_ERROR = 106,
};

class ReceiptStash final : public Singleton<ReceiptStash> {
 public:
  static constexpr const char* PATH_RECEIPT = "receipt.json";
  static constexpr const char* kDamagedCopy = "receipt.damaged.json";

  // False when the stash is switched off or could not be saved.
  bool AddReceipt(const Receipt& receipt);
  void RemoveReceipt(const Receipt& receipt);
  void RemoveReceiptByIndex(int index);
  const Receipt* GetReceipt(int index) const;
  bool IsReceiptExist() const { return !receiptContainer.receipts.empty(); }

  // One product can stand for several packages, and a package can leave the lists, so what
  // is ordered is written down first.
  static void NoteOrder(const std::string& productID, int gameID);
  // Takes a payment that no shop waits for. False when it could not.
  bool Adopt(const IAPSuccessResult& payment);

  // However often it is asked, the lives of one payment are given once.
  static void GrantLivesOnce(const IAPSuccessResult& payment, int seconds);
  // All the goods have arrived, those on the device included.
  void Settle(const Receipt& receipt);

  // Only once the server's lists are there: a receipt for unknown coins is thrown away.
  void StartRestore();
  // Sends a waiting payment for that package again, and says whether it was granted. False, and no
  // answer, when there is none.
  bool Recover(int pid, Callback<bool> onEnd);
  bool IsExistRestoredItems() const;
  const std::vector<Receipt>& TryToGetRestoredReceipt() const { return listRestoredReceipts; }

  Action notifyRestoreFinished;

 private:
  void OnCreate() override;
  bool IsEnabled();
  void Load();
  void SetDamagedFileAside();
  bool Save();
  int Count() const { return static_cast<int>(receiptContainer.receipts.size()); }

  void RestoreNext();
  void OnRestored();
  void OnRestoreFailed(RestoreErrorType error);
  void Deliver();

  ReceiptContainer receiptContainer;
  bool isLoaded = false;
  // The file could not be read. It may be the only proof of a payment, so it is never overwritten.
  bool isFileDamaged = false;

  bool mayRestore = false;
  std::vector<Receipt> listRestoredReceipts;
  int indexCurrentRestoreReceipt = 0;
  // Set exactly while a restore is running.
  std::optional<Receipt> targetReceipt;
};
