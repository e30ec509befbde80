#include "locations/apartment/kitchen_appliances.h"

#include "core/listen_once.h"
#include "core/reports/logging.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/machines/state_machine.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/food_item.h"
#include "extensions/stacking/stackable.h"

namespace Tillory::Custom::Apartment {

static bool HasWordInName(const TYDraggableObject& toy, std::initializer_list<std::string_view> words) {
  return std::ranges::any_of(words, [&](auto word) { return toy.object.name.find(word) != std::string::npos; });
}

// ---- The oven

static bool IsCakeMould(const TYDraggableObject& toy) { return HasWordInName(toy, {"mold"}); }

void TYCApartmentOven::OnStarted() {
  auto door = clickableObjectR.Target();
  auto clickable = door ? door->GetComponent<TYClickableObject>() : nullptr;
  if (!Needs(ovenSocket, "ovenSocket") || !Needs(clickable, "clickableObjectR")) return;
  if (door->transform.ChildCount() > 0) doorColl = door->transform.Children()[0]->GetComponent<BoxCollider>();
  doorFrames = door->GetComponent<Extensions::TYEClickObjectAnimation>();
  if (auto face = timerSRR.Target()) timerSR = face->GetComponent<SpriteRenderer>();
  clickable->OnPointerDown.Add(*this, &TYCApartmentOven::ClickableObject_OnPointerDown);
  ovenSocket->draggableIgnoreInterogations.Add(*this, &TYCApartmentOven::IsShut);
  HearComingAndGoing(*ovenSocket, *this, &TYCApartmentOven::OvenSocket_OnReceivedObject,
                     &TYCApartmentOven::OvenSocket_OnRemovedObject);
  baking = ovenSocket->FirstToy();  // it may have been saved while it was locked in
  Rest();
}

void TYCApartmentOven::OvenSocket_OnReceivedObject(Sender, TYDraggableObject& toy) {
  if (!toy.GetComponent<Extensions::TYEFoodItem>() && !IsCakeMould(toy)) ovenSocket->Discard(toy);
}

void TYCApartmentOven::OvenSocket_OnRemovedObject(Sender, TYDraggableObject& toy) {
  if (baking == toy) StopTimer();
}

void TYCApartmentOven::ClickableObject_OnPointerDown() {
  // Frames that still run let a second finger's press pass, and so must the oven.
  if (doorFrames && doorFrames->isPlaying && doorFrames->inverse != isOpen) return;
  isOpen = !isOpen;
  auto item = ovenSocket->FirstToy();
  if (isOpen || !item) return;
  auto food = item->GetComponent<Extensions::TYEFoodItem>();
  if ((!food || food->isCooked) && !IsCakeMould(*item)) return;
  if (!Needs(timerSR, "timerSRR") || !Needs(timerSprites.size() >= 3, "three timerSprites")) return;
  StopTimer();
  baking = item;
  ShowGlow(true);
  timer = StartRoutine(StartTimer());
}

Routine TYCApartmentOven::StartTimer() {
  co_await Seconds(0.2f);
  Lock(true);
  aud.KeepPlaying();
  for (size_t face : {0, 1}) {
    if (timerSR) timerSR->sprite = timerSprites[face];
    co_await Seconds(2);
  }
  auto item = baking;
  Rest();
  if (item) Cook(*item);
}

void TYCApartmentOven::Cook(TYDraggableObject& item) {
  if (auto food = item.GetComponent<Extensions::TYEFoodItem>()) return food->CookFood(true);
  if (auto machine = item.GetComponent<StateMachine>()) machine->Send("isTrue");
}

void TYCApartmentOven::StopTimer() {
  StopRoutine(std::exchange(timer, {}));
  Rest();
}

void TYCApartmentOven::Rest() {
  if (timerSR && timerSprites.size() >= 3) timerSR->sprite = timerSprites[2];
  ShowGlow(false);
  aud.Stop();
  Lock(false);
  baking = nullptr;
}

void TYCApartmentOven::Lock(bool isLocked) {
  for (auto& collider : {doorColl, baking ? baking->Physics()->DraggableCollider() : nullptr}) {
    if (collider) collider->SetEnabled(!isLocked);
  }
}

void TYCApartmentOven::ShowGlow(bool isShown) {
  if (auto glow = ovenGlowR.Target()) glow->SetActive(isShown);
}

// ---- The hob

// None unless it is a pan.
static Ref<TYSocket> HollowOfPan(const Ref<TYDraggableObject>& toy) {
  return toy && HasWordInName(*toy, {"pan", "Pan"}) ? toy->GetComponentBelow<TYSocket>(true) : nullptr;
}

static void FryIfFood(const Ref<TYDraggableObject>& toy) {
  if (auto food = toy ? toy->GetComponent<Extensions::TYEFoodItem>() : nullptr) food->CookFood(true);
}

void TYCApartmentStoveFire::OnStarted() {
  auto clickable = GetComponent<TYClickableObject>();
  if (NumOfChilds() > 1) fireSprite = transform.Children()[1]->GetComponent<SpriteRenderer>();
  if (!Needs(socket, "socket") || !Needs(clickable, "a clickable") || !Needs(fireSprite, "a flame")) return;
  clickable->OnPointerDown.Add(*this, &TYCApartmentStoveFire::OnPointerDown);
  HearComingAndGoing(*socket, *this, &TYCApartmentStoveFire::OnReceieved, &TYCApartmentStoveFire::OnRemoved);
}

void TYCApartmentStoveFire::OnPointerDown() {
  bool isOff = fireSprite->IsEnabled();
  fireSprite->SetEnabled(!isOff);
  if (handle) handle->flipX = isOff;
  if (auto hollow = HollowOfPan(socket->FirstToy())) FryIfFood(hollow->FirstToy());
}

void TYCApartmentStoveFire::OnReceieved(Sender, TYDraggableObject& pan) {
  auto hollow = HollowOfPan(pan);
  if (!hollow) return;
  ListenOnce(hollow->OnReceivedObject, *this, &TYCApartmentStoveFire::DraggableOnReceive);
  auto food = pan.GetComponentBelow<Extensions::TYEFoodItem>();
  if (!food || !fireSprite->IsEnabled()) return;
  food->CookFood(true);
  TYCDebugLogDisplayer::OwnPrinter(*food);
}

void TYCApartmentStoveFire::OnRemoved(Sender, TYDraggableObject& pan) {
  if (auto hollow = HollowOfPan(pan))
    hollow->OnReceivedObject.Remove(*this, &TYCApartmentStoveFire::DraggableOnReceive);
}

void TYCApartmentStoveFire::DraggableOnReceive(Sender, TYDraggableObject& food) {
  if (fireSprite->IsEnabled()) FryIfFood(food);
}

// ---- The dishwasher

static bool StandsOnEdge(const TYDraggableObject& dish) {
  return HasWordInName(dish, {"plate", "Plate", "dish", "Dish"});
}

// Whether food and other dishes can be put on it.
static void LetDishCarry(TYDraggableObject& dish, bool carries) {
  if (auto hollow = dish.GetComponentBelow<TYSocket>(true)) {
    hollow->SetCollider(carries);
    if (!carries) hollow->DiscardAll();
  }
  if (auto stackable = dish.GetComponent<Extensions::TYEStackable>()) stackable->SetEnabled(carries);
}

void TYCApartmentDishWasher::OnStarted() {
  Fill(sock);
  if (!Needs(sock, "a socket") || !Needs(dishwasherTop, "dishwasherTop") || !Needs(dishwasherDoor, "dishwasherDoor"))
    return;
  sock->draggableIgnoreInterogations.Add(*this, &TYCApartmentDishWasher::IsShut);
  sock->draggableIgnoreInterogations.Add(*this, &TYCApartmentDishWasher::ValidateDraggable);
  sock->draggableIgnoreInterogations.Add(*this, &TYCApartmentDishWasher::InterrogateDraggble);
  dishwasherTop->OnPointerDown.Add(*this, &TYCApartmentDishWasher::DishwasherTop_OnPointerDown);
  HearComingAndGoing(*sock, *this, &TYCApartmentDishWasher::Sock_OnReceivedObject,
                     &TYCApartmentDishWasher::Sock_OnRemovedObject);
  dishwasherDoor->SetEnabled(true);  // it may have been saved while it ran
}

bool TYCApartmentDishWasher::ValidateDraggable(TYDraggableObject& toy, Vector2) {
  return !StandsOnEdge(toy) && !HasWordInName(toy, {"bowl", "glass", "Glass", "cup", "Cup"});
}

bool TYCApartmentDishWasher::InterrogateDraggble(TYDraggableObject& toy, Vector2) {
  auto stackable = toy.GetComponent<Extensions::TYEStackable>();
  return !stackable || !stackable->stack.empty();
}

void TYCApartmentDishWasher::DishwasherTop_OnPointerDown() {
  isOn = !isOn;
  dishwasherDoor->SetEnabled(!isOn);
  isOn && sock->FirstToy() ? aud.Play() : aud.Stop();
  if (auto suds = dishwasherTop->GetComponentBelow<Extensions::TYEInstantiateParticleSystem>())
    isOn ? suds->Play() : suds->Stop();
}

void TYCApartmentDishWasher::Sock_OnReceivedObject(Sender, TYDraggableObject& dish) {
  if (!StandsOnEdge(dish)) return;
  LetDishCarry(dish, false);
  dish.SetLocalRotation(plateRotation);
  dish.SetLocalPositionY(plateYpoint);
  dish.transform.SetLocalScale({dishScale, dishScale, dishScale});
}

void TYCApartmentDishWasher::Sock_OnRemovedObject(Sender, TYDraggableObject& dish) { LetDishCarry(dish, true); }

}
