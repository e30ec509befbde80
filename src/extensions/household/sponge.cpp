#include "extensions/household/sponge.h"

#include "core/motions.h"
#include "core/toys/sprites.h"
#include "extensions/characters/character_controller.h"
#include "extensions/household/tools.h"
#include "extensions/household/washable.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Extensions {

void TYESponge::OnStarted() {
  auto toy = GetComponentAbove<TYDraggableObject>();
  if (!toy || !Needs(FillFromCildren(sr), "its picture")) return;
  toy->OnPointerDrag.Add(*this, &TYESponge::Rub);
  toy->OnOverSocketRecieve.Add(*this, &TYESponge::HandleReceived);
}

static Ref<TYEPolygon> FindWashable(const std::vector<Ref<Collider>>& found) {
  for (auto& collider : found) {
    if (auto region = collider->GetComponent<TYEPolygon>()) return region;
    auto parent = collider->GetComponentAbove<TYEPolygonParent>();
    if (parent && parent->Poly()) return parent->Poly();
  }
  return nullptr;
}

void TYESponge::Rub(Sender, Vector2 position) {
  auto region = FindWashable(AllUnderTip(WorldPosition()));
  if (!region) region = FindWashable(AllUnderTool(*GetComponentAbove<TYDraggableObject>(), WorldPosition()));
  if (!region) return;
  region->MoveWashParticle(position);
  float grey = Clamp(sr->color.r - Clock::FrameSeconds() / 10, 0.6f, 1.f);
  sr->color = {grey, grey, grey, 1};
}

void TYESponge::HandleReceived(Sender, TYSocket& socket) {
  if (socket.socketTag.name.find("BucketInside") == std::string::npos) return;
  StopAllRoutines();
  StartRoutine(YFadeIn());
}

Routine TYESponge::YFadeIn() {
  for (float progress = 0; progress < 1 && sr;) {
    progress = DoubleProgress(progress, 5);
    float grey = std::max(sr->color.r, 0.7f + 0.3f * Clamp01(progress));
    sr->color = {grey, grey, grey, sr->color.a};
    co_await NextFrame();
  }
}

void TYEShampoo::OnPointerDown(Sender, Vector2) {
  Show(opened);
  Tilt(0);  // it may be caught on its way back
}

void TYEShampoo::OnOverSocketHold(TYDraggableObject&, TYSocket& socket) {
  if (Lather(socket)) Tilt(80);
}

bool TYEShampoo::Lather(TYSocket& head) {
  if (head.Count() > 0) return false;
  if (head.socketTag.name == "Pets\\PetWearHats") {
    auto pet = head.GetComponentAbove<TYEPetController>();
    if (!pet || pet->hasShampooPS() || (pet->socketData.outfit && pet->socketData.outfit->Count() > 0)) return false;
    pet->addShampoo(bubbles, bubbleSound, resetAfter);
    return true;
  }
  if (!head.socketTag.IsEqual(TYTagsDefinitions::DefaultSocketTags::CharHat)) return false;
  auto person = head.GetComponentAbove<TYECharacterController>();
  if (!person || person->hasShampooPS() || person->charState() == CharState::Sleeping) return false;
  person->addShampoo(bubbles, bubbleSound, resetAfter);
  return true;
}

void TYEShampoo::OnOverSocketExit(TYDraggableObject&, TYSocket&) { Tilt(0); }

void TYEShampoo::OnPointerUp(Sender, Vector2) {
  Tilt(0);
  Show(closed);
}

void TYEShampoo::Tilt(float degrees) {
  StopRoutine(tilting);
  tilting = StartRoutine(TurnTo(*this, degrees, 0.2f));
}

void TYEShampoo::Show(const Ref<Sprite>& picture) {
  auto sprites = Draggable()->Sprites();
  if (picture && sprites && sprites->MainSprite()) sprites->MainSprite()->sprite = picture;
}

}
