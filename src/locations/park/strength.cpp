/*
 * Runs a strength tester on the hammer's events. Taking the hammer sets the aim running between
 * its two limits and opens the hit area. A landed blow shuts that area, halts the aim and lets the
 * bar grow by where the aim stood. The bar shrinks after a wait, or at once when the hammer is
 * taken again, and when it is gone the area opens once more. Aim and bar both carry isMovingUp,
 * which the lamps read on contact. The prototype at the end is a separate game with a swinging aim
 * and shares none of this state.
 */
#include "locations/park/strength.h"

#include "core/motions.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_source.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/button.h"
#include "locations/park/counters.h"

namespace Tillory::Custom {

// ---- TYCFrosk1HammerGameAim

float TYCFrosk1HammerGameAim::Power() const {
  // The share of the way that lies below the marker: 3 units up a way of 4 give 0.75. A distance
  // has no sign, so the result stays between 0 and 1 only while the marker is between its limits.
  float way = Distance(Vector2(limit_lower->Position()), Vector2(limit_upper->Position()));
  return Needs(way, "the way between its limits")
             ? Distance(Vector2(transform.Position()), Vector2(limit_lower->Position())) / way
             : 0;
}

void TYCFrosk1HammerGameAim::StartMove() {
  // Taking the hammer again can find the marker still running or on its way down. Two routines
  // would pull it to different places.
  StopRoutine(moving);
  loop.KeepPlaying();
  moving = StartRoutine(Run());
}

Motion TYCFrosk1HammerGameAim::GoTo(const Transform& limit) {
  // The time follows from the distance left, so a start from halfway is no slower: 3 units at
  // speed 2 take 1.5 seconds. A speed of 0 or less gives one second instead of a division by zero.
  float way = Distance(Vector2(transform.Position()), Vector2(limit.Position()));
  return MoveTo(*this, Vector2(limit.Position()), speed > 0 ? way / speed : 1, easetype);
}

Routine TYCFrosk1HammerGameAim::Run() {
  while (true) {
    // Set before each leg, as a lamp may be touched while the leg is still under way.
    isMovingUp = true;
    co_await GoTo(*limit_upper);
    isMovingUp = false;
    co_await GoTo(*limit_lower);
  }
}

void TYCFrosk1HammerGameAim::PauseMove() {
  StopRoutine(moving);
  loop.Stop();
}

void TYCFrosk1HammerGameAim::StopMove() {
  PauseMove();
  isMovingUp = false;
  // Kept in the same handle as the run, so that StartMove can break off the way down.
  moving = StartRoutine(GoDown());
}

Routine TYCFrosk1HammerGameAim::GoDown() { co_await GoTo(*limit_lower); }

// ---- TYCFrosk1HammerGameScore

void TYCFrosk1HammerGameScore::PlayAnimation(float power) {
  // Stays set from the blow until the bar is gone. A blow that lands in between changes nothing
  // here.
  if (isHit) return;
  isHit = true;
  PlaySound(startScoreSound);
  showing = StartRoutine(Show(power));
}

Routine TYCFrosk1HammerGameScore::Show(float power) {
  isMovingUp = true;
  co_await ScaleTo(*this, {power, 1}, animationTime, easetype);
  co_await Shrink(afkTime);
}

Routine TYCFrosk1HammerGameScore::Shrink(float delay) {
  // Turned before the wait, so lamps that the bar leaves on its way back go dark. onReset comes
  // before the wait, and onFinish only after isHit is cleared, so its listeners find the bar ready
  // for another blow.
  isMovingUp = false;
  onReset();
  co_await Seconds(delay);
  co_await ScaleTo(*this, {0, 1}, animationTime, easetype);
  isHit = false;
  onFinish();
}

void TYCFrosk1HammerGameScore::ResetImmediate() {
  if (!isHit) return;
  // Works at any stage. A bar that is already shrinking starts its shrinking anew from its present
  // width, with the full animationTime, and raises onReset again.
  StopRoutine(showing);
  showing = StartRoutine(Shrink(0));
}

// ---- TYCFrosk1HammerGameHammer

void TYCFrosk1HammerGameHammer::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  hitSocket = nullptr;
  // A hammer taken up in the middle of a swing breaks off the blow. If it hadn't landed yet,
  // neither the sound nor onHitHammer follows.
  StopRoutine(striking);
  onTakeHammer();
}

void TYCFrosk1HammerGameHammer::OnPointerHold(Sender sender, Vector2 position) {
  TYInteractive::OnPointerHold(sender, position);
  Vector2 least = limit_left->Position(), most = limit_right->Position();
  // std::clamp needs a lower bound that isn't above the upper one. With corners the wrong way
  // round, say 5 and 3, the inner max makes both bounds 5 and the hammer is held there.
  SetWorldPosition({std::clamp(WorldPositionX(), least.x, std::max(least.x, most.x)),
                    std::clamp(WorldPositionY(), least.y, std::max(least.y, most.y))});
  Tilt(hitSocket ? overHitareaRotation : defaultRotation);  // as it grows in the hand, it is turned upright
}

void TYCFrosk1HammerGameHammer::OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) {
  TYInteractive::OnOverSocketEnter(sender, socket);
  // The rack is a socket too, but no pad: let go over it, the hammer must be reset and not strike.
  if (defaultPlace == Ref(socket)) return;
  hitSocket = socket;
  PlaySound(prepareSound);
}

void TYCFrosk1HammerGameHammer::OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) {
  TYInteractive::OnOverSocketExit(sender, socket);
  hitSocket = nullptr;
}

void TYCFrosk1HammerGameHammer::Tilt(float degrees) { Draggable()->Sprites()->transform.SetAngle(degrees); }

void TYCFrosk1HammerGameHammer::OnPointerUp(Sender sender, Vector2 position) {
  TYInteractive::OnPointerUp(sender, position);
  // Hit reads hitSocket, so it is forgotten only afterwards.
  if (!Hit()) Reset();
  hitSocket = nullptr;
}

bool TYCFrosk1HammerGameHammer::Hit() {
  if (!hitSocket) return false;
  hitSocket->DiscardAll();
  // Tilt turns the sprites and Strike the hammer's own transform. A tilt left over from the hand
  // would be added to the angles of the blow.
  Tilt(0);
  hitSocket->Receive(Draggable());
  striking = StartRoutine(Strike());
  return true;
}

Routine TYCFrosk1HammerGameHammer::Strike() {
  transform.SetLocalEulerAngles(hitRotateFrom);
  // The turn is cut in two where the blow lands. From 0 to -90 degrees in 1 second with a delay of
  // 0.6, it reaches -54 after 0.6 seconds, raises onHitHammer, and turns the other -36 in the
  // remaining 0.4.
  float before = hitTime * hitTriggerDelay, angle = hitRotateFrom.z;
  float landing = angle + (hitRotateTo.z - angle) * hitTriggerDelay;
  co_await TurnBy(*this, landing - angle, before, easetype);
  PlaySound(hitSound);
  onHitHammer();
  co_await TurnBy(*this, hitRotateTo.z - landing, hitTime - before, easetype);
}

void TYCFrosk1HammerGameHammer::Reset() {
  Tilt(defaultRotation);
  CallLater("AddToPlace", 0.1f);
  onResetHammer();
}

void TYCFrosk1HammerGameHammer::AddToPlace() {
  // The call comes a moment after Reset, and by then the hammer may be in a hand again or back in
  // its rack.
  if (Draggable()->IsMoving() || Draggable()->HoldingSocket() == defaultPlace) return;
  if (auto holder = Draggable()->HoldingSocket()) holder->Remove(Draggable());
  defaultPlace->Receive(Draggable());
}

// Lying about, it would be saved with the ground, and there would be two.
void TYCFrosk1HammerGameHammer::OnBeforeSave() {
  TYCameraManager::Instance()->DropDraggable(*Draggable());
  StopRoutine(striking);
  // Reset only plans the return for 0.1 seconds later, too late for the save, so AddToPlace is
  // also called directly. The planned call then finds the hammer at home and does nothing.
  Reset();
  AddToPlace();
}

// ---- TYCFrosk1HammerGameLight

void TYCFrosk1HammerGameLight::OnStarted() {
  sprites = GetComponentsBelow<SpriteRenderer>(true);
  SetLightsEnabled(false);
}

void TYCFrosk1HammerGameLight::OnTriggerBegan(Collider& other) {
  auto indicator = other.GetComponent<TYCFrosk1HammerGameIndicator>();
  if (!indicator) return;
  // Touched from below, a lamp lights up and stays lit when the marker has passed. On the way down
  // it is put out, at the first touch or at the last.
  SetLightsEnabled(indicator->isMovingUp);
  if (!indicator->isMovingUp) return;
  if (auto effect = GetComponentBelow<TYEInstantiateParticleSystem>(true)) effect->Play();
  if (auto sound = GetComponentBelow<AudioSource>(true)) sound->Play();
}

void TYCFrosk1HammerGameLight::OnTriggerEnded(Collider& other) {
  auto indicator = other.GetComponent<TYCFrosk1HammerGameIndicator>();
  if (indicator && !indicator->isMovingUp) SetLightsEnabled(false);
}

void TYCFrosk1HammerGameLight::SetLightsEnabled(bool value) {
  for (auto& sprite : sprites) sprite->SetEnabled(value);
}

// ---- TYCFrosk1HammerGameMachine

void TYCFrosk1HammerGameMachine::OnStarted() {
  hammer->onTakeHammer.Add(*this, &TYCFrosk1HammerGameMachine::Hammer_OnTake);
  hammer->onResetHammer.Add(*this, &TYCFrosk1HammerGameMachine::Hammer_OnReset);
  hammer->onHitHammer.Add(*this, &TYCFrosk1HammerGameMachine::Hammer_OnHit);
  score->onFinish.Add(*this, &TYCFrosk1HammerGameMachine::Score_onFinish);
}

void TYCFrosk1HammerGameMachine::Hammer_OnTake() {
  aim->SetEnabled(true);
  score->ResetImmediate();
  SetHitAreaEnabled(true);  // the next blow may come before the bar is down
}

void TYCFrosk1HammerGameMachine::Hammer_OnHit() {
  SetHitAreaEnabled(false);
  // The aim is halted before Power is read, so the bar shows the place where the marker is seen to
  // stop.
  aim->PauseMove();
  if (button) button->PlayAnimation();
  score->PlayAnimation(aim->Power());
}

void TYCFrosk1HammerGameMachine::Score_onFinish() {
  // While the hammer is in the hand, the aim was set running for the next blow and must not be
  // sent down.
  if (!hammer->Draggable()->IsMoving()) aim->SetEnabled(false);
  SetHitAreaEnabled(true);
}

void TYCFrosk1HammerGameMachine::SetHitAreaEnabled(bool isOn) {
  for (auto& collider : hitArea->GetComponents<Collider>()) SwitchOnOrOff(collider, isOn);
}

// ---- TYCFrosk1HammerGamePrototype

void TYCFrosk1HammerGamePrototype::PlayButton_OnPointerDown(Sender, Vector2) { IsPlaying() ? StopGame() : StartGame(); }

void TYCFrosk1HammerGamePrototype::StartGame() {
  if (IsPlaying()) return;
  TYCFrosk1Game::StartGame();
  // The base class decides whether a game really begins. If it doesn't, the aim stays still.
  if (!IsPlaying()) return;
  // The swing goes between the present angle and endRotation, so the start is set first. By
  // default that is 80 degrees each way.
  aim->transform.SetEulerAngles(startRotation);
  Tween::RotateTo(
      *aim,
      {.value = endRotation, .speed = speed, .easetype = easyType, .looptype = Loop::pingPong, .name = "MoveAim"});
}

void TYCFrosk1HammerGamePrototype::StopGame() {
  if (!IsPlaying()) return;
  isPlaying = false;
  // Finds the swing by the name it was given in StartGame. The two must stay alike, or the aim
  // would swing on.
  Tween::Stop(*aim, {.name = "MoveAim"});
  if (timer) timer->StopTimer();  // or the next game would be as short as what is left of this one
}

}
