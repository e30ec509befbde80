/*
 * Lowers a row of planks when the socket receives someone, and shakes them when it is empty again
 * or a plank is tapped. Both motions share tempRoutine, so a new one stops the old, and both move
 * things only through Place. Place also notes the depth, from which the next lowering begins.
 */
#include "locations/preschool/plank_bridge.h"

#include "core/motions.h"
#include "core/rest.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"

namespace Tillory::Custom {

static constexpr float loadedDepth = 0.1f;

void TYCPreschoolBridge::OnStarted() {
  for (auto& plank : bridgeR) {
    if (!Needs(plank, "a plank")) return;
    RestsHere(plank.Target()->transform);
    // Place pairs origins with bridgeR by index, so each plank that passes must add exactly one.
    origins.push_back(plank.Target()->transform.LocalPosition());
    if (auto button = plank.Target()->GetComponent<TYClickableObject>())
      button->OnPointerDown.Add(*this, &TYCPreschoolBridge::Wobble);
  }
  RestsHere(socket->transform);
  socketOrigin = socket->LocalPosition();
  HearComingAndGoing(*socket, *this, &TYCPreschoolBridge::HandleRecievedSocket,
                     &TYCPreschoolBridge::HandleRemovedSocket);
}

void TYCPreschoolBridge::HandleRecievedSocket() {
  StopRoutine(tempRoutine);
  tempRoutine = StartRoutine(LowerBridge());
}

void TYCPreschoolBridge::Wobble() {
  if (socket->Count() > 0) return;  // who stands there keeps it down
  StopRoutine(tempRoutine);
  tempRoutine = StartRoutine(ShakeBridge());
}

Routine TYCPreschoolBridge::LowerBridge() {
  // Starting from the present depth keeps the planks from jumping when a wobble is cut short.
  float from = depth;
  co_await Over(
      0.5f, [=, this](float share) { Place(Lerp(from, loadedDepth, share), 0); }, Ease::easeOutBack);
}

// It springs up, and swings ever less.
Routine TYCPreschoolBridge::ShakeBridge() {
  constexpr float seconds = 4, speed = 9;
  co_await Over(seconds, [=, this](float share) {
    // It begins at the loaded depth: a share of 0 gives a strength of 0.1 and a cosine of 1.
    // Halfway the strength is 0.1 * 0.5 * 0.5 = 0.025, and at the end 0. A negative cosine lifts
    // the planks above their rest.
    float strength = loadedDepth * (1 - share) * (1 - share), phase = speed * share * seconds;
    Place(std::cos(phase) * strength, std::sin(phase) * strength / 3);
  });
  Place(0, 0);
}

// Neighbours sway against each other. Who stands there sinks with them, but doesn't swing.
void TYCPreschoolBridge::Place(float newDepth, float sway) {
  depth = newDepth;
  for (size_t i = 0; i < origins.size(); ++i) {
    if (!bridgeR[i].IsAssigned()) continue;
    auto& plank = bridgeR[i].Target()->transform;
    plank.SetLocalPosition({origins[i] + Vector2{i % 2 == 0 ? sway : -sway, -depth}, plank.LocalPosition().z});
  }
  if (socket) socket->SetLocalPosition(socketOrigin - Vector2{0, socket->Count() > 0 ? depth : 0});
}

}
