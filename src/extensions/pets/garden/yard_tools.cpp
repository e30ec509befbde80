/*
 * Runs three tools that work while a finger holds them over something. The leaf blower remembers
 * one pile and hands its shrinking and regrowing to a timed routine, which outlives the hold. Fork
 * and clipper instead look afresh at each hold and use alreadyCalled as a gate: it shuts when work
 * begins, and a delayed Reset opens it for the next round.
 */
#include "extensions/pets/garden/yard_tools.h"

#include "core/lower_case.h"
#include "core/optional_parts.h"
#include "core/pool/click_spawner.h"
#include "core/rooms/camera_bounds.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/objects/scene.h"
#include "engine/time/timed.h"
#include "engine/time/tween.h"
#include "extensions/household/tools.h"

namespace Tillory::Extensions {

// ---- TYELeafBlower

static bool IsLeafPile(const Ref<ISensitive>& region) { return region && HasWord(region->object.name, "leafpile"); }

void TYELeafBlower::OnStarted() {
  ApplyInHand(false);
  if (leafPart) leafPart->Stop();
  // Nobody would find one that was saved blown away.
  for (auto& region : Scene::Current().FindAll<ISensitive>()) {
    if (IsLeafPile(region)) ChangePile(region->transform, 1);
  }
}

void TYELeafBlower::ApplyInHand(bool active) {
  ShowThing(working, active);
  audioController.SetPitch(1);
  active ? audioController.Play() : audioController.Stop();
  PlayOrStop(airPart, active);
}

void TYELeafBlower::OnPointerHold(Sender, Vector2) {
  FaceTheMiddle();
  auto toy = Draggable();
  auto region = toy->Physics()->GetSensitiveUnderMe(*toy, targetPoint->transform.Position(), true, castRadius);
  // A pile once taken is kept as long as any pile is under the tool; another gets its turn after a
  // hold that has found none.
  if (!IsLeafPile(region))
    ApplyOver(nullptr);
  else if (!leafpile)
    ApplyOver(region->transform);
}

void TYELeafBlower::OnPointerUp(Sender, Vector2) {
  ApplyOver(nullptr);
  ApplyInHand(false);
}

// Its effects lie below it, and turn round with it.
void TYELeafBlower::FaceTheMiddle() {
  bool mirrored = TYCameraBounds::Instance()->Rect().x > WorldPositionX();
  // Each hold sets this again, so the sign is put on the bare size: -1.5 gives 1.5 or -1.5,
  // however it faced before.
  SetScale({std::abs(Scale().x) * (mirrored ? -1 : 1), Scale().y});
}

void TYELeafBlower::ApplyOver(const Ref<Transform>& pile) {
  if (pile == leafpile) return;
  audioController.SetPitch(pile ? 1.2f : 1);
  PlayOrStop(leafPart, pile != nullptr);
  if (auto left = std::exchange(leafpile, pile)) ChangePile(*left, 1);
  if (pile) ChangePile(*pile, -1);
}

// A pile does one thing at a time, and goes on with it while the blower is packed away.
void TYELeafBlower::ChangePile(Transform& pile, int step) {
  if (auto own = pile.GetComponent<ILeafPile>()) return own->SetIsBeingBlown(step < 0);
  std::string tag = Text("leafpile", pile.InstanceId());
  Timed::Kill(tag);
  Timed::Start(YChangePile(pile, step), tag);
}

Routine TYELeafBlower::YChangePile(Ref<Transform> pile, int step) {
  // Starts from the highest stage that shows, or -1 for none, so a change that was cut short goes
  // on from there. With four stages and stage 2 showing, blowing away passes 1 and 0 to -1 in
  // three waits; growing back from -1 to 3 takes four.
  int shown = pile->ChildCount() - 1;
  while (shown >= 0 && !pile->Child(shown).object.IsActiveSelf()) --shown;
  for (int goal = step < 0 ? -1 : pile->ChildCount() - 1; shown != goal;) {
    co_await Seconds(step < 0 ? blowAwayLeafpile : regenerateLeafpile);
    // The pile may have gone during the wait.
    if (!pile) co_return;
    shown += step;
    for (int stage = 0; stage < pile->ChildCount(); ++stage) pile->Child(stage).object.SetActive(stage == shown);
  }
}

// ---- TYEPitchFork

void TYEPitchFork::OnPointerHold(Sender, Vector2) {
  constexpr Vector2 reach{0, -1};
  bool isOverHay = std::ranges::any_of(AllUnderTool(*Draggable(), Vector2(target->Position()) + reach),
                                       [](auto& under) { return under->object.name.find("Hay") != std::string::npos; });
  if (!isOverHay) return StopRaking();
  // The gate stays shut for the 1.5 seconds before the rake and the 0.5 after it, which makes the
  // two seconds of a round.
  if (!std::exchange(alreadyCalled, true)) CallLater("PlayParticleSystem", 1.5f);
}

void TYEPitchFork::PlayParticleSystem() {
  PlaySound(rakingSound, 1);
  if (partInst) partInst->Play();
  CallLater("Reset", 0.5f);
}

void TYEPitchFork::StopRaking() {
  // Drops a rake or Reset still to come; the gate must then be opened by hand, or the next hold
  // over hay would do nothing.
  CancelCalls();
  Reset();
}

// ---- TYEWoolClipper

void TYEWoolClipper::OnStarted() {
  wasStarted = false;  // no buzz outlasts a restart
  if (Needs(NumOfChilds() > 0 && transform.Child(0).ChildCount() > 0, "its head")) top = transform.Child(0).Child(0);
}

void TYEWoolClipper::OnPointerHold(Sender, Vector2) {
  if (!std::exchange(wasStarted, true)) {
    ac.Play();
    if (top) Tween::MoveBy(top->object, {.x = 0.024f, .time = 0.001f, .looptype = Loop::pingPong});
  }
  // A hit on this layer ends the hold early: the buzz goes on, nothing is shorn, and isOn keeps
  // its last value.
  if (Physics::Raycast(WorldPosition(), {}, 1, Layers::Mask("Water"))) return;
  auto socket = SocketFor(sheepSocket.socketTag, AllUnderTip(WorldPosition(), "L_SOCKET"));
  isOn = static_cast<bool>(socket);
  if (isOn && !alreadyCalled && socket->DraggableParent()) Shear(*socket->DraggableParent());
}

void TYEWoolClipper::Shear(TYDraggableObject& sheep) {
  auto wool = sheep.GetComponentBelow<TYClickSpawner>();
  // Leaves alreadyCalled unset when no tuft comes, so the next hold tries again.
  if (!wool || !wool->poolTransform || wool->poolTransform->ChildCount() == 0 || !wool->GenerateNewItem()) return;
  auto tuft = wool->SpawnedDraggable();
  tuft->SetWorldPositionX(tuft->WorldPositionX() + Random::Range(-0.5f, 0.5f));
  tuft->BeginDrop();
  alreadyCalled = true;
  // Letting go doesn't cancel this, so a quick new grip can't shorten the wait.
  CallLater("Reset", 2);
}

void TYEWoolClipper::OnPointerUp(Sender, Vector2) {
  wasStarted = false;
  ac.Stop();
  if (!top) return;
  Tween::Stop(top->object);
  // The tween may stop anywhere in its swing; without this the next MoveBy would start from there
  // and the head would wander.
  top->SetLocalPosition({0, top->LocalPosition().y, top->LocalPosition().z});
}

}
