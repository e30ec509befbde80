/*
 * Carries a pet over the course and plays the sounds that go with it, and also those of a cupboard
 * door. Setting a pet into the socket plays the animator's run state; the behaviour of that state
 * then follows the socket's local x to choose sounds and poses and to drop the hat. Leaving the
 * state lets the pet go. Colliders switched off for the run are switched on again there.
 */
#include "locations/police/pet_course.h"

#include "core/rooms/glide.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/pets/pet_controller.h"
#include "extensions/pets/pet_wearable.h"

namespace Tillory::Extensions {

void TYCPoliceAnimatorSounds::Play(const Ref<AudioClip>& clip) const {
  // With fewer than two children the sound comes from the object itself.
  Ref<Transform> anchor = transform.ChildCount() > 1 ? transform.Child(1) : transform;
  PlaySound(clip, {.is3D = true, .target = anchor});
}

}

namespace Tillory::Custom::Police {

// ---- TYCPoliceSlide

Routine TYCPoliceSlide::OnStarted() {
  if (!Needs(Fill(animator), "an animator beside it") || !Needs(FillFromCildren(socket), "its socket")) co_return;
  socket->OnReceivedObject.Add(*this, &TYCPoliceSlide::Socket_OnReceivedObject);
  // Toys from the last game are in their sockets only after this. A pet found here was left in the
  // middle of a run, which isn't resumed.
  co_await EndOfStart();
  if (!socket || !socket->FirstToy()) co_return;
  animator->Play("PetArea");
  // The socket returns to its beginning before it lets go, so the pet is released there.
  socket->SetLocalPosition({});
  socket->SetLocalRotation(0);
  socket->DiscardAll();
}

void TYCPoliceSlide::Socket_OnReceivedObject(TYSocket& carrier, TYDraggableObject& pet) {
  if (!carrier.IsPlayingSoundThisReceive()) return;  // it was there when the game was left
  // Nobody can grab the pet on its way; OnStateLeft gives the collider back.
  if (auto outline = pet.Physics()->DraggableCollider()) SwitchOff(*outline);
  pet.SetLocalPosition({});
  animator->Play("New State");
  constexpr float length = 11.5f, seconds = 4.9f;
  StartRoutine(GlideAlong(carrier.object, WorldPositionX() + length, seconds));
}

// ---- TYCPoliceAnimatorPlaying

static constexpr float tiresEnd = 3.113f, planksEnd = 7.78f;  // of the socket's local x

// Looks everything up afresh, since each run may have another pet. The slide sound is held back
// for the first 3.5 seconds.
void TYCPoliceAnimatorPlaying::OnStateEntered(Animator& animator) {
  tireOver = false;
  slideTime = Clock::Now() + 3.5;
  sounds = animator.GetComponent<Extensions::TYCPoliceAnimatorSounds>();
  slideSocket = animator.GetComponentBelow<TYSocket>();
  particle = animator.GetComponentBelow<Extensions::TYEInstantiateParticleSystem>();
  pet = slideSocket ? slideSocket->GetComponentBelow<Extensions::TYEPetController>() : nullptr;
  petHat = pet ? pet->socketData.hat : nullptr;
  if (petHat && petHat->Collider()) SwitchOff(*petHat->Collider());
}

// False as soon as the pet is in another socket or in none, which silences the run.
bool TYCPoliceAnimatorPlaying::IsRiding() const {
  return pet && slideSocket && pet->DraggableObject()->HoldingSocket() == slideSocket;
}

void TYCPoliceAnimatorPlaying::OnStateFrame(Animator&) {
  if (!IsRiding() || !sounds) return;
  // At x 2 the pet stands and tyres sound, at 5 it stands on planks, at 8 it sits and neither
  // sounds.
  float x = slideSocket->LocalPositionX();
  pet->ChangeState(x < planksEnd ? CharState::Standing : CharState::Sitting);
  // The default of 3.926 lies between 3.113 and 7.78, so the hat falls on the planks.
  if (x > slidePos && petHat && pet->GetComponentBelow<Extensions::TYEPetWearable>()) petHat->DiscardAll();
  if (x < tiresEnd) {
    TireSound();
  } else {
    tireOver = true;
  }
  if (x < planksEnd && tireOver) WoodSound();
  if (Clock::Now() <= slideTime) return;
  slideTime = Clock::Now() + pauseTimeSlide;
  sounds->Play(sounds->slideSound);
}

void TYCPoliceAnimatorPlaying::TireSound() {
  if (Clock::Now() <= tireNextTime) return;
  tireNextTime = Clock::Now() + pauseTime;
  sounds->Play(sounds->tireSound);
}

// Has a clock of its own, so the first plank needn't wait for the pause after a tyre.
void TYCPoliceAnimatorPlaying::WoodSound() {
  if (Clock::Now() <= woodNextTime) return;
  woodNextTime = Clock::Now() + pauseTimeWood;
  sounds->Play(sounds->woodSound);
}

void TYCPoliceAnimatorPlaying::OnStateLeft(Animator&) {
  // The colliders come back before the test for riding, so that a pet taken off midway gets them
  // too.
  if (petHat && petHat->Collider()) SwitchOn(*petHat->Collider());
  auto outline = pet ? pet->DraggableObject()->Physics()->DraggableCollider() : nullptr;
  if (outline) SwitchOn(*outline);
  if (!IsRiding()) return;
  if (particle) particle->Play();
  slideSocket->DiscardAll();
  if (pet) pet->ChangeToSit();
}

// ---- TYCPoliceCupBoardSounds

void TYCPoliceCupBoardSounds::OnPointerDown(Sender, Vector2) {
  auto frames = GetComponent<Extensions::TYEClickObjectAnimation>();
  if (!Needs(frames, "its frames") || frames->objects.empty()) return;
  // The frame seen at the press tells which way the door will go: the first one means it opens,
  // the last that it shuts. Any frame between them stays silent.
  auto shows = [](auto& frame) { return frame && frame->IsActive(); };
  if (shows(frames->objects.front())) {
    PlaySound(openSound, {.is3D = true, .target = transform});
  } else if (shows(frames->objects.back())) {
    PlaySound(closeSound, {.is3D = true, .target = transform});
  }
}

}
