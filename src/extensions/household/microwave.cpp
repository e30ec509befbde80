/*
 * Fills in the steps of a DoorMachine for cooking. The door's frames say whether it is open and
 * report the end of their animation to End; the button leads through CanBegin to Begin; Work waits
 * for cookTime, and Finish sounds, cooks the first toy on the shelf if it is food, and calls
 * Ready.
 */
#include "extensions/household/microwave.h"

#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/food/food_item.h"

namespace Tillory::Extensions {

void Microwave::OnStarted() {
  // IsOpen and Finish use Frames and Shelf without asking, so both must be there before anything
  // is connected.
  if (!Needs(Shelf(), "a socket beside socketCollider") || !Needs(Frames(), "doorClickable")) return;
  Frames()->onEndAnimReached.Add(*this, &Microwave::End);
  onOffButton->OnPointerDown.Add(*this, &Microwave::ClickedButton);
  DoorMachine::OnStarted();
}

Ref<TYSocket> Microwave::Shelf() const { return socketCollider->GetComponent<TYSocket>(); }

Ref<SceneObject> Microwave::Door() const {
  auto door = doorClickable.Target();
  return door ? Ref(door->object) : nullptr;
}

Ref<TYEClickObjectAnimation> Microwave::Frames() const {
  return Door() ? Door()->GetComponent<TYEClickObjectAnimation>() : nullptr;
}

bool Microwave::IsOpen() const { return Frames()->IsOpen(); }

void Microwave::ClickedButton() {
  if (CanBegin()) Begin();
}

void Microwave::Show(int step) {
  if (auto light = onLight.Target()) light->SetActive(step != idle);
  PlayOrRewind(workingAnim.GetTarget<TYEObjectAnimation>(), step != idle);
}

Routine Microwave::Work() { co_await Seconds(cookTime); }

void Microwave::Finish() {
  finishSoundAC.KeepPlaying();
  auto item = Shelf()->FirstToy();
  // Ready follows even when the shelf is empty or holds something that isn't food.
  if (auto food = item ? item->GetComponent<TYEFoodItem>() : nullptr) food->CookFood(false);
  Ready();
}

}
