/*
 * Runs a toaster, a stove, an oven and hanging pots. The toaster and the stove start a routine
 * when something comes into their socket and stop it when that goes; the stove's switch does the
 * same. The oven follows the frames of its door: shutting it calls Begin(), opening it calls
 * End(), and the base class works through Show(), Work() and Finish().
 */
#include "locations/grandparents/kitchen.h"

#include "core/listen_once.h"
#include "core/motions.h"
#include "core/rest.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/food/food_item.h"
#include "extensions/food/hob.h"
#include "extensions/stacking/sprite_manager.h"

namespace Tillory::Custom::Grandparents {

using Extensions::TYEFoodItem;

// ---- TYCGrandparentsToaster

void TYCGrandparentsToaster::OnStarted() {
  if (auto handle = lever.Target()) {
    // MoveLever() counts from this height, so it is read before anything moves the lever.
    leverUp = handle->transform.LocalPosition().y;
    RestsHere(handle->transform);
  }
  if (!Needs(FillFromCildren(socket), "a slot")) return;
  HearComingAndGoing(*socket, *this, &TYCGrandparentsToaster::HandleOnReceivedObject,
                     &TYCGrandparentsToaster::HandleOnRemovedObject);
}

void TYCGrandparentsToaster::HandleOnReceivedObject(TYSocket& slot, TYDraggableObject& slice) {
  if (!slot.IsPlayingSoundThisReceive()) return;  // it was there before the start
  breadSlice = slice;
  // The picture changes when a finger next lifts from the slice, not on arrival.
  ListenOnce(slice.OnPointerUp, *this, &TYCGrandparentsToaster::ChangeSprite);
  StartRoutine(Toast());
}

Routine TYCGrandparentsToaster::Toast() {
  Vector2 up = breadSlice->LocalPosition();
  // Keeps the slice from being picked up until it has risen again.
  EnableDraggable(false);
  PlaySound(startSound, {.is3D = true, .target = transform});
  MoveLever(-0.1f, 0.2f);
  // Sinks by 0.3, so from a height of 1 to 0.7. If the move returns false, nothing is cooked, and
  // the collider stays off until HandleOnRemovedObject().
  if (!co_await MoveLocalTo(breadSlice, up - Vector2{0, 0.3f}, 0.3f)) co_return;
  if (auto food = breadSlice->GetComponent<TYEFoodItem>()) food->CookFood(false);
  co_await Seconds(2);
  MoveLever(0, 0.1f);
  if (!co_await MoveLocalTo(breadSlice, up, 0.15f)) co_return;
  EnableDraggable(true);
  PlaySound(endSound, {.is3D = true, .target = transform});
}

// Also when it is taken out of play meanwhile.
void TYCGrandparentsToaster::HandleOnRemovedObject() {
  // Must come first: MoveLever() starts a routine of its own, which this would stop too.
  StopAllRoutines();
  MoveLever(0, 0);
  EnableDraggable(true);
  breadSlice = nullptr;
}

void TYCGrandparentsToaster::MoveLever(float way, float seconds) {
  // Measured from rest, not from where the lever is now: with leverUp at 0.5, a way of -0.1 gives
  // 0.4.
  if (auto handle = lever.Target())
    StartRoutine(MoveLocalTo(handle, {handle->transform.LocalPosition().x, leverUp + way}, seconds));
}

void TYCGrandparentsToaster::EnableDraggable(bool state) {
  SwitchOnOrOff(breadSlice ? breadSlice->Physics()->DraggableCollider() : nullptr, state);
}

void TYCGrandparentsToaster::ChangeSprite(Sender sender, Vector2) {
  TYDraggableObject& slice = sender;
  slice.OnPointerUp.Remove(*this, &TYCGrandparentsToaster::ChangeSprite);
  auto looks = slice.GetComponent<Extensions::TYESpriteManager>();
  auto picture = slice.GetComponentBelow<SpriteRenderer>(true);
  if (looks && looks->onDrag && picture) picture->sprite = looks->onDrag;
}

// ---- TYCGrandparentsStove

void TYCGrandparentsStove::OnStarted() {
  HearComingAndGoing(*stoveSocket, *this, &TYCGrandparentsStove::HandleOnReceivedObject,
                     &TYCGrandparentsStove::HandleOnRemovedObject);
  TapSwitch::OnStarted();
}

void TYCGrandparentsStove::Show() {
  onSprite->SetActive(isOn);
  if (auto handle = GetComponent<SpriteRenderer>()) handle->flipX = isOn;
  StartCooking(isOn);
}

void TYCGrandparentsStove::Switched() { PlaySound(turnOnStoveSound, {.is3D = true, .target = transform}); }

void TYCGrandparentsStove::StartCooking(bool state) {
  if (state)
    StartRoutine(YCook());
  else
    StopAllRoutines();
  // Runs for both states, so that switching off also ends steam and whistle.
  BoilTea(stoveSocket->FirstToy(), state);
}

void TYCGrandparentsStove::HandleOnReceivedObject(Sender, TYDraggableObject& toy) {
  // Food put into a pan that is already on the burner starts the cooking too.
  if (auto hollow = toy.GetComponentBelow<TYSocket>())
    ListenOnce(hollow->OnReceivedObject, *this, &TYCGrandparentsStove::HandleOnDraggableSocketReceivedObject);
  StartCooking(isOn);
}

void TYCGrandparentsStove::HandleOnRemovedObject(Sender, TYDraggableObject& toy) {
  if (auto hollow = toy.GetComponentBelow<TYSocket>(true))
    hollow->OnReceivedObject.Remove(*this, &TYCGrandparentsStove::HandleOnDraggableSocketReceivedObject);
  BoilTea(toy, false);
  StopAllRoutines();
}

void TYCGrandparentsStove::BoilTea(const Ref<TYDraggableObject>& toy, bool state) {
  // LetTeapotSteam() stands first so that it is called with false as well; the whistle needs both
  // its answer and state.
  Extensions::LetTeapotSteam(toy, state) && state ? teapotAC.KeepPlaying() : teapotAC.Stop();
}

Routine TYCGrandparentsStove::YCook() {
  // Switching off or taking the toy away during this wait leaves the food uncooked.
  co_await Seconds(cookDelay);
  co_await Extensions::CookAllOn(stoveSocket);
}

// ---- TYCGrandparentsOven

void TYCGrandparentsOven::OnStarted() {
  auto door = Door();
  auto clickable = door ? door->GetComponent<TYClickableObject>() : nullptr;
  doorFrames = door ? door->GetComponent<Extensions::TYEClickObjectAnimation>() : nullptr;
  if (!Needs(clickable && doorFrames, "a door with frames")) return;
  open = doorFrames->IsOpen();
  clickable->OnPointerUp.Add(*this, &TYCGrandparentsOven::HandleDoor);
  // IsOpen() answers from open, so open is set before the base class starts.
  DoorMachine::OnStarted();
}

void TYCGrandparentsOven::HandleDoor() {
  bool opens = doorFrames->IsOpen();
  if (std::exchange(open, opens) == opens) return;  // a second finger's tap, which its frames have let pass
  open ? End() : Begin();
}

bool TYCGrandparentsOven::IsLoaded() const {
  auto food = socket->GetComponentBelow<TYEFoodItem>();
  // An empty oven and food that is already cooked both count as not loaded.
  return food && !food->isCooked;
}

void TYCGrandparentsOven::Show(int step) {
  heatPipes->SetActive(step != idle);
  indicator->sprite = step != idle ? onSprite : offSprite;
}

// A higher value bakes longer, not faster: 6 means six seconds.
Routine TYCGrandparentsOven::Work() { co_await Seconds(cookingSpeed); }

void TYCGrandparentsOven::Finish() {
  if (auto food = socket->GetComponentBelow<TYEFoodItem>()) food->CookFood(false);
  PlaySound(doneSound, {.is3D = true, .target = transform});
}

// ---- TYCGrandparentsMovingPots

void TYCGrandparentsMovingPots::OnPointerDown(Sender, Vector2 position) {
  auto body = GetComponent<RigidBody>();
  if (!Needs(body, "a body")) return;
  // Chance sets the strength and the finger the direction: a press left of the middle pushes
  // right, one on it or beyond pushes left.
  float push = Random::Range(0.1f, 2.f);
  body->AddForce({position.x < WorldPositionX() ? push : -push, 0}, ForceMode::Impulse);
}

}
