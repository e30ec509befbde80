/*
 * Lets pets leave heaps on a lawn, and handles the bags, the ring of their machine and the pets
 * that a socket admits. A pet that lands gets a waiting routine, which is stopped when somebody
 * picks it up. The bags and the ring are tied together by the spawner's count of available bags: a
 * spawned bag lights the ring, and the last one back puts it out. HeapBag fills a bag from a heap
 * and empties it when the bag is destroyed. TYCAllowPet stands apart and answers sockets and toys
 * from its flags.
 */
#include "locations/police/lawn.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/placement.h"
#include "engine/physics/contact.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/pets/heaps.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Custom::Police {

// ---- TYCPolicePoop

void TYCPolicePoop::OnStarted() {
  auto lawn = GetComponent<TYPlacementCollider>();
  if (Needs(lawn, "its floor")) lawn->OnCollision.Add(*this, &TYCPolicePoop::OnCollisionC);
}

void TYCPolicePoop::OnCollisionC(Sender, const Contact& collision) {
  if (!collision.otherObject || !collision.otherObject->GetComponent<Extensions::TYEPetController>()) return;
  auto pet = collision.otherObject->GetComponent<TYDraggableObject>();
  // A pet stays in the list after its heap, until it is picked up. So further contacts start
  // nothing, and one landing gives one heap at most.
  if (!pet || std::ranges::count(currentPets, pet, &Waiting::pet)) return;
  pet->OnPointerDown.Add(*this, &TYCPolicePoop::PetDraggable_OnPointerDown);
  currentPets.push_back({pet, StartRoutine(SpawnPoop(pet))});
}

Routine TYCPolicePoop::SpawnPoop(Ref<TYDraggableObject> pet) {
  co_await Seconds(static_cast<float>(Random::Range(60, 120)));
  bool isHere = pet && pet->transform.Parent() == transform;  // others may have taken it away
  // After so long a wait the pet may be gone or lie elsewhere, and the spawner may have no heap
  // left; then nothing happens.
  if (isHere && spawner && spawner->AvailItemsCount() != 0) Extensions::LeaveHeap(*spawner, *pet, transform);
}

void TYCPolicePoop::PetDraggable_OnPointerDown(Sender sender, Vector2) {
  Ref<TYDraggableObject> pet = sender.As<TYDraggableObject>();
  // Added again at the next landing; left in place, it would pile up with each one.
  pet->OnPointerDown.Remove(*this, &TYCPolicePoop::PetDraggable_OnPointerDown);
  auto waiting = std::ranges::find(currentPets, pet, &Waiting::pet);
  if (waiting == currentPets.end()) return;
  // Without this the old wait would run on and could leave a heap early, once the pet is back on
  // the lawn.
  StopRoutine(waiting->routine);
  currentPets.erase(waiting);
}

// ---- TYCPoliceBagMachineRing

static constexpr int fullStock = 4;

Routine TYCPoliceBagMachineRing::OnStarted() {
  co_await EndOfStart();  // the bags that are left are put away by then
  auto bags = spawner.Target() ? spawner.Target()->GetComponent<TYClickSpawner>() : nullptr;
  if (!Needs(bags, "its machine")) co_return;
  bags->OnDraggableSpawned.Add(*this, &TYCPoliceBagMachineRing::LightUp);
  // Four at home means none is out. With three or fewer the ring lights up right from the start.
  bags->AvailItemsCount() == fullStock ? GoOut() : LightUp();
}

void TYCPoliceBagMachineRing::LightUp() {
  Show(true);
  ac.KeepPlaying();
  auto frames = GetComponent<Extensions::TYEObjectAnimation>();
  // Each further bag calls this too; frames that already run are not begun anew.
  if (frames && !frames->isPlaying) frames->PlayTheAnimation();
}

void TYCPoliceBagMachineRing::GoOut() {
  if (auto frames = GetComponent<Extensions::TYEObjectAnimation>()) {
    frames->ResetAnimation();
    frames->StopAnimation();
  }
  Show(false);
  ac.Stop();
}

void TYCPoliceBagMachineRing::Show(bool isLit) {
  for (auto& picture : GetComponentsBelow<SpriteRenderer>(true)) picture->SetEnabled(isLit);
}

// ---- TYCPolicePoopDestroy

void TYCPolicePoopDestroy::OnStarted() {
  auto bag = GetComponent<TYDraggableObject>();
  if (Needs(bag, "its toy")) bag->OnDestroyEvent.Add(*this, &TYCPolicePoopDestroy::Draggable_OnDestroyEvent);
}

void TYCPolicePoopDestroy::Draggable_OnDestroyEvent() {
  // The bag that goes is not yet counted here: three at home and this one make four. At two
  // another is still out, and the ring stays lit.
  if (!spawner || spawner->AvailItemsCount() != fullStock - 1 || !anim.Target()) return;
  if (auto ring = anim.Target()->GetComponent<TYCPoliceBagMachineRing>()) ring->GoOut();
}

// ---- HeapBag

void HeapBag::OnStarted() { Draggable()->OnDestroyEvent.Add(*this, &HeapBag::BeEmptied); }

void HeapBag::OnOverHoverEnter(TYDraggableObject&, TYHovering& region) {
  auto heap = region.GetComponentAbove<TYDraggableObject>();
  // A full bag takes no second heap, which stays where it is.
  if (!heap || full->IsActiveSelf()) return;
  Fill(true);
  PlaySound(fillSound, {.is3D = true, .target = transform});
  heap->DestroyMe();
}

void HeapBag::Fill(bool isFull) {
  empty->SetActive(!isFull);
  full->SetActive(isFull);
}

// ---- TYCAllowPet

void TYCAllowPet::OnStarted() {
  if (auto socket = GetComponent<TYSocket>()) Guard(socket);
  if (auto toy = GetComponent<TYDraggableObject>())
    toy->socketIgnoreInterogations.Add(*this, &TYCAllowPet::IgnoreSocket);
}

bool TYCAllowPet::IgnoreThis(TYDraggableObject& toy, Vector2) {
  // Used unchecked: this is asked on behalf of the socket, which OnStarted guards only if there is
  // one.
  auto socket = GetComponent<TYSocket>();
  if (socket->maxAcceptedItems >= 0 && socket->Count() > socket->maxAcceptedItems) return true;
  auto pet = toy.GetComponent<Extensions::TYEPetController>();
  // True means refused. A toy that is no pet passes here, whatever the flags say.
  return pet && IgnorePet(pet->bodyType);
}

bool TYCAllowPet::IgnoreSocket(TYSocket& socket) {
  // The socket itself is no pet; the one that holds the toy is found above it.
  auto pet = socket.GetComponentAbove<Extensions::TYEPetController>();
  return pet && IgnorePet(pet->bodyType);
}

// Turns the flags round: a kind that is on is not ignored. They all begin as false, so with none
// set each pet is refused.
bool TYCAllowPet::IgnorePet(Extensions::PetBodyType kind) const {
  using enum Extensions::PetBodyType;
  switch (kind) {
    case Dog:
      return !dog;
    case Cat:
      return !cat;
    case Hamster:
      return !hamster;
    case Bird:
      return !bird;
    case Lizard:
      return !lizard;
    case Sloth:
      return !sloth;
    case Bunny:
      return !bunny;
  }
  // A kind without a flag of its own is refused as well.
  return true;
}

}
