/*
 * Runs an experiment that needs a lit burner under a flask, and a scale whose needle moves when
 * something is put on it. The burner flips its own state on a press. The stand listens to its two
 * sockets and to the switch, and brings on smoke, bubbles and bang through delayed calls, which it
 * cancels when a part is taken away.
 */
#include "extensions/toys/laboratory.h"

#include "core/motions.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

// ---- TYEBurner

void TYEBurner::OnStarted() {
  burnerSwitch->OnPointerDown.Add(*this, &TYEBurner::HandleTurningOnOff);
  if (auto toy = GetComponent<TYDraggableObject>()) toy->OnDestroyEvent.Add(*this, &TYEBurner::HandleLeavingPlay);
  if (isOn) fireAc.Play();
}

void TYEBurner::HandleTurningOnOff() {
  isOn = !isOn;
  PlaySound(onSound, {.volume = 1.f, .is3D = true, .target = transform});
  isOn ? fireAc.Play() : fireAc.Stop();
  // Each picture is flipped, not set, so the ones that show at the start have to match isOn.
  for (auto& look : burnerSwitch->GetComponentsBelow<SpriteRenderer>(true)) look->SetEnabled(!look->IsEnabled());

  auto socket = GetComponentAbove<TYSocket>();
  auto stand = socket && socket->HasTag(underSocket.socketTag) ? GetComponentAbove<TYEStand>() : nullptr;
  if (!stand || !stand->overSocket || !stand->overSocket->FirstToy()) return;
  isOn ? stand->CallLater("Explode", 3) : stand->CancelCalls();
}

void TYEBurner::HandleLeavingPlay() {
  // Goes through the switch instead of clearing isOn, so that its other listeners, such as a
  // stand, hear of it too. A burner that is off must be skipped, since a press would light it.
  if (isOn && burnerSwitch) burnerSwitch->SimulatePointerDown(WorldPosition());
}

// ---- TYEStand

void TYEStand::OnStarted() {
  underSocket->OnReceivedObject.Add(*this, &TYEStand::HandleReceivedUnderSocket);
  underSocket->OnRemovedObject.Add(*this, &TYEStand::HandleRemovedUnderSocket);
  overSocket->OnReceivedObject.Add(*this, &TYEStand::HandleReceivedOverSocket);
  overSocket->OnRemovedObject.Add(*this, &TYEStand::HandleRemovedOverSocket);
}

void TYEStand::HandleReceivedUnderSocket(Sender, TYDraggableObject& tyo) {
  if (!tyo.Fill(burner)) return;
  if (burner->isOn) return StartExperiment();
  if (burner->burnerSwitch) burner->burnerSwitch->OnPointerDown.Add(*this, &TYEStand::HandleSwitchDown);
}

void TYEStand::HandleReceivedOverSocket(Sender, TYDraggableObject& tyo) {
  tyo.Fill(flask);
  if (burner && burner->isOn) StartExperiment();
}

void TYEStand::HandleRemovedUnderSocket() {
  // The handler hangs on the burner's switch, so it has to go while burner is still set.
  if (burner && burner->burnerSwitch) burner->burnerSwitch->OnPointerDown.Remove(*this, &TYEStand::HandleSwitchDown);
  StopExperiment();
  burner = nullptr;
}

void TYEStand::HandleRemovedOverSocket() {
  StopExperiment();
  flask = nullptr;
}

// The burner has heard of it first.
void TYEStand::HandleSwitchDown() {
  bool isOn = burner && burner->isOn;
  TYCDebugLogDisplayer::OwnPrinter("burner is on: ", isOn ? "True" : "False");
  isOn ? StartExperiment() : StopExperiment();
}

void TYEStand::StartExperiment() {
  TYCDebugLogDisplayer::OwnPrinter("flask: ", flask ? Text(*flask) : "");
  if (!flask) return;
  if (smoke && smoke->particleSys) smoke->particleSys->main.startColor = flask->particleColour;
  CallLater("StartSmoke", 1.2f);
  // A flask set over a lit burner smokes after 1.2 seconds and bursts at 5, unless StopExperiment
  // comes before.
  CallLater("Explode", 5);
}

void TYEStand::StopExperiment() {
  StopSmoke();
  CancelCalls();
}

void TYEStand::StartSmoke() {
  if (smoke) smoke->Play();
  bubbleAc.KeepPlaying();
}

void TYEStand::StopSmoke() {
  if (smoke) smoke->Stop();
  bubbleAc.Stop();
}

void TYEStand::Explode() {
  if (!flask) return;
  if (explosion) explosion->Play();
  StopSmoke();
  // flask is emptied before the toy is destroyed, so an Explode that is still due finds nothing
  // and returns.
  if (auto toy = std::exchange(flask, nullptr)->GetComponent<TYDraggableObject>()) toy->DestroyMe();
  PlaySound(explosionSound, {.volume = 1.f, .is3D = true, .target = transform});
}

// ---- GuessingScale

void GuessingScale::OnStarted() {
  auto pan = GetComponent<TYSocket>();
  if (!Needs(pan, "its socket")) return;
  pan->OnReceivedObject.Add(*this, &GuessingScale::HandleReceived);
  pan->OnRemovedObject.Add(*this, &GuessingScale::HandleRemoved);
}

// What lay there before a restart weighs what it did.
void GuessingScale::HandleReceived(TYSocket& pan, TYDraggableObject&) {
  if (!pan.IsPlayingSoundThisReceive()) return;
  goal = Weigh();
  StopRoutine(swing);
  if (SwingSeconds() <= 0) return Show(goal);
  // The swing starts from zero: with a goal of 40, a share of 0.25 shows 10 degrees.
  swing = StartRoutine(Over(SwingSeconds(), [this](float share) { Show(goal * share); }));
}

void GuessingScale::HandleRemoved() {
  StopRoutine(swing);
  Show(0);
}

void GuessingScale::OnBeforeSave() {
  if (!swing.IsRunning()) return;
  // A needle saved halfway would stay there after a restart, because a restored toy isn't weighed
  // again; so it jumps to its goal.
  StopRoutine(swing);
  Show(goal);
}

void GuessingScale::Show(float degrees) {
  if (auto needle = Needle(); Needs(needle, "its needle")) needle->transform.SetLocalEulerAngles({0, 0, degrees});
}

}
