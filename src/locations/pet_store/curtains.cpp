/*
 * Moves curtains by scaling them sideways from their rails, with the right one mirrored by a
 * negative scale. The controller queues a closing and a delayed opening tween for each curtain,
 * and keeps `areMoving` set until an opening has finished, so that a save in between can put them
 * straight into the open state. The socket class instead watches curtains moved by touch, and
 * switches the place behind them on or off each frame.
 */
#include "locations/pet_store/curtains.h"

#include <array>

#include "core/touch/clickable.h"
#include "engine/time/tween.h"
#include "extensions/pets/pet_controller.h"
#include "extensions/pets/pet_wearable.h"

namespace Tillory::Custom::Petstore {

// ---- Those that move by themselves

static constexpr float openWidth = 0.1f;  // of the left one; the right one is mirrored

static std::array<Ref<Transform>, 2> CurtainsBelow(const RSceneObject& parent) {
  Ref<SceneObject> rail = parent;
  // Either both curtains are returned or neither, so callers may test just one of them.
  if (!rail || rail->transform.ChildCount() < 2) return {};
  return {rail->transform.Child(0), rail->transform.Child(1)};
}

void TYCPetStoreCurtainController::CloseCurtains() {
  if (!Needs(mannequins, "mannequins") || IsPetLikeMannequin()) return;
  auto [left, right] = CurtainsBelow(curtainParentRGO);
  if (!Needs(right, "a pair of curtains")) return;
  for (auto& [curtain, side] : {std::pair{left, 1.f}, {right, -1.f}}) {
    Tween::Stop(curtain->object, {.kind = TweenKind::Scale});
    TweenSettings drawing{.x = side, .time = 0.5f, .easetype = Ease::easeOutSine};
    // A curtain that is shut already needs no closing tween; the delayed opening is queued all the
    // same.
    if (curtain->LocalScale().x != side) Tween::ScaleTo(curtain->object, drawing);
    drawing.x = side * openWidth;
    // The same settings serve again: closing takes 0 to 0.5 seconds, and opening runs from 1 to
    // 1.5, to a width of 0.1 on the left and -0.1 on the right.
    drawing.delay = 1;
    drawing.oncomplete = "HandleOpened";
    drawing.oncompletetarget = object;
    Tween::ScaleTo(curtain->object, drawing);
  }
  areMoving = true;
  PlaySound(curtainSound, {.is3D = true, .target = transform});
}

bool TYCPetStoreCurtainController::IsPetLikeMannequin() const {
  auto pet = GetComponentBelow<Extensions::TYEPetController>();
  Ref<Extensions::TYEPetMannequin> front;
  for (Transform* each : mannequins->Children()) {
    if (each->LocalPosition().y == 0) front = each->GetComponentBelow<Extensions::TYEPetMannequin>();
  }
  return pet && front && pet->bodyType == front->bodyType;
}

// Nobody would open them after a restart.
void TYCPetStoreCurtainController::OnBeforeSave() {
  if (!std::exchange(areMoving, false)) return;
  auto [left, right] = CurtainsBelow(curtainParentRGO);
  for (auto& [curtain, side] : {std::pair{left, 1.f}, {right, -1.f}}) {
    if (!curtain) continue;
    Tween::Stop(curtain->object, {.kind = TweenKind::Scale});
    curtain->SetLocalScale({side * openWidth, 1, 1});
  }
}

// ---- Those that a finger draws

void TYCPetstoreCurtainSocket::OnFrame() {
  constexpr float shut = 0.95f;
  bool areShut = curtainLeft->Scale().x > shut && curtainRight->Scale().x < -shut;
  petSocket->SetActive(!areShut);
}

}
