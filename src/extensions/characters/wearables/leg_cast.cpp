/*
 * Hangs a cast beside the shoe slot of a character, on the foot on whose side it was held. While
 * it hovers, ChooseFoot picks the side and passes it to the preview. On landing, Follow subscribes
 * to the wearer and the slot, then the toy leaves the socket and goes under the body. ChangeState
 * poses it anew when the wearer's state or visibility changes, until ComeOff ends the
 * subscriptions. These depend on character and theSocket, so both fields must stay set until the
 * listeners are removed.
 */
#include "extensions/characters/wearables/leg_cast.h"

#include "core/start/game_manager.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/character_data.h"
#include "extensions/characters/wearables/shoes.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

void TYELegCast::OnCreated() {
  TYInteractive::OnCreated();
  auto toy = Draggable();
  if (!Needs(toy, "its toy")) return SetEnabled(false);
  spriteRenderer = GetComponentBelow<SpriteRenderer>();
  // Not by the relay: as a form of something it is disabled before it would hear of the press.
  toy->OnPointerDown.Add(*this, &TYELegCast::ComeOff);
  toy->OnDestroyEvent.Add(*this, &TYELegCast::ComeOff);
  // Its wearer may hide it before its own start.
  TYSharing::Instance().onBeforeSave.Add(*this, &TYELegCast::BeforeSave);
  // BeforeSave shows even the cast of a sleeper, and this hides it again afterwards.
  TYSharing::Instance().onAfterSave.Add(*this, &TYELegCast::ChangeState);
  TYSharing::Instance().onAfterLoad.Add(*this, &TYELegCast::ChangeState);
}

// No socket tells a restored one whose it is.
void TYELegCast::OnStarted() {
  if (character || WearPreview::IsCopy(object) || Draggable()->HoldingSocket()) return;
  // A worn cast hangs below its wearer's body, so the controller above it is the wearer. A loose
  // one finds none and stays loose.
  auto wearer = GetComponentAbove<TYECharacterController>();
  if (!wearer) return;
  Follow(*wearer, wearer->socketData.shoes);
  ChangeState();
}

void TYELegCast::BeforeSave() {
  // A slot that is lifted for a frame gets its setting back first, so that the save doesn't keep
  // the passing value.
  ResetSocketSettings();
  if (character) SetActive(true);  // or else it would never start again
}

// ---- In the hand

void TYELegCast::OnOverSocketEnter(TYDraggableObject&, TYSocket& socket) {
  if (!IsShoeSlot(socket)) return;
  previewCast = preview.Show(socket.transform).GetComponent<TYELegCast>();
  // This gives the copy its slot. Without one, SetVisuals would return at once and ChooseFoot
  // couldn't pose it.
  previewCast->Preview_Set(socket);
  ChooseFoot(socket);
  fade.Out();
}

void TYELegCast::Preview_Set(TYSocket& socket) {
  theSocket = socket;
  Draggable()->ResetTransScaleAndRotationToDefault();
  // It hangs beside the slot, as a worn cast does, because SetVisuals reckons from the slot's own
  // local position.
  transform.SetParent(socket.transform.ParentPointer());
  TYUtilities::QuickSort(GetComponent<SortingGroup>(), 102);
  fade.Opaque();
}

void TYELegCast::SetPreview(const Ref<TYELegCast>& cast) {
  previewCast = cast;
  if (cast) cast->left = left;
}

void TYELegCast::OnOverSocketDrag(TYDraggableObject&, TYSocket& socket) {
  if (IsShoeSlot(socket) && previewCast) ChooseFoot(socket);
}

void TYELegCast::ChooseFoot(const TYSocket& socket) {
  // With the slot at x 2, a cast held at 2.3 goes on the left foot, and one at 1.7 or exactly 2 on
  // the other.
  left = socket.WorldPositionX() < WorldPositionX();
  if (!previewCast) return;
  previewCast->left = left;
  previewCast->SetVisuals();
}

void TYELegCast::OnOverSocketExit(TYDraggableObject&, TYSocket& socket) {
  if (!IsShoeSlot(socket)) return;
  ChooseFoot(socket);
  previewCast = nullptr;
  preview.End();
  KeepShoesIn(socket);
  fade.In();
}

static Routine LetSlotPushOutAgain(Ref<TYSocket> slot) {
  co_await NextFrame();
  if (slot) slot->DiscardLastItem = true;
}

// It may be dropped right after it has left. The routine is the game's, which goes on whatever becomes of the cast.
void TYELegCast::KeepShoesIn(TYSocket& slot) {
  // A slot that already pushes nothing out is left alone, or the routine would switch that on a
  // frame later.
  if (!slot.DiscardLastItem || TYSharing::Instance().BeforeSave()) return;
  slot.DiscardLastItem = false;
  liftedSlot = slot;
  TYGameManager::Instance()->StartRoutine(LetSlotPushOutAgain(slot));
}

void TYELegCast::ResetSocketSettings() {
  if (auto slot = std::exchange(liftedSlot, nullptr)) slot->DiscardLastItem = true;
}

// ---- On a leg

void TYELegCast::OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) {
  auto wearer = Wearer(socket).character;
  if (!IsShoeSlot(socket) || !wearer) return;
  Follow(*wearer, socket);
  socket.Remove(toy);
  Transform& body = *socket.transform.ParentPointer();
  transform.SetParent(&body);
  if (auto foot = toy.Physics()->SupportCollider()) foot->SetEnabled(false);
  // Each foot has room for one cast. An older one on the same foot of the same wearer starts to
  // drop and is then pushed upwards and sideways, by -300 in x from the left foot and 300 from the
  // other.
  for (auto& other : body.object.GetComponentsBelow<TYELegCast>()) {
    if (other == this || other->character != wearer || other->left != left) continue;
    other->Discard();
    other->Draggable()->Physics()->AddForce({left ? -300.f : 300.f, 500});
  }
  ChangeState();
}

void TYELegCast::Follow(TYECharacterController& wearer, const Ref<TYSocket>& slot) {
  // The old listeners go while the fields still name the old wearer and slot. On a first call both
  // are empty and nothing happens.
  SubscribeUnsubscribe(false);
  character = wearer;
  theSocket = slot;
  SubscribeUnsubscribe(true);
}

void TYELegCast::SubscribeUnsubscribe(bool subscribe) {
  if (!character || !theSocket) return;
  // One list serves both directions, so that each listener added here is also removed. A new event
  // belongs in this list.
  auto toggle = [&](auto& event, auto listener) {
    subscribe ? event.Add(*this, listener) : event.Remove(*this, listener);
  };
  toggle(character->OnStateChanged, &TYELegCast::ChangeState);
  toggle(character->OnBecameInvisible, &TYELegCast::ChangeState);
  toggle(character->OnBecameVisible, &TYELegCast::ChangeState);
  toggle(theSocket->OnDraggableEnterOverMe, &TYELegCast::ChangeShoesPreview);
  toggle(theSocket->OnDraggableExitOverMe, &TYELegCast::ChangeShoesOnExit);
  toggle(theSocket->OnReceivedObject, &TYELegCast::ChangeShoes);
}

void TYELegCast::ChangeState() {
  if (!character) return;
  // A sleeper's cast is hidden and not posed. Waking up brings it back through the same event.
  bool isAwake = character->charState() != CharState::Sleeping;
  SetActive(isAwake);
  if (!isAwake) return;
  TYUtilities::QuickSort(GetComponent<SortingGroup>(), 101);
  SetVisuals();
  ToggleShoes(false);
}

// In the space of the body, so that it also fits who is mirrored, or tilted on somebody's arm.
void TYELegCast::SetVisuals() {
  auto wearer = GetComponentAbove<TYECharacterController>();
  auto data = TYECharacterDataHolder::Get();
  if (!wearer || !theSocket || !data || Draggable()->HoldingSocket()) return;
  auto pose = data->GetDataOnly(*wearer, left ? "leftShoe" : "rightShoe");
  if (!pose) return;
  // The pose holds an offset and a rotation, to which the cast adds its own angle for standing or
  // sitting: 10 degrees in the data and -5 for the cast give 5.
  float degrees = (*pose)[1].z;
  if (wearer->charState() == CharState::Standing) degrees += left ? leftRotationStanding : rightRotationStanding;
  if (wearer->charState() == CharState::Sitting) degrees += left ? leftRotationSitting : rightRotationSitting;
  const Transform& slot = theSocket->transform;
  transform.SetLocalScale(slot.LocalScale());
  // The offset grows with the slot's scale. With the slot at x 0 and a scale of 0.7, an offset of
  // 0.2 puts the cast at 0.14.
  transform.SetLocalPosition(slot.LocalPosition() + (*pose)[0] * slot.LocalScale());
  SetLocalRotation(degrees);
  if (spriteRenderer) spriteRenderer->flipX = !left;
  Draggable()->Physics()->UpdateDragCollider();
}

void TYELegCast::ComeOff() {
  // Presses and destruction both lead here, so a cast that nobody wears must pass through
  // unchanged.
  if (!character) return;
  // The shoe has to reappear before the reference to it is cleared, or it would keep its scale of
  // zero.
  ToggleShoes(true);
  SubscribeUnsubscribe(false);
  character = nullptr;
  theSocket = nullptr;
  shoes = nullptr;
  if (spriteRenderer) spriteRenderer->flipX = false;
  transform.SetLocalScale({1, 1, 1});
  transform.SetRotation({});
  SwitchToyColliders(*Draggable(), true);
  RefitToyColliders(*Draggable());
}

void TYELegCast::Discard() {
  TYUtilities::FreeTransform(*this);
  ComeOff();
  Draggable()->BeginDrop();
}

// ---- The shoe below it, which it knows only when a pair was being tried on as another cast came

void TYELegCast::ToggleShoes(bool show) {
  // Only the picture on the cast's own foot shrinks to nothing, and the other shoe stays visible.
  // Without known shoes this does nothing.
  auto shoe = !shoes ? nullptr : left ? shoes->shoesStates.LeftRenderer : shoes->shoesStates.RightRenderer;
  if (shoe) shoe->transform.SetLocalScale(show ? Vector3{1, 1, 1} : Vector3{});
}

void TYELegCast::ChangeShoesPreview(TYSocket& slot, TYDraggableObject& held, Vector2) {
  if (!held.GetComponent<TYELegCast>()) return;
  for (auto& pair : slot.GetComponentsBelow<TYEShoes>()) {
    if (!WearPreview::IsCopy(pair->object)) continue;
    // The shoe hidden so far is shown before the reference moves on to the new pair. Otherwise
    // nothing here would bring it back.
    ToggleShoes(true);
    shoes = pair;
    return ToggleShoes(false);
  }
}

void TYELegCast::ChangeShoes(TYSocket& slot, TYDraggableObject& toy) {
  if (!shoes || !toy.GetComponent<TYELegCast>() || !slot.FirstChild()) return;
  ToggleShoes(true);
  // The pair in the slot takes the place of the one tried on. If the first child is no shoe, the
  // reference becomes empty and the next call has no effect.
  shoes = slot.FirstChild()->GetComponentBelow<TYEShoes>();
  ToggleShoes(false);
}

}
