/*
 * Lets taps clear potholes and nails from the road, and shows the mud on cars. A pothole shrinks
 * tap by tap, while nails run through one timed sweep. Both end by making themselves inactive, and
 * for the nails that also puts everything back for their next appearance. Mud is drawn from mudy,
 * either at once or by a fade.
 */
#include "locations/garage/hazards.h"

#include "core/motions.h"

namespace Tillory::Custom {

void TYCGaragePotHole::OnPointerDown(Sender, Vector2) {
  if (!Needs(downscaleing, "downscaleing")) return;
  // With a downscaleing of 0.2 a hole of size 1 goes to 0.8, 0.6 and 0.4, and the fourth tap
  // removes it.
  if (Scale().x > 0.5f)
    SetScale(Scale() - Vector2{downscaleing, downscaleing});
  else
    SetActive(false);
}

// ---- Nails

static constexpr Vector2 bagPlace{79.7f, 1.58f}, aboveSkip{83.2f, 4.6f}, inSkip{83.2f, 3};

void TYCGarageNailCleanUp::OnPointerDown(Sender, Vector2) {
  if (!sweeping.IsRunning() && Needs(bag, "its bag")) sweeping = StartRoutine(Sweep());
}

Routine TYCGarageNailCleanUp::Sweep() {
  // Not awaited, so the nails shrink while the bag grows; below, the bag shrinks in the same way
  // while it drops.
  StartRoutine(ScaleTo(object, {0, 0}, 0.2f));
  co_await ScaleTo(bag, {1, 1}, 0.2f);
  ShowBag(true);
  co_await MoveTo(bag, aboveSkip, 0.5f);
  StartRoutine(ScaleTo(bag, {0, 0}, 0.2f));
  co_await MoveTo(bag, inSkip, 0.2f);
  // This also calls PutBack, through OnDisabled.
  SetActive(false);
}

void TYCGarageNailCleanUp::OnBeforeSave() {
  // A save during the sweep counts the nails as gone, and doesn't catch them half shrunk with the
  // bag in the air.
  if (sweeping.IsRunning()) SetActive(false);
}

void TYCGarageNailCleanUp::ShowBag(bool isOpen) {
  if (auto open = srOpen.GetTarget<SpriteRenderer>()) open->SetEnabled(isOpen);
  if (auto closed = srClosed.GetTarget<SpriteRenderer>()) closed->SetEnabled(!isOpen);
}

// Also when something else shows at the hazard meanwhile.
void TYCGarageNailCleanUp::PutBack() {
  SetScale({1, 1});
  if (!bag) return;
  ShowBag(false);
  bag->transform.SetPosition({bagPlace, bag->transform.Position().z});
  bag->transform.SetLocalScale({0, 0, 1});
}

// ---- Mud

void TYCGarageCarMud::Show(float alpha) {
  for (auto& mud : mudSprites) {
    if (mud) mud->color = {1, 1, 1, alpha};
  }
}

void TYCGarageCarMud::UpdateMud() { Show(mudy); }
void TYCGarageCarMud::SlowUpdateMud() { StartRoutine(Slow()); }

Routine TYCGarageCarMud::Slow() {
  // The first picture stands for all. It only fades: a higher mudy changes nothing here and needs
  // UpdateMud. From 1 to 0 takes about two seconds.
  while (!mudSprites.empty() && mudSprites[0] && mudSprites[0]->color.a > mudy) {
    Show(std::max(mudSprites[0]->color.a - 0.05f, 0.f));
    co_await Seconds(0.1f);
  }
}

}
