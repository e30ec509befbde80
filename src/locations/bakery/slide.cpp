/*
 * Takes characters from the socket down to the foot of the slide. The socket's events start and
 * stop the sliding sound, WayOf gives the ride its target, and HasArrived ends it with the
 * standing pose, a splash and a sound.
 */
#include "locations/bakery/slide.h"

#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom::Bakery {

using Extensions::TYECharacterController;

void TYCBakerySlide::OnStarted() {
  if (auto socket = GetComponent<TYSocket>()) {
    HearComingAndGoing(*socket, *this, &TYCBakerySlide::Socket_OnReceivedObject,
                       &TYCBakerySlide::Socket_OnRemovedObject);
  }
  TakeRiders();
}

void TYCBakerySlide::Socket_OnReceivedObject(TYSocket& socket, TYDraggableObject&) {
  // A silent receive starts no sliding sound either.
  if (socket.IsPlayingSoundThisReceive()) sliding.Play();
}

std::optional<TYCBakerySlide::Way> TYCBakerySlide::WayOf(TYDraggableObject& rider) {
  // Other toys get no way down.
  if (!rider.GetComponent<TYECharacterController>()) return {};
  // Going through the transform lets the scale count: at scale 2, unrotated, the foot lies 0.64 to
  // the right and 2.3 below.
  Vector2 foot = transform.ToWorld({0.32f, -1.15f, 0});
  return Way{.foot = foot, .seconds = 1.5f, .ease = Ease::easeInSine, .canBeCaught = true};
}

void TYCBakerySlide::HasArrived(TYDraggableObject& rider, bool isSeen) {
  sliding.Stop();
  if (auto person = rider.GetComponent<TYECharacterController>()) person->ChangeToStanding();
  // The pose changes even when nobody looks; splash and sound do not come then.
  if (!isSeen) return;
  if (auto splash = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>()) splash->Play();
  PlaySound(endSlideSound, {.volume = 1, .is3D = true, .target = transform});
}

}
