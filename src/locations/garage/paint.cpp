/*
 * Gives cars their colour, by a spray gun or by a picker with two buttons. Both write the colour
 * into the car's TYCGarageCarColor and then call UpdateColor, which carries it to the pictures;
 * without that call the change wouldn't show. The gun blends towards its colour frame by frame,
 * while the picker sets one of its list at once on the car it holds.
 */
#include "locations/garage/paint.h"

#include "core/pick.h"
#include "core/touch/clickable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "locations/garage/car.h"
#include "locations/garage/probe.h"

namespace Tillory::Custom {

// ---- The car

void TYCGarageCarColor::OnStarted() {
  static const Color32 colors[] = {{255, 38, 38}, {13, 204, 51}, {0, 166, 255}, {255, 255, 38}, {255, 13, 102}};
  // An alpha of 0 means that no colour was chosen yet; a car that has one keeps it.
  if (color.a == 0) color = Pick(colors);
  UpdateColor();
}

void TYCGarageCarColor::UpdateColor() {
  for (auto& picture : sprites) {
    if (picture) picture->color = color;
  }
  for (auto& other : preview) {
    if (auto picture = other.GetTarget<SpriteRenderer>()) picture->color = color;
  }
}

// ---- The gun

void TYCGaragePaint::OnPointerHold(Sender, Vector2) {
  auto body = FindBelowTool<Collider>(*Draggable(), point->transform.Position(), "CarBody");
  if (!body) return Stop();
  ps->Play();
  hissing.KeepPlaying();
  if (auto car = body->GetComponentAbove<TYCGarageCarColor>()) {
    // Blends from the car's present colour, so the steps build on each other. As t grows by 0.001
    // a frame they get larger: at 0.01 a hundredth of the remaining difference, at 1 all of it.
    car->color = Lerp(car->color, color, Clamp01(t));
    car->UpdateColor();
  }
  t += 0.001f;
}

void TYCGaragePaint::Stop() {
  if (ps) ps->Stop();
  hissing.Stop();
}

// ---- The picker

static constexpr int paletteSize = 5;

void TYCGarageColorPicker::OnStarted() {
  left->OnPointerDown.Add(*this, &TYCGarageColorPicker::Left_OnPointerDown);
  right->OnPointerDown.Add(*this, &TYCGarageColorPicker::Right_OnPointerDown);
  ShowSample();
}

void TYCGarageColorPicker::Leaf(int step) {
  // Adding paletteSize keeps a step back from going below zero: from 0 a step of -1 gives 4, and
  // from 4 a step of 1 gives 0.
  i = (i + step + paletteSize) % paletteSize;
  // The list may be shorter than the palette, and the index would then lie past its end.
  if (i >= std::ssize(colors)) return ComplainOnce("it needs five colours");
  ShowSample();
  if (!carColor) return;
  carColor->color = colors[static_cast<size_t>(i)];
  carColor->UpdateColor();
}

void TYCGarageColorPicker::ShowSample() {
  if (sample && i < std::ssize(colors)) sample->color = colors[static_cast<size_t>(i)];
}

// One that was sent away from here by the bell makes room for the next one.
bool TYCGarageColorPicker::TakeCar(TYCGarageCarTire& car) {
  constexpr float reach = 2;
  auto color = car.GetComponent<TYCGarageCarColor>();
  // Refuses only while another car is still near: with the picker at x 10, one at 11.5 blocks and
  // one at 13 doesn't. The same car may come again.
  if (carColor && carColor != color && std::abs(carColor->WorldPositionX() - WorldPositionX()) < reach) return false;
  carColor = color;
  return true;
}

void TYCGarageColorPicker::LetCarGo(TYCGarageCarTire& car) {
  // A car that leaves late must not clear the one that has taken its place.
  if (carColor == car.GetComponent<TYCGarageCarColor>()) carColor = nullptr;
}

}
