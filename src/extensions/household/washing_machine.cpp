/*
 * A press on the machine toggles a wash: Press flips isOn, moves the light on by one picture, and
 * starts or stops the timer, the animation, the sound and Consume, which lowers the trays step by
 * step. The timer ends a wash through that same Press. A tray's x scale is its level, and a box
 * held over the tray socket raises it. The box tilts, streams and sounds by itself, while the
 * machine adds the amount.
 */
#include "extensions/household/washing_machine.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

static void AddToTray(Transform& tray, float amount) { tray.SetLocalScale(tray.LocalScale() + Vector3{amount, 0, 0}); }

// ---- The machine

void TYEWashingMachineGrandparents::OnStarted() {
  // Both trays must be there, since the handler dereferences whichever one the box fills.
  if (traySocket && trayPowder && traySoftener)
    traySocket->OnDraggableHoldOverMe.Add(*this, &TYEWashingMachineGrandparents::TraySocket_OnDraggableHoldOverMe);
  if (lightSpriteRenderer) {
    auto shown = std::ranges::find(lightTextures, lightSpriteRenderer->sprite);
    if (shown != lightTextures.end()) lightIndex = static_cast<int>(shown - lightTextures.begin());
  }
  if (!std::exchange(isOn, false)) return;
  // It is as before that wash, which begins anew if it can.
  consuming = false;
  // One step back, because Press goes one step on: picture 2 becomes 1, and 2 again when the wash
  // restarts. Without laundry it stays at 1.
  ShowLight(lightIndex - 1);
  ShowWashing();
  Press();
}

void TYEWashingMachineGrandparents::Press() {
  PlaySettings fromHere{.volume = 1, .is3D = true, .target = transform};
  PlaySound(buttonPush, fromHere);
  if (!isOn && (!washingSocket->FirstToy() || washingSocket->object.IsActive())) return;
  TYCDebugLogDisplayer::OwnPrinter("BUTTON PUSHED");
  // A wash ended by hand still has its StopWashing pending, which calls Press too and would toggle
  // the machine once more.
  CancelCalls();
  isOn = !isOn;
  ShowLight(lightIndex + 1);
  ShowWashing();
  if (isOn) {
    CallLater("StopWashing", washingTime);
    if (trayPowder && traySoftener)
      StartRoutine(Consume());
    else
      Press();
    OnWashingMachineOn();
  } else {
    PlaySound(finishSound, fromHere);
    StopAllRoutines();
    consuming = false;
  }
}

void TYEWashingMachineGrandparents::ShowWashing() {
  if (washingDoor) washingDoor->SetCollider(!isOn);
  if (washingAnimation) washingAnimation->object.SetActive(isOn);
  isOn ? ac.Play() : ac.Stop();
}

void TYEWashingMachineGrandparents::ShowLight(int index) {
  if (!lightSpriteRenderer) return;
  int count = static_cast<int>(lightTextures.size());
  // Adding count keeps the index from going negative: with 3 pictures, -1 becomes 2 and 3 becomes
  // 0.
  lightIndex = (index + count) % count;
  lightSpriteRenderer->sprite = lightTextures[static_cast<size_t>(lightIndex)];
}

Routine TYEWashingMachineGrandparents::Consume() {
  for (consuming = true; consuming;) {
    co_await Seconds(0.1f);
    bool hasUsed = false;
    for (auto& [tray, empty] : {std::pair{trayPowder, powderMinMax.x}, {traySoftener, softenerMinMax.x}}) {
      if (!tray || tray->LocalScale().x <= empty) continue;
      AddToTray(*tray, -washingConsume);
      hasUsed = true;
    }
    co_await NextFrame();
    // It ends once neither tray had anything to give. From 1 down to 0.2, at 0.01 a step, a tray
    // lasts about 80 steps.
    consuming = hasUsed;
  }
}

void TYEWashingMachineGrandparents::TraySocket_OnDraggableHoldOverMe(Sender, TYDraggableObject& toy, Vector2) {
  auto box = toy.GetComponent<TYEWashingPowder>();
  if (!box) return;
  bool isPowder = box->type == TYEWashingPowder::item::powder;
  if (isPowder ? powderIsFull() : softenerIsFull()) return;
  // Consume has ended if both trays ran dry during this wash. It waits before it looks at them, so
  // it finds what is added below.
  if (isOn && !consuming) StartRoutine(Consume());
  AddToTray(isPowder ? *trayPowder : *traySoftener, box->fillSpeed);
}

// ---- Powder and softener

void TYEWashingPowder::OnStarted() {
  auto toy = GetComponent<TYDraggableObject>();
  if (!toy) return;
  toy->OnPointerDrag.Add(*this, &TYEWashingPowder::HandlePointerDrag);
  toy->OnOverSocketHold.Add(*this, &TYEWashingPowder::HandleOverSocketHold);
  toy->OnOverSocketExit.Add(*this, &TYEWashingPowder::StopPouring);
  toy->OnPointerUp.Add(*this, &TYEWashingPowder::StopPouring);
}

void TYEWashingPowder::HandleOverSocketHold(Sender, TYSocket& socket) {
  TYCDebugLogDisplayer::OwnPrinter("OverSocketHoldCalled");
  if (!socket.HasTag(overSocket.socketTag)) return;
  TYCDebugLogDisplayer::OwnPrinter("SocketTag Okay");
  SetWorldPosition(socket.WorldPosition() + overSocket.offset);
  // The hold is reported again and again, but pouring starts once, and anew only after a drag has
  // set doIt.
  if (alreadyCalled || !doIt) return;
  auto drawer = socket.transform.Parent();
  auto around = drawer ? drawer->Parent() : nullptr;
  if (!around || !around->GetComponentBelow<TYEWashingMachineGrandparents>()) return;
  TYCDebugLogDisplayer::OwnPrinter("WashingMachine Okay");
  doIt = false;
  alreadyCalled = true;
  transform.SetLocalAngle(rotateZ);
  if (ps) ps->Play();
  if (cap && disableCap) cap->SetEnabled(false);
  ac.KeepPlaying();
}

void TYEWashingPowder::StopPouring() {
  if (auto stream = ps ? ps->ParticleSystem() : nullptr; stream && alreadyCalled) {
    stream->Clear();
    stream->Stop();
  }
  alreadyCalled = false;
  ac.Stop();
  transform.SetLocalAngle(0);
  if (cap) cap->SetEnabled(true);
}

}
