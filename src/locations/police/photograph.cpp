/*
 * Takes a mugshot of whoever is put on the stool. The receipt locks the sitter and asks the
 * spawner for a sheet; the spawner's event then puts the picture on that sheet and starts its
 * slide. A timed call frees the sitter when the slide is due to end.
 */
#include "locations/police/photograph.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom::Police {

void TYCPolicePhotograph::OnStarted() {
  socket->OnReceivedObject.Add(*this, &TYCPolicePhotograph::Socket_OnReceivedObject);
  spawner->OnDraggableSpawned.Add(*this, &TYCPolicePhotograph::Spawner_OnDraggableSpawned);
}

void TYCPolicePhotograph::Socket_OnReceivedObject(Sender, TYDraggableObject& sitter) {
  if (onCd || !socket->IsPlayingSoundThisReceive()) return;  // who sat there at the start has a mugshot
  // With a longer delay or slide than the 2 seconds of pause, the previous sitter may still be
  // locked.
  LetSitterGo();
  if (sitter.Fill(character)) {
    SetWithinReach(character->object, false);
    if (Needs(cameraPic.Target(), "cameraPic")) {
      Transform& frame = cameraPic.Target()->transform;
      // The camera sits 0.111 lower for a child.
      bool isChild = character->bodyType == CharacterBodyType::Child;
      frame.SetLocalPosition({frame.LocalPosition().x, isChild ? -0.941f : -0.83f, -1.66f});
    }
  }
  onCd = true;
  CallLater("PutOnCd", 2);
  GenerateNewItem();
}

void TYCPolicePhotograph::GenerateNewItem() {
  // Without a sheet there is no flash, and the sitter is free at once.
  if (!spawner->GenerateNewItem()) return LetSitterGo();
  CallLater("LetSitterGo", photoDelay + duration);
  if (!ps || !ps->ParticleSystem()) return;
  ps->Play();
  PlaySound(sound);
}

void TYCPolicePhotograph::Spawner_OnDraggableSpawned(Sender, TYDraggableObject& sheet) {
  sheet.SetSortingOrder(++counter);
  // Orders run from 1 to 100 and then begin at 1 again.
  counter %= 100;
  Capture(sheet, 1);
  StartRoutine(inProgressPhoto.SlideOut(sheet, {.goal = moveTo, .delay = photoDelay, .seconds = duration}));
}

void TYCPolicePhotograph::LetSitterGo() {
  // A call left over from an earlier sitter would free the next one too soon.
  CancelCalls("LetSitterGo");
  if (character) SetWithinReach(character->object, true);
  character = nullptr;
}

void TYCPolicePhotograph::Capture(Ref<TYDraggableObject> draggable, float quality) {
  constexpr int side = 126;
  constexpr float shownSize = 0.35f;
  auto sprites = draggable ? draggable->Sprites() : nullptr;
  auto picture = sprites ? sprites->MainSprite() : nullptr;
  if (!picture || !picture->sprite) return;
  draggable->SetActive(false);  // it isn't in its own picture
  // If no photo comes back, the sheet keeps its blank sprite but is still scaled and shown.
  if (auto photo = Capture(side, side, quality)) picture->sprite = photo;
  picture->transform.SetLocalScale({shownSize, shownSize, 0});
  draggable->SetActive(true);
}

}
