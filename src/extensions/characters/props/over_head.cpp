/*
 * Runs an effect and a sound while the toy is held over a head socket, and mirrors its picture by
 * the side it is on. Hold calls come repeatedly, so effectIsPlaying lets the start happen once;
 * leaving the socket or letting go clears it for the next time.
 */
#include "extensions/characters/props/over_head.h"

#include "core/sockets/socket.h"
#include "engine/drawing/sprite_renderer.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

void TYEOnOverHeadFlippingObjects::OnStarted() {
  // This comes before any use of blowingEffect, as the later methods look at that field alone.
  if (psInst) blowingEffect = psInst->ParticleSystem();
  ac.SetLoop(soundLoop);
  auto& saves = TYSharing::Instance();
  // Loading silences the toy in the same way as saving does.
  saves.onBeforeLoad.Add(*this, &TYEOnOverHeadFlippingObjects::OnBeforeSave);
}

void TYEOnOverHeadFlippingObjects::OnOverSocketHold(TYDraggableObject&, TYSocket& socket) {
  if (!socket.HasTag(headSocket.socketTag)) return;
  // With flipIt off, a toy to the right of the head is mirrored and one to the left is not; flipIt
  // swaps the two.
  MirrorPicture((WorldPositionX() > socket.WorldPositionX()) != flipIt);
  // With neither effect nor sound the flag stays false. Otherwise the first hold sets it and goes
  // on, and later ones stop here.
  if ((!blowingEffect && !sound) || std::exchange(effectIsPlaying, true)) return;
  if (blowingEffect) {
    blowingEffect->Play();
    OnPlayParticleSystem(*this);
  }
  soundLoop ? ac.KeepPlaying() : ac.Play();
}

void TYEOnOverHeadFlippingObjects::OnOverSocketExit(TYDraggableObject&, TYSocket& socket) {
  if (!socket.HasTag(headSocket.socketTag)) return;
  effectIsPlaying = false;
  if (blowingEffect) blowingEffect->Stop();
  // A sound that doesn't loop may play to its end after the toy has left the head.
  if (soundLoop) ac.Stop();
}

void TYEOnOverHeadFlippingObjects::OnPointerUp(Sender, Vector2) {
  if (resetScaleOnMouseUp) MirrorPicture(false);
  OnBeforeSave();
  effectIsPlaying = false;
}

void TYEOnOverHeadFlippingObjects::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  bool isLeft = socket.HasTag(leftHand.socketTag);
  // This scales the toy itself, while MirrorPicture scales just the picture below it.
  if (forcedPositionInHand && (isLeft || socket.HasTag(rightHand.socketTag))) SetScale({isLeft ? -1.f : 1.f, 1});
}

void TYEOnOverHeadFlippingObjects::OnBeforeSave() {
  ac.Stop();
  if (blowingEffect) blowingEffect->Stop();
}

void TYEOnOverHeadFlippingObjects::MirrorPicture(bool isMirrored) {
  if (auto picture = GetComponentBelow<SpriteRenderer>())
    picture->transform.SetLocalScale({isMirrored ? -1.f : 1.f, 1, 1});
}

}
