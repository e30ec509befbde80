/*
 * Decides what may land on the decorating table and where it ends up. A dragged toy is questioned
 * first; once it arrives, the first cake stays in the socket, a further one is hung onto the
 * bottom cake, and a decoration is passed on to a place on a cake. CanStack and PlaceFor hold the
 * rules, and HeightAndScale serves both the real and the pale cake, so that the two match. Two
 * small filters at the end turn toys away from a socket by name or for being a tower.
 */
#include "locations/bakery/cake_socket.h"

#include "core/lower_case.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "locations/bakery/cake_handler.h"

namespace Tillory::Custom {

using Extensions::TYEDataHolder;

void TYCBakeryCakeSocket::OnCreated() {
  TYResponse::OnCreated();
  HideGhost();
  if (!Needs(Socket(), "a socket")) return;
  Socket()->draggableIgnoreInterogations.Add(*this, &TYCBakeryCakeSocket::Handle_DraggableInterogation);
}

// Stacked cakes lie below the bottom one, so this counts on the search meeting a parent before its
// children.
Ref<TYCBakeryCakeHandlerv2> TYCBakeryCakeSocket::BottomCake() const {
  return GetComponentBelow<TYCBakeryCakeHandlerv2>();
}

// Level 0 is the bottom. With distance 1, scaling 1 and scaleDiff 0.1, level 2 lies at height 2
// with scale 0.8.
Vector2 TYCBakeryCakeSocket::HeightAndScale(int level) const {
  return {distance * static_cast<float>(level), scaling - scaleDiff * static_cast<float>(level)};
}

// ---- What it takes

static bool IsFree(const Ref<TYSocket>& place) { return place && !place->FirstToy(); }

bool TYCBakeryCakeSocket::CanStack(TYCBakeryCakeHandlerv2& cake) const {
  auto slicer = Extensions::SlicerOf(cake);
  if (slicer && !Extensions::IsWhole(*slicer)) return false;
  for (auto& each : cake.Stacked()) {
    auto above = Extensions::SlicerOf(*each);
    if (above && !Extensions::IsWhole(*above)) return false;
  }
  auto bottom = BottomCake();
  // An empty table takes a whole tower. On a cake only a single one may go, and only while no cake
  // there has its top place filled or missing.
  if (!bottom) return true;
  auto isPlain = [](auto& each) { return IsFree(CakePlaces::Find(*each, CakePlaces::top)); };
  return bottom->accepted < maxCakeLevel && cake.accepted == 0 && isPlain(bottom) &&
         std::ranges::all_of(bottom->Stacked(), isPlain);
}

// On top of the tower, or the nearest free place on the side of any of its cakes. A cake offers only its nearest one.
Ref<TYSocket> TYCBakeryCakeSocket::PlaceFor(const TYDraggableObject& decoration) const {
  auto data = decoration.GetComponent<TYEDataHolder>();
  auto bottom = BottomCake();
  if (!data || !bottom || !HasWord(decoration.object.name, "decoration")) return nullptr;
  std::string kind = ToLower(data->strings);
  if (kind == CakePlaces::top) {
    auto place = CakePlaces::Find(bottom->Top(), CakePlaces::top);
    return IsFree(place) ? place : nullptr;
  }
  if (kind != "sidedecoration") return nullptr;
  auto farness = [&](const TYSocket& place) { return Distance(place.WorldPosition(), decoration.WorldPosition()); };
  auto cakes = bottom->Stacked();
  cakes.push_back(bottom);
  Ref<TYSocket> best;
  for (auto& cake : cakes) {
    Ref<TYSocket> nearest;
    for (auto name : {CakePlaces::left, CakePlaces::right, CakePlaces::center}) {
      auto place = CakePlaces::Find(*cake, name);
      // Taken places count here as well, so a full one can be a cake's nearest, and then that cake
      // offers nothing: left, taken, at distance 1 beats right, free, at 3.
      if (place && (!nearest || farness(*place) < farness(*nearest))) nearest = place;
    }
    if (IsFree(nearest) && (!best || farness(*nearest) < farness(*best))) best = nearest;
  }
  return best;
}

// True means that the toy is ignored, which also covers whatever is neither a cake nor a
// decoration with a place to go.
bool TYCBakeryCakeSocket::Handle_DraggableInterogation(TYDraggableObject& toy, Vector2) {
  if (auto cake = toy.GetComponent<TYCBakeryCakeHandlerv2>()) return !CanStack(*cake);
  return !PlaceFor(toy);
}

// ---- What it does with it

void TYCBakeryCakeSocket::OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject&) {
  if (socket.Collider()) SwitchOffFor(*socket.Collider(), 0.5f);
}

void TYCBakeryCakeSocket::OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) {
  auto cake = toy.GetComponent<TYCBakeryCakeHandlerv2>();
  if (!cake) {
    // Asked anew, since places may have filled after the toy was questioned.
    auto place = PlaceFor(toy);
    if (!place) return socket.Discard(toy);
    socket.Remove(toy);
    place->Receive(toy, {.playSound = false});  // the cake's own place makes it
    if (auto grip = toy.Physics()->DraggableCollider()) grip->SetEnabled(false);
    toy.SetScale({HasWord(place->object.name, "left") ? -1.f : 1.f, 1});
    return;
  }
  if (socket.IsPlayingSoundThisReceive()) OnCakeReceive();
  cake->LetCut(false);
  for (auto& stacked : cake->Stacked()) stacked->LetCut(false);
  auto bottom = BottomCake();
  if (!bottom || bottom == cake) return;
  if (bottom->accepted >= maxCakeLevel) return socket.Discard(toy);
  socket.ForceRemove(toy);
  cake->SetColliders(false);
  // Counted first, so that the first stacked cake gets level 1. The pile's child count is read
  // before this cake joins it, so the order grows by one with each cake already there.
  ++bottom->accepted;
  auto [height, scale] = HeightAndScale(bottom->accepted);
  cake->SetCakeCorrectly(*bottom, height, scale, heldOrder + bottom->transform.Child(0).ChildCount());
}

void TYCBakeryCakeSocket::OnRemovedObject(TYSocket&, TYDraggableObject& toy) {
  if (auto cake = toy.GetComponent<TYCBakeryCakeHandlerv2>()) cake->Top().LetCut(true);
}

// ---- The pale cake

void TYCBakeryCakeSocket::ShowGhost(const SpriteRenderer& cake) {
  auto bottom = BottomCake();
  // The same level that OnReceivedObject would give: with one cake stacked already, 2.
  auto [height, scale] = HeightAndScale(bottom ? bottom->accepted + 1 : 0);
  if (plate) plate->SetEnabled(!bottom);
  if (!cake1) return;
  cake1->sprite = cake.sprite;
  cake1->color = cake.color.WithAlpha(0.5f);
  cake1->transform.SetLocalPosition({0, height});
  cake1->transform.SetLocalScale({scale, scale, 1});
  cake1->SetEnabled(true);
}

void TYCBakeryCakeSocket::HideGhost() {
  for (auto& picture : {plate, cake1}) {
    if (picture) picture->SetEnabled(false);
  }
}

// ---- Filters

void TYCBigCakeSockets::OnCreated() { Guard(GetComponent<TYSocket>()); }

// Lets through only names that do contain ignore_Name, in the same case.
bool TYCBigCakeSockets::IgnoreThis(TYDraggableObject& toy, Vector2) {
  return toy.object.name.find(ignore_Name) == std::string::npos;
}

void NoTowers::OnCreated() { Guard(GetComponent<TYSocket>()); }

bool NoTowers::IgnoreThis(TYDraggableObject& toy, Vector2) {
  auto cake = toy.GetComponent<TYCBakeryCakeHandlerv2>();
  return cake && cake->accepted > 0;
}

}
