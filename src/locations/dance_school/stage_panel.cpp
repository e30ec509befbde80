/*
 * A tap moves index on through 0, 1 and 2 and shows its pictures at once; MovePodium follows after
 * 2 seconds, or immediately for 0. MovePodium compares index with the state of the podium's
 * animation and does nothing if they agree. That is why OnStarted can schedule it without knowing
 * whether a move is due.
 */
#include "locations/dance_school/stage_panel.h"

#include "core/listen_once.h"
#include "core/optional_parts.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "save/sharing.h"

namespace Tillory::Custom {

static constexpr float raisedHeight = 1.95f, restingHeight = 1.178f, jurySeconds = 2;

void TYCDanceSchoolStageAnim::OnStarted() {
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCDanceSchoolStageAnim::HandleAfterLoad);
  ShowStep();
  HandleAfterLoad();
}

// What a save has cut off comes to its end now.
void TYCDanceSchoolStageAnim::HandleAfterLoad() {
  CancelCalls();
  CallLater("MovePodium", jurySeconds);
}

void TYCDanceSchoolStageAnim::OnPointerDown(Sender, Vector2) {
  if (moving.IsOn()) return;
  index = (index + 1) % 3;
  ShowStep();
  // The newest tap replaces the waiting move. If the second tap comes within 2 seconds of the
  // first, the podium never rises: index is 2 by then, and it is still down.
  CancelCalls();
  index == 0 ? MovePodium() : CallLater("MovePodium", jurySeconds);
}

void TYCDanceSchoolStageAnim::ShowStep() {
  for (auto& [picture, isShown] :
       {std::pair(&buttonOff, index == 0), {&buttonOn, index != 0}, {&goodMark, index == 1}, {&xMark, index == 2}}) {
    ShowThing(picture->found, isShown);
  }
}

bool TYCDanceSchoolStageAnim::IsRaised() const {
  auto podium = stageAnim.GetTarget<Extensions::TYEObjectAnimation>();
  return podium && podium->IsOpen();
}

void TYCDanceSchoolStageAnim::MovePodium() {
  bool rises = index == 1;
  auto podium = stageAnim.GetTarget<Extensions::TYEObjectAnimation>();
  if (rises == IsRaised() || !Needs(podium, "stageAnim") || !Needs(socket, "socket")) return;
  constexpr float seconds = 0.3f;
  moving.For(seconds);
  podium->PlayTheAnimation();
  Tween::MoveTo(
      *socket, {.y = rises ? raisedHeight : restingHeight, .time = seconds, .easetype = Ease::linear, .islocal = true});
  auto effect = socket->GetComponent<Extensions::TYEInstantiateParticleSystem>();
  if (rises && effect) effect->Play();
}

void TYCDanceSchoolStageAnim::OnBeforeSave() {
  if (!socket) return;
  // A running tween would overwrite the height set here. The animation decides which height that
  // is, so socket and podium agree in the save.
  Tween::Stop(*socket, {.kind = TweenKind::Move});
  Vector3 place = socket->transform.LocalPosition();
  socket->transform.SetLocalPosition({place.x, IsRaised() ? raisedHeight : restingHeight, place.z});
}

}
