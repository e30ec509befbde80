#include "engine/services/network.h"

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

}
