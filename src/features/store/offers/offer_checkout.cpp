/*
 * Carries an offer from its report to its goods, either as a payment through Checkout or as a free
 * claim sent to the server. A claim is saved in the settings before it is sent and removed when
 * granted, so ResumeClaims can send it again after an interruption. BeginReport fills the purchase
 * globals that later steps rely on. StrikeOff tells the piggy bank, the offers and the event sale
 * that a package has been taken.
 */
#include "features/store/offers/offer_checkout.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "analytics/facebook_manager.h"
#include "core/game_utils.h"
#include "features/store/checkout.h"
#include "features/store/in_app_manager.h"
#include "features/store/offers/event_sale/event_sale_manager.h"
#include "features/store/offers/piggy_bank/piggy_bank_manager.h"
#include "features/store/products.h"
#include "features/store/receipt_stash.h"
#include "lobby/meta_contents_manager.h"
#include "net/network_manager.h"
#include "net/server_wait.h"
#include "platform/settings_store.h"

namespace OfferCheckout {
namespace {

constexpr const char* kOpenClaimsKey = "OpenOfferClaims";

// The player's ID is stored with the claim because the settings belong to the device: a claim
// opened by one account must not be sent for another.
struct OpenClaim {
  Gift gift = Gift::Bonus;
  std::string playerId;
  PackageList_Json package;
  RECORD_FIELDS(gift, playerId, package)
};

std::vector<OpenClaim> LoadClaims() {
  // Missing or unreadable text counts as no open claims.
  return ParseRecord<std::vector<OpenClaim>>(Service<SettingsStore>().GetString(kOpenClaimsKey))
      .value_or(std::vector<OpenClaim>{});
}

// Answers whether the claim was open before.
bool SetOpen(const OpenClaim& claim, bool isOpen) {
  auto claims = LoadClaims();
  // Pid and player identify a claim, whatever its gift. Erasing before adding keeps a single entry
  // for each pair, with the latest package.
  const auto erased = std::erase_if(claims, [&](const OpenClaim& other) {
    return other.package.pid == claim.package.pid && other.playerId == claim.playerId;
  });
  if (isOpen) claims.push_back(claim);
  Service<SettingsStore>().SetString(kOpenClaimsKey, ToJsonText(claims));
  return erased > 0;
}

// Coins, medals and items come with the server's answer. What runs for a time is kept here.
void GrantTimedGoods(const PackageList_Json& package) {
  for (const RewardSlot slot : package.Contents()) {
    if (slot.id != Products::kBonusCoins && GameUtils::IsTimedReward(slot.id)) {
      GameUtils::EarnItemByIID(slot.id, slot.count);
    }
  }
}

void Send(const OpenClaim& claim, bool isRepeat, const Action& onGranted, const Action& onFailed) {
  const Action granted(WholeRun(), [=] {
    // Only the answer that finds the claim still open grants the timed goods, so a claim sent
    // twice and granted twice doesn't give them double.
    if (SetOpen(claim, false)) GrantTimedGoods(claim.package);
    onGranted();
    StrikeOff(claim.package.pid);
  });
  NetworkManager& client = *NetworkManager::Instance();
  const int pid = claim.package.pid;
  claim.gift == Gift::Bonus ? client.SendOptivmoveBonusEarn(pid, granted, onFailed, isRepeat)
                            : client.SendBuyFreePacakge(pid, granted, onFailed, isRepeat);
}

}  // namespace

void BeginReport(const PackageList_Json& package, const Purchase& purchase) {
  Checkout::SetPurchaseCoinInfo(package.coin, package.price, package.pid, purchase.isSale);
  GameGlobalData& globals = Globals();
  // This dereferences coinPurchaseInfo, so the call to SetPurchaseCoinInfo has to stay ahead of
  // it.
  if (package.price == 0) globals.coinPurchaseInfo->pruchasePriceInDollar = "0.00";
  globals.productID = purchase.productID;
  globals.productType = purchase.type;
  globals.productSpecific = globals.productTypeSpecific = package.name;
}

void Buy(const PackageList_Json& package, const Purchase& purchase) {
  BeginReport(package, purchase);
  const auto paid = [] {
    Checkout::SetStep(GameConstant::PURCHASE_COIN_STORE_SUCCESS);
    // While the server is asked, the sale's packages go by the name of their products.
    if (Globals().productType == GameGlobalData::eProductType::LABOR_PACK) {
      Globals().productType = GameGlobalData::eProductType::EXCLUSIVE_PACK;
    }
  };
  // Restores the type that the paid step may have switched from LABOR_PACK to EXCLUSIVE_PACK. The
  // purchase info is cleared last, so that the report and the callback can still use it.
  const Action finish(WholeRun(), [=] {
    Globals().productType = purchase.type;
    Checkout::SetStep(GameConstant::PURCHASE_COIN_PURCHASE_SUCCESS);
    if (package.coin != 0) FacebookManager::SendAppEventPlayerCoinPurchase(false);
    purchase.onGranted();
    Globals().coinPurchaseInfo.reset();
  });
  const auto granted = [=](const IAPSuccess& payment) {
    // Lives are tied to the payment's receipt and granted here, before the common ending. A
    // recovered payment goes straight to finish and skips this step.
    ReceiptStash::GrantLivesOnce(*payment, Products::SecondsOfLives(package));
    finish();
  };
  Checkout::Pay({.kind = Checkout::Kind::Package,
                 .id = package.pid,
                 .productID = purchase.productID,
                 .onPaid = {WholeRun(), paid},
                 .onGranted = {WholeRun(), granted},
                 .onDeclined = purchase.onDeclined,
                 .onRecovered = finish});
}

void Claim(Gift gift, const PackageList_Json& package, Action onGranted, Action onFailed) {
  const OpenClaim claim{gift, NetworkManager::userInfo()->br_uid, package};
  // True if this player's claim for the package was still open from an earlier attempt; the server
  // is told that it is a repeat.
  const bool isRepeat = SetOpen(claim, true);
  // The claim has to be written out before the request leaves. Otherwise a run that stops before
  // the answer would have nothing to resume.
  Service<SettingsStore>().Commit();
  const ServerWait wait = ServerWait::Full();
  Send(claim, isRepeat, wait.Then(std::move(onGranted)), wait.Then(std::move(onFailed)));
}

void ForgetClaim(int pid) {
  // Fills in only the player and the pid, the two fields that SetOpen compares.
  SetOpen({.playerId = NetworkManager::userInfo()->br_uid, .package = {.pid = pid}}, false);
}

void ResumeClaims() {
  // The loop goes over a loaded copy, so an answer that removes a claim from the settings doesn't
  // disturb it.
  for (const OpenClaim& claim : LoadClaims()) {
    if (claim.playerId == NetworkManager::userInfo()->br_uid) Send(claim, true, {}, {});
  }
}

void StrikeOff(int pid) {
  MetaContentsManager& offers = *MetaContentsManager::Instance();
  // A pid belongs to a piggy bank if a product exists for it once the offset is taken off, and
  // only then is the bank reset.
  if (!Products::PiggyBank(pid - Products::kPiggyBankIdOffset).empty()) offers.piggyBank->Reset();
  offers.optimoveManager.NoteTaken(pid);
  EventSaleManager::Instance()->RegistPurchasedItem(pid);
}

Prices PricesOf(const std::string& productID, int discountPercent) {
  const InAppManager& store = *InAppManager::Instance();
  const auto written = [currency = store.GetProductCurrencyCode(productID)](double cents) {
    return fmt::format("{0} {1:.2f}", currency, std::round(cents) / 100);
  };
  const double cents = std::round(store.GetProductPrice(productID) * 100);
  const bool hasFullPrice = discountPercent > 0 && discountPercent < 100;
  // The full price is worked back from the sale price. At 4.99 with 60 percent off, 499 * 100 / 40
  // is 1247.5 cents, written as 12.48. A discount of 0 leaves the original empty, and 100 has to
  // be kept out because it would divide by zero.
  return {hasFullPrice ? written(cents * 100 / (100 - discountPercent)) : "", written(cents)};
}

}  // namespace OfferCheckout
