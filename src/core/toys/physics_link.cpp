/*
 * Ties a toy's body, grip and foot to the world around it. To find what the toy would stand on,
 * PlacementHit has Probe look down from both ends of the foot, asks CatchOrLetPass whether the
 * find holds the toy, and looks on below what doesn't. Between these calls, refusing remembers the
 * colliders whose contacts were switched off, and lastBottomPoint the height that was reached. For
 * what lies under a held toy, Sweep gathers hits, from which GetSensitivesUnderMe and FindInputs
 * pick.
 */
#include "core/toys/physics_link.h"

#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/placement.h"
#include "core/utilities.h"
#include "engine/drawing/sprite_renderer.h"
#include "save/sharing.h"

namespace Tillory::Core {

void TYPhysics::OnCreated() {
  RigidBody& body = *Rigidbody2D();
  body.SetRotationFrozen(true);
  body.SetDetection(CollisionDetection::Continuous);
  ResetDefaultValues();
}

void TYPhysics::OnStarted() {
  if (!Simulated()) SetSimulated(true);
  if (Rigidbody2D()->Type() == BodyType::Dynamic) IgnoreColliders();
}

// ---- Its body and colliders

Ref<RigidBody> TYPhysics::Rigidbody2D() const {
  if (!rigidbody2D) Fill(rigidbody2D);
  return rigidbody2D;
}

static Ref<Collider> FirstCollider(const Component& part, bool isTrigger) {
  for (auto& collider : part.GetComponents<Collider>()) {
    if (collider->IsTrigger() == isTrigger) return collider;
  }
  return nullptr;
}

Ref<Collider> TYPhysics::DraggableCollider() const {
  // Looked up once and then kept: a collider that stops being a trigger later stays the grip until
  // SetDraggableCollider replaces it. The foot is kept in the same way.
  if (!draggableCollider2D) draggableCollider2D = FirstCollider(*this, true);
  return draggableCollider2D;
}

Ref<Collider> TYPhysics::SupportCollider() const {
  if (!supportCollider2D) supportCollider2D = FirstCollider(*this, false);
  return supportCollider2D;
}

bool TYPhysics::Kinematic() const { return Rigidbody2D()->IsKinematic(); }
void TYPhysics::SetKinematic(bool kinematic) {
  SetVelocity({});
  Rigidbody2D()->SetType(kinematic ? BodyType::Kinematic : BodyType::Dynamic);
}
bool TYPhysics::Simulated() const { return Rigidbody2D()->IsSimulated(); }
void TYPhysics::SetSimulated(bool simulated) { Rigidbody2D()->SetSimulated(simulated); }
Vector2 TYPhysics::Velocity() const { return Rigidbody2D() ? Rigidbody2D()->Velocity() : Vector2{}; }
void TYPhysics::SetVelocity(Vector2 velocity) {
  if (Rigidbody2D()) Rigidbody2D()->SetVelocity(velocity);  // none yet while it is copied
}
void TYPhysics::AddForce(Vector2 force, ForceMode mode) { Rigidbody2D()->AddForce(force, mode); }

void TYPhysics::ResetDefaultValues() {
  Rigidbody2D()->SetDrag(0.1f);
  Rigidbody2D()->SetGravityScale(3.5f);
}

bool TYPhysics::IsOnGround() const {
  auto support = SupportCollider();
  return support && IsTouching(*support, {.layers = placementLayers});
}

void TYPhysics::IgnoreColliders() {
  auto support = SupportCollider();
  if (!support || !support->IsEnabled()) return;
  // Goes through the placements known at this moment, so one that is added later still collides
  // until the next call; PlacementHit calls this before it probes. Contacts are only switched off
  // here, never on again.
  for (auto& placement : TYPlacementCollider::placements) {
    if (placementLayers.Has(placement->object.Layer())) continue;
    if (auto collider = placement->Collider()) IgnoreContacts(*support, *collider);
  }
}

// ---- Its size

namespace {
// Stands the object upright while it is measured.
struct Upright {
  Transform& transform;
  Quaternion turn = transform.LocalRotation();

  // Clears the rotation in the world, so the turn of a parent is undone too, while the destructor
  // gives back the local one. The scope of this object must therefore end before the toy is used
  // again.
  explicit Upright(Transform& transform) : transform(transform) { transform.SetRotation({}); }
  ~Upright() { transform.SetLocalRotation(turn); }
};
}

void TYPhysics::UpdateDragCollider(bool updateWidth, bool updateHeight) {
  auto box = DraggableCollider().As<BoxCollider>();
  if (!box || (!updateWidth && !updateHeight)) return;
  Rectangle bounds;
  {
    // The bounds are a rectangle along the axes: a square of side 1 turned by 45 degrees would
    // measure about 1.41 each way.
    Upright upright(transform);
    bounds = TYUtilities::CalculateBoundsFromRenderers(object, customBounds);
  }
  // Without a picture there is nothing to fit it to.
  if (bounds == Rectangle{} || !std::isfinite(bounds.width) || !std::isfinite(bounds.height)) return;
  // The offset is the middle of the pictures as seen from the toy. At scale 1, pictures from x = 2
  // to 6 on a toy at 3 give a width of 4 and an offset of 1. A side that isn't to be updated keeps
  // its old size and offset.
  Vector2 size = box->Size(), offset = box->Offset(), middle = bounds.Center() - WorldPosition();
  if (updateWidth) size.x = bounds.width, offset.x = middle.x;
  if (updateHeight) size.y = bounds.height, offset.y = middle.y;
  box->SetSize(size);
  box->SetOffset(offset);
}

void TYPhysics::UpdateSupportCollider() {
  auto support = SupportCollider();
  if (!support || TYSharing::Instance().IsLoading()) return;
  Vector3 scale = transform.LocalScale();
  {
    Upright upright(transform);
    // The offset is set in the collider's own units, which the scale multiplies afterwards, so the
    // pictures are measured at scale 1. The old scale comes back below, also when nothing could be
    // measured.
    transform.SetLocalScale({1, 1, 1});
    auto toy = GetComponent<TYDraggableObject>();
    Rectangle bounds = toy ? TYUtilities::CalculateOwnBounds(*toy) : TYUtilities::CalculateBoundsFromRenderers(object);
    // A middle at exactly 0 is that of an object without pictures.
    if (IsFinite(bounds.Center()) && bounds.x != 0) {
      float halfHeight = support->Bounds().size.y / 2;
      // The offset is that of the foot's middle, hence the half height. If the pictures end 1
      // below the toy's position and the foot is 0.2 high, y becomes -1 + 0.1 = -0.9, and the
      // foot's lower edge is at -1.
      support->SetOffset({bounds.x - WorldPositionX(), bounds.YMin() - WorldPositionY() + halfHeight});
    }
  }
  transform.SetLocalScale(scale);
}

Vector3 TYPhysics::getLowestPoint() const {
  auto support = SupportCollider();
  if (!support) return transform.Position();
  return support->transform.Position() + Vector3(support->Offset()) + Vector3{0, 0.05f};
}

float TYPhysics::Bottom() const {
  auto support = SupportCollider();
  return support ? support->Bounds().Min().y : WorldPositionY();
}

// ---- What it stands on

Ref<TYPlacementCollider> TYPhysics::PlacementHit(float offset, bool, const Colliders& ignore) {
  std::vector<Ref<SceneObject>> hidden;
  for (auto& collider : ignore) {
    if (collider) hidden.push_back(collider->object);
  }
  // Comes before the probing, so that placements on other layers don't stop the body on its way to
  // what the probe finds.
  IgnoreColliders();
  auto first = Probe(offset, hidden);
  // Its foot passes what refuses it, and goes on to what lies below that.
  for (auto at = first; at && !CatchOrLetPass(*at);) {
    hidden.push_back(at->object);
    // Probe adds the offset to the foot's lower edge, so the rays now start half a foot's height
    // below the position of what refused. With a foot from 4.9 to 5.1 and a placement at 2, the
    // offset is 2 - 5 = -3 and the rays start at 1.9. Hiding the refused object as well keeps it
    // from being found twice, so the loop comes to an end.
    at = Probe(at->WorldPositionY() - SupportCollider()->Bounds().center.y, hidden);
  }
  return first;
}

Ref<TYPlacementCollider> TYPhysics::PlacementHit(float offset, float& end, const Colliders& ignore) {
  auto placement = PlacementHit(offset, false, ignore);
  // Is 0 when an end of the foot found nothing, which can't be told from a real height of 0.
  end = lastBottomPoint;
  return placement;
}

Ref<TYPlacementCollider> TYPhysics::Probe(float offset, const std::vector<Ref<SceneObject>>& hidden) {
  lastBottomPoint = 0;
  auto support = SupportCollider();
  if (!support) return nullptr;
  Vector2 left = support->Bounds().Min() + Vector3{0, offset}, right{support->Bounds().Max().x, left.y};
  auto look = [&](Vector2 origin) {
    for (auto& hit : Physics::RaycastAll(origin, {0, -1}, Physics::unlimited, placementLayers)) {
      bool isOwn = hit.collider->transform.IsBelow(transform);
      if (isOwn || std::ranges::find(hidden, &hit.collider->object) != hidden.end()) continue;
      // Behind a shut door stays only what lies there.
      if (transform.IsBelow(hit.collider->transform) || IsWithinReach(hit.collider->object)) return hit;
      // What is out of reach must not stop the body either. Listing it in refusing lets
      // CatchOrLetPass switch its contacts on again once it can be reached and fits.
      IgnoreContacts(*support, *hit.collider);
      if (!std::ranges::count(refusing, hit.collider)) refusing.push_back(hit.collider);
    }
    return RaycastHit{};
  };
  RaycastHit leftHit = look(left), rightHit = look(right);
  if (!leftHit || !rightHit) return nullptr;
  // The shorter way down is the higher ground. With a shelf 1 below the left end and the floor 3
  // below the right one, the shelf counts.
  bool isLeft = leftHit.distance < rightHit.distance;
  const RaycastHit& hit = isLeft ? leftHit : rightHit;
  lastBottomPoint = hit.point.y;
  auto placement = hit.collider->GetComponent<TYPlacementCollider>();
  if (placement) {
    placement->RayOriginPoint = isLeft ? left : right;
    placement->RayHitPoint = hit.point;
    placement->RayColliderHit = hit.collider;
  }
  return placement;
}

bool TYPhysics::CatchOrLetPass(TYPlacementCollider& placement) {
  auto collider = placement.Collider();
  // A placement without onCollisionGo catches whatever comes.
  bool isCaught = !placement.onCollisionGo || placement.onCollisionGo->IsFitting(*this);
  auto known = std::ranges::find(refusing, collider);
  if (!isCaught) {
    // The probe looks on below this placement, so the body has to fall through it as well.
    IgnoreContacts(*SupportCollider(), *collider);
    if (known == refusing.end()) refusing.push_back(collider);
  } else if (known != refusing.end()) {
    // Only contacts noted in refusing are switched on again, and the note goes with them.
    IgnoreContacts(*SupportCollider(), *collider, false);
    refusing.erase(known);
  }
  return isCaught;
}

// ---- What lies under it

bool TYPhysics::IsMine(const Collider& collider) const { return collider.transform.IsBelow(transform); }

std::vector<RaycastHit> TYPhysics::Sweep(SweepType sweep, Vector2 position, float radius) const {
  LayerMask mask = TYCameraManager::Instance()->interactiveLayer;
  // The direction is zero, so the shapes don't travel but find what they cover where they are.
  // Only RaycastFromMouse uses the position, and only the two circles use the radius.
  auto circle = [&](Vector2 center) { return Physics::CircleCastAll(center, radius, {}, Physics::unlimited, mask); };
  auto box = [&](Vector2 center, Vector2 size) {
    return Physics::BoxCastAll(center, size, 0, {}, Physics::unlimited, mask);
  };
  switch (sweep) {
    case SweepType::PhysicsCast:
      if (auto grip = DraggableCollider()) return box(grip->Bounds().center, grip->Bounds().size);
      return {};
    case SweepType::RaycastFromPivot:
      return circle(WorldPosition());
    case SweepType::RaycastFromMouse:
      return circle(position);
    case SweepType::UseCustom:
      return box(WorldPosition() + boxOffset, boxSize);
  }
  return {};
}

std::vector<Ref<ISensitive>> TYPhysics::GetSensitivesUnderMe(Vector2 position, bool forceRaycastFromPosition,
                                                             float radius) const {
  std::vector<Ref<ISensitive>> found;
  for (auto& hit : Sweep(forceRaycastFromPosition ? SweepType::RaycastFromMouse : sweepType, position, radius)) {
    // The toy's own sockets lie under it too, and would otherwise offer to take it.
    if (IsMine(*hit.collider) || !IsWithinReach(*hit.object)) continue;
    if (auto sensitive = hit.object->GetComponent<ISensitive>()) found.push_back(sensitive);
  }
  return found;
}

Ref<ISensitive> TYPhysics::GetSensitiveUnderMe(Object& caller, Vector2 position, bool forceRaycastFromPosition,
                                               float radius) const {
  return ISensitive::GetSensitive(caller, position, GetSensitivesUnderMe(position, forceRaycastFromPosition, radius));
}

std::vector<Ref<IRequireOrderAndLayerUpdate>> TYPhysics::FindInputs(Vector2 position, SweepType sweep) const {
  std::vector<Ref<IRequireOrderAndLayerUpdate>> found;
  for (auto& hit : Sweep(sweep, position, 0.02f)) {
    if (!hit.collider->IsTrigger() || hit.object == object || IsMine(*hit.collider)) continue;
    if (!IsWithinReach(*hit.object)) continue;
    // An object gives at most one entry, its first part that is also an IInput; hence the break.
    for (auto& part : hit.object->GetComponents<IRequireOrderAndLayerUpdate>()) {
      if (!part.As<IInput>()) continue;
      // Two may each claim to be in front, which no library sort would forgive.
      auto behind = std::ranges::find_if(
          found, [&](auto& other) { return TYUtilities::IsAInFront(part->SortingGroup(), other->SortingGroup()); });
      // Goes before the first entry that it is in front of, or to the end if there is none. If B
      // is in front of A but not of C, then C, A becomes C, B, A.
      found.insert(behind, part);
      break;
    }
  }
  return found;
}

std::vector<Ref<IRequireOrderAndLayerUpdate>> TYPhysics::IsOverIInputs(Vector2 position) const {
  return FindInputs(position, sweepType);
}

Ref<IInput> TYPhysics::IsOverIInput(Vector2 position) const { return IsOverIInput(position, sweepType); }

Ref<IInput> TYPhysics::IsOverIInput(Vector2 position, SweepType sweep) const {
  auto found = FindInputs(position, sweep);
  // The list is sorted front-most first, so its head is the one that a finger would meet.
  return found.empty() ? nullptr : found.front().As<IInput>();
}

}
