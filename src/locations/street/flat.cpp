/*
 * Runs the moving things in a flat: a view with weather, posters, puddles, a rug over a hidden
 * door, a socket that shifts what it gets, and lamps. Mostly a tap or a socket event changes some
 * state and starts a routine that shows it. The puddles share that flow in a base class and leave
 * the motion to the subclasses. The rug compares its frames with the state it last applied, and
 * drops things before it switches surfaces.
 */
#include "locations/street/flat.h"

#include "core/pick.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/food/water_filler.h"

namespace Tillory::Custom::Street {

// ---- The window

void CTYStreetBedroomWeather::OnStarted() { StartRoutine(ChangeWeather()); }

Routine CTYStreetBedroomWeather::ChangeWeather() {
  rain->SetActive(false);
  co_await FadeTo(rainBg, 0, 0);
  dayTime = static_cast<size_t>(PickPlace(dayCycles));
  for (auto& time : dayCycles) time->SetActive(time == dayCycles[dayTime]);
  co_await FadeTo(dayCycles[dayTime], 1, 0);
  while (true) {
    co_await Seconds(waitTime);
    SceneObject& before = *dayCycles[dayTime];
    // The time of day moves on in the rain too, though its picture stays hidden: if it rains from
    // the first picture on for one round, the third is the next to be seen.
    dayTime = (dayTime + 1) % dayCycles.size();
    SceneObject& next = *dayCycles[dayTime];
    bool wasRaining = rain->IsActiveSelf();
    if (Random::Range(0.f, 1.f) <= rainChance) {
      if (!wasRaining) {
        rain->SetActive(true);
        co_await FadeTo(rainBg, 1, 1);
      }
    } else {
      next.SetActive(true);
      if (wasRaining) {
        // The new picture is there in full before the rain's background starts to fade, so that no
        // gap shows between them.
        co_await FadeTo(next, 1, 0);
        co_await FadeTo(rainBg, 0, 1);
        rain->SetActive(false);
      } else {
        co_await FadeTo(next, 0, 0);
        // This fade isn't awaited: half a second later the old picture begins to go, while this
        // one is still coming.
        StartRoutine(FadeTo(next, 1, 1));
        co_await Seconds(0.5f);
      }
    }
    // After a round of rain the previous picture was never switched on, so there is nothing to
    // fade out.
    if (!before.IsActiveSelf()) continue;
    co_await FadeTo(before, 0, 1);
    before.SetActive(false);
  }
}

// ---- The calendar

void TYCStreetCalendar::OnStarted() {
  for (auto& poster : {firstPoster, secondPoster, thirdPoster}) {
    auto socket = poster->GetComponent<TYSocket>();
    if (!Needs(socket, "a poster's socket")) continue;
    socket->OnReceivedObject.Add(*this, &TYCStreetCalendar::Receive);
    socket->OnRemovedObject.Add(*this, &TYCStreetCalendar::Remove);
    // A socket may be filled already when this starts, so the poster takes its state from there.
    poster->SetEnabled(!!socket->FirstToy());
  }
}

void TYCStreetCalendar::Receive(Sender sender, TYDraggableObject&) {
  // One handler serves all three posters; the sender tells which of them is meant, since socket
  // and picture share an object.
  auto socket = sender.As<TYSocket>();
  auto poster = socket->GetComponent<SpriteRenderer>();
  if (socket->IsPlayingSoundThisReceive())
    StartRoutine(WaitReceive(poster));
  else
    poster->SetEnabled(true);  // it has been there since the last time
}

void TYCStreetCalendar::Remove(Sender sender, TYDraggableObject&) {
  sender.As<TYSocket>()->GetComponent<SpriteRenderer>()->SetEnabled(false);
}

Routine TYCStreetCalendar::WaitReceive(Ref<SpriteRenderer> poster) {
  co_await Seconds(35);
  if (poster) poster->SetEnabled(true);
}

// ---- The puddles

Routine TYCStreetPuddle::OnStarted() {
  button->OnPointerDown.Add(*this, &TYCStreetPuddle::HandleClick);
  glassSocket->OnReceivedObject.Add(*this, &TYCStreetPuddle::OnSocketReceive);
  co_await NextFrame();
  // Without running water the puddle starts as dry, whatever the flag held before.
  if (!waterController || !waterController->isPlaying) IsOn() = false;
  StartRoutine(IsOn() ? Fill() : Dry());  // it may have been left on the way
}

void TYCStreetPuddle::HandleClick() {
  if (glassSocket->FirstToy()) return;
  StopAllRoutines();
  StartRoutine(PlayAnim());
}

void TYCStreetPuddle::OnSocketReceive() {
  // A glass ends a change that is still waiting. If the puddle is spread, PlayAnim then turns the
  // flag and dries it.
  StopAllRoutines();
  if (IsOn()) StartRoutine(PlayAnim());
}

Routine TYCStreetPuddle::PlayAnim() {
  co_await NextFrame();
  // A dry puddle needs running water to start. One that is spread gets past this in either case,
  // so it can dry while the water still runs.
  if (!IsOn() && !waterController->isPlaying) co_return;
  IsOn() = !IsOn();
  if (!IsOn()) co_await Seconds(0.5f);
  StartRoutine(IsOn() ? Fill() : Dry());
}

Motion TYCStreetAnotherPuddle::Rise(float height, float seconds) {
  return MoveLocalTo(puddle, {puddle->LocalPosition().x, height}, seconds);
}

Routine TYCStreetAnotherPuddle::Fill() {
  // The steps are awaited one after the other: it reaches its full width before it rises, and Dry
  // goes the other way round, sinking before it shrinks.
  co_await ScaleTo(puddle, {1, 1}, fillTime);
  co_await Rise(yTop, fillTime);
}

Routine TYCStreetAnotherPuddle::Dry() {
  co_await Rise(yBot, decayTime);
  co_await ScaleTo(puddle, {0, 0}, fillTime);
}

// The width is passed on as it is, so that only the height changes.
Routine TYCStreetVerticalPuddle::Fill() { co_await ScaleTo(puddle, {puddle->LocalScale().x, yScale}, fillTime); }
Routine TYCStreetVerticalPuddle::Dry() { co_await ScaleTo(puddle, {puddle->LocalScale().x, 0}, decayTime); }

// ---- The rug

void TYCStreetBedroomRugColliderHandler::OnStarted() {
  anim = GetComponent<Extensions::TYEClickObjectAnimation>();
  if (!Needs(anim, "its frames")) return;
  for (auto& frames : {anim, hiddenDoor}) {
    if (auto button = frames->GetComponent<TYClickableObject>(); Needs(button, "a button"))
      button->OnPointerDown.Add(*this, &TYCStreetBedroomRugColliderHandler::HandleTap);
  }
  ShowSurfaces();
}

static void DropAllOn(const RSceneObject& surface) {
  if (!surface.Target()) return;
  // The toys are gathered first, because a drop may take a toy out of the list of children that is
  // being walked through.
  std::vector<Ref<TYDraggableObject>> toys;
  for (Transform* child : surface.Target()->transform.Children()) {
    if (auto toy = child->GetComponent<TYDraggableObject>()) toys.push_back(toy);
  }
  for (auto& toy : toys) {
    if (!toy) continue;
    TYCDebugLogDisplayer::OwnPrinter("Child: ", toy->object.name);
    toy->BeginDrop();
  }
}

Routine TYCStreetBedroomRugColliderHandler::DoStuff() {
  co_await NextFrame();  // the frames have heard of the tap by now
  // The field still holds the state from before the tap, so a difference means that the rug has
  // just moved.
  if (anim->IsOpen() != open) {
    TYCDebugLogDisplayer::OwnPrinter("Clicked Rug (open: ", open ? "True" : "False", "):");
    if (open) DropAllOn(hiddenDoorCollider);
    // This goes by the old state: a rug that was open loses what lay below it, a closed one what
    // lay on top.
    DropAllOn(open ? belowRugCollider : aboveRugCollider);
  }
  if (hiddenDoor->IsOpen() && !hiddenDoorOpened) DropAllOn(hiddenDoorCollider);
  // The toys start to fall a frame before their surface is switched off.
  co_await NextFrame();
  ShowSurfaces();
}

// Copies the state of both frames into the fields and fits the surfaces to it. DoStuff measures
// the next tap against these fields, so it must call this last.
void TYCStreetBedroomRugColliderHandler::ShowSurfaces() {
  open = anim->IsOpen();
  hiddenDoorOpened = hiddenDoor->IsOpen();
  auto show = [](const RSceneObject& surface, bool isThere) {
    if (surface.Target()) surface.Target()->SetActive(isThere);
  };
  show(aboveRugCollider, !open);
  show(belowRugCollider, open);
  show(hiddenDoorCollider, !hiddenDoorOpened);
  // While the door is open the rug takes no taps and so can't be drawn over it.
  if (auto button = anim->GetComponent<TYClickableObject>()) button->SetEnabled(!hiddenDoorOpened);
}

void TYCStreetUnderRugSocket::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "its socket")) return;
  socket->OnReceivedObject.Add(*this, &TYCStreetUnderRugSocket::HandleReceive);
  socket->OnDiscardObject.Add(*this, &TYCStreetUnderRugSocket::HandelDiscard);
}

void TYCStreetUnderRugSocket::HandelDiscard(Sender, TYDraggableObject& toy) {
  TYCDebugLogDisplayer::OwnPrinter(toy.object.name, " was discarded from Under the Rug");
}

void TYCStreetUnderRugSocket::HandleReceive(Sender sender, TYDraggableObject& toy) {
  auto space = GetComponent<Collider>();
  auto body = toy.Physics() ? toy.Physics()->DraggableCollider() : nullptr;
  if (!space || !body) return;
  // How far the toy sticks out at the bottom, and next at the top; a negative number means that it
  // ends within. With a space from 0 to 2 and a toy from -0.5 to 1, below is 0.5 and the toy is
  // lifted by that much.
  float below = space->Bounds().Min().y - body->Bounds().Min().y;
  float above = body->Bounds().Max().y - space->Bounds().Max().y;
  Vector2 place = toy.WorldPosition();
  if (below > 0) {
    // Sticking out at both ends means that it is too tall to fit, so it is discarded. It is still
    // lifted, from the place it had before.
    if (above > 0) sender.As<TYSocket>()->Discard(toy);
    toy.SetWorldPosition(place + Vector2{0, below});
  } else if (above > 0) {
    toy.SetWorldPosition(place - Vector2{0, above});
  }
}

// ---- The lights

void TYCStreetLight::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  auto own = GetComponent<SpriteRenderer>();
  if (!Needs(own, "its picture")) return;
  auto lamps = multipleRendering ? renderers : std::vector{own};
  // One lit lamp is enough to count as on, so a tap on a mixed group puts them all out rather than
  // swapping them.
  bool isOn = std::ranges::any_of(lamps, [](auto& lamp) { return lamp && lamp->IsEnabled(); });
  for (auto& lamp : lamps) {
    if (lamp) lamp->SetEnabled(!isOn);
  }
}

void TYCStreetArrowLight::OnStarted() {
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCStreetArrowLight::ChangedRoom);
  if (lightSprite->object.IsActiveSelf()) BlinkRoutine = StartRoutine(BlinkLight());
}

void TYCStreetArrowLight::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  bool turnOn = !lightSprite->object.IsActiveSelf();
  lightSprite->object.SetActive(turnOn);
  // The old loop ends before a new one starts, so two can't move the light at once. The index is
  // kept, and the light goes on from where it halted.
  StopRoutine(BlinkRoutine);
  if (turnOn) BlinkRoutine = StartRoutine(BlinkLight());
}

Routine TYCStreetArrowLight::BlinkLight() {
  while (true) {
    // The round after the last place only resets the index, so that place lasts for two waits.
    // With no places at all the loop just waits.
    if (index < poses.size())
      lightSprite->SetLocalPosition(poses[index++]);
    else
      index = 0;
    co_await Seconds(waitTime);
  }
}

}
