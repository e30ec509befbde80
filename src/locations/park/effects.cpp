/*
 * Emits particles one by one in waves, draws an effect after a held finger, pops particles under a
 * touch and marks where a toy lands. Copies made on the way need an end: a released trail is
 * stopped and waits in TYCFrosk1DestroyDeadPS until its particles are gone, a popped one goes
 * through TYCFrosk1DestroyParticle, and a landing effect goes when the toy's contact ends. Delays
 * run as routines, so references are checked again after a wait.
 */
#include "locations/park/effects.h"

#include "core/behaviour.h"
#include "core/pool/identifier.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/sound/sound_manager.h"
#include "core/toys/draggable.h"
#include "engine/physics/contact.h"

namespace Tillory::Custom {

// ---- TYCFrosk1ParticlesEmmitter

void TYCFrosk1ParticlesEmmitter::OnStarted() {
  if (!ps) TYCDebugLogDisplayer::OwnPrinter(Text(object.name, ": has no particle system assigned!"));
}

void TYCFrosk1ParticlesEmmitter::OnEnabled() {
  for (auto& wave : waves) {
    if (ps) StartRoutine(Emit(wave));
  }
}

Routine TYCFrosk1ParticlesEmmitter::Emit(Wave wave) {
  co_await Seconds(wave.delay);
  // A wave has no last round: it repeats until its routines are stopped or ps is gone. The check
  // of count also keeps the division below from a zero.
  while (ps && wave.count > 0) {
    if (wave.hasRandomColor) {
      ps->main.startColor =
          wave.colors.empty() ? Color{Random::Share(), Random::Share(), Random::Share(), 1} : Pick(wave.colors);
    }
    ChooseSubEmitter();
    ps->Emit(1);
    // A count of 30 in a duration of 2 gives a particle about every 0.067 seconds.
    co_await Seconds(wave.duration / static_cast<float>(wave.count));
  }
}

void TYCFrosk1ParticlesEmmitter::ChooseSubEmitter() {
  auto chosen = Pick(subEmitters.items);
  if (!chosen) return;
  auto& emitters = ps->subEmitters.emitters;
  ps->subEmitters.enabled = true;
  // Only the first entry is used. Its type and properties are set when it is made here; an entry
  // that exists keeps its own and just gets another system.
  if (emitters.empty())
    emitters.push_back({chosen, static_cast<ParticleSubEmitterType>(subEmitters.type), subEmitters.properties});
  else
    emitters[0].system = chosen;
}

// ---- EffectTriggerer

void EffectTriggerer::SetListener() {
  if (!clickable || !particleSystemPrefab) return;
  // Clears first, so that setting the listener twice still leaves one Effect on the button.
  RemoveListener();
  clickable->object.AddComponent<Effect>().triggerer = *this;
}

void EffectTriggerer::RemoveListener() {
  if (!clickable) return;
  for (auto& effect : clickable->GetComponents<Effect>()) Destroy(effect);
}

void Effect::OnPointerHold(Sender sender, Vector2 position) {
  TYInteractive::OnPointerHold(sender, position);
  if (!particleSystem) {
    // The limit counts only until the effect exists: with colorEnd at x = 3 a hold at 3 draws
    // nothing, one at 2.9 begins, and may then go on past 3.
    if (triggerer.colorEnd && position.x >= triggerer.colorEnd->Position().x) return;
    auto parent = triggerer.particleSystemParent;
    particleSystem =
        Copy(triggerer.particleSystemPrefab->object, Vector3(position), {}, parent ? &*parent : nullptr).transform;
    particleSystem->object.SetActive(true);
  }
  particleSystem->SetPosition(Vector3(position));
}

void Effect::OnPointerUp(Sender sender, Vector2 position) {
  TYInteractive::OnPointerUp(sender, position);
  Release();
}

void Effect::Release() {
  if (auto end = particleSystem ? particleSystem->GetComponent<TYCFrosk1DestroyDeadPS>() : nullptr) {
    // Stopped before the check, or new particles could keep the count from reaching zero.
    if (auto system = end->GetComponent<ParticleSystem>()) system->Stop();
    end->StartCheck();
  }
  // Forgotten here, so the next hold makes a new copy and a later OnDestroyed finds nothing to
  // release.
  particleSystem = nullptr;
}

// ---- TYCFrosk1OnClickParticle

void TYCFrosk1OnClickParticle::EnableListener(float delay) {
  // Calls off a switch that still waits, so the last call wins: EnableListener(5) and then
  // DisableListener(0) while it is off leaves it off.
  StopAllRoutines();
  if (!isEnabled) StartRoutine(Switch(delay));
}
void TYCFrosk1OnClickParticle::DisableListener(float delay) {
  StopAllRoutines();
  if (isEnabled) StartRoutine(Switch(delay));
}
void TYCFrosk1OnClickParticle::ModifyListener(float delay) {
  StopAllRoutines();
  StartRoutine(Switch(delay));
}

Routine TYCFrosk1OnClickParticle::Switch(float delay) {
  co_await Seconds(delay);
  auto& pressed = TYCameraManager::Instance()->onPointerDown;
  pressed.Remove(*this, &TYCFrosk1OnClickParticle::HandlePointerDown);
  isEnabled = !isEnabled;
  if (isEnabled) pressed.Add(*this, &TYCFrosk1OnClickParticle::HandlePointerDown);
}

void TYCFrosk1OnClickParticle::HandlePointerDown(Vector2 place) {
  if (!ps) return;
  std::vector<Particle> left;
  for (auto& particle : std::vector(ps->Particles())) {
    // The size is a width: a particle of size 1 pops up to 0.5 from the touch, its edge included.
    if (Distance(Vector2(particle.position), place) > particle.size / 2)
      left.push_back(particle);
    else
      Pop(particle);
  }
  if (left.size() < ps->Particles().size()) ps->SetParticles(left);
}

void TYCFrosk1OnClickParticle::Pop(const Particle& particle) {
  auto& subEmitters = ps->subEmitters;
  // Without a sub emitter the particle still vanishes, since the caller has left it out; it only
  // has no burst.
  if (!subEmitters.enabled || subEmitters.emitters.empty() || !subEmitters.emitters[0].system) return;
  auto& popping = *subEmitters.emitters[0].system;
  // Switched on in the source, before the copy is taken, so that the copy emits too.
  popping.emission.enabled = true;
  auto& pop = Copy(popping.object, particle.position, {}, &transform);
  pop.SetActive(true);
  if (auto identifier = pop.GetComponent<TYIdentifier>()) Destroy(identifier);
  if (auto end = pop.GetComponent<TYCFrosk1DestroyParticle>()) end->DestroyMe(popping.main.duration);
}

void TYCFrosk1ParticleTapEnabler::OnStarted() {
  if (particleTap) particleTap->EnableListener(0);
}

// ---- TYCFrosk1GroundParticleSystem

static Ref<TYDraggableObject> Toy(const Contact& contact) {
  return contact.otherObject ? contact.otherObject->GetComponent<TYDraggableObject>() : nullptr;
}

void TYCFrosk1GroundParticleSystem::OnContactBegan(const Contact& contact) {
  constexpr float slowestFall = 1;  // or all that stands there would show it after each start
  auto toy = Toy(contact);
  if (!toy || contact.relativeVelocity.Length() < slowestFall || !Needs(ps, "ps")) return;
  auto& effect = Copy(*ps, Vector3(toy->WorldPosition()), ps->transform.Rotation(), &transform);
  effect.SetDoNotSave(neverSaved);
  effect.SetActive(true);
  items.push_back({toy, effect});
  StartRoutine(Play(effect));
}

Routine TYCFrosk1GroundParticleSystem::Play(Ref<SceneObject> effect) {
  co_await Seconds(delay);
  // The toy may have been lifted during the delay, and its effect destroyed with that.
  if (auto system = effect ? effect->GetComponentBelow<ParticleSystem>() : nullptr) system->Play();
}

void TYCFrosk1GroundParticleSystem::OnContactEnded(const Contact& contact) {
  auto item = std::ranges::find(items, Toy(contact), &Item::toy);
  // A landing too slow to be shown left no item, so finding none is normal.
  if (item == items.end()) return;
  if (item->effect) Destroy(item->effect);
  items.erase(item);
}

// ---- Their end

void TYCFrosk1DestroyDeadPS::OnStarted() {
  // Without a particle system only this component goes; the object stays.
  if (!GetComponent<ParticleSystem>()) return Destroy(this);
  if (destroyOnStart) return Destroy(&object, destroyDelay);
  if (checkFromStart) StartCheck();
}

Routine TYCFrosk1DestroyDeadPS::Check() {
  // A system that has no particles when the check begins counts as finished at once.
  auto system = GetComponent<ParticleSystem>();
  while (system && system->ParticleCount() > 0) co_await NextFrame();
  if (system) Destroy(&object, destroyDelay);
}

void TYCFrosk1DestroyParticle::DestroyMe(float delay) {
  // The sound outlives what it belongs to.
  auto clickable = GetComponentAbove<TYClickableObject>();
  PlaySound(Pick(sounds), {.is3D = true, .target = clickable ? Ref(clickable->transform) : Ref(transform)});
  Destroy(&object, delay);
}

}
