/*
 * Lets a mower drive, cut and stop. HandleSwitcher is the one place that starts and stops both the
 * sound and YMove; a touch of the switch, lifting the mower and the end of the lawn all go through
 * it. While YMove runs, it probes the colliders at two points each frame, one for lawn and one for
 * tufts. A tuft that is cut gets a GrowBack routine of its own, which goes on after the mower has
 * stopped.
 */
#include "locations/grandparents/lawn_mower.h"

#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/queries.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Grandparents {

static void Turn(TYClickableObject& handle, bool isOn) {
  auto animator = handle.GetComponent<Animator>();
  if (handle.Needs(animator, "its animator")) animator->Play(isOn ? "On" : "Off");
}

// The name only has to contain the text: "Grass1" also finds "Grass12", but not "GrassLayer".
static std::vector<Ref<Collider>> FindBelow(const Transform& probe, std::string_view name) {
  auto found = Physics::OverlapPointAll(probe.Position(), Layers::Mask("L_INTERACTIVE"));
  std::erase_if(found, [&](auto& collider) { return collider->object.name.find(name) == std::string::npos; });
  return found;
}

void TYCGrandparentsLawnMower::OnStarted() {
  auto toy = GetComponent<TYDraggableObject>();
  if (!Needs(toy, "its toy")) return;
  toy->OnPointerDown.Add(*this, &TYCGrandparentsLawnMower::HandleMouseDownLawnMower);
  switchHandle->OnPointerDown.Add(*this, &TYCGrandparentsLawnMower::HandleSwitcher);
  handleHandle->OnPointerDown.Add(*this, &TYCGrandparentsLawnMower::HandleHandler);
  // Whatever state the tufts start in, each is shown tall after regenTime.
  for (size_t tuft = 0; tuft < grasses.size(); ++tuft) StartRoutine(GrowBack(tuft));
}

void TYCGrandparentsLawnMower::HandleHandler() {
  handleIsOn = !handleIsOn;
  Turn(*handleHandle, handleIsOn);
}

void TYCGrandparentsLawnMower::HandleMouseDownLawnMower() {
  if (switcherIsOn) HandleSwitcher();
}

void TYCGrandparentsLawnMower::HandleSwitcher() {
  switcherIsOn = !switcherIsOn;
  Turn(*switchHandle, switcherIsOn);
  if (switcherIsOn) {
    lawnMowerSoundAc.Play();
    mowerMover = StartRoutine(YMove());
  } else {
    lawnMowerSoundAc.Stop();
    StopRoutine(mowerMover);
  }
}

// ---- Driving

Routine TYCGrandparentsLawnMower::YMove() {
  for (bool canMove = true; canMove;) {
    canMove = false;
    if (IsOnTheGround()) {
      for (auto& lawn : FindBelow(*firstWheel, "GrassLayer")) {
        if (lawn) SetWorldPositionX(WorldPositionX() - 0.02f);
        canMove = true;
      }
      CutGrass();
    }
    co_await NextFrame();
  }
  // Reached with the switch still on, as HandleSwitcher stops this routine otherwise. So the call
  // turns it off and ends this routine too: nothing may follow it.
  HandleSwitcher();
}

// A second finger may switch it on while it is carried.
bool TYCGrandparentsLawnMower::IsOnTheGround() const {
  // Without a toy OnStarted connects no handler, so YMove never runs and the pointer needs no
  // check.
  auto toy = GetComponent<TYDraggableObject>();
  return !toy->IsMoving() && !toy->IsFalling();
}

void TYCGrandparentsLawnMower::CutGrass() {
  for (auto& collider : FindBelow(*betweenWheels, "Grass1")) {
    auto tuft = std::ranges::find_if(grasses, [&](auto& known) { return known.grass.found == collider->object; });
    // hasBeenCut allows only one GrowBack and one burst of clippings for a cut.
    if (tuft == grasses.end() || tuft->hasBeenCut) continue;
    ShowTuft(*tuft, true);
    if (auto clippings = betweenWheels->GetComponent<Extensions::TYEInstantiateParticleSystem>()) clippings->Play();
    StartRoutine(GrowBack(static_cast<size_t>(tuft - grasses.begin())));
  }
}

Routine TYCGrandparentsLawnMower::GrowBack(size_t tuft) {
  co_await Seconds(regenTime);
  ShowTuft(grasses[tuft], false);
}

void TYCGrandparentsLawnMower::ShowTuft(GrassSubClass& tuft, bool isCut) {
  tuft.hasBeenCut = isCut;
  if (!Needs(tuft.grass, "a tuft")) return;
  Transform& looks = tuft.grass.found->transform;
  for (int look = 0; look < 2; ++look) {
    auto picture = look < looks.ChildCount() ? looks.Child(look).GetComponent<SpriteRenderer>() : nullptr;
    if (looks.Needs(picture, "a picture of the grass")) picture->SetEnabled(isCut == (look == 1));
  }
}

}
