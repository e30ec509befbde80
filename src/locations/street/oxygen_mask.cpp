/*
 * Moves the mask between its bottle and a sitter's face, and remembers the wearer in lastWearer.
 * Putting it on a face starts the gas sound and CheckRange, which sends it home once it leaves its
 * box; taking it out of a socket ends both and forgets the wearer. Follow ties Park and PutBackOn
 * to the wearer going off and on screen, and the same pair frames a save. The remover hands the
 * mask back when its wearer leaves the chair.
 */
#include "locations/street/oxygen_mask.h"

#include <cmath>

#include "core/pick.h"
#include "core/sockets/socket.h"
#include "core/sound/sound_manager.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/visibility.h"
#include "extensions/characters/character_controller.h"
#include "save/sharing.h"

namespace Tillory::Custom::Street {

using Extensions::TYECharacterController;

// Out of the socket that holds it, and into another one. False when that has no room for it.
static bool HandOver(TYDraggableObject& mask, TYSocket& to, bool silent) {
  if (auto from = mask.HoldingSocket()) from->Remove(mask);
  mask.StopFalling();
  return to.Receive(mask, {.playSound = !silent, .disableAnimation = silent});
}

Routine TYCStreetMask::OnStarted() {
  auto mask = Draggable();
  if (!Needs(mask, "a toy")) co_return;
  mask->socketIgnoreInterogations.Add(*this, &TYCStreetMask::IgnoreSocketInCase);
  TYSharing::Instance().onSaved.Add(*this, &TYCStreetMask::PutBackOn);
  co_await EndOfStart();  // all sit where they sat
  StartRoutine(PutBackOn());
}

bool TYCStreetMask::IgnoreSocketInCase(TYSocket& socket) { return !IsBeside(socket); }

bool TYCStreetMask::IsBeside(const TYBehaviour& other) const {
  constexpr float reach = 1.2f;
  // Just the horizontal distance counts. With the bottle at x = 3, places from 1.8 to 4.2 are
  // beside it, and the extra 0.001 keeps one at the very edge from failing by rounding.
  return std::abs(other.WorldPositionX() - ownerSocket->WorldPositionX()) <= reach + 0.001f;
}

Vector2 TYCStreetMask::IntoReach(Vector2 place) const {
  // Each axis is clamped alone, so minPoints must lie to the left of maxPoints and below it.
  Vector3 least = minPoints->Position(), most = maxPoints->Position();
  return {Clamp(place.x, least.x, most.x), Clamp(place.y, least.y, most.y)};
}

// ---- In the hand

void TYCStreetMask::OnPointerDown(Sender, Vector2) { Follow(nullptr); }
void TYCStreetMask::OnPointerHold(Sender, Vector2) { Draggable()->SetWorldPosition(IntoReach(WorldPosition())); }

void TYCStreetMask::OnPointerUp(Sender, Vector2) {
  if (!Draggable()->HoldingSocket()) HangUp();
}

void TYCStreetMask::HangUp(bool silent) {
  auto mask = Draggable();
  if (mask && mask->HoldingSocket() != ownerSocket) HandOver(*mask, *ownerSocket, silent);
}

// ---- On a face

void TYCStreetMask::OnOverSocketRecieve(TYDraggableObject& mask, TYSocket& socket) {
  if (socket.socketTag.name != "Default\\CharMask") return;
  auto wearer = socket.GetComponentAbove<TYECharacterController>();
  if (!wearer || !wearer->DraggableObject() || !wearer->DraggableObject()->HoldingSocket())
    return socket.Discard(mask);  // only who sits keeps it on
  Follow(wearer);
  ac.Play();
  bool isKid = wearer->bodyType == CharacterBodyType::Child || wearer->bodyType == CharacterBodyType::Baby;
  auto& sounds = isKid ? kidSounds : wearer->gender == CharacterGender::Female ? femaleSounds : maleSounds;
  Core::PlaySound(Pick(sounds), {.volume = 1});
  StartRoutine(CheckRange());
}

Routine TYCStreetMask::CheckRange() {
  while (IntoReach(WorldPosition()) == WorldPosition()) co_await NextFrame();
  HangUp();
}

void TYCStreetMask::OnRemovedFromSocket(TYDraggableObject&, TYSocket&) {
  StopAllRoutines();
  ac.Stop();
  Follow(nullptr);
}

void TYCStreetMask::Follow(const Ref<TYECharacterController>& wearer) {
  // The old handlers go first, so following the same wearer twice leaves one of each.
  if (lastWearer) {
    lastWearer->OnBecameInvisible.Remove(*this, &TYCStreetMask::Park);
    lastWearer->OnBecameVisible.Remove(*this, &TYCStreetMask::PutBackOn);
  }
  lastWearer = wearer;
  if (!wearer) return;
  wearer->OnBecameInvisible.Add(*this, &TYCStreetMask::Park);
  wearer->OnBecameVisible.Add(*this, &TYCStreetMask::PutBackOn);
}

// ---- While the wearer or the game is away

// It hangs on the bottle, and goes on following them.
void TYCStreetMask::Park() {
  // HangUp takes the mask off the face, which runs OnRemovedFromSocket and clears lastWearer.
  // Follow restores it from this copy.
  auto wearer = lastWearer;
  if (!wearer) return;
  HangUp(true);
  Follow(wearer);
}

Routine TYCStreetMask::PutBackOn() {
  Follow(lastWearer);
  // Who is off screen will be parked, and tells when they are back.
  auto isAway = [&] { return !lastWearer->Visibility() || !lastWearer->Visibility()->IsObjectVisible(); };
  while (lastWearer && !lastWearer->IsInMenu() && isAway()) co_await NextFrame();
  auto wearer = lastWearer;
  auto mask = Draggable();
  // Stopping here leaves lastWearer as it is, so the next time they come into view it is tried
  // again. The mask must still hang on the bottle, or it would be pulled out of another place.
  if (!wearer || wearer->IsInMenu() || TYSharing::Instance().IsSaving() || mask->HoldingSocket() != ownerSocket)
    co_return;
  auto face = wearer->socketData.mask;
  // Without a place for a mask, off their seat or too far from the bottle, they are forgotten.
  if (!face || !wearer->DraggableObject()->HoldingSocket() || !IsBeside(*wearer))
    Follow(nullptr);
  else if (!HandOver(*mask, *face, false))
    HangUp(true);
}

// ---- TYCStreetMaskRemover

void TYCStreetMaskRemover::OnRemovedObject(TYSocket&, TYDraggableObject& patient) {
  auto character = patient.GetComponent<TYECharacterController>();
  auto toy = mask.GetTarget<TYDraggableObject>();
  // It moves only from this character's own face; a mask that somebody else wears stays there.
  if (character && toy && toy->HoldingSocket() && toy->HoldingSocket() == character->socketData.mask)
    HandOver(*toy, *ownerSocket, false);
}

}
