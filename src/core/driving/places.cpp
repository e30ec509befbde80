/*
 * Answers in world units where things are and where a held toy has to go, by the room on show, the
 * colliders and the toy's own sensing. What concerns rooms starts from ShownRoom, which can be
 * null; callers then throw, do nothing or go by the camera's view alone. MeasureThing turns a
 * thing into a box, SpreadOver turns a box into points to try, and FindPlaceAt tries the toy out
 * on them. The toy is really moved for these trials and put back afterwards, whereas LookAt and
 * BringBack leave the scene changed.
 */
#include "core/driving/places.h"

#include "core/interface/user_interface.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/rooms/room_navigator.h"
#include "core/sockets/sensitive_target.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/image_files.h"
#include "engine/driving/record.h"
#include "engine/interface/canvas.h"

namespace Tillory::Core {

// ---- Rooms and the camera

static TYGeneralGameManager::RoomInformations* ShownRoom() {
  return TYCameraManager::Instance() ? TYCameraManager::Instance()->CurrentRoom() : nullptr;
}

std::string CurrentRoomName() { return ShownRoom() ? ShownRoom()->RoomName : ""; }

void GoToNamed(std::string_view name) {
  if (!ShownRoom()) throw std::runtime_error("there are no rooms to go to");
  // Room names win: an object is looked for only when GoToRoom finds no such room.
  if (TYCameraManager::Instance()->GoToRoom(name, 0.5f)) return LayOutInterface();
  GoToThing(FindNear(name));
}

// Of the person that it is, or that has it.
static Ref<SceneObject> FindStandIn(const SceneObject& thing) {
  auto person = thing.GetComponentAbove<IPerson>();
  return person ? person->StandIn() : nullptr;
}

void BringBack(SceneObject& thing) {
  auto standIn = FindStandIn(thing);
  if (!standIn || !IsWithinReach(standIn->transform.Position())) return;
  auto person = thing.GetComponentAbove<IPerson>();
  person->PullOutFromMenu();
  person->ResetMarker();
}

void GoToThing(SceneObject& thing) {
  if (!ShownRoom()) throw std::runtime_error("there are no rooms to go to");
  auto standIn = FindStandIn(thing);
  float x = MeasureThing(standIn ? *standIn : thing).center.x;
  auto& rooms = TYGeneralGameManager::Instance()->rooms;
  // Limits are inclusive, so an x on the border of two rooms goes to the one listed first.
  auto room = std::ranges::find_if(rooms, [&](auto& each) { return each.leftLimit <= x && x <= each.rightLimit; });
  if (room == rooms.end()) throw std::runtime_error(Text(thing, " is in no room"));
  // The room is changed only if it is another one. LookAt comes after it, because it slides within
  // the room that is current by then.
  if (&*room != ShownRoom()) TYCameraManager::Instance()->GoToRoom(*room, 0.5f);
  LookAt(x);
}

void LookAt(float x) {
  if (!ShownRoom()) return;
  TYCameraManager::Instance()->SlideTo(x);
  LayOutInterface();
}

// Only x is widened to the room's limits; y stays what the camera shows now. With limits of -10
// and 30 and a view from 0 to 16, a point at x 25 is within reach, unless the room has sliding
// disabled.
bool IsWithinReach(Vector2 point) {
  Rect view = Camera::Main()->View();
  if (auto* room = ShownRoom(); room && !room->DisableSliderInThisRoom) {
    view.x = room->leftLimit;
    view.width = room->rightLimit - room->leftLimit;
  }
  return view.Contains(point);
}

bool IsWellInView(float x, float margin) {
  Camera& camera = *Camera::Main();
  Rect view = camera.View();
  // Adds 100 pixels, in units, to the caller's margin. A view 20 units wide on 1000 pixels makes
  // that 2 units, so a margin of 1.5 becomes 3.5 at either side.
  margin += 100 * view.width / camera.PixelRect().width;
  return x >= view.Min().x + margin && x <= view.Max().x - margin;
}

std::string TakePanorama() {
  auto* room = ShownRoom();
  if (!room) throw std::runtime_error("the camera is in no room");
  // Comes before the pictures are taken, so that people parked from this room are in them.
  for (auto& person : Scene::Current().FindAll<IPerson>()) BringBack(person.As<Component>()->object);
  Camera& game = TYCameraManager::Instance()->GameCamera();
  int height = static_cast<int>(game.PixelRect().height);
  float pixelsPerUnit = static_cast<float>(height) / game.size / 2;
  // At a height of 1000 pixels and a camera size of 5 a unit has 100 pixels, so a room 40 units
  // wide gives 4000.
  int width = static_cast<int>(std::lround((room->rightLimit - room->leftLimit) * pixelsPerUnit));

  auto buttons = TYUserInterface::HideAll();
  Camera& camera = SceneObject::Create("PanoramaCamera").AddComponent<Camera>();
  // It draws only when Render is called, and leaves the frames of the game alone.
  camera.SetEnabled(false);
  camera.size = game.size;
  camera.backgroundColor = game.backgroundColor;
  // Piece by piece, since a street may be longer than any texture.
  constexpr int piece = 2048;
  camera.targetTexture = Texture::Create(piece, height);
  std::vector<Color32> pixels(static_cast<size_t>(width * height));
  for (int left = 0; left < width; left += piece) {
    Vector3 place = game.transform.Position();
    // The camera is placed by its middle, so half a piece is added to the left edge.
    place.x = room->leftLimit + static_cast<float>(left + piece / 2) / pixelsPerUnit;
    camera.transform.SetPosition(place);
    camera.Render();
    // The last piece is drawn in full but copied in part: of 4000 pixels the second piece keeps
    // 1952, and what lies beyond the room is dropped.
    int count = std::min(piece, width - left);
    auto seen = camera.targetTexture->Pixels(0, 0, count, height);
    // Row by row, since a row of the piece is shorter than one of the whole picture.
    for (int y = 0; y < height; ++y) std::copy_n(seen.begin() + y * count, count, pixels.begin() + y * width + left);
  }
  Texture::Release(camera.targetTexture);
  DestroyNow(&camera.object);
  TYUserInterface::Show(buttons);
  // Blending can leave alpha below 255 in the texture, which would make the PNG see-through.
  for (auto& pixel : pixels) pixel.a = 255;
  return EncodePng(width, height, pixels);
}

// ---- Things

SceneObject& FindNear(std::string_view path) {
  auto* room = ShownRoom();
  SceneObject* found = FindNamed(path, [&](const SceneObject& object) {
    // Its place in the world says nothing about a room, so it gets no preference.
    if (object.GetComponentAbove<TYUserInterface>()) return false;  // it is in every room
    auto standIn = FindStandIn(object);
    float x = (standIn ? *standIn : object).transform.Position().x;
    return !room || (room->leftLimit <= x && x <= room->rightLimit);
  });
  if (!found) throw std::runtime_error(TellMissing(path));
  return *found;
}

Bounds MeasureThing(SceneObject& thing) {
  std::optional<Bounds> all;
  // The first box is taken as it is and later ones enlarge it. Starting from an empty box would
  // draw the origin into the result.
  auto add = [&](const Bounds& bounds) { all ? all->Encapsulate(bounds) : void(all = bounds); };
  for (auto& collider : thing.GetComponents<Collider>()) {
    // The first trigger settles it alone; other colliders and pictures don't enlarge it.
    if (collider->IsTrigger()) return collider->Bounds();
  }
  if (auto rectangle = thing.GetComponent<RectTransform>()) {
    for (auto& corner : rectangle->WorldCorners()) add({corner, {}});
    return *all;
  }
  for (auto& picture : thing.GetComponentsBelow<SpriteRenderer>()) {
    if (picture->IsEnabled() && picture->sprite) add(picture->Bounds());
  }
  if (all) return *all;
  for (auto& collider : thing.GetComponentsBelow<Collider>()) add(collider->Bounds());
  // With nothing to measure, the box has no size and lies at the pivot, so callers still get a
  // middle.
  return all.value_or(Bounds{thing.transform.Position(), {}});
}

std::vector<Vector2> SpreadOver(const Bounds& area) {
  static const std::vector<Vector2> shares = [] {
    constexpr int steps = 7;
    std::vector<Vector2> all;
    for (int y = -steps; y <= steps; ++y) {
      // Makes 15 by 15 points with shares from -7/15 to 7/15. In an area 15 units wide they lie 1
      // unit apart, from -7 to 7, and stay off the edge.
      for (int x = -steps; x <= steps; ++x)
        all.push_back(Vector2{static_cast<float>(x), static_cast<float>(y)} / (2 * steps + 1));
    }
    // Sorted once by share, so the middle comes first for any area. In a long area the order is by
    // share of the size, not by distance.
    std::ranges::stable_sort(all, {}, [](Vector2 share) { return share.Length(); });
    return all;
  }();
  std::vector<Vector2> points;
  for (Vector2 share : shares) points.push_back(Vector2(area.center) + share * Vector2(area.size));
  return points;
}

// ---- Where a toy goes

// From its pivot to what it feels with, and how large that is.
static Bounds MeasureFeeler(TYDraggableObject& toy, Vector2 grip) {
  TYPhysics& physics = *toy.Physics();
  // Such a toy feels with the finger itself, which lies at minus the grip from the pivot and has
  // no size.
  if (physics.sweepType == SweepType::RaycastFromMouse) return {-grip, {}};
  if (physics.sweepType == SweepType::UseCustom) return {physics.boxOffset, physics.boxSize};
  if (physics.sweepType == SweepType::RaycastFromPivot || !physics.DraggableCollider()) return {};
  Bounds box = physics.DraggableCollider()->Bounds();
  // Taken from the collider as it stands now, so a toy that has grown or turned since has to be
  // measured again.
  return {box.center - toy.WorldPosition3(), box.size};
}

// Tries the toy out at the region's spots, then all over it, then around it.
static std::optional<Vector2> FindSensedPlace(ISensitive& region, const Ref<TYSensitiveTargetBase>& chosenSpot,
                                              TYDraggableObject& toy, Vector2 grip) {
  Bounds area = MeasureThing(region.object), feeler = MeasureFeeler(toy, grip);
  auto spots = chosenSpot ? std::vector{chosenSpot} : region.GetComponentsBelow<TYSensitiveTargetBase>();
  // Spots with the fewest toys come first, so an empty one is preferred.
  std::ranges::stable_sort(spots, {}, [](auto& spot) { return spot->DraggablesList().size(); });
  std::vector<Vector2> points;
  for (auto& spot : spots) points.push_back(spot->Anchor());
  for (Vector2 point : SpreadOver(area)) points.push_back(point);
  // A large feeler can touch the region while its middle lies outside. With a region 2 wide and a
  // feeler 1 wide the points spread over 3, out to 1.4 from the middle.
  for (Vector2 point : SpreadOver({area.center, area.size + feeler.size})) points.push_back(point);

  auto socket = region.Handle<ISensitive>().As<TYSocket>();
  Vector3 before = toy.LocalPosition3();
  auto found = std::ranges::find_if(points, [&](Vector2 point) {
    // Puts the middle of the feeler, not the pivot, on the point.
    Vector2 pivot = point - Vector2(feeler.center);
    toy.SetWorldPosition(pivot);
    // The pivot less the grip is where the finger would be. That has to be reachable, and the toy
    // must sense this very region there, not a neighbour that lies over it.
    return IsWithinReach(pivot - grip) && toy.Physics()->GetSensitiveUnderMe(toy, pivot - grip) == region &&
           (!socket || socket->IsFitting(*toy.Physics()));
  });
  // Put back whether or not a place was found, since the toy is still in the hand.
  toy.transform.SetLocalPosition(before);
  if (found == points.end()) return {};
  return *found - Vector2(feeler.center);
}

// Let go over another toy, it would fall past the surface to where that one stands.
static Vector2 FindFreePlace(Collider& surface, TYDraggableObject& toy, Vector2 grip) {
  Bounds area = surface.Bounds();
  if (!surface.IsTrigger()) area = {{area.center.x, area.Max().y + 0.1f}, {area.size.x, 0}};
  // Leads from the pivot to the toy's lowest point. If that is 1 below the pivot, foot.y is -1 and
  // the pivot goes 1 above the point.
  Vector2 foot{0, toy.Physics()->Bottom() - toy.WorldPositionY()};
  auto points = SpreadOver(area);
  Vector3 before = toy.LocalPosition3();
  auto found = std::ranges::find_if(points, [&](Vector2 point) {
    // The box of a trigger can have corners that its shape doesn't fill.
    if (surface.IsTrigger() && !surface.Contains(point)) return false;
    toy.SetWorldPosition(point - foot);
    auto front = toy.Physics()->IsOverIInput(point - foot - grip).As<TYDraggableObject>();
    // The toy that the surface is part of may be in front, as with a seat; any other one is in the
    // way.
    return !front || surface.transform.IsBelow(front->transform);
  });
  toy.transform.SetLocalPosition(before);
  // If every point is taken, it is the middle of the surface all the same.
  return (found == points.end() ? points.front() : *found) - foot;
}

// The outer ones first, and nothing of the toy itself.
static std::vector<SceneObject*> ListPieces(SceneObject& target, const TYDraggableObject& toy) {
  std::vector<SceneObject*> pieces{&target};
  // Goes by index because the list grows during the loop, which is also what puts outer pieces
  // before inner ones. Leaving out the toy leaves out all that is inside it.
  for (size_t i = 0; i < pieces.size(); ++i) {
    for (Transform* child : pieces[i]->transform.Children()) {
      if (child->object.IsActive() && child != &toy.transform) pieces.push_back(&child->object);
    }
  }
  return pieces;
}

Vector2 FindPlaceAt(SceneObject& target, TYDraggableObject& toy, Vector2 grip, bool prefersRegions) {
  auto pieces = ListPieces(target, toy);
  auto spot = target.GetComponent<TYSensitiveTargetBase>();
  std::vector<Ref<ISensitive>> regions;
  // A single spot was named, so the region around it is asked, and FindSensedPlace then tries that
  // spot before other points.
  if (spot) regions.push_back(target.GetComponentAbove<ISensitive>());
  for (SceneObject* piece : pieces) {
    for (auto& region : piece->GetComponents<ISensitive>()) regions.push_back(region);
  }
  // Has to come before the sort, which reads from each region and can't take a null.
  std::erase_if(regions, [&](auto& region) { return !region || !region->IsFor(toy); });
  auto holder = target.GetComponentAbove<TYDraggableObject>();
  std::ranges::stable_sort(regions, {}, [&](const Ref<ISensitive>& region) {
    auto socket = region.As<TYSocket>();
    bool takes = socket && !toy.ContainsSocketTag(socket->socketTag)->onlyDetectHover;
    bool isFull = takes && !socket->AcceptMultipleObjects() && socket->Count() >= socket->maxAcceptedItems;
    bool isAnothers = region->GetComponentAbove<TYDraggableObject>() != holder;  // of somebody who sits on the target
    // False sorts first: the target's own regions, then those of the same holder, then the
    // preferred kind, then those with room left. Without prefersRegions, a socket that takes the
    // toy gives true == false, which is false, and so leads; with it, the others lead. Equal ones
    // keep the order of the pieces, outer first.
    return std::tuple(&region->object != &target, isAnothers, takes == prefersRegions, isFull);
  });
  // A table is to be stood on, whatever those on it would take.
  auto isOwn = [&](auto& part) { return part->template GetComponentAbove<TYDraggableObject>() == holder; };
  auto surfaces = target.GetComponentsBelow<TYPlacementCollider>();
  if (std::ranges::any_of(surfaces, isOwn)) std::erase_if(regions, std::not_fn(isOwn));
  // The first region in this order that senses the toy wins, even if a later one would have a
  // better place.
  for (auto& region : regions) {
    if (auto place = FindSensedPlace(*region, spot, toy, grip)) return *place;
  }

  // It isn't wanted there, but a child would try.
  auto over = [&](SceneObject& piece) { return Vector2(MeasureThing(piece).center - MeasureFeeler(toy, grip).center); };
  if (!regions.empty()) return over(regions.front()->object);
  for (SceneObject* piece : pieces) {
    if (piece->GetComponent<TYRoomNavigator>()) {
      for (Vector2 point : SpreadOver(MeasureThing(*piece))) {
        // A door answers to the finger, not to the toy's feeler, so the point is tested as the
        // finger's and the grip added to get the pivot.
        if (toy.Physics()->IsOverIInput(point, SweepType::RaycastFromMouse) == piece->GetComponent<IInput>())
          return point + grip;
      }
    }
    // Pieces are gone through from the outside in, so the outermost door, surface or region
    // decides.
    if (auto surface = piece->GetComponent<TYPlacementCollider>(); surface && surface->Collider())
      return FindFreePlace(*surface->Collider(), toy, grip);
    if (piece->GetComponent<ISensitive>()) return over(*piece);
  }
  // Nothing here takes a toy, so what it feels with is simply held over the middle of the target.
  return over(target);
}

}
