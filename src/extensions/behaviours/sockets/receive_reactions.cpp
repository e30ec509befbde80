#include "extensions/behaviours/sockets/receive_reactions.h"

#include "core/reports/logging.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/effect_copy.h"
#include "extensions/characters/character_controller.h"
#include "extensions/stacking/trash.h"

namespace Tillory::Custom {

void TYCHomeOnReceiveEffect::OnStarted() {
  auto socket = GetComponentBelow<TYSocket>();
  if (!socket) {
    TYCDebugLogDisplayer::OwnPrinter(object.name, " TYCHomeOnReceiveEffect no socket found!");
    return SetEnabled(false);
  }
  if (timing != Timing::AfterReceive) socket->OnBeforeReceivedObject.Add(*this, &TYCHomeOnReceiveEffect::Coming);
  if (timing != Timing::BeforeReceive) socket->OnReceivedObject.Add(*this, &TYCHomeOnReceiveEffect::Came);
}

void TYCHomeOnReceiveEffect::Coming(TYSocket& socket, TYDraggableObject& toy) {
  Puff(toy);
  if (destroyMe) StartRoutine(SwallowSoon(socket, toy));
}

// Taken from the socket now, it would count as refused, and fall from its home.
Routine TYCHomeOnReceiveEffect::SwallowSoon(Ref<TYSocket> socket, Ref<TYDraggableObject> toy) {
  co_await NextFrame();
  if (toy && socket && toy->HoldingSocket() == socket) Extensions::DestroyWithContents(toy);
}

void TYCHomeOnReceiveEffect::Came(TYSocket& socket, TYDraggableObject& toy) {
  if (socket.IsPlayingSoundThisReceive()) Puff(toy);  // and not for what lay there when the game was left
  if (destroyMe) Extensions::DestroyWithContents(toy);
}

void TYCHomeOnReceiveEffect::Puff(TYDraggableObject& toy) {
  if (!effect || !Needs(effect->GetComponentBelow<ParticleSystem>(true), "an effect with particles")) return;
  auto copy = Extensions::CopyEffect(effect, toy.WorldPosition3(), {.parent = transform});
  if (useDefaultTransform) {
    copy->transform.SetLocalPosition(effect->transform.LocalPosition());
    copy->transform.SetLocalRotation(effect->transform.LocalRotation());
  }
  copy->GetComponentBelow<ParticleSystem>(true)->Play();
  effects.push_back(copy);
  if (!HasCalls("RemoveFinished")) CallLater("RemoveFinished", 1);
}

void TYCHomeOnReceiveEffect::RemoveFinished() {
  std::erase_if(effects, [](auto& copy) {
    auto system = copy ? copy->template GetComponentBelow<ParticleSystem>() : nullptr;
    if (system && system->IsPlaying()) return false;
    if (copy) Destroy(copy);
    return true;
  });
  if (!effects.empty()) CallLater("RemoveFinished", 1);
}

void TYCHomeOnReceiveScale::OnStarted() {
  if (auto socket = GetComponent<TYSocket>(); Needs(socket, "the socket beside it"))
    HearComingAndGoing(*socket, *this, &TYCHomeOnReceiveScale::Came, &TYCHomeOnReceiveScale::Left);
}

static constexpr float shownSize = 0.65f;

void TYCHomeOnReceiveScale::Came(Sender, TYDraggableObject& toy) {
  auto pictures = toy.Sprites();
  if (!pictures || toy.HoldingSocket() != GetComponent<TYSocket>()) return;
  pictures->SetScale({shownSize, shownSize});
  shown.push_back(pictures);
}

// A toy takes its own size again a moment after it was let go, and grows to it when it has come home.
void TYCHomeOnReceiveScale::OnLateFrame() {
  for (auto& pictures : shown) {
    if (pictures && pictures->Scale().y > shownSize) pictures->SetScale({shownSize, shownSize});
  }
}

void TYCHomeOnReceiveScale::Left(Sender, TYDraggableObject& toy) {
  if (std::erase(shown, toy.Sprites()) > 0) toy.Sprites()->SetScale({1, 1});
}

bool TYCHomeReceiveThat::IgnoreThis(TYDraggableObject& toy, Vector2) {
  auto person = toy.GetComponent<Extensions::TYECharacterController>();
  return !person || person->bodyType != characterType;
}

void TYCHomeReceivedSmallobject::OnStarted() {
  if (auto socket = GetComponent<TYSocket>(); Needs(socket && socket->Collider(), "the socket beside it"))
    socket->OnReceivedObject.Add(*this, &TYCHomeReceivedSmallobject::Shift);
}

void TYCHomeReceivedSmallobject::Shift(TYSocket& socket, TYDraggableObject& toy) {
  auto box = toy.Physics()->DraggableCollider();
  if (!box || toy.HoldingSocket() != socket) return;
  float width = box->Bounds().size.x, reach = socket.Collider()->Bounds().size.x / 2;
  if (sizeLimit > 0 && width > sizeLimit) return;
  if (moveTo == Side::LeftCenter || moveTo == Side::RightCenter) reach /= 2;
  toy.SetLocalPositionX(moveTo == Side::Left || moveTo == Side::LeftCenter ? width - reach : reach - width);
}

void TYCHomePsToReceived::OnStarted() {
  if (!Needs(psInstantiater && psInstantiater->particleSys, "psInstantiater")) return;
  restingPlace = socket->transform.ToLocal(psInstantiater->particleSys->transform.Position());
  HearComingAndGoing(*socket, *this, &TYCHomePsToReceived::Lend, &TYCHomePsToReceived::TakeBack);
}

void TYCHomePsToReceived::Lend(Sender, TYDraggableObject& toy) {
  if (psInstantiater && psInstantiater->particleSys && toy.HoldingSocket() == socket)
    TYUtilities::SetParent(*psInstantiater->particleSys, toy);
}

// Who was parked may be taken out of the drawer in another room.
void TYCHomePsToReceived::TakeBack() {
  if (!psInstantiater || !psInstantiater->particleSys) return;
  TYUtilities::SetParent(*psInstantiater->particleSys, socket);
  psInstantiater->particleSys->transform.SetLocalPosition(restingPlace);
}

void TYCHomeDisableOnReceiving::OnStarted() {
  if (!Needs(GetComponent<RigidBody>(), "the body beside it")) return;
  mySocket->OnBeforeReceivedObject.Add(*this, &TYCHomeDisableOnReceiving::Expect);
  mySocket->OnReceivedObject.Add(*this, &TYCHomeDisableOnReceiving::Arrived);
  Refresh();  // it may have been saved during a glide
}

void TYCHomeDisableOnReceiving::Expect(Sender, TYDraggableObject& toy) {
  underWay.push_back(toy);
  Refresh();
}

void TYCHomeDisableOnReceiving::Arrived(Sender, TYDraggableObject& toy) {
  std::erase(underWay, toy);
  Refresh();
}

// What is refused or taken away never arrives.
void TYCHomeDisableOnReceiving::Watch() {
  std::erase_if(underWay, [&](auto& toy) { return !toy || !mySocket || toy->HoldingSocket() != mySocket; });
  Refresh();
}

void TYCHomeDisableOnReceiving::Refresh() {
  GetComponent<RigidBody>()->SetSimulated(underWay.empty());
  CancelCalls();
  if (!underWay.empty()) CallLater("Watch", 0.1f);
}

}
