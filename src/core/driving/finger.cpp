/*
 * Plays one touch from press to lift through the engine's touch list, and steers it by what the
 * camera shows. Making a DrivenFinger looks for a pixel with Reach and presses there; after that
 * Step has to be called once a frame, and counts up to lastFrame, where it lifts. For a carry,
 * Steer blends the finger's place in the world from start to the goal, and Aim works out where the
 * finger must end so that the toy's pivot is right. The field pixel holds the screen position last
 * sent.
 */
#include "core/driving/finger.h"

#include "core/driving/places.h"
#include "core/rooms/camera_manager.h"
#include "core/start/game_manager.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/frame.h"
#include "engine/input/touches.h"
#include "engine/interface/canvas.h"
#include "engine/interface/pointers.h"
#include "engine/physics/collider.h"

namespace Tillory::Core {

// It rests until a press can no longer be a tap, and has come to rest again well before it lifts, or it would throw.
static constexpr int fingerSetsOut = 9, fingerArrives = 20, fingerHasSettled = 24;

// ---- Where to press

// What answers a touch that is meant for a thing: its own part, else those inside it, else what it is a piece of. Toys
// that merely lie in it come last.
static std::vector<Ref<IInput>> FindTouchedParts(SceneObject& thing) {
  if (auto own = thing.GetComponents<IInput>(); !own.empty()) return own;
  auto inside = thing.GetComponentsBelow<IInput>(true), fixed = inside;
  std::erase_if(fixed, [](auto& part) { return static_cast<bool>(part.template As<TYDraggableObject>()); });
  if (!inside.empty()) return fixed.empty() ? inside : fixed;
  if (auto around = thing.GetComponentAbove<IInput>()) return {around};
  return {};
}

static bool IsOnScreen(Vector2 pixel) { return Camera::Main()->PixelRect().Contains(pixel); }

static std::optional<Vector2> FindPixelOnInterface(SceneObject& thing, const Canvas& canvas) {
  if (!canvas.SeenBy()) return {};
  // The middle is tried first. The foremost element at the pixel must be the thing or something
  // inside it, so a covered spot is passed over.
  for (Vector2 point : SpreadOver(MeasureThing(thing))) {
    Vector2 pixel = canvas.SeenBy()->WorldToScreen(point);
    SceneObject* found = IsOnScreen(pixel) ? FindInterfaceElement(pixel) : nullptr;
    if (found && (found->transform.IsBelow(thing.transform) || found == &thing)) return pixel;
  }
  return {};
}

static std::optional<Vector2> FindPixelInRoom(SceneObject& thing, bool mayLookAround) {
  for (auto& part : FindTouchedParts(thing)) {
    SceneObject& owner = part.As<Component>()->object;
    bool goesWithCamera = owner.transform.IsBelow(Camera::Main()->transform);
    std::vector<Bounds> areas;
    // If the part sits further up than the thing, the points come from the thing's own area, so
    // that the press lands on the piece that was asked for.
    if (!owner.transform.IsBelow(thing.transform)) {
      areas.push_back(MeasureThing(thing));
    } else {
      for (auto& collider : owner.GetComponentsBelow<Collider>()) {
        // A trigger below the owner may belong to another part nested in it; only those whose
        // nearest part is this one count.
        if (collider->IsTrigger() && collider->GetComponentAbove<IInput>() == part) areas.push_back(collider->Bounds());
      }
    }
    for (auto& area : areas) {
      for (Vector2 point : SpreadOver(area)) {
        // The first pass takes only points already well in view, the second any that the room lets
        // the camera show. What hangs on the camera is exempt, since moving the camera gets it no
        // nearer.
        if (!goesWithCamera && (mayLookAround ? !IsWithinReach(point) : !IsWellInView(point.x, 0))) continue;
        // First the camera: what lies in front may go along with it, or come back into view.
        if (mayLookAround && !goesWithCamera) LookAt(point.x);
        Vector2 pixel = Camera::Main()->WorldToScreen(point);
        Vector2 place = Camera::Main()->ScreenToWorld(pixel);
        auto& camera = *TYCameraManager::Instance();
        // Asked at the place that the pixel leads back to, as for a real touch. Both queries have
        // to name the part, or something else would take the press.
        bool isFound = camera.GetObjectAtPosition(place) == part && camera.FindPressed(place) == part;
        if (isFound && IsOnScreen(pixel) && !FindInterfaceElement(pixel)) return pixel;
      }
    }
  }
  return {};
}

std::optional<Vector2> DrivenFinger::Reach(SceneObject& thing) {
  if (!Camera::Main()) return {};
  // Has to come before the check for activity and before measuring, since it can change where the
  // thing is.
  BringBack(thing);
  if (!thing.IsActive()) return {};
  if (auto canvas = Canvas::Of(thing.transform)) {
    // A canvas that doesn't fit the camera can lie out of view, so the camera goes there first.
    if (!canvas->fitsCamera && !IsWellInView(MeasureThing(thing).center.x, 0)) LookAt(MeasureThing(thing).center.x);
    if (auto pixel = FindPixelOnInterface(thing, *canvas)) return pixel;
  }
  if (!TYCameraManager::Instance()) return {};
  // Tries without moving the camera, and only then lets it look around the room. A thing on a
  // canvas ends up here too when no interface pixel was found.
  auto pixel = IsWellInView(MeasureThing(thing).center.x, 0) ? FindPixelInRoom(thing, false) : std::nullopt;
  return pixel ? pixel : FindPixelInRoom(thing, true);
}

// Needs a main camera, which the constructor has checked before. The checks run from coarse to
// fine, and the first that applies is the answer.
static std::string ExplainUntouchable(SceneObject& thing) {
  if (!thing.IsActive()) return "it is switched off";
  Vector2 middle = MeasureThing(thing).center;
  if (!IsWithinReach(middle))
    return Text("it is at ", middle.x, " ", middle.y, ", out of sight in ", CurrentRoomName());
  if (auto* element = FindInterfaceElement(Camera::Main()->WorldToScreen(middle))) return Text(*element, " covers it");
  auto parts = FindTouchedParts(thing);
  if (parts.empty()) return "nothing of it answers to a touch";
  auto part = parts.front().As<Component>();
  if (!part->IsActiveAndEnabled()) return Text(*part, " is switched off");
  auto isFelt = [](auto& collider) { return collider->IsTrigger() && collider->IsSeenByQueries(); };
  if (std::ranges::none_of(part->GetComponents<Collider>(), isFelt)) return "it has no trigger collider that is on";
  auto front = TYCameraManager::Instance() ? TYCameraManager::Instance()->GetObjectAtPosition(middle) : nullptr;
  return front ? Text(front.As<Component>()->object, " covers it") : "its collider is not on the layer for touches";
}

// ---- What it does

DrivenFinger::DrivenFinger(SceneObject& thing, int frames) : lastFrame(frames), room(CurrentRoomName()) {
  static int64_t lastNumber = 1'000'000'000;  // beyond those that scripts can name
  // Each finger gets a fresh number, the first being 1,000,000,001, so several can be down without
  // being mixed up.
  number = ++lastNumber;
  auto game = TYGameManager::Instance();
  auto refuse = [&](std::string_view why) { return std::runtime_error(Text("no touch finds ", thing, ": ", why)); };
  if (App::IsPaused() || !Camera::Main() || (game && !game->GameStarted())) throw refuse("the game isn't running");
  auto found = Reach(thing);
  if (!found) throw refuse(ExplainUntouchable(thing));
  LookAt(Camera::Main()->transform.Position().x);  // it may be gliding
  Touches::Down(number, pixel = *found);
}

DrivenFinger DrivenFinger::Tap(SceneObject& thing, int frames) { return {thing, frames}; }

DrivenFinger DrivenFinger::Carry(SceneObject& thing, const Goal& goal, int stayFrames) {
  // Checked before the finger is made, so a target out of reach throws with nothing pressed.
  if (goal.target) {
    BringBack(*goal.target);
    Bounds area = MeasureThing(*goal.target);
    if (!IsWithinReach(area.center) && !IsWithinReach(area.Min()) && !IsWithinReach(area.Max()))
      throw std::runtime_error(Text(*goal.target, " is out of sight in ", CurrentRoomName()));
  }
  // This presses already. The goal can be set afterwards because only Step reads it.
  DrivenFinger finger(thing, carryFrames + stayFrames);
  finger.goal = goal;
  finger.stays = stayFrames > 0;
  return finger;
}

static const Touch* FindTouchOf(int64_t number) {
  auto touch = std::ranges::find(Touches::All(), number, &Touch::deviceFinger);
  // A touch that has ended or been cancelled may still be listed, but counts as gone.
  return touch == Touches::All().end() || touch->phase >= TouchPhase::Ended ? nullptr : &*touch;
}

static Ref<IInput> FindHeldBy(int64_t number) {
  const Touch* touch = FindTouchOf(number);
  return touch && TYCameraManager::Instance() ? TYCameraManager::Instance()->GetObjectOfPointer(touch->fingerId)
                                              : nullptr;
}

Ref<TYDraggableObject> DrivenFinger::Toy() const { return FindHeldBy(number).As<TYDraggableObject>(); }

void DrivenFinger::Lift() {
  Touches::Up(number);
  // Keeps the finger finished: a later Step counts past lastFrame and returns false again.
  frame = lastFrame;
}

bool DrivenFinger::Step() {
  // With the 3 frames of a tap, the first two calls return true and the third lifts.
  if (++frame >= lastFrame || App::IsPaused() || !FindTouchOf(number)) return Lift(), false;
  // What acts as background takes a finger that lies dead still for the camera's. No child's does.
  auto pressed = FindHeldBy(number).As<TYClickableObject>();
  // Moves by 0.002 world units upwards, given in pixels: at a height of 1000 and a camera size of
  // 5 a unit has 100 pixels, so it is 0.2 of a pixel. Taps of the usual length are left alone.
  if (frame == 1 && lastFrame > tapFrames && pressed && pressed->actAsBackground)
    Touches::Move(number, pixel += Vector2{0, 0.002f * Camera::Main()->PixelRect().height / Camera::Main()->size / 2});
  // Once a door has led on, it stays where it is on the screen.
  if (goal && frame >= fingerSetsOut && room == CurrentRoomName()) Steer();
  return true;
}

void DrivenFinger::Aim() {
  auto toy = Toy();
  Vector2 grip;
  if (toy) {
    float inches = static_cast<float>(Screen::Height()) / Screen::DotsPerInch();
    // The toy's own offset shrinks on taller screens: at 4 inches it counts half, at 8 inches a
    // quarter.
    grip = toy->PointerOffset() + toy->draggableOffset * (2 / inches);
  }
  if (!goal->target) {
    // The pivot is the finger plus the grip, so the finger has to stop short of the place by the
    // grip.
    aim = -grip;
    return;
  }
  SceneObject& target = *goal->target;
  // Kept relative to the target's position, which Steer has just refreshed. With the target at x
  // 4, a pivot wanted at 5 and a grip of 0.5, the aim is 0.5; should the target move to 6, the
  // finger goes to 6.5 and the pivot to 7.
  aim = (toy ? FindPlaceAt(target, *toy, grip, stays) - grip : Vector2(MeasureThing(target).center)) - goal->place;
}

void DrivenFinger::Steer() {
  Camera& camera = *Camera::Main();
  if (goal->target) goal->place = goal->target->transform.Position();
  // On the way the toy grows and turns in the hand, and may be exchanged for another.
  if (frame == fingerSetsOut || frame == fingerArrives - 1) Aim();
  Vector2 end = goal->place + aim;
  if (frame == fingerSetsOut) {
    start = camera.ScreenToWorld(pixel);
    cameraStart = camera.transform.Position().x;
    // If the end is too near the edge or out of view, the camera travels along with the finger,
    // over the same frames.
    cameraEnd = IsWellInView(end.x, 1.5f) ? cameraStart : end.x;
  }
  // A target that takes the toy early may well move off with it.
  if (frame > fingerHasSettled && (!Toy() || frame >= lastFrame - 2)) return;
  // Runs from 1/12 in frame 9 to 12/12 in frame 20, and stays at 1 after that.
  float share = Clamp01(static_cast<float>(frame - fingerSetsOut + 1) / (fingerArrives - fingerSetsOut + 1));
  // Comes before the conversion to pixels below, which depends on where the camera stands.
  if (frame <= fingerArrives && cameraEnd != cameraStart) LookAt(Lerp(cameraStart, cameraEnd, share));

  Rect screen = camera.PixelRect();
  Vector2 wanted = camera.WorldToScreen(Lerp(start, end, share));
  // The maximum lies just outside the screen, hence one pixel less.
  wanted = {Clamp(wanted.x, screen.Min().x, screen.Max().x - 1), Clamp(wanted.y, screen.Min().y, screen.Max().y - 1)};
  if (Distance(wanted, pixel) > 0.01f) Touches::Move(number, pixel = wanted);
}

}
