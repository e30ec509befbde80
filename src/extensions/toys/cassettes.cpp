/*
 * Lets a cassette open a player's door as it hovers, and play its looping music while it sits in
 * the slot. Two sides hear the same socket: the cassette changes its picture and music, while
 * TYECassettePlayerSocket throws out strangers and runs the door and speaker. They meet in the
 * player's sprites, which the cassette finds through PlayerAround. The door opens on a hold, and
 * closes when the cassette leaves or is accepted.
 */
#include "extensions/toys/cassettes.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/sound/audio_controller.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

// Null when the slot has no TYECassettePlayerSocket beside it, or when that one has found no
// sprites; callers then leave the door out.
static Ref<TYEGrandparentsCassettePlayerSprites> PlayerAround(const TYSocket& slot) {
  auto player = slot.GetComponent<TYECassettePlayerSocket>();
  return player ? player->cassPlayerSprites : nullptr;
}

void TYECassette::OnStarted() {
  if (auto picture = GetComponentBelow<SpriteRenderer>(); picture && !defaultSprite) defaultSprite = picture->sprite;
}

void TYECassette::Show(const Ref<Sprite>& look) {
  if (auto picture = GetComponentBelow<SpriteRenderer>(true); picture && look) picture->sprite = look;
}

// Stricter than the tag test used for the music: the slot must be the very one assigned, and able
// to take this cassette now.
bool TYECassette::IsItsFreePlayer(TYSocket& socket) {
  return cassettePlayer.IsAssigned() && socket.HasTag(sock.socketTag) && socket.IdentifierID() == cassettePlayer.ID() &&
         socket.CanRecieve(*Draggable());
}

void TYECassette::OnPointerUp(Sender, Vector2) {
  if (!GetComponentAbove<TYSocket>()) Show(defaultSprite);
}

void TYECassette::OnOverSocketHold(TYDraggableObject&, TYSocket& socket) {
  if (!IsItsFreePlayer(socket)) return;
  Show(inCassettePlayer);
  if (auto player = PlayerAround(socket)) player->OpenDoor();
  // Holds repeat while the cassette hovers, so the flag lets the sound through once for each
  // visit.
  if (std::exchange(cassetteOpened, true)) return;
  cassetteClosed = false;
  PlaySound(openCasetteSound, 1);
}

void TYECassette::OnOverSocketExit(TYDraggableObject&, TYSocket& socket) {
  // Cleared for other sockets too, so that the next hold over its player is heard again.
  cassetteOpened = false;
  if (!IsItsFreePlayer(socket)) return;
  Show(defaultSprite);
  if (auto player = PlayerAround(socket)) player->CloseDoor();
  // The first hold of a visit made this false, so the exit after it turns it true and is heard.
  // Another exit with no hold between turns it back and stays silent.
  cassetteClosed = !cassetteClosed;
  if (cassetteClosed) PlaySound(closeCassetteSound, 1);
}

void TYECassette::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  if (!socket.HasTag(sock.socketTag)) return;
  Show(inCassettePlayer);
  musicAc.Play();
  if (auto controller = musicAc.Controller()) {
    controller->SetMaxDistance(15);
    TYCDebugLogDisplayer::OwnPrinter(*controller);
  }
}

void TYECassette::OnRemovedFromSocket(TYDraggableObject&, TYSocket& socket) {
  if (!socket.HasTag(sock.socketTag)) return;
  musicAc.Stop();
  Show(defaultSprite);
}

// ---- The player

void TYEGrandparentsCassettePlayerSprites::Sound(const Ref<AudioClip>& clip) {
  PlaySound(clip, {.volume = 1, .is3D = true, .target = transform});
}

void TYEGrandparentsCassettePlayerSprites::OpenDoor() {
  // Until CloseDoor clears the flag, further calls restart neither the animation nor the sound.
  if (std::exchange(isSoundPlaying, true)) return;
  if (door) door->Play("Open");
  Sound(openSound);
}

void TYEGrandparentsCassettePlayerSprites::CloseDoor() {
  if (door) door->Play("Close");
  isSoundPlaying = false;
  Sound(closeSound);
}

void TYEGrandparentsCassettePlayerSprites::PlaySpeaker() {
  if (speaker) speaker->Play("Play");
  for (auto& effect : {part1, part2}) {
    if (effect) effect->Play();
  }
  Sound(playSound);
}

void TYEGrandparentsCassettePlayerSprites::StopSpeaker() {
  for (auto& effect : {part1, part2}) {
    if (effect) effect->Stop();
  }
  if (speaker) speaker->Play("Default");
}

void TYECassettePlayerSocket::OnStarted() {
  auto sock = GetComponent<TYSocket>();
  if (!Needs(sock, "its socket")) return;
  sock->OnReceivedObject.Add(*this, &TYECassettePlayerSocket::HandleReceived);
  sock->OnRemovedObject.Add(*this, &TYECassettePlayerSocket::HandleRemoved);
  // A discarded toy counts as removed, so the speaker stops whichever way it leaves.
  sock->OnDiscardObject.Add(*this, &TYECassettePlayerSocket::HandleRemoved);
  auto found = cassettePlayerSprites.GetTargets<TYEGrandparentsCassettePlayerSprites>();
  // Only the first target is used. When there is none, sprites that were set directly stay.
  if (!found.empty()) cassPlayerSprites = found.front();
}

// By their numbers alone: a cassette that was away when the game started is known when it comes back.
bool TYECassettePlayerSocket::CanBeAccepted(const TYDraggableObject& obj) const {
  auto identifier = obj.Identifier();
  // Entries numbered 0 are passed over, or an unset one would match a toy whose number is 0 as
  // well.
  return identifier &&
         std::ranges::any_of(cassette, [&](auto& each) { return each.ID() != 0 && each.ID() == obj.IdentifierID(); });
}

void TYECassettePlayerSocket::HandleReceived(TYSocket& sock, TYDraggableObject& obj) {
  // Returns at once, so a stranger neither closes the door nor starts the speaker.
  if (!CanBeAccepted(obj)) return sock.Discard(obj);
  if (!cassPlayerSprites) return;
  // This also clears the door's flag, without which the next cassette could not open it.
  cassPlayerSprites->CloseDoor();
  cassPlayerSprites->PlaySpeaker();
}

void TYECassettePlayerSocket::HandleRemoved() {
  TYCDebugLogDisplayer::OwnPrinter("remove");
  if (cassPlayerSprites) cassPlayerSprites->StopSpeaker();
}

}
