#include "locations/home/on_sit_animation.h"

#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom {

void TYCHomeOnSitAnimation::OnStarted() {
  if (socket->FirstToy()) Move();
  HearComingAndGoing(*socket, *this, &TYCHomeOnSitAnimation::Move, &TYCHomeOnSitAnimation::Rest);
}

void TYCHomeOnSitAnimation::Move() {
  if (animator) animator->Play(stateName, 0.25f);
}

void TYCHomeOnSitAnimation::Rest() {
  if (animator) animator->Play("default");
}

}
