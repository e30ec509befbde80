#include "engine/services/network.h"

#include <curl/curl.h>
#include <ifaddrs.h>
#include <net/if.h>

#include "engine/services/device.h"

namespace Tillory {

static bool IsOutsideReachable() {
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return false;
  bool isReachable = false;
  for (ifaddrs* each = all; each; each = each->ifa_next)
    isReachable |= each->ifa_addr && (each->ifa_flags & IFF_RUNNING) && !(each->ifa_flags & IFF_LOOPBACK);
  freeifaddrs(all);
  return isReachable;
}

Reachability Network::Reach() {
  std::string setting = Device::Setting("network");
  if (setting == "none") return Reachability::None;
  if (setting == "mobile") return Reachability::MobileData;
  if (setting == "local") return Reachability::LocalNetwork;
  // Asked for every frame.
  static double askedAt = -1;
  static bool isReachable = false;
  if (askedAt < 0 || Clock::RealNow() - askedAt > 1) {
    askedAt = Clock::RealNow();
    isReachable = IsOutsideReachable();
  }
  return isReachable ? Reachability::LocalNetwork : Reachability::None;
}

std::string Network::HostOf(const std::string& address) {
  std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), curl_url_cleanup);
  char* found = nullptr;
  if (curl_url_set(parts.get(), CURLUPART_URL, address.c_str(), 0) == CURLUE_OK)
    curl_url_get(parts.get(), CURLUPART_HOST, &found, 0);
  std::string host = found ? found : "";
  curl_free(found);
  return host;
}

bool Network::IsOnDevice(const std::string& address) {
  const std::string host = HostOf(address);
  return host == "localhost" || host == "127.0.0.1" || host == "[::1]";
}

bool Network::IsSafe(const std::string& address) {
  return address.starts_with("https://") || (address.starts_with("http://") && IsOnDevice(address));
}

}
