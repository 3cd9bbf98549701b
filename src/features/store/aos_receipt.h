// The app store's receipt, which nests JSON documents inside texts, and the signed data that the
// game server wants in its place. None of it may reach the log.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/record.h"

struct NewReceipt {
  std::string Store;
  std::string TransactionID;
  std::string Payload;
  RECORD_FIELDS(Store, TransactionID, Payload)
};

struct Payload {
  std::string json;
  std::string signature;
  std::string skuDetails;
  bool isPurchaseHistorySupported = false;
  RECORD_FIELDS(json, signature, skuDetails, isPurchaseHistorySupported)
};

struct PayLoadJson {
  std::string orderId;
  std::string packageName;
  std::string productId;
  std::int64_t purchaseTime = 0;
  int purchaseState = 0;
  std::string developerPayload;
  std::string purchaseToken;
  RECORD_FIELDS(orderId, packageName, productId, purchaseTime, purchaseState, developerPayload,
                purchaseToken)
};

struct SKUDetails {
  std::string skuDetailsToken;
  std::string productId;
  std::string type;
  std::string price;
  std::int64_t price_amount_micros = 0;
  std::string price_currency_code;
  std::string title;
  std::string description;
  RECORD_FIELDS(skuDetailsToken, productId, type, price, price_amount_micros, price_currency_code,
                title, description)
};

struct DeveloperPayload {
  std::string developerPayload;
  bool is_free_trial = false;
  bool has_introductory_price_trial = false;
  bool is_updated = false;
  std::string accountId;
  RECORD_FIELDS(developerPayload, is_free_trial, has_introductory_price_trial, is_updated,
                accountId)
};

// The purchase data, rebuilt from what the game understands of it.
struct ReceiptSignedData : PayLoadJson {
  // Escaped for a URL.
  std::string Json() const;
};

struct AOSReceipt {
  explicit AOSReceipt(std::string_view text);

  // Empty when the purchase data or the product's details are missing.
  std::optional<ReceiptSignedData> GetSignedData() const;

  NewReceipt newReceipt;
  Payload payload;
  std::optional<PayLoadJson> payLoadJson;
  std::optional<SKUDetails> skuDetails;
  DeveloperPayload developerPayload;
};
