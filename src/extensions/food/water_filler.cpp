/*
 * Pours from a tap into the container in its socket, or onto nothing. A press goes through
 * HandleClick, which stops what runs and then either starts the timed YFill or leaves the stream
 * and the puddle to HandleClickOnEmpty. A toy that comes or goes while it runs can make it press
 * its own first button. pouring holds the index of the button that fills, or -1, and is what
 * decides whether YFill goes on. A second class tints the stream on the same button events.
 */
#include "extensions/food/water_filler.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/time/timed.h"
#include "extensions/food/liquid_item.h"

namespace Tillory::Extensions {

void TYEWaterFiller::OnStarted() {
  if (!disablePuddle && Needs(puddleR, "puddleR")) puddle = puddleR.Target()->transform;
  for (auto& entry : buttons) {
    if (Needs(entry.button, "a button")) entry.button->OnPointerDown.Add(*this, &TYEWaterFiller::HandleClick);
  }
  socket->OnReceivedObject.Add(*this, &TYEWaterFiller::HandleRecieve);
  socket->OnRemovedObject.Add(*this, &TYEWaterFiller::HandleRemove);
  if (auto toy = socket->FirstToy()) item = toy->GetComponent<TYELiquidItem>();
  if (particleInstantiate) particle = particleInstantiate->ParticleSystem();
  if (item) isPlaying = false;  // what was being filled waits for a new press
  if (isPlaying)
    TYEWaterFiller::HandleClickOnEmpty();  // it was left running
  else if (puddle)
    decreasePuddleCorutine = StartRoutine(DecreasePuddle());
}

// Others who listen to the button hear that it is over.
void TYEWaterFiller::OnDestroyed() {
  // Its own handler must be off before the presses below, or they could start the stream again.
  for (auto& entry : buttons) {
    if (entry.button) entry.button->OnPointerDown.Remove(*this, &TYEWaterFiller::HandleClick);
  }
  if (decreasePuddleCorutine) PressFirstButton(false);
  if (increasePuddleCorutine) PressFirstButton(false);
}

// ---- Presses

void TYEWaterFiller::HandleClick(Sender sender, Vector2) {
  // The pool hides the pictures of what is yet to come back.
  if (item && (!item->Active() || (item->NumOfChilds() > 0 && !item->transform.Child(0).object.IsActiveSelf()))) return;
  auto pressed = std::ranges::find(buttons, sender.As<TYClickableObject>(), &WaterButton::button);
  if (pressed == buttons.end()) return;
  // previous has to be read before StopFill sets pouring to -1. Pressing button 0 while 0 pours
  // only stops it; pressing 1 switches to that colour.
  int index = static_cast<int>(pressed - buttons.begin()), previous = pouring;
  Color color = pressed->color;
  isPlaying = !isPlaying;
  StopFill();
  StopParticle();
  if (item && item->IsFilled()) return;
  Show(false);
  if (index == previous) return;
  if (!item) return HandleClickOnEmpty();
  Show(true);
  PlayParticle();
  pouring = index;
  OnStartFill(*this);
  Timed::Start(YFill(item, color), FillTag());
}

void TYEWaterFiller::HandleClickOnEmpty() {
  PlaySound(isPlaying);
  if (!particle) return;
  isPlaying ? PlayParticle() : StopParticle();
  if (!puddle) return;
  // Only the routine of the same kind is restarted; the other one ends by its own loop condition,
  // which looks at isPlaying and the stream.
  RoutineHandle& handle = isPlaying ? increasePuddleCorutine : decreasePuddleCorutine;
  StopRoutine(handle);
  handle = StartRoutine(isPlaying ? IncreasePuddle() : DecreasePuddle());
}

void TYEWaterFiller::PressFirstButton(bool forReal) {
  auto button = buttons.empty() ? nullptr : buttons.front().button;
  if (!button) return;
  forReal ? button->PointerDown(button->WorldPosition()) : button->SimulatePointerDown(button->WorldPosition());
}

// ---- What stands under it

void TYEWaterFiller::HandleRecieve(Sender, TYDraggableObject& toy) {
  auto container = toy.GetComponent<TYELiquidItem>();
  if (container == item) return;  // it stood here at the start
  item = container;
  if (!item || !isPlaying) return;
  // item is set before this press, which flips isPlaying off and starts to fill; the two stops
  // after it undo the filling, so the container waits for a press of its own.
  PressFirstButton(true);
  StopFill();
  StopParticle();
  if (!puddle) return;
  StopAllRoutines();
  decreasePuddleCorutine = StartRoutine(DecreasePuddle());
}

void TYEWaterFiller::HandleRemove() {
  // The press comes while item is still set; without it HandleClick would treat this as a press on
  // an empty tap.
  if (puddle && isPlaying) PressFirstButton(true);
  item = nullptr;
  if (anim) anim->Play("off");
  StopParticle();
  StopFill();
}

Routine TYEWaterFiller::YFill(Ref<TYELiquidItem> container, Color color) {
  while (pouring >= 0 && container && !container->IsFilled()) {
    container->Fill(0.05f, color);
    HandleStep();
    co_await Seconds(0.1f);
  }
  if (pouring < 0) co_return;
  if (container) {
    EndPress();
  } else {
    StopFill();
  }
  pouring = -1;
  StopParticle();
  Show(false);
  loopSoundController.Stop();
}

void TYEWaterFiller::StopFill() {
  OnStopFill(*this);
  loopSoundController.Stop();
  emptyLoopSoundController.Stop();
  Timed::Kill(FillTag());
  pouring = -1;
}

// ---- What is seen and heard

void TYEWaterFiller::PlayParticle() {
  OnStartParticle(*this);
  if (particle) particle->Play();
}

void TYEWaterFiller::StopParticle() {
  OnStopParticle(*this);
  if (particle) particle->Stop();
}

void TYEWaterFiller::Show(bool isOn) {
  if (anim) anim->Play(isOn ? "on" : "off");
  PlaySound(isOn);
}

void TYEWaterFiller::PlaySound(bool isOn) {
  if (!isOn) return Core::PlaySound(offSound, 1);
  bool holds = socket && socket->Count() > 0;
  // emptyLoopSound plays only if loopSound is set too; without emptyLoopSound, loopSound serves
  // both cases.
  if (loopSound) (holds || !emptyLoopSound ? loopSoundController : emptyLoopSoundController).KeepPlaying();
  if (holds) onSoundController.KeepPlaying();
}

Routine TYEWaterFiller::IncreasePuddle() {
  co_await Seconds(puddleIncreaseDelay);
  if (puddle && puddle->LocalScale().x < 0.05f) puddle->SetLocalScale({0.05f, 0.5f, 1});
  // With the default values the width goes from 0.05 to 0.55 in five frames: the last step can
  // pass puddleMaxScale, by less than one step.
  while (puddle && puddle->LocalScale().x < puddleMaxScale && (isPlaying || IsStreaming() || item)) {
    puddle->SetLocalScale(puddle->LocalScale() + Vector3{puddleSpeed, puddleSpeed, 0});
    co_await NextFrame();
  }
  // OnDestroyed takes a handle that is set as a puddle still changing, so it is cleared at the
  // end.
  increasePuddleCorutine = {};
}

Routine TYEWaterFiller::DecreasePuddle() {
  co_await Seconds(10 * puddleIncreaseDelay);
  while (puddle && puddle->LocalScale().x > 0 && !(isPlaying && IsStreaming() && !item)) {
    Vector3 size = puddle->LocalScale();
    // The width stops at 0, which ends the loop; by default 0.55 dries in about eleven frames.
    puddle->SetLocalScale({std::max(size.x - puddleSpeed / 2, 0.f), size.y - puddleSpeed / 2, size.z});
    co_await NextFrame();
  }
  decreasePuddleCorutine = {};
}

// ---- TYEFillerStreamColor

void TYEFillerStreamColor::OnStarted() {
  filler = GetComponent<TYEWaterFiller>();
  if (!Needs(filler, "its filler")) return;
  for (auto& entry : filler->buttons) {
    if (entry.button) entry.button->OnPointerDown.Add(*this, &TYEFillerStreamColor::HandleClick);
  }
}

void TYEFillerStreamColor::HandleClick(Sender sender, Vector2) {
  // particle is read at the press, since the filler may replace it from particleInstantiate in its
  // OnStarted.
  if (!filler || !filler->particle) return;
  for (auto& entry : filler->buttons) {
    if (entry.button == sender.As<TYClickableObject>()) filler->particle->main.startColor = entry.color;
  }
}

}
