#include "locations/garage/battery.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "locations/garage/car.h"
#include "locations/garage/service.h"

namespace Tillory::Custom {

// The red clip is the one that has something on its jaw.
static bool IsRed(const TYDraggableObject& clip) {
  const Transform& at = clip.transform;
  return at.ChildCount() > 0 && at.Child(0).ChildCount() > 1 && at.Child(0).Child(1).ChildCount() > 0;
}

// Also after a restart in the middle of it, which begins it anew.
void TYCGarageChargerRed::OnReceivedObject(TYSocket& socket, TYDraggableObject& clip) {
  if (!IsRed(clip)) return socket.DiscardAll();
  if (!blackSocket->FirstToy() || charged->charged || charging.IsRunning()) return;
  for (auto& mark : {sprite1, sprite2}) {
    if (mark) mark->sprite = nullptr;
  }
  charging = StartRoutine(Activate());
}

Routine TYCGarageChargerRed::Activate() {
  SoundCtrl.KeepPlaying();
  if (ps) ps->Play();
  co_await Seconds(5);
  charged->charged = true;
  car->RepairBatery();
  End();
}

void TYCGarageChargerRed::End() {
  SoundCtrl.Stop();
  if (ps) ps->Stop();
}

}
