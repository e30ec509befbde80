/*
 * Slides a banner in and out by its anchored position, and keeps the holder of outside notices
 * through scene changes.
 */
#include "services/notification.h"

#include "engine/content/scenes.h"

namespace Tillory {

void NotificationPopup::Show() {
  isVisible = true;
  StartRoutine(MoveTo({0, -5}));
}

void NotificationPopup::Hide() {
  isVisible = false;
  StartRoutine(MoveTo({0, 100}));
}

// It jumps the first half of its way.
Routine NotificationPopup::MoveTo(Vector2 position) {
  Vector2 start = Rectangle().AnchoredPosition();
  for (double end = Clock::Now() + 0.5; Clock::Now() < end;) {
    Rectangle().SetAnchoredPosition(Lerp(start, position, 1 - static_cast<float>(end - Clock::Now())));
    co_await NextFrame();
  }
  // The loop may end short of the target, so the exact place is set here.
  Rectangle().SetAnchoredPosition(position);
}

void Notification::OnCreated() {
  instance = *this;
  Scenes::Keep(object);
}

}
