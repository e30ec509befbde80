/*
 * Keeps mattresses, pillows and sleepers in step through the events of their sockets. A mattress
 * reads its sleeper's socket anew at each coming and going, and sets blanket, pillow and its own
 * lock from that. The store folds what it receives, unfolds what it gives back and closes up its
 * row. Both find the places on a mattress by the names of children under "Sprites", so these names
 * must stay as they are.
 */
#include "locations/daycare/nap.h"

#include "core/optional_parts.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/tap_block.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/toys/refit.h"
#include "locations/daycare/row.h"

namespace Tillory::Custom {

// Of the two looks of a mattress or a pillow.
enum Look { Loose, Placed };

static void Show(TYDraggableObject& thing, Look look) {
  auto pictures = thing.GetComponent<Extensions::TYEObjectAnimation>();
  if (!thing.Needs(pictures, "its two looks")) return;
  // A running animation could change the picture again, so it is stopped before the index is set.
  // The toy is refitted last, once the new picture is loaded.
  pictures->StopAnimation();
  pictures->index = look;
  pictures->inverse = look == Placed;
  pictures->LoadedStaticData();
  RefitToPictures(thing);
}

// ---- A mattress

static constexpr const char *pillowPlace = "Pillow_socket", *sleeperPlace = "MatressInStore_socket (1)";

static Ref<Transform> FindPlace(const TYDraggableObject& mattress, const char* name) {
  auto sprites = mattress.transform.Find("Sprites");
  return sprites ? sprites->Find(name) : nullptr;
}

Routine TYCCharacterSocket::OnStarted() {
  charSocket = character ? character->GetComponent<TYSocket>() : nullptr;
  if (!Needs(charSocket, "its place for a sleeper")) co_return;
  // One handler serves both events, because TuckIn looks at the socket itself and not at what came
  // or went.
  HearComingAndGoing(*charSocket, *this, &TYCCharacterSocket::TuckIn, &TYCCharacterSocket::TuckIn);
  co_await EndOfStart();
  TuckIn();  // who lay here may have gone to another app
}

void TYCCharacterSocket::ShowMarker(bool isShown) {
  if (auto marker = placeHolder.Target()) marker->SetActive(isShown);
}

void TYCCharacterSocket::TuckIn() {
  bool isFree = !charSocket->FirstToy();
  ShowThing(blanket, !isFree);
  // The pillow's socket and the pillow in it are switched together: while somebody sleeps, none
  // can be added and none taken.
  TYUtilities::ComponentSetActive<TYSocket>(pilowsocket, isFree);
  if (pilowsocket) {
    for (Transform* child : pilowsocket->transform.Children())
      TYUtilities::ComponentSetActive<TYDraggableObject>(Ref(child->object), isFree);
  }
  auto mattress = Draggable();
  if (!mattress) return;
  // A lock may still be waiting for the mattress to rest. If the sleeper has left by then, it
  // would disable a free mattress, so each change cancels it first.
  StopRoutine(locking);
  if (isFree)
    mattress->SetEnabled(true);
  else
    locking = StartRoutine(LockAtRest(mattress));
}

// Somebody may be laid on it while another finger holds it.
Routine TYCCharacterSocket::LockAtRest(Ref<TYDraggableObject> mattress) {
  while (mattress->IsMoving() || mattress->IsFalling()) co_await NextFrame();
  mattress->SetEnabled(false);
}

// ---- The store

void TYCDaycareMatress::OnStarted() {
  if (Socket()) Socket()->draggableIgnoreInterogations.Add(*this, &TYCDaycareMatress::IsInUse);
}

// A mattress that lacks the sleeper's place counts as unused, and the store may take it.
bool TYCDaycareMatress::IsInUse(TYDraggableObject& mattress, Vector2) const {
  auto place = FindPlace(mattress, sleeperPlace);
  auto sleeper = place ? place->GetComponent<TYSocket>() : nullptr;
  return sleeper && sleeper->FirstToy();
}

void TYCDaycareMatress::OnReceivedObject(TYSocket&, TYDraggableObject& mattress) {
  // With three places, the fourth mattress brings the complaint. It is still folded and listed,
  // but gets no place until one before it is taken out.
  if (listOfMat.size() >= listOfPos.size()) ComplainOnce("it takes more mattresses than it has places");
  Fold(mattress, true);
  listOfMat.push_back(mattress);
  StandInRow(listOfMat, listOfPos);
}

void TYCDaycareMatress::OnRemovedObject(TYSocket&, TYDraggableObject& mattress) {
  Fold(mattress, false);
  std::erase(listOfMat, mattress);
  StandInRow(listOfMat, listOfPos);
}

void TYCDaycareMatress::Fold(TYDraggableObject& mattress, bool isFolded) {
  for (auto name : {pillowPlace, sleeperPlace}) {
    auto place = FindPlace(mattress, name);
    auto collider = place ? place->GetComponent<BoxCollider>() : nullptr;
    // Without their colliders the two places can't be reached by touch while the mattress is
    // stored.
    if (Needs(collider, name)) SwitchOnOrOff(collider, !isFolded);
  }
  Show(mattress, isFolded ? Placed : Loose);
  auto place = FindPlace(mattress, pillowPlace);
  auto pillow = place ? place->GetComponentBelow<TYDraggableObject>() : nullptr;
  // The pillow's look runs against the mattress's: in the store the mattress is Placed and its
  // pillow Loose, and outside it is the other way round.
  if (pillow) Show(*pillow, isFolded ? Loose : Placed);
}

// ---- A pillow

void TYCDaycarePilowSocket::OnReceivedObject(TYSocket&, TYDraggableObject& pillow) { Show(pillow, Placed); }
void TYCDaycarePilowSocket::OnRemovedObject(TYSocket&, TYDraggableObject& pillow) { Show(pillow, Loose); }

}
