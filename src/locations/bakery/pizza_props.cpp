/*
 * Holds the mill and the bottle that put things on a pizza, a socket that takes only pizzas, and
 * two pictures to tap. Mill and bottle both end in the pizza's AddIngredient, and only while it is
 * not cooked. The mill works in one routine for as long as it is held. The bottle works in delayed
 * calls that can outlast the grip on it, so it compares its count of handovers to learn whether it
 * is still in the same hand.
 */
#include "locations/bakery/pizza_props.h"

#include "core/motions.h"
#include "core/rest.h"
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "locations/bakery/pizza.h"

namespace Tillory::Custom {

namespace Bakery {

// ---- The mill

void TYCPizzaIngredientsHandler::OnStarted() {
  if (!psInstantiator) FillFromCildren(psInstantiator);
  // The effect lasts as long as the wait before the next Grind.
  if (auto effect = psInstantiator ? psInstantiator->ParticleSystem() : nullptr) effect->main.duration = psDuration;
  RestsHere(*grinderHandle);
}

void TYCPizzaIngredientsHandler::OnPointerHold(Sender, Vector2) {
  // One routine for each hold, however often this is called, and therefore one ingredient.
  if (!handleAnimation.IsRunning()) handleAnimation = StartRoutine(PlayHandleAnimation());
}

Routine TYCPizzaIngredientsHandler::PlayHandleAnimation() {
  constexpr float step = 0.5f;
  co_await NextFrame();
  Grind();
  double end = Clock::Now() + psDuration;
  auto pizza = pizzaDoughSocket->GetComponentBelow<TYCCreatePizzaHandler>();
  // Before the loop, so that a long hold adds its ingredient once.
  if (pizza && !pizza->cooked) pizza->AddIngredient(ingredient);
  for (;;) {
    // Looked at every half second only, so a new round starts at the first look after the end:
    // with a psDuration of 1.2 at about 1.5 seconds, and again at about 3.
    if (Clock::Now() > end) {
      end = Clock::Now() + psDuration + 0.1f;
      Grind();
    }
    // Changing the sign of its height mirrors the handle, which stands for half a turn.
    grinderHandle->SetLocalScale({1, -grinderHandle->LocalScale().y, 1});
    co_await Seconds(step);
  }
}

void TYCPizzaIngredientsHandler::Grind() {
  audioController.Play();
  if (psInstantiator) psInstantiator->Play();
}

void TYCPizzaIngredientsHandler::OnPointerUp(Sender, Vector2) {
  // The loop has no end of its own and must be stopped here. The handle may be mirrored just then,
  // so it is put back to its rest.
  StopRoutine(handleAnimation);
  PutAtRest(*grinderHandle);
  if (psInstantiator) psInstantiator->Stop();
  audioController.Stop();
}

// ---- The bottle

void TYCPizzaSauceHandler::OnStarted() { sauce->SetActive(true); }

void TYCPizzaSauceHandler::OnOverHoverHold(TYDraggableObject&, TYHovering& hover) {
  if (hover.hoverTag == hoverTag.hoverTag) sauce->SetActive(true);
}

void TYCPizzaSauceHandler::OnOverSocketEnter(TYDraggableObject&, TYSocket& socket) {
  // A pending AddIngredient means that it is pouring already, and one pour must not begin inside
  // another.
  if (!socket.HasTag(socketTag.socketTag) || !sauce->IsActiveSelf() || HasCalls("AddIngredient")) return;
  auto pizza = socket.GetComponentAbove<TYCCreatePizzaHandler>();
  if (!pizza || pizza->cooked) return;
  constexpr float seconds = 0.5f;
  _pizzaHandler = pizza;
  auto& bottle = *Draggable();
  handovers = bottle.Handovers();
  // Held still over the dough while it tips; Reset lets it go again.
  bottle.lockPosition = true;
  if (auto* place = bottle.ContainsSocketTag(socket.socketTag))
    bottle.SetWorldPosition(socket.WorldPosition() + place->offset);
  tipping = StartRoutine(TurnTo(*this, 30, seconds, Ease::easeOutExpo));
  // It tips for half a second, pours, and after one second the pizza has its sauce.
  CallLater("RotationComplete", seconds);
  CallLater("AddIngredient", 2 * seconds);
}

// Let go before that, it is on its way home: the sauce still comes, as it was promised.
void TYCPizzaSauceHandler::RotationComplete() {
  if (Draggable()->Handovers() != handovers) return;
  if (psInstance) psInstance->Play();
  PlaySound(sound);
}

void TYCPizzaSauceHandler::AddIngredient() {
  // Before the check of the hand, so that the sauce arrives even if the bottle was let go. The
  // pizza may have been baked or be gone by now.
  if (_pizzaHandler && !_pizzaHandler->cooked) _pizzaHandler->AddIngredient(ingredient);
  if (Draggable()->Handovers() != handovers) return;
  sauce->SetActive(false);
  Reset();
}

void TYCPizzaSauceHandler::OnPointerUp(Sender, Vector2) { Reset(); }

void TYCPizzaSauceHandler::Reset() {
  // Stopped before the bottle is set upright, or the routine would go on tipping it. The delayed
  // calls are left alone on purpose of the rule above: cancelling AddIngredient here would lose
  // the sauce of a bottle let go early.
  StopRoutine(tipping);
  if (psInstance) psInstance->Stop();
  SetWorldRotation(0);
  Draggable()->lockPosition = false;
  sauce->SetActive(true);
  Draggable()->DestroyMe();
}

// ---- Where only pizzas go

void TYCBkaeryAcceptOnlyPizzaSocket::OnCreated() { Guard(GetComponent<TYSocket>()); }

bool TYCBkaeryAcceptOnlyPizzaSocket::IgnoreThis(TYDraggableObject& toy, Vector2) {
  // True turns the toy away. The handler has to be on the toy itself, not on something below it.
  return !toy.GetComponent<TYCCreatePizzaHandler>();
}

}

// ---- On the wall

void TYCPizzaRoomChangePizzas::OnPointerDown(Sender, Vector2) {
  auto picture = GetComponentBelow<SpriteRenderer>(true);
  if (sprites.empty() || !Needs(picture, "a picture")) return;
  // With three sprites 0, 1, 2 is followed by 0, and a negative index counts as 0, so that 1 comes
  // next. The check for an empty list also keeps the division from being by zero.
  currentIndex = (std::max(currentIndex, 0) + 1) % static_cast<int32_t>(sprites.size());
  picture->sprite = sprites[static_cast<size_t>(currentIndex)];
}

void TYCBakeryPizzaAnimation::OnStarted() {
  // Taken before the first pull: each way back ends exactly at these values.
  pizzaDefaultPosition = pizzaSlice->LocalPosition();
  cheeseDefaultScale = cheese->LocalScale().y;
  RestsHere(*pizzaSlice);
  RestsHere(*cheese);
}

void TYCBakeryPizzaAnimation::OnPointerDown(Sender, Vector2) {
  // A tap while it moves is ignored, so two routines never pull at the same slice.
  if (!pizzaAnimation.IsRunning()) pizzaAnimation = StartRoutine(StartAnimation());
}

Routine TYCBakeryPizzaAnimation::StartAnimation() {
  constexpr int pulls = 3;
  constexpr float seconds = 0.6f;
  // Six moves of 0.6 seconds, 3.6 in all: the even ones go from 0 to 1, the odd ones from 1 back
  // to 0, so it ends where it began.
  for (int i = 0; i < 2 * pulls; ++i) {
    bool isOut = i % 2 == 0;
    co_await Over(seconds, [this, isOut](float share) {
      float way = isOut ? share : 1 - share;
      pizzaSlice->SetLocalPosition(Lerp(pizzaDefaultPosition, pizzaEndPosition, way));
      cheese->SetLocalScale({1, Lerp(cheeseDefaultScale, cheeseEndScale, way), 1});
    });
  }
}

}
