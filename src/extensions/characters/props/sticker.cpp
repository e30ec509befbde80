/*
 * Fastens a dragged sticker to the make-up of a face. The enter and exit events keep currentSocket
 * up to date during a drag; letting go over a socket with myTag leads through the character above
 * it to the make-up renderer, and Execute clears the chosen side, hangs the sticker there and
 * takes it out of the physics. The routine for particles and the colour average stand apart from
 * that path.
 */
#include "extensions/characters/props/sticker.h"

#include "core/reports/logging.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

void TYESticker::OnStarted() {
  if (!GetComponentBelow<TYSprites>()) {
    TYCDebugLogDisplayer::OwnPrinter(object.name + "has no TYSprites! Script TYESticker stop working.");
    return SetEnabled(false);
  }
  if (!effect) Fill(effect);
}

// Nothing says that it has left the socket over which it was let go the last time.
void TYESticker::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  currentSocket = nullptr;
}

void TYESticker::OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) {
  TYInteractive::OnOverSocketEnter(sender, socket);
  currentSocket = socket;
  sender.IgnoreSamePositionCheck();  // or a finger that never moved would let it glide off the cheek again
}

void TYESticker::OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) {
  TYInteractive::OnOverSocketExit(sender, socket);
  currentSocket = nullptr;
}

void TYESticker::OnPointerUp(Sender sender, Vector2 position) {
  TYInteractive::OnPointerUp(sender, position);
  if (!currentSocket || !currentSocket->HasTag(myTag)) return;
  auto character = currentSocket->GetComponentAbove<TYECharacterController>();
  auto makeup = character ? character->visualData.makeupRenderer : nullptr;
  if (makeup)
    Execute(makeup->transform, makeup->transform.Position().x > WorldPositionX() ? State::left : State::right);
}

void TYESticker::Execute(Transform& makeup, State side) {
  // Searched before SetParent, which would put this sticker among those found. One on the left
  // stays when another comes to the right, unless either of them reserves both sides.
  for (auto& other : makeup.GetComponentsBelow<TYESticker>()) {
    if (reserveBothSide || other->reserveBothSide || other->state == side) other->DestroyMe();
  }
  state = side;
  // The side is the sign, -1 or 1: a rotation of 10, a scale of 2 by 1 and an offset of 0.5 become
  // -10, -2 by 1 and -0.5 on the left.
  auto mirror = static_cast<float>(side);
  transform.SetParent(&makeup);
  transform.SetLocalAngle(rotation * mirror);
  SetScale({scale.x * mirror, scale.y});
  transform.SetLocalPosition({std::abs(offset.x) * mirror, offset.y, offset.z});

  TYDraggableObject& toy = *Draggable();
  toy.StopFalling();
  toy.SetCurrentPlacementParent(nullptr);
  toy.Physics()->SetSimulated(false);
  toy.Physics()->SetKinematic(true);
  toy.UpdateSorting(110, SpriteLayer::S_INTERACTIVE);
  if (effect) effect->Play();
  soundController.Play();
  OnStickerApplied();
}

Routine TYESticker::DestroyCreatedPs(Ref<ParticleSystem> createdPs, float delay) {
  co_await Seconds(delay);
  // Tested after the wait, since the particles may have gone in the meantime.
  if (createdPs) Destroy(&createdPs->object);
}

Color32 TYESticker::AverageColorFromTexture(const Texture& texture) {
  auto pixels = texture.Pixels();
  auto mean = [&](uint8_t Color32::*channel) {
    // In 32 bits, the sum for a white picture would overflow a little above 4096 by 4096 pixels.
    // The division rounds down: 10, 20 and 25 give 18.
    uint64_t sum = 0;
    for (auto& pixel : pixels) sum += pixel.*channel;
    return static_cast<uint8_t>(pixels.empty() ? 0 : sum / pixels.size());
  };
  return {mean(&Color32::r), mean(&Color32::g), mean(&Color32::b), 255};
}

}
