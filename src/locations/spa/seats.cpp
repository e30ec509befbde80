/*
 * Runs the equipment that works while somebody sits at it: receiving a toy starts it, losing the
 * toy puts it back to rest. The foot massage also takes off the sitter's shoes and slides seat and
 * socket to a height for their body, and gives the shoes back when they leave and for the time of
 * a save. The nail polisher needs both a bottle and a sitter, so either arrival tries to start it.
 * Its Reset undoes a painting at any point, and so is called before a new one as well as after.
 */
#include "locations/spa/seats.h"

#include "core/listen_once.h"
#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "save/sharing.h"

namespace Tillory::Custom {

static void Play(const RComponent& effect, bool plays) {
  PlayOrStop(effect.GetTarget<Extensions::TYEInstantiateParticleSystem>(), plays);
}

// ---- RunsWithSomebody

void RunsWithSomebody::OnReceivedObject(TYSocket& socket, TYDraggableObject& sitter) {
  TYResponse::OnReceivedObject(socket, sitter);
  Run();
}
void RunsWithSomebody::OnRemovedObject(TYSocket& socket, TYDraggableObject& sitter) {
  TYResponse::OnRemovedObject(socket, sitter);
  Rest();
}

// ---- TYCSpaChestMachine

static constexpr float weightsBelow = 1.85f, weightsAbove = 3.54f;

void TYCSpaChestMachine::Run() {
  if (auto frames = anim.GetTarget<Extensions::TYEObjectAnimation>()) frames->PlayTheAnimation();
  sound.Play();
  Play(part, true);
  // Lift and Lower share one handle, so starting either ends the other and the stack is never
  // pulled two ways.
  StopRoutine(lifting);
  lifting = StartRoutine(Lift());
}

Routine TYCSpaChestMachine::Lift() {
  auto stack = weights.Target();
  // The stack may still be on its way down from the last sitter. It jumps to the bottom so that
  // each lift covers the full height.
  if (stack) stack->transform.SetLocalPosition({stack->transform.LocalPosition().x, weightsBelow});
  // Up and down take 0.75 seconds each. There is no end to it but the stack going away or Rest
  // stopping the routine.
  while (stack) {
    for (float height : {weightsAbove, weightsBelow})
      co_await MoveLocalTo(*stack, {stack->transform.LocalPosition().x, height}, 0.75f);
  }
}

void TYCSpaChestMachine::Rest() {
  Rewind(anim.GetTarget<Extensions::TYEObjectAnimation>());
  sound.Stop();
  Play(part, false);
  // The lift is broken off wherever it is; Lower then brings the stack down from there in 0.2
  // seconds.
  StopRoutine(lifting);
  lifting = StartRoutine(Lower());
}

Routine TYCSpaChestMachine::Lower() {
  if (auto stack = weights.Target())
    co_await MoveLocalTo(*stack, {stack->transform.LocalPosition().x, weightsBelow}, 0.2f);
}

// ---- TYCSpaExerciseBike

void TYCSpaExerciseBike::Show(const char* state, bool runs) {
  // Both get the same state, so threads and pedals change together with the sound and the
  // particles.
  animThreads->Play(state);
  animPedals->Play(state);
  runs ? sound.Play() : sound.Stop();
  Play(part, runs);
}

// ---- TYCSpaFootMassage

void TYCSpaFootMassage::OnStarted() {
  loop.SetVolume(0.5f);
  if (!Socket()->FirstToy()) {  // it may have been saved as somebody got up
    charInSocket = nullptr;
    MoveToHeights(CharacterBodyType::Adult);
    ShowRunning(false);
  }
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCSpaFootMassage::OnAfterLoad);
  // Called by name as text, so renaming the method means changing this too. It does nothing if
  // nobody sits here by then.
  CallLater("OnAfterLoad", 0.5f);
}

void TYCSpaFootMassage::OnReceivedObject(TYSocket& socket, TYDraggableObject& sitter) {
  TYResponse::OnReceivedObject(socket, sitter);
  // Null for a toy that isn't a character. Such a toy can sit here, but nothing starts for it.
  charInSocket = sitter.GetComponent<TYECharacterController>();
  if (!charInSocket) return;
  MoveToHeights(charInSocket->bodyType);
  if (socket.IsPlayingSoundThisReceive()) PlaySound(switchOnSound, {.is3D = true, .target = transform});
  // From here on a new sitter is treated like one found after loading: listeners, shoes off,
  // running.
  OnAfterLoad();
}

void TYCSpaFootMassage::OnAfterLoad() {
  if (!charInSocket) return;
  ListenOnce(charInSocket->OnBecameInvisible, *this, &TYCSpaFootMassage::Character_OnBecameInvisible);
  ListenOnce(charInSocket->OnBecameVisible, *this, &TYCSpaFootMassage::Character_OnBecameVisible);
  ShowShoes(false);
  ShowRunning(true);
}

void TYCSpaFootMassage::OnRemovedObject(TYSocket& socket, TYDraggableObject& sitter) {
  TYResponse::OnRemovedObject(socket, sitter);
  // Before charInSocket is cleared, or there would be nobody left to give the shoes back to.
  ShowShoes(true);
  MoveToHeights(CharacterBodyType::Adult);
  if (charInSocket) {
    charInSocket->OnBecameInvisible.Remove(*this, &TYCSpaFootMassage::Character_OnBecameInvisible);
    charInSocket->OnBecameVisible.Remove(*this, &TYCSpaFootMassage::Character_OnBecameVisible);
  }
  charInSocket = nullptr;
  PlaySound(switchOffSound, {.is3D = true, .target = transform});
  ShowRunning(false);
}

void TYCSpaFootMassage::ShowShoes(bool areShown) {
  if (charInSocket && charInSocket->socketData.shoes) charInSocket->socketData.shoes->SetActive(areShown);
}

void TYCSpaFootMassage::ShowRunning(bool runs) {
  runs ? loop.KeepPlaying() : loop.Stop();
  if (auto on = onButton.Target()) on->SetActive(runs);
  if (auto off = offButton.Target()) off->SetActive(!runs);
}

void TYCSpaFootMassage::MoveToHeights(CharacterBodyType type) {
  auto slide = [type](SceneObject& thing, const Vector3& heights) {
    // The vector holds three heights, not a place: x for adults, y for teenagers, z for everybody
    // else. With {1, 2, 3} a teenager's seat slides to 2.
    float height = type == CharacterBodyType::Adult      ? heights.x
                   : type == CharacterBodyType::Teenager ? heights.y
                                                         : heights.z;
    Tween::MoveTo(thing, {.y = height, .time = 0.3f, .easetype = Ease::linear, .islocal = true});
  };
  if (auto chair = seat.Target()) slide(*chair, seatPositions);
  slide(object, socketPositions);
}

// Everybody is saved with their shoes on; the game goes on without.
void TYCSpaFootMassage::OnBeforeSave() {
  ShowShoes(true);
  ListenOnce(TYSharing::Instance().onSaved, *this, &TYCSpaFootMassage::OnAfterLoad);
}

// ---- TYCSpaNailPolisher

void TYCSpaNailPolisher::OnStarted() {
  // These cover a sitter who comes after the bottle, or leaves during the painting.
  rightCharSock->OnReceivedObject.Add(*this, &TYCSpaNailPolisher::TryToPaint);
  rightCharSock->OnRemovedObject.Add(*this, &TYCSpaNailPolisher::Reset);
}

void TYCSpaNailPolisher::OnReceivedObject(TYSocket& socket, TYDraggableObject& bottle) {
  TYResponse::OnReceivedObject(socket, bottle);
  currentNailPolisher = bottle;
  // The part that moves is the second child of the bottle's sprites. A bottle with fewer than two
  // has none, and TryToPaint then leaves it alone.
  movingPart = bottle.Sprites()->transform.ChildCount() > 1 ? Ref(bottle.Sprites()->transform.Child(1)) : nullptr;
  TryToPaint();
}

void TYCSpaNailPolisher::OnRemovedObject(TYSocket& socket, TYDraggableObject& bottle) {
  TYResponse::OnRemovedObject(socket, bottle);
  // While currentNailPolisher is still set, since Reset needs it to put the moving part back on
  // its bottle.
  Reset();  // the pool can take it in the middle
  currentNailPolisher = nullptr;
}

void TYCSpaNailPolisher::TryToPaint() {
  auto sitter = rightCharSock->GetComponentBelow<TYECharacterController>();
  // Babies are left out; StartPainting has no state for them.
  if (!currentNailPolisher || !movingPart || !sitter || sitter->bodyType == CharacterBodyType::Baby) return;
  // Puts back what an unfinished painting had moved, so the next one starts from a whole bottle.
  Reset();
  painting = StartRoutine(StartPainting(sitter));
}

Routine TYCSpaNailPolisher::StartPainting(Ref<TYECharacterController> sitter) {
  PlaySound(sound, {.is3D = true, .target = transform});
  // The bottle can't be picked up while part of it is away. Reset makes it possible again.
  SwitchOff(*currentNailPolisher->Physics()->DraggableCollider());
  movingPart->SetParent(&*animParent);
  // Zero is counted from the new parent, so this has to follow SetParent. The part then goes
  // wherever the animation takes animParent.
  movingPart->SetLocalPosition({});
  auto spray = particle.GetTarget<Extensions::TYEInstantiateParticleSystem>();
  if (spray && sitter->socketData.rightHand) spray->SetWorldPosition(sitter->socketData.rightHand->WorldPosition());
  constexpr const char* states[] = {"nailPolisherKid", "nailPolisherTeen", "nailPolisherAdult"};
  // The body type is used as an index, so the order of these names must follow the values of
  // CharacterBodyType: kid 0, teenager 1, adult 2.
  anim->Play(states[static_cast<int>(sitter->bodyType)]);
  auto colour = currentNailPolisher->GetComponent<TYEDataHolder>();
  if (auto system = spray ? spray->ParticleSystem() : nullptr) {
    // A bottle without a data holder sprays in the colour the system had before.
    if (colour) system->main.startColor = colour->colors;
    system->Play();
  }
  co_await Seconds(2.5f);
  Reset();
}

void TYCSpaNailPolisher::Reset() {
  StopRoutine(painting);
  anim->Play("Default");
  // With no bottle, or one without a moving part, nothing was taken apart, and stopping the
  // animation is enough.
  if (!currentNailPolisher || !movingPart) return;
  movingPart->SetParent(&currentNailPolisher->Sprites()->transform);
  movingPart->SetEulerAngles({});
  // Its resting place, a quarter of a unit above the origin of the bottle's sprites. It is set
  // after the parent for the same reason as in StartPainting.
  movingPart->SetLocalPosition({0, 0.25f, 0});
  if (auto grip = currentNailPolisher->Physics()->DraggableCollider()) SwitchOn(*grip);
}

}
