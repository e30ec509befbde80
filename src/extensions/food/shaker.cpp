/*
 * Runs a particle effect and a sound from BeginVisit to EndVisit, at sockets that HasBusinessAt
 * accepts. The effect is looked up once at the start; without one the sound still plays.
 */
#include "extensions/food/shaker.h"

#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/plate.h"

namespace Tillory::Extensions {

void TYESaltAndPepper::OnStarted() {
  if (auto effect = GetComponentBelow<TYEInstantiateParticleSystem>(true)) saltPepperPs = effect->ParticleSystem();
}

bool TYESaltAndPepper::HasBusinessAt(TYSocket& socket) {
  if (!socket.HasTag(sock.socketTag)) return false;
  auto plate = socket.GetComponent<TYEPlate>();
  // Soup is a picture and no toy, so the socket alone would call a plate of soup empty.
  return socket.FirstToy() || (plate && plate->hasSoup);
}

void TYESaltAndPepper::BeginVisit(TYSocket&) {
  if (saltPepperPs) saltPepperPs->Play();
  soundAc.Play();
}

void TYESaltAndPepper::EndVisit() {
  if (saltPepperPs) saltPepperPs->Stop();
  soundAc.Stop();
}

}
