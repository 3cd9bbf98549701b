/*
 * Carries a paid receipt from the store to the game server and strikes it off once it is dealt
 * with. NoteOrder writes down what is being bought, AddReceipt saves the proof, and StartRestore
 * sends the leftovers one at a time through RestoreNext, whose answers come back to OnRestored or
 * OnRestoreFailed. Each answer either removes the receipt or moves the cursor past it, then calls
 * RestoreNext again until the cursor reaches the end. A short list of signature beginnings in the
 * settings keeps unlimited lives from being given twice.
 */
#include "features/store/receipt_stash.h"

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "engine/scene.h"
#include "features/store/aos_receipt.h"
#include "features/store/iap_module.h"
#include "features/store/offers/offer_checkout.h"
#include "features/store/products.h"
#include "net/network_manager.h"
#include "platform/files.h"
#include "platform/http_client.h"
#include "platform/settings_store.h"

namespace {

using enum RestoreErrorType;

constexpr const char* kDeliveredKey = "DeliveredReceipts";
// Beyond this many the oldest note is forgotten, so the 51st delivery pushes out the first.
constexpr std::size_t kRememberedDeliveries = 50;
constexpr std::size_t kFingerprintLength = 24;

// A final error removes the receipt; after any other it stays in the file for a later restore.
struct RestoreError {
  RestoreErrorType type;
  const char* name;
  bool isFinal;
};

// OnRestoreFailed looks its error up here without checking for a miss, so a new RestoreErrorType
// needs a row too.
constexpr RestoreError kRestoreErrors[] = {
    {UNKNOWN, "UNKNOWN", false},
    {ITEM_INFO_NOT_EXIST, "ITEM_INFO_NOT_EXIST", true},
    {NETWORK_FAIL, "NETWORK_FAIL", false},
    {SERVER_UNKNOWN_DEVICE, "SERVER_UNKNOWN_DEVICE", false},
    {SERVER_IOS_TRANSACTION_ERROR, "SERVER_IOS_TRANSACTION_ERROR", true},
    {SERVER_EMPTY_RECEIPT, "SERVER_EMPTY_RECEIPT", true},
    {SERVER_DUPLICATED_RECEIPT, "SERVER_DUPLICATED_RECEIPT", true},
    {SERVER_VALIDATE_FAIL, "SERVER_VALIDATE_FAIL", false},
    {SERVER_AOS_SSL_ERROR, "SERVER_AOS_SSL_ERROR", true},
};

// Kept by product, so a later order of the same product replaces the earlier note.
std::string OrderKey(const std::string& productID) { return "StoreOrder_" + productID; }
std::string LivesKey(int pid) { return "StoreOrderLives_" + std::to_string(pid); }

// A missing or unparsable record counts as no deliveries.
std::vector<std::string> Deliveries() {
  return ParseRecord<std::vector<std::string>>(Service<SettingsStore>().GetString(kDeliveredKey))
      .value_or(std::vector<std::string>{});
}

bool IsDelivered(const std::string& signature) {
  return std::ranges::count(Deliveries(), signature.substr(0, kFingerprintLength)) > 0;
}

// The lives and the note that they were given reach the disk in one commit.
void DeliverOnce(const std::string& signature, int secondsOfLives) {
  if (IsDelivered(signature)) return;
  SettingsStore& settings = Service<SettingsStore>();
  std::vector<std::string> delivered = Deliveries();
  // Makes room first, so the list never grows past its limit by this addition.
  if (delivered.size() >= kRememberedDeliveries) delivered.erase(delivered.begin());
  delivered.push_back(signature.substr(0, kFingerprintLength));
  settings.SetString(kDeliveredKey, ToJsonText(delivered));
  if (secondsOfLives > 0) GameUtils::SetInfinityLife(secondsOfLives);
  settings.Commit();
}

// What the player was shown counts, though the package may have changed since.
int SecondsOfLivesIn(const Receipt& receipt) {
  // Coin ids and package ids overlap, so a coin receipt must not be looked up as a package.
  if (receipt.type != ReceiptPurchaseType::PACKAGE) return 0;
  const PackageList_Json* package = Products::FindPackage(receipt.id);
  // The number noted at the order wins; the listed package is the fallback, and without either the
  // answer is 0.
  return Service<SettingsStore>().GetInt(LivesKey(receipt.id),
                                         package ? Products::SecondsOfLives(*package) : 0);
}

void StrikeOffOffer(const Receipt& receipt) {
  if (receipt.type != ReceiptPurchaseType::PACKAGE) return;
  OfferCheckout::StrikeOff(receipt.id);
  Service<SettingsStore>().Commit();
}

}  // namespace

std::optional<Receipt> Receipt::FromStore(std::string_view text, int id, ReceiptPurchaseType type) {
  const AOSReceipt parts(text);
  const auto data = parts.GetSignedData();
  if (!data) return std::nullopt;
  return Receipt{id, type, data->Json(), parts.payload.signature};
}

std::string Receipt::ProductID() const {
  // The signed data is form-encoded. Putting a key in front makes it a form with a first pair,
  // whose value is the decoded text.
  const std::string unescaped = DecodeForm("data=" + signed_data).front().second;
  return ParseRecord<PayLoadJson>(unescaped).value_or(PayLoadJson{}).productId;
}

void ReceiptStash::OnCreate() {
  KeepAcrossScenes(*node);
  // Called for its side effect: the receipts are loaded now if the stash is already switched on.
  IsEnabled();
}

// The server may switch the stash on at any game init, and nothing may be added before the load.
bool ReceiptStash::IsEnabled() {
  if (Globals().use_iap_restore == 0) {
    LogInfo("[Stash] disabled");
    return false;
  }
  // The flag is set along with the test, so the file is loaded once, and later calls cannot
  // replace receipts added since.
  if (!std::exchange(isLoaded, true)) Load();
  return true;
}

void ReceiptStash::Load() {
  Files& files = Service<Files>();
  if (!files.Exists(PATH_RECEIPT)) return;
  const std::optional<std::string> text = files.Read(PATH_RECEIPT);
  // An empty file is what SetDamagedFileAside leaves behind, so it means no receipts and not
  // damage.
  if (text && text->empty()) return;
  if (auto stored = ParseRecord<ReceiptContainer>(text.value_or(""))) {
    receiptContainer = std::move(*stored);
    return;
  }
  LogError("[STASH] ERROR - Can't load receipts : {}", text ? "damaged" : "unreadable");
  isFileDamaged = true;
  // One that is only out of reach may be readable at the next start.
  if (text) SetDamagedFileAside();
}

void ReceiptStash::SetDamagedFileAside() {
  Files& files = Service<Files>();
  std::error_code error;
  std::filesystem::rename(files.DataFolder() / PATH_RECEIPT, files.DataFolder() / kDamagedCopy,
                          error);
  // While the file could not be moved, the damaged flag stays set and Save refuses to write over
  // it.
  if (error) return;
  isFileDamaged = false;
  LogInfo("[STASH] REMOVE DAMAGED RECEPT!!");
  files.Write(PATH_RECEIPT, "");
}

bool ReceiptStash::Save() {
  // Tries again to move a damaged file out of the way. If that fails, the receipts stay in memory
  // and the caller is told that they are not saved.
  if (isFileDamaged) SetDamagedFileAside();
  if (!isFileDamaged && Service<Files>().Write(PATH_RECEIPT, ToJsonText(receiptContainer)))
    return true;
  LogError("[STASH] ERROR - Can't save receipts : {}", "the file cannot be written");
  return false;
}

bool ReceiptStash::AddReceipt(const Receipt& receipt) {
  if (!IsEnabled()) return false;
  // A receipt that is already there is not added again, but the file is still written. So a second
  // call can succeed where the first one could not save.
  if (std::ranges::count(receiptContainer.receipts, receipt) == 0) {
    FacebookManager::SendAppEventPurchaseStep(IAP_PURCHASE_STEP::IAP_SUCCES, receipt.id);
    receiptContainer.receipts.push_back(receipt);
  }
  return Save();
}

void ReceiptStash::RemoveReceipt(const Receipt& receipt) {
  const auto& receipts = receiptContainer.receipts;
  // A receipt that is not found gives an index equal to the count, which RemoveReceiptByIndex
  // ignores.
  RemoveReceiptByIndex(static_cast<int>(std::ranges::find(receipts, receipt) - receipts.begin()));
}

void ReceiptStash::RemoveReceiptByIndex(int index) {
  if (!GetReceipt(index)) return;
  receiptContainer.receipts.erase(receiptContainer.receipts.begin() + index);
  // Keeps the cursor on the same receipt: with the cursor at 2, removing index 0 moves that
  // receipt to 1. Removing the one under the cursor needs no change, as the next receipt slides
  // into its place.
  if (index < indexCurrentRestoreReceipt) --indexCurrentRestoreReceipt;
  Save();
}

const Receipt* ReceiptStash::GetReceipt(int index) const {
  // The pointer goes into the vector, so adding or removing a receipt can make it invalid.
  return index >= 0 && index < Count() ? &receiptContainer.receipts[index] : nullptr;
}

void ReceiptStash::NoteOrder(const std::string& productID, int gameID) {
  Service<SettingsStore>().SetInt(OrderKey(productID), gameID);
  // For a coin pack the game id is a coin id, which could match an unrelated package, so no lives
  // are noted.
  const auto* package = Products::IsCoinPack(productID) ? nullptr : Products::FindPackage(gameID);
  if (package)
    Service<SettingsStore>().SetInt(LivesKey(gameID), Products::SecondsOfLives(*package));
  // Committed here so that Adopt can still find the order if the payment turns up in a later run.
  Service<SettingsStore>().Commit();
}

bool ReceiptStash::Adopt(const IAPSuccessResult& payment) {
  const SettingsStore& settings = Service<SettingsStore>();
  const std::string product = payment.GetProductID();
  // Without a noted order there is no telling which coin or package id was paid for, so the
  // payment is not taken.
  if (!settings.HasKey(OrderKey(product))) return false;
  const auto receipt = Receipt::FromStore(
      payment.GetReceipt(), settings.GetInt(OrderKey(product)),
      Products::IsCoinPack(product) ? ReceiptPurchaseType::COIN : ReceiptPurchaseType::PACKAGE);
  if (!receipt || !AddReceipt(*receipt)) return false;
  // Before the first StartRestore the receipt is just kept; that call will send it along with the
  // others.
  if (mayRestore) StartRestore();
  return true;
}

void ReceiptStash::GrantLivesOnce(const IAPSuccessResult& payment, int seconds) {
  DeliverOnce(AOSReceipt(payment.GetReceipt()).payload.signature, seconds);
}

void ReceiptStash::Settle(const Receipt& receipt) {
  // Noted as delivered before the receipt is removed. If the game stops in between, a later
  // restore finds the note and gives no lives again. The 0 adds no lives, it just makes the note.
  DeliverOnce(receipt.signature, 0);
  StrikeOffOffer(receipt);
  RemoveReceipt(receipt);
}

void ReceiptStash::StartRestore() {
  mayRestore = true;
  // A running restore need not be started anew: receipts are added at the end, and RestoreNext
  // reads the count afresh at each step, so it reaches them too.
  if (!IsEnabled() || targetReceipt) return;
  LogInfo("[STASH] Start Restore - Receipt count : {}", Count());
  listRestoredReceipts.clear();
  indexCurrentRestoreReceipt = 0;
  RestoreNext();
}

bool ReceiptStash::Recover(int pid, Callback<bool> onEnd) {
  if (!IsEnabled()) return false;
  const auto waiting = std::ranges::find_if(receiptContainer.receipts, [pid](const Receipt& kept) {
    return kept.type == ReceiptPurchaseType::PACKAGE && kept.id == pid;
  });
  if (waiting == receiptContainer.receipts.end()) return false;
  // The receipt is captured by value, because the one in the list may be erased before the restore
  // ends.
  notifyRestoreFinished = {this, [this, onEnd, receipt = *waiting] {
                             notifyRestoreFinished = {};
                             // Being gone is not enough, since a final error such as
                             // SERVER_EMPTY_RECEIPT also removes a receipt. Only one that is both
                             // gone and noted as delivered was granted.
                             onEnd(std::ranges::count(receiptContainer.receipts, receipt) == 0 &&
                                   IsDelivered(receipt.signature));
                           }};
  StartRestore();
  return true;
}

bool ReceiptStash::IsExistRestoredItems() const {
  LogInfo("[Stash] restored recipt count : {}", listRestoredReceipts.size());
  return !listRestoredReceipts.empty();
}

void ReceiptStash::RestoreNext() {
  const Receipt* next = GetReceipt(indexCurrentRestoreReceipt);
  if (!next) {
    // Cleared before the listeners are told, or StartRestore would turn them away as if a restore
    // were still running.
    targetReceipt.reset();
    LogInfo("[Stash] Restore Finish : Remain receipt {0}", Count());
    LogInfo("[Stash] Restore Success receipts : {0}", listRestoredReceipts.size());
    return notifyRestoreFinished();
  }
  // A copy, since the list can change while the server is answering.
  const Receipt& receipt = targetReceipt.emplace(*next);
  LogInfo("[Stash] Restore {0}/{1}", indexCurrentRestoreReceipt, Count());
  FacebookManager::SendAppEventPurchaseStep(IAP_PURCHASE_STEP::RESTORE_REQUEST, receipt.id);

  NetworkManager& client = *NetworkManager::Instance();
  const Action granted(this, &ReceiptStash::OnRestored);
  const Callback<RestoreErrorType> failed(this, &ReceiptStash::OnRestoreFailed);
  if (receipt.type == ReceiptPurchaseType::PACKAGE) {
    // An offer that has ended since it was paid for is still the server's to honour.
    if (!Products::FindPackage(receipt.id)) {
      LogInfo("[Stash] Package info {0} is not exist", receipt.id);
    }
    return client.SendRestorePackage(receipt, granted, failed);
  }
  if (Products::FindCoins(receipt.id)) return client.SendRestoreCoin(receipt, granted, failed);
  // Coins that the server does not list end in a final error, which removes the receipt without
  // sending it.
  LogError("[Stash] Coin info {0} is not exist", receipt.id);
  OnRestoreFailed(ITEM_INFO_NOT_EXIST);
}

// Gives what the device itself owes for the receipt under way. It can be repeated, because
// DeliverOnce skips a signature that it has noted.
void ReceiptStash::Deliver() {
  DeliverOnce(targetReceipt->signature, SecondsOfLivesIn(*targetReceipt));
  StrikeOffOffer(*targetReceipt);
}

void ReceiptStash::OnRestored() {
  FacebookManager::SendAppEventPurchaseStep(IAP_PURCHASE_STEP::RESTORE_SUCCES, targetReceipt->id);
  LogInfo("[Stash] Restore Success {0}/{1}", indexCurrentRestoreReceipt, Count());
  listRestoredReceipts.push_back(*targetReceipt);
  // Deliver before removing. If the game stops in between, the receipt is sent again, and the
  // lives already noted are not given twice.
  Deliver();
  LogInfo("[Stash] Remove Restore Success receipt {0}/{1}", indexCurrentRestoreReceipt, Count());
  RemoveReceipt(*targetReceipt);
  RestoreNext();
}

void ReceiptStash::OnRestoreFailed(RestoreErrorType type) {
  const RestoreError& error = *std::ranges::find(kRestoreErrors, type, &RestoreError::type);
  LogInfo("[STASH] Restore failed - {}", error.name);
  // The server has granted its share before, but its answer never came.
  if (type == SERVER_DUPLICATED_RECEIPT) Deliver();
  // Take receipts A, B and C. A fails with NETWORK_FAIL, so the cursor goes to 1. B is granted and
  // removed, which brings C to index 1. C is a duplicate and is removed as well. The cursor now
  // equals the count of 1, so the restore ends with A still kept.
  if (error.isFinal) {
    LogInfo("[Stash] Remove Restore FAIL receipt {0}/{1}", indexCurrentRestoreReceipt, Count());
    FacebookManager::SendAppEventPurchaseStep(IAP_PURCHASE_STEP::RESTORE_ERROR, targetReceipt->id,
                                              error.name);
    RemoveReceipt(*targetReceipt);
  } else {
    FacebookManager::SendAppEventPurchaseStep(IAP_PURCHASE_STEP::RESTORE_FAIL, targetReceipt->id);
    ++indexCurrentRestoreReceipt;
  }
  RestoreNext();
}
