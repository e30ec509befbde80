/*
 * Two tools that recolour a person's looks, each also setting a flag in the character's visualData
 * beside the new colour. The brush works in two stages: while it is held, a ray from its tip finds
 * a socket, and after a short rest on a pot the colour there is loaded. Dragging over an eye
 * socket then puts that colour on the lids. The other tool has one fixed colour and applies it as
 * soon as it enters the matching hover region.
 */
#include "extensions/characters/props/make_up.h"

#include "core/sound/own_sound.h"
#include "engine/physics/queries.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/emotions.h"

namespace Tillory::Extensions {

void TYEBrush::OnStarted() {
  if (auto toy = Draggable()) toy->OnDestroyEvent.Add(*this, &TYEBrush::Wash);
  Load(chosenColor);
}

void TYEBrush::OnPointerHold(Sender, Vector2 position) {
  // The ray has no length, so it finds just what lies under the tip. When nothing is hit,
  // foundSocket keeps its earlier value.
  for (auto& hit : Physics::RaycastAll(WorldPosition() + offset, {0, 1}, 0, rayCastFilter)) {
    if (auto socket = hit.collider->GetComponent<TYSocket>()) {
      foundSocket = socket;
      break;
    }
  }
  if (foundSocket && lastFoundSocket) {
    // The flag keeps the 0.2 second wait from starting again on every call. A step of 0.01 leaves
    // it set, while one of 0.05 clears it, and the next call over a pot starts a new wait.
    if (lastFoundSocket->HasTag(colorsSocketTag.socketTag) && !hasBeenCalled) {
      hasBeenCalled = true;
      CancelCalls("GetColor");
      CallLater("GetColor", 0.2f);
    } else if (Distance(position, lastMousePos) > 0.03f) {
      hasBeenCalled = false;
    }
  }
  lastFoundSocket = foundSocket;
  lastMousePos = position;
}

// A brush let go before the wait is over takes no colour.
void TYEBrush::OnPointerUp(Sender, Vector2) { CancelCalls("GetColor"); }

void TYEBrush::GetColor() {
  auto pot = foundSocket ? foundSocket->GetComponent<TYEBrushColor>() : nullptr;
  if (!pot || pot->brushColor == chosenColor) return;
  PlaySound(getColor);
  Load(pot->brushColor);
}

void TYEBrush::OnOverSocketDrag(TYDraggableObject& sender, TYSocket& socket) {
  TYInteractive::OnOverSocketDrag(sender, socket);
  auto character = socket.HasTag(eyeSocketTag.socketTag) ? socket.GetComponentAbove<TYECharacterController>() : nullptr;
  auto lids = character ? character->visualData.makeupRenderer : nullptr;
  // Lids that already have this colour end the stroke here, so the sound is not repeated on every
  // drag call.
  if (!lids || lids->color == chosenColor) return;
  PlaySound(addColor);
  character->visualData.isMakeupChanged = true;
  if (chosenColor == clean) return;
  // Painted lids are fully opaque, and since chosenColor itself is changed, the comparison above
  // matches on the next call.
  chosenColor.a = 1;
  lids->color = chosenColor;
}

void TYEBrush::Load(Color color) {
  chosenColor = color;
  // The clean colour is fully transparent and would hide the brush head, so white stands in for
  // it.
  if (brushHead) brushHead->color = color == clean ? Color{1, 1, 1, 1} : color;
}

void TYEColor::OnOverHoverEnter(TYDraggableObject& sender, TYHovering& hovering) {
  TYInteractive::OnOverHoverEnter(sender, hovering);
  auto character = hovering.GetComponentAbove<TYECharacterController>();
  if (!character || hovering.hoverTag != socket.hoverTag) return;
  // Shared by both parts: a missing picture or an unchanged colour leaves flag and sound alone.
  auto paint = [&](const Ref<SpriteRenderer>& part, bool& isChanged) {
    if (!part || part->color == color) return;
    isChanged = true;
    part->color = color;
    PlaySound(sound);
  };
  CharacterVisualData& looks = character->visualData;
  if (component == Part::Hair) {
    paint(looks.hairRenderer, looks.isHairColorChanged);
    character->ChangeHairColor(color);
  }
  if (component == Part::Lipstick && character->Emotions()) {
    paint(character->Emotions()->exterior, looks.isLipsColorChanged);
  }
}

}
