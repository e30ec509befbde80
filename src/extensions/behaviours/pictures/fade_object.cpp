/*
 * Lets a toy grow pale after a delay and then hands it back by DestroyMe. Presses, letting go and
 * sockets decide when this begins or stops; Fade does the work, with the times of this object or
 * those of the socket's record. What it changes on the way is noted in isPale, hasStoppedBody and
 * disabledColliders, so that Restore can undo just that, however the routine ends.
 */
#include "extensions/behaviours/pictures/fade_object.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"

namespace Tillory::Extensions {

void TYEFadeObject::OnStarted() {
  if (!draggable && !Fill(draggable)) return SetEnabled(false);
  // So it also hears a toy on another object, and while it is disabled.
  draggable->OnPointerDown.Add(*this, &TYEFadeObject::OnPointerDown);
  draggable->OnPointerUp.Add(*this, &TYEFadeObject::OnPointerUp);
  draggable->OnOverSocketRecieve.Add(*this, &TYEFadeObject::OnOverSocketRecieve);
  draggable->OnRemovedFromSocket.Add(*this, &TYEFadeObject::OnRemovedFromSocket);
  draggable->OnDestroyEvent.Add(*this, &TYEFadeObject::HandleDestroy);
  sprites = draggable->GetComponentBelow<TYSprites>(true);
  if (fadeOnStart) StartFade();
}

void TYEFadeObject::OnPointerDown(Sender, Vector2) {
  if (!Active()) return;
  // Comes first: with fadeOnClick a press never stops a fade, whatever stopOnClick says.
  if (fadeOnClick) return StartFade();
  if (stopOnClick) StopFade();
  if (sprites) sprites->ResetColors();
}

void TYEFadeObject::OnPointerUp(Sender, Vector2) {
  if (!hasSocket && fadeOnClick && fadeOnStart) StartFade();
}

void TYEFadeObject::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  auto record = std::ranges::find(inSocketFade, socket.socketTag, &mySockets::tag);
  if (!Active() || record == inSocketFade.end()) return;
  hasSocket = true;
  // A fade under way ends here, so that the times of this socket's record apply, or none with
  // noFade.
  StopFade();
  if (record->noFade || !object.IsActive()) return;
  fade = StartRoutine(Fade(record->fadeDelayTime, record->fadeTime, record->disableColliders));
}

void TYEFadeObject::OnRemovedFromSocket(TYDraggableObject&, TYSocket&) {
  if (fadeOnStart && !fadeOnClick) StartFade();
}

void TYEFadeObject::StartFade() {
  // While one fade runs, further starts change nothing, so its delay doesn't begin anew.
  if (Exists() && object.IsActive() && !IsFading()) fade = StartRoutine(Fade(fadeDelayTime, fadeTime, false));
}

Routine TYEFadeObject::Fade(float delay, float duration, bool disableColliders) {
  // Whatever cuts it off, the toy can be seen and touched again.
  struct Ending {
    TYEFadeObject& fading;
    ~Ending() { fading.Restore(); }
  } ending{*this};

  // A negative delay or time in a record stands for the one of this object.
  co_await Seconds(delay < 0 ? fadeDelayTime : delay);
  if (duration < 0) duration = fadeTime;
  // With a duration of 0 the loop is skipped, so nothing is divided by 0 and the toy goes at once.
  // With 2 seconds, 0.5 before the end give an alpha of 0.25.
  for (double end = Clock::Now() + duration; draggable && Clock::Now() < end;) {
    // Happens once, after the delay: until then the body and the colliders stay as they are.
    if (!std::exchange(isPale, true)) SwitchOff(disableColliders);
    if (auto main = sprites ? sprites->MainSprite() : nullptr)
      sprites->TintColors(main->color.WithAlpha(static_cast<float>(end - Clock::Now()) / duration));
    co_await NextFrame();
  }
  if (draggable) TotallyFade();
}

void TYEFadeObject::SwitchOff(bool disableColliders) {
  if (auto physics = draggable->Physics(); physics && disableOnFade) {
    physics->SetSimulated(false);
    hasStoppedBody = true;
  }
  if (!disableColliders) return;
  for (auto& collider : draggable->GetComponentsBelow<Collider>()) {
    // Only those that were on are noted, so that SwitchOn doesn't turn on others.
    if (collider->IsEnabled()) disabledColliders.push_back(collider);
    collider->SetEnabled(false);
  }
}

// The pool has the last word: it hides the toy, keeps fingers off it and puts it into its first socket.
void TYEFadeObject::TotallyFade() {
  // With the handle emptied, a StopFade that is reached from here on can't stop the routine that
  // is running this.
  fade = {};
  Restore();
  auto parent = transform.Parent();
  if (auto socket = parent ? parent->GetComponent<TYSocket>() : nullptr; socket && Draggable())
    socket->Remove(Draggable());
  draggable->DestroyMe();
  if (sprites) sprites->ResetColors();
}

void TYEFadeObject::HandleDestroy() {
  Restore();
  StopFade();
  for (auto& renderer : draggable->GetComponentsBelow<SpriteRenderer>(true)) {
    renderer->color.a = 1;
    renderer->SetEnabled(true);
  }
}

void TYEFadeObject::OnDisabled() {
  // Has to come before StopFade, which clears isPale: the other way round the colours would stay
  // pale.
  Restore();
  StopFade();
}

// Stops the fade but leaves the colours as they are. As isPale is cleared first, the Restore that
// runs when the routine is destroyed doesn't reset them either; callers that want them back do so
// themselves.
void TYEFadeObject::StopFade() {
  isPale = false;
  SwitchOn();
  StopRoutine(std::exchange(fade, {}));
}

void TYEFadeObject::Restore() {
  if (std::exchange(isPale, false) && sprites) sprites->ResetColors();
  SwitchOn();
}

void TYEFadeObject::SwitchOn() {
  // The notes are emptied as they are read, so that a second call, as from StopFade after Restore,
  // changes nothing.
  if (std::exchange(hasStoppedBody, false) && draggable && draggable->Physics())
    draggable->Physics()->SetSimulated(true);
  for (auto& collider : std::exchange(disabledColliders, {})) {
    if (collider) collider->SetEnabled(true);
  }
}

}
