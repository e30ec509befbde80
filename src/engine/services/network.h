#pragma once
#include <string>

namespace Tillory {

enum class Reachability { None, MobileData, LocalNetwork };

struct Network {
  // What leads out of the device. The device's setting "network" may say otherwise: none, mobile or local.
  static Reachability Reach();

  static std::string HostOf(const std::string& address);  // empty when it is no address
  static bool IsOnDevice(const std::string& address);
  // By https, or by http to the device itself: what isn't encrypted stays there.
  static bool IsSafe(const std::string& address);
};

}
