// The certificate check of the team chat: a server is accepted only when it presents the public key
// of the configured certificate. A renewal with the same key therefore needs no new configuration.
#pragma once

#include <string>
#include <string_view>

class AcceptAllCertificatesSignedWithASpecificKeyPublicKey {
 public:
  // In base64 DER, as Configuration::chatCertificate holds it. Without one nothing is accepted.
  explicit AcceptAllCertificatesSignedWithASpecificKeyPublicKey(std::string_view pinnedCertificate);

  bool ValidateCertificate(std::string_view presentedDer) const;

 private:
  std::string PUB_KEY;
};
