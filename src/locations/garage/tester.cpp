/*
 * Finds what the tester is dragged over and shows on its screen what the car lacks there. The name
 * of the collider picks the check, and the component beside or above it holds the state. Faults
 * are marked on the car as well, except for scratches.
 */
#include "locations/garage/tester.h"

#include "extensions/behaviours/taps/click_object_animation.h"
#include "locations/garage/hand_washing.h"
#include "locations/garage/probe.h"
#include "locations/garage/service.h"

namespace Tillory::Custom {

static void Mark(const Transform& place, const Ref<Sprite>& mark) {
  auto renderer = place.GetComponent<SpriteRenderer>();
  if (!renderer) return;
  renderer->sprite = mark;
  // The colour stays as it was when a mark is cleared.
  if (mark) renderer->color = {1, 1, 1, 0.4f};
}

void TYCGarageTester::OnPointerDrag(Sender, Vector2 finger) {
  auto found = FindBelowTool<Collider>(*Draggable(), finger, "CarTest");
  if (!found) return;
  const std::string& name = found->object.name;
  Transform& area = found->transform;

  if (name == "OilTestCol") {
    auto filler = area.Parent() ? area.Parent()->GetComponent<TYCGarageOilFunellSocket>() : nullptr;
    if (!filler) return;
    Mark(area, filler->oil ? nullptr : oilSprite);
    if (!filler->oil) Report(screenOil);
  } else if (name == "ChargerTestCol") {
    auto battery = area.GetComponent<TYCGarageCharged>();
    // Needs two children, one for each charger picture.
    if (!battery || battery->charged || area.ChildCount() < 2) return;
    Mark(area.Child(0), RedChargerSprite);
    Mark(area.Child(1), BlackChargerSprite);
    Report(screenCharge);
  } else if (name == "GasTestCol") {
    auto hole = area.GetComponent<TYCGarageTestOpenGasHole>();
    if (!hole) return;
    // At 99 the tank is still low; at 100 the mark goes.
    bool isLow = hole->lvl->gasLvl < 100;
    Mark(area, isLow ? gasSprite : nullptr);
    if (!isLow) return;
    hole->Open();
    Report(screenGas);
  } else if (name == "ScrechPolygon") {
    auto scratches = area.GetComponent<TYCGarageScrech>();
    if (scratches && scratches->scrached) Report(screenScrach);
  }
}

void TYCGarageTester::Report(const Ref<Sprite>& finding) {
  screen->sprite = finding;
  // Called at every step of a drag.
  SoundCtrl.KeepPlaying();
}

void TYCGarageTestOpenGasHole::Open() {
  // PlayAnimation on an open flap would not leave it open, so the check comes first.
  if (!anim->IsOpen()) anim->PlayAnimation();
}

}
