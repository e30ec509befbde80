#pragma once

namespace Tillory {

enum class Reachability { None, MobileData, LocalNetwork };

struct Network {
  // What leads out of the device. The device's setting "network" may say otherwise: none, mobile or local.
  static Reachability Reach();
};

}
