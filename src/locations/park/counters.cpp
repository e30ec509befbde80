/*
 * Keeps points, remaining seconds and a high score, and shows them as text. A value added with a
 * place flies from there to the counter as a copied text, if there is a template, and counts only
 * when it lands. The timer runs in a routine and calls onTimerFinish whether it runs out or is
 * stopped. The high score only rises until it is reset, and a data holder keeps it across loads.
 */
#include "locations/park/counters.h"

#include "core/listen_once.h"
#include "core/motions.h"
#include "core/reports/logging.h"
#include "engine/drawing/world_text.h"
#include "engine/effects/particle_system.h"
#include "engine/time/timed.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "locations/park/game.h"
#include "save/sharing.h"

namespace Tillory::Custom {

// ---- TYCFrosk1Transaction

void TYCFrosk1Transaction::Add(int32_t value, Vector3 moveFrom) {
  if (!transactionTemplate || !Needs(transactionSpeed, "transactionSpeed")) return Add(value);
  Transform* parent = transactionInstanceParent ? &*transactionInstanceParent : nullptr;
  SceneObject& flying = Copy(*transactionTemplate, moveFrom, {}, parent);
  if (auto text = flying.GetComponent<WorldText>()) {
    // Negative numbers bring their own sign: 5 becomes "+5" and -3 stays "-3".
    text->text = Text(value < 0 ? "" : "+", value);
    if (useColors) text->color = value < 0 ? negativeValueColor : positiveValueColor;
  } else {
    value = 0;  // what nobody can read doesn't count
  }
  Timed::Start(Fly(flying, value));  // it arrives although its room is left
}

// The speed serves both parts: 6 units at speed 3 take 2 seconds, then a text of scale 1, 1, 1
// shrinks in 1.73 / 6, about 0.3 seconds. If either part reports failure, the value isn't added.
Routine TYCFrosk1Transaction::Fly(Ref<SceneObject> text, int32_t value) {
  float way = Distance(Vector2(text->transform.Position()), WorldPosition());
  if (!co_await MoveTo(text, WorldPosition(), way / transactionSpeed, easeType)) co_return;
  float size = text->transform.LocalScale().Length();
  if (!co_await ScaleTo(text, {}, size / (2 * transactionSpeed), easeType)) co_return;
  Destroy(text);
  Add(value);
}

// ---- TYCFrosk1Points

void TYCFrosk1Points::Add(int32_t value) {
  // Points that arrive after the end of the game are dropped. Without a game they count at any
  // time.
  if (game && !game->IsPlaying()) return;
  currentPoints += value;
  Show(Text(currentPoints, afterText));
}

void TYCFrosk1Points::Reset() {
  currentPoints = 0;
  Show(defaultText);
}

Ref<WorldText> TYCFrosk1Points::TextField() const { return textField; }

void TYCFrosk1Points::Show(const std::string& text) {
  if (auto field = TextField()) field->text = text;
}

// ---- TYCFrosk1Timer

void TYCFrosk1Timer::StartTimer(float time) {
  TYCDebugLogDisplayer::OwnPrinter("CALLLLLEDDDD");
  if (isTimerRunning) return;
  // Set before the start, because the routine itself clears it at the end.
  isTimerRunning = true;
  countDown = StartRoutine(CountDown(time));
}

// The first second is taken off at once: a time of 3 shows 2, 1 and 0 for a second each. The check
// follows the wait, so a bonus in the last second still prolongs it. Without a text field it
// finishes immediately.
Routine TYCFrosk1Timer::CountDown(float time) {
  if (textField) {
    for (SetTime(time); currentTime > 0;) {
      SetTime(currentTime - 1);
      co_await Seconds(1);
    }
  }
  Show(defaultText);
  // Cleared before the call, so that a listener may start the timer again.
  isTimerRunning = false;
  onTimerFinish(*this);
}

void TYCFrosk1Timer::StopTimer() {
  if (!isTimerRunning) return;
  isTimerRunning = false;
  StopRoutine(countDown);
  Tween::Stop(object, {.name = "scale"});
  Show(defaultText);
  onTimerFinish(*this);
}

void TYCFrosk1Timer::Add(int32_t value) {
  if (isTimerRunning) SetTime(currentTime + static_cast<float>(value));
}

void TYCFrosk1Timer::SetTime(float seconds) {
  // A penalty can't go below zero: 3 seconds less 5 leave 0, and the countdown ends after its
  // current wait.
  currentTime = std::max(seconds, 0.f);
  Show(Text(currentTime));
}

void TYCFrosk1Timer::Show(const std::string& text) {
  if (textField) textField->text = text;
}

// ---- TYCFrosk1HighScore

void TYCFrosk1HighScore::OnStarted() {
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCFrosk1HighScore::HandleAfterLoad);
  HandleAfterLoad();
}

// The load has put another holder into the place of the one that it knew.
void TYCFrosk1HighScore::HandleAfterLoad() {
  if (!dataHolder) dataHolder = rDataHolder.GetTarget<TYEDataHolder>();
  if (dataHolder) UpdateHighScore(dataHolder->ints);
}

void TYCFrosk1HighScore::UpdateHighScore(int32_t value) {
  // An equal score is no record, so nothing is written or played for it.
  if (value <= highScore) return;
  highScore = value;
  Show();
  if (dataHolder) dataHolder->ints = highScore;
  if (instantiateParticleSystem) instantiateParticleSystem->Play();
}

// Resets the number and its display; what the holder keeps is left as it is.
void TYCFrosk1HighScore::ResetHighScore() {
  highScore = 0;
  Show();
}

void TYCFrosk1HighScore::Show() {
  if (textField) textField->text = Text(highScore);
}

}
