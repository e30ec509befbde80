/*
 * Runs the water of a shower, a tub and a tap. The shower and the tap's water listen to an
 * animation whose start means shut and whose end means open, and read its state once at first,
 * because the events tell only of changes. The shower's head follows the finger within a box and
 * glides home when let go, while OnFrame counts seconds of water towards the next rinse. The tub
 * empties and shuts a bather's hands and accessory slot on arrival, and opens them on leaving.
 */
#include "locations/hospital/bathing.h"

#include "core/lower_case.h"
#include "core/motions.h"
#include "core/rest.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sorting_group.h"
#include "engine/physics/queries.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"
#include "extensions/household/bath.h"

namespace Tillory::Custom::Hospital {

using Extensions::TYECharacterController;
using Extensions::TYEInstantiateParticleSystem;

// ---- The shower's head

void TYCHospitalShower::OnStarted() {
  RestsHere(shower->transform);
  shower->OnPointerDown.Add(*this, &TYCHospitalShower::HandleDown);
  shower->OnPointerDrag.Add(*this, &TYCHospitalShower::HandleDrag);
  shower->OnPointerUp.Add(*this, &TYCHospitalShower::HandleUp);
  Transform& head = shower->transform;
  // The hose is a tenth longer than the straight way, which leaves it some slack: 2 apart gives
  // 2.2.
  HangTube(*startLine, head.ChildCount() ? head.Child(0) : head,
           {.length = 1.1f * Distance(startLine->Position(), head.Position())});
  anim->onStartAnimReached.Add(*this, &TYCHospitalShower::HandleStart);
  anim->onEndAnimReached.Add(*this, &TYCHospitalShower::HandleEnd);
  Run(anim->IsOpen());
}

static constexpr int heldInFront = 200, hangingOrder = 19;  // within the shower

void TYCHospitalShower::HandleDown() {
  // A head caught on its way home would otherwise be pulled on by the glide while the finger drags
  // it.
  StopRoutine(std::exchange(gliding, {}));
  shower->SetSortingOrder(heldInFront);
}

void TYCHospitalShower::HandleDrag(Sender, Vector2 position) {
  Vector2 middle = WorldPosition() + Vector2{offsetX, offsetY};
  // With lengthX at 3 and the middle at x = 5, the head stays between 3.5 and 6.5, wherever the
  // finger goes.
  shower->SetWorldPosition({Clamp(position.x, middle.x - lengthX / 2, middle.x + lengthX / 2),
                            Clamp(position.y, middle.y - lengthY / 2, middle.y + lengthY / 2)});
}

// The farther away it is, the faster it comes.
Routine TYCHospitalShower::GlideBack() {
  float way = Distance(shower->WorldPosition(), WorldPosition());
  constexpr float near = 0.3f;
  // By this formula 2 units take a sixth of a second, but 0.1 would take more than 3 seconds, so a
  // short way is done in one jump.
  if (way > near) co_await MoveTo(shower, WorldPosition(), 1 / (3 * way));
  shower->SetLocalPosition({0, 0});
  shower->SetSortingOrder(hangingOrder);
}

// ---- Its water

void TYCHospitalShower::Run(bool runs) {
  isOn = runs;
  if (isOn) {
    if (particle) particle->Play();
    water.Play();
  } else {
    if (particle) particle->Stop();
    water.Stop();
  }
}

void TYCHospitalShower::OnFrame() {
  if (!isOn) return;
  auto room = GetComponentAbove<TYRoom>();
  auto* shown = TYCameraManager::Instance()->CurrentRoom();
  // While another room is shown the count stands still; it doesn't start over.
  if (!room || !shown || shown->RoomName != room->RoomTag.RoomName) return;
  constexpr float secondsBetween = 3;
  // Run leaves checkTime as it is, so short spells add up: 2 seconds now and a little over 1 after
  // a pause bring a rinse.
  if (checkTime <= secondsBetween) {
    checkTime += Clock::FrameSeconds();
  } else {
    Rinse();
    checkTime = 0;
  }
}

void TYCHospitalShower::Rinse() {
  for (auto& hit : Physics::BoxCastAll(shower->WorldPosition() + origin, boxSize, angle, {}, Physics::unlimited,
                                       Layers::Mask("L_INTERACTIVE"))) {
    Extensions::RinseClean(*hit.collider);
  }
}

// ---- The tub

void TYCHospitalTub::OnStarted() {
  HearComingAndGoing(*socket, *this, &TYCHospitalTub::HandleAdd, &TYCHospitalTub::HandleRemove);
  click->OnPointerDown.Add(*this, &TYCHospitalTub::HandleClick);
}

static std::array<Ref<TYSocket>, 3> SlotsClosedInWater(const TYECharacterController& person) {
  // HandleAdd and HandleRemove both take their slots from here, so that what is shut gets opened
  // again. A slot may be null, which both check.
  return {person.socketData.leftHand, person.socketData.rightHand, person.socketData.accesory};
}

void TYCHospitalTub::HandleAdd(TYSocket&, TYDraggableObject& toy) {
  auto bather = toy.GetComponent<TYECharacterController>();
  if (!bather) return;
  for (auto& slot : SlotsClosedInWater(*bather)) {
    if (!slot) continue;
    // Hands go through DiscardSockets, which looks for ducks; an accessory is just dropped.
    slot == bather->socketData.accesory ? slot->DiscardAll() : DiscardSockets(*slot);
    if (auto collider = slot->Collider()) SwitchOff(*collider);
  }
  // The socket is already heard on this arrival, so the splash is shown without its own sound; a
  // silent arrival gets no splash.
  if (socket->IsPlayingSoundThisReceive())
    AddSplash({toy.WorldPosition().x, socket->WorldPosition().y + waterLevel}, true);
}

void TYCHospitalTub::DiscardSockets(TYSocket& hand) {
  for (auto& toy : hand.Toys()) {
    // Out of the hand first, so that the duck socket gets a toy that the hand no longer holds.
    hand.Discard(toy);
    if (duckSocket && HasWord(toy->object.name, "duck")) duckSocket->Receive(toy);
  }
}

void TYCHospitalTub::HandleRemove(TYSocket&, TYDraggableObject& toy) {
  auto bather = toy.GetComponent<TYECharacterController>();
  if (!bather) return;
  for (auto& slot : SlotsClosedInWater(*bather)) {
    if (auto collider = slot ? slot->Collider() : nullptr) SwitchOn(*collider);
  }
}

void TYCHospitalTub::HandleClick(Sender, Vector2 position) { AddSplash(position, false); }

void TYCHospitalTub::AddSplash(Vector2 place, bool isMuted) {
  if (auto splash = GetComponentBelow<TYEInstantiateParticleSystem>()) {
    splash->SetWorldPosition(place);
    if (auto group = splash->GetComponent<SortingGroup>()) group->sortingOrder = socket->SortingOrder();
    splash->Play();
  }
  if (!isMuted) Core::PlaySound(sound, {.volume = 1, .is3D = true, .target = transform});
}

// ---- The water of a tap

void TYCHospitalWater::OnStarted() {
  auto parent = transform.Parent();
  auto tap = parent ? parent->GetComponent<Extensions::TYEClickObjectAnimation>() : nullptr;
  if (!Needs(tap, "a tap above it")) return;
  Flow(tap->IsOpen());
  tap->onStartAnimReached.Add(*this, &TYCHospitalWater::HandleStart);
  tap->onEndAnimReached.Add(*this, &TYCHospitalWater::HandleEnd);
}

void TYCHospitalWater::Flow(bool isOn) {
  auto pictures = GetComponent<Animator>();
  // Without an animator there is no sound either.
  if (!pictures) return;
  pictures->Play(isOn ? "waterflow" : "Default");
  if (isOn)
    aud.Play();
  else
    aud.Stop();
}

}
