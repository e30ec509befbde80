/*
 * Dresses characters and mannequins in outfits that have a folded picture and sets of standing and
 * sitting ones for different bodies. ChangeState is the centre: it swaps the pictures, permits
 * stacking and tells the listeners, while UpdateStateObjects picks the set beforehand. A worn
 * outfit listens to its character, so that a new posture or body leads back through
 * ChangeToCharacter. StopFollowing has to run before currentCharacter is cleared, because it finds
 * the subscription through it.
 */
#include "extensions/characters/wearables/clothing.h"

#include "core/optional_parts.h"
#include "core/sockets/sensitive_target.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/character_data.h"
#include "extensions/characters/wearables/mannequin.h"

namespace Tillory::Extensions {

void TYEClothing::StateObjects::Enable(const Ref<SceneObject>& shown) const {
  for (auto& each : {standing, sitting}) {
    // Where both are the same object, as in the baby set, it is shown twice and not hidden by the
    // second turn.
    ShowThing(each, each == shown);
  }
}

void TYEClothing::StateObjects::ToStand() const {
  // A set without a picture for the posture keeps showing what it showed before.
  if (standing) Enable(standing);
}

void TYEClothing::StateObjects::ToSit() const {
  if (sitting) Enable(sitting);
}

void TYEClothing::OnCreated() {
  TYEClothItem::OnCreated();
  if (!draggableObject) return;
  // Babies have one look for both postures.
  babySet.sitting = babySet.standing;
  type = ClothType::CLOTH;
  ChangeState(ClothStateType::Folded);
  Refit();
  GrowGrip();
  draggableObject->socketIgnoreInterogations.Add(*this, &TYEClothing::DoesNotFit);
  if (!draggableObject->Sprites()) return;
  constexpr int outfitOrder = 50;  // shoes and gloves lie just before or behind that
  for (auto& picture : draggableObject->Sprites()->GetComponentsBelow<SpriteRenderer>()) {
    // Negative orders stay behind the rest; the others become equal, so 3 and 7 both end as 50.
    if (picture->sortingOrder >= 0) picture->sortingOrder = outfitOrder;
  }
}

// A toy that is switched off forgets the size of its pictures.
void TYEClothing::OnEnabled() {
  TYEClothItem::OnEnabled();
  // Folded outfits are left out, since they keep a scale of 1.
  if (draggableObject && clothState != ClothStateType::Folded && Wearer(*this)) SetScale(GetScale(Wearer(*this)));
}

bool TYEClothing::ShouldIgnoreSocket(TYSocket& socket, bool forceCalculation) {
  if (!IsEnabled() && !forceCalculation) return false;
  if (!socket.socketTag.IsEqual(TYTagsDefinitions::DefaultSocketTags::CharOutfit)) return false;
  Wearer wearer(socket);
  // Baby clothes go to babies and other clothes to everybody else: babySize with an adult gives
  // true, and the socket is ignored. A slot without a wearer isn't refused here.
  return wearer && babySize != (wearer.BodyType() == CharacterBodyType::Baby);
}

bool TYEClothing::DoesNotFit(TYSocket& socket) {
  auto isFor = [&](auto& entry) { return entry.IsCompatibleWithCharacter(Wearer(socket).character); };
  // One matching entry is enough. An empty charCompatible refuses every outfit slot, even that of
  // a mannequin.
  return ShouldIgnoreSocket(socket, false) || (CheckSocket(socket) && std::ranges::none_of(charCompatible, isFor));
}

std::vector<TYEClothing::ClothCompatibility> TYEClothing::Everybody() {
  using enum CharacterBodyType;
  std::vector<ClothCompatibility> all;
  for (auto body : {Adult, Teenager, Child, Baby}) {
    for (auto gender : {CharacterGender::Male, CharacterGender::Female}) all.push_back({body, gender});
  }
  return all;
}

bool TYEClothing::ClothCompatibility::IsCompatibleWithCharacter(const Ref<TYECharacterController>& character) const {
  // Without a character, as on a mannequin, body and gender don't matter.
  return !character || (character->bodyType == characterType && character->gender == characterGender);
}

// ---- Its looks

void TYEClothing::ChangeState(ClothStateType state, bool force) {
  // Force is for a change of set within the same state: if a standing child becomes an adult, the
  // state stays but other pictures must appear.
  if (!draggableObject || (!force && state == clothState)) return;
  clothState = state;
  AllowStacking(state == ClothStateType::Folded);
  if (state == ClothStateType::Folded) {
    ChangeToFolded();
    onFolded(*this);
    draggableObject->Physics()->UpdateDragCollider();
  } else if (state == ClothStateType::Standing || state == ClothStateType::Sitting) {
    bool sits = state == ClothStateType::Sitting;
    (sits ? onSit : onStand)(*this);
    sits ? currentStateObjects->ToSit() : currentStateObjects->ToStand();
    ShowThing(folded, false);
    // Without a character this is 1, so Dress has to set the scale of a mannequin after this call.
    SetScale(currentCharacter ? GetScale(Wearer(*currentCharacter)) : 1);
  }
  onChangedState(clothState);
}

void TYEClothing::ChangeToFolded() {
  // Stopped first, or the routine would put wornScale back over the 1 in the next frame.
  StopRoutine(std::exchange(scaling, {}));
  if (draggableObject && draggableObject->Sprites()) draggableObject->Sprites()->SetScale({1, 1});
  for (auto* set : {&adultSet, &childSet, &babySet}) set->HideAll();
  ShowThing(folded, true);
}

void TYEClothing::HideAll() {
  currentStateObjects->HideAll();
  ShowThing(folded, false);
}

bool TYEClothing::UpdateStateObjects(CharacterBodyType bodyType) {
  using enum CharacterBodyType;
  // Teenagers share the set of the adults.
  const StateObjects* set = bodyType == Baby ? &babySet : bodyType == Child ? &childSet : &adultSet;
  if (set == currentStateObjects) return false;
  // Hides the old set but shows nothing of the new one. The caller has to follow with a forced
  // ChangeState, for which ChangeToCharacter passes on the result.
  std::exchange(currentStateObjects, set)->HideAll();
  return true;
}

void TYEClothing::ChangeToCharacter(TYECharacterController& character, bool resize) {
  bool isOtherSet = UpdateStateObjects(character.bodyType);
  CharState posture = character.charState();
  ChangeState(posture == CharState::Standing  ? ClothStateType::Standing
              : posture == CharState::Sitting ? ClothStateType::Sitting
                                              : ClothStateType::Folded,
              isOtherSet);
  // Needed even if the state has changed, because ChangeState takes the scale from
  // currentCharacter, which may not be set yet.
  if (resize) SetScale(GetScale(Wearer(character)));
}

void TYEClothing::Dress(const Wearer& wearer) {
  if (wearer.character) ChangeToCharacter(*wearer.character, true);
  if (!wearer.mannequin) return;
  UpdateStateObjects(wearer.BodyType());
  ChangeState(wearer.mannequin->outfitState, true);
  SetScale(GetScale(wearer));
}

// Somebody may also have been given another body.
void TYEClothing::CharacterStateChanged() {
  // The size is set anew when it differs, as a body can change without a change of posture.
  if (currentCharacter) ChangeToCharacter(*currentCharacter, GetScale(Wearer(*currentCharacter)) != wornScale);
}

float TYEClothing::GetScale(const Wearer& wearer) {
  auto data = TYECharacterDataHolder::Get();
  auto* body = data ? data->FindSprites(wearer.BodyType(), wearer.Gender()) : nullptr;
  return body ? body->scale : 1;
}

void TYEClothing::SetScale(float scale) {
  // Kept even if the routine can't start because the outfit is switched off; OnEnabled takes care
  // of the size later.
  wornScale = scale;
  StopRoutine(std::exchange(scaling, {}));
  if (IsActiveAndEnabled()) scaling = StartRoutine(KeepScale());
}

// It outlasts the toy, which shrinks back to its own size when it is let go.
Routine TYEClothing::KeepScale() {
  for (int frame = 0; frame < 15; ++frame) {
    // The transform stays at 1 and the pictures alone carry the size, so the two don't multiply.
    // At 60 frames a second this lasts a quarter of a second.
    transform.SetLocalScale({1, 1, 1});
    if (auto sprites = draggableObject->Sprites()) sprites->SetScale({wornScale, wornScale});
    co_await NextFrame();
  }
}

// ---- In the hand

void TYEClothing::OnPointerDown(Sender, Vector2) {
  StopFollowing();
  currentCharacter = nullptr;
  // Folded before the grip and the bounds are measured, so that both belong to the pictures in the
  // hand.
  ChangeState(ClothStateType::Folded);
  draggableObject->Physics()->UpdateDragCollider();
  GrowGrip();
  // With the origin at 2 and the lowest edge at 1.4 this is 0.6. A distance that isn't finite
  // leaves the pointer offset alone.
  float aboveHem = std::abs(WorldPositionY() - TYUtilities::CalculateBoundsFromRenderers(object).YMin());
  if (std::isfinite(aboveHem)) draggableObject->SetPointerOffset({draggableObject->PointerOffset().x, aboveHem});
}

void TYEClothing::OnPointerUp(Sender, Vector2) {
  if (!IsWorn()) ChangeState(ClothStateType::Folded);
  auto mannequin = GetComponentAbove<TYECharacterMannequin>();
  // On a mannequin the grip has a fixed size for its body; elsewhere it follows the toy.
  mannequin&& IsWorn() ? FitGripTo(*mannequin) : Refit();
  preview.End();
}

void TYEClothing::OnOverSocketEnter(TYDraggableObject& toy, TYSocket& socket) {
  if (!CheckSocket(socket)) return;
  Wearer wearer(socket);
  // Shoes and gloves are arranged for this outfit while it is only held over them;
  // OnOverSocketExit sorts them again without it.
  if (wearer) wearer.Slots()->SortShoesAndGloves(*this);
  fade.Out();
  auto* hovering = socket.GetHoverData(toy);
  SceneObject& copy =
      preview.Show(hovering && hovering->activeTarget ? hovering->activeTarget->transform : socket.transform);
  if (auto outfit = copy.GetComponentBelow<TYEClothing>()) {
    // The copy takes the posture and the scale of the one below it, so the preview matches the
    // worn look.
    outfit->Dress(wearer);
    outfit->draggableObject->UpdateSorting(socket.SortingOrder(), socket.SortingLayerID());
    outfit->draggableObject->SortingGroup().SetEnabled(false);
  }
  preview.HideWorn(socket);
}

void TYEClothing::OnOverSocketExit(TYDraggableObject&, TYSocket& socket) {
  preview.End();
  fade.In();
  Wearer(socket).SortShoesAndGloves();
}

void TYEClothing::GrowGrip() {
  // Multiplies the present size, so both callers refit first. Twice in a row would make it 1.21
  // times as wide and four times as high.
  if (auto box = draggableObject->Physics()->DraggableCollider().As<BoxCollider>())
    box->SetSize(box->Size() * Vector2{1.1f, 2});
}

// ---- Worn

void TYEClothing::OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) {
  // Ends a subscription left from an earlier wearer, or that one's changes would still reach this
  // outfit.
  StopFollowing();
  currentCharacter = nullptr;
  if (!CheckSocket(socket)) return;
  preview.ShowHidden();
  fade.Opaque();
  toy.SetLocalPositionZ(0);
  Wearer wearer(socket);
  currentCharacter = wearer.character;
  if (currentCharacter) {
    currentCharacter->OnStateChanged.Add(*this, &TYEClothing::CharacterStateChanged);
    // On a mannequin the colliders stay on, and FitGripTo shapes the grip below.
    SwitchToyColliders(toy, false);
  }
  Dress(wearer);
  if (wearer.mannequin) FitGripTo(*wearer.mannequin);
  wearer.SortShoesAndGloves();
  // Without the group, its pictures are sorted one by one, which lets shoes and gloves lie before
  // or behind them. Removal switches the group on again.
  toy.SortingGroup().SetEnabled(false);
  // Copies are left out because ActAsPreview comes through here too.
  if (currentCharacter && socket.IsPlayingSoundThisReceive() && !WearPreview::IsCopy(toy.object))
    ShouldSendAnalyticsEvent(*this);
}

void TYEClothing::FitGripTo(const TYECharacterMannequin& mannequin) {
  struct Grip {
    Vector2 size, offset;
  };
  constexpr Grip byBodyType[] = {
      {{1.25f, 1.55f}, {0, -0.75f}}, {{1.1f, 1.35f}, {0, -0.65f}}, {{1, 1.1f}, {0, -0.53f}}, {{1, 1}, {0, -0.43f}}};
  auto box = draggableObject->Physics()->DraggableCollider().As<BoxCollider>();
  // The body type is the row of the table. A value beyond its end leaves the box as it is.
  auto row = static_cast<size_t>(mannequin.bodyType);
  if (!box || row >= std::size(byBodyType)) return;
  box->SetSize(byBodyType[row].size);
  box->SetOffset(byBodyType[row].offset);
}

void TYEClothing::OnRemovedFromSocket(TYDraggableObject& toy, TYSocket&) {
  StopFollowing();
  if (currentCharacter) ComeOff();
  // This also permits stacking again, since the handler of the base class isn't called. Refit
  // follows so that it fits the folded picture.
  ChangeState(ClothStateType::Folded);
  Refit();
  toy.SortingGroup().SetEnabled(true);
}

void TYEClothing::StopFollowing() {
  if (currentCharacter) currentCharacter->OnStateChanged.Remove(*this, &TYEClothing::CharacterStateChanged);
}

void TYEClothing::ActAsPreview(TYSocket& socket, bool active) {
  if (!draggableObject) return;
  // A form used as a preview goes through the whole receiving, so it also follows the wearer's
  // posture; leaving must end that as well.
  if (active) return OnOverSocketRecieve(*draggableObject, socket);
  OnOverSocketExit(*draggableObject, socket);
  StopFollowing();
}

}
