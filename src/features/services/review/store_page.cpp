/*
 * Picks the store address by the build's isAmazon flag and opens it, or an address passed in, with
 * the configured store scheme.
 */
#include "features/services/review/store_page.h"

#include "core/version_qf.h"
#include "platform/configuration.h"
#include "platform/device.h"

namespace {

// The result refers into the Configuration, so it must not be kept beyond that service.
const std::string& StorePage() {
  const Configuration& configuration = Service<Configuration>();
  return Version_QF::Instance()->isAmazon ? configuration.alternativeStorePageUrl
                                          : configuration.storePageUrl;
}

}  // namespace

bool HasStorePage() { return !StorePage().empty(); }

void OpenStorePage() { OpenStorePage(StorePage()); }

void OpenStorePage(const std::string& address) {
  Service<Device>().OpenURL(address, Service<Configuration>().storeScheme);
}
