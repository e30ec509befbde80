/*
 * Works an oven, a board of magnets, a drawer and a snow globe. The oven fills in the steps of
 * DoorMachine: Show makes fire, knob and isOn match the step, Work waits and bakes, and Finish
 * cooks the food. stoveChildDraggable carries the food from Work to Finish, and hasCooked carries
 * the news from Finish to a later tap on the door.
 */
#include "locations/farm/kitchen.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "engine/machines/state_machine.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/food/food_item.h"

namespace Tillory::Custom {

// ---- The oven

static constexpr int baking = 1;  // its step, in which the knob can't be pressed

void TYCFarmHouseOvenButton::OnStarted() {
  auto door = rdoorClickable.GetTarget<TYClickableObject>();
  if (NumOfChilds() > 0) fireSpriteRenderer = transform.Child(0).GetComponentBelow<SpriteRenderer>(true);
  if (!Needs(door, "rdoorClickable") || !Needs(Fill(buttonSpriteRenderer), "a picture") ||
      !Needs(fireSpriteRenderer, "a picture of fire below it"))
    return;
  doorClickObjectAnimation = door->GetComponent<Extensions::TYEClickObjectAnimation>();
  door->OnPointerDown.Add(*this, &TYCFarmHouseOvenButton::DoorClickablePointerDown);
  DoorMachine::OnStarted();
}

Ref<SceneObject> TYCFarmHouseOvenButton::Door() const {
  return doorClickObjectAnimation ? Ref<SceneObject>(doorClickObjectAnimation->object) : nullptr;
}

// True implies that doorClickObjectAnimation is set, which TurnOn relies on.
bool TYCFarmHouseOvenButton::IsOpen() const { return doorClickObjectAnimation && doorClickObjectAnimation->IsOpen(); }

void TYCFarmHouseOvenButton::OnPointerDown(Sender, Vector2) {
  if (fireSpriteRenderer) isOn ? TurnOff() : TurnOn();
}

void TYCFarmHouseOvenButton::TurnOn() {
  if (IsOpen()) doorClickObjectAnimation->PlayAnimation();
  Begin();
}

void TYCFarmHouseOvenButton::TurnOff() { End(); }

void TYCFarmHouseOvenButton::Show(int step) {
  isOn = step != idle;
  fireSpriteRenderer->SetEnabled(isOn);
  buttonSpriteRenderer->flipX = isOn;
  // Only the baking step deadens the knob; while an empty oven burns it has to stay pressable, or
  // the fire could not be put out.
  SwitchOnOrOff(Clickable()->EventCollider(), step != baking);
}

Routine TYCFarmHouseOvenButton::Work() {
  // Looked up once per run, so food that comes in later isn't baked until the oven is turned off
  // and on again.
  stoveChildDraggable = stoveSocket->FirstToy();
  while (!stoveChildDraggable) co_await Seconds(60);  // until somebody turns it off
  Turn(baking);
  co_await Seconds(5);
}

void TYCFarmHouseOvenButton::Finish() {
  if (!stoveChildDraggable) return;
  for (auto& food : stoveChildDraggable->GetComponentsBelow<Extensions::TYEFoodItem>()) food->CookFood(false);
  auto machine = stoveChildDraggable->GetComponent<StateMachine>();
  // The food is cooked by now in any case; only a cookie mold with a state machine goes on to set
  // hasCooked.
  if (!machine || stoveChildDraggable->object.name != "cookie_mold_0") return;
  machine->Send("isTrue");
  hasCooked = true;
}

void TYCFarmHouseOvenButton::DoorClickablePointerDown() {
  // The exchange stands last, so hasCooked is cleared only when the oven is off and the door open;
  // otherwise it stays set for a later tap.
  if (isOn || !IsOpen() || !std::exchange(hasCooked, false)) return;
  if (heatParticle) heatParticle->Play();
}

namespace FarmHouse {

// ---- Magnets

void TYCFarmHouseMagnets::OnStarted() {
  for (auto& magnet : magnets) {
    if (magnet) magnet->OnPointerHold.Add(*this, &TYCFarmHouseMagnets::Clickable_OnPointerHold);
  }
}

void TYCFarmHouseMagnets::Clickable_OnPointerHold(Sender sender, Vector2 position) {
  Vector2 low = lowerLeftLimit->Position(), high = upperRightLimit->Position();
  TYClickableObject& magnet = sender;
  // Each axis is clamped alone: with limits -2 and 3, a finger at x = 5 holds the magnet at 3
  // while y still follows.
  magnet.transform.SetPosition({Clamp(position.x, low.x, high.x), Clamp(position.y, low.y, high.y), 0});
}

// ---- The drawer

void TYCFarmHouseDrawer::OnStarted() {
  // The shut place goes in before the open one. Stand and Slide are told whether it is open, hence
  // !isClosed.
  drawer.Add(object, to, from);
  if (auto socket = GetComponentBelow<TYSocket>(true)) drawer.AddContents(socket->object);
  drawer.Stand(!isClosed);
}

void TYCFarmHouseDrawer::OnPointerDown(Sender, Vector2) {
  isClosed = !isClosed;
  (isClosed ? audClose : audOpen).Play();
  drawer.Slide(!isClosed, {.speed = 1, .easetype = Ease::easeOutSine});
}

// ---- The snow globe

void TYCSnowGlobePS::OnStarted() {
  TYDraggableObject::OnStarted();
  OnPointerUp.Add(*this, &TYCSnowGlobePS::onPointerUp);
  OnPointerDown.Add(*this, &TYCSnowGlobePS::onPointerDown);
}

void TYCSnowGlobePS::onPointerDown() {
  if (psInst) psInst->Play();
}

void TYCSnowGlobePS::onPointerUp() {
  if (psInst) psInst->Stop();
}

}
}
