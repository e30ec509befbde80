/*
 * ChangeScene() swaps a dark and a yellow set by moving one far away and the other to the local
 * origin. The flag changes at once, and timed calls do the rest behind a cover. A load or
 * ShowAtOnce() places the sets without that wait. The other two classes flash a picture's colour
 * at a tap, and empty the hands of a character that a socket receives.
 */
#include "locations/cinema/stage_sets.h"

#include "core/listen_once.h"
#include "core/optional_parts.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/characters/character_controller.h"
#include "save/sharing.h"

namespace Tillory::Custom::Cinema {

// ---- TYCCinemaChangeScene

void TYCCinemaChangeScene::OnStarted() {
  secondStart = true;
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCCinemaChangeScene::HandleAfterLoad);
  HandleAfterLoad();
}

void TYCCinemaChangeScene::OnDestroyed() {
  // The event belongs to the shared instance, which can outlive this object, so it must not keep
  // the handler.
  TYSharing::Instance().onAfterLoad.Remove(*this, &TYCCinemaChangeScene::HandleAfterLoad);
}

void TYCCinemaChangeScene::HandleAfterLoad() {
  canChange = true;
  SetCover(false);
  Place(yellowRoomActive);
  OnSceneChanged();
}

void TYCCinemaChangeScene::ChangeScene() {
  constexpr float swapSeconds = 1.5f, soundSeconds = 1.7f, coverSeconds = 2.7f, restSeconds = 3;
  for (auto& bubbles : {bubble1, bubble2}) {
    auto effect = bubbles ? bubbles->ParticleSystem() : nullptr;
    if (!effect) continue;
    effect->Pause();
    effect->Clear();
  }
  // A pull during the rest gets this far: it has cleared the bubbles, but changes nothing else.
  if (!std::exchange(canChange, false)) return;
  SetCover(true);
  Core::PlaySound(leverSound);
  PlaySound();
  yellowRoomActive = !yellowRoomActive;
  OnSceneChanged();
  // The swap is due after 1.5 seconds, under the cover that stays until 2.7. The lever works again
  // at 3, when the other calls of this change are over.
  CallLater(yellowRoomActive ? "yellowEnable" : "darkEnable", swapSeconds);
  CallLater("PlaySound", soundSeconds);
  CallLater("DisableClickableFixer", coverSeconds);
  CallLater("enableLever", restSeconds);
}

void TYCCinemaChangeScene::ShowAtOnce(bool yellow) {
  // A swap that is still booked would otherwise move the sets again after this.
  CancelCalls();
  canChange = true;
  SetCover(false);
  yellowRoomActive = yellow;
  Place(yellow);
}

void TYCCinemaChangeScene::Place(bool yellow) {
  constexpr Vector3 onStage, farAway{1600, 1600, 0};
  auto put = [](const RSceneObject& part, const Vector3& place) {
    if (part.IsAssigned()) part.Target()->transform.SetLocalPosition(place);
  };
  put(darkStatic, yellow ? farAway : onStage);
  put(darkDynamic, yellow ? farAway : onStage);
  put(yellowStatic, yellow ? onStage : farAway);
  put(yellowDynamic, yellow ? onStage : farAway);
}

// The member hides the free function of the same name, hence the Core:: here and in ChangeScene().
void TYCCinemaChangeScene::PlaySound() { Core::PlaySound(sceneChangeSound, {.is3D = true, .target = transform}); }

void TYCCinemaChangeScene::SetCover(bool isOn) { ShowThing(clickableFixer, isOn); }

// ---- TYCCinemaButtonPressed

void TYCCinemaButtonPressed::OnPointerDown(Sender, Vector2) {
  constexpr float flashSeconds = 0.1f;
  Show(custom);
  CallLater("OriginalColor", flashSeconds);
}

void TYCCinemaButtonPressed::Show(const Color& color) {
  if (auto picture = GetComponent<SpriteRenderer>()) picture->color = color;
}

// ---- TYCCinemaStandingArea

void TYCCinemaStandingArea::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (Needs(socket, "a socket")) socket->OnReceivedObject.Add(*this, &TYCCinemaStandingArea::Socket_OnReceivedObject);
}

void TYCCinemaStandingArea::Socket_OnReceivedObject(TYSocket& socket, TYDraggableObject& draggable) {
  auto magician = draggable.GetComponent<Extensions::TYECharacterController>();
  if (!magician || !socket.IsPlayingSoundThisReceive()) return;  // who stood there before a restart keeps all
  for (auto& hand : magician->socketData.Hands()) hand->DiscardAll();
}

}
