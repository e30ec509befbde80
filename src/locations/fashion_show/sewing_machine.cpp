/*
 * Sews a random decoration on a hat once hat and reel are both in place, whichever comes first.
 * Both are locked when a run starts: AddDecorToHat frees the hat after 0.8 seconds, and Stop frees
 * the reel after one second or when the hat is removed.
 */
#include "locations/fashion_show/sewing_machine.h"

#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/animation/animator.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

static void SetTouchable(const Ref<TYDraggableObject>& toy, bool isTouchable) {
  SwitchOnOrOff(toy ? toy->Physics()->DraggableCollider() : nullptr, isTouchable);
}

Routine TYCFashionShowSewingMachine::OnStarted() {
  if (!Needs(Fill(socket), "its socket")) co_return;
  co_await EndOfStart();  // what the sockets take back is sewn already
  socket->OnReceivedObject.Add(*this, &TYCFashionShowSewingMachine::Socket_OnReceivedObject);
  socket->OnRemovedObject.Add(*this, &TYCFashionShowSewingMachine::Stop);
  threadSocket->OnReceivedObject.Add(*this, &TYCFashionShowSewingMachine::ThreadSocket_OnReceivedObject);
}

void TYCFashionShowSewingMachine::ThreadSocket_OnReceivedObject() {
  // The reel came last, so the hat that is waiting is treated as if it had just arrived.
  if (auto hat = socket->FirstToy()) Socket_OnReceivedObject(*socket, *hat);
}

void TYCFashionShowSewingMachine::Socket_OnReceivedObject(TYSocket&, TYDraggableObject& hat) {
  auto reel = threadSocket ? threadSocket->FirstToy() : nullptr;
  if (!reel) return;
  auto* pictures = hat.NumOfChilds() > 0 ? &hat.transform.Child(0) : nullptr;
  // The decorations lie below the second picture, and there must be at least one to choose from.
  if (!pictures || pictures->ChildCount() < 2 || pictures->Child(1).ChildCount() == 0)
    return ComplainOnce("it can't sew on ", hat.object.name);
  // This frees the reel of a run still going on and cancels its timed Stop, which would cut the
  // new run short.
  Stop();
  thread = reel;
  SetTouchable(thread, false);
  SetTouchable(hat, false);
  if (ps) ps->Play();
  if (anim) anim->Play("sewingMachine");
  _audioController.Play();
  StartRoutine(AddDecorToHat(hat, pictures->Child(1)));
  CallLater("Stop", 1);
}

// Wherever the hat is by then.
Routine TYCFashionShowSewingMachine::AddDecorToHat(Ref<TYDraggableObject> hat, Ref<Transform> decorations) {
  co_await Seconds(0.8f);
  // Either may be gone after the wait.
  if (!hat || !decorations) co_return;
  SetTouchable(hat, true);
  auto& shown = decorations->Child(Random::Range(0, decorations->ChildCount()));
  for (Transform* each : decorations->Children()) each->object.SetActive(each == &shown);
  auto parent = decorations->Parent();
  if (parent->ChildCount() > 2) parent->Child(2).object.SetActive(true);
}

void TYCFashionShowSewingMachine::Stop() {
  CancelCalls("Stop");
  if (anim) anim->Play("Default");
  if (ps) ps->Stop();
  // The exchange forgets the reel as it frees it, so a second Stop leaves it alone.
  SetTouchable(std::exchange(thread, nullptr), true);
}

}
