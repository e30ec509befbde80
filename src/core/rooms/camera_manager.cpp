/*
 * Turns the movement of fingers into a camera position inside the current room, and changes rooms
 * at once or after a delay. Slide, Scroll, SlideTo and EnterRoom end in MoveCamera, which sets x,
 * keeps it as the room's navigator and tells onCameraMoved. cameraXPosition is the goal and the
 * camera's transform the place reached so far, so code that moves the camera directly has to set
 * both. A change runs from GoToRoom, if delayed through HandleDelayedRoom, to EnterRoom, which
 * makes the new room the current one.
 */
#include "core/rooms/camera_manager.h"

#include "core/drawer/bottom_menu.h"
#include "core/reports/analytics.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_bounds.h"
#include "core/rooms/full_view.h"
#include "core/start/game_manager.h"
#include "core/touch/clickable.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/input/touches.h"
#include "engine/physics/collider.h"
#include "save/save_manager.h"
#include "save/sharing.h"

// Its part in touch is in touch_dispatch.cpp.
namespace Tillory::Core {

static constexpr float fingerRoll = 2;  // millimetres that one moves by itself as it rests

static float ScreenAspect() { return static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height()); }

// The middle of the screen.
static Rect MakeStrip(float width, float height = 1) { return {(1 - width) / 2, (1 - height) / 2, width, height}; }

void TYCameraManager::HandleAwake() {
  ManagerSingleton::HandleAwake();
  currentRoom = -1;  // after a reset nobody has been anywhere yet
}

void TYCameraManager::HandleStart() {
  auto& beforeSave = TYSharing::Instance().onBeforeSave;
  beforeSave.Remove(*this, &TYCameraManager::DropAllObjects);  // an earlier scene's
  beforeSave.Add(*this, &TYCameraManager::DropAllObjects);

  Camera& camera = GameCamera();
  ownHeight = camera.transform.Position().y;
  constexpr float widest = 16 / 9.f;
  // On a 20:9 screen this is 1.778 / 2.222 = 0.8 of the width, with a bar of 0.1 on either side.
  // UpdateCrop replaces it once there is a room.
  if (ScreenAspect() > widest) camera.viewport = MakeStrip(widest / ScreenAspect());

  // What is on layer 1 is seen over everything else.
  constexpr int32_t overlay = 1 << 1;
  // As a child of the game camera it moves along with it. Its higher depth draws it afterwards,
  // and clearing nothing keeps the picture beneath.
  overlayCamera = SceneObject::Create("OverlayCamera", &camera.transform).AddComponent<Camera>();
  overlayCamera->size = camera.size;
  overlayCamera->clear = CameraClear::Nothing;
  overlayCamera->depth = camera.depth + 1;
  overlayCamera->cullingMask = {overlay};
  overlayCamera->farDistance = camera.farDistance;
  // Or the game camera would draw that layer a second time.
  camera.cullingMask.bits &= ~overlay;
}

Camera& TYCameraManager::GameCamera() {
  if (!gameCamera) gameCamera = TYGameManager::Instance()->gameCamera;
  return *gameCamera;
}
Transform& TYCameraManager::CameraTransform() { return GameCamera().transform; }
TYCameraBounds& TYCameraManager::CameraBounds() { return *TYCameraBounds::Instance(); }
float TYCameraManager::HalfCameraWidth() { return CameraBounds().Rect().width / 2; }
// From millimetres to pixels and on to world units; the size is half the height that the camera
// sees. With size 5 and 1000 pixels of height, 50 pixels are 50 * 2 * 5 / 1000 = 0.5 units.
float TYCameraManager::MillimetresInWorld(float millimetres) {
  return Screen::Millimetres(millimetres) * 2 * GameCamera().size / GameCamera().PixelRect().height;
}
bool TYCameraManager::IsAtRest(Vector2 start, Vector2 position) {
  return Distance(start, position) <= MillimetresInWorld(fingerRoll);
}
void TYCameraManager::HitCamera() { CameraBounds().Shake(); }

// ---- Within a room

// What a finger rests on, but drives no more: a car that broke down.
static bool IsSwitchedOff(const Ref<IInput>& held) {
  auto button = held.As<TYClickableObject>();
  auto outline = button ? button->EventCollider() : nullptr;
  return outline && !outline->IsEnabled();
}

void TYCameraManager::HandleScrollAndSlide() {
  // Without a room UpdateCrop leaves croppedAspect as it is, so this tries again in each frame
  // until there is one.
  if (croppedAspect != ScreenAspect()) UpdateCrop();  // a window or a screen that unfolds has changed its shape
  auto camera = Camera::Main();
  if (!camera) return;
  for (size_t i = 0; i < inputsWithObjects.size(); ++i) {  // those who hear of it may change the list
    HeldObject& held = inputsWithObjects[i];
    if (const Touch* touch = Touches::Find(held.pointerID)) {
      // A thumb that holds something near the edge doesn't want to go anywhere.
      held.hasMoved |= Distance(touch->position, held.start) > Screen::Millimetres(fingerRoll);
      // Once set, hasMoved stays so, even if the finger comes back to its start. Scroll can reach
      // listeners that change the list, so held must not be used after it.
      if (held.hasMoved && !IsSwitchedOff(held.object)) Scroll(touch->position);
      onPointerStay(touch->position);
    }
  }

  // The glide fades by the same share in equal times: at 60 frames a second it loses 8 / 60, about
  // 13%, in each. The next line ends it, since a Lerp alone would hardly reach 0.
  LerpDelta = Lerp(LerpDelta, 0, Clamp01(Clock::FrameSeconds() * 8));
  if (std::abs(LerpDelta) < 0.05f) LerpDelta = 0;
  const Touch* touch = nullptr;
  for (int finger : inputsWithoutObjects) {
    const Touch* each = Touches::Find(finger);
    // Leads may hand the lead to the finger it is asked about, so the last one that it accepts is
    // the leader now.
    if (each && Leads(*each)) touch = each;
  }
  if (!touch) {
    // Called with a LerpDelta of 0 as well, so that the camera still closes the gap to
    // cameraXPosition.
    Slide({LerpDelta, 0}, 1);
    touch = inputsWithoutObjects.empty() ? nullptr : Touches::Find(inputsWithoutObjects.front());
    if (touch && inputsWithObjects.empty()) onPointerStay(touch->position);
    return;
  }
  // The touch's delta covers its own deltaTime, not the frame: 10 pixels in 8 ms become 20 in a
  // frame of 16 ms. A deltaTime of 0 gives no finite share, and the delta is then taken as it is.
  float share = Clock::FrameSeconds() / touch->deltaTime;
  Vector2 position = camera->ScreenToWorld(touch->position);
  // Over the drawer FollowFinger doesn't slide the room, so the glide has to be carried on here.
  if (position.y <= 0) Slide({LerpDelta, 0}, 1);
  FollowFinger(position, touch->delta * (std::isfinite(share) ? share : 1));
  if (inputsWithObjects.empty()) onPointerStay(touch->position);
}

// Of several fingers that could slide the room: a wrist that rests on the glass, or trembles there, doesn't hold it.
bool TYCameraManager::Leads(const Touch& touch) {
  if (leadingFinger == touch.fingerId) return true;
  const Touch* leader = Touches::Find(leadingFinger);
  // While the leader is down, another finger must clearly outrun it: if the leader moves 4 pixels,
  // it takes more than 9, and more than 1 if the leader rests. Once the leader has lifted, the
  // slightest movement is enough.
  if (touch.delta.Length() <= (leader ? 1 + 2 * leader->delta.Length() : 0)) return false;
  leadingFinger = touch.fingerId;
  return true;
}

void TYCameraManager::FollowFinger(Vector2 worldPosition, Vector2 screenDelta) {
  if (worldPosition.y > 0) {
    // The room follows the finger, so the camera goes the other way. LerpDelta nears the finger's
    // speed over several frames, and a single jerk at the end doesn't decide how far the camera
    // glides on.
    LerpDelta = Lerp(LerpDelta, -screenDelta.x, Clamp01(Clock::FrameSeconds() * 16));
    Slide(-screenDelta, 1);
  } else {
    onUnderMoved(-screenDelta);
  }
}

void TYCameraManager::Slide(Vector2 positionDelta, float speedMul) {
  // The first call in a frame wins and later ones are dropped, or two fingers would add up.
  if (std::exchange(slideFrame, Clock::Frame()) == Clock::Frame()) return;
  RoomInformations* room = CurrentRoom();
  if (!room) return;
  auto camera = Camera::Main();
  // The difference of two screen points leaves the camera's own position out, so only the distance
  // in the world remains.
  cameraXPosition += camera->ScreenToWorld(positionDelta).x - camera->ScreenToWorld({}).x;
  if (room->DisableSliderInThisRoom) return;
  cameraXPosition = ClampToRoom(*room, cameraXPosition);
  // With speedMul 1 the share is 1 at 60 frames a second and the camera reaches the goal; at 120
  // it goes half of the way in each frame.
  MoveCamera(Lerp(CameraTransform().Position().x, cameraXPosition, Clamp01(speedMul * 60 * Clock::FrameSeconds())));
}

void TYCameraManager::SlideTo(float x) {
  RoomInformations* room = CurrentRoom();
  if (!room || room->DisableSliderInThisRoom) return;
  LerpDelta = 0;
  // Sets goal and place together, and with LerpDelta at 0 nothing pulls the camera away again.
  MoveCamera(cameraXPosition = ClampToRoom(*room, x));
}

bool TYCameraManager::Scroll(Vector2 pos) {
  RoomInformations* room = CurrentRoom();
  if (!room || room->DisableSliderInThisRoom) return false;
  if (std::exchange(scrollFrame, Clock::Frame()) == Clock::Frame()) return false;
  if (GameCamera().ScreenToWorld(pos).y < 0) return false;

  constexpr float band = 100;
  float right = static_cast<float>(Screen::Width()) - band;
  // From -1 at the left edge to 1 at the right one, and 0 between the bands. On a screen of 1920
  // pixels, x = 25 gives -0.75 and x = 1870 gives 0.5.
  float depth = pos.x < band ? (pos.x - band) / band : pos.x > right ? (pos.x - right) / band : 0;
  if (depth == 0) return false;
  float x = CameraTransform().Position().x;
  // Squared, but with its sign kept, so it starts gently at the inner side of the band. At
  // scrollSpeed 0.5 a depth of 0.5 aims 0.25 * 0.25 = 0.0625 units further, and the Lerp goes half
  // of that at 60 frames a second.
  float target = ClampToRoom(*room, x + scrollSpeed * scrollSpeed * depth * std::abs(depth));
  MoveCamera(Lerp(x, target, Clamp01(Clock::FrameSeconds() * 30)));
  // The goal comes along, or the next Slide would pull the camera back.
  cameraXPosition = CameraTransform().Position().x;
  return true;
}

// The limits are the room's edges, while x is the camera's middle: limits of -20 and 20 with a
// half width of 8 leave -12 to 12.
float TYCameraManager::ClampToRoom(const RoomInformations& room, float x) {
  return Clamp(x, room.leftLimit + HalfCameraWidth(), room.rightLimit - HalfCameraWidth());
}

// Needs a current room, which its callers have checked.
void TYCameraManager::MoveCamera(float x) {
  Vector3 position = CameraTransform().Position();
  CameraTransform().SetPosition({x, position.y, position.z});
  CurrentRoom()->navigator = x;
  // The new x is stored before the listeners hear of it, so one that moves the camera to the same
  // place doesn't start the event again.
  if (std::exchange(lastCameraPositionX, x) != x) onCameraMoved(x);
}

// ---- From room to room

TYCameraManager::RoomInformations* TYCameraManager::CurrentRoom() const {
  auto general = TYGeneralGameManager::Instance();
  if (!general || currentRoom < 0 || currentRoom >= static_cast<int>(general->rooms.size())) return nullptr;
  // Points into the table itself: what is written there stays with the room, and the pointer holds
  // only as long as the table isn't rebuilt.
  return &general->rooms[static_cast<size_t>(currentRoom)];
}

// The reverse of the Lerp in EnterRoom: between -20 and 20, x = 10 gives 0.75. A room without
// width gives 0 instead of a division by zero.
float TYCameraManager::PlaceInRoom(const RoomInformations& room, float x) {
  float width = room.rightLimit - room.leftLimit;
  return width > 0 ? Clamp01((x - room.leftLimit) / width) : 0;
}

void TYCameraManager::SendRoomChangedEvent() {
  if (RoomInformations* room = CurrentRoom()) onRoomChanged(*room);
}

bool TYCameraManager::GoToRoom(std::string_view room, float startLocation, float delay) {
  RoomInformations* found = TYGeneralGameManager::Instance()->ReturnReferencedRoom(room);
  if (found) GoToRoom(*found, startLocation, delay);
  return found;
}

void TYCameraManager::GoToRoom(const RoomInformations& roomInfo, float startLocation, float delay) {
  if (FBManager::Instance()) {
    // The first call has no earlier time and logs 0 seconds.
    double before = enterTime.value_or(Clock::Now());
    enterTime = Clock::Now();
    FBManager::Instance()->Analytics()->LogRoom(roomInfo.RoomName, static_cast<float>(*enterTime - before));
  }
  TYGeneralGameManager& general = *TYGeneralGameManager::Instance();
  if (general.IsStartRoom(roomInfo)) DropAllObjects();
  auto& events = TYGameManager::Instance()->eventsDispatcher;
  // A new order replaces one that still waits.
  events.RemoveTimedEvent(*this, &TYCameraManager::HandleDelayedRoom);
  delayedRoom.reset();

  RoomInformations* left = CurrentRoom();
  if (left && !general.IsStartRoom(left) && left->RoomName != roomInfo.RoomName && TYSaveManager::Instance()) {
    // Saved as a share of the room's width, and already when the change is ordered, even if it has
    // yet to wait.
    TYSaveManager::Instance()->roomInformations = {left->RoomName, PlaceInRoom(*left, left->navigator)};
    TYSaveManager::Instance()->Save();
  }

  if (delay != 0) {
    // A copy, so the caller's room needn't last until the delay is over.
    delayedRoom = roomInfo;
    delayedRoomLocation = startLocation;
    return events.AddTimedEvent(*this, &TYCameraManager::HandleDelayedRoom, delay, false);
  }
  // The caller may have passed a copy, but EnterRoom needs the entry in the table.
  RoomInformations* room = general.ReturnReferencedRoom(roomInfo);
  // Compared exactly. Any other negative location sets the same room up anew.
  if (room && room == CurrentRoom() && startLocation == -0.1f) return;
  EnterRoom(room, startLocation);
}

bool TYCameraManager::TakeAlong(const RoomInformations& from, const RoomInformations& to, float startLocation,
                                float delay) {
  RoomInformations* shown = CurrentRoom();
  if (!shown || shown->RoomName != from.RoomName || delayedRoom || FullView::IsAnyOn()) return false;
  GoToRoom(to, startLocation, delay);
  return true;
}

bool TYCameraManager::CallOffChange(const RoomInformations& to) {
  if (!delayedRoom || delayedRoom->RoomName != to.RoomName) return false;
  // The timed event stays and still fires, but HandleDelayedRoom then finds nothing to do.
  delayedRoom.reset();
  return true;
}

void TYCameraManager::HandleDelayedRoom() {
  TYGameManager::Instance()->eventsDispatcher.RemoveTimedEvent(*this, &TYCameraManager::HandleDelayedRoom);
  if (!delayedRoom) return;
  // Emptied before the room is entered, so that listeners to the change don't find one still
  // pending.
  RoomInformations* room = TYGeneralGameManager::Instance()->ReturnReferencedRoom(*std::exchange(delayedRoom, {}));
  if (!room || room != CurrentRoom()) EnterRoom(room, delayedRoomLocation);
}

void TYCameraManager::EnterRoom(RoomInformations* room, float startLocation) {
  if (!room) return TYCDebugLogDisplayer::OwnPrinter("Room is null");
  FullView::Interrupt();  // while it still knows where it lies
  // The index comes from the distance to the table's start, so room must point into that table.
  currentRoom = static_cast<int>(room - TYGeneralGameManager::Instance()->rooms.data());
  onRoomChanged(*room);
  // That change has placed the camera already, and going on would move it by the wrong room.
  if (room != CurrentRoom()) return;  // a listener has led on to another one

  // Before the clamp, which depends on how wide the camera sees.
  UpdateCrop();
  if (startLocation >= 0) room->navigator = Lerp(room->leftLimit, room->rightLimit, Clamp01(startLocation));
  Vector3 position = CameraTransform().Position();
  if (!BottomMenu::MovesCamera()) CameraTransform().SetPosition({position.x, ownHeight, position.z});
  // MoveCamera writes the clamped x into navigator, from where the next line takes it as the goal.
  MoveCamera(ClampToRoom(*room, room->navigator));
  cameraXPosition = room->navigator;
}

// In a room that stands still, a screen of 6:5 gives a height of 1.2 * 3 / 4 = 0.9, with bars of
// 0.05 above and below.
void TYCameraManager::UpdateCrop() {
  RoomInformations* room = CurrentRoom();
  if (!room) return;
  croppedAspect = ScreenAspect();
  // What stands still is drawn for 4:3. On a narrower screen it has bars above and below.
  const float height = room->DisableSliderInThisRoom ? std::min(croppedAspect * 3 / 4, 1.f) : 1;
  // A room that is narrower than the screen has bars beside it.
  float width = (room->rightLimit - room->leftLimit) / (2 * GameCamera().size) * height / croppedAspect;
  // A room 12 units wide, with size 5 on a 16:10 screen, fills 12 / 10 / 1.6 = 0.75 of the width.
  // Just below 1 counts as 1, so that rounding leaves no hairline at the side.
  GameCamera().viewport = MakeStrip(width < 0.9999f ? width : 1, height);
  if (overlayCamera) overlayCamera->viewport = MakeStrip(1, height);
}

}
