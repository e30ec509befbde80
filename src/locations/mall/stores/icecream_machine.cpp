/*
 * Mixes a colour from three switches and builds an ice cream in it, scoop by scoop. Each button
 * flips a flag, and ComputeColor turns the flags into currentColor. A tap on the machine needs a
 * colour and an empty cone, then sets isOn, which shuts out further taps and presses while one
 * routine animates the stream and another adds the scoops. Finish ends a normal run as well as one
 * cut short by a save.
 */
#include "locations/mall/stores/icecream_machine.h"

#include "core/pool/click_spawner.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/animation/animator.h"
#include "locations/mall/stores/machine_parts.h"

namespace Tillory::Custom {

void TYCStoresIcecreamMachine::OnStarted() {
  for (auto& button : {blueClick, yellowClick, redClick}) {
    if (button) button->OnPointerDown.Add(*this, &TYCStoresIcecreamMachine::PressColor);
  }
}

void TYCStoresIcecreamMachine::PressColor(TYClickableObject& button, Vector2) {
  if (isOn) return;
  if (Ref(button) == blueClick) ShowOnOrOff(blue = !blue, blueOn, blueOff);
  if (Ref(button) == yellowClick) ShowOnOrOff(yellow = !yellow, yellowOn, yellowOff);
  if (Ref(button) == redClick) ShowOnOrOff(red = !red, redOn, redOff);
  ComputeColor();
}

void TYCStoresIcecreamMachine::ComputeColor() {
  using enum CreamColor;
  static const std::pair<CreamColor, Color32> mixtures[] = {
      {NONE, {0, 0, 0}},      {RED, {255, 0, 0}},      {YELLOW, {255, 241, 25}}, {ORANGE, {255, 152, 0}},
      {BLUE, {25, 171, 255}}, {PURPLE, {209, 27, 75}}, {GREEN, {51, 255, 75}},   {RAINBOW, {255, 255, 255}}};
  // Blue counts 4, yellow 2 and red 1, so blue with red is entry 5, PURPLE, and all three are
  // entry 7, RAINBOW. The table must keep this order, which is not that of the enum.
  auto& [kind, tint] = mixtures[blue * 4 + yellow * 2 + red];
  currentColor = kind;
  if (auto stream = Stream()) stream->color = tint;
}

void TYCStoresIcecreamMachine::OnPointerDown(Sender, Vector2) {
  if (isOn || currentColor == CreamColor::NONE || !coneSocket->FirstToy()) return;
  if (icecreamTypes.empty()) return ComplainOnce("it has no icecreamTypes");
  cone = coneSocket->GetComponentBelow<Extensions::TYEFoodItem>();
  if (!cone || cone->currentState != emptyCone) return;

  auto type = std::ranges::find(icecreamTypes, currentColor, &IceCreamType::icecreamColor);
  // A colour without an entry leaves typeNum as it was, so the scoops of the previous type are
  // used, or the first type at the beginning.
  if (type != icecreamTypes.end()) typeNum = static_cast<size_t>(type - icecreamTypes.begin());
  isOn = true;
  // The cone can't be taken until Finish gives it back.
  LetFingersTake(*cone, false);
  ShowOnOrOff(true, machineOn, machineOff);
  if (auto animator = liquidAnim.GetTarget<Animator>()) animator->Play("Flowing");
  hum.Play();
  StartRoutine(LiquidAnimation());
  StartRoutine(MakeIceCream());
}

Routine TYCStoresIcecreamMachine::LiquidAnimation() {
  // Six frames of 0.4 seconds last 2.4 in all, as long as three scoops at 0.8 each.
  for (size_t frame : {0, 1, 2, 0, 1, 2}) {
    if (Stream() && frame < liquidSprites.size()) Stream()->sprite = liquidSprites[frame];
    co_await Seconds(0.4f);
  }
}

Routine TYCStoresIcecreamMachine::MakeIceCream() {
  do {
    co_await Seconds(0.8f);
  } while (AddScoop());
  StopStream();
  co_await Seconds(0.3f);
  Finish();
}

// True while there is room for one more.
bool TYCStoresIcecreamMachine::AddScoop() {
  // A cone that is no longer below the socket gets nothing more, which also ends the loops that
  // call this.
  if (!cone || !cone->transform.IsBelow(coneSocket->transform)) return false;
  if (cone->currentState < emptyCone || cone->currentState >= fullCone) return false;
  // State 2 gives scoop 0 on piece 3, and state 4 gives scoop 2 on piece 5. The state is raised in
  // the same line, even if the piece or its picture turns out to be missing.
  auto scoop = static_cast<size_t>(cone->currentState - emptyCone), layer = static_cast<size_t>(++cone->currentState);
  auto& scoops = icecreamTypes[typeNum].sprites;
  auto piece = layer < cone->foodSceneObjects.size() ? cone->foodSceneObjects[layer] : nullptr;
  auto picture = piece ? piece->GetComponent<SpriteRenderer>() : nullptr;
  if (picture && scoop < scoops.size()) picture->sprite = scoops[scoop];
  cone->UpdateSprite();
  return cone->currentState < fullCone;
}

void TYCStoresIcecreamMachine::StopStream() {
  auto animator = liquidAnim.GetTarget<Animator>();
  if (!animator) return;
  animator->Play("Default");
  animator->transform.SetLocalPosition({0, -0.247f, 0});
  // At height 0 the stream can't be seen.
  animator->transform.SetLocalScale({1, 0, 1});
}

// A save doesn't wait for the scoops.
void TYCStoresIcecreamMachine::Finish() {
  // The first call clears isOn, so a later one does nothing and the event comes once for each ice
  // cream. A save after one scoop finds state 3 and adds the other two at once.
  if (!std::exchange(isOn, false)) return;
  while (AddScoop()) continue;
  StopStream();
  hum.Stop();
  ShowOnOrOff(false, machineOn, machineOff);
  if (cone) LetFingersTake(*cone, true);
  OnIceCreamMade();
  // This comes last because Finish may be running inside MakeIceCream, one of the routines that it
  // stops.
  StopAllRoutines();
}

Ref<SpriteRenderer> TYCStoresIcecreamMachine::Stream() const {
  return liquidAnim.Target() ? liquidAnim.Target()->GetComponent<SpriteRenderer>() : nullptr;
}

void TYCStoresConeSpawnerHelper::OnStarted() {
  auto spawner = GetComponent<TYClickSpawner>();
  if (!Needs(spawner, "TYClickSpawner")) return;
  spawner->OnDraggableSpawned.Add(*this, &TYCStoresConeSpawnerHelper::HandleOnDraggableSpawned);
}

void TYCStoresConeSpawnerHelper::HandleOnDraggableSpawned(Sender, TYDraggableObject& cone) {
  auto food = cone.GetComponent<Extensions::TYEFoodItem>();
  if (!food) return;
  // The machine accepts a cone in exactly this state.
  food->currentState = TYCStoresIcecreamMachine::emptyCone;
  food->UpdateSprite();
}

}
