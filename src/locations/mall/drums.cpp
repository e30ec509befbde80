/*
 * Seats a character at a drum kit and keeps the show going while they stay. The seat's events set
 * and clear the drummer; on arrival the hands are emptied and closed, the sticks are placed by
 * them, and sound and particles start. Before a save the hands are opened, and afterwards
 * GiveSticks closes them again.
 */
#include "locations/mall/drums.h"

#include "core/listen_once.h"
#include "core/optional_parts.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "save/sharing.h"

namespace Tillory::Custom {

void TYCMallDrums::OnStarted() {
  for (Transform* part : transform.Children()) {  // not the drummer's, who is further below
    if (auto maker = part->GetComponent<Extensions::TYEInstantiateParticleSystem>(); maker && !ps)
      ps = maker->ParticleSystem();
  }
  SetDrums(false);  // the seat tells again who sits there
  auto seat = socket.GetTarget<TYSocket>();
  if (!Needs(seat, "socket")) return;
  seat->OnReceivedObject.Add(*this, &TYCMallDrums::Socket_OnReceivedObject);
  seat->OnRemovedObject.Add(*this, &TYCMallDrums::SocketTarget_OnRemovedObject);
  TYSharing::Instance().onAfterSave.Add(*this, &TYCMallDrums::GiveSticks);
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCMallDrums::GiveSticks);
}

void TYCMallDrums::Socket_OnReceivedObject(Sender, TYDraggableObject& toy) {
  auto person = toy.GetComponent<Extensions::TYECharacterController>();
  if (!person) return;
  drummer = person;
  // GiveSticks does nothing while the character is in the menu, so it is tried again when they
  // become visible.
  ListenOnce(drummer->OnBecameVisible, *this, &TYCMallDrums::GiveSticks);
  GiveSticks();
  SetDrums(true);
}

void TYCMallDrums::SocketTarget_OnRemovedObject(Sender, TYDraggableObject& toy) {
  // Anything else that leaves the seat must not end the playing.
  if (!drummer || &drummer->object != &toy.object) return;
  drummer->OnBecameVisible.Remove(*this, &TYCMallDrums::GiveSticks);
  // Needs the drummer, so it comes before the reference is cleared.
  FreeHands();
  drummer = nullptr;
  SetDrums(false);
}

void TYCMallDrums::GiveSticks() {
  // The hands that were freed for a save must stay open until it is done.
  if (!drummer || drummer->IsInMenu() || TYSharing::Instance().BeforeSave()) return;
  auto &left = drummer->socketData.leftHand, &right = drummer->socketData.rightHand;
  // With a right offset of (0.2, 0.1, 0) the left stick gets (-0.2, 0.1, 0).
  Vector3 leftStickPosition{-rightStickPosition.x, rightStickPosition.y, rightStickPosition.z};
  if (left && leftStick) leftStick->SetPosition(left->WorldPosition3() + leftStickPosition);
  if (right && rightStick) rightStick->SetPosition(right->WorldPosition3() + rightStickPosition);
  SetCharacterSockets(false);
}

void TYCMallDrums::SetCharacterSockets(bool value) {
  if (!drummer) return;
  auto& slots = drummer->socketData;
  std::vector<Ref<TYSocket>> busy{slots.leftHand, slots.rightHand, slots.accesory};
  std::erase(busy, nullptr);
  if (!value) {
    for (auto& slot : busy) slot->DiscardAll();  // first, since what leaves one of them may open the others
  }
  for (auto& slot : busy) slot->SetColliders(value);
}

void TYCMallDrums::SetDrums(bool value) {
  for (auto& stick : {leftStick, rightStick}) {
    if (stick) stick->object.SetActive(value);
  }
  if (soundManager && value) soundManager->Play(0);
  if (soundManager && !value) soundManager->Stop(0);
  PlayOrStop(ps, value);
}

}
