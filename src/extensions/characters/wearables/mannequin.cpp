/*
 * Lays out a figure's slots for its body and pose, and sorts hat, mask and wig on request. The
 * layout is worked out once, in OnCreated, so bodyType and outfitState must be set before that. An
 * outfit taken from the figure is folded.
 */
#include "extensions/characters/wearables/mannequin.h"

#include "engine/physics/collider.h"
#include "extensions/characters/wearables/hat.h"
#include "extensions/characters/wearables/mask.h"
#include "extensions/characters/wearables/wig.h"

namespace Tillory::Extensions {

void TYECharacterMannequin::OnCreated() {
  SetupShoes();
  if (!socketData.outfit) return;
  socketData.outfit->OnRemovedObject.Add(*this, &TYECharacterMannequin::RemoveItem);
  // A baby's outfit sits 0.032 lower in any pose but standing.
  if (bodyType == CharacterBodyType::Baby)
    socketData.outfit->SetLocalPosition({0, outfitState == ClothStateType::Standing ? 0 : -0.032f});
}

void TYECharacterMannequin::SetupShoes() {
  struct Feet {
    float scale, rightX, leftX, y, slotY;
  };
  // By body type: standing, sitting.
  constexpr Feet layouts[][2] = {{{1, -0.199f, 0.199f, -0.02f, -1.955f}, {1, -0.17f, 0.17f, 0, 0}},
                                 {{0.7f, -0.197f, 0.197f, 0.077f, -1.699f}, {0.7f, -0.17f, 0.17f, 0, 0}},
                                 {{0.6f, -0.179f, 0.159f, -0.048f, -0.945f}, {0.6f, -0.1f, 0.08f, 0, -0.8f}},
                                 {{1, -0.2f, 0.2f, 0, -0.54f}, {1, -0.2f, 0.2f, 0, -0.54f}}};
  // The body type chooses the row, and sitting the second column. Row 1 seated gives a scale of
  // 0.7, shoes at x -0.17 and 0.17, and the slot at y 0. A value beyond the four rows leaves the
  // slot as it is.
  auto row = static_cast<size_t>(bodyType);
  if (!socketData.shoes || row >= std::size(layouts)) return;
  const Feet& feet = layouts[row][outfitState == ClothStateType::Sitting];
  rightShoePos = {feet.rightX, feet.y};
  leftShoePos = {feet.leftX, feet.y};
  socketData.shoes->SetScale({feet.scale, feet.scale});
  socketData.shoes->SetLocalPosition({0, feet.slotY});
  if (auto box = socketData.shoes->GetComponent<BoxCollider>()) box->SetSize({0.5f, 0.25f});
}

void TYECharacterMannequin::RemoveItem(TYSocket&, TYDraggableObject& item) {
  if (auto outfit = item.GetComponent<TYEClothing>()) outfit->ChangeState(ClothStateType::Folded);
  item.ResetTransScaleAndRotationToDefault();
}

void TYECharacterMannequin::SortHatAndMask(Ref<TYEHat> hat, Ref<TYEMask> mask, Ref<TYEWig> wig) {
  if (!hat) hat = CharacterSocketData::Worn<TYEHat>(socketData.hat);
  if (!mask) mask = CharacterSocketData::Worn<TYEMask>(socketData.mask);
  socketData.SortHead(hat, mask);
  visualData.SortHead(hat, mask, wig ? wig : CharacterSocketData::Worn<TYEWig>(socketData.wig));
  // Either piece is enough to hide the wig. A hat with HideNothing spares it, but a mask without
  // keepHairAndWig worn along with that hat still covers it.
  bool isCovered = (hat && !HasEffect(hat->effect, HairEffect::HideNothing)) || (mask && !mask->keepHairAndWig);
  isCovered ? HideWig() : ShowWig();
}

// This switches off the whole slot, not just the wig in it.
void TYECharacterMannequin::HideWig() {
  if (socketData.wig) socketData.wig->SetActive(false);
}

void TYECharacterMannequin::ShowWig() {
  if (socketData.wig) socketData.wig->SetActive(true);
}

}
