/*
 * Sounds for whoever sits on the toilet, and a lid or door that decides whether its bowl takes
 * brushes. Sitting down starts a repeated call and getting up cancels it, while the door sets the
 * volume.
 */
#include "locations/farm/toilet.h"

#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::FarmHouse {

using Extensions::TYEClickObjectAnimation;

// ---- The toilet

void TYCFarmHouseToilet::OnStarted() {
  if (auto door = toiletDoor.Target() ? toiletDoor.Target()->GetComponent<TYEClickObjectAnimation>() : nullptr) {
    door->onEndAnimReached.Add(*this, &TYCFarmHouseToilet::HandleOpened);
    door->onStartAnimReached.Add(*this, &TYCFarmHouseToilet::HandleClosed);
    // The two events tell of later changes, so the volume for the door's present state is set
    // here.
    door->IsOpen() ? HandleOpened() : HandleClosed();
  }
  if (Needs(Fill(socket), "its socket"))
    HearComingAndGoing(*socket, *this, &TYCFarmHouseToilet::HandleReceivedObject,
                       &TYCFarmHouseToilet::HandleRemovedObject);
}

void TYCFarmHouseToilet::HandleReceivedObject() {
  // The first wait and the interval are drawn separately, once for each sitting.
  auto delay = static_cast<float>(Random::Range(3, 7));
  CallRepeatedly("PlaySound", delay, static_cast<float>(Random::Range(3, 7)));
}

void TYCFarmHouseToilet::HandleRemovedObject() {
  // The qualifier is needed: the class has a PlaySound of its own, which hides the free function.
  Core::PlaySound(flushSound, {.volume = 1, .is3D = true, .target = transform});
  CancelCalls("PlaySound");
}

void TYCFarmHouseToilet::PlaySound() {
  if (socket->FirstToy()) ac.Play();  // nobody, while they are parked
}

// ---- The brush

void TYCFarmHouseToiletBrush::OnStarted() {
  ScrubIn({.socket = GetComponent<TYSocket>(), .minY = minY, .maxY = maxY, .orderBelow = 3, .loop = loopSound});
  if (click) click->OnPointerDown.Add(*this, &TYCFarmHouseToiletBrush::Click_OnPointerDown);
}

// Frames know best: they ignore taps while they move.
void TYCFarmHouseToiletBrush::Click_OnPointerDown() {
  auto frames = click->GetComponent<TYEClickObjectAnimation>();
  // With frames the state is read from them; without, each tap flips it.
  isOn = frames ? !frames->IsOpen() : !isOn;
}

}
