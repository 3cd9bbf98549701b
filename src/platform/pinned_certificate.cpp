/*
 * Extracts the public key bits from DER certificates and compares the presented key with the one
 * kept at construction.
 */
#include "platform/pinned_certificate.h"

#include <openssl/x509.h>

#include <memory>

#include "engine/strings.h"

namespace {

// Empty when the bytes are no certificate.
std::string PublicKeyOf(std::string_view der) {
  const auto* bytes = reinterpret_cast<const unsigned char*>(der.data());
  const std::unique_ptr<X509, decltype(&X509_free)> certificate(
      d2i_X509(nullptr, &bytes, static_cast<long>(der.size())), X509_free);
  if (!certificate) return {};
  // The key belongs to the certificate and must not be freed; its bytes are copied into the result
  // before the certificate goes.
  const ASN1_BIT_STRING* key = X509_get0_pubkey_bitstr(certificate.get());
  return {reinterpret_cast<const char*>(ASN1_STRING_get0_data(key)),
          static_cast<std::size_t>(ASN1_STRING_length(key))};
}

}  // namespace

AcceptAllCertificatesSignedWithASpecificKeyPublicKey::
    AcceptAllCertificatesSignedWithASpecificKeyPublicKey(std::string_view pinnedCertificate)
    : PUB_KEY(PublicKeyOf(DecodeBase64(pinnedCertificate).value_or(""))) {}

bool AcceptAllCertificatesSignedWithASpecificKeyPublicKey::ValidateCertificate(
    std::string_view presentedDer) const {
  // Unreadable bytes give an empty key on either side. Without the first test, two unreadable
  // certificates would count as equal.
  return !PUB_KEY.empty() && PublicKeyOf(presentedDer) == PUB_KEY;
}
