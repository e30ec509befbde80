#include "tests/props/machine_props.h"

#include "core/touch/clickable.h"

namespace Tillory::Test {

void DeskDrawer::OnStarted() {
  GetComponent<TYClickableObject>()->OnPointerDown.Add(*this, &DeskDrawer::Tap);
  box.AddShut(transform.Child(0).object, {0, -1});
  box.AddContents(transform.Child(0).object);
  box.Stand(isOpen);
}

void DeskDrawer::Tap() {
  if (!box.AreSliding()) box.Slide(isOpen = !isOpen, {.speed = 1, .easetype = Ease::linear});
}

}
