/*
 * Washes whoever is in the socket while the water runs. A tap on the head starts the water, and an
 * arrival starts a repeated look at the toys, which a removal cancels. The two run independently
 * and meet in RemoveBubbles, which asks IsRunning before it washes.
 */
#include "locations/beach/shower.h"

#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/household/bath.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Custom::Beach {

static Ref<Extensions::TYEInstantiateParticleSystem> Water(const Ref<SceneObject>& head) {
  return head->GetComponentBelow<Extensions::TYEInstantiateParticleSystem>(true);
}

void TYCBeachShower::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  auto head = showerGo.Target();
  auto clickable = head->GetComponentBelow<TYClickableObject>(true);
  if (!Needs(removeDuration, "removeDuration") || !Needs(socket, "its socket")) return;
  if (!Needs(clickable, "a head to tap") || !Needs(Water(head), "its water")) return;
  clickable->OnPointerDown.Add(*this, &TYCBeachShower::HandleOnPointerDown);
  HearComingAndGoing(*socket, *this, &TYCBeachShower::HandleOnReceivedObject, &TYCBeachShower::HandleOnRemovedObject);
}

// The running state is read from the drops themselves, so it ends with them and needs no flag or
// timer.
bool TYCBeachShower::IsRunning() const {
  auto head = showerGo.Target();
  auto drops = head ? Water(head)->ParticleSystem() : nullptr;
  return drops && drops->IsPlaying();
}

void TYCBeachShower::HandleOnPointerDown() {
  if (IsRunning()) return;
  Water(showerGo.Target())->Play();
  PlaySound(waterSound, {.is3D = true, .target = transform});
}

void TYCBeachShower::HandleOnReceivedObject() {
  // A second arrival restarts the one timer instead of adding another.
  CancelCalls();
  CallRepeatedly("RemoveBubbles", removeDuration, removeDuration);
}

// Who is parked in the drawer is none of its toys until they are back.
void TYCBeachShower::RemoveBubbles() {
  for (auto& toy : GetComponent<TYSocket>()->Toys()) {
    Extensions::Sparkle(*toy);
    // The sparkle comes even when the water is off; only the washing needs it.
    if (!IsRunning()) continue;
    auto person = toy->GetComponent<Extensions::TYECharacterController>();
    if (person && person->hasShampooPS()) {
      person->removeShampooPS();
      Extensions::WashFace(*person);
    }
    auto pet = toy->GetComponent<Extensions::TYEPetController>();
    // A pet without dirt patterns is rinsed at each look, one with them only while they show.
    if (pet && (!pet->_dirtPatterns || pet->_dirtPatterns->IsActiveSelf())) {
      pet->removeShampooPS();
      pet->ResetDirtPatterns();
    }
  }
}

}
