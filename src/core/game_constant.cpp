/*
 * Builds addresses by joining a host from the configuration to a fixed path, looking the
 * configuration up on each call.
 */
#include "core/game_constant.h"

#include "engine/run.h"
#include "platform/configuration.h"

namespace GameConstant {
namespace {

std::string OnHost(const std::string& host, const std::string& path) {
  return host.empty() ? "" : host + path;
}

const Configuration& Hosts() { return Service<Configuration>(); }

}  // namespace

std::string LOCALE_LANGUAGE_PACK_PATH_DEV_FORAMT() {
  return OnHost(Hosts().languageHost, "/language/dev/{0}.txt");
}

std::string LOCALE_LANGUAGE_PACK_PATH_REAL_FORAMT() {
  return OnHost(Hosts().languageHost, "/language/real/{0}.txt");
}

std::string IP_API_URL() {
  // The key is joined to the path before the host is checked; without a host, OnHost drops both.
  return OnHost(Hosts().geoIpHost, "/json/?fields=49155&key=" + Hosts().geoIpKey);
}

std::string urlPolicy() { return OnHost(Hosts().policyHost, "/quillfest/pp.html"); }

std::string urlMakerPolicy() { return OnHost(Hosts().policyHost, "/pp.html"); }

std::string urlMakerTerms() { return OnHost(Hosts().policyHost, "/ts.html"); }

}  // namespace GameConstant
