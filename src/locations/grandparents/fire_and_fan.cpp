/*
 * Lights and puts out a stove's fire, and runs a fan. The stove reads from fireHealth whether it
 * burns: above 0 a tap puts it out, otherwise a tap lights it. The fan's pictures and its two
 * shown objects follow one flag, so they can be set up again from that alone.
 */
#include "locations/grandparents/fire_and_fan.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/effects/particle_system.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/household/fire.h"

namespace Tillory::Custom::Grandparents {

void TYCGrandparentsFirePlace::OnStarted() {
  auto clickable = GetComponentBelow<TYClickableObject>(true);
  auto socket = GetComponentBelow<TYSocket>(true);
  if (!Needs(FillFromCildren(fire), "a fire") || !Needs(clickable, "a button") || !Needs(socket, "a socket")) return;
  fire->OnFireEnd.Add(*this, &TYCGrandparentsFirePlace::HandleOnFireEnd);
  clickable->OnPointerUp.Add(*this, &TYCGrandparentsFirePlace::HandleOnPointerUp);
  socket->OnReceivedObject.Add(*this, &TYCGrandparentsFirePlace::HandleOnReceivedObject);
  // Health that is left at the start means that it was burning, so it is lit again.
  if (fire->fireHealth > 0) FireUp();
}

// Logs that lie there from before don't light what was put out.
void TYCGrandparentsFirePlace::HandleOnReceivedObject(TYSocket& socket, TYDraggableObject&) {
  if (socket.IsPlayingSoundThisReceive()) FireUp();
}

void TYCGrandparentsFirePlace::HandleOnPointerUp() { fire->fireHealth > 0 ? fire->StopFire(0.01f) : FireUp(); }

// One that is dying down would go on with that.
void TYCGrandparentsFirePlace::FireUp() {
  fire->StopAllRoutines();
  fire->FireUp();
}

void TYCGrandparentsFirePlace::HandleOnFireEnd() {
  // With health left over, the next tap would put out a fire that is gone instead of lighting it.
  fire->fireHealth = 0;
  for (auto& effect : GetComponentsBelow<ParticleSystem>()) effect->Stop();
}

void TYCGrandparentsVentilator::StartVentilator(bool state) {
  auto anim = GetComponentBelow<Extensions::TYEObjectAnimation>(true);
  if (!Needs(anim, "its pictures")) return;
  // The pictures are dealt with first, so a fan with fewer than two states still turns.
  state ? anim->PlayTheAnimation() : anim->StopAnimation(true);
  if (states.size() < 2) return ComplainOnce("it needs two states");
  states[0]->SetActive(state);
  states[1]->SetActive(!state);
}

}
