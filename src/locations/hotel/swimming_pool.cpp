/*
 * Makes a pool splash and lets things float or stand in it. A tap only splashes, at a depth chosen
 * from the sorted orders of the water's layers. A toy that comes into one of the sockets splashes
 * too, and HandleRecieve then works out its resting height and hands it to Animate. The list
 * floating holds one entry for each toy on its way, so that a motion can be stopped, replaced, or
 * finished at once before a save.
 */
#include "locations/hotel/swimming_pool.h"

#include "core/lower_case.h"
#include "core/motions.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/drawing/sorting_group.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom::Hotel {

constexpr int inFrontOfAll = 30001;
constexpr float ringHeight = 0.15f;  // a worn ring lies so much higher than a thing, or the water would hide it

void TYCSwimmingpool::OnStarted() {
  if (!Needs(FillFromCildren(particle), "its splash")) return;
  for (auto& layer : waterSprite) {
    if (auto picture = layer.GetTarget<SpriteRenderer>()) orders.push_back(picture->sortingOrder);
  }
  // HandleClick searches this list by halves, which works only when it is sorted.
  std::ranges::sort(orders);
  if (auto click = GetComponentBelow<TYClickableObject>(true))
    click->OnPointerDown.Add(*this, &TYCSwimmingpool::HandleClick);
  // One index serves all three lists, so HandleRecieve may use it without another check. Taps are
  // connected before this and splash even when the lists don't match.
  if (colliders.size() < socket.size() || waterLevel.size() < socket.size())
    return ComplainOnce("it has more sockets than grounds or surfaces");
  for (auto& area : socket) {
    if (area) HearComingAndGoing(*area, *this, &TYCSwimmingpool::HandleRecieve, &TYCSwimmingpool::HandleRemove);
  }
}

// ---- Splashing

void TYCSwimmingpool::HandleClick(Sender, Vector2 position) {
  int order = TYUtilities::GetOrderByY(position.y);
  auto front = std::ranges::lower_bound(orders, order);
  // With layers at 10, 20 and 30, an order of 15 finds 20 and splashes at 21, and exactly 10 gives
  // 11. Below 10, at 30 and above it, the splash goes in front of everything. The first test also
  // covers an empty list, for which back() must not be called.
  bool isInside = front != orders.end() && (front != orders.begin() || *front == order) && order != orders.back();
  aud.Play();
  Splash(position, isInside ? *front + 1 : inFrontOfAll);
}

void TYCSwimmingpool::Splash(Vector2 position, int order) {
  particle->SetWorldPosition(position);
  if (auto group = particle->GetComponent<SortingGroup>()) {
    group->SetSortingLayerName("S_INTERACTIVE");
    group->sortingOrder = order;
  }
  particle->Play();
}

// ---- Floating

static Ref<TYDraggableObject> FindFloater(const TYDraggableObject& toy) {
  auto parts = toy.GetComponentsBelow<TYDraggableObject>();
  auto floater = std::ranges::find_if(parts, [](auto& part) { return HasWord(part->object.tag, "floater"); });
  return floater == parts.end() ? nullptr : *floater;
}

void TYCSwimmingpool::HandleRecieve(TYSocket& area, TYDraggableObject& toy) {
  if (!area.IsPlayingSoundThisReceive()) return;  // since before a restart, and it lies where it lay
  auto index = static_cast<size_t>(std::ranges::find(socket, Ref(area)) - socket.begin());
  auto& ground = colliders[index];
  if (!Needs(ground, "the ground of a socket")) return;
  float surface = waterLevel[index];
  aud.Play();
  Splash({toy.WorldPositionX(), surface}, ground->Order() + 1);

  // The distance from the toy's bottom up to its origin: an origin at 3 and a bottom at 2 give 1.
  float foot = toy.WorldPositionY() - toy.Physics()->Bottom();
  auto floater = FindFloater(toy);
  // A character floats only with a floater on it; other things float by themselves.
  bool canFloat = floater || !toy.GetComponent<Extensions::TYECharacterController>();
  // A toy too tall for the depth stands on the floor. With a floatoffset of 0.2 and water 1 deep,
  // a foot of 1.5 gives 1.3 and stands, while 0.8 gives 0.6 and floats.
  if (!canFloat || nofloat || foot - floatoffset >= surface - ground->WorldPositionY())
    return Animate(toy, area.WorldPositionY() + foot);
  // With a worn ring, the ring and not the wearer's feet has to lie at the surface, so the
  // distance is measured from the ring's bottom.
  if (floater && floater != toy) foot = toy.WorldPositionY() - floater->Physics()->Bottom() + ringHeight;
  Animate(toy, surface + foot - floatoffset, surface + jumpOffset);
}

void TYCSwimmingpool::Animate(TYDraggableObject& toy, float height, std::optional<float> popsUpTo) {
  StopAnimate(toy);
  // The entry comes before the routine, which erases it when it is done. If that happens at once,
  // the search below finds nothing and no handle is stored.
  floating.push_back({.toy = toy, .height = height});
  RoutineHandle motion = StartRoutine(YMove(toy, height, popsUpTo));
  auto own = std::ranges::find(floating, Ref(toy), &Floating::toy);
  if (own != floating.end()) own->motion = motion;
}

Routine TYCSwimmingpool::YMove(Ref<TYDraggableObject> toy, float height, std::optional<float> popsUpTo) {
  toy->StopFalling();
  auto glide = [&](float y, float speed, Ease ease) {
    // Speeds are glides a second, so 2 means half a second; without a valid speed the move takes
    // no time.
    float seconds = Needs(speed > 0, "a speed") ? 1 / speed : 0;
    return MoveTo(toy, {toy->WorldPositionX(), y}, seconds, ease).While([this, toy] { return IsHere(toy); });
  };
  // A floating toy first pops up at speed1 and then settles at speed2; one that sinks makes a
  // single glide at speed1. If the way up is cut short, the second glide is left out.
  bool isUp = !popsUpTo || co_await glide(*popsUpTo, speed1, Ease::easeOutQuad);
  if (isUp) co_await glide(height, popsUpTo ? speed2 : speed1, Ease::easeInOutQuad);
  while (toy && !IsHere(toy)) co_await NextFrame();  // whoever is parked comes back to where they were
  if (!toy) co_return;
  // Sets the final height even when a glide was broken off on the way.
  toy->SetWorldPositionY(height);
  std::erase_if(floating, [&](auto& each) { return each.toy == toy; });
}

void TYCSwimmingpool::StopAnimate(const TYDraggableObject& toy) {
  auto each = std::ranges::find(floating, Ref(toy), &Floating::toy);
  if (each == floating.end()) return;
  StopRoutine(each->motion);
  floating.erase(each);
}

void TYCSwimmingpool::OnBeforeSave() {
  // The list is emptied first, and toys still moving are put at their final height, so that the
  // save doesn't catch them halfway. A parked toy is not moved.
  for (auto& each : std::exchange(floating, {})) {
    StopRoutine(each.motion);
    if (IsHere(each.toy)) each.toy->SetWorldPositionY(each.height);
  }
}

// And not parked in the drawer.
bool TYCSwimmingpool::IsHere(const Ref<TYDraggableObject>& toy) const {
  return toy && toy->transform.IsBelow(transform);
}

}
