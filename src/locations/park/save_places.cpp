/*
 * Moves things to where a save or load expects them, and back to where the game has them
 * afterwards. SavedElsewhere listens to four sharing events, which call the subclass's two placing
 * methods in pairs: the save place before a save or load, the game place after it. The character
 * resetter uses the same pairs to pass riders between two sockets, and the last two classes swap a
 * single value around a save. What the game had must be read before it is overwritten.
 */
#include "locations/park/save_places.h"

#include "core/listen_once.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"
#include "save/sharing.h"

namespace Tillory::Custom {

// ---- What is moved

// A load replaces only what it finds in the room.
void SavedElsewhere::MoveForSaves() {
  auto& sharing = TYSharing::Instance();
  ListenOnce(sharing.onBeforeSave, *this, &SavedElsewhere::PutIntoSavePlace);
  ListenOnce(sharing.onSaved, *this, &SavedElsewhere::PutIntoGamePlace);
  ListenOnce(sharing.onBeforeLoad, *this, &SavedElsewhere::PutIntoSavePlace);
  ListenOnce(sharing.onAfterLoad, *this, &SavedElsewhere::PutIntoGamePlace);
  PutIntoGamePlace();
}

// Without setPosition only the parent changes. With it the pose counts from the new parent, and
// the direct children are turned back too, though they keep their positions.
void TYCFrosk1StaticSavePlace::Place(const RComponent& parent, bool setPosition, const Vector3& position) {
  Ref<Transform> moved = target.GetTarget<Transform>();
  if (!moved) moved = transform;
  moved->SetParent(parent.GetTarget<Transform>());
  if (!setPosition) return;
  moved->SetLocalPosition(position);
  moved->SetLocalRotation({});
  moved->SetLocalScale({1, 1, 1});
  for (Transform* child : moved->Children()) child->SetLocalRotation({});
}

void TYCFrosk1StaticSocket::OnStarted() {
  if (!inGameParent.IsAssigned() || !onSaveParent.IsAssigned()) return;
  // Read before MoveForSaves, which changes the parent at once. The pose is local, so it fits
  // onSaveParent only if the socket starts below that one.
  saved = CurrentPose();
  MoveForSaves();
}

void TYCFrosk1StaticSocket::PutIntoSavePlace() {
  if (!onSaveParent.IsAssigned()) return;
  riding = CurrentPose();
  Put(onSaveParent, saved);
}

void TYCFrosk1StaticSocket::PutIntoGamePlace() {
  if (!inGameParent.IsAssigned()) return;
  // At the start there is no riding pose yet, so only the parent changes. Later the pose is taken
  // out as it is used, and serves one return only.
  if (riding) return Put(inGameParent, *std::exchange(riding, {}));
  transform.SetParent(inGameParent.Target()->transform);
}

void TYCFrosk1StaticSocket::Put(const Ref<SceneObject>& parent, const Pose& pose) {
  transform.SetParent(parent->transform);
  transform.SetLocalPosition(pose.position);
  transform.SetLocalRotation(pose.rotation);
}

// ---- Who sits in a seat that isn't saved

Routine TYCFrosk1SocketCharacterResetter::OnStarted() {
  socket = GetComponent<TYSocket>();
  if (!Needs(socket, "a socket beside it")) co_return;
  while (!saveTarget.IsAssigned()) co_await NextFrame();
  auto& sharing = TYSharing::Instance();
  ListenOnce(sharing.onBeforeSave, *this, &TYCFrosk1SocketCharacterResetter::PutAway);
  ListenOnce(sharing.onSaved, *this, &TYCFrosk1SocketCharacterResetter::MoveCharacters);
  ListenOnce(sharing.onBeforeLoad, *this, &TYCFrosk1SocketCharacterResetter::PutAway);
  ListenOnce(sharing.onAfterLoad, *this, &TYCFrosk1SocketCharacterResetter::MoveCharacters);
  // A target without a socket gives no seat: nobody is noted then, and MoveAll moves nobody.
  if (auto seat = Seat()) seat->OnReceivedObject.Add(*this, &TYCFrosk1SocketCharacterResetter::NoteRider);
  co_await EndOfStart();
  // Those who already sit in this socket now go to the seat, as they do after a load.
  MoveCharacters();
}

Ref<TYSocket> TYCFrosk1SocketCharacterResetter::Seat() const {
  return saveTarget.IsAssigned() ? saveTarget.Target()->GetComponent<TYSocket>() : nullptr;
}

void TYCFrosk1SocketCharacterResetter::NoteRider(TYSocket&, TYDraggableObject& rider) {
  chr = rider.GetComponent<TYECharacterController>();
}

void TYCFrosk1SocketCharacterResetter::MoveAll(const Ref<TYSocket>& from, const Ref<TYSocket>& to) {
  if (!from || !to) return;
  for (auto& rider : from->Toys()) {
    from->Remove(rider);
    to->Receive(rider, {.playSound = false, .disableAnimation = true});
  }
}

// ---- Small things

void TYCFrosk1SetActiveAfterLoad::OnStarted() {
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCFrosk1SetActiveAfterLoad::OnAfterLoad);
  ListenOnce(TYSharing::Instance().onSaved, *this, &TYCFrosk1SetActiveAfterLoad::HandleSaved);
}

// With value true and the object off, the save has it on, and HandleSaved switches it off again.
void TYCFrosk1SetActiveAfterLoad::OnBeforeSave() {
  wasActive = Active();
  SetActive(value);
}

void TYCFrosk1ResetTransform::OnStarted() {
  rotation = transform.LocalEulerAngles();
  ListenOnce(TYSharing::Instance().onSaved, *this, &TYCFrosk1ResetTransform::HandleSaved);
}

// With a start rotation of 0 and a sway of 12 degrees, the save has 0 and HandleSaved brings back
// the 12.
void TYCFrosk1ResetTransform::OnBeforeSave() {
  swaying = transform.LocalEulerAngles();
  transform.SetLocalEulerAngles(rotation);
}

void TYCFrosk1ResetTransform::HandleSaved() { transform.SetLocalEulerAngles(swaying); }

}
