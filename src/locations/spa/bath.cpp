/*
 * Handles what happens in and around the water: switches that show their state, and sockets that
 * react to a toy held over them. The whirlpool changes looks by playing a connecting animation
 * forwards or backwards, and whichever end it reaches picks the loop that follows. The colouring
 * water takes one bomb at a time: it holds it still, plays its frames, then lets it go and waits
 * out a cooldown before it looks for the next. Stove and shower switch their own colliders off for
 * a while after each use.
 */
#include "locations/spa/bath.h"

#include "core/lower_case.h"
#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/sounds/sound_controller.h"

namespace Tillory::Custom {

// ---- TYCSpaJacuzzi

void TYCSpaJacuzzi::OnStarted() {
  if (auto way = animGoingOn.GetTarget<Frames>()) {
    way->onStartAnimReached.Add(*this, &TYCSpaJacuzzi::AnimGoingOn_onStartAnimReached);
    way->onEndAnimReached.Add(*this, &TYCSpaJacuzzi::AnimGoingOn_onEndAnimReached);
    way->StopAnimation();
    // Puts the way at the end that fits isOn, facing the other one. With 8 pictures, one that is
    // on starts at index 7 and is set to run back; one that is off starts at 0 and runs forwards.
    way->index = isOn ? static_cast<int32_t>(way->objects.size()) - 1 : 0;
    way->inverse = isOn;
    way->LoadedStaticData();
  }
  ShowAtRest(isOn);
  TapSwitch::OnStarted();
}

void TYCSpaJacuzzi::OnPointerDown(Sender sender, Vector2 position) {
  // The base goes first, because isOn is read below for the direction and has to hold the new
  // state by then.
  TapSwitch::OnPointerDown(sender, position);
  auto way = animGoingOn.GetTarget<Frames>();
  if (!way) return;
  for (auto* looks : {&animLoopOff, &animLoopOn}) {
    if (auto frames = looks->GetTarget<Frames>()) {
      frames->StopAnimation();
      frames->SetActive(false);
    }
  }
  way->SetActive(true);
  way->inverse = !isOn;
  way->PlayTheAnimation();
}

void TYCSpaJacuzzi::Show() {
  PlayOrStop(part, isOn);
  ShowThing(buttonOnOn, isOn);
  ShowThing(buttonOnOff, !isOn);
  ShowThing(buttonOffOn, !isOn);
  ShowThing(buttonOffOff, isOn);
}

void TYCSpaJacuzzi::ShowAtRest(bool isOpen) {
  if (auto way = animGoingOn.GetTarget<Frames>()) way->SetActive(false);
  for (auto* looks : {&animLoopOff, &animLoopOn}) {
    auto frames = looks->GetTarget<Frames>();
    if (!frames) continue;
    // Picks one of the two: with isOpen the loop for on plays, without it the loop for off, and
    // the other is stopped and hidden.
    bool isShown = (looks == &animLoopOn) == isOpen;
    frames->SetActive(isShown);
    isShown ? frames->PlayTheAnimation() : frames->StopAnimation();
  }
}

// ---- TYCSpaJacuzziColor

void TYCSpaJacuzziColor::OnDraggableEnterOverMe(TYSocket& socket, TYDraggableObject& bomb, Vector2 position) {
  TYResponse::OnDraggableEnterOverMe(socket, bomb, position);
  auto frames = bomb.GetComponentBelow<Extensions::TYEObjectAnimation>();
  // One bomb at a time, and none during the cooldown. A bomb turned away here can still get its
  // turn from CancelCooldown.
  if (drag || onCd || !frames) return;
  drag = bomb;
  bomb.OnPointerUp.Add(*this, &TYCSpaJacuzziColor::Drag_OnPointerUp);
  pouring.Play();
  bomb.lockPosition = true;
  float x = bomb.WorldPositionX();
  for (Vector2 table : {leftTableLimits, rightTableLimits}) {
    if (x > table.x && x < table.y) {
      // An even chance of one unit to the left or right. With a table from 2 to 3, a bomb at 2.4
      // goes to 1.4 or 3.4. A table wider than a unit may still have the bomb above it.
      x += Random::Range(-25.f, 25.f) < 0 ? -1 : 1;
      break;
    }
  }
  bomb.SetWorldPosition({x, socket.WorldPositionY()});
  frames->onEndAnimReached.Add(*this, &TYCSpaJacuzziColor::AnimEndReached);
  frames->ResetAnimation();
  frames->PlayTheAnimation();
}

void TYCSpaJacuzziColor::AnimEndReached() {
  if (!drag) return;
  static const std::pair<const char*, Color> colours[] = {{"blue", Color{85 / 255.f, 119 / 255.f, 255 / 255.f, 1}},
                                                          {"green", Color{0 / 255.f, 187 / 255.f, 17 / 255.f, 1}},
                                                          {"yellow", Color{227 / 255.f, 189 / 255.f, 0 / 255.f, 1}},
                                                          {"red", Color{252 / 255.f, 3 / 255.f, 51 / 255.f, 1}}};
  for (auto& [word, colour] : colours) {
    if (!HasWord(drag->object.name, word)) continue;
    // The first word found decides. A name with none of the four leaves the water's colour as it
    // was, but the bomb dissolves all the same.
    ChangeColor(colour);
    break;
  }
  // Has to be noted before Release, which empties drag.
  dissolved = drag;
  Release(3);
  part->Stop();  // what is left of the last bomb's
  part->Play();
}

void TYCSpaJacuzziColor::Drag_OnPointerUp() {
  if (drag) Release(2);
}

void TYCSpaJacuzziColor::Release(float cooldown) {
  pouring.Stop();
  auto bomb = std::exchange(drag, nullptr);
  if (auto frames = bomb->GetComponentBelow<Extensions::TYEObjectAnimation>()) {
    // Taken off before the rewind, so that moving the frames can't pass for another bomb that has
    // dissolved.
    frames->onEndAnimReached.Remove(*this, &TYCSpaJacuzziColor::AnimEndReached);
    Rewind(frames);
  }
  bomb->lockPosition = false;
  bomb->OnPointerUp.Remove(*this, &TYCSpaJacuzziColor::Drag_OnPointerUp);
  onCd = true;
  // Three seconds after a bomb has dissolved, two after one that was let go early. The method is
  // called by its name as text, so the two must be changed together.
  CallLater("CancelCooldown", cooldown);
}

// Whoever came too early needn't come again. What has dissolved and is still in the hand stays there.
void TYCSpaJacuzziColor::CancelCooldown() {
  onCd = false;
  auto done = std::exchange(dissolved, nullptr);
  for (auto& held : Socket()->GetSensedObjects()) {
    // Stops at the first that qualifies, as there is room for one. It goes the same way as a bomb
    // that has just arrived, with all its checks.
    if (held != done) return OnDraggableEnterOverMe(*Socket(), *held, held->WorldPosition());
  }
}

void TYCSpaJacuzziColor::ChangeColor(Color desiredColor) {
  if (auto system = part->ParticleSystem()) system->main.startColor = desiredColor;
  for (auto& bubble : bubbles) {
    if (auto picture = bubble.Target() ? bubble.Target()->GetComponent<SpriteRenderer>() : nullptr)
      picture->color = desiredColor;
  }
}

// ---- TYCSpaJacuzziTable

void TYCSpaJacuzziTable::OnStarted() {
  for (auto* table : {&table1, &table2}) {
    auto toy = table->GetTarget<TYDraggableObject>();
    if (!toy) continue;
    toy->OnPointerDown.Add(*this, &TYCSpaJacuzziTable::Table_OnPointerDown);
    toy->OnPointerUp.Add(*this, &TYCSpaJacuzziTable::Table_OnPointerUp);
  }
  // No table is held at the start, so the shadow begins hidden.
  Table_OnPointerUp();
}

void TYCSpaJacuzziTable::OnReceivedObject(TYSocket& socket, TYDraggableObject& table) {
  TYResponse::OnReceivedObject(socket, table);
  SetTop(true);
}
void TYCSpaJacuzziTable::OnRemovedObject(TYSocket& socket, TYDraggableObject& table) {
  TYResponse::OnRemovedObject(socket, table);
  SetTop(false);
}

void TYCSpaJacuzziTable::SetTop(bool isThere) {
  for (auto& edge : tableInSocket->GetComponentsBelow<EdgeCollider>()) edge->SetEnabled(isThere);
}

// ---- TYCSpaSauna

void TYCSpaSauna::OnDraggableEnterOverMe(TYSocket& socket, TYDraggableObject& ladle, Vector2 position) {
  TYResponse::OnDraggableEnterOverMe(socket, ladle, position);
  // Keeps the same ladle from setting off another hiss for three seconds.
  for (auto& collider : GetComponents<Collider>()) SwitchOffFor(*collider, 3);
  // Each hiss takes 30 degrees off, down to -110 at the lowest: 110 becomes 80, -80 becomes -110,
  // and -90 becomes -110 as well.
  temperature = temperature >= -80 ? temperature - 30 : -restAngle;
  if (burstPart) burstPart->Play();
  PlaySound(burstSound, {.is3D = true, .target = transform});
  StopRoutine(creeping);
  creeping = StartRoutine(IndicatorWorking());
}

Routine TYCSpaSauna::IndicatorWorking() {
  while (temperature < restAngle) {
    co_await Seconds(0.05f);
    // About two degrees a second, so one hiss from rest takes some 15 seconds to creep back, and
    // the lowest point nearly two minutes.
    temperature += 0.1f;
    Turn();
  }
}

void TYCSpaSauna::Turn() {
  if (auto needle = indicator.Target()) needle->transform.SetLocalAngle(temperature);
}

void TYCSpaSauna::OnBeforeSave() {
  StopRoutine(creeping);
  temperature = restAngle;
  Turn();
}

// ---- TYCSpaShower

void TYCSpaShower::OnStarted() {
  // Set at once, without the turn that Switched makes, so the handle already stands right when the
  // place appears.
  if (auto handle = rotateThis.Target()) handle->transform.SetLocalAngle(isOn ? 180 : 0);
  TapSwitch::OnStarted();
}

void TYCSpaShower::Show() {
  PlayOrStop(particle, isOn);
  if (auto rain = particle->GetComponent<TYCHomeSoundController>()) rain->HandleSound(isOn);
}

void TYCSpaShower::Switched() {
  // As long as the handle takes to turn, so a tap can't reverse it halfway.
  for (auto& collider : GetComponents<Collider>()) SwitchOffFor(*collider, 1);
  StopRoutine(turning);
  turning = StartRoutine(ChangeState(isOn));
}

void TYCSpaShower::CallChangeState(bool active) {
  // Must come first: Show and Switched both read isOn.
  isOn = active;
  Show();
  Switched();
}

Routine TYCSpaShower::ChangeState(bool active) {
  if (auto handle = rotateThis.Target()) co_await TurnTo(*handle, active ? 180 : 0, 1);
}

}
