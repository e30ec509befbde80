/*
 * Takes wood from the big log to the fire, with a chopping block, a bucket and a fireplace that
 * tell things apart by words in their names. On the block two sockets work together: a log in
 * logorAxeSocket switches on the box of axeSocket, and an axe landing there starts Chop, which
 * ends in DestroyingLog and has the spawners drop new logs. The bucket only counts what it holds,
 * frame by frame. The fireplace uses up each log that it receives, to light the fire or to make it
 * blaze.
 */
#include "locations/farm/wood.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/pool/click_spawner.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::FarmHouse {

static bool IsCalled(const TYDraggableObject& toy, std::string_view word) {
  return toy.object.name.find(word) != std::string::npos;
}
static bool IsAxe(const TYDraggableObject& toy) { return IsCalled(toy, "Axe_"); }
// "Log_big" contains "Log" as well, so the bucket and the fireplace also take a log that was never
// split.
static bool IsLog(const TYDraggableObject& toy) { return IsCalled(toy, "Log"); }

// ---- The chopping block

bool TYCLogAndAxeSocket::LogOrAxe_SocketValidateDraggable(TYDraggableObject& toy, Vector2) const {
  // As true means refusal, only axes and big logs can go on the block.
  return !IsAxe(toy) && !IsCalled(toy, "Log_big");
}

bool TYCLogAndAxeSocket::Axe_SocketValidateDraggable(TYDraggableObject& toy, Vector2) const { return !IsAxe(toy); }

void TYCLogAndAxeSocket::OnCreated() {
  logorAxeSocket->draggableIgnoreInterogations.Add(*this, &TYCLogAndAxeSocket::LogOrAxe_SocketValidateDraggable);
  axeSocket->draggableIgnoreInterogations.Add(*this, &TYCLogAndAxeSocket::Axe_SocketValidateDraggable);
}

void TYCLogAndAxeSocket::OnStarted() {
  HearComingAndGoing(*axeSocket, *this, &TYCLogAndAxeSocket::AxeSocket_OnReceivedObject,
                     &TYCLogAndAxeSocket::AxeSocket_OnRemovedObject);
  HearComingAndGoing(*logorAxeSocket, *this, &TYCLogAndAxeSocket::LogorAxeSocket_OnReceivedObject,
                     &TYCLogAndAxeSocket::LogorAxeSocket_OnRemovedObject);
  axeSocket->OnDraggableHoldOverMe.Add(*this, &TYCLogAndAxeSocket::HandleDraggableHoldOverMe);
}

void TYCLogAndAxeSocket::HandleDraggableHoldOverMe(Sender, TYDraggableObject& axe, Vector2) {
  // This is the offset that the axe gets once it is received, so it already shows where it will
  // strike.
  if (IsAxe(axe)) axe.SetWorldPosition(axeSocket->WorldPosition() + axePosInAxeSock);
}

// Its first picture is the axe as it is carried, the second one sticks in the block.
static void ShowStuck(TYDraggableObject& axe, bool isStuck) {
  auto pictures = axe.Sprites();
  if (!pictures || pictures->NumOfChilds() < 2) return;
  pictures->transform.Child(0).object.SetActive(!isStuck);
  pictures->transform.Child(1).object.SetActive(isStuck);
}

void TYCLogAndAxeSocket::LogorAxeSocket_OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  // Anything but an axe here is a big log, because the filter above lets nothing else in.
  if (!IsAxe(toy)) return axeSocket->SetCollider(true);
  toy.SetLocalPosition(axePosInLogSock);
  ShowStuck(toy, true);
}

void TYCLogAndAxeSocket::LogorAxeSocket_OnRemovedObject(TYSocket&, TYDraggableObject& toy) {
  if (!IsAxe(toy)) return axeSocket->SetCollider(false);
  toy.SetLocalRotation(resetPosForAxe);
  ShowStuck(toy, false);
}

void TYCLogAndAxeSocket::AxeSocket_OnReceivedObject(TYSocket&, TYDraggableObject& axe) {
  if (!IsAxe(axe)) return;
  // The log's box stays off while the axe is at work, until the axe leaves or the log splits.
  SetLogTouchable(false);
  axe.SetLocalPosition(axePosInAxeSock);
  StopRoutine(chopping);
  chopping = StartRoutine(Chop(axe));
}

void TYCLogAndAxeSocket::AxeSocket_OnRemovedObject(TYSocket&, TYDraggableObject& axe) {
  if (!IsAxe(axe)) return;
  SetLogTouchable(true);
  StopRoutine(chopping);
  // A stopped Chop can leave the axe at any angle between 0 and 320 degrees, so the angle is set
  // anew.
  axe.SetLocalRotation(resetPosForAxe);
}

void TYCLogAndAxeSocket::SetLogTouchable(bool isTouchable) {
  auto log = logorAxeSocket->FirstToy();
  SwitchOnOrOff(log ? log->GetComponent<BoxCollider>() : nullptr, isTouchable);
}

// The blow falls after 0.2 + 1.3 + 0.05 + 0.2 = 1.75 seconds. The log splits only if the last turn
// reports success, so an axe taken away earlier leaves it whole.
Routine TYCLogAndAxeSocket::Chop(Ref<TYDraggableObject> axe) {
  co_await Seconds(0.2f);
  co_await TurnTo(axe, 320, 1.3f, Ease::easeInOutSine);
  co_await Seconds(0.05f);
  if (co_await TurnTo(axe, 0, 0.2f, Ease::easeInSine)) DestroyingLog();
}

void TYCLogAndAxeSocket::DestroyingLog() {
  if (puffPart) puffPart->Play();
  PlaySound();
  // SetLogTouchable finds the log through FirstToy, so it is called while the log still lies
  // there.
  SetLogTouchable(true);
  // New logs come only in exchange for an old one, and a spawner that isn't set is passed over.
  if (auto log = logorAxeSocket->FirstToy()) {
    log->DestroyMe();
    for (auto& spawner : {logSpawner1, logSpawner2, logSpawner3}) {
      if (spawner) spawner->GenerateNewItemOffsetedAndDrop(0, 0);
    }
  }
  if (auto axe = axeSocket->FirstToy()) axeSocket->Discard(axe);
}

void TYCLogAndAxeSocket::PlaySound() {
  PlaySplinterParticle();
  // Without "Core::" the name would mean this method itself, which takes no arguments.
  Core::PlaySound(chopSound, {.volume = 1, .is3D = true, .target = transform.Parent()});
}

void TYCLogAndAxeSocket::PlaySplinterParticle() {
  if (splinterPart) splinterPart->Play();
}

// ---- The bucket

void TYCLogBucket::OnStarted() { socket->OnReceivedObject.Add(*this, &TYCLogBucket::HandleRecievedObject); }

void TYCLogBucket::HandleRecievedObject(TYSocket&, TYDraggableObject& toy) {
  if (!IsLog(toy)) socket->Discard(toy);
}

// A log that was burnt lies there again at once, but is to be seen only after a while.
void TYCLogBucket::OnFrame() {
  auto logs =
      std::ranges::count_if(socket->Toys(), [](auto& log) { return log->Sprites() && log->Sprites()->Active(); });
  // Surplus logs don't show: five logs with three pictures give an index of 3, and one log gives
  // 1.
  index = static_cast<int32_t>(std::min(logs, std::ssize(logSprites)));
  for (int32_t i = 0; i < std::ssize(logSprites); ++i) {
    if (logSprites[i]) logSprites[i]->SetEnabled(i < index);
  }
}

// ---- The fireplace

void TYCFirePlace::OnStarted() {
  logSocket->OnReceivedObject.Add(*this, &TYCFirePlace::HandleRecievedObject);
  TapSwitch::OnStarted();
}

void TYCFirePlace::HandleRecievedObject(TYSocket&, TYDraggableObject& toy) {
  // One wrong thing empties the whole socket, not just itself.
  if (!IsLog(toy)) return logSocket->DiscardAll();
  toy.DestroyMe();
  // The first log only lights the fire. A further one makes it blaze but doesn't go through Show,
  // so the two minutes run on: a log added after 100 seconds blazes for the remaining 20.
  if (!fireIsOn) return Switch();
  SetBlazing(true);
  ac.Play();
}

void TYCFirePlace::Show() {
  // This ends an earlier countdown, so that an old StopFire can't switch a newly lit fire.
  StopAllRoutines();
  for (auto& flame : particles) PlayOrStop(flame, fireIsOn);
  for (auto& flame : partInst) PlayOrStop(flame, fireIsOn);
  SetBlazing(fireIsOn && bigFire && bigFire->isPlaying);  // as it was before a restart
  if (fireIsOn) StartRoutine(StopFire());
}

void TYCFirePlace::SetBlazing(bool isBlazing) {
  for (auto& flame : {bigFire, bigFire1}) {
    if (!flame) continue;
    // Show reads this flag back from bigFire, so it has to be right even where the flame itself
    // was not started here.
    flame->isPlaying = isBlazing;
    PlayOrStop(flame, isBlazing);
  }
}

Routine TYCFirePlace::StopFire() {
  co_await Seconds(120);
  Switch();
}

}
