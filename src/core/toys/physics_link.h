#pragma once
#include <vector>

#include "core/behaviour.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"

namespace Tillory {
class SpriteRenderer;
}

namespace Tillory::Core {

class IInput;
class IRequireOrderAndLayerUpdate;
class ISensitive;
class TYPlacementCollider;

// With what a held thing feels for what lies under it.
enum class SweepType : uint8_t {
  PhysicsCast,       // the box around its drag collider
  RaycastFromPivot,  // the place where it stands
  RaycastFromMouse,  // the pointer
  UseCustom          // a box of its own
};

// What a draggable has to do with the world around it: what it stands on, what lies under it, and whether it falls.
//
// Of its object's colliders, the first trigger is what a finger takes hold of, and the first solid one is its foot.
class TYPhysics : public TYBehaviour {
 public:
  LayerMask placementLayers;  // on what it can stand
  bool dropToSuportCollider = false;
  SweepType sweepType = SweepType::PhysicsCast;
  Vector2 boxSize, boxOffset;        // for UseCustom
  Ref<SpriteRenderer> customBounds;  // measured in place of all its sprites

  [[property(Velocity, Velocity, SetVelocity)]] Vector2 Velocity() const;
  void SetVelocity(Vector2 velocity);
  [[property(DraggableCollider, DraggableCollider, SetDraggableCollider)]] Ref<Collider> DraggableCollider() const;
  void SetDraggableCollider(const Ref<Collider>& collider) { draggableCollider2D = collider; }
  [[property(SupportCollider, SupportCollider, SetSupportCollider)]] Ref<Collider> SupportCollider() const;
  void SetSupportCollider(const Ref<Collider>& collider) { supportCollider2D = collider; }

  // Held and placed things are kinematic. Either change takes its velocity away.
  bool Kinematic() const;
  void SetKinematic(bool kinematic);
  bool Simulated() const;
  void SetSimulated(bool simulated);
  Ref<RigidBody> Rigidbody2D() const;
  operator RigidBody&() const { return *Rigidbody2D(); }
  bool IsOnGround() const;  // its foot touches something that it can stand on

  void AddForce(Vector2 force, ForceMode mode = ForceMode::Force);
  void ResetDefaultValues();
  // From now on its foot passes through all placements that it can't stand on.
  void IgnoreColliders();

  // Fits the box that fingers take hold of to its sprites.
  void UpdateDragCollider(bool updateWidth = true, bool updateHeight = true);
  // Puts its foot to the lower edge of its sprites.
  void UpdateSupportCollider();
  Vector3 getLowestPoint() const;
  float Bottom() const;  // the height of its foot

  using Colliders = std::vector<Ref<Collider>>;

  // On what it would land if its foot were higher by the offset. Both ends of the foot must find something, and the
  // nearer one counts. What refuses it lets it through from now on. The probe is the same whatever testOverlap says.
  Ref<TYPlacementCollider> PlacementHit(float offset = 0, bool testOverlap = false, const Colliders& ignore = {});
  // Also tells how far down its foot would get.
  Ref<TYPlacementCollider> PlacementHit(float offset, float& end, const Colliders& ignore = {});

  // All sockets and hover regions under it, nearest first, and the one of them that gets it.
  std::vector<Ref<ISensitive>> GetSensitivesUnderMe(Vector2 position, bool forceRaycastFromPosition = false,
                                                    float radius = 0.02f) const;
  Ref<ISensitive> GetSensitiveUnderMe(Object& caller, Vector2 position, bool forceRaycastFromPosition = false,
                                      float radius = 0.15f) const;
  // Other things under it that can be touched, front-most first.
  std::vector<Ref<IRequireOrderAndLayerUpdate>> IsOverIInputs(Vector2 position) const;
  Ref<IInput> IsOverIInput(Vector2 position) const;
  Ref<IInput> IsOverIInput(Vector2 position, SweepType sweep) const;

 private:
  void OnCreated();
  void OnStarted();
  std::vector<RaycastHit> Sweep(SweepType sweep, Vector2 position, float radius) const;
  std::vector<Ref<IRequireOrderAndLayerUpdate>> FindInputs(Vector2 position, SweepType sweep) const;
  bool IsMine(const Collider& collider) const;
  Ref<TYPlacementCollider> Probe(float offset, const std::vector<Ref<SceneObject>>& hidden);
  bool CatchOrLetPass(TYPlacementCollider& placement);  // true when it catches it

  mutable Ref<RigidBody> rigidbody2D;
  mutable Ref<Collider> draggableCollider2D, supportCollider2D;
  Colliders refusing;  // what its foot passes through because a socket there doesn't take it
  float lastBottomPoint = 0;
};

// While it lives, queries see only what is solid.
class SolidOnly {
 public:
  SolidOnly() = default;
  SolidOnly(const SolidOnly&) = delete;
  ~SolidOnly() { Physics::queriesHitTriggers = before; }

 private:
  bool before = std::exchange(Physics::queriesHitTriggers, false);
};

// The numbers of the layers that the game knows by name.
struct PhysicsLayer {
  static int L_INTERACTIVE() { return Layers::Find("L_INTERACTIVE"); }
  static int L_FLOOR() { return Layers::Find("L_FLOOR"); }
  static int L_FLOOR_CHARACTER() { return Layers::Find("L_FLOOR_CHARACTER"); }
  static int L_NON_FLOOR() { return Layers::Find("L_NON_FLOOR"); }
  static int L_SOCKET() { return Layers::Find("L_SOCKET"); }
  static int L_SHELF() { return Layers::Find("L_SHELF"); }
  static int L_DRIVABLE_ZONE() { return Layers::Find("L_DRIVABLE_ZONE"); }
};

}
