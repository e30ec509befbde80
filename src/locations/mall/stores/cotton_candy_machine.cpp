/*
 * Turns a bare stick into a full cotton candy after a second in the bowl. The bowl's events keep
 * candyStick up to date, and the delayed MakeCottonCandy works on whatever stick is there by then.
 * DoAfterLoad brings collider, lights, lever and floss into line with isOn, both at a switch and a
 * second after a load.
 */
#include "locations/mall/stores/cotton_candy_machine.h"

#include "core/lower_case.h"
#include "core/sockets/hovering.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "locations/mall/stores/machine_parts.h"
#include "save/sharing.h"

namespace Tillory::Custom {

void TYCStoresCottonCandyMachine::OnStarted() {
  if (hoverArea) {
    hoverArea->OnDraggableEnterRegion.Add(*this, &TYCStoresCottonCandyMachine::HandleEntered);
    hoverArea->OnDraggableLeaveRegion.Add(*this, &TYCStoresCottonCandyMachine::HandleLeft);
  }
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCStoresCottonCandyMachine::HandleAfterLoad);
  TapSwitch::OnStarted();
}

void TYCStoresCottonCandyMachine::HandleAfterLoad() { CallLater("DoAfterLoad", 1); }

void TYCStoresCottonCandyMachine::DoAfterLoad() {
  // Here alone isOn holds back the candy: without its collider the bowl notices no new stick, and
  // the handlers don't ask again.
  if (hoverArea) hoverArea->SetCollider(isOn);
  ShowOnOrOff(isOn, indicatorOn, indicatorOff);
  if (auto lever = switcher.Target() ? switcher.Target()->GetComponent<SpriteRenderer>() : nullptr) lever->flipY = isOn;
  if (auto floss = candyAnim.Target()) {
    floss->SetActive(isOn);
    if (auto spin = floss->GetComponent<Extensions::TYEObjectAnimation>()) {
      isOn ? spin->PlayTheAnimation() : spin->StopAnimation();
    }
  }
}

static bool IsCandyStick(const TYDraggableObject& toy) { return HasWord(toy.object.name, "88_food_cotton"); }

void TYCStoresCottonCandyMachine::HandleEntered(Sender, TYDraggableObject& toy, Vector2) {
  if (!IsCandyStick(toy)) return;
  candyStick = toy.GetComponent<Extensions::TYEFoodItem>();
  CallLater("MakeCottonCandy", 1);
}

void TYCStoresCottonCandyMachine::HandleLeft(Sender, TYDraggableObject& toy, Vector2) {
  // A call that is still waiting then finds no stick and does nothing.
  if (IsCandyStick(toy)) candyStick = nullptr;
}

void TYCStoresCottonCandyMachine::MakeCottonCandy() {
  // Only state 0 is a bare stick, so a finished or partly eaten candy isn't filled up again.
  if (!candyStick || candyStick->currentState != 0) return;
  // The last picture is the full one: with four pictures the state becomes 3.
  candyStick->currentState = static_cast<int32_t>(candyStick->foodSprites.size()) - 1;
  candyStick->UpdateSprite();
  auto& stick = *candyStick->Draggable();
  // The colliders are renewed after UpdateSprite, since the picture has just changed.
  stick.Physics()->UpdateDragCollider();
  if (auto pictures = stick.Sprites()) {
    pictures->SetLocalRotation(0);  // its foot is measured as it will stand
    stick.Physics()->UpdateSupportCollider();
    pictures->SetLocalRotation(-90);
  }
  OnCottonCandyMade();
}

}
