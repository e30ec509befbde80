/*
 * Turns an aerial about its foot after the dragging finger, and lets the television's buzz grow
 * with the lean.
 */
#include "locations/grandparents/aerials.h"

#include "locations/grandparents/television.h"

namespace Tillory::Custom::Grandparents {

float LeanTowards(Transform& aerial, Vector2 finger, float least, float most, float multiplier) {
  Vector2 foot = aerial.Position(), way = finger - foot;
  // Measured from straight up, with the sign turned so that left is positive: a finger 1 left and
  // 1 up gives 45 degrees, which a most of 30 cuts to 30.
  float angle = Clamp(-std::atan2(way.x, way.y) * radiansToDegrees * multiplier, least, most);
  aerial.SetLocalEulerAngles({0, 0, angle});
  return angle;
}

void TYCGrandparentsAntena::OnPointerDrag(Sender, Vector2 position) {
  float angle = LeanTowards(*rotateThis, position, minimumAngle, maximumAngle);
  if (!tvChannel->isSearching) buzz->SetStrength(tvChannel->hasBeenClicked ? std::abs(angle) / maximumAngle : 0);
}

void TYCGrandparentsCassetteAntena::OnPointerDrag(Sender, Vector2 position) {
  LeanTowards(*rotateThis, position, minimumAngle, maximumAngle, multiplier);
}

}
