/*
 * Keeps the size of flames, their box and their sound in step with one health value. FireUp starts
 * the growth, at whose end the box goes on; Extinguish and StopFire both take health away through
 * Lower, which calls GoOut when nothing would remain. The fireplace socket calls FireUp for what
 * is put in. The candle is separate: it shows, stretches and flickers a single sprite.
 */
#include "extensions/household/fire.h"

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/household/extinguisher.h"
#include "extensions/household/tools.h"

namespace Tillory::Extensions {

void TYEFire::OnCreated() {
  // The holders must create their effects before the search below, or these would be missing from
  // particles and never change size.
  for (auto& holder : GetComponentsBelow<TYEInstantiateParticleSystem>()) holder->CreateEarly();
  particles = GetComponentsBelow<ParticleSystem>();
  for (auto& flames : particles) flames->main.startSize = 0.f;
}

void TYEFire::FireUp() {
  isLit = true;
  StopRoutine(growing);
  // On an inactive object only isLit is kept, and OnEnabled starts the growth later.
  if (object.IsActive()) growing = StartRoutine(YFireUp());
}

// It may have been away with a torch that was thrown into the bin.
void TYEFire::OnEnabled() {
  if (isLit) FireUp();
}

Routine TYEFire::YFireUp() {
  for (auto& flames : particles) {
    if (flames) flames->Play();
  }
  aud.Play();
  for (float progress = 0; progress < 1;) {
    progress = DoubleProgress(progress);
    for (auto& flames : particles) {
      // Grows from the present size, not from zero: a size of 0.5 at progress 0.5 becomes 0.75.
      // The clamp makes the last pass end at exactly 1.
      if (flames) flames->main.startSize = fireHealth = Lerp(flames->main.startSize.Constant(), 1, Clamp01(progress));
    }
    co_await Seconds(0.1f);
  }
  SetBox(true);
  OnFireStart(*this);
}

void TYEFire::StopFire(float speed) {
  // A growth or regrowth still running would give back the health that this takes.
  StopAllRoutines();
  StartRoutine(YStopFire(speed));
}

Routine TYEFire::YStopFire(float speed) {
  while (fireHealth > 0) {
    Lower(speed);
    co_await Seconds(0.2f);
  }
}

void TYEFire::Extinguish() {
  Lower(extinguishSpeed);
  // Each pass puts the regrowth off: with a delay of 3 seconds and passes at seconds 0, 1 and 2,
  // it begins at second 5.
  CancelCalls("RestartFire");
  if (resetFire) CallLater("RestartFire", fireresetDelay);
}

void TYEFire::Lower(float amount) {
  for (auto& flames : particles) {
    if (!flames) continue;
    // The health is shared, so effects count: with three of them and an amount of 0.01, one pass
    // from 1 leaves sizes of 0.99, 0.98 and 0.97, and a health of 0.97.
    if (fireHealth - amount > 0)
      flames->main.startSize = fireHealth -= amount;
    else
      GoOut();
  }
}

void TYEFire::GoOut() {
  StopRoutine(growing);  // or it would have its health back, and no flames
  isLit = false;
  fireHealth = 0;
  for (auto& flames : particles) {
    if (!flames) continue;
    flames->main.startSize = 0.f;
    flames->Stop();
  }
  SetBox(false);
  aud.Stop();
  OnFireEnd(*this);
}

void TYEFire::RestartFire() { StartRoutine(YRestartFire()); }

Routine TYEFire::YRestartFire() {
  // A health of 0 stays out, since regrowth needs a remainder, and at 1 there is nothing to
  // regrow.
  while (fireHealth > 0 && fireHealth < 1) {
    for (auto& flames : particles) {
      if (!flames) continue;
      // Steps of 0.1 can add up to slightly less than 1, so anything from about 0.99 counts as
      // full and is set to 1.
      bool isFull = fireHealth + 0.01f >= 1;
      flames->main.startSize = fireHealth = isFull ? 1 : fireHealth + 0.1f;
      if (!isFull) continue;
      aud.Play();
      OnFireStart(*this);
    }
    co_await Seconds(0.1f);
  }
}

void TYEFire::SetBox(bool isOn) {
  if (auto box = GetComponent<BoxCollider>(); Needs(box, "its box")) box->SetEnabled(isOn);
}

void TYEFirePlaceSocket::OnStarted() {
  // One that was handed on and carried into another room is saved there: only its identifier finds it again.
  if (auto giver = GetComponentAbove<TYEConstantSpawnerFireExtesion>(); !fire && giver && giver->fire.IsAssigned())
    fire = giver->fire.Target()->GetComponent<TYEFire>();
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "its socket")) return;
  socket->OnReceivedObject.Add(*this, &TYEFirePlaceSocket::HandleReceived);
  if (fire->fireHealth > 0) fire->FireUp();
}

// Logs that lie there from before don't light what was put out.
void TYEFirePlaceSocket::HandleReceived(TYSocket& socket, TYDraggableObject&) {
  if (fire && socket.IsPlayingSoundThisReceive()) fire->FireUp();
}

void TYECandle::OnEnabled() {
  if (isLit && candleSprite) StartRoutine(LitCandle());
}

void TYECandle::OnStarted() {
  candleClick->OnPointerUp.Add(*this, &TYECandle::HandleClick);
  if (auto toy = GetComponent<TYDraggableObject>()) toy->OnDestroyEvent.Add(*this, &TYECandle::HandleDestroyed);
}

void TYECandle::HandleClick() {
  isLit = !isLit;
  CandleLight(false, true);
}

void TYECandle::HandleDestroyed() {
  isLit = false;
  CandleLight(false, false);
}

void TYECandle::CandleLight(bool start, bool sound) {
  if (start) return;
  // Lighting is heard whatever sound says; the argument only decides about going out, which
  // HandleDestroyed keeps silent.
  if (isLit || sound) PlaySound(isLit ? onSound : offSound);
  // Ends the old flicker first, or two loops would change the height of one flame.
  StopAllRoutines();
  candleSprite->object.SetActive(isLit);
  if (isLit) StartRoutine(LitCandle());
}

Routine TYECandle::LitCandle() {
  Ref<Transform> flame = candleSprite->transform;
  flame->object.SetActive(true);
  flame->SetLocalScale({1, 0.005f, 1});
  // A speed of 6 takes a sixth of a second; without a speed the duration is 0, which avoids
  // dividing by zero.
  co_await ScaleTo(flame, {1, 1}, Needs(lightUpSpeed, "lightUpSpeed") ? 1 / lightUpSpeed : 0);
  for (float direction = 1; animated && flame;) {
    float height = flame->LocalScale().y;
    // The direction is set, not flipped, so a height that overshoots 1.1 after a long frame keeps
    // shrinking until it is below 0.92. At an animSpeed of 0.5, the first rise from 1 to 1.1 takes
    // 0.2 seconds.
    if (height > 1.1f) direction = -1;
    if (height < 0.92f) direction = 1;
    flame->SetLocalScale({1, height + animSpeed * Clock::FrameSeconds() * direction, 1});
    co_await NextFrame();
  }
}

}
