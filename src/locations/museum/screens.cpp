/*
 * Steps through pictures by presses: the background goes round its children, and the monitor goes
 * through its sprites and then off.
 */
#include "locations/museum/screens.h"

namespace Tillory::Custom {

void TYCMuseumChangeSpaceBackground::OnPointerDown(Sender, Vector2) {
  int count = NumOfChilds();
  if (!Needs(count > 0, "its pictures")) return;
  transform.Child(curr % count).object.SetActive(false);
  curr = (curr + 1) % count;
  transform.Child(curr).object.SetActive(true);
}

void TYCMuseumMonitor::OnPointerDown(Sender, Vector2) {
  PlaySound(clickSound, {.is3D = true, .target = transform});
  // At 0 the monitor is off and one press is enough. Later, with clickTimes at 3, two presses end
  // here and the third moves on.
  if (startIndex > 0 && ++numberClicked < clickTimes) return;
  numberClicked = 0;
  bool isOver = startIndex >= static_cast<int>(monitorStates.size());
  monitor->SetEnabled(!isOver);
  if (!isOver) monitor->sprite = monitorStates[startIndex];
  startIndex = isOver ? 0 : startIndex + 1;
}

}
