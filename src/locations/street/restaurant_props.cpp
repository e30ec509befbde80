/*
 * Runs four props that answer taps, a held toy or the events of a filler. The pane and the lamp
 * each switch between two states through one Show, while the sign swings between its first place
 * and a set one. The gong borrows a mallet from the finger: however its show ends, EndShow gives
 * the mallet back and undoes what PlayAnimation changed.
 */
#include "locations/street/restaurant_props.h"

#include "core/lower_case.h"
#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/rest.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/water_filler.h"

namespace Tillory::Custom::Street {

// ---- The pane

void TYCStreetRestaurantGlass::OnStarted() {
  if (auto clickable = GetComponentBelow<TYClickableObject>(true); Needs(clickable, "its button"))
    clickable->OnPointerDown.Add(*this, &TYCStreetRestaurantGlass::Clicked);
  Show(true);
  StartRoutine(Reset(1));
}

void TYCStreetRestaurantGlass::Clicked() {
  // Each tap cancels the wait of the one before, so the count falls to 0 only after half a second
  // without a tap.
  StopRoutine(tapTimer);
  tapTimer = StartRoutine(WaitTap());
}

Routine TYCStreetRestaurantGlass::WaitTap() {
  // Six taps 0.4 seconds apart count from 1 to 6 and break the pane. With a pause of 0.6 seconds
  // before the fourth, that one counts as 1 again.
  if (++tapCount >= 6) {
    BreakGlass();
    co_return;
  }
  co_await Seconds(0.5f);
  tapCount = 0;
}

void TYCStreetRestaurantGlass::BreakGlass() {
  PlaySound(breakSound, {.volume = 1.f, .is3D = true, .target = transform});
  tapCount = 0;
  if (breakInst) breakInst->Play();
  Show(false);
  // This wait isn't kept in tapTimer, so a later tap can't cancel the pane's return.
  StartRoutine(Reset(60));
}

Routine TYCStreetRestaurantGlass::Reset(float seconds) {
  co_await Seconds(seconds);
  if (poofInst) poofInst->Play();
  Show(true);
}

void TYCStreetRestaurantGlass::Show(bool isWhole) {
  // Picture and collider go together, and the sockets do the opposite: a whole pane takes the taps
  // and keeps what lies behind it out of reach.
  window->SetEnabled(isWhole);
  SwitchOnOrOff(window->GetComponent<BoxCollider>(), isWhole);
  for (auto& socket : {socket1, socket2}) {
    if (socket) SetWithinReach(socket->object, !isWhole);
  }
}

// ---- The sign

void TYCStreetNoodleSoupSign::OnStarted() {
  stickParent = sticks->transform.Parent();
  if (!Needs(stickParent, "what moves its sticks")) return;
  RestsHere(*stickParent);
  RestsHere(sticks->transform);
  // Read from the sticks, but used as the way back for stickParent: this works only while both lie
  // at the same place.
  origPos = sticks->transform.Position();
  origRot = sticks->transform.Angle();
  if (auto coll = GetComponent<BoxCollider>()) SwitchOffFor(*coll, 1);
}

void TYCStreetNoodleSoupSign::OnPointerDown(Sender, Vector2) {
  isOn = !isOn;
  // One tap starts a swing to and fro without end, the next brings the sticks back in half the
  // time: with time at 2, in one second.
  Vector3 place = isOn ? posToGo : origPos;
  float seconds = isOn ? time : time / 2;
  Loop loop = isOn ? Loop::pingPong : Loop::none;
  Tween::MoveTo(stickParent->object,
                {.x = place.x, .y = place.y, .time = seconds, .easetype = Ease::easeInOutSine, .looptype = loop});
  Tween::RotateTo(
      *sticks,
      {.z = isOn ? eulerRotation : origRot, .time = seconds, .easetype = Ease::easeInOutSine, .looptype = loop});
  // On the way back it takes no tap.
  if (auto coll = GetComponent<BoxCollider>(); coll && !isOn) SwitchOffFor(*coll, seconds);
}

// ---- The gong

void TYCStreetGong::OnStarted() { RestsHere(transform); }

void TYCStreetGong::OnDraggableEnterOverMe(TYSocket&, TYDraggableObject& toy, Vector2) {
  // While a mallet is borrowed another is passed over, or oScale and oRotation would be
  // overwritten in the middle of a show.
  if (draggable || !HasWord(toy.object.name, "mallet")) return;
  draggable = toy;
  // From where it strikes, its peg may sense it in place of the gong: so the mallet itself tells of the finger.
  toy.OnPointerDrag.Add(*this, &TYCStreetGong::DraggableDrag);
  toy.OnPointerUp.Add(*this, &TYCStreetGong::StopStuff);
  StartRoutine(PlayAnimation(draggable));
}

Routine TYCStreetGong::PlayAnimation(Ref<TYDraggableObject> mallet) {
  Vector2 size = mallet->Scale();
  oScale = size.y;
  oRotation = mallet->transform.LocalAngle();
  mallet->lockPosition = true;
  // The turn runs beside the move and takes as long; only the move is waited for.
  StartRoutine(TurnTo(mallet, initialRotation, 0.5f));
  bool isHeld = co_await MoveTo(mallet, malletPosition, 0.5f, Ease::easeInQuad);
  for (int stroke = 0; stroke < 2 && isHeld; ++stroke) {
    co_await Seconds(0.5f);
    isHeld = co_await ScaleTo(mallet, {size.x, hitScale}, 0.25f);
    if (!isHeld) break;
    PlaySound(gongSound, {.volume = 1.f, .is3D = true, .target = transform});
    PutAtRest(transform);
    Tween::ShakeScale(object, {.value = Vector3{0.2f, 0, 0}, .time = 0.5f});
    isHeld = co_await ScaleTo(mallet, size, 0.25f);
  }
  EndShow();
}

void TYCStreetGong::DraggableDrag(Sender, Vector2 finger) {
  // Measured from the gong and not from the mallet, which no longer follows the finger.
  if (Distance(finger, WorldPosition()) > 1.5f) StopStuff();
}

void TYCStreetGong::StopStuff() {
  // The routines stop first, or a stroke under way would go on changing a mallet that has been
  // given back.
  StopAllRoutines();
  EndShow();
}

void TYCStreetGong::EndShow() {
  // Emptying draggable at once makes a repeated call harmless, as when the object is saved and
  // then disabled.
  auto mallet = std::exchange(draggable, nullptr);
  if (!mallet) return;
  mallet->OnPointerDrag.Remove(*this, &TYCStreetGong::DraggableDrag);
  mallet->OnPointerUp.Remove(*this, &TYCStreetGong::StopStuff);
  mallet->lockPosition = false;
  mallet->SetLocalRotation(oRotation);
  // The strokes change only the height, so the width stays as it is.
  mallet->SetScale({mallet->Scale().x, oScale});
}

// ---- The lamp of the coffee machine

void TYCStreetCoffeeLight::OnStarted() {
  TurnOff();
  auto filler = GetComponent<Extensions::TYEWaterFiller>();
  if (!Needs(filler, "its filler")) return;
  filler->OnStartFill.Add(*this, &TYCStreetCoffeeLight::TurnOn);
  filler->OnStopFill.Add(*this, &TYCStreetCoffeeLight::TurnOff);
}

void TYCStreetCoffeeLight::Show(bool isLit) {
  ShowThing(rOnState.found, isLit);
  ShowThing(rOffState.found, !isLit);
}

}
