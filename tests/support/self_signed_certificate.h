// A certificate for 127.0.0.1 that nobody has vouched for, made on the spot.
#pragma once

#include <openssl/evp.h>
#include <openssl/x509.h>

#include <memory>
#include <string>

struct SelfSignedCertificate {
  // With a key of its own, or as the renewal of an earlier certificate.
  explicit SelfSignedCertificate(const SelfSignedCertificate* earlier = nullptr)
      : key(earlier ? earlier->key
                    : std::shared_ptr<EVP_PKEY>(EVP_EC_gen("P-256"), EVP_PKEY_free)) {
    X509* made = certificate.get();
    X509_NAME* name = X509_get_subject_name(made);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC,
                               reinterpret_cast<const unsigned char*>("127.0.0.1"), -1, -1, 0);
    X509_set_issuer_name(made, name);
    X509_gmtime_adj(X509_getm_notBefore(made), -60);
    X509_gmtime_adj(X509_getm_notAfter(made), earlier ? 7200 : 3600);
    X509_set_pubkey(made, key.get());
    X509_sign(made, key.get(), EVP_sha256());
  }

  std::string Der() const {
    std::string bytes(i2d_X509(certificate.get(), nullptr), '\0');
    auto* cursor = reinterpret_cast<unsigned char*>(bytes.data());
    i2d_X509(certificate.get(), &cursor);
    return bytes;
  }

  std::shared_ptr<EVP_PKEY> key;
  std::shared_ptr<X509> certificate{X509_new(), X509_free};
};
