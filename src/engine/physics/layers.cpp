/*
 * Gives the 32 layers their names and keeps a table of which layers meet. A layer is a position in
 * the name list, and a mask has one bit for each position. The meeting table starts with
 * everything meeting, takes out the pairs named in its constructor, and can be changed afterwards
 * through SetMeet.
 */
#include "engine/physics/layers.h"

#include "engine/log.h"

namespace Tillory {

static constexpr std::string_view layerNames[32] = {
    "Default",
    "Overlay",  // drawn above everything, left out of measurements
    "Skipped",  // where things hide from a probe for a moment
    "",
    "Water",
    "",
    "",
    "",
    "L_INTERACTIVE",
    "PoliceCar",
    "L_FLOOR",
    "L_FLOOR_CHARACTER",
    "L_NON_FLOOR",
    "L_SOCKET",
    "PoliceCarInside",
    "L_SHELF",
    "L_DRIVABLE_ZONE",
    "L_IGNOREBOUNDS",
    "Net",
    "",
    "",
    "",
    "",
    "",
    "",
    "",
    "",
    "CarTest",
    "CarFunnel",
    "CarBody",
};

namespace {
struct MeetingLayers {
  LayerMask with[32];

  MeetingLayers() {
    for (auto& mask : with) mask = Layers::all;
    // Toys pass through each other, and thousands of sockets need not know of their neighbours.
    for (std::string_view name : {"L_INTERACTIVE", "L_SOCKET"}) Set(Layers::Find(name), Layers::Find(name), false);
  }
  void Set(int a, int b, bool meet) {
    // Written in both directions, so that the table stays symmetric and MeetingWith gives the same
    // answer from either side.
    for (auto [from, to] : {std::pair{a, b}, {b, a}}) {
      auto bit = static_cast<int32_t>(1u << to);
      with[from].bits = meet ? with[from].bits | bit : with[from].bits & ~bit;
    }
  }
};
}

static MeetingLayers& GetMeetingLayers() {
  // Built on the first call, so it is ready whoever asks first.
  static MeetingLayers table;
  return table;
}

int Layers::Find(std::string_view name) {
  // An empty name would otherwise match the first nameless layer, number 3.
  for (int i = 0; i < 32 && !name.empty(); i++) {
    if (layerNames[i] == name) return i;
  }
  LogWarning("No layer is called \"", name, "\"");
  return -1;
}

std::string_view Layers::Name(int layer) { return layer >= 0 && layer < 32 ? layerNames[layer] : ""; }

LayerMask Layers::Mask(std::initializer_list<std::string_view> names) {
  LayerMask mask;
  for (std::string_view name : names) {
    int layer = Find(name);
    // Unknown names add nothing; shifting by -1 would be undefined.
    if (layer >= 0) mask.bits |= Mask(layer).bits;
  }
  return mask;
}

LayerMask Layers::MeetingWith(int layer) { return GetMeetingLayers().with[layer & 31]; }
void Layers::SetMeet(int a, int b, bool meet) { GetMeetingLayers().Set(a & 31, b & 31, meet); }

}
