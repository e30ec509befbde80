/*
 * Lets a toy helicopter fly by a remote on the screen. Letting go of the toy brings the remote up;
 * the press of a button starts the flight, and holding the button moves or tilts the toy frame by
 * frame. While it flies, its body is kinematic and these methods set its position. Flights end
 * through PutRemoteAway, which clears isOn and flying, and Drop follows unless something else has
 * taken the toy. A landing is a fall whose speed is held back at each physics step until a floor
 * is touched.
 */
#include "extensions/toys/helicopter.h"

#include "core/optional_parts.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/drawing/camera.h"
#include "engine/physics/solver.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

static constexpr float helicopterClimb = 0.05f;  // units a frame, straight up or down

void BringUpRemote(TYBehaviour& remote) {
  // The position set next is local to the camera, so the remote keeps its place on the screen when
  // the camera moves.
  remote.transform.SetParent(&TYCameraManager::Instance()->CameraTransform(), false);
  remote.transform.SetLocalPosition({2.5f, -2.15f, 32000});
  remote.SetLocalRotation(0);
  remote.SetActive(true);
  if (auto body = remote.GetComponent<SpriteRenderer>()) body->sortingOrder = heldOrder;
  for (auto& button : remote.GetComponentsBelow<TYClickableObject>()) {
    // The body may be clickable itself. It stays one order below the buttons, so that they are
    // drawn over it.
    button->SetSortingOrder(&button->object == &remote.object ? heldOrder : heldOrder + 1);
  }
}

void PutRemoteAway(TYBehaviour& remote, Transform& owner) {
  remote.SetActive(false);
  remote.transform.SetParent(&owner, false);
  remote.transform.SetLocalPosition({});
}

static Rect HelicopterView() { return TYCameraManager::Instance()->GameCamera().View(); }

Routine TYEHelicopter::OnStarted() {
  while (!toy.IsAssigned() || !controller.IsAssigned() || !TYCameraManager::Instance()) co_await NextFrame();
  if (!Needs(toy.GetTarget<TYDraggableObject>(), "toy") || !Needs(controller.GetTarget(myController), "controller")) {
    co_return;
  }
  // This is set only when both parts have been found. TurnOn, HandleTaken and StopLanding take a
  // null myToy as not ready and return.
  toy.GetTarget(myToy);
  anim = GetComponent<TYEObjectAnimation>();
  // Each button gets two handlers: the click one prepares the flight, and the hold one does the
  // moving, which does nothing unless the toy flies.
  auto connect = [this](const Ref<TYClickableObject>& button, auto click, auto hold) {
    if (!Needs(button, "a button of its remote")) return;
    button->OnPointerDown.Add(*this, click);
    button->OnPointerHold.Add(*this, hold);
  };
  connect(myController->up, &TYEHelicopter::HandleButtonUpClick, &TYEHelicopter::HandleButtonUp);
  connect(myController->down, &TYEHelicopter::HandleButtonDownClick, &TYEHelicopter::HandleButtonDown);
  connect(myController->left, &TYEHelicopter::HandleButtonLeftClick, &TYEHelicopter::HandleButtonLeft);
  connect(myController->right, &TYEHelicopter::HandleButtonRightClick, &TYEHelicopter::HandleButtonRight);
  myController->SetActive(false);

  if (trailSceneObject) {
    trailSceneObject->SetActive(true);  // its effect may be made only now
    trailPS = trailSceneObject->GetComponentBelow<ParticleSystem>(true);
    trailSceneObject->SetActive(static_cast<bool>(trailPS));
  }
  if (landSceneObject) landPS = landSceneObject->GetComponentBelow<ParticleSystem>(true);

  // A load ends the flight in the same way as a save: remote away, toy dropped and below a room.
  TYSharing::Instance().onBeforeLoad.Add(*this, &TYEHelicopter::OnBeforeSave);
  TYCameraManager::Instance()->onPointerDown.Add(*this, &TYEHelicopter::HandlePointerDown);
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYEHelicopter::HandleRoomChanged);
  myToy->OnDestroyEvent.Add(*this, &TYEHelicopter::HandleTaken);
  CallLater("SetSprites", 0.1f);  // the rotor shows a frame as it starts
}

void TYEHelicopter::SetSprites() {
  // Refused in flight, so that the resting picture does not replace the rotor. PutRemoteAway
  // therefore clears flying before it calls this.
  if (!anim || flying) return;
  anim->StopAnimation();
  for (auto& picture : myToy->GetComponentsBelow<SpriteRenderer>()) picture->object.SetActive(false);
  if (myMainSrite) myMainSrite->object.SetActive(true);
}

void TYEHelicopter::TurnOn() {
  if (!myToy || myToy->CurrentSocketParent() || TYSharing::Instance().BeforeSave()) return;
  SetSprites();
  SceneObject& camera = TYCameraManager::Instance()->GameCamera().object;
  TYCDebugLogDisplayer::OwnPrinter("CAMERA: ", camera.name, "/controller: ", myController->object.name);
  BringUpRemote(*myController);
  isOn = true;
  OnHelicopterTurnOn();
}

// ---- In the air

void TYEHelicopter::Fly() {
  if (!isOn) return;
  // The sorting is renewed at each press, while the rest below is done once per flight.
  myToy->UpdateSorting(32000, SpriteLayer::S_INTERACTIVE);
  if (std::exchange(flying, true)) return;
  if (anim && !anim->objects.empty()) {
    if (myMainSrite) myMainSrite->object.SetActive(false);
    if (anim->objects.back()) anim->objects.back()->SetActive(true);
    anim->PlayTheAnimation();
  }
  myToy->StopFalling();
  // The levelling of an earlier drop may still be running and would turn the toy back while the
  // player tilts it.
  StopRoutine(levelling);
  myToy->SetCurrentPlacementParent(nullptr);
  TYUtilities::FreeTransform(*myToy);
  myToy->Physics()->SetKinematic(true);
  myToy->SetWorldPositionZ(0);
  PlaySound(startSound, 1);
  soundController.Play();
}

void TYEHelicopter::HandleButtonUpClick() {
  StopLanding(false);
  Fly();
}

void TYEHelicopter::HandleButtonDownClick() {
  StopLanding(false);
  if (downwardsControl == DownwardsControl::Direction) return Fly();
  // StopLanding has to come before this, because it clears landing. TurnOff starts the fall, and
  // the flag set after it makes OnPhysicsStep hold the speed back.
  TurnOff();
  landing = true;
}

void TYEHelicopter::Face(Side side) {
  StopLanding(false);
  if (auto pictures = myToy->Sprites(); pictures && horizontalControl == HorizontalControl::Direction) {
    // The picture faces left at a positive width. Taking the absolute value first makes repeated
    // presses harmless: -1.2 becomes 1.2 for left, and 1.2 stays 1.2.
    float width = std::abs(pictures->Scale().x);
    pictures->SetScale({side == Side::Left ? width : -width, pictures->Scale().y});
    mySide = side;
  }
  Fly();
}

Vector2 TYEHelicopter::HalfSize() const {
  auto box = myToy->GetComponent<BoxCollider>();
  // Without a box the size is zero, and the limits then hold for the middle of the toy.
  return box ? Vector2(box->Bounds().size) / 2 : Vector2();
}

void TYEHelicopter::HandleButtonUp() {
  if (!flying) return;
  ShowThing(trailSceneObject, true);
  if (trailPS && !trailPS->IsEmitting()) trailPS->Play();
  float y = myToy->WorldPositionY();
  // Relative flight follows the toy's own up direction, so a tilt also carries it sideways, and
  // KeepInView has to limit both axes. Absolute flight just stops at the top: with the view ending
  // at 5, half a height of 1 and a margin of 0.1, it climbs while y is below 3.9.
  if (upwardsControl == UpwardsControl::Relative) {
    myToy->SetWorldPosition(myToy->WorldPosition() + Vector2(myToy->transform.Up()) * movingSpeed);
    KeepInView();
  } else if (y + HalfSize().y + roomLimitIncrement < HelicopterView().Max().y) {
    myToy->SetWorldPositionY(y + helicopterClimb);
  }
}

// It pushes the camera along as far as that goes.
void TYEHelicopter::KeepInView() {
  // With a cameraLimitIncrement of 1 and half a height of 0.5 the margin is 2.5, so in a view from
  // -8 to 8 x is kept between -5.5 and 5.5.
  float half = HalfSize().y, margin = 2 * cameraLimitIncrement + half;
  auto inView = [&](float x) { return Clamp(x, HelicopterView().x + margin, HelicopterView().Max().x - margin); };
  auto [x, y] = WorldPosition();
  if (inView(x) != x) TYCameraManager::Instance()->Slide({x < inView(x) ? -5.f : 5.f, 0}, 1);
  float top = HelicopterView().Max().y - margin;
  SetWorldPosition({inView(x), y > top ? top : y + half < cameraLimitIncrement ? margin : y});
}

void TYEHelicopter::HandleButtonDown() {
  if (!flying || downwardsControl != DownwardsControl::Direction) return;
  float y = myToy->WorldPositionY();
  if (HelicopterView().y < y - HalfSize().y - roomLimitIncrement) myToy->SetWorldPositionY(y - helicopterClimb);
}

void TYEHelicopter::GoSideways(float direction) {
  if (!flying) return;
  if (horizontalControl == HorizontalControl::Rotation) {
    // Right lowers the angle, which turns the toy clockwise. At 100 degrees a second and 60 frames
    // this is about 1.7 degrees a frame.
    return myToy->SetWorldRotation(myToy->WorldRotation() - direction * rotationSpeed * Clock::FrameSeconds());
  }
  TYCameraManager& camera = *TYCameraManager::Instance();
  float x = myToy->WorldPositionX();
  // Measures from the leading edge of the toy to the limit that it moves towards. At x = 5 with
  // half a width of 1, going right to a limit of 8 leaves 2.
  auto spaceUpTo = [&](float left, float right) { return (direction < 0 ? x - left : right - x) - HalfSize().x; };
  auto* room = camera.CurrentRoom();
  // Near the side of the view the camera slides and the toy waits. It moves again when the view
  // leaves it more room, as long as the room's end is far enough away.
  if (spaceUpTo(HelicopterView().x, HelicopterView().Max().x) <= cameraLimitIncrement) {
    camera.Slide({4.1f * direction, 0}, 1);
  } else if (room && spaceUpTo(room->leftLimit, room->rightLimit) > roomLimitIncrement) {
    myToy->SetWorldPositionX(x + direction * movingSpeed);
  }
}

void TYEHelicopter::HandleRoomChanged(TYGeneralGameManager::RoomInformations& room) {
  if (!myController) return;
  // Only the remote is hidden in the menu. isOn and flying stay as they are, so a flight gets its
  // remote back in the next room.
  if (room.RoomName.find("MainMenu") != std::string::npos) return myController->SetActive(false);
  if (flying) myController->SetActive(true);
}

// ---- Coming down

void TYEHelicopter::HandlePointerDown(Vector2 position) {
  if (!isOn) return;
  auto isWithin = [&](Vector2 middle, Vector2 half) {
    return std::abs(position.x - middle.x) <= half.x && std::abs(position.y - middle.y) <= half.y;
  };
  auto body = myController->Active() ? myController->GetComponent<SpriteRenderer>() : nullptr;
  // A press on the toy itself is left to OnPointerDown, and one on the visible remote to its
  // buttons. Anything else switches off.
  if (isWithin(myToy->WorldPosition(), HalfSize())) return;
  if (body && isWithin(myController->WorldPosition(), body->Bounds().size / 2)) return;
  StopLanding(false);
  TurnOff();
}

void TYEHelicopter::TurnOff() {
  // Read before PutRemoteAway, which clears flying. A toy that only had its remote out is not
  // dropped.
  bool wasFlying = flying;
  PutRemoteAway();
  if (wasFlying) Drop();
}

// By a finger, a socket or the pool, whose business it is from now on.
void TYEHelicopter::HandleTaken() {
  if (!myToy) return;
  // Whoever takes the toy gets it upright at once. The check has to come before the levelling is
  // stopped, or a half-levelled toy would stay tilted.
  if (flying || levelling.IsRunning()) myToy->SetWorldRotation(0);
  StopRoutine(levelling);
  landing = false;
  PutRemoteAway();
}

void TYEHelicopter::OnBeforeSave() {
  bool wasFlying = flying;
  HandleTaken();
  if (!wasFlying) return;
  TYCDebugLogDisplayer::OwnPrinter("im called");
  Drop();
  // A toy that has a parent stays there. Otherwise it goes below the SaveHierarchy of a room that
  // reports it as inside; if none does, it stays without a parent.
  if (myToy->transform.Parent()) return;
  for (auto& room : TYRoom::rooms) {
    if (room->IsInThisRoom() && room->SaveHierarchy) myToy->transform.SetParent(&room->SaveHierarchy->transform);
  }
}

void TYEHelicopter::PutRemoteAway() {
  // Several events can end the same flight, and this lets only the first of them through, so the
  // end sound is not repeated.
  if (!std::exchange(isOn, false)) return;
  ShowThing(trailSceneObject, false);
  Extensions::PutRemoteAway(*myController, myToy->transform);
  // The end sound belongs to a flight, but without a loop sound it also plays when just the remote
  // was out.
  if (std::exchange(flying, false) || !loopSound) PlaySound(endSound, 1);
  soundController.Stop();
  SetSprites();
}

void TYEHelicopter::Drop() {
  // A drop starts from a height of at least 0.75.
  myToy->SetWorldPositionY(std::max(myToy->WorldPositionY(), 0.75f));
  levelling = StartRoutine(ResetOnFall());
  myToy->BeginDrop();
}

Routine TYEHelicopter::ResetOnFall() {
  // The remainder lies between -180 and 180, so the toy turns the short way: 350 becomes -10. The
  // last step is clamped to the tilt that is left, which makes it exactly 0 and ends the loop.
  for (float tilt = std::remainder(myToy->WorldRotation(), 360.f); tilt != 0;) {
    float step = 600 * Clock::FrameSeconds();
    tilt -= Clamp(tilt, -step, step);
    myToy->SetWorldRotation(tilt);
    co_await NextFrame();
  }
}

void TYEHelicopter::OnPhysicsStep() {
  if (!landing) return;
  TYPhysics& body = *myToy->Physics();
  // The step that follows adds this much.
  float gain = 9.81f * body.Rigidbody2D()->GravityScale() * Solver::stepSeconds;
  // With a limit of -1, a gravity scale of 1 and steps of 0.02 seconds, gain is about 0.196. The
  // speed is held at -0.804, and gravity then brings it to -1. Slower falls and the sideways speed
  // are left alone.
  float slowest = landingLimiter + gain;
  if (body.Velocity().y < slowest) body.SetVelocity({body.Velocity().x, slowest});
}

void TYEHelicopter::OnContactBegan(const Contact& contact) {
  int layer = contact.otherObject->Layer();
  // Any touch of these two layers counts, also after a plain drop without a landing.
  if (layer == PhysicsLayer::L_FLOOR() || layer == PhysicsLayer::L_NON_FLOOR()) StopLanding(true);
}

void TYEHelicopter::StopLanding(bool withFX) {
  if (!myToy) return;
  // Done on each call, even if no landing was under way.
  if (auto grip = myToy->Physics()->DraggableCollider()) grip->SetEnabled(true);
  landing = false;
  if (!withFX) return;
  if (landPS) landPS->Play();
  // With a particle system only the emission is stopped; without one the whole trail object is
  // hidden.
  if (trailPS) return trailPS->Stop();
  ShowThing(trailSceneObject, false);
}

}
