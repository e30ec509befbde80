/*
 * Lets the plane take off and land from the cockpit. The lever holds the state, engine and inAir,
 * and the button copies the engine from it at the start and writes it back on a press. TakeAction
 * locks lever and button, tells the cabin and starts the flight routine, which flips the state,
 * changes sign, window and clouds, and unlocks both at the end. The button in turn makes the
 * lever's light blink and points a ring at it while the plane waits to take off.
 */
#include "locations/airport/cockpit.h"

#include "core/motions.h"
#include "core/reports/logging.h"
#include "core/rest.h"
#include "core/sound/sound_manager.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/sounds/sound_player.h"
#include "locations/airport/plane_doors.h"
#include "locations/airport/plane_state.h"
#include "locations/airport/window_view.h"

namespace Tillory::Custom::Airport {

// ---- TYCAirportTakeOffLandSign

void TYCAirportTakeOffLandSign::TakeOff() { Show(*landSign, *takeOffSign); }
void TYCAirportTakeOffLandSign::Land() { Show(*takeOffSign, *landSign); }

void TYCAirportTakeOffLandSign::Show(SceneObject& shown, SceneObject& hidden) {
  shown.SetActive(true);
  hidden.SetActive(false);
  // The lamp is optional: a sign without children is just shown.
  if (shown.transform.ChildCount()) AnimateLight(shown.transform.Child(0).object);
}

void TYCAirportTakeOffLandSign::AnimateLight(SceneObject& light) {
  Tween::Stop(light, {.name = "lightAnim"});
  if (auto lamp = light.GetComponent<SpriteRenderer>()) lamp->color.a = 1;  // it was stopped while it faded
  Tween::ColorTo(light, {.alpha = 0, .time = 2, .easetype = Ease::linear, .looptype = Loop::loop, .name = "lightAnim"});
}

// ---- TYCAirportSpeedLever

Routine TYCAirportSpeedLever::OnStarted() {
  leverCollider = GetComponent<BoxCollider>();
  if (!Needs(leverCollider, "a box collider")) co_return;
  lever = transform.Child(0).object;
  landIcon = transform.Child(1).object;
  takeOffIcon = transform.Child(2).object;
  blinkLight = lever->transform.Child(0).object;
  for (auto& shown : {landIcon, takeOffIcon, blinkLight}) shown->SetActive(false);
  middle = lever->transform.LocalPosition();
  RestsHere(lever->transform);
  // This one isn't saved, so it is derived again: in the air, landing comes next.
  nextWillLand = inAir;

  co_await EndOfStart();
  if (auto sign = SceneObject::Find("Takeofflandsign")) signScript = sign->GetComponent<TYCAirportTakeOffLandSign>();
  Needs(signScript, "the sign \"Takeofflandsign\"");
  if (engine) StartBlink();
  if (auto cabin = TYCAirportPlaneStateSynchManager::Instance()) cabin->Stand(inAir);
  // If the plane is in the air from the start, sign, window and clouds are brought in line with
  // that, with no new take-off.
  if (!inAir) co_return;
  if (signScript) signScript->TakeOff();
  if (auto window = movingBGScript.GetTarget<TYCAirportMovingBG>()) window->Fly();
  if (auto clouds = rSpawnRandom.GetTarget<TYCAirportSpawnRandom>()) clouds->StartSpawnPublic(3, "x", 0);
}

void TYCAirportSpeedLever::OnPointerDrag(Sender, Vector2) {
  // A pull reports again and again. The first report switches the collider off, so the rest of the
  // same pull can't turn the plane round.
  if (leverCollider && leverCollider->IsEnabled()) TakeAction();
}

void TYCAirportSpeedLever::TakeAction() {
  if (!engine || !lever) return;
  SwitchOff(*buttonScript->Collider());
  buttonScript->StopTween();
  if (auto exit = rDoorScript.GetTarget<TYCAirportEmergencyDoor>()) exit->BlockDoor(timeToMovePlane);
  // Ends the press before the collider goes off under the finger.
  Clickable()->SimulatePointerUp({});
  SwitchOff(*leverCollider);
  // The cabin gets the state that is about to hold: on the ground nextWillLand is false, so it is
  // told true, in the air.
  if (auto cabin = TYCAirportPlaneStateSynchManager::Instance()) cabin->TakeAction(!nextWillLand);
  StopRoutine(flight);
  flight = StartRoutine(NotTakingActions());
}

Routine TYCAirportSpeedLever::NotTakingActions() {
  // Both flags end up equal: from false and false they go to true and true, and the next time back
  // again.
  inAir = !nextWillLand;
  nextWillLand = inAir;
  if (!inAir) {
    auto voice = TYSoundManager::Instance()->Play(pilotLandingSound, {.is3D = true, .target = transform});
    if (voice) voice->SetMaxDistance(10);
  }
  if (signScript) inAir ? signScript->TakeOff() : signScript->Land();
  // Reckoned from the middle noted at the start and not from where the handle is, so shifts can't
  // add up.
  StartRoutine(MoveLocalTo(lever, middle + Vector2(inAir ? -0.09f : 0.033f, 0), timeToMoveLever));
  StartRoutine(TurnTo(lever, inAir ? 10 : -10, timeToMoveLever));
  landIcon->SetActive(!inAir);
  takeOffIcon->SetActive(inAir);
  MoveWindow();
  // The lever's way out runs within this time. With the defaults it is 4 seconds, then 1 for the
  // way back, so the controls are free again after 5.
  co_await Seconds(timeToMovePlane);
  StartRoutine(TurnTo(lever, 0, timeToMoveLever));
  co_await MoveLocalTo(lever, middle, timeToMoveLever);
  ResetCollider();
}

void TYCAirportSpeedLever::MoveWindow() {
  if (auto window = movingBGScript.GetTarget<TYCAirportMovingBG>()) inAir ? window->TakeOff() : window->Land();
  if (auto clouds = rSpawnRandom.GetTarget<TYCAirportSpawnRandom>())
    inAir ? clouds->StartSpawnPublic(3, "x", 0) : clouds->StopRandomSpawning(1.5f, "x");
}

void TYCAirportSpeedLever::ResetCollider() {
  SwitchOn(*buttonScript->Collider());
  SwitchOn(*leverCollider);
  takeOffIcon->SetActive(false);
  landIcon->SetActive(false);
}

void TYCAirportSpeedLever::StartBlink() {
  // Two of these routines at once would switch the same light against each other.
  StopRoutine(blinkLightCoroutine);
  blinkLightCoroutine = StartRoutine(BlinkLight());
}

Routine TYCAirportSpeedLever::BlinkLight() {
  while (true) {
    // As blinkOn begins as true, the light is dark for the first second and lit for the next.
    blinkLight->SetActive(!blinkOn);
    co_await Seconds(1);
    blinkOn = !blinkOn;
  }
}

void TYCAirportSpeedLever::StopBlink() {
  StopRoutine(blinkLightCoroutine);
  blinkLight->SetActive(false);
}

// ---- TYCAirportEngineButton

void TYCAirportEngineButton::OnCreated() {
  TYInteractive::OnCreated();
  // Set on creation, so the button can be reached before its own start has run.
  instance = *this;
}

void TYCAirportEngineButton::OnStarted() {
  coll = GetComponent<BoxCollider>();
  if (!Needs(coll, "a box collider")) return;
  offLight = transform.Child(0).object;
  onLight = transform.Child(1).object;
  // The button's own flag isn't saved, so the lever's counts.
  on = lever->engine;
  Show();
  // Brings picture and ring to rest first, since PointToLever below shows the ring again.
  StopTween();
  if (on && !lever->inAir) PointToLever();
}

void TYCAirportEngineButton::GlobalEngineTakeAction() {
  if (instance) instance->StartEngine();
}

void TYCAirportEngineButton::StartEngine() {
  if (!coll) return;
  buttonAnimation->SetActive(false);
  buttonAnimation->StopAnimation();
  // This must come before the lever's engine flag is cleared, because TakeAction does nothing
  // without a running engine.
  if (lever->inAir) lever->TakeAction();  // it lands while the engine still runs
  on = !on;
  if (auto& sound = on ? startSound : stopSound) sound->Play(0);
  Show();
  lever->engine = on;
  // A start sound of 2 seconds blocks the button for 1.9; without one it is half a second.
  SwitchOffFor(*coll, startSound && startSound->sound ? startSound->sound->Length() - 0.1f : 0.5f);
  if (on) {
    TYCDebugLogDisplayer::OwnPrinter("button start blink");
    lever->StartBlink();
    PointToLever();
  } else {
    TYCDebugLogDisplayer::OwnPrinter("button stop blink");
    lever->StopBlink();
    // Called after the flip, so it brings back the picture that invites a press.
    StopTween();
  }
}

void TYCAirportEngineButton::Show() {
  onLight->SetActive(on);
  offLight->SetActive(!on);
}

void TYCAirportEngineButton::PointToLever() {
  leverOutline->SetActive(true);
  Tween::RotateTo(*leverOutline,
                  {.z = 33.6f, .time = 1, .easetype = Ease::linear, .looptype = Loop::loop, .name = "Rotate"});
}

void TYCAirportEngineButton::StopTween() {
  buttonAnimation->SetActive(!on);
  if (!on) buttonAnimation->PlayTheAnimation();
  Tween::Stop(*leverOutline, {.name = "Rotate"});
  // The ring was stopped somewhere in its turn; set upright, it starts the same way next time.
  leverOutline->transform.SetEulerAngles({});
  leverOutline->SetActive(false);
}

}
