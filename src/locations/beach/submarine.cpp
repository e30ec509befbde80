/*
 * Takes the submarine through a round trip that its hatch sets off. When the hatch reaches its
 * first frame, Submerge starts, crosses the sea floor both ways and then awaits Surface, which
 * opens the hatch again. The handle trip covers all of this, and while it runs the hatch's events
 * are ignored. A start goes straight to Surface, so the submarine comes up into its place and then
 * lets people in.
 */
#include "locations/beach/submarine.h"

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Custom {

constexpr float diveSeconds = 2, splashDelay = 1;
constexpr float cruiseLength = 18, cruiseSeconds = 10, cruiseScale = 0.6f;

void TYCBeachSubmarine::OnStarted() {
  if (!Needs(FillFromCildren(socket), "its seat") || !Needs(FillFromCildren(door), "its hatch")) return;
  // Propeller and bubbles are optional, unlike seat and hatch, so their absence does not stop the
  // start.
  FillFromCildren(propeller);
  FillFromCildren(bubbles);
  socket->OvverideDraggableLocalPosition.Add(*this, &TYCBeachSubmarine::RaisePassenger);
  door->onEndAnimReached.Add(*this, &TYCBeachSubmarine::HandleOpenDoor);
  door->onStartAnimReached.Add(*this, &TYCBeachSubmarine::HandleCloseDoor);
  EnableDoor(false);
  trip = StartRoutine(Surface());
}

// ---- The seat

// So that their face is behind the window.
static std::optional<float> HeightInSeat(const TYDraggableObject& passenger) {
  // The smaller the body, the higher it sits: a baby at 0.5, a teenager at 0.3, an adult at 0.1 or
  // 0.
  if (auto person = passenger.GetComponent<Extensions::TYECharacterController>()) {
    switch (person->bodyType) {
      case CharacterBodyType::Adult:
        return person->gender == CharacterGender::Female ? 0.1f : 0;
      case CharacterBodyType::Teenager:
        return 0.3f;
      case CharacterBodyType::Child:
        return 0.35f;
      case CharacterBodyType::Baby:
        return 0.5f;
    }
  }
  if (auto pet = passenger.GetComponent<Extensions::TYEPetController>()) {
    switch (pet->bodyType) {
      case Extensions::PetBodyType::Dog:
      case Extensions::PetBodyType::Cat:
      case Extensions::PetBodyType::Sloth:
        return 0.45f;
      case Extensions::PetBodyType::Bird:
        return 0.8f;
      case Extensions::PetBodyType::Hamster:
      case Extensions::PetBodyType::Lizard:
      case Extensions::PetBodyType::Bunny:
        return 1;
    }
  }
  return {};
}

bool TYCBeachSubmarine::RaisePassenger(Vector2& place) {
  // The newcomer is expected at the end of the list. Without a height for it, place stays as it is
  // and the result is false.
  auto passenger = socket->DraggablesList().back();
  auto height = passenger ? HeightInSeat(*passenger) : std::nullopt;
  if (height) place.y = *height;
  return height.has_value();
}

// ---- The hatch

void TYCBeachSubmarine::HandleOpenDoor() {
  if (!trip.IsRunning()) EnableDoor(true);
}

void TYCBeachSubmarine::HandleCloseDoor() {
  if (!trip.IsRunning()) trip = StartRoutine(Submerge());
}

void TYCBeachSubmarine::EnableDoor(bool isEnabled) {
  // Hatch and seat go together, so that nobody gets in or out while the hatch cannot be used.
  SetWithinReach(door->object, isEnabled);
  SetWithinReach(socket->object, isEnabled);
}

// ---- A trip

Routine TYCBeachSubmarine::Submerge() {
  EnableDoor(false);
  PlaySound(goingDownSound, {.is3D = true, .target = transform});
  if (propeller) propeller->PlayTheAnimation();
  CallLater("PlaySplash", splashDelay);
  // Splash and wave run beside the dive and are not awaited. The wave is done after 1.1 of the 2
  // seconds, and the splash comes halfway.
  StartRoutine(ScaleWave(0.1f, {0, 0.3f}, 1));
  co_await MoveLocalTo(*this, LocalPosition() - Vector2{0, depth}, diveSeconds);

  // The goals below are local, so the new parent must be set before the cruise from 0 to 18 and
  // back.
  MoveSubmarineTo(underwaterParent);
  aud.KeepPlaying();
  if (bubbles) bubbles->Play();
  SetScale({-cruiseScale, cruiseScale});  // it faces left
  co_await MoveLocalTo(*this, {cruiseLength, 0}, cruiseSeconds);
  SetScale({cruiseScale, cruiseScale});
  co_await MoveLocalTo(*this, {0, 0}, cruiseSeconds);
  aud.Stop();
  if (bubbles) bubbles->Stop();
  // Awaiting it keeps trip running until the submarine is up; as a separate routine it would let
  // the hatch's events through too early.
  co_await Surface();
}

Routine TYCBeachSubmarine::Surface() {
  PlaySound(goingUpSound, {.delay = 0.5f, .is3D = true, .target = transform});
  MoveSubmarineTo(beachParent);
  SetScale({1, 1});
  if (propeller) propeller->PlayTheAnimation();
  CallLater("PlaySplash", splashDelay);
  StartRoutine(ScaleWave(0.6f, {1, 1}, 0.8f));
  // It rises from 0 to depth, and the next dive takes the same depth off again, so it ends at 0.
  co_await MoveLocalTo(*this, {0, depth}, diveSeconds);
  Rewind(propeller);
  // The opening film ends after trip does, so HandleOpenDoor can then enable the hatch. One that
  // is open already plays no film and is enabled here.
  door->IsOpen() ? EnableDoor(true) : door->PlayAnimation();
}

Routine TYCBeachSubmarine::ScaleWave(float delay, Vector2 scale, float seconds) {
  co_await Seconds(delay);
  co_await ScaleTo(wave.Target(), scale, seconds, Ease::easeInCubic);
}

void TYCBeachSubmarine::PlaySplash() {
  auto splash = wave_splash ? wave_splash.Target()->GetComponent<Extensions::TYEObjectAnimation>() : nullptr;
  if (splash) splash->PlayTheAnimation();
}

void TYCBeachSubmarine::MoveSubmarineTo(const RSceneObject& parent) {
  // Without a parent the submarine stays where it is.
  if (!Needs(parent.Target(), "a place to go to")) return;
  transform.SetParent(parent.Target()->transform);
  SetLocalPosition({0, 0});
}

}
