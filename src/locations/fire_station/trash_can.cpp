/*
 * Turns a lid between two angles for LidBin, and ignores presses for as long as a turn takes.
 */
#include "locations/fire_station/trash_can.h"

#include "core/motions.h"

namespace Tillory::Custom {

static constexpr float openAngle = 11, shutAngle = -40, lidSeconds = 0.5f;

// Its angle says how it is. One that was saved on the way has arrived.
void TYCFireStationTrashCan::OnStarted() {
  // Brings the angle between -180 and 180: a shut lid that reads 320 becomes -40. Unchanged, 320
  // would be nearer to openAngle.
  float angle = std::remainder(canTop->LocalEulerAngles().z, 360.f);
  isOpen = std::abs(angle - openAngle) < std::abs(angle - shutAngle);
  canTop->SetLocalAngle(isOpen ? openAngle : shutAngle);
  LidBin::OnStarted();
}

void TYCFireStationTrashCan::OnPointerDown(Sender sender, Vector2 position) {
  if (block.IsOn()) return;
  block.For(lidSeconds);
  LidBin::OnPointerDown(sender, position);
}

void TYCFireStationTrashCan::MoveLid(bool opens) {
  isOpen = opens;
  StartRoutine(TurnTo(canTop, opens ? openAngle : shutAngle, lidSeconds, Ease::easeOutQuad));
}

}
