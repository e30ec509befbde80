/*
 * Keeps food as a countdown of states, which bites, cutlery and cooking move along. A mouth
 * reaches ConsumeFood through OnOverHoverHold and BiteAt, cutlery through GetItem, and
 * UpdateSprite turns the new state into a picture or a set of pieces. Cooking either tints the
 * food over a second or uses up one state. Cooking and lying alone on a plate both switch the
 * collider off, so each checks the other before switching it on again.
 */
#include "extensions/food/food_item.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/pool/pool_manager.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/sound/sound_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/effects/particle_system.h"
#include "engine/time/timed.h"
#include "extensions/behaviours/pictures/effect_copy.h"
#include "extensions/stacking/sprite_manager.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

static constexpr Color cookedFoodColor{0.7f, 0.5f, 0.4f, 1};

void TYEFoodItem::OnCreated() {
  // An object without a toy of its own skips the base set-up and these handlers; its bites come
  // through CallOnOverHoverHold.
  if (Fill(draggableObject)) {
    TYInteractive::OnCreated();
    draggableObject->OnDestroyEvent.Add(*this, &TYEFoodItem::HandleDestroy);
    draggableObject->OnRemovedFromSocket.Add(*this, &TYEFoodItem::HandleLeftSocket);
    draggableObject->bonusOrderWhenHeld = 200;
  }
  if (foodSprites.empty() && foodSceneObjects.empty() && Picture()) foodSprites = {Picture()->sprite};
  // Only -1 asks for a starting state; another value set beforehand is kept.
  if (currentState == -1) currentState = respawnFull ? WholeState() : 0;
  if (currentState >= 0) UpdateSprite();
}

int TYEFoodItem::WholeState() const {
  // Pieces count before sprites: four of them give 3. With neither list filled the result is -1,
  // as the cast comes before the subtraction.
  return static_cast<int>(foodSceneObjects.empty() ? foodSprites.size() : foodSceneObjects.size()) - 1;
}

Ref<SpriteRenderer> TYEFoodItem::Picture() {
  auto sprites = draggableObject ? draggableObject->Sprites() : nullptr;
  return sprites ? sprites->MainSprite() : GetComponentBelow<SpriteRenderer>(true);
}

void TYEFoodItem::UpdateSprite() {
  // The sprites run from whole to nearly gone while the state counts down, so the index is turned
  // round: of four sprites, state 3 shows index 0 and state 1 shows index 2.
  int shown = static_cast<int>(foodSprites.size()) - 1 - currentState;
  if (auto picture = Picture(); picture && shown >= 0 && currentState >= 0) {
    picture->sprite = foodSprites[static_cast<size_t>(shown)];
    if (auto looks = GetComponent<TYESpriteManager>(); looks && looks->onDrag) looks->onDrag = picture->sprite;
  }
  for (int index = 0; auto& piece : foodSceneObjects) {
    // State 1 leaves pieces 0 and 1 visible; -1 would hide them all.
    ShowThing(piece, index <= currentState);
    ++index;
  }
}

// ---- Eating

void TYEFoodItem::OnOverHoverHold(TYDraggableObject& toy, TYHovering& hovering) {
  TYCDebugLogDisplayer::OwnPrinter(hovering.hoverTag.name);
  if (!IsEdible() || !IsMouth(hovering)) return;
  if (shrink) return Shrink();
  if (hovering.GetHoverTime(toy) <= consumeDelay) return;
  // Starts the wait over, so that the next bite needs another full consumeDelay.
  toy.ResetHoverTime();
  BiteAt(hovering);
}

void TYEFoodItem::CallOnOverHoverHold(TYHovering& hover) {
  // The toy may be further up, such as the cone under a scoop, and its hover time is then the one
  // that counts.
  if (auto toy = GetComponentAbove<TYDraggableObject>()) OnOverHoverHold(*toy, hover);
}

void TYEFoodItem::Shrink() {
  auto picture = Picture();
  if (!Needs(picture, "its picture")) return;
  Vector3 smallest{0.2f, 0.2f, 0.2f}, scale = picture->transform.LocalScale();
  // Here consumeDelay is a speed. From scale 1 the distance to the smallest is about 1.39, so 1.5
  // takes a little over 0.9 seconds of holding. Lerp by step / left moves exactly one step, which
  // keeps the speed even.
  float left = Distance(scale, smallest), step = consumeDelay * Clock::FrameSeconds();
  if (left > step) return picture->transform.SetLocalScale(Lerp(scale, smallest, step / left));
  // Full size again before it leaves, or it would come back tiny.
  picture->transform.SetLocalScale({1, 1, 1});
  DestroyMe();
}

void TYEFoodItem::BiteAt(TYHovering& mouth) {
  if (currentState < 0) return;
  // A last sip from a cup that stays gives no crumbs, but still goes on to ConsumeFood, so
  // OnConsumed is raised.
  bool isEmptyCup = cookType == CookType::Drink && currentState == 0 && !destroyAfterLastState;
  if (!isEmptyCup) ShowCrumbsAt(mouth, eatParticleColor);
  ConsumeFood(false);
}

void TYEFoodItem::ConsumeFood(bool silent) {
  currentState = std::max(currentState - 1, -1);
  if (currentState >= 0) {
    UpdateSprite();
    size_t states = std::max<size_t>(foodSprites.empty() ? foodSceneObjects.size() : foodSprites.size(), 1);
    // With four sprites the first bite goes from state 3 to 2 and reports 0.25; state 0 reports
    // 0.75. The bite after that raises OnConsumed instead.
    OnStateChanged(1 - static_cast<float>(currentState + 1) / static_cast<float>(states));
    if (!silent) PlayConsumingSound();
    return;
  }
  OnConsumed(*this);
  // UpdateSprite has not run for -1, so the picture of state 0 stays.
  if (!destroyAfterLastState) return;
  if (!silent) PlayConsumingSound();
  // Made ready for its return first, then taken from finger and socket, and destroyed last.
  Reset(respawnFull ? 0 : WholeState());
  if (draggableObject) {
    TYCameraManager::Instance()->DropDraggable(*draggableObject);
    if (auto socket = draggableObject->HoldingSocket()) socket->Discard(draggableObject);
  }
  destroyForever ? DestroyUnsaved(object) : DestroyMe();
}

void TYEFoodItem::PlayConsumingSound() {
  auto sounds = TYSoundManager::Instance();
  if (!sounds) return;
  if (stopPlayingSound && audioController) audioController->Stop();
  // Custom without a clip falls back to the sound manager's choice for the kind.
  bool isOwn = generalConsumeSound == GeneralConsumingSound::Custom && customConsumeSound;
  audioController = isOwn ? sounds->Play(customConsumeSound, 1) : sounds->Play(generalConsumeSound, {.volume = -1.f});
}

Ref<Sprite> TYEFoodItem::GetItem(bool silent) {
  // The pool hides the pictures of what is yet to come back.
  bool isAway = draggableObject && draggableObject->Sprites() && !draggableObject->Sprites()->Active();
  // Checked before eating, so that cutlery gets no bite from food that is eaten up, inactive or
  // hidden.
  if (currentState < 0 || !Active() || isAway) return nullptr;
  ConsumeFood(silent);
  return foodSprite;
}

Ref<AudioClip> TYEFoodItem::GetFoodSound() const {
  bool isOwn = generalConsumeSound == GeneralConsumingSound::Custom && customConsumeSound;
  return isOwn ? customConsumeSound : ConsumingClip(generalConsumeSound);
}

void TYEFoodItem::Reset(int bitesTaken) {
  // Must come before the colours are reset, or a running Cook would go on tinting the raw food.
  EndCooking();
  isCooked = false;
  // One bite taken from four states gives 2. Food that must be cooked first ignores bitesTaken and
  // is whole, since it is raw again.
  currentState = WholeState() - (eatOnlyIfCooked ? 0 : bitesTaken);
  if (shrink && Picture()) Picture()->transform.SetLocalScale({1, 1, 1});
  UpdateSprite();
  if (draggableObject && draggableObject->Sprites()) draggableObject->Sprites()->ResetColors();
}

void TYEFoodItem::HandleDestroy() {
  if (destroyForever) DestroyUnsaved(object);
  if (respawnFull) return Reset(0);
  // Without respawnFull it comes back in its last state, not whole.
  currentState = 0;
  UpdateSprite();
}

// ---- Cooking

void TYEFoodItem::CookFood(bool withParticle) {
  if (isCooked || isCooking) return;
  if (cookType == CookType::CookWithColor) {
    // Set before the tint begins, so a second call returns at once and the food already counts as
    // edible.
    isCooked = true;
    if (object.IsActive()) {
      isCooking = true;
      Timed::Start(Cook(), Text("cookfood", InstanceId()));  // it goes on behind an oven's door
    } else {
      FinishCooking();
    }
  } else if (cookType == CookType::CookWithSprite) {
    isCooked = true;
    // Cooking uses up a state: the first sprite is the raw one, the second the cooked one.
    // OnStateChanged is raised as for a bite, but no sound is played.
    ConsumeFood(true);
    OnCooked(*this);
  }
  if (withParticle) PlayCookingParticleSystem();
}

Routine TYEFoodItem::Cook() {
  SetTouchable(false);
  PlayCookingParticleSystem();
  co_await Over(1, [this](float share) { Tint(Lerp(Color(), cookedFoodColor, share)); });
  // Has to stay the last step, because EndCooking kills the timer under this routine's own tag.
  FinishCooking();
}

void TYEFoodItem::OnBeforeSave() {
  // Jumps to the end, so that no half-tinted, untouchable food is saved.
  if (isCooking) FinishCooking();
}

void TYEFoodItem::FinishCooking() {
  EndCooking();
  Tint(cookedFoodColor);
  OnCooked(*this);
}

void TYEFoodItem::EndCooking() {
  // Does nothing unless cooking is under way, so Reset may call it at any time.
  if (!std::exchange(isCooking, false)) return;
  Timed::Kill(Text("cookfood", InstanceId()));
  SetTouchable(!isStuckToPlate);
}

void TYEFoodItem::Tint(Color color) {
  if (draggableObject && draggableObject->Sprites()) return draggableObject->Sprites()->TintColors(color);
  if (auto picture = Picture()) picture->color = color;
}

void TYEFoodItem::SetTouchable(bool touchable) {
  auto physics = draggableObject ? draggableObject->Physics() : nullptr;
  if (physics && physics->DraggableCollider()) physics->DraggableCollider()->SetEnabled(touchable);
}

void TYEFoodItem::PlayCookingParticleSystem() {
  auto pool = TYPoolManager::Instance();
  auto steam = pool ? ShowEffect(pool->cookParticle, WorldPosition3(), {.seconds = 5.f}) : nullptr;
  if (!steam) return;
  if (auto toy = GetComponentAbove<TYDraggableObject>()) {
    for (auto& renderer : steam->GetComponentsBelow<Renderer>(true)) renderer->sortingOrder = toy->SortingOrder();
  }
  auto system = steam->GetComponentBelow<ParticleSystem>();
  if (!system) return;
  Rectangle bounds = TYUtilities::CalculateBoundsFromRenderers(*this);
  // The radius of an edge is half its length: food 2 wide gets 1.
  if (system->shape.type == ParticleShapeType::SingleSidedEdge) system->shape.radius = bounds.width / 2;
  steam->transform.SetPosition({bounds.x, bounds.y - bounds.height / 2, 0});
  // Placed beside the food, not below it, so the steam doesn't shrink or hide with it.
  steam->transform.SetParent(transform.Parent());
}

// ---- Alone on a plate

void TYEFoodItem::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  if (!isOnlyFood || socket.socketTag.name != plateTag || !IsEdible()) return;
  TYCDebugLogDisplayer::OwnPrinter("CALLED");
  isStuckToPlate = true;
  SetTouchable(false);
  socket.draggableIgnoreInterogations.Add(*this, &TYEFoodItem::SocketIgnoreDraggables);
  socket.OnRemovedObject.Add(*this, &TYEFoodItem::HandleSocketRemove);
}

bool TYEFoodItem::SocketIgnoreDraggables(TYDraggableObject& toy, Vector2) {
  // True makes the plate ignore the toy; things without a TYEFoodItem of their own are not refused
  // here.
  return static_cast<bool>(toy.GetComponent<TYEFoodItem>());
}

void TYEFoodItem::HandleSocketRemove(TYSocket& socket, TYDraggableObject&) {
  socket.draggableIgnoreInterogations.Remove(*this, &TYEFoodItem::SocketIgnoreDraggables);
  socket.OnRemovedObject.Remove(*this, &TYEFoodItem::HandleSocketRemove);
}

void TYEFoodItem::HandleLeftSocket() {
  // If it is still cooking, the collider stays off and EndCooking switches it on later.
  if (std::exchange(isStuckToPlate, false)) SetTouchable(!isCooking);
}

}
