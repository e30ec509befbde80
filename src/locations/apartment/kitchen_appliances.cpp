/*
 * Runs an oven, a hob and a dishwasher, each built around a socket. The oven turns door presses
 * into Begin and End of its door machine, and supplies the steps, the display and the result. The
 * hob keeps its state in the flame's sprite and listens to the pan's own socket, so that food can
 * also be cooked when it lands later. The dishwasher filters what its socket takes, and changes a
 * plate on arrival so that it can't carry anything until it leaves.
 */
#include "locations/apartment/kitchen_appliances.h"

#include "core/listen_once.h"
#include "core/optional_parts.h"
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

// Upper and lower case differ, and the word may stand anywhere in the name. That is why some
// callers list both "plate" and "Plate".
static bool HasWordInName(const TYDraggableObject& toy, std::initializer_list<std::string_view> words) {
  return std::ranges::any_of(words, [&](auto word) { return toy.object.name.find(word) != std::string::npos; });
}

// ---- The oven

static bool IsCakeMould(const TYDraggableObject& toy) { return HasWordInName(toy, {"mold"}); }

void TYCApartmentOven::OnStarted() {
  auto door = clickableObjectR.Target();
  auto clickable = door ? door->GetComponent<TYClickableObject>() : nullptr;
  if (!Needs(clickable, "clickableObjectR")) return;
  doorFrames = door->GetComponent<Extensions::TYEClickObjectAnimation>();
  // The frames know how the door really stands, so they overrule the stored value. Without them
  // the stored one holds.
  if (doorFrames) isOpen = doorFrames->IsOpen();
  clickable->OnPointerDown.Add(*this, &TYCApartmentOven::ClickableObject_OnPointerDown);
  ovenSocket->OnReceivedObject.Add(*this, &TYCApartmentOven::OvenSocket_OnReceivedObject);
  // Comes after isOpen has been brought up to date, since the base learns of the door through
  // IsOpen.
  DoorMachine::OnStarted();
}

void TYCApartmentOven::OvenSocket_OnReceivedObject(Sender, TYDraggableObject& toy) {
  if (!toy.GetComponent<Extensions::TYEFoodItem>() && !IsCakeMould(toy)) ovenSocket->Discard(toy);
}

void TYCApartmentOven::ClickableObject_OnPointerDown() {
  // With frames the door's own state is taken over; without them each press counts as a change.
  bool opens = doorFrames ? doorFrames->IsOpen() : !isOpen;
  if (std::exchange(isOpen, opens) == opens) return;  // a second finger's press, which its frames have let pass
  isOpen ? End() : Begin();
}

// Only the first toy counts. Food that is cooked already doesn't start the oven again, while a
// mould counts whatever state it is in.
bool TYCApartmentOven::IsLoaded() const {
  auto item = ovenSocket->FirstToy();
  auto food = item ? item->GetComponent<Extensions::TYEFoodItem>() : nullptr;
  return (food && !food->isCooked) || (item && IsCakeMould(*item));
}

void TYCApartmentOven::Show(int step) {
  if (auto glow = ovenGlowR.Target()) glow->SetActive(step != idle);
  auto face = timerSRR.Target() ? timerSRR.Target()->GetComponent<SpriteRenderer>() : nullptr;
  // Step 1 shows sprite 0 and step 2 shows sprite 1. A step of zero or less shows sprite 2, the
  // resting face.
  if (Needs(face, "timerSRR") && Needs(timerSprites.size() >= 3, "three timerSprites"))
    face->sprite = timerSprites[step > 0 ? step - 1 : 2];
}

Routine TYCApartmentOven::Work() {
  // Two faces of 2 seconds each make a bake of 4 seconds.
  for (int face : {1, 2}) {
    Turn(face);
    co_await Seconds(2);
  }
}

void TYCApartmentOven::Finish() {
  // Looked up afresh, as the shelf may be empty by now. Food is cooked directly; anything else is
  // told through its state machine, if it has one.
  auto item = ovenSocket->FirstToy();
  if (!item) return;
  if (auto food = item->GetComponent<Extensions::TYEFoodItem>()) return food->CookFood(true);
  if (auto machine = item->GetComponent<StateMachine>()) machine->Send("isTrue");
}

// ---- The hob

// None unless it is a pan.
static Ref<TYSocket> HollowOfPan(const Ref<TYDraggableObject>& toy) {
  return toy && HasWordInName(*toy, {"pan", "Pan"}) ? toy->GetComponentBelow<TYSocket>(true) : nullptr;
}

// Takes null, so callers can hand over the first toy of an empty socket.
static void FryIfFood(const Ref<TYDraggableObject>& toy) {
  if (auto food = toy ? toy->GetComponent<Extensions::TYEFoodItem>() : nullptr) food->CookFood(true);
}

void TYCApartmentStoveFire::OnStarted() {
  if (NumOfChilds() > 1) fireSprite = transform.Children()[1]->GetComponent<SpriteRenderer>();
  // The socket's handlers are added only once there is a flame, so DraggableOnReceive can use it
  // unchecked. A tap can come without one and has to check for itself.
  if (!Needs(fireSprite, "a flame")) return;
  HearComingAndGoing(*socket, *this, &TYCApartmentStoveFire::OnReceieved, &TYCApartmentStoveFire::OnRemoved);
}

void TYCApartmentStoveFire::OnPointerDown(Sender, Vector2) {
  if (!fireSprite) return;
  // Read before the switch: a burning flame makes isOff true, which hides the flame and mirrors
  // the handle.
  bool isOff = fireSprite->IsEnabled();
  fireSprite->SetEnabled(!isOff);
  if (handle) handle->flipX = isOff;
  if (auto hollow = HollowOfPan(socket->FirstToy())) FryIfFood(hollow->FirstToy());
}

void TYCApartmentStoveFire::OnReceieved(Sender, TYDraggableObject& pan) {
  auto hollow = HollowOfPan(pan);
  if (!hollow) return;
  ListenOnce(hollow->OnReceivedObject, *this, &TYCApartmentStoveFire::DraggableOnReceive);
  // The listener above is for food that lands later. What already lies in the pan is cooked here,
  // if the flame burns.
  auto food = pan.GetComponentBelow<Extensions::TYEFoodItem>();
  if (!food || !fireSprite->IsEnabled()) return;
  food->CookFood(true);
  TYCDebugLogDisplayer::OwnPrinter(*food);
}

void TYCApartmentStoveFire::OnRemoved(Sender, TYDraggableObject& pan) {
  // Otherwise a pan that was carried away would still have its food cooked by this flame.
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
    // A dish that may not carry also drops what lies on it, so nothing goes through the wash on a
    // plate.
    hollow->SetCollider(carries);
    if (!carries) hollow->DiscardAll();
  }
  if (auto stackable = dish.GetComponent<Extensions::TYEStackable>()) stackable->SetEnabled(carries);
}

void TYCApartmentDishWasher::OnStarted() {
  Fill(sock);
  if (!Needs(sock, "a socket")) return;
  // Each filter answers true to refuse: for a shut door, for a wrong name, and for a toy that
  // isn't a single dish.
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
  // A toy that can't be stacked at all is refused too, not just one with others in its stack.
  return !stackable || !stackable->stack.empty();
}

void TYCApartmentDishWasher::DishwasherTop_OnPointerDown() {
  isOn = !isOn;
  // The door can't be tapped while the machine runs, so the dishes stay shut in.
  dishwasherDoor->SetEnabled(!isOn);
  // The hum needs a dish inside at the moment of the press, but the effect below follows the
  // button alone, so an empty machine runs silently.
  isOn && sock->FirstToy() ? aud.Play() : aud.Stop();
  PlayOrStop(dishwasherTop->GetComponentBelow<Extensions::TYEInstantiateParticleSystem>(), isOn);
}

void TYCApartmentDishWasher::Sock_OnReceivedObject(Sender, TYDraggableObject& dish) {
  // Bowls, glasses and cups pass the filters as well, but keep their pose and size.
  if (!StandsOnEdge(dish)) return;
  LetDishCarry(dish, false);
  dish.SetLocalRotation(plateRotation);
  dish.SetLocalPositionY(plateYpoint);
  dish.transform.SetLocalScale({dishScale, dishScale, dishScale});
}

// Without this a washed plate could neither hold food nor be stacked again.
void TYCApartmentDishWasher::Sock_OnRemovedObject(Sender, TYDraggableObject& dish) { LetDishCarry(dish, true); }

}
