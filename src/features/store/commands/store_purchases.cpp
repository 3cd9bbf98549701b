// Has the server verify what the app store has sold. Nothing is granted here: coins and items come
// with the riders. A receipt is stashed before its message leaves and stays so until a whole answer
// says that all went well. Neither messages nor replies are logged, since they hold the receipt.
#include <fmt/format.h>

#include <array>

#include "analytics/app_event_manager.h"
#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "core/version_qf.h"
#include "features/store/aos_receipt.h"
#include "features/store/commands/verdicts.h"
#include "features/store/in_app_manager.h"
#include "features/store/offers/offer_checkout.h"
#include "features/store/products.h"
#include "features/store/receipt_stash.h"
#include "net/command.h"
#include "net/network_manager.h"

namespace {

using enum ReceiptPurchaseType;

// One way of buying, as fixed data; the functions below branch on its fields. Verification and the
// reply callbacks hold a Kind by reference, so it must outlive the request, as the constants below
// do.
struct Kind {
  const char* command;
  const char* purchaseType;
  ReceiptPurchaseType goods;
  // The command sent after "user_info", if there is one. Its answer is element 2 of the reply.
  const char* secondRider = nullptr;
  // Where this is set, the riders count even if the purchase fails, and a failure is named by it.
  const char* failureName = nullptr;
  // Whether a restore is marked with "restore" = "1". Without the flag, a restore is sent just
  // like a first try.
  bool hasRestoreFlag = true;
  bool reportsSteps = true;
  // Whether the alternative store's receipt is sent as it is.
  bool takesWholeReceipt = false;
  // Written to Globals().productType when the purchase turns out to be the player's first.
  std::optional<GameGlobalData::eProductType> firstPurchaseProduct = {};

  const char* Label() const { return goods == COIN ? "8888_COIN_BUY" : "8888_START_PACK"; }
  // The purchase, "user_info" and perhaps a second rider: 2 for kCoins, 3 for kPackage. A reply of
  // any other size is not read, since its elements could not be matched to the commands.
  std::size_t Elements() const { return secondRider ? 3 : 2; }
};

constexpr Kind kCoins{"buy_coin", "coin", COIN, nullptr, " -BuyCoin"};
constexpr Kind kSaleCoins{.command = "buy_coin_sale",
                          .purchaseType = "coin_sale",
                          .goods = COIN,
                          .hasRestoreFlag = false,
                          .reportsSteps = false,
                          .takesWholeReceipt = true,
                          .firstPurchaseProduct = GameGlobalData::eProductType::COIN_PACK_SALE};
constexpr Kind kPackage{"buy_package", "package", PACKAGE, "user_item"};
constexpr Kind kCostume{"buy_package", "costume", PACKAGE, "get_costume_info"};
constexpr Kind kFreePackage{"buy_labor_package", "package", PACKAGE, "user_item", " -BuyPackage"};

constexpr const char* kUnreadable = "JsonParsing error";
constexpr const char* kServerError = "GameServer error";
constexpr const char* kPaidCoins = "Purchased with Real Money";
constexpr int kPackageLocation = 0;

NetworkManager& Client() { return *NetworkManager::Instance(); }
const UserInfo_Jons& Player() { return *NetworkManager::userInfo(); }

Command Begin(const Kind& kind, int id) {
  Command command(kind.command);
  command.Set("purchase_type", kind.purchaseType).Set(kind.goods == COIN ? "cid" : "pid", id);
  return command;
}

// The order fixes where the answers are looked up: "user_info" at index 1 and the second rider at
// index 2, as ApplySoundRiders() and NameFailures() expect.
Command WithRiders(Command command, const Kind& kind) {
  command.Then("user_info");
  if (kind.secondRider) command.Then(kind.secondRider);
  return command;
}

Command CreateRequest(const Kind& kind, const Receipt& receipt, bool isRestore = false) {
  Command command = Begin(kind, receipt.id);
  command.Set("device", Version_QF::Instance()->Device_Text());
  if (isRestore && kind.hasRestoreFlag) command.Set("restore", "1");
  command.Set("signature", receipt.signature).Set("signed_data", receipt.signed_data);
  return WithRiders(std::move(command), kind);
}

// Answers nothing, and stashes nothing, when the store's text cannot be read as a receipt. Callers
// must test the result before building a request from it.
std::optional<Receipt> TakeReceipt(const Kind& kind, const std::string& text, int id) {
  auto receipt = Receipt::FromStore(text, id, kind.goods);
  if (receipt) ReceiptStash::Instance()->AddReceipt(*receipt);
  return receipt;
}

// The riders that have succeeded count even when the purchase has not.
void ApplySoundRiders(const Reply& reply) {
  // Element 2 is taken for items, so this does not suit kCostume, whose second rider is costume
  // data; SendCostumePackage() reads its reply itself. Coins have no element 2 and rely on
  // Succeeded() being false past the end.
  if (reply.Succeeded(1)) Client().UserInfoHandler(reply.Result(1));
  if (reply.Succeeded(2)) Client().UserItemHandler(reply.Result(2));
}

// Tells an element that lacks "success" altogether from one that says no. An empty reply would
// pass, so ReadReply() checks the size first.
bool HasEveryVerdict(const Reply& reply) {
  for (std::size_t i = 0; i < reply.Size(); ++i) {
    if (!reply.Find(i, "success")) return false;
  }
  return true;
}

// The names run parallel to the elements, so the reply may have three at most, which the size
// check in ReadReply() ensures. If elements 0 and 2 of a kFreePackage reply fail, the result is
// "GameServer fail -BuyPackage -UserItem"; if none fails, it is empty.
std::string NameFailures(const Reply& reply, const char* purchase) {
  const std::array names{purchase, " -UserInfo", " -UserItem"};
  std::string failures;
  for (std::size_t i = 0; i < reply.Size(); ++i) {
    if (!reply.Succeeded(i)) failures += names[i];
  }
  return failures.empty() ? failures : "GameServer fail" + failures;
}

// Applies the riders as far as this kind of purchase does, and answers what is wrong, if anything.
std::string ReadReply(const Kind& kind, const Reply& reply) {
  if (reply.Size() != kind.Elements()) return kUnreadable;
  if (!HasEveryVerdict(reply)) return kServerError;
  // Must come before the failure tests, because the purchase element of a duplicate has failed and
  // would be reported as a fault although the player has the goods.
  if (WasGrantedBefore(reply)) {
    ApplySoundRiders(reply);
    return {};
  }
  if (kind.failureName) {
    ApplySoundRiders(reply);
    return NameFailures(reply, kind.failureName);
  }
  // Without a failureName it is all or nothing: if "user_item" alone fails for kPackage, the sound
  // "user_info" is not applied either.
  if (!reply.AllSucceeded()) return kServerError;
  ApplySoundRiders(reply);
  return {};
}

// An answer that is not JSON is read like one without elements, and fails as such.
void SendAndReport(const Kind& kind, const Command& command,
                   const NetworkManager::ReplyCallback& onReply, const Action& onFail) {
  // Other codes bypass onReply. A 500 is reported as "HTTP Error 500" and goes straight to onFail,
  // so Verification::Fail() and its purchase step are not involved.
  const auto failed = [onReply, onFail](int code) {
    if (code == kFailureUnreadable) return onReply(Reply(Json::array()));
    FacebookManager::SendAppEventIAPFail(fmt::format("HTTP Error {}", code));
    onFail();
  };
  Client().Send(command, onReply, {&Client(), failed}, kind.Label());
}

// A paid purchase on its way through the server.
struct Verification {
  // Start() consumes the product if need be, Send() stashes the receipt and asks the server, and
  // OnReply() settles the matter or calls Fail(). The callbacks carry copies of the whole struct,
  // so the object that began may be a temporary, but a field must be set before the copy is made
  // to be seen later.
  void Start() const;
  void Send();
  void OnReply(const Reply& reply) const;
  void Fail(const std::string& reason) const;
  void ReportStep(IAP_PURCHASE_STEP step) const;
  void ReportRevenue() const;

  const Kind& kind;
  IAPSuccess result;
  int id;
  Action onSuccess;
  Action onFail;
  // Empty until Send() has read the receipt, and left empty when the store's receipt is sent
  // whole.
  std::optional<Receipt> purchaseReceipt = {};
  // The balance before the request, from which ReportRevenue() works out what a package has
  // brought.
  int prevCoin = 0;
};

void Verification::Start() const {
  // Send() fills in fields while Start() is const, so it runs on a copy.
  if (!result->IsConsumeableItem()) return Verification(*this).Send();
  const auto consumed = [self = *this](const std::string& consumeID) mutable {
    self.result->SetConsumeID(consumeID);
    self.Send();
  };
  // If consuming fails, onFail runs with nothing stashed or sent.
  InAppManager::Instance()->ConsumeItem(result, {&Client(), consumed}, onFail);
}

void Verification::Send() {
  const Version_QF& version = *Version_QF::Instance();
  const bool sendsWholeReceipt = kind.takesWholeReceipt && version.isAmazon;
  // The stash has no room for the alternative store's form of a receipt.
  if (!sendsWholeReceipt) purchaseReceipt = TakeReceipt(kind, result->GetReceipt(), id);
  // Having no parsed receipt is a fault only when one was needed; the whole form goes out without
  // it.
  if (!purchaseReceipt && !sendsWholeReceipt) return Fail(kUnreadable);
  // Sits after the stashing on purpose of order: the receipt is then already kept, so a forced
  // failure leaves something to restore.
  if (purchaseReceipt && version.isDevVersion && Globals().bCheatPurchaseFail) {
    LogInfo("[STASH] for test forced fail");
    return onFail();
  }
  const Command command =
      sendsWholeReceipt
          ? WithRiders(
                Begin(kind, id).Set("receipt", AOSReceipt(result->GetReceipt()).newReceipt.Payload),
                kind)
          : CreateRequest(kind, *purchaseReceipt);
  // Must be read before the callback below copies the struct, and before the riders change the
  // balance.
  prevCoin = Player().coin;
  LogInfo("[iap] req : {} {}", kind.command, id);

  SendAndReport(kind, command,
                {&Client(), [self = *this](const Reply& reply) { self.OnReply(reply); }}, onFail);
}

void Verification::OnReply(const Reply& reply) const {
  // Looks at the error code alone, so a duplicate is consumed even if its riders failed and
  // ReadReply() is about to report a fault. Nothing waits for the outcome.
  if (result->IsConsumeableItem() &&
      ErrorOf(reply) == RestoreErrorType::SERVER_DUPLICATED_RECEIPT) {
    InAppManager::Instance()->ConsumeItem(result);
  }
  // Applies the riders as well, so the coin balance and pay_count read by ReportRevenue() are the
  // new ones.
  if (const std::string fault = ReadReply(kind, reply); !fault.empty()) return Fail(fault);
  const Json* verdict = reply.Find(0, "result");
  // Test purchases are kept out of the revenue figures, but are otherwise completed like real
  // ones.
  if (verdict && NetworkManager::IsTestPurchase(*verdict)) {
    LogInfo("테스트 결제");
  } else {
    ReportRevenue();
  }
  ReportStep(IAP_PURCHASE_STEP::PURCHASE_SUCCESS);
  // Without its shop nobody hands out the unlimited lives, so the receipt waits for a restore.
  if (!onSuccess) return;
  onSuccess();
  // Reached only after a reply without fault and with the goods handed out. A receipt sent whole
  // was not stashed, so there is nothing to settle.
  if (purchaseReceipt) ReceiptStash::Instance()->Settle(*purchaseReceipt);
}

// Leaves the stash alone, so a receipt that was stashed can still be restored.
void Verification::Fail(const std::string& reason) const {
  FacebookManager::SendAppEventIAPFail(reason);
  ReportStep(IAP_PURCHASE_STEP::PURCHASE_FAIL);
  onFail();
}

void Verification::ReportStep(IAP_PURCHASE_STEP step) const {
  // An id of -1 marks a purchase whose receipt could not be read. The kind that may send its
  // receipt whole does not report steps.
  if (kind.reportsSteps) FacebookManager::SendAppEventPurchaseStep(step, purchaseReceipt ? id : -1);
}

void Verification::ReportRevenue() const {
  const std::string price = fmt::format("{}", result->GetLocalizedPrice());
  // The two tracker events differ only in the key under which they carry the price.
  const auto sale = [&](const char* priceKey) {
    return EventParams{{"af_currency", result->GetIsoCurrencyCode()},
                       {priceKey, price},
                       {"af_quantity", "1"},
                       {"af_content_id", result->GetProductID()},
                       {"BR_UID", Player().br_uid}};
  };
  LogInfo("[AF] af_purchase");
  AppEventManager::LogAdTrackerEventForce("af_purchase", sale("af_revenue"));

  const bool isPackage = kind.goods == PACKAGE;
  const auto& snapshot = Globals().coinPurchaseInfo;
  // The amount for coins comes from the snapshot, so without one there is nothing to report. A
  // package can go on, as its amount is measured.
  if (!isPackage && !snapshot) return;
  // With 1200 coins before the request and 1700 after the riders, a package counts as 500.
  const int coins = isPackage ? Player().coin - prevCoin : snapshot->purchaseCoin;
  // The riders have already been applied, so a pay_count of 1 includes this purchase. A package
  // also needs the snapshot to be reported as a first purchase.
  if (snapshot && Player().pay_count == 1) {
    if (kind.firstPurchaseProduct) Globals().productType = *kind.firstPurchaseProduct;
    FacebookManager::SendAppEventPlayerFirstPurchase(
        coins, price, isPackage ? kPackageLocation : id, false, isPackage);
    AppEventManager::LogAdTrackerEvent("af_first_time_purchase", sale("af_price"));
  }
  FacebookManager::SendAppEventCoinEarned(coins, kPaidCoins, false, true);
}

// Calls onFinished whatever the outcome, so the caller does not learn whether the server agreed.
// The receipt is not settled here and stays in the stash.
void VerifyConsumed(const Kind& kind, const std::string& text, int id, const Action& onFinished) {
  const auto receipt = TakeReceipt(kind, text, id);
  if (!receipt) return onFinished();
  const auto answered = [&kind, onFinished](const Reply& reply) {
    if (reply.Size() == kind.Elements()) ApplySoundRiders(reply);
    onFinished();
  };
  Client().Send(CreateRequest(kind, *receipt), {&Client(), answered}, {&Client(), onFinished},
                kind.Label());
}

// Neither stashes nor settles the receipt; the caller learns the outcome through the callbacks and
// has to act on it.
void Restore(const Kind& kind, const Receipt& receipt, const Action& onSuccess,
             const Callback<RestoreErrorType>& onFail) {
  const char* name = kind.goods == COIN ? "SendRestoreCoin" : "SendRestorePackage";
  // The id is copied because the receipt is only a reference, which may be gone by the time the
  // answer comes.
  const auto answered = [=, &kind, id = receipt.id](const Reply& reply) {
    LogInfo("[STASH] <<< {} : {} {}", name, kind.command, id);
    if (reply.Size() != kind.Elements()) {
      LogInfo("[STASH] {} - parsing failed", name);
      return onFail(RestoreErrorType::UNKNOWN);
    }
    ApplySoundRiders(reply);
    if (reply.Succeeded()) return onSuccess();
    LogInfo("[STASH] {} - Error Code {}", name, static_cast<int>(ErrorOf(reply)));
    // Unlike ReadReply(), this does not turn a duplicate into a success: onFail gets
    // SERVER_DUPLICATED_RECEIPT, even when the riders were applied.
    onFail(ErrorOf(reply));
  };
  const auto failed = [onFail](int code) {
    onFail(code == kFailureUnreadable ? RestoreErrorType::UNKNOWN : RestoreErrorType::NETWORK_FAIL);
  };
  LogInfo("[STASH] >>> {} : {} {}", name, kind.command, receipt.id);
  Client().Send(CreateRequest(kind, receipt, true), {&Client(), answered}, {&Client(), failed},
                kind.Label());
}

}  // namespace

bool NetworkManager::IsTestPurchase(const Json& result) {
  const Json* tester = FindMember(result, "tester");
  return tester && *tester == "yes";
}

void NetworkManager::SendBuyCoin(IAPSuccess result, int cid, Action onSuccess, Action onFail) {
  Verification{kCoins, std::move(result), cid, std::move(onSuccess), std::move(onFail)}.Start();
}

void NetworkManager::SendBuyCoinSale(IAPSuccess result, int cid, Action onSuccess, Action onFail) {
  Verification{kSaleCoins, std::move(result), cid, std::move(onSuccess), std::move(onFail)}.Start();
}

void NetworkManager::SendBuyPacakge(IAPSuccess result, int pid, Action onSuccess, Action onFail) {
  Verification{kPackage, std::move(result), pid, std::move(onSuccess), std::move(onFail)}.Start();
}

// Nothing is paid, so there is no receipt to stash. A server refusal makes OfferCheckout forget
// the claim, while other failures leave it.
void NetworkManager::SendBuyFreePacakge(int pid, Action onSuccess, Action onFail, bool isRepeat) {
  // The balance is captured when the request is made, since the riders will have changed it by the
  // time of the answer.
  const auto answered = [=, prevCoin = Player().coin](const Reply& reply) {
    if (const std::string fault = ReadReply(kFreePackage, reply); !fault.empty()) {
      FacebookManager::SendAppEventIAPFail(fault);
      if (reply.IsRefused()) OfferCheckout::ForgetClaim(pid);
      return onFail();
    }
    if (Player().pay_count == 1) {
      FacebookManager::SendAppEventPlayerFirstPurchase(Player().coin - prevCoin, "0",
                                                       kPackageLocation, false, false);
    }
    onSuccess();
  };
  Command command = Begin(kFreePackage, pid);
  command.Set("device", Version_QF::Instance()->Device_Text()).Again(isRepeat);
  SendAndReport(kFreePackage, WithRiders(command, kFreePackage), {this, answered}, onFail);
}

void NetworkManager::SendCostumePackage(const std::string& receiptText, int pid,
                                        Action onFinishedSuccess, Action onFinished) {
  const auto receipt = TakeReceipt(kCostume, receiptText, pid);
  if (!receipt) return onFinished();
  const auto answered = [=, this](const Reply& reply) {
    if (reply.Size() != kCostume.Elements()) return onFinished();
    if (reply.Succeeded(1)) UserInfoHandler(reply.Result(1));
    if (reply.Succeeded(2)) {
      const std::string costumes = DumpJson(reply[2]);
      LocalDataManager::SaveCostumeInfo(costumes);
      LogInfo("[Costume] Parsing at OnSuccessCustumeInfo : {0}", costumes);
      DataParseForNimbus_CostuemSpec(reply[2]);
    }
    // The riders above count even if the purchase itself failed; this only chooses the callback.
    reply.Succeeded() ? onFinishedSuccess() : onFinished();
  };
  Send(CreateRequest(kCostume, *receipt), {this, answered}, {this, onFinished}, kCostume.Label());
}

void NetworkManager::SendConsumeCoin(const std::string& consumeTrackingID, int cid,
                                     const std::string& coinID, Action onFinished) {
  // An unknown coin pack has nothing to verify and finishes at once. The coinID serves for this
  // test alone and is not sent.
  if (cid == -1 || coinID.empty()) return onFinished();
  VerifyConsumed(kCoins, consumeTrackingID, cid, onFinished);
}

void NetworkManager::SendConsumePackage(const std::string& consumeTrackingID, int pid,
                                        Action onFinished) {
  VerifyConsumed(kPackage, consumeTrackingID, pid, onFinished);
}

void NetworkManager::SendRestoreCoin(const Receipt& receipt, Action onSuccess,
                                     Callback<RestoreErrorType> onFail) {
  // The receipt's product decides the command, so that sale coins go back through "buy_coin_sale",
  // the command they were bought with.
  Restore(Products::IsSalePack(receipt.ProductID()) ? kSaleCoins : kCoins, receipt, onSuccess,
          onFail);
}

void NetworkManager::SendRestorePackage(const Receipt& receipt, Action onSuccess,
                                        Callback<RestoreErrorType> onFail) {
  Restore(kPackage, receipt, onSuccess, onFail);
}
