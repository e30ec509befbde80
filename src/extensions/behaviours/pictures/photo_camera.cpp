/*
 * Takes a picture when the camera comes over a character's head socket: the spawner makes the
 * picture, TakePicture photographs the face into it, and toggleItem lets it hang or fall. Letting
 * go of the camera drops what still hangs below picturesPool. A second way draws from _pics
 * instead, where _generated keeps the indices that are out and _counter their number.
 */
#include "extensions/behaviours/pictures/photo_camera.h"

#include "core/motions.h"
#include "core/pick.h"
#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/pictures/photo.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

// Without the size and the slant that the camera has in the hand.
static void LetPhotoFall(TYDraggableObject& picture) {
  // Leaves the parent first, so that the scale and rotation set next are no longer combined with
  // the camera's.
  picture.transform.SetParent(nullptr);
  picture.SetScale({1, 1});
  picture.SetWorldRotation(0);
  picture.BeginDrop();
}

void TYEPhotoCamera::OnStarted() {
  TYEOnOverHeadFlippingObjects::OnStarted();
  spawner = GetComponentBelow<TYClickSpawner>(true);
  if (Needs(spawner, "a spawner")) spawner->OnDraggableSpawned.Add(*this, &TYEPhotoCamera::Spawner_OnDraggableSpawned);
}

void TYEPhotoCamera::OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) {
  if (!socket.HasTag(headSocket.socketTag) || !socket.GetComponentAbove<TYECharacterController>()) return;
  TYEOnOverHeadFlippingObjects::OnOverSocketHold(sender, socket);
  if (spawner && spawner->GenerateNewItem()) TakePicture(socket);
}

void TYEPhotoCamera::TakePicture(TYSocket& face) {
  auto photographer = spawner->GetComponent<Custom::TYCMallPhoto>();
  auto lens = photographer && photographer->rCamera.IsAssigned() ? photographer->rCamera.Target() : nullptr;
  if (!lens) return;
  // Only x and y follow the face: with the face at (3, 2) and the lens at a z of -10 it goes to
  // (3, 2, -10).
  lens->transform.SetPosition({face.WorldPosition(), lens->transform.Position().z});
  auto own = Draggable()->Sprites();
  if (own) own->SetActive(false);  // it is held right before that face
  photographer->Capture(spawner->SpawnedDraggable(), 2);
  if (own) own->SetActive(true);
}

// Any socket of a character will do here, whatever its tag; pictures are taken on entering only.
void TYEPhotoCamera::OnOverSocketHold(TYDraggableObject& sender, TYSocket& socket) {
  if (socket.GetComponentAbove<TYECharacterController>())
    TYEOnOverHeadFlippingObjects::OnOverSocketHold(sender, socket);
}

void TYEPhotoCamera::OnPointerUp(Sender sender, Vector2 position) {
  TYEOnOverHeadFlippingObjects::OnPointerUp(sender, position);
  DropPictures();
}

void TYEPhotoCamera::Spawner_OnDraggableSpawned(Sender, TYDraggableObject& picture) { toggleItem(picture); }

void TYEPhotoCamera::toggleItem(TYDraggableObject& picture) {
  picture.UpdateSorting(minimumLayerOrder + _counter, SpriteLayer::S_DRAGGABLE);
  if (!photosStickToCamera) return LetPhotoFall(picture);
  picture.Physics()->SetKinematic(true);
  // The slide ends early when the picture is gone or has another parent, so it doesn't pull at one
  // that somebody has taken.
  auto hangs = [place = Ref<Transform>(picture.transform), slot = picture.transform.Parent()] {
    return place && place->Parent() == slot;
  };
  Vector2 out = picture.LocalPosition() + Vector2{0, tweenPicsBy};
  StartRoutine(MoveLocalTo(picture, out, 1, Ease::easeOutExpo).While(hangs));
}

void TYEPhotoCamera::DropPictures() {
  if (!picturesPool) return;
  for (auto& picture : picturesPool->GetComponentsBelow<TYDraggableObject>()) LetPhotoFall(*picture);
}

// ---- Without the spawner

void TYEPhotoCamera::setPics() {
  // Filled only while empty, because _generated refers to pictures by their place in this list.
  if (picturesPool && _pics.empty()) _pics = picturesPool->GetComponentsBelow<TYDraggableObject>(true);
}

void TYEPhotoCamera::generateDraggablePicture() {
  if (!Needs(_pics, "_pics")) return;
  int drawn = generateUniqueRandom();
  if (drawn < 0) return;
  ++_counter;
  // Earlier pictures fall before the new one is shown, so at most the new one is left hanging.
  DropPictures();
  if (auto picture = _pics[drawn]) {
    picture->SetActive(true);
    toggleItem(*picture);
  }
  // With three pictures the third draw brings _counter to 3, so the oldest goes back and two stay
  // out. That leaves one to draw next time.
  if (_counter < std::ssize(_pics)) return;

  int oldest = _generated.front();
  _generated.erase(_generated.begin());
  --_counter;
  auto picture = oldest >= 0 && oldest < std::ssize(_pics) ? _pics[oldest] : nullptr;
  if (!picture) return;
  // The socket has to let go before the picture moves back under the pool.
  if (auto socket = picture->HoldingSocket()) socket->Remove(picture);
  picture->transform.SetParent(&picturesPool->transform);
  picture->SetLocalPosition({});
  picture->SetActive(false);
  picture->Physics()->SetKinematic(true);
}

// The drawn index joins _generated at once: with four pictures and 2 and 0 out, it picks between 1
// and 3.
int TYEPhotoCamera::generateUniqueRandom() {
  std::vector<int> left;
  for (int i = 0; i < std::ssize(_pics); ++i) {
    if (!std::ranges::count(_generated, i)) left.push_back(i);
  }
  if (left.empty()) return -1;
  return _generated.emplace_back(Pick(left));
}

}
