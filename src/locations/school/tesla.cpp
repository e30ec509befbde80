/*
 * Holding the coil lends each bare head in the room a picture of hair standing on end, and Reset
 * takes them back. Both turn on isOn: the first hold sets it, and letting go, saving or changing
 * rooms clears it, so repeated calls do nothing.
 */
#include "locations/school/tesla.h"

#include "core/rooms/camera_manager.h"
#include "engine/animation/animator.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

void TYCSchoolTesla::OnStarted() {
  Needs(GetComponent<Animator>(), "its animator");
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCSchoolTesla::Reset);
}

void TYCSchoolTesla::OnPointerHold(Sender, Vector2) {
  if (std::exchange(isOn, true)) return;
  _audioController.Play();
  if (auto animator = GetComponent<Animator>()) animator->Play("teslaHighVoltage");
  if (!Needs(roomParent.Target(), "its room")) return;
  auto hair = hairs.begin();
  // A hair is used up only by a head that gets one. Empty entries are skipped, and when the hairs
  // run out the remaining heads stay as they are.
  for (auto& who : roomParent.Target()->GetComponentsBelow<TYECharacterController>()) {
    while (hair != hairs.end() && !*hair) ++hair;
    if (hair == hairs.end()) break;
    bool wearsHat = who->socketData.hat && who->socketData.hat->FirstToy();
    if (!wearsHat && who->visualData.hairRenderer) StandOnEnd(**hair++, *who);
  }
}

// Below the head, which may be a child's or lie on a pillow.
void TYCSchoolTesla::StandOnEnd(SceneObject& hair, const TYECharacterController& who) {
  auto& own = *who.visualData.hairRenderer;
  // Under the same parent, the local place, turn and size of the own hair can be copied unchanged.
  hair.transform.SetParent(own.transform.Parent(), false);
  hair.transform.SetLocalPosition(own.transform.LocalPosition());
  hair.transform.SetLocalRotation(own.transform.LocalRotation());
  hair.transform.SetLocalScale(own.transform.LocalScale());
  if (auto picture = hair.GetComponent<SpriteRenderer>()) picture->color = own.color;
  hair.SetActive(true);
}

void TYCSchoolTesla::Reset() {
  if (!std::exchange(isOn, false)) return;
  _audioController.Stop();
  if (auto animator = GetComponent<Animator>()) animator->Play("Default");
  for (int i = 0; i < std::min(2, NumOfChilds()); ++i) transform.Child(i).object.SetActive(false);
  for (auto& hair : hairs) {
    if (!hair) continue;
    hair->SetActive(false);
    // Brought home from the heads, or they would stay attached to the characters.
    hair->transform.SetParent(hairsParent, false);
  }
}

}
