/*
 * Runs the locked door of a cell and the wall of bricks that closes a hole in it. The door's state
 * comes from two sources, its frames and what the lock holds, and its taps and socket events end
 * in Stand, which works out pictures, colliders and reach afresh. The bricks have a Stand of their
 * own, which goes by the filled places and the poster and holds still while isFalling is set. Both
 * parts share LetKeysOut, so a key that ends up behind a shut door comes out again.
 */
#include "locations/police/cell.h"

#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Police {

// ---- TYCPoliceCellDoor

void TYCPoliceCellDoor::OnStarted() {
  anim = GetComponent<Extensions::TYEClickObjectAnimation>();
  doorBxcl = GetComponentAbove<BoxCollider>();
  if (!Needs(anim, "its frames") || !Needs(doorBxcl, "its bars")) return;
  socket->OnReceivedObject.Add(*this, &TYCPoliceCellDoor::SocketReceive);
  socket->OnRemovedObject.Add(*this, &TYCPoliceCellDoor::Socket_OnRemovedObject);
  socket->draggableIgnoreInterogations.Add(*this, &TYCPoliceCellDoor::IgnoreDraggables);
  if (posterSocket) posterSocket->draggableIgnoreInterogations.Add(*this, &TYCPoliceCellDoor::IgnorePoster);
  Stand();
}

// Keys are known by their object names alone: one that is renamed is refused by the lock and no
// longer let out of a shut cell.
static bool IsKey(const TYDraggableObject& toy) {
  return toy.object.name == "105_others_keys" || toy.object.name == "105_others_keys_2";
}

void TYCPoliceCellDoor::OnPointerDown(Sender, Vector2) {
  // OnStarted gives up when either is missing, and Stand uses both unchecked.
  if (anim && doorBxcl) Stand();
}

bool TYCPoliceCellDoor::IgnoreDraggables(TYDraggableObject& toy, Vector2) const { return !IsKey(toy); }

// What opens the cells is never locked in: it drops out below the bars, also from a hand or the bunk.
static void LetKeysOut(TYPlacementCollider& floor) {
  auto inside = floor.transform.Parent();
  // An open cell needs no help. Stand sets this reach before it starts the search, so the answer
  // is up to date.
  if (!inside || IsWithinReach(inside->object)) return;
  for (auto& toy : inside->GetComponentsBelow<TYDraggableObject>(true)) {
    if (!IsKey(*toy)) continue;
    if (auto holder = toy->HoldingSocket()) holder->Remove(toy);
    TYUtilities::FreeTransform(*toy);
    // Half a unit under the floor, say from -2 to -2.5, so that the fall begins beneath it and
    // doesn't end on it.
    toy->SetWorldPositionY(floor.WorldPositionY() - 0.5f);
    toy->BeginDrop();
  }
}

// The frames have heard of a tap already: they say where the door is, or where it goes.
void TYCPoliceCellDoor::Stand() {
  isOpened = anim->IsOpen();
  bool hasKey = static_cast<bool>(socket->FirstToy());
  for (auto& state : {state0, state1, state2}) {
    auto key = state->transform.ChildCount() ? state->transform.Child(0).GetComponent<SpriteRenderer>() : nullptr;
    if (key) key->SetEnabled(hasKey);
  }
  // Without a key the shut leaf has no collider, so a tap can't reach it there.
  if (auto leaf = state0->GetComponent<BoxCollider>()) leaf->SetEnabled(hasKey);
  SetWithinReach(socket->object, !isOpened);  // the key goes along with the leaf
  doorBxcl->SetEnabled(!isOpened);
  if (auto inside = coll->transform.Parent()) SetWithinReach(inside->object, isOpened);
  StartRoutine(KeepKeysOut());
}

// Stand also runs from OnStarted, when others may still be starting, so the search waits until
// that is over.
Routine TYCPoliceCellDoor::KeepKeysOut() {
  co_await EndOfStart();
  LetKeysOut(*coll);
}

void TYCPoliceCellDoor::SocketReceive(Sender, TYDraggableObject& key) {
  // The lock shows its key through the pictures on the three states; the toy's own would be seen
  // as a second one.
  if (auto own = key.Sprites()) own->SetActive(false);
  Stand();
}

void TYCPoliceCellDoor::Socket_OnRemovedObject(Sender, TYDraggableObject& key) {
  if (auto own = key.Sprites()) own->SetActive(true);
  Stand();
}

// ---- TYCPoliceBricks

void DropOnto(TYPlacementCollider& floor, TYSocket& from, TYDraggableObject& toy) {
  from.Discard(toy);
  if (toy.HaveASocketParent()) return;  // who heard of it has put it away
  TYUtilities::SetParent(toy, floor);
  toy.BeginDrop();
  // What was dropped may be a key, or carry one. The toy is below the floor by now, so the search
  // from the floor's parent finds it.
  LetKeysOut(floor);
}

void TYCPoliceBricks::OnStarted() {
  for (auto& brick : bricksList) {
    auto place = brick ? brick->GetComponent<TYSocket>() : nullptr;
    // A brick without a socket is left out, so an index into places need not match one into
    // bricksList.
    if (!Needs(place, "a place for a brick")) continue;
    place->OnReceivedObject.Add(*this, &TYCPoliceBricks::Stand);
    places.push_back(place);
  }
  socketPoster->OnReceivedObject.Add(*this, &TYCPoliceBricks::Stand);
  socketPoster->OnRemovedObject.Add(*this, &TYCPoliceBricks::Stand);
  clickable->OnPointerDown.Add(*this, &TYCPoliceBricks::BricksFall);
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCPoliceBricks::OnRoomChange);
  if (isFalling) CallLater("DiscardAll", 0.25f);  // the game was left while they fell
  Stand();
}

// The next brick goes on those that are there. Who taps them doesn't lift a single one.
void TYCPoliceBricks::Stand() {
  // A poster put on or taken off during the fall would otherwise switch the colliders on again too
  // early.
  if (isFalling) return;
  bool isCovered = static_cast<bool>(socketPoster->FirstToy());
  auto next = std::ranges::find_if(places, [](auto& place) { return !place->FirstToy(); });
  // Places fill in order, so an empty first one means no bricks. With 0 to 2 filled, next is 3 and
  // that collider alone is on; with all filled, next is the end and none is.
  isEmpty = next == places.begin();
  for (auto place = places.begin(); place != places.end(); ++place) (*place)->SetCollider(place == next && !isCovered);
  clickable->SetCollider(!isEmpty && !isCovered);
  if (goTo.Target()) goTo.Target()->SetActive(isEmpty && !isCovered);
}

Routine TYCPoliceBricks::BricksFall() {
  isFalling = true;
  clickable->SetCollider(false);
  for (auto& place : places) place->SetCollider(false);
  // From the last place down, so that no brick goes before those on top of it. Empty places cost
  // no time.
  for (int place = static_cast<int>(std::ssize(places)) - 1; place >= 0; --place) {
    if (!places[place]->FirstToy()) continue;
    co_await Seconds(0.25f);
    Drop(place);
  }
  isFalling = false;
  Stand();
  OnEscapeRouteRevealed();
}

// Each to another side, or they would lie one behind the other.
void TYCPoliceBricks::Drop(int place) {
  auto floor = coll->GetComponent<TYPlacementCollider>();
  auto brick = places[place]->FirstToy();
  // Several falls may run at once, and another may have emptied this place during the wait.
  if (!brick || !floor) return;
  DropOnto(*floor, *places[place], *brick);
  // Place 0 flies at -2.2, place 1 at 2.4, place 8 at -3.8: even ones one way, odd ones the other,
  // and higher ones faster.
  float speed = 2.2f + 0.2f * static_cast<float>(place);
  brick->Physics()->SetVelocity({place % 2 ? speed : -speed, 2});
}

void TYCPoliceBricks::DiscardAll() {
  for (int place = 0; place < std::ssize(places); ++place) Drop(place);
  isFalling = false;
  Stand();
}

void TYCPoliceBricks::OnRoomChange(TYGeneralGameManager::RoomInformations& room) {
  // The exchange stands first, so the room is remembered at each change, whether or not the rest
  // holds.
  bool comesUp = std::exchange(prevName, room.RoomName) == "BasementRoom" && room.RoomName == "GroundFloorRoom";
  if (!comesUp) return;
  if (auto poster = socketPoster->FirstToy()) {
    socketPoster->Discard(poster);
    poster->Physics()->SetVelocity({8, 3});  // aside, or it would stand before the hole
  }
  auto bricks = std::ranges::count_if(places, [](auto& place) { return static_cast<bool>(place->FirstToy()); });
  // With three bricks, three routines go through the places in step: one drops each brick, the
  // others find it gone, and the event is raised three times. With none, nothing starts.
  for (; bricks > 0; --bricks) StartRoutine(BricksFall());  // side by side: each tells of the hole
}

}
