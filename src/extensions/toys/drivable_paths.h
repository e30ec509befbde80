#pragma once
#include "core/pool/references.h"
#include "core/rooms/room_navigator.h"
#include "engine/physics/queries.h"

// Where vehicles may drive: within the zones of a room, and through the gates of their path into the next one.
namespace Tillory::Extensions {

struct DrivableManagerNode {
  std::string name;  // only a label
  RComponent rgate;
  RComponent rspawn;  // where the vehicle arrives; below that room's SaveHierarchy

  // A load replaces the rooms, so the two references come before what was given.
  [[property(gate, Gate, SetGate)]] Ref<TYRoomNavigator> Gate() const {
    return rgate.IsAssigned() ? rgate.GetTarget<TYRoomNavigator>() : givenGate;
  }
  void SetGate(const Ref<TYRoomNavigator>& value) { givenGate = value; }
  [[property(spawn, Spawn, SetSpawn)]] Ref<Transform> Spawn() const {
    return rspawn.IsAssigned() ? rspawn.GetTarget<Transform>() : givenSpawn;
  }
  void SetSpawn(const Ref<Transform>& value) { givenSpawn = value; }

 private:
  Ref<TYRoomNavigator> givenGate;
  Ref<Transform> givenSpawn;
};

struct DrivableManagerPath {
  std::string name;
  std::vector<DrivableManagerNode> nodes;
};

// The paths of a scene. It stands beside the rooms.
class TYEDrivableManager : public TYBehaviour {
 public:
  static Ref<TYEDrivableManager> Instance() { return instance; }

  std::vector<DrivableManagerPath> paths;
  [[not_saved]] bool isReady = false;  // all gates and spawns have been found

  const DrivableManagerPath* GetPath(std::string_view key) const;  // logs when there is none
  const DrivableManagerNode* GetNode(std::string_view key, const TYRoomNavigator& gate) const;
  static void Error(std::string_view message);

 private:
  static constexpr std::string_view errorColor = "880000";
  Routine OnStarted();

  static inline Ref<TYEDrivableManager> instance;
};

// Keeps a point within the colliders of some layers.
struct PolyNavigation {
  static constexpr float edgeMargin = 0.1f;  // nearer than this a vehicle is at the edge

  // Its point is where the straight way leaves the zones, or else the destination. The rest tells of the edge that is
  // nearest to the start.
  static RaycastHit GetLimitedDestinationInPolygon(Vector2 vDestiny, Vector2 vStart, LayerMask layer);
  // A share of the way to that point; at the edge a step along it, the longer the more slanting the push is.
  static Vector2 GetSlidedDestinationInPolygon(Vector2 vStart, const RaycastHit& hit, float normalSpeed,
                                               float slideSpeed, float margin, LayerMask layer);
};

}
