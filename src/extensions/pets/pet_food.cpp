/*
 * Moves food from a bag to a bowl and from the bowl to a mouth, driven by hover events. Held over
 * a bowl, the bag tips in a routine, whose end moves the bag one state on and calls addFood; held
 * at a mouth, the bowl loses a portion after each eatDelay. In the bowl _currentState counts the
 * portions inside, in the bag those poured out, so reaching states.size() means full for one and
 * used up for the other. A used-up bag goes through StartReset and respawn, which cancel or
 * replace the calls still waiting.
 */
#include "extensions/pets/pet_food.h"

#include "core/motions.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/toys/sprites.h"
#include "engine/effects/particle_renderer.h"
#include "extensions/characters/wearables/wearing.h"
#include "extensions/food/eating.h"

namespace Tillory::Extensions {

// ---- The bowl

void TYEPetFoodBowl::OnStarted() {
  mouthSocket.name = animalMouthTag;
  charMouthSocket.ToDefault(TYTagsDefinitions::DefaultHoverTags::CharMouth);
  if (psInst) eatEffect = psInst->ParticleSystem();
  // Later code follows these references unchecked and takes the size as the bowl's capacity, so
  // empty entries must go before the count.
  std::erase(states, nullptr);
  // Counts the portions that are on, and the count then serves as the index of the next one. That
  // fits as long as they are the lowest: with the first two on, addFood goes on at index 2.
  for (auto& portion : states) _currentState += portion->object.IsActiveSelf();
  _hasFood = _currentState > 0;
  if (auto toy = Draggable()) toy->OnDestroyEvent.Add(*this, &TYEPetFoodBowl::Reset);
}

void TYEPetFoodBowl::addFood(const Ref<Sprite>& sprite) {
  if (_currentState >= states.size()) return;
  // Uses the old count as index and then raises it: with one portion in, index 1 is shown and the
  // count becomes 2.
  SpriteRenderer& portion = *states[_currentState++];
  if (sprite) {
    portion.sprite = sprite;
    SetSpritesInChildren(portion.object, sprite);
  }
  portion.object.SetActive(true);
  _hasFood = true;
  _pourAudio.Play();
}

void TYEPetFoodBowl::SetSpritesInChildren(SceneObject& go, const Ref<Sprite>& sprite) {
  for (Transform* child : go.transform.Children()) {
    child->object.SetActive(true);
    if (auto picture = child->GetComponent<SpriteRenderer>()) picture->sprite = sprite;
  }
}

void TYEPetFoodBowl::OnOverHoverHold(TYDraggableObject&, TYHovering& region) {
  // canEat stays false while a bite is waiting, so the repeated hold events start just one call
  // per portion.
  if (!canEat || !_hasFood || (region.hoverTag != mouthSocket && region.hoverTag != charMouthSocket)) return;
  canEat = false;
  CallLater("removeFood", eatDelay);
}

void TYEPetFoodBowl::removeFood() {
  canEat = true;
  _hasFood = _currentState > 0;
  if (!_hasFood) return;
  // Takes the topmost portion, the reverse of addFood: a count of 2 falls to 1 and index 1 goes
  // dark. The check above keeps the unsigned count from wrapping below 0.
  states[--_currentState]->object.SetActive(false);
  _eatAudio.Play();
  if (eatEffect) eatEffect->Play();
}

void TYEPetFoodBowl::OnOverHoverExit(TYDraggableObject&, TYHovering&) {
  // Leaving early drops the bite under way, so a portion needs the whole eatDelay without a break.
  CancelCalls("removeFood");
  if (eatEffect) eatEffect->Stop();
  _eatAudio.Stop();
  canEat = true;
}

void TYEPetFoodBowl::Reset() {
  // Otherwise a bite still waiting could take a portion from a bowl filled again.
  CancelCalls("removeFood");
  _currentState = 0;
  for (auto& portion : states) portion->object.SetActive(false);
  canEat = true;
  _hasFood = false;
}

// ---- The bag

void TYEPetFood::OnStarted() {
  if (!Fill(_draggable)) return TYCDebugLogDisplayer::OwnPrinterError("[PetFood]Required draggable missing!");
  _draggable->OnDestroyEvent.Add(*this, &TYEPetFood::ResetState);
  if (psInstance) _pourPS = psInstance->ParticleSystem();
  if (_pourPS) {
    if (auto renderer = psPourTexture ? _pourPS->GetComponent<ParticleRenderer>() : nullptr) {
      renderer->sprites = {psPourTexture};
      _pourPS->transform.SetLocalEulerAngles({0, 235, 270});
    }
    // One pour lasts as long as one portion and then ends by itself.
    _pourPS->main.duration = stateChangeInterval;
    _pourPS->main.loop = false;
  }
  _initialWorldPosition = WorldPosition3();
  initialOrder = _draggable->SortingOrder();
  auto below = transform.Parent();
  bool isAtRest = _draggable->Physics()->Kinematic() && !_draggable->HoldingSocket();
  // A parent that is itself on a toy could be carried off, so it is not kept as the place to
  // return to.
  if (below && isAtRest && !below->GetComponentAbove<TYDraggableObject>()) initialParent = below;
  std::erase(states, nullptr);
  for (size_t state = 0; state < states.size(); ++state) {
    // If several states are on, the last one counts; if none is, the bag is full.
    if (states[state]->object.IsActiveSelf()) _currentState = state;
  }
}

void TYEPetFood::OnOverHoverHold(TYDraggableObject& toy, TYHovering& region) {
  if (region.hoverTag != container.hoverTag || !_draggable || !toy.Sprites()) return;
  // _hover is set once tipping has begun, so from the next event on the pictures stay at the bowl
  // while the toy follows the finger.
  if (_hover) toy.Sprites()->SetWorldPosition(_hover->WorldPosition() + offset);
  if (!_bowl) _bowl = region.GetComponentAbove<TYEPetFoodBowl>();
  // One tipping at a time. When it has ended and the bag is still over the bowl, the next event
  // starts another portion.
  if (!_bowl || _currentState >= states.size() || tipping.IsRunning() || _bowl->isFull()) return;
  _hover = region;
  tipping = StartRoutine(TipOver());
}

Routine TYEPetFood::TipOver() {
  co_await TurnTo(_draggable->Sprites(), 85, stateChangeInterval);
  TweenComplete();
}

// Another bag may have filled the bowl meanwhile.
void TYEPetFood::TweenComplete() {
  if (!_bowl || _bowl->isFull() || _currentState >= states.size()) return;
  if (_pourPS) _pourPS->Play();
  // Comes before GetFoodSprite, which reads the new state: the first pour from a full bag takes
  // sprite 1, and sprite 0 serves as the fallback.
  ShowState(_currentState + 1);
  _bowl->addFood(GetFoodSprite());
  // Leaves the last pour time to finish before the bag vanishes.
  if (IsUsedUp()) CallLater("StartReset", stateChangeInterval);
  if (resetAfterEachState) reset();
}

Ref<Sprite> TYEPetFood::GetFoodSprite() const {
  auto& sprites = bowlFoodStateSprites;
  if (_currentState < sprites.size() && sprites[_currentState]) return sprites[_currentState];
  return sprites.empty() ? nullptr : sprites.front();
}

void TYEPetFood::OnOverHoverExit(TYDraggableObject&, TYHovering& region) {
  if (region.hoverTag != container.hoverTag) return;
  _hover = nullptr;
  reset();
}

// It stands up again.
void TYEPetFood::reset() {
  if (!_draggable) return;
  if (_pourPS) _pourPS->Stop(), _pourPS->Clear();
  // The handle is emptied too, so that a new tipping can begin.
  StopRoutine(std::exchange(tipping, {}));
  _bowl = nullptr;
  if (auto sprites = _draggable->Sprites()) {
    // Over the bowl the pictures were moved and turned apart from the toy. They go back before the
    // colliders are fitted to them.
    sprites->SetLocalPosition({});
    sprites->SetLocalRotation(0);
  }
  RefitToyColliders(*_draggable);
}

// It is empty, and vanishes from wherever it has been put since.
void TYEPetFood::StartReset() {
  reset();
  // The bag leaves the hand and its socket before it is switched off, so neither still holds it
  // while it is away.
  TYCameraManager::Instance()->DropDraggable(*_draggable);
  if (auto socket = _draggable->HoldingSocket()) socket->Remove(_draggable);
  SetActive(false);
  respawnAfter ? CallLater("respawn", respwanInterval) : respawn();
}

void TYEPetFood::respawn() {
  // Also cancels a waiting respawn, so one brought forward by a save does not happen twice.
  ResetState();
  transform.SetParent(initialParent ? &*initialParent : nullptr);
  SetActive(true);
  _draggable->ResetTransScaleAndRotationToDefault();
  RefitToyColliders(*_draggable);
  // The bag is already full, active and in its default shape here, so that is how it is handed
  // over.
  if (destroyWhenEmpty) return _draggable->DestroyMe();
  _draggable->RestoreIgnoredCollidersFromInterval();
  _draggable->UpdateSorting(initialOrder, SpriteLayer::S_INTERACTIVE);
  // Without a resting place it falls from where it began; otherwise it is fixed there again, as it
  // was at the start.
  if (!initialParent) return _draggable->BeginDrop();
  _draggable->StopFalling();
  _draggable->Physics()->SetKinematic(true);
  _draggable->SetCurrentPlacementParent(initialParent->GetComponent<TYPlacementCollider>());
}

// No save holds the wait.
void TYEPetFood::OnBeforeSave() {
  // Brings forward the StartReset that is still waiting. If that respawns at once, the state is 0
  // again and the next line does nothing.
  if (IsUsedUp() && Active()) StartReset();
  if (IsUsedUp()) respawn();
}

void TYEPetFood::ResetState() {
  CancelCalls("StartReset");
  CancelCalls("respawn");
  transform.SetPosition(_initialWorldPosition);
  ShowState(0);
}

// Takes states.size() as well: no picture matches, so all go off and IsUsedUp becomes true.
void TYEPetFood::ShowState(size_t state) {
  _currentState = state;
  for (size_t each = 0; each < states.size(); ++each) states[each]->object.SetActive(each == state);
}

}
