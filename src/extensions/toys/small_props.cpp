#include "extensions/toys/small_props.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/animation/animator.h"

namespace Tillory::Extensions {

void TYEPillow::SetState(int state, bool) {
  auto pictures = Draggable() ? Draggable()->Sprites() : nullptr;
  if (!Needs(pictures && pictures->MainSprite(), "its picture")) return;
  pictures->SetLocalPosition({});
  pictures->MainSprite()->sprite = state >= 1 ? sprite0 : sprite1;
  Draggable()->Physics()->UpdateDragCollider();
}

void TYESafe::OnPointerUp(Sender, Vector2) {
  if (clicknum > 3) clicknum = 0;
}

void TYEBinocular::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  if (socket.HasTag(inGlassSocket.socketTag)) {
    Show(Pose::AtEyes);
    CallLater("Blinking", 4);
  } else if (socket.HasTag(inHandLeftSocket.socketTag) || socket.HasTag(inHandRightSocket.socketTag)) {
    Show(Pose::InHand);
  }
}

void TYEBinocular::Show(Pose pose) {
  CancelCalls("Blinking");
  auto show = [](const Ref<Transform>& part, bool isShown) {
    if (part) part->object.SetActive(isShown);
  };
  show(inhand, pose == Pose::InHand);
  show(lying, pose != Pose::InHand);
  show(disableThis, pose == Pose::Loose);
  show(enableThis, pose == Pose::AtEyes);
}

void TYEBinocular::Blinking() {
  if (!enableThis || !enableThis->object.IsActiveSelf()) return;
  if (auto eyes = enableThis->GetComponent<Animator>(); eyes && eyes->object.IsActive()) eyes->Play("Blinking");
  CallLater("Blinking", 5);
}

void TYEBird::OnPointerDown(Sender, Vector2) {
  CancelCalls("StopAnimation");
  CallLater("StopAnimation", 3);
  Play(loopAnim);
}

void TYEBird::Play(const std::string& state) {
  auto animator = GetComponent<Animator>();
  if (Needs(animator, "its animator")) animator->Play(state);
}

}
