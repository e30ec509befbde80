/*
 * Cleans dug-up bones picture by picture and rewards a complete skeleton. Brush strokes and the
 * timed washing both go through CleaningWithBrush, which moves a bone on to its next state. The
 * bucket and the basin switch washing on as a bone arrives or the water comes, and off as it
 * leaves or the water goes. The skeleton's socket plays its effect when the last piece is put in.
 */
#include "extensions/household/dino_digging.h"

#include "core/motions.h"
#include "core/sockets/sensitive_target.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/effects/particle_system.h"
#include "extensions/household/tools.h"

namespace Tillory::Extensions {

static void SetBoneWashing(Component& toy, bool isWashed) {
  auto bone = toy.GetComponent<TYEDinoBones>();
  if (!bone) return;
  // Stopped in any case first, so that a bone reported twice doesn't wash twice at once.
  bone->StopWashing();
  if (isWashed) bone->StartWashing();
}

// ---- Bones

void TYEDinoBones::OnCreated() {
  TYInteractive::OnCreated();
  if (!Draggable()) return;
  Draggable()->socketIgnoreInterogations.Add(*this, &TYEDinoBones::HasNotBeenWashed);
  Draggable()->OnDestroyEvent.Add(*this, &TYEDinoBones::DraggableDestroy);
}

void TYEDinoBones::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  if (socket.HasTag(mudTag)) hasBeenMoved = false;
}

bool TYEDinoBones::HasNotBeenWashed(TYSocket& socket) {
  // True only at a washing socket with a sensitive target below it, and only until the last
  // picture is reached: of three states, at 0 and 1 but not at 2.
  return socket.HasTag(washingTag) && curr + 1 != std::ssize(states) &&
         socket.GetComponentBelow<TYSimpleSensitiveTarget>();
}

void TYEDinoBones::CleaningWithBrush() {
  // Being washed takes one call more than there are changes: with three states, two calls reach
  // the last picture and the third sets the flag.
  if (curr + 1 < std::ssize(states))
    ++curr;
  else
    hasBeenWashed = true;
  SetToState(curr);
}

Routine TYEDinoBones::WashingBones() {
  // The wait comes first, so a bone taken out before changingSpeed has passed is no cleaner.
  do {
    co_await Seconds(changingSpeed);
    CleaningWithBrush();
  } while (!hasBeenWashed);
}

void TYEDinoBones::SetToState(int index) {
  auto picture = GetComponentBelow<SpriteRenderer>();
  if (picture && index >= 0 && index < std::ssize(states)) picture->sprite = states[static_cast<size_t>(index)];
}

void TYEDinoBones::DraggableDestroy() {
  hasBeenMoved = hasBeenWashed = false;
  // The index goes back together with the picture, or the next cleaning would jump ahead.
  SetToState(curr = 0);
}

// ---- Brush

void TYEBrushForDinos::OnStarted() {
  hasBeenCalled = false;
  if (Needs(FillFromCildren(picture), "its picture")) defaultRotation = picture->transform.LocalEulerAngles();
}

// Short strokes count, too, and so do those to and fro: what lies below it as a picture's time is up gets cleaner.
void TYEBrushForDinos::OnPointerHold(Sender, Vector2) {
  auto bone = UnderTool<TYEDinoBones>(*Draggable(), WorldPosition());
  // Over no bone, or over one that is done, the brush comes to rest but can start again within the
  // same hold.
  if (!bone || bone->hasBeenWashed) return Rest();
  // Dust and swing start once for a stretch of brushing, not in each frame.
  if (!std::exchange(hasBeenCalled, true)) {
    if (auto dust = GetComponentBelow<ParticleSystem>()) dust->Play();
    StartRoutine(MovingAnimation());
  }
  // Rest doesn't clear this sum, so time from a stroke broken off counts for the next. With
  // animSpeed 0.5, half a second over bones makes one step.
  brushed += Clock::FrameSeconds();
  if (brushed < animSpeed) return;
  brushed = 0;
  bone->CleaningWithBrush();
}

Routine TYEBrushForDinos::MovingAnimation() {
  PlaySettings fromHere{.volume = 1, .is3D = true, .target = transform};
  // The turns of 45, -90 and 45 degrees add up to 0, so each round ends where it began and the
  // picture doesn't drift.
  while (co_await TurnBy(picture, 45, 0.25f)) {
    PlaySound(brushingSound, fromHere);
    co_await TurnBy(picture, -90, 0.5f);
    PlaySound(brushingSound, fromHere);
    co_await TurnBy(picture, 45, 0.25f);
  }
}

void TYEBrushForDinos::Rest() {
  if (!std::exchange(hasBeenCalled, false)) return;
  StopAllRoutines();
  if (auto dust = GetComponentBelow<ParticleSystem>()) dust->Stop();
  // A swing stopped midway leaves the picture askew, and the next one would turn on from there.
  if (picture) picture->transform.SetLocalEulerAngles(defaultRotation);
}

// ---- Bucket

void TYEBucketForDinos::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "its socket")) return;
  socket->OnReceivedObject.Add(*this, &TYEBucketForDinos::HandleReceive);
  socket->OnRemovedObject.Add(*this, &TYEBucketForDinos::HandleRemoved);
}

void TYEBucketForDinos::HandleReceive(Sender, TYDraggableObject& toy) {
  if (auto* entry = GetException(toy)) {
    // After a restart it is told again of one that has the bucket's size already.
    if (entry->defaultScale == Vector3()) entry->defaultScale = toy.transform.LocalScale();
    toy.transform.SetLocalScale(entry->scaling);
  }
  SetBoneWashing(toy, true);
}

void TYEBucketForDinos::HandleRemoved(Sender, TYDraggableObject& toy) {
  // A zero defaultScale means that no size is kept. Without this test a toy never scaled here
  // would shrink to nothing, and the exchange sets the mark again for the next visit.
  if (auto* entry = GetException(toy); entry && entry->defaultScale != Vector3())
    toy.transform.SetLocalScale(std::exchange(entry->defaultScale, {}));
  SetBoneWashing(toy, false);
}

void TYEBucketForDinos::OnBeforeSave() {
  if (auto bone = GetComponentBelow<TYEDinoBones>()) bone->StopWashing();
}

TYEBucketForDinos::ExceptionScaling* TYEBucketForDinos::GetException(TYDraggableObject& toy) {
  auto identifier = TYUtilities::GetIdentifier(toy);
  // Entries go by the toy's identifier; a toy without one keeps its size in the bucket.
  auto found = std::ranges::find_if(exceptions, [&](auto& entry) { return entry.exceptionItem == identifier; });
  return found == exceptions.end() ? nullptr : &*found;
}

// ---- Basin

void TYEWashingBones::OnStarted() {
  socket->OnReceivedObject.Add(*this, &TYEWashingBones::HandleSocketReceive);
  socket->OnRemovedObject.Add(*this, &TYEWashingBones::HandleSocketRemove);
}

void TYEWashingBones::OnPointerDown(Sender, Vector2) {
  if (!socket) return;
  inWater = !inWater;
  if (animationTr) {
    // Each picture is flipped and not set, so those shown at the start have to fit the starting
    // value of inWater.
    for (auto& water : animationTr->GetComponentsBelow<SpriteRenderer>()) water->SetEnabled(!water->IsEnabled());
  }
  socket->SetWorldPosition((inWater ? firstPosition : secondPosition)->Position());
  // Bones already in the basin get no new receive event when the water changes, so they are told
  // here.
  for (auto& toy : socket->Toys()) SetBoneWashing(*toy, inWater);
}

void TYEWashingBones::HandleSocketReceive(Sender, TYDraggableObject& toy) { SetBoneWashing(toy, inWater); }

void TYEWashingBones::HandleSocketRemove(Sender, TYDraggableObject& toy) { SetBoneWashing(toy, false); }

// ---- Skeleton

void TYEDinoParticleEffectController::OnStarted() {
  dinoSocket->OnReceivedObject.Add(*this, &TYEDinoParticleEffectController::HandleReceived);
}

void TYEDinoParticleEffectController::HandleReceived() {
  // Both are needed: a receive that plays its sound, and a full socket. With maxAcceptedItems 5,
  // the first four pieces do nothing.
  if (!dinoSocket->IsPlayingSoundThisReceive() || dinoSocket->Count() != dinoSocket->maxAcceptedItems) return;
  auto holder = particleParent.Target();
  if (auto effect = holder ? holder->GetComponentBelow<ParticleSystem>() : nullptr) effect->Play();
  auto parent = transform.Parent();
  // The sound is placed at the grandparent; with no parent above it, the target is null.
  PlaySound(healSound, {.volume = 1, .is3D = true, .target = parent ? parent->Parent() : nullptr});
}

}
