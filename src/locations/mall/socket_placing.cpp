/*
 * Holds three responses to toys entering and leaving a socket. One picks the drawing order by the
 * body type of the newest character, one lays each named toy at its own place and discards the
 * rest, and one switches between an order for empty and one for filled. Toys and their pictures
 * are matched by object name, so renaming one in a scene breaks its match.
 */
#include "locations/mall/socket_placing.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/sound/audio_controller.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

// ---- By size

void TYCMallSocketOrderByCharacter::OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) {
  auto person = toy.GetComponent<Extensions::TYECharacterController>();
  // A toy that is no character and a body type without a rule both end up at the end of the list,
  // and so get the default order.
  auto rule = person ? std::ranges::find(items, person->bodyType, &Item::body) : items.end();
  socket.SetSortingOrder(rule != items.end() ? rule->order : defaultOrder);
}

void TYCMallSocketOrderByCharacter::OnRemovedObject(TYSocket& socket, TYDraggableObject&) {
  socket.SetSortingOrder(defaultOrder);
}

// ---- A place for each

// A socket takes back only its own children.
Routine TYCMallSocketPositions::OnStarted() {
  auto socket = Socket();
  if (!Needs(socket, "its socket")) co_return;
  auto toys = GetComponentsBelow<TYDraggableObject>();
  // Keeps only toys whose nearest socket above is this one. The search starts at the parent, so
  // toys lying in a further socket in between are left to that one.
  std::erase_if(toys, [&](auto& toy) {
    auto parent = toy->transform.Parent();
    return !parent || parent->template GetComponentAbove<TYSocket>() != socket;
  });
  for (auto& toy : toys) {
    // A toy that lies below one of the places is lifted out to hang directly below this object
    // before the wait.
    if (!toy->HoldingSocket()) toy->transform.SetParent(&transform);
  }
  co_await EndOfStart();
  for (auto& toy : toys) {
    // Whatever is still here and unheld after the start is put in by hand, without sound or
    // animation.
    bool isLeftOut = toy && toy->transform.IsBelow(transform) && !toy->HoldingSocket();
    if (isLeftOut && socket->CanRecieve(*toy)) socket->Receive(toy, {.playSound = false, .disableAnimation = true});
  }
}

TYCMallSocketPositions::Item TYCMallSocketPositions::Contains(const TYDraggableObject& toy) const {
  auto item = std::ranges::find(items, toy.object.name, &Item::name);
  // Callers take an empty position as no place, so a listed toy without one is discarded too.
  return item != items.end() ? *item : Item();
}

void TYCMallSocketPositions::OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) {
  Item item = Contains(toy);
  LogInfo(item.position ? Text(*item.position) : "null");
  item.position ? item.Attach(toy) : socket.Discard(toy);
}

void TYCMallSocketPositions::OnRemovedObject(TYSocket&, TYDraggableObject& toy) {
  if (Item item = Contains(toy); item.position) item.Remove(toy);
}

static void ForEachNamedPicture(const TYCMallSocketPositions::Item& item, TYDraggableObject& toy, auto place) {
  if (!toy.Sprites()) return;
  for (auto& part : item.childs) {
    // Every picture of that name is placed, not just the first; the childs of a child are not
    // visited.
    for (auto& picture : toy.Sprites()->GetComponentsBelow<SpriteRenderer>()) {
      if (picture->object.name == part.name) place(part, picture->transform);
    }
  }
}

void TYCMallSocketPositions::Item::Attach(TYDraggableObject& toy) const {
  // The toy is laid down before its pictures, since moving it afterwards would carry them off
  // their spots.
  toy.transform.SetParent(position);
  toy.SetLocalPosition({});
  toy.SetLocalRotation(0);
  ForEachNamedPicture(*this, toy, [](const Item& part, Transform& picture) {
    if (!part.position) return;
    picture.SetPosition(part.position->Position());
    picture.SetLocalEulerAngles(part.position->EulerAngles());
  });
}

void TYCMallSocketPositions::Item::Remove(TYDraggableObject& toy) const {
  ForEachNamedPicture(*this, toy, [](const Item& part, Transform& picture) {
    // The pictures get the listed values, not those they had before Attach, so the list must hold
    // their usual layout.
    picture.SetLocalPosition({part.offset, 0});
    picture.SetEulerAngles(part.rotation);
  });
}

// ---- Empty or not

void TYCMallSocketSortOrder::OnStarted() {
  if (GetComponentBelow<TYDraggableObject>()) SetOrder(onReceiveSortOrder);
}

void TYCMallSocketSortOrder::SetReceivedSortingOrder() {
  // This is called before the toy is put in, so finding one here means the socket was filled
  // already.
  if (!GetComponentBelow<TYDraggableObject>()) SetOrder(onReceiveSortOrder);
}

void TYCMallSocketSortOrder::SetDefaultSortingOrder() {
  int children = 0;  // without its sounds, which stay below it when they are over
  // Two children of which one is a sound count as 1 and bring the default back; two toys count as
  // 2 and keep the order.
  for (Transform* child : transform.Children()) children += !child->GetComponent<TYAudioController>();
  if (children <= 1) SetOrder(defaultSortOrder);
}

void TYCMallSocketSortOrder::SetOrder(int order) {
  auto group = GetComponent<SortingGroup>();
  if (!Needs(group, "its SortingGroup")) return;
  group->sortingOrder = order;
  TYCDebugLogDisplayer::OwnPrinter(order);
}

}
