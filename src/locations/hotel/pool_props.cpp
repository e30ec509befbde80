/*
 * Sends riders off two pool props and swaps the pictures of a water pistol. The board and the
 * slide find their socket among their children at the start, listen to it, and end with ThrowOff,
 * which frees the toy and pushes it. The board does so at the end of its own routine, the slide
 * when the ride described by its Way is over. The pistol chooses its picture by whether a finger
 * or a hand socket has it.
 */
#include "locations/hotel/pool_props.h"

#include "core/motions.h"
#include "core/rest.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Hotel {

// Off a prop and through the air. Whoever stands before the pool doesn't keep them from falling into it.
static void ThrowOff(TYSocket& socket, TYDraggableObject& toy, Vector2 velocity) {
  socket.Discard(toy);
  if (!toy.IsFalling()) return;
  toy.RestoreIgnoredCollidersFromInterval();
  toy.Physics()->AddForce(velocity, ForceMode::Impulse);
}

// ---- The diving board

void TYCJumpdeck::OnStarted() {
  if (!Needs(FillFromCildren(socket), "its socket") || !Needs(socket->Collider(), "the collider of its socket")) return;
  socket->SetLocalPosition({});
  RestsHere(socket->transform);
  Show(0);
  socket->OnReceivedObject.Add(*this, &TYCJumpdeck::HandleRecieve);
}

void TYCJumpdeck::HandleRecieve() {
  // The collider stays off until half a second after the throw, or the socket could catch the
  // jumper again at once.
  SwitchOff(*socket->Collider());
  StartRoutine(YJump());
}

Routine TYCJumpdeck::YJump() {
  constexpr float frameSeconds = 0.05f, pause = 0.5f;
  constexpr std::array bends{Vector2{}, Vector2{0.082f, -0.073f}, Vector2{0.076f, -0.18f}, Vector2{0.082f, -0.073f},
                             Vector2{}};
  PlaySound(jumpSound, {.volume = 1, .delay = 0.2f, .is3D = true, .target = transform});
  for (size_t i = 0; i < plank.size(); ++i) {
    Show(i);
    // Pictures beyond the fifth use the last bend, which is no bend at all. Five pictures take 5 *
    // 0.05 = 0.25 seconds.
    co_await MoveLocalTo(socket, bends[std::min(i, bends.size() - 1)], frameSeconds);
  }
  socket->SetLocalPosition({});
  Jump();
  co_await Seconds(pause);
  SwitchOn(*socket->Collider());
}

void TYCJumpdeck::Jump() {
  auto jumper = socket->FirstChild();
  // The board has been bending for a while, so whoever came may be gone by now.
  if (!jumper) return;
  // With an offsetX of 2 and a jumpLenght of -15, the push to the side lies between -17 and -13.
  float dy = Random::Range(-offsetY, offsetY), dx = Random::Range(-offsetX, offsetX);
  ThrowOff(*socket, *jumper, {jumpLenght - dx, jumpHeight - dy});
}

void TYCJumpdeck::Show(size_t picture) {
  for (auto& each : plank) {
    // Compares the objects and not their places in the list, so a picture that is listed twice
    // stays visible at both. An empty plank never reaches plank[picture].
    if (each.IsAssigned()) each.Target()->SetActive(each.Target() == plank[picture].Target());
  }
}

// ---- The slide

void TYCSlide::OnStarted() {
  if (!Needs(FillFromCildren(socket), "its socket")) return;
  socket->OnRemovedObject.Add(*this, &TYCSlide::HandleRemove);
  TakeRiders(socket);
}

std::optional<TYCSlide::Way> TYCSlide::WayOf(TYDraggableObject& rider) {
  constexpr Vector2 petOffset{0, -0.4f};
  bool isPet = static_cast<bool>(rider.GetComponent<IPet>());
  // Neither animal nor person: no way, so no ride.
  if (!isPet && !rider.GetComponent<IPerson>()) return {};
  if (!Needs(slideSpeed > 0, "slideSpeed")) return {};
  Vector2 top = socket->WorldPosition(), offset = isPet ? petOffset : Vector2{};
  // A speed of 1.2 makes a ride of 1 / 1.2, or about 0.83 seconds. The offset is added at both
  // ends, so an animal slides 0.4 lower all the way.
  return Way{.foot = top + endPoint + offset,
             .seconds = 1 / slideSpeed,
             .canBeCaught = true,
             .bends = {{.seconds = 0, .place = top + offset}}};
}

// Some go further than others, or they would hide one another.
void TYCSlide::HasArrived(TYDraggableObject& rider, bool) {
  ThrowOff(*socket, rider, endPoint * slideSpeed * Random::Range(0.6f, 1.8f));
}

// ---- The water pistol

static bool IsHand(const Ref<TYSocket>& socket) {
  using enum TYTagsDefinitions::DefaultSocketTags;
  return socket && (socket->socketTag.IsEqual(CharLeftHand) || socket->socketTag.IsEqual(CharRightHand));
}

void TYEWaterpistol::OnStarted() {
  // A pistol that starts outside a socket has fload off, and so squirts in the first hand that
  // gets it.
  if (Needs(Draggable(), "its toy")) fload = static_cast<bool>(Draggable()->HoldingSocket());
}

void TYEWaterpistol::OnPointerDown(Sender, Vector2) { Show(holdSprite); }

void TYEWaterpistol::OnPointerUp(Sender, Vector2) {
  // After a release in a hand it stays drawn as held. Anywhere else the support collider is
  // updated, and only after the picture has changed.
  if (IsHand(Draggable()->HoldingSocket())) return Show(holdSprite);
  Show(restSprite);
  Draggable()->Physics()->UpdateSupportCollider();
}

void TYEWaterpistol::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  if (!IsHand(socket)) return;
  Show(holdSprite);
  // The exchange uses the flag up, so at most one hand is passed over without a squirt.
  if (!std::exchange(fload, false)) Squirt();
}

void TYEWaterpistol::OnRemovedFromSocket(TYDraggableObject&, TYSocket&) { Show(restSprite); }

void TYEWaterpistol::OnAir(TYDraggableObject&) { Show(restSprite); }

void TYEWaterpistol::Squirt() {
  if (particle) particle->Play();
}

void TYEWaterpistol::Show(const Ref<Sprite>& picture) {
  if (auto shown = Draggable()->Sprites()->MainSprite()) shown->sprite = picture;
}

}
