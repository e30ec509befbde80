/*
 * Runs the stove, the dust and the log pile. The stove calls FireUp at its start, after a load,
 * and for a tap or a log, while the fire's own events keep _fireIsBurning, which decides whether
 * the door may bring the sound back. The dust is a copied effect at the finger, and the pile
 * destroys logs with its spawner's delay set to zero.
 */
#include "locations/bakery/stove_and_dust.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sorting_group.h"
#include "extensions/behaviours/pictures/effect_copy.h"
#include "extensions/behaviours/sockets/content_display.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/household/fire.h"
#include "save/sharing.h"

namespace Tillory::Custom {

namespace Bakery {

// ---- The stove

void TYCFireHandler::OnCreated() {
  TYInteractive::OnCreated();
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCFireHandler::onAfterLoad);
}

// Must name the same object and method as the Add in OnCreated, or the shared event would keep its
// entry for this stove.
void TYCFireHandler::OnDestroyed() { TYSharing::Instance().onAfterLoad.Remove(*this, &TYCFireHandler::onAfterLoad); }

void TYCFireHandler::OnStarted() {
  if (auto logs = GetComponentBelow<TYSocket>(true))
    logs->OnReceivedObject.Add(*this, &TYCFireHandler::LogsSocket_OnReceivedObject);
  fireRefference->OnFireStart.Add(*this, &TYCFireHandler::FireRefference_OnFireStart);
  fireRefference->OnFireEnd.Add(*this, &TYCFireHandler::FireRefference_OnFireEnd);
  // The door is optional. Its end position brings the sound back while the fire burns, its start
  // position silences it.
  if (stoveDoor) {
    stoveDoor->onEndAnimReached.Add(*this, &TYCFireHandler::StoveDoor_onEndAnimReached);
    stoveDoor->onStartAnimReached.Add(*this, &TYCFireHandler::StopSound);
  }
  // Comes after the handlers are added, so that they hear what this first FireUp sets off.
  onAfterLoad();
}

void TYCFireHandler::onAfterLoad() { fireRefference->FireUp(); }

void TYCFireHandler::OnPointerDown(Sender, Vector2) {
  fireRefference->FireUp();
  PlaySound();
}

// A log feeds the fire without starting the sound; a tap does both.
void TYCFireHandler::LogsSocket_OnReceivedObject(TYSocket&, TYDraggableObject&) { fireRefference->FireUp(); }

void TYCFireHandler::StoveDoor_onEndAnimReached() {
  if (_fireIsBurning) PlaySound();
}

void TYCFireHandler::FireRefference_OnFireEnd() {
  StopSound();
  _fireIsBurning = false;
}

void TYCFireHandler::PlaySound() {
  constexpr float FIRE_SOUND_DURATION = 5;
  _audio.KeepPlaying();
  CancelCalls("StopSound");  // of an earlier tap
  // The five seconds count from the latest call: with taps at 0 and 3 seconds, the sound stops at
  // 8, not at 5.
  CallLater("StopSound", FIRE_SOUND_DURATION);
}

// ---- Dust

void TYCParticleSystemDust::OnPointerDown(Sender, Vector2 position) {
  TYCDebugLogDisplayer::OwnPrinter("i'm not called");
  // The dust becomes a sibling of this object, not its child, and lies at z 0 because the finger
  // has no depth.
  auto dust = Extensions::ShowEffect(ps, Vector3{position, 0},
                                     {.parent = transform.Parent(), .keepsRotation = !setRotationZero});
  if (!dust) return;
  // The group sorts the parts of the effect as one, high up in its layer.
  auto& group = dust->AddComponent<SortingGroup>();
  group.SetSortingLayerName("S_INTERACTIVE");
  group.sortingOrder = 32000;
}

}

// ---- The pile

void TYCPizzaLogDestroyer::OnCreated() {
  TYResponse::OnCreated();
  Socket()->draggableIgnoreInterogations.Add(*this, &TYCPizzaLogDestroyer::HandleDraggableIgnore);
}

bool TYCPizzaLogDestroyer::HandleDraggableIgnore(TYDraggableObject& toy, Vector2) {
  // True means ignored. Case counts: "Log_2" is let in, "log_2" is not.
  return toy.object.name.find("Log") == std::string::npos;
}

void TYCPizzaLogDestroyer::OnReceivedObject(TYSocket&, TYDraggableObject& log) {
  // The zero holds just while DestroyMe runs: a delay of 2 becomes 0 and then 2 again. Do not
  // return between these lines, or the spawner would keep the zero.
  float delay = std::exchange(spawner->delay, 0);
  log.DestroyMe();
  spawner->delay = delay;
}

}
