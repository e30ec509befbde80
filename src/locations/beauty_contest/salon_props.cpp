/*
 * Gives the salon's props their behaviour, each type on its own: pets find their places on a
 * cushion, machines react to cups and pouring, a drawer opens, returned items are straightened and
 * a hood hums. Nearly the same path serves them: OnStarted finds the parts, sets a starting state
 * where one is needed and adds handlers to events, and later changes come from those handlers.
 * Where a part checked with Needs is missing, the handlers that depend on it are not added.
 */
#include "locations/beauty_contest/salon_props.h"

#include "core/optional_parts.h"
#include "core/pool/constant_spawner.h"
#include "core/reports/logging.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/water_filler.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Custom {

using Extensions::PetBodyType;
using Extensions::TYEPetController;

// ---- The cushion

void TYCBeautyContestPetsSocketPosition::OnStarted() {
  // IsTaken uses Socket() without a check, which holds because it is added only when there is a
  // socket.
  if (Needs(Socket(), "its socket"))
    Socket()->draggableIgnoreInterogations.Add(*this, &TYCBeautyContestPetsSocketPosition::IsTaken);
}

bool TYCBeautyContestPetsSocketPosition::IsTaken(TYDraggableObject& toy, Vector2) {
  auto pet = toy.GetComponent<TYEPetController>();
  // A second cat is refused while a cat sits here, but a dog is not. The pet is not compared with
  // itself, so one that already sits here does not block its own place. Toys that are no pets are
  // never refused by this.
  return pet && std::ranges::any_of(Socket()->Toys(), [&](auto& other) {
           auto sitter = other->template GetComponent<TYEPetController>();
           return sitter && sitter != pet && sitter->bodyType == pet->bodyType;
         });
}

void TYCBeautyContestPetsSocketPosition::OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  auto pet = toy.GetComponent<TYEPetController>();
  if (!pet) return;
  // Each kind needs its own entry. A kind that is not listed falls through to the error and is not
  // moved by this method.
  const std::pair<PetBodyType, const Vector3&> places[]{
      {PetBodyType::Dog, dogPosition},         {PetBodyType::Cat, catPosition},
      {PetBodyType::Hamster, hamsterPosition}, {PetBodyType::Bird, birdsPosition},
      {PetBodyType::Lizard, lizardPosition},   {PetBodyType::Sloth, slothPosition},
      {PetBodyType::Bunny, bunnyPosition},
  };
  for (auto& [kind, place] : places) {
    if (kind == pet->bodyType) return toy.transform.SetLocalPosition(place);
  }
  LogError("Unknown pet type", *this);
}

// ---- Drinks

void TYCBeautyContestWaterFiller::OnStarted() {
  auto cupSocket = rCupSocket.GetTarget<TYSocket>();
  if (!Needs(cupSocket, "rCupSocket")) return;
  HearComingAndGoing(*cupSocket, *this, &TYCBeautyContestWaterFiller::HandleRecieve,
                     &TYCBeautyContestWaterFiller::HandleRemoved);
}

void TYCBeautyContestWaterFiller::SwitchMachine(bool isOn) {
  // Only the collider is switched, so the machine stays in view while it cannot be touched.
  if (auto touch = rJuiceMachine.GetTarget<Collider>()) touch->SetEnabled(isOn);
}

}

namespace Tillory::Custom::BeautyContest {

void TYCBeautyContestFlipSpriteX::OnStarted() {
  auto filler = rWaterFillerComponent.GetTarget<Extensions::TYEWaterFiller>();
  if (!Needs(filler, "rWaterFillerComponent")) return;
  Flip(disabledFlipState);  // it may have been saved as it poured
  filler->OnStartParticle.Add(*this, &TYCBeautyContestFlipSpriteX::WaterFiller_OnStartParticle);
  filler->OnStopParticle.Add(*this, &TYCBeautyContestFlipSpriteX::WaterFiller_OnStopParticle);
}

// If disabledFlipState is true, the picture rests flipped and pouring sets flipX to false.
void TYCBeautyContestFlipSpriteX::Flip(bool isFlipped) {
  if (auto picture = rSpriteToFlip.GetTarget<SpriteRenderer>()) picture->flipX = isFlipped;
}

void TYCBeautyContestWaterFillerBubbles::OnStarted() {
  // The effect must be found before the handlers are added, since they use it unchecked.
  if (!Needs(FillFromCildren(particleSys), "an effect")) return;
  waterFiller->OnStartFill.Add(*this, &TYCBeautyContestWaterFillerBubbles::HandleStartFill);
  waterFiller->OnStopFill.Add(*this, &TYCBeautyContestWaterFillerBubbles::HandleStopFill);
}

// ---- The drawer

void TYCBeautyContestSalonDrawer::OnStarted() {
  // The drawer starts closed whatever a save holds, and its sockets start out of reach.
  Show(false);
  drawerClosedClickable->OnPointerDown.Add(*this, &TYCBeautyContestSalonDrawer::Handle_DrawerClosedClickable);
  drawerOpenedClickable->OnPointerDown.Add(*this, &TYCBeautyContestSalonDrawer::Handle_DrawerOpenedClickable);
}

void TYCBeautyContestSalonDrawer::Handle_DrawerClosedClickable() {
  PlaySound(openSound, {.is3D = true, .target = transform});
  Show(true);
}

void TYCBeautyContestSalonDrawer::Handle_DrawerOpenedClickable() {
  PlaySound(closeSound, {.is3D = true, .target = transform});
  Show(false);
}

void TYCBeautyContestSalonDrawer::Show(bool isOpen) {
  closedDrawerSceneObject->SetActive(!isOpen);
  openedDrawerSceneObject->SetActive(isOpen);
  for (Transform* child : transform.Children()) {
    // Only direct children that carry a socket themselves are switched; the two looks are handled
    // above.
    if (child->GetComponent<TYSocket>()) SetWithinReach(child->object, isOpen);
  }
}

void TYCResetTransformOnSpawn::OnStarted() {
  // A spawner that is already set is kept; Fill looks for one only if there is none.
  if (spawner || Needs(Fill(spawner), "a spawner"))
    spawner->OnDraggableAdded.Add(*this, &TYCResetTransformOnSpawn::HandleDraggableAdded);
}

void TYCResetTransformOnSpawn::HandleDraggableAdded(Sender, TYBehaviour& item) { item.SetLocalRotation(rotationTo); }

// ---- The hood that hums

void TYCBeautyContestPlaySoundLoopOnClick::OnStarted() {
  // The state, volume and pitch are set before the base class starts, because it can reach them
  // through IsOn and SoundWhileOn.
  isOn = playOnAwake;
  soundAC.SetVolume(volume);
  soundAC.SetPitch(pitch);
  TapSwitch::OnStarted();
}

void TYCBeautyContestPlaySoundLoopOnClick::Show() {
  // Only the effect is handled here. The sound is handed to the base class by SoundWhileOn.
  PlayOrStop(GetComponentBelow<Extensions::TYEInstantiateParticleSystem>(), isOn);
}

}
