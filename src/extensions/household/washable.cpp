#include "extensions/household/washable.h"

#include "extensions/characters/character_controller.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Extensions {

bool TYEPolygon::Contains(const std::vector<Vector2>& polygon, Vector2 point) const {
  point = point - Vector2(transform.Position());
  bool isInside = false;
  for (size_t i = 0, before = polygon.size() - 1; i < polygon.size(); before = i++) {
    Vector2 a = polygon[i], b = polygon[before];
    if ((a.y <= point.y) != (b.y <= point.y) && point.x < (point.y - a.y) * (b.x - a.x) / (b.y - a.y) + a.x)
      isInside = !isInside;
  }
  return isInside;
}

void TYEPolygon::StopWashParticle() {
  if (auto foam = Foam()) foam->object.SetActive(false);
  // No routine: who is switched off meanwhile could never be washed again.
  CancelCalls("ResetWashParticle");
  CallLater("ResetWashParticle", 3.5f);
}

void TYEPolygon::ResetWashParticle() {
  if (auto foam = Foam()) foam->object.SetActive(true);
  isShowParticle = false;
  _cleanTime = cleanTime;
}

bool TYEPolygonBody::IsInArea(Vector2 point) const {
  CharState posture = Posture();
  if (posture == CharState::Standing) return Contains(polyDefault, point);
  return posture == CharState::Sitting && Contains(polySitting, point);
}

bool TYEPolygonBody::MoveWashParticle(Vector2 point) {
  auto foam = Foam();
  if (isShowParticle || !foam || !foam->object.IsActiveSelf() || !IsInArea(point)) return false;
  foam->transform.SetPosition({point, 0});
  if (foam->object.IsActive()) foam->Emit(8);
  _cleanTime -= 2 * Clock::FrameSeconds();
  if (_cleanTime <= 0) ShowCleanParticle();
  return true;
}

void TYEPolygonBody::ShowCleanParticle() {
  isShowParticle = true;
  StopWashParticle();
  if (Posture() == CharState::Standing && cleanParticle) cleanParticle->Play();
  if (Posture() == CharState::Sitting && cleanSitParticle) cleanSitParticle->Play();
}

CharState TYEPolygonCharacter::Posture() const {
  auto person = GetComponent<TYECharacterController>();
  return person ? person->charState() : CharState::None;
}

CharState TYEPolygonPet::Posture() const {
  auto pet = GetComponent<TYEPetController>();
  return pet ? pet->charState() : CharState::None;
}

Ref<TYEPolygon> TYEPolygonParent::Poly() {
  if (!_poly) _poly = GetComponentBelow<TYEPolygon>(true);
  return _poly;
}

}
