/*
 * Two toys that react to the person they are held to. The phone plays a looping sound at its
 * socket and turns by the side it is on, in a way that depends on its type; leaving or letting go
 * silences it. The radio lights up in a socket, clicks in a hand and speaks in a voice chosen by
 * gender, at most once a second.
 */
#include "extensions/characters/props/phone.h"

#include "core/random_numbers.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

void TYEPhone::OnStarted() {
  isNotMuted = false;
  if (!Needs(FillFromCildren(picture), "a picture")) return SetEnabled(false);
  // Straighten returns to this rotation, so it is taken before any tilt.
  defaultRot = picture->transform.LocalRotation();
}

void TYEPhone::OnPointerDown(Sender, Vector2) { ShowIfModern(atMousePosition); }

void TYEPhone::OnOverSocketHold(TYDraggableObject&, TYSocket& socket) {
  if (!picture || !socket.HasTag(sock.socketTag)) return;
  // Hold calls repeat, but the sound starts only on the first one after Mute has cleared the flag.
  // Without a clip the flag stays false.
  if (phoneSound && !std::exchange(isNotMuted, true)) ac.Play();
  bool isOnTheRight = WorldPositionX() > socket.WorldPositionX();
  switch (type) {
    case PhoneTypes::WallmountedPhone:
      // The whole toy is mirrored here, not just the picture. With flipIt off it is 1 on the right
      // and -1 on the left; flipIt swaps them.
      return transform.SetLocalScale({isOnTheRight == flipIt ? -1.f : 1.f, 1, 1});
    case PhoneTypes::OldPhone:
      // With rotatePos at 30 the picture stands at -30 degrees on the right and at 30 on the left.
      return picture->transform.SetLocalAngle(isOnTheRight ? -rotatePos : rotatePos);
    case PhoneTypes::ModernPhone:
      // On the left both x and y are negative, which looks like a half turn; on the right the
      // picture is only mirrored.
      return picture->transform.SetLocalScale({-1, isOnTheRight ? 1.f : -1.f, -1});
  }
}

void TYEPhone::OnOverSocketExit(TYDraggableObject&, TYSocket& socket) {
  if (!socket.HasTag(sock.socketTag)) return;
  Mute();
  Straighten();
}

void TYEPhone::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  if (socket.HasTag(phonePlaceSocket.socketTag)) ShowIfModern(inPlace);
}

void TYEPhone::OnPointerUp(Sender, Vector2) {
  Mute();
  // In a socket the look and tilt stay as they are, but the scale below is reset either way.
  if (!GetComponentAbove<TYSocket>()) {
    ShowIfModern(inPlace);
    Straighten();
  }
  if (picture) picture->transform.SetLocalScale({1, 1, 1});
}

void TYEPhone::Mute() {
  isNotMuted = false;
  ac.Stop();
}

void TYEPhone::ShowIfModern(const Ref<Sprite>& look) {
  if (type == PhoneTypes::ModernPhone && picture && look) picture->sprite = look;
}

void TYEPhone::Straighten() {
  if (type == PhoneTypes::OldPhone && picture) picture->transform.SetLocalRotation(defaultRot);
}

// ---- The radio

void TYEWalkieTalkie::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  if (IsHand(socket) && socket.IsPlayingSoundThisReceive()) PlaySound(onSound);
  if (onSprite) onSprite->SetEnabled(true);
}

void TYEWalkieTalkie::OnRemovedFromSocket(TYDraggableObject&, TYSocket& socket) {
  if (onSprite) onSprite->SetEnabled(false);
  if (IsHand(socket)) PlaySound(offSound);
  // Once out of its socket, the radio no longer answers for the person it remembered.
  character = nullptr;
}

void TYEWalkieTalkie::OnOverHoverEnter(TYDraggableObject&, TYHovering& hovering) {
  // The pause begins even if nobody is found below, so quick passes over several regions give one
  // answer at most.
  if (std::exchange(cooldown, true)) return;
  CallLater("Cooldown", 1);
  // A region without a character above it keeps the one met before.
  if (auto owner = hovering.GetComponentAbove<TYECharacterController>()) character = owner;
  if (!character) return;
  auto& voices = character->gender == CharacterGender::Male ? maleSounds : femaleSounds;
  // The length check covers short lists: with a single clip, a draw of 1 stays silent.
  if (int voice = Random::Range(0, 2); voice < std::ssize(voices)) PlaySound(voices[voice]);
}

bool TYEWalkieTalkie::IsHand(const TYSocket& socket) const {
  return socket.HasTag(leftHand.socketTag) || socket.HasTag(rightHand.socketTag);
}

}
