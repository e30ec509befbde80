/*
 * Lets a bowl hold loose pictures beside its liquid, and be emptied at a mouth. In TYEBowl the
 * list of sprites stands for what lies in it: pieces join up to capacity and leave at random, and
 * GetItem lowers the liquid along with them. TYEBowlFromCave instead shrinks a transform frame by
 * frame until its width is 0.
 */
#include "extensions/food/bowls.h"

#include "core/sockets/hovering.h"
#include "core/toys/draggable.h"
#include "engine/content/resources.h"

namespace Tillory::Extensions {

// ---- TYEBowl

void TYEBowl::OnStarted() {
  LiquidSetup();
  if (tyo) tyo->OnDestroyEvent.Add(*this, &TYEBowl::HandleLeavingPlay);
  sprites.clear();
  if (spriteContainer) sprites = spriteContainer->GetComponentsBelow<SpriteRenderer>(true);
}

void TYEBowl::HandleLeavingPlay() {
  if (!fillOnSpawn) RemoveAll();
}

void TYEBowl::AddItem(const Ref<Sprite>& sprite) {
  if (Count() >= capacity) return;
  // x and y take their own shares of the radii: with xradius 2, a share of 0.5 and an angle of 0,
  // the piece lies 1 beyond offsetx.
  float x = xradius * Random::Share(), y = yradius * Random::Share(), angle = Random::Share() * 2 * pi;
  SceneObject& piece = SceneObject::Create("sprite", &spriteContainer->transform);
  piece.transform.SetLocalPosition({x * std::cos(angle) + offsetx, y * std::sin(angle) + offsety, -0.01f});
  auto& picture = piece.AddComponent<SpriteRenderer>();
  picture.sprite = sprite;
  picture.SetSortingLayerName("S_INTERACTIVE");
  if (auto toy = Draggable()) picture.sortingOrder = toy->SortingOrder();
  sprites.push_back(picture);
}

void TYEBowl::AddItem(const Material& material) {
  auto texture = material.MainTexture();
  if (!texture || Count() >= capacity) return;
  AddItem(Sprite::Create(texture, {0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())}));
}

void TYEBowl::AddItemAndMat(const Ref<Sprite>& sprite) {
  int before = Count();
  AddItem(sprite);
  // AddItem refuses when the bowl is full, and back() would then be an older piece.
  if (Count() > before) sprites.back()->sharedMaterial = Resources::Load<Material>("SpriteMaterial 1");
}

Ref<SpriteRenderer> TYEBowl::GetItem(float amount) {
  if (amount <= 0 || sprites.empty()) return nullptr;
  auto first = TakePiece();
  // amount is a share of capacity, rounded up: 0.25 of 10 takes 3 pieces, the first and 2 more. If
  // they run out, TakePiece just returns null.
  for (int more = static_cast<int>(std::ceil(static_cast<float>(capacity) * amount)) - 1; more > 0; --more) TakePiece();
  Pour(amount);
  return first;
}

Ref<SpriteRenderer> TYEBowl::TakePiece() {
  if (sprites.empty()) return nullptr;
  auto place = sprites.begin() + Random::Range(0, Count());
  auto piece = *place;
  sprites.erase(place);
  if (piece) DestroyUnsaved(piece->object);
  return piece;
}

void TYEBowl::RemoveAll() {
  while (!sprites.empty()) TakePiece();
}

void TYEBowl::OnOverHoverHold(TYDraggableObject& toy, TYHovering& hovering) {
  if (!canDrink || !IsMouth(hovering) || toy.TimeHoverSocket() <= 0.5f) return;
  Drink();
  toy.ResetHoverTime();
}

void TYEBowl::Drink() {
  TYELiquidItem::Drink();
  Pour(pourSpeed);
}

// ---- TYEBowlFromCave

void TYEBowlFromCave::OnOverHoverHold(TYDraggableObject&, TYHovering& hovering) {
  if (hovering.hoverTag == mouth.hoverTag || hovering.hoverTag == petMouth.hoverTag) isOver = true;
  // alreadyCalled keeps a second routine from starting beside the first, which would shrink it
  // twice as fast.
  if (!isOver || alreadyCalled || growThis->LocalScale().x <= 0) return;
  alreadyCalled = true;
  StartRoutine(Drink());
}

Routine TYEBowlFromCave::Drink() {
  // At 0.02 a frame a width of 1 lasts about 50 frames, with a sound at every tenth.
  for (int frame = 0; growThis && growThis->LocalScale().x > 0; ++frame) {
    if (frame % 10 == 0) ac.Play();
    Vector3 size = growThis->LocalScale();
    growThis->SetLocalScale({std::max(size.x - 0.02f, 0.f), std::max(size.y - 0.02f, 0.f), size.z});
    co_await NextFrame();
  }
  isOver = alreadyCalled = false;
}

void TYEBowlFromCave::StopDrinking() {
  // A stopped routine doesn't reach its last line, so the flags are cleared here; the size stays
  // as far as it got.
  isOver = alreadyCalled = false;
  StopAllRoutines();
}

}
