/*
 * The door's socket lets in only keys whose numbers it knows; each one shows its sign while it is
 * inside, and the one with keytype also switches on the collider of the leaf. LookOf turns a
 * number into a place among the signs, and SetSprites shows or hides what belongs to it. The leaf
 * reports when it is open or shut, and the socket slides along. The safe uses the same veto, but
 * goes by the names of toys.
 */
#include "locations/hotel/key_door.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Hotel {

constexpr int cardLook = 4, allLooks = 5;

Routine TYCHotelDoor::OnStarted() {
  auto leaf = rdoor.Target() ? rdoor.Target()->GetComponent<Extensions::TYEClickObjectAnimation>() : nullptr;
  if (!Needs(leaf, "the leaf")) co_return;
  click = leaf->GetComponentBelow<BoxCollider>(true);
  leaf->onStartAnimReached.Add(*this, &TYCHotelDoor::HandleClosed);
  leaf->onEndAnimReached.Add(*this, &TYCHotelDoor::HandleOpen);
  // The two events tell only of later movements, so the socket is put in its place for the present
  // state here.
  leaf->IsOpen() ? HandleOpen() : HandleClosed();
  socket->OnReceivedObject.Add(*this, &TYCHotelDoor::HandleRecieve);
  socket->OnRemovedObject.Add(*this, &TYCHotelDoor::HandleRemove);
  Guard(socket);
  // All signs go off first; after the start, those of keys that are already inside come on again.
  SetSprites(allLooks, false);
  co_await EndOfStart();
  for (auto& toy : socket->Toys()) {
    if (auto key = toy->GetComponent<Extensions::TYEDataHolder>()) SetSprites(LookOf(key->ints), true);
  }
}

void TYCHotelDoor::HandleRecieve(Sender, TYDraggableObject& toy) {
  auto key = toy.GetComponentBelow<Extensions::TYEDataHolder>(true);
  if (!key) return;
  SetSprites(LookOf(key->ints), true);
  // The collider is only ever switched on here, and HandleRemove leaves it on, so the door stays
  // usable without its key.
  if (key->ints == keytype && click) click->SetEnabled(true);
}

void TYCHotelDoor::HandleRemove(Sender, TYDraggableObject& toy) {
  if (auto key = toy.GetComponentBelow<Extensions::TYEDataHolder>(true)) SetSprites(LookOf(key->ints), false);
}

int TYCHotelDoor::LookOf(int number) const {
  // With keyIDs 7 and 9, the number 9 gives 1. A number that is not in the list, such as that of
  // the card, gives 4.
  auto key = std::ranges::find(keyIDs, number);
  return key == keyIDs.end() ? cardLook : static_cast<int>(key - keyIDs.begin());
}

void TYCHotelDoor::SetSprites(int look, bool isShown) {
  auto show = [](const std::vector<RSceneObject>& pictures, bool isOn) {
    for (auto& picture : pictures) {
      if (picture.Target()) picture.Target()->SetActive(isOn);
    }
  };
  std::vector<RSceneObject>* keys[] = {&keySprite1, &keySprite2, &keySprite3};
  // A look of 0 to 2 shows that key's sign, hides the other two and leaves the card alone; 3 and 4
  // touch only the card. From 5 on both parts run and hide everything, even if isShown is true.
  if (look < 3 || look >= allLooks) {
    for (int key = 0; key < 3; ++key) show(*keys[key], isShown && key == look);
  }
  if (look >= 3) show(cardSprite, isShown && look < allLooks);
}

bool TYCHotelDoor::IgnoreThis(TYDraggableObject& toy, Vector2) {
  auto key = toy.GetComponent<Extensions::TYEDataHolder>();
  return !key || (key->ints != cardtype && !std::ranges::count(keyIDs, key->ints));
}

void TYCHotelDoor::SlideLock(float x) {
  Vector3 place = socket->transform.LocalPosition();
  socket->transform.SetLocalPosition({x, place.y, place.z});
}

void TYCHotelSafe::OnStarted() { Guard(GetComponent<TYSocket>()); }

bool TYCHotelSafe::IgnoreThis(TYDraggableObject& toy, Vector2) {
  // True turns the toy away. Part of the name is enough, but only in these spellings: "Money5"
  // fits, "MONEY" does not.
  return std::ranges::none_of(std::array{"Money", "Cash", "cash", "money"},
                              [&](auto word) { return toy.object.name.find(word) != std::string::npos; });
}

}
