/*
 * Unpacks a receipt layer by layer and rebuilds the signed data from the parts. Each member is
 * parsed from the one before it, so their order of declaration in the struct must stay as it is. A
 * layer that can't be parsed becomes an empty record or an empty optional, and GetSignedData then
 * returns nothing if either optional is empty.
 */
#include "features/store/aos_receipt.h"

#include "platform/http_client.h"

std::string ReceiptSignedData::Json() const { return UrlEncode(ToJsonText(*this)); }

AOSReceipt::AOSReceipt(std::string_view text)
    : newReceipt(ParseRecord<NewReceipt>(text).value_or(NewReceipt{})),
      payload(ParseRecord<Payload>(newReceipt.Payload).value_or(Payload{})),
      payLoadJson(ParseRecord<PayLoadJson>(payload.json)),
      skuDetails(ParseRecord<SKUDetails>(payload.skuDetails)) {
  if (!payLoadJson) return;
  developerPayload =
      ParseRecord<DeveloperPayload>(payLoadJson->developerPayload).value_or(DeveloperPayload{});
}

std::optional<ReceiptSignedData> AOSReceipt::GetSignedData() const {
  if (!payLoadJson || !skuDetails) return std::nullopt;
  ReceiptSignedData data{*payLoadJson};
  data.productId = skuDetails->productId;
  data.developerPayload = ToJsonText(developerPayload);
  return data;
}
