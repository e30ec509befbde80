/*
 * Turns eaten food into eggs and incubated eggs into chicks. The hen listens to food only while it
 * is at her beak and counts what is consumed. The incubator runs one countdown at a time: the
 * green button starts it, and it ends in Hatch or, by the red button, in Stop. Lock and Stop
 * belong together, as Stop switches on again the colliders that Lock has put into locked.
 */
#include "locations/farm/hens.h"

#include <cmath>
#include <numbers>

#include "core/lower_case.h"
#include "core/motions.h"
#include "core/pool/click_spawner.h"
#include "core/rest.h"
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/drawing/world_text.h"
#include "engine/machines/state_machine.h"
#include "engine/physics/collider.h"
#include "extensions/food/food_item.h"
#include "save/sharing.h"

namespace Tillory::Custom::FarmHouse {

// ---- The hen

void TYCFarmHouseHen::OnStarted() {
  FillFromCildren(eggSpawner);
  auto beak = GetComponentBelow<TYHovering>(true);
  if (!Needs(eggSpawner, "a spawner of eggs") || !Needs(beak, "a hover region at her beak")) return;
  beak->OnDraggableEnterRegion.Add(*this, &TYCFarmHouseHen::Hover_OnDraggableEnterRegion);
  beak->OnDraggableLeaveRegion.Add(*this, &TYCFarmHouseHen::Hover_OnDraggableLeaveRegion);
}

// Food counts for her only while it is held there, each for itself.
void TYCFarmHouseHen::Hover_OnDraggableEnterRegion(Sender sender, TYDraggableObject& toy, Vector2 position) {
  // Removing first keeps one subscription per food, so a second enter without a leave can't make
  // one meal count twice.
  Hover_OnDraggableLeaveRegion(sender, toy, position);
  if (auto food = toy.GetComponent<Extensions::TYEFoodItem>())
    food->OnConsumed.Add(*this, &TYCFarmHouseHen::HandleConsumed);
}

void TYCFarmHouseHen::Hover_OnDraggableLeaveRegion(Sender, TYDraggableObject& toy, Vector2) {
  if (auto food = toy.GetComponent<Extensions::TYEFoodItem>())
    food->OnConsumed.Remove(*this, &TYCFarmHouseHen::HandleConsumed);
}

void TYCFarmHouseHen::HandleConsumed() {
  if (auto hen = GetComponent<TYClickableObject>()) hen->SimulatePointerDown(WorldPosition());  // she shakes herself
  if (++count < 3) return;
  count = 0;
  eggSpawner->GenerateNewItemOffsetedAndDrop(0, 0);
}

// ---- Only eggs

void TYCFarmHouseOnlyEggs::OnStarted() {
  if (auto socket = GetComponent<TYSocket>())
    socket->draggableIgnoreInterogations.Add(*this, &TYCFarmHouseOnlyEggs::HandleIgnore);
}

bool TYCFarmHouseOnlyEggs::HandleIgnore(TYDraggableObject& toy, Vector2) {
  // True means that the toy is ignored: food without "egg" in its name is, and so is an egg that
  // isn't food.
  return !toy.GetComponent<Extensions::TYEFoodItem>() || !HasWord(toy.object.name, "egg");
}

// ---- The chick

void TYCFarmHouseChicken::OnStarted() {
  if (auto beak = GetComponentBelow<TYSocket>(true); Needs(beak, "a socket for its food"))
    beak->OnReceivedObject.Add(*this, &TYCFarmHouseChicken::FoodSocket_OnReceivedObject);
  TYSharing::Instance().onBeforeSave.Add(*this, &TYCFarmHouseChicken::HandleBeforeSave);
}

void TYCFarmHouseChicken::FoodSocket_OnReceivedObject(Sender, TYDraggableObject& food) { food.DestroyMe(); }

void TYCFarmHouseChicken::HandleBeforeSave() {
  if (auto chick = GetComponent<TYDraggableObject>(); chick && object.IsActive()) chick->DestroyMe();
}

// ---- The incubator

Routine TYCFarmHouseIncubator::OnStarted() {
  greenButton->OnPointerDown.Add(*this, &TYCFarmHouseIncubator::GreenButton_OnPointerDown);
  redButton->OnPointerDown.Add(*this, &TYCFarmHouseIncubator::RedButton_OnPointerDown);
  for (auto& socket : Sockets()) socket->draggableIgnoreInterogations.Add(*this, &TYCFarmHouseIncubator::IsLidDown);
  co_await EndOfStart();
  // The countdown isn't taken up again: Stop clears isOn, shows 00:00 and lifts the lid, so the
  // green button has to be pressed anew.
  if (isOn) Stop();  // it was saved while it counted
}

std::vector<Ref<TYSocket>> TYCFarmHouseIncubator::Sockets() const {
  std::vector<Ref<TYSocket>> sockets;
  for (auto* reference : {&rsocket1, &rsocket2, &rsocket3}) {
    auto socket = reference->IsAssigned() ? reference->Target()->GetComponent<TYSocket>() : nullptr;
    if (Needs(socket, "three sockets")) sockets.push_back(socket);
  }
  return sockets;
}

void TYCFarmHouseIncubator::GreenButton_OnPointerDown() {
  bool isEmpty = std::ranges::none_of(Sockets(), [](auto& socket) { return !socket->Toys().empty(); });
  if (isOn || isEmpty) return;
  isOn = true;
  counting = StartRoutine(StartIncubator());
}

void TYCFarmHouseIncubator::RedButton_OnPointerDown() {
  if (isOn) Stop();
}

Routine TYCFarmHouseIncubator::StartIncubator() {
  loopAC.Play();
  MoveLid(true);
  Lock();
  // There are 21 passes, from 20 to 0, with a second's wait in each. The time is shown after the
  // wait, so 00:20 appears after one second and 00:00 after 21, right before Hatch.
  for (int left = 20; left >= 0; --left) {
    Rock(20 - left);
    co_await Seconds(1);
    ShowTime(left);
  }
  Hatch();
}

// Somebody in there wants to get out, more and more.
void TYCFarmHouseIncubator::Rock(int secondsGone) {
  for (auto& socket : Sockets()) {
    auto egg = socket->FirstToy();
    auto shell = egg ? egg->Sprites() : nullptr;
    if (!shell) continue;
    if (!shell->GetComponent<TYRestingPlace>()) RestsHere(shell->transform);
    // The swing grows from 8 degrees in the first pass to 24 in the last. The sine makes two full
    // swings while 1 - share lets them die down to 0: an eighth of the way into the first rock,
    // the angle is 8 * 0.875 * 1 = 7 degrees. A rock takes 0.6 seconds, so it is over before the
    // next one begins.
    float degrees = 8 + 0.8f * static_cast<float>(secondsGone);
    StartRoutine(Over(shell, 0.6f, [shell, degrees](float share) {
      shell->transform.SetLocalAngle(degrees * (1 - share) * std::sin(share * 4 * std::numbers::pi_v<float>));
    }));
  }
}

void TYCFarmHouseIncubator::Hatch() {
  // With the handle still set, Stop would end the very routine that this call runs in.
  counting = {};
  Stop();
  const std::array spawners{spawner3, spawner2, spawner1};
  for (size_t place = 0; auto& socket : Sockets()) {
    // The place moves on for an empty socket too, so an egg in the second socket hatches by
    // spawner2 even if the first is empty.
    auto& chicks = *spawners[place++];
    auto egg = socket->FirstToy();
    if (!egg) continue;
    chicks.GenerateNewItemOffsetedAndDrop(0, 0);
    PlaySound(hatchSound, {.is3D = true, .target = transform});
    egg->DestroyMe();
  }
}

void TYCFarmHouseIncubator::Stop() {
  isOn = false;
  StopRoutine(counting);
  loopAC.Stop();
  ShowTime(0);
  // Taking the list out leaves locked empty for the next Lock; a collider that has gone meanwhile
  // is skipped.
  for (auto& collider : std::exchange(locked, {})) {
    if (collider) SwitchOn(*collider);
  }
  MoveLid(false);
}

// The sockets ask this too, so a shut lid makes them ignore what is held over them.
bool TYCFarmHouseIncubator::IsLidDown() { return lid->GetBool("isDown"); }

void TYCFarmHouseIncubator::MoveLid(bool down) {
  // The same trigger moves the lid both ways, so it is sent only when the lid stands wrong;
  // otherwise it would undo the right position.
  if (IsLidDown() != down) lid->Send("OnPointerDown");
}

// The sockets, what lies in them, and the lid.
void TYCFarmHouseIncubator::Lock() {
  for (auto& box : lid->GetComponentsBelow<BoxCollider>(true)) locked.push_back(box);
  for (auto& socket : Sockets()) {
    locked.push_back(socket->Collider());
    if (auto egg = socket->FirstToy()) locked.push_back(egg->Physics()->DraggableCollider());
  }
  // Empty entries have to go, as the loop below dereferences each one.
  std::erase(locked, nullptr);
  for (auto& collider : locked) SwitchOff(*collider);
}

void TYCFarmHouseIncubator::ShowTime(int seconds) {
  timerSeconds1 = seconds / 10;
  timerSeconds2 = seconds % 10;
  if (auto label = rTextLabel.GetTarget<WorldText>()) label->text = Text("00:", timerSeconds1, timerSeconds2);
}

}
