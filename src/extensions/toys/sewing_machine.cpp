#include "extensions/toys/sewing_machine.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/sound/audio_source.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

Routine TYESewingMachine::OnStarted() {
  if (!Needs(stufflingSocket && stringSocket && fabricSocket, "one of its sockets")) co_return;
  co_await EndOfStart();  // what the sockets take back is no new drop
  // It may have been saved in the middle of a job.
  Job job = FindJob();
  job.SetTouchable(true);
  if (job.IsWhole()) Sew(job);
  for (auto& socket : {stufflingSocket, stringSocket, fabricSocket}) {
    socket->OnReceivedObject.Add(*this, &TYESewingMachine::HandleReceived);
  }
}

TYESewingMachine::Job TYESewingMachine::FindJob() const {
  Job job{.thread = stringSocket->FirstToy(), .stuffing = stufflingSocket->FirstToy()};
  for (auto& toy : fabricSocket->Toys()) {
    if (!job.fabric && toy->GetComponent<TYESewingDoll>()) job.fabric = toy;
  }
  return job;
}

void TYESewingMachine::HandleReceived(Sender sender, TYDraggableObject&) {
  Job job = FindJob();
  if (isBusy || !object.IsActive() || !job.thread || !job.stuffing || !fabricSocket->FirstToy()) return;
  if (job.fabric) {
    running = job;
    StartRoutine(Receiving());
  } else if (sender.As<TYSocket>() == fabricSocket) {
    TYCDebugLogDisplayer::OwnPrinter("TYESewingDoll is missing from the fabric.");
  } else if (sender.As<TYSocket>() == stufflingSocket) {
    TYCDebugLogDisplayer::OwnPrinter("TYESewingDoll is missing.");
  }
}

Routine TYESewingMachine::Receiving() {
  isBusy = true;
  do {
    running.SetTouchable(false);
    ac.Play();
    co_await Seconds(0.5f);
    ac.Stop();
    running.SetTouchable(true);
    // A finger that had pressed before may have taken one out, and brought another.
    if (FindJob() == running && running.IsWhole()) Sew(running);
    running = FindJob();
  } while (running.IsWhole());
  isBusy = false;
}

void TYESewingMachine::OnDisabled() {
  if (!std::exchange(isBusy, false)) return;
  StopAllRoutines();
  running.SetTouchable(true);
}

void TYESewingMachine::Sew(const Job& job) {
  if (smokePuff) smokePuff->Play();
  if (delayPuff) delayPuff->Play();
  job.thread->DestroyMe();
  job.stuffing->DestroyMe();
  // The sound with which they came in isn't cut off.
  for (auto& socket : {stufflingSocket, stringSocket, fabricSocket}) {
    if (auto sound = socket->GetComponentBelow<AudioSource>()) sound->transform.SetParent(&transform);
  }
  job.fabric->GetComponent<TYESewingDoll>()->SpawnDoll();
  fabricSocket->Remove(job.fabric);
  job.fabric->SetActive(false);
  Destroy(&job.fabric->object);
}

void TYESewingMachine::Job::SetTouchable(bool isTouchable) const {
  for (auto& toy : {thread, fabric, stuffing}) {
    if (auto grip = toy ? toy->Physics()->DraggableCollider() : nullptr) grip->SetEnabled(isTouchable);
  }
}

void TYESewingDoll::OnEnabled() {
  if (doll) doll->SetActive(false);
}

void TYESewingDoll::SpawnDoll() {
  if (!Needs(doll, "doll")) return;
  auto socket = GetComponentAbove<TYSocket>();
  if (socket) socket->TakeContentsBack();
  doll->SetActive(true);
  doll->transform.SetParent(transform.Parent());
  if (socket && socket->Receive(doll, {.tagData = &temp})) return;
  // The second place is taken.
  doll->transform.SetParent(nullptr);
  doll->BeginDrop();
}

void TYESewingDoll::OnDestroyed() {
  if (doll) doll->SetActive(true);
}

}
