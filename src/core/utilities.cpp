/*
 * Shared helpers without lasting state of their own: they read the hierarchy, the sprites and the
 * camera on each call. The front test compares chains of sorting groups, and GetOrderByY turns a
 * height into a sorting order. The measuring functions all go through MeasureSprites, which
 * differs only in which renderers it counts. SocketTagTransform places a toy in a socket by the
 * toy's own tag entry, and Draw supplies the numbers for Shuffle in the header.
 */
#include "core/utilities.h"

#include <chrono>

#include "core/pool/identifier.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_bounds.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sorting_group.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/drawing/text_letters.h"
#include "engine/effects/mesh.h"
#include "engine/input/touches.h"
#include "engine/physics/layers.h"

namespace Tillory {

// ---- What is in front

TYUtilities::Drawn::Drawn(const Renderer& renderer) : transform(renderer.transform), order(renderer.sortingOrder) {}
TYUtilities::Drawn::Drawn(const SortingGroup& group) : transform(group.transform), order(group.sortingOrder) {}

// From the inside out.
static std::vector<TYUtilities::Drawn> FindGroupsAround(const Transform& transform) {
  // A group on the object itself is included and comes first; the outermost is last.
  std::vector<TYUtilities::Drawn> groups;
  for (const Transform* at = &transform; at; at = at->ParentPointer()) {
    if (auto group = at->GetComponent<SortingGroup>()) groups.emplace_back(*group);
  }
  return groups;
}

bool TYUtilities::IsAInFront(const Drawn& a, const Drawn& b) {
  // Within one branch the hierarchy alone decides: what hangs below is in front of what it hangs
  // on.
  if (b.transform.IsBelow(a.transform)) return false;
  if (a.transform.IsBelow(b.transform)) return true;
  auto groupsOfA = FindGroupsAround(a.transform), groupsOfB = FindGroupsAround(b.transform);
  // Level 1 is the outermost group, at the end of each list. A group that both share ties with
  // itself, so the comparison moves inwards to where they part.
  for (size_t level = 1; level <= std::max(groupsOfA.size(), groupsOfB.size()); ++level) {
    // Who has fewer groups around it is compared itself with the other's next one, and that decides.
    bool hasA = level <= groupsOfA.size(), hasB = level <= groupsOfB.size();
    const Drawn& first = hasA ? groupsOfA[groupsOfA.size() - level] : a;
    const Drawn& second = hasB ? groupsOfB[groupsOfB.size() - level] : b;
    if (first.order != second.order) return first.order > second.order;
    float ahead = second.transform.Position().z - first.transform.Position().z;
    // At equal order and depth the side that still has a group wins, whether it is a or b: here a
    // has it, in the next line b.
    if (!hasB) return ahead >= 0;
    if (!hasA || ahead != 0) return ahead > 0;
  }
  if (a.order != b.order) return a.order > b.order;
  return a.transform.Position().z < b.transform.Position().z;
}

int TYUtilities::GetOrderByY(float y) {
  auto view = TYCameraBounds::Instance();  // gone before what still lets go of something as its scene ends
  // Written as a negation so that a y that is not a number ends here too, along with heights below
  // 0.
  if (!view || !(y >= 0)) return 31000;
  // Falls from 31000 to 0 over twice the camera size. With size 5, y = 0 gives 30996, y = 5 gives
  // 15496 and y = 10 gives -3.
  float order = ((y + 0.001f) / (-2 * view->GameCamera().size) + 1) * 31000;
  // Limited before the cast, because converting a float that an int can't hold is undefined.
  return static_cast<int>(std::max(order, -1e9f));
}

void TYUtilities::QuickSort(const Ref<SortingGroup>& group, int order) {
  if (!group) return;
  group->SetSortingLayerName("S_INTERACTIVE");
  group->sortingOrder = order;
}

// ---- Size

// Where a point of one object would lie in the world if another, above it, stood there at scale 1 without a parent.
static Vector2 PlaceAtScaleOne(Vector3 point, const Transform& from, const Transform& measured) {
  for (const Transform* at = &from; at; at = at->ParentPointer()) {
    // Stops before the scale of the measured object is applied; its position and rotation are
    // those in the world, so only scales below it count.
    if (at == &measured) return at->Position() + at->Rotation() * point;
    point = at->LocalPosition() + at->LocalRotation() * (point * at->LocalScale());
  }
  return point;
}

static Rectangle MeasureSprites(const SceneObject& object, const Ref<SpriteRenderer>& custom, bool disabledToo,
                                const TYDraggableObject* onlyOf = nullptr) {
  auto renderers = object.GetComponentsBelow<SpriteRenderer>();
  if (renderers.empty()) return {};
  // Starts inside out, so that the first point sets both corners.
  Vector2 min{INFINITY, INFINITY}, max = -min;
  auto include = [&](const SpriteRenderer& renderer) {
    auto place = [&](Vector2 point) { return PlaceAtScaleOne(point, renderer.transform, object.transform); };
    Vector2 origin = place({});
    // The images of the two unit axes and the origin fix the whole mapping, so the parents are
    // climbed three times per renderer and not for each vertex. A flip reverses its axis.
    Matrix2D matrix{place({renderer.flipX ? -1.f : 1.f, 0}) - origin, place({0, renderer.flipY ? -1.f : 1.f}) - origin,
                    origin};
    auto grow = [&](Vector2 point) {
      min = {std::min(min.x, point.x), std::min(min.y, point.y)};
      max = {std::max(max.x, point.x), std::max(max.y, point.y)};
    };
    // The origin counts even where the sprite doesn't cover it; a custom renderer without a sprite
    // thus gives size 0 at that point.
    grow(origin);
    if (!renderer.sprite) return;
    for (Vector2 vertex : renderer.sprite->vertices) grow(matrix.Point(vertex));
  };
  if (custom) {
    include(*custom);
  } else {
    static const int ignored = Layers::Find("L_IGNOREBOUNDS");
    for (auto& renderer : renderers) {
      int layer = renderer->object.Layer();
      // A sprite whose nearest toy above is another one belongs to something that is held, and is
      // left out.
      if (onlyOf && renderer->GetComponentAbove<TYDraggableObject>() != *onlyOf) continue;
      if (layer != ignored && layer != 1 && renderer->sprite && (disabledToo || renderer->IsEnabled())) {
        include(*renderer);
      }
    }
  }
  Vector2 size = max - min;
  // The rectangle is given by its centre: x from -1 to 3 makes a width of 4 around 1.
  return {min.x + size.x / 2, min.y + size.y / 2, size.x, size.y};
}

Rectangle TYUtilities::CalculateBoundsFromRenderers(const SceneObject& object, const Ref<SpriteRenderer>& custom) {
  return MeasureSprites(object, custom, false);
}
Rectangle TYUtilities::CalculateBoundsFromRenderers(const Component& component, const Ref<SpriteRenderer>& custom) {
  return MeasureSprites(component.object, custom, true);
}

Rectangle TYUtilities::CalculateOwnBounds(const TYDraggableObject& toy) {
  return MeasureSprites(toy.object, {}, false, &toy);
}

Ref<Mesh> TYUtilities::SpriteToMesh(const Sprite& sprite) { return Mesh::Create(sprite); }

// ---- Identity

uint32_t TYUtilities::Hash(std::string_view text) {
  // Wraps at 32 bits. An empty text gives 23, and "A" gives 23 * 31 + 65 = 778.
  uint32_t hash = 23;
  auto add = [&](char32_t unit) { hash = hash * 31 + unit; };
  while (!text.empty()) {
    char32_t letter = TakeLetter(text);
    if (letter >= 0x10000) {  // two units of 16 bits
      // U+1F600, for example, is added as D83D and then DE00.
      add(0xD800 + ((letter - 0x10000) >> 10));
      letter = 0xDC00 + (letter & 0x3FF);
    }
    add(letter);
  }
  return hash;
}

Ref<TYIdentifier> TYUtilities::GetIdentifier(const SceneObject& object) {
  auto identifier = object.GetComponent<TYIdentifier>();
  if (!identifier) LogInfo(object.name, " is missing a TYIdentifier!");
  return identifier;
}

bool TYUtilities::GetIdentifier(const SceneObject& object, Ref<TYIdentifier>& identifier) {
  return Fill(object, identifier);
}

// ---- Parents

Ref<Transform> TYUtilities::FindParent(Transform& transform, std::string_view name) {
  for (Transform* at = &transform; at; at = at->ParentPointer()) {
    if (at->object.name == name) return at;
  }
  return nullptr;
}

bool TYUtilities::IsTemplate(SceneObject& object) {
  auto roots = Scene::Current().Roots();
  // A thing in the room has its topmost parent among the roots of the current scene; a template
  // doesn't.
  return std::find(roots.begin(), roots.end(), &object.transform.Root()) == roots.end();
}

int TYUtilities::IndexOnSceneObject(const Component& component) {
  auto& all = component.object.Components();
  // Compared by address, and the index counts components of all types on the object.
  auto found = std::find_if(all.begin(), all.end(), [&](auto& each) { return each.get() == &component; });
  return found == all.end() ? -1 : static_cast<int>(found - all.begin());
}

float TYUtilities::GetDepth(const Transform& transform) {
  float deepest = 0;
  for (auto& below : transform.GetComponentsBelow<Transform>()) {
    float depth = std::abs(below->Position().z - transform.Position().z);
    if (depth <= 10) deepest = std::max(deepest, depth);
  }
  return deepest;
}

// ---- Sockets

void TYUtilities::SocketTagTransform(const Ref<TYSocket>& socket, const Ref<TYDraggableObject>& draggable,
                                     bool disableDragCollider) {
  if (!socket || !draggable) return;
  const TYSocketTag* entry = draggable->ContainsSocketTag(socket->socketTag);
  if (!entry) {
    TYCDebugLogDisplayer::OwnPrinter(
        "Something gone horribly wrong with TYUtilities.SocketTagTransform(socket, draggable) on ",
        draggable->object.name);
  }
  auto grip = draggable->Physics()->DraggableCollider();
  if (disableDragCollider && grip) grip->SetEnabled(false);
  // Without an entry the collider has already been switched off if that was asked for, but the toy
  // isn't moved.
  if (!entry) return;
  // Starts from where the toy is, so an axis without an anchor keeps its value.
  Vector2 place = draggable->LocalPosition(), anchor = entry->offset;
  // The offset then applies to the foot: with the toy at y = 2 and its bottom at 1.5, the anchor
  // rises by 0.5. This is measured before the toy is turned below.
  if (socket->CalcFromBase) anchor.y += draggable->WorldPositionY() - draggable->Physics()->Bottom();
  if (socket->GoToAnchorX) place.x = anchor.x;
  if (socket->GoToAnchorY) place.y = anchor.y;
  draggable->SetLocalPosition(place);
  draggable->SetLocalRotation(entry->rotate);
  if (auto sprites = draggable->Sprites()) sprites->SetMirror(entry->flipping);
}

// ---- Small ones

Vector2 TYUtilities::PointerWorldPosition() { return Camera::Main()->ScreenToWorld(Touches::Pointer()); }

// Advances the state and returns a number from 0 to count - 1. The upper 32 bits are scaled by
// count: 0x80000000 with a count of 10 gives 5. The product of two 32-bit values fits in 64 bits.
uint32_t TYUtilities::Draw(uint64_t& state, uint32_t count) {
  state = (state + 0x9E3779B97F4A7C15) * 0xBF58476D1CE4E5B9;
  state ^= state >> 31;
  return static_cast<uint32_t>((state >> 32) * count >> 32);
}

double TYUtilities::MillisecondsNow() {
  // The steady clock isn't moved when the system time is set, but only differences between two
  // calls mean anything.
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}
