#include "locations/hospital/body_slots.h"

#include <cmath>

#include "core/listen_once.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"
#include "save/sharing.h"

namespace Tillory::Custom {

using Extensions::TYECharacterController;

void TYCHideSocket::OnStarted() { TYSharing::Instance().onSaved.Add(*this, &TYCHideSocket::HideAgain); }

Ref<TYECharacterController> TYCHideSocket::Patient() {
  auto toy = Socket() ? Socket()->FirstChild() : nullptr;
  return toy ? toy->GetComponent<TYECharacterController>() : nullptr;
}

// They lie already: what falls off as somebody falls asleep has fallen.
void TYCHideSocket::OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  auto person = toy.GetComponent<TYECharacterController>();
  if (!person) return;
  ListenOnce(person->OnBecameVisible, *this, &TYCHideSocket::HideAgain);
  ListenOnce(person->OnBecameInvisible, *this, &TYCHideSocket::HideAgain);
  for (auto& slot : SlotsOf(*person)) ListenOnce(slot->OnReceivedObject, *this, &TYCHideSocket::HideAgain);
  HideAgain();
}

void TYCHideSocket::OnRemovedObject(TYSocket&, TYDraggableObject& toy) {
  auto person = toy.GetComponent<TYECharacterController>();
  if (!person) return;
  person->OnBecameVisible.Remove(*this, &TYCHideSocket::HideAgain);
  person->OnBecameInvisible.Remove(*this, &TYCHideSocket::HideAgain);
  for (auto& slot : SlotsOf(*person)) slot->OnReceivedObject.Remove(*this, &TYCHideSocket::HideAgain);
  SetVisible(false, person);
}

void TYCHideSocket::HideAgain() {
  auto patient = Patient();
  if (patient && !TYSharing::Instance().IsSaving()) SetVisible(!patient->IsInMenu(), patient);
}

// Up to where no camera looks. A sleeper's head lies on its side, and may be upright again when the thing comes back:
// so it goes along one of the slot's axes, and its place there is what the whole steps leave.
void TYCHideSocket::SetVisible(bool hide, Ref<TYECharacterController> cc) {
  constexpr float away = 100;
  if (!cc) cc = Patient();
  if (!cc) return;
  for (auto& slot : SlotsOf(*cc)) {
    auto worn = slot->FirstChild();
    if (!worn) continue;
    Vector2 place = worn->LocalPosition();
    place = {std::remainder(place.x, away), std::remainder(place.y, away)};
    const Vector2 up = slot->WorldToLocal(slot->WorldPosition() + Vector2{0, 1});
    const bool liesOnItsSide = std::abs(up.x) > std::abs(up.y);
    if (hide) (liesOnItsSide ? place.x : place.y) += std::copysign(away, liesOnItsSide ? up.x : up.y);
    if (Distance(place, worn->LocalPosition()) > 1) worn->SetLocalPosition(place);
  }
}

}
