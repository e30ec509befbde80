/*
 * Moves a cupboard bed between its two positions. A tap is refused while somebody lies in the open
 * bed or its frames still play; otherwise it switches the touch box off and starts DoJob, which
 * plays the pictures in order and ends in Stand. Stand places the sockets, fits the touch box and
 * switches it on again, so no second tap gets in between.
 */
#include "locations/bakery/foldable_bed.h"

#include "core/optional_parts.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Bakery {

Ref<Extensions::TYEClickObjectAnimation> TYCBakeryFoldableBedWithCabinet::FramesOf(const RSceneObject& part) {
  return part.found ? part.found->GetComponent<Extensions::TYEClickObjectAnimation>() : nullptr;
}

void TYCBakeryFoldableBedWithCabinet::OnStarted() {
  if (!Needs(Fill(ownBoxcol), "a box") || !Needs(NumOfChilds() >= 2, "two boxes")) return;
  if (auto bed = FramesOf(cabinetBgWithBed)) {
    bed->onStartAnimReached.Add(*this, &TYCBakeryFoldableBedWithCabinet::BedAnimation_onStartAnimReached);
    isOpen = bed->IsOpen();  // it may have been saved as it folded
    ShowDoors(!isOpen);
  }
  Stand(isOpen);
}

void TYCBakeryFoldableBedWithCabinet::OnPointerDown(Sender, Vector2) {
  // Asked again here, because a failed check in OnStarted leaves this able to be tapped, and Stand
  // needs the box and both children.
  if (!ownBoxcol || NumOfChilds() < 2) return;
  if (isOpen && bedSocket->Count() > 0) return;  // also who is parked
  if (auto bed = FramesOf(cabinetBgWithBed); bed && bed->isPlaying) return;
  SwitchOff(*ownBoxcol);
  StartRoutine(DoJob());
}

Routine TYCBakeryFoldableBedWithCabinet::DoJob() {
  auto bed = FramesOf(cabinetBgWithBed);
  if (isOpen) {
    bedSocket->SetActive(false);
    if (bed) {
      bed->PlayAnimation();
      co_await Seconds(0.2f);
      ShowDoors(true);
    }
  } else {
    ShutDoors();
    co_await Seconds(0.2f);
    if (bed) {
      bed->PlayAnimation();
      co_await Seconds(0.1f);
      ShowDoors(false);
    }
  }
  Stand(!isOpen);
  isOpen = !isOpen;
}

// Skips a door that is shut already, so that only open ones are played backwards.
void TYCBakeryFoldableBedWithCabinet::ShutDoors() {
  for (auto* door : {&cabinetLeft, &cabinetRight}) {
    auto frames = FramesOf(*door);
    if (!frames || !frames->IsOpen()) continue;
    frames->inverse = true;  // also when it is just opening
    frames->PlayAnimation();
  }
}

void TYCBakeryFoldableBedWithCabinet::ShowDoors(bool areThere) {
  for (auto* door : {&cabinetLeft, &cabinetRight}) {
    ShowThing(door->found, areThere);
  }
}

// Goes by its argument, as DoJob calls it before isOpen changes. The board sockets keep only their
// x: y becomes 100 or 0 and z becomes 0, whatever they had before.
void TYCBakeryFoldableBedWithCabinet::Stand(bool asBed) {
  constexpr float outOfReach = 100;
  for (auto& board : cabinetSockets) {
    if (board) board->SetLocalPosition({board->LocalPosition().x, asBed ? outOfReach : 0, 0});
  }
  bedSocket->SetActive(asBed);
  if (auto shape = transform.Child(asBed ? 0 : 1).GetComponent<BoxCollider>(); Needs(shape, "the box of a child")) {
    ownBoxcol->SetSize(shape->Size());
    ownBoxcol->SetOffset(shape->Offset());
  }
  SwitchOn(*ownBoxcol);
}

}
