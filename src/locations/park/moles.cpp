/*
 * Runs a game in which moles pop up at intervals, and a hit gives points and sometimes adds or
 * takes time. The game's routine picks a mole from the factory's inactive list and spawns it; the
 * mole's own routines then raise it, wait, and sink it or let it flee. A hit goes out through the
 * static onHitMole, to which the game listens while it is played and the hammer from its start on.
 * Speeds and delays are static too, so the level steps reach the moles through the game's setters.
 * A mole has one handle for its movement, so the old one is stopped before another starts.
 */
#include "locations/park/moles.h"

#include "core/motions.h"
#include "core/pick.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

// ---- TYCFrosk1WhacAMole

void TYCFrosk1WhacAMole::OnCreated() {
  // Moles read only the static values, so the game's own are copied there. The bonus chance has no
  // such counterpart here.
  popupFrom = popupFromm;
  popupTo = popupToo;
  popupSpeed = popupSpeedd;
  hideSpeed = hideSpeedd;
  afkTime = afkTimee;
  spawnIntervall = spawnIntervalll;
  hideDelay = hideDelayy;
  moleNormalSprite = moleNormalSpritee;
  moleHitSprite = moleHitSpritee;
}

void TYCFrosk1WhacAMole::StartGame() {
  // A second call would start another spawning routine beside the running one.
  if (IsPlaying()) return;
  TYCFrosk1Game::StartGame();
  if (!IsPlaying()) return;  // without time it is over already
  onHitMole.Add(*this, &TYCFrosk1WhacAMole::HandleOnHitMoleEvent);
  gameRoutine = StartRoutine(Game());
}

void TYCFrosk1WhacAMole::StopGame() {
  TYCFrosk1Game::StopGame();
  // Moles that are still up can be hit after the game, and the static event would go on calling
  // this handler.
  onHitMole.Remove(*this, &TYCFrosk1WhacAMole::HandleOnHitMoleEvent);
  StopRoutine(gameRoutine);
}

Routine TYCFrosk1WhacAMole::Game() {
  while (IsPlaying()) {
    // The wait comes first, so no mole appears at once. The interval is read anew in each round,
    // so a level step counts from the next wait on.
    co_await Seconds(spawnIntervalll);
    if (auto mole = TYCFrosk1MoleFactory::GetRandomInactiveMole()) mole->Spawn();
  }
}

void TYCFrosk1WhacAMole::HandleOnHitMoleEvent(TYCFrosk1Mole& mole) {
  AddPoint(pointPerHit, mole.WorldPosition3());
  // With 5 bonus seconds a clock passes 5 to AddTime, and a cloud -5.
  if (int32_t multiplier; mole.HasTimeBonus(multiplier))
    AddTime(multiplier * timeBonusSecondss, mole.TimeBonusSpriteRendererPosition());
}

// ---- TYCFrosk1Mole

void TYCFrosk1Mole::OnStarted() {
  spriteRenderer = GetComponentBelow<SpriteRenderer>(true);
  TYCFrosk1MoleFactory::moles.push_back(*this);
  Reset();
}

void TYCFrosk1Mole::OnDestroyed() {
  // Both lists are static and outlive the mole, so it has to leave them itself.
  std::erase(TYCFrosk1MoleFactory::moles, Ref(*this));
  std::erase(TYCFrosk1MoleFactory::inactiveMoles, Ref(*this));
}

void TYCFrosk1Mole::Spawn() {
  if (!isActive) SetActiveEnabled(true);
  Popup();
}

void TYCFrosk1Mole::Popup() {
  Stop();
  SetLocalPosition(Settings::popupFrom);
  // At a chance of 20 a draw of 19 gives a bonus, and a draw of 20 doesn't.
  SetTimeBonusEnabled(Settings::timeBonusChance > static_cast<float>(Random::Range(0, 100)));
  moving = StartRoutine(Rise());
}

Routine TYCFrosk1Mole::Rise() {
  canBeHit = true;
  co_await GoTo(Settings::popupTo, Settings::popupSpeed);
  co_await Sink();
}

void TYCFrosk1Mole::Hide() {
  Stop();
  moving = StartRoutine(Sink());
}

Routine TYCFrosk1Mole::Sink() {
  PlaySound(Pick(hideSounds));
  // The mole can still be hit during this wait, and no longer once it goes down.
  co_await Seconds(Settings::afkTime);
  canBeHit = false;
  co_await GoTo(Settings::popupFrom, Settings::hideSpeed);
  SetActiveEnabled(false);
}

void TYCFrosk1Mole::Hit(float hideDelay) {
  if (!canBeHit) return;
  // Sounds and listeners ask which bonus is shown, so they come before Reset clears it at the end
  // of Flee.
  PlayHitSounds();
  Settings::onHitMole(*this);
  Stop();
  SetSprite(Settings::moleHitSprite);
  // Further presses while it waits to flee then score nothing.
  canBeHit = false;
  moving = StartRoutine(Flee(hideDelay));
}

Routine TYCFrosk1Mole::Flee(float delay) {
  co_await Seconds(delay);
  co_await GoTo(Settings::popupFrom, Settings::hideSpeed);
  Reset();
}

Motion TYCFrosk1Mole::GoTo(Vector2 place, float speed) {
  // Speed becomes a duration: from -0.4 to 0.2 at 1 unit a second takes 0.6 seconds. A speed of 0
  // or less gives a duration of 0 and no division.
  float way = Distance(LocalPosition(), place);
  return MoveLocalTo(*this, place, Needs(std::max(speed, 0.f), "a speed") ? way / speed : 0);
}

void TYCFrosk1Mole::Reset() {
  SetSprite(Settings::moleNormalSprite);
  SetTimeBonusEnabled(false);
  SetActiveEnabled(false);
}

void TYCFrosk1Mole::SetActiveEnabled(bool value) {
  isActive = value;
  auto& down = TYCFrosk1MoleFactory::inactiveMoles;
  // Erased first, so that a mole switched off twice in a row is still listed once.
  std::erase(down, Ref(*this));
  if (!value) down.push_back(*this);
  SetActive(value);
}

void TYCFrosk1Mole::SetSprite(const Ref<Sprite>& sprite) {
  if (spriteRenderer && sprite) spriteRenderer->sprite = sprite;
}

void TYCFrosk1Mole::SetTimeBonusEnabled(bool value) {
  if (!timeBonusSpriteRenderer) return;
  bool isBomb = value && Random::Range(0, 2) == 1;
  // The two renderers are the only record of the bonus; HasTimeBonus reads it back from them.
  timeBonusSpriteRenderer->SetEnabled(value && !isBomb);
  if (bombSpriteRenderer) bombSpriteRenderer->SetEnabled(isBomb);
}

bool TYCFrosk1Mole::HasTimeBonus(int32_t& timeMultiplier) const {
  timeMultiplier = 0;
  if (!timeBonusSpriteRenderer || !bombSpriteRenderer) return false;
  bool isBomb = !timeBonusSpriteRenderer->IsEnabled() && bombSpriteRenderer->IsEnabled();
  // Only meaningful if the result is true: with neither sign shown this is 1 as well.
  timeMultiplier = isBomb ? -1 : 1;
  return isBomb || timeBonusSpriteRenderer->IsEnabled();
}

Vector3 TYCFrosk1Mole::TimeBonusSpriteRendererPosition() const {
  return timeBonusSpriteRenderer ? timeBonusSpriteRenderer->transform.Position() : WorldPosition3();
}

void TYCFrosk1Mole::PlayHitSounds() {
  int32_t multiplier;
  bool hasBonus = HasTimeBonus(multiplier);
  PlaySound(!hasBonus ? baseHitSound : multiplier < 0 ? baseBombHitSound : baseClockHitSound);
  PlaySound(Pick(miscHitSounds));
}

Ref<TYCFrosk1Mole> TYCFrosk1MoleFactory::GetRandomInactiveMole() {
  std::erase_if(inactiveMoles, [](auto& mole) { return !mole; });
  return Pick(inactiveMoles);
}

// ---- TYCFrosk1WhacAMoleHammer

void TYCFrosk1WhacAMoleHammer::OnStarted() {
  spriteRenderer = GetComponentBelow<SpriteRenderer>(true);
  TYCFrosk1WhackAMoleSettings::onHitMole.Add(*this, &TYCFrosk1WhacAMoleHammer::OnHitMoleHandler);
  Show(false);
}

void TYCFrosk1WhacAMoleHammer::OnHitMoleHandler(TYCFrosk1Mole& mole) {
  StopRoutine(swinging);
  Show(false);
  // The place is worked out now, because the mole may be on its way down when the delay is over.
  swinging = StartRoutine(AttendHit(mole.WorldPosition3() + defaultOffset));
}

Routine TYCFrosk1WhacAMoleHammer::AttendHit(Vector3 place) {
  co_await Seconds(defaultDelay);
  transform.SetPosition(place);
  // A swing cut short by the next hit leaves the hammer at some angle in between.
  transform.SetLocalAngle(defaultRotateFrom.z);
  Show(true);
  co_await TurnTo(*this, defaultRotateTo.z, defaultTime, easeType);
  Show(false);
}

void TYCFrosk1WhacAMoleHammer::Show(bool isShown) {
  isAnimating = isShown;
  if (spriteRenderer) spriteRenderer->SetEnabled(isShown);
}

// ---- TYCFrosk1WhacAMoleLevels

void TYCFrosk1WhacAMoleLevels::OnStarted() {
  // The values to return to after each game, read before any step changes them.
  speeds = {game->PopupSpeed(), game->HideSpeed(), game->AfkTime(), game->SpawnIntervall()};
  game->OnStartGame.Add(*this, &TYCFrosk1WhacAMoleLevels::OnStartGame);
  game->OnStopGame.Add(*this, &TYCFrosk1WhacAMoleLevels::OnStopGame);
}

Routine TYCFrosk1WhacAMoleLevels::StartLevels() {
  Speeds now = speeds;
  for (int i = 0; i < changeCount; ++i) {
    co_await Seconds(changeDelay);
    // With a step of 0.1 and five changes, a speed of 1 ends at 1.5 and a time of 1 second at 0.5.
    now.popupSpeed += changeValue;
    now.hideSpeed += changeValue;
    now.afkTime -= changeValue;
    now.spawnIntervall -= changeValue;
    Set(now);
  }
}

void TYCFrosk1WhacAMoleLevels::OnStopGame() {
  // Stopped before the values are restored, or a later step would overwrite them.
  StopRoutine(startLevels);
  Set(speeds);
}

void TYCFrosk1WhacAMoleLevels::Set(const Speeds& speeds) {
  game->SetPopupSpeed(speeds.popupSpeed);
  game->SetHideSpeed(speeds.hideSpeed);
  game->SetAfkTime(speeds.afkTime);
  game->SetSpawnIntervall(speeds.spawnIntervall);
}

}
