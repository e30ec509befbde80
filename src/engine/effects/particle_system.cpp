/*
 * Simulates particles: AdvanceParticles runs once a frame over the enabled systems, and each moves
 * what it has before it emits more. New particles come from the rate over time, from bursts, from
 * Emit, or from visits, which are requests that another system leaves when its particles live or
 * die. All of them pass through Add, which draws their starting values and moves them through
 * their share of the frame. Positions are kept in the system's own space when it is local,
 * otherwise in the world.
 */
#include "engine/effects/particle_system.h"

#include "engine/effects/mesh.h"

namespace Tillory {

static constexpr float particleGravity = 9.81f;
// A lower limit wherever time is divided by the duration, so that a duration of 0 does no harm.
static constexpr double shortestRound = 0.01;

// Plain pointers, entered by OnEnabled and taken out by OnDisabled. No system may be switched on
// or off while AdvanceParticles walks the list.
static std::vector<ParticleSystem*> liveParticles;

// What a particle draws for one of its choices, always the same.
static float ShareOfLuck(const Particle& particle, uint32_t choice) {
  uint32_t bits = (particle.luck ^ (choice * 0x9E3779B9)) * 0x85EBCA6B;
  bits = (bits ^ (bits >> 15)) * 0xC2B2AE35;
  // The upper 24 bits fit a float exactly, and the largest value gives exactly 1.
  return static_cast<float>((bits ^ (bits >> 13)) >> 8) / ((1 << 24) - 1);
}

// Uses three choices in a row, one for each axis. Gravity has 1, velocity 2 to 4, rotation 5 to 7
// and size 8; a new use needs numbers of its own, or its values would go hand in hand with
// another's.
static Vector3 MotionAt(const ParticleMotion& motion, const Particle& particle, uint32_t choice) {
  float life = particle.age / particle.lifetime;
  auto at = [&](const MinMaxCurve& value, uint32_t axis) {
    return value.Is(0) ? 0 : value.At(life, ShareOfLuck(particle, choice + axis));
  };
  return {at(motion.x, 0), at(motion.y, 1), at(motion.z, 2)};
}
static bool IsStill(const ParticleMotion& motion) { return motion.x.Is(0) && motion.y.Is(0) && motion.z.Is(0); }

// ---- What it is told

template <class F>
void ParticleSystem::ForEach(bool withChildren, F function) const {
  if (!withChildren) return function(const_cast<ParticleSystem&>(*this));
  for (auto& system : GetComponentsBelow<ParticleSystem>()) {
    if (system) function(*system);
  }
}

void ParticleSystem::Play(bool withChildren) {
  if (!object.IsActive()) return;
  ForEach(withChildren, [&](ParticleSystem& each) {
    // Sub-emitters wait for visits and don't start by themselves, unless Play is called on one
    // directly.
    if (&each == this || !each.IsSubEmitter()) each.Begin();
  });
}

void ParticleSystem::Pause(bool withChildren) {
  ForEach(withChildren, [](ParticleSystem& each) {
    if (each.state == State::Playing) each.state = State::Paused;
  });
}

void ParticleSystem::Stop(bool withChildren) {
  // Only new emission ends. Advance holds back just paused systems, so living particles fly on.
  ForEach(withChildren, [](ParticleSystem& each) { each.state = State::Stopped; });
}

void ParticleSystem::Clear(bool withChildren) {
  ForEach(withChildren, [](ParticleSystem& each) {
    each.particles.clear();
    each.visits.clear();
  });
}

bool ParticleSystem::IsPlaying(bool withChildren) const {
  bool isPlaying = false;
  ForEach(withChildren, [&](ParticleSystem& each) { isPlaying |= each.state == State::Playing; });
  return isPlaying;
}

// Time is negative during the start delay, which therefore counts as emitting.
bool ParticleSystem::IsEmitting() const { return state == State::Playing && (main.loop || time < main.duration); }

void ParticleSystem::Emit(int count) {
  if (!object.IsActive()) return;
  if (state == State::Paused && particles.empty()) state = State::Stopped;  // or these would stand still
  // With 0 seconds they all start now, not spread over a frame. This works in a stopped system
  // too.
  Add(count, 0);
}

void ParticleSystem::OnEnabled() {
  liveParticles.push_back(this);
  if (main.playOnAwake && !IsSubEmitter()) Begin();
}

void ParticleSystem::OnDisabled() {
  std::erase(liveParticles, this);
  // If only the component was switched off, particles and state stay as they are and go on when it
  // is enabled again.
  if (object.IsActive()) return;
  Clear(false);
  state = State::Stopped;
}

// Of a system above.
bool ParticleSystem::IsSubEmitter() const {
  // Starts at its own object, so a system beside it can own it too.
  for (const Transform* at = &transform; at; at = at->ParentPointer()) {
    for (auto& component : at->object.Components()) {
      if (!component->Class().IsA(ClassTable<ParticleSystem>::info)) continue;
      for (auto& sub : static_cast<ParticleSystem&>(*component).subEmitters.emitters) {
        if (sub.system == this) return true;
      }
    }
  }
  return false;
}

void ParticleSystem::Begin() {
  if (state == State::Playing) return;
  // Paused with particles left, it goes on where it was; otherwise it starts over.
  bool goesOn = state == State::Paused && !particles.empty();
  state = State::Playing;
  if (goesOn) return;
  // The delay is time below zero: with a delay of 2 it begins at -2, and EmitDue emits nothing
  // until 0 is passed.
  time = -std::max(main.startDelay.At(0, Random::Share()), 0.f);
  due = 0.9999f;  // the first one comes at once
  // Otherwise the first particles would be strewn from where it last emitted.
  lastOrigin = transform.Position();
  if (!main.prewarm || !main.loop) return;
  constexpr float step = 1 / 15.f;
  // Lives through one round in advance, at most 30 seconds, in coarse steps: a duration of 5 takes
  // about 75.
  for (float passed = 0; passed < std::min(main.duration, 30.f); passed += step) {
    Move(step);
    EmitDue(step);
  }
}

// ---- A frame

void AdvanceParticles() {
  for (auto* system : liveParticles) system->Advance(Clock::FrameSeconds());
}

void ParticleSystem::Advance(float seconds) {
  if (state == State::Paused) return;
  seconds *= std::max(main.simulationSpeed, 0.f);
  // Old particles move before new ones come, because Add already moves the new ones through their
  // part of the frame.
  if (!particles.empty()) Move(seconds);
  if (state == State::Playing) EmitDue(seconds);
  if (!visits.empty()) EmitForVisits(seconds);
  if (subEmitters.enabled && !subEmitters.emitters.empty()) {
    // Each living particle leaves a new visit in every frame, so its sub-emitters follow it.
    for (auto& particle : particles) VisitFor(particle, ParticleSubEmitterType::Birth, seconds);
  }
}

ParticleSystem::Placement ParticleSystem::FindPlacement() const {
  Vector3 scale = main.scalingMode == ParticleScaling::Local ? transform.LocalScale() : transform.Scale();
  Placement placement{transform.Position(), transform.Rotation(), scale, {1, 1, 1}};
  // Here the scale affects only where particles start, so spaceScale stays 1 and Add applies the
  // scale itself.
  if (main.scalingMode == ParticleScaling::Shape) return placement;
  placement.spaceScale = scale;
  // A scale of 2 by 4 gives 3. Mirroring must not make sizes negative, hence the absolute values.
  placement.size = (std::abs(scale.x) + std::abs(scale.y)) / 2;
  return placement;
}

Vector3 ParticleSystem::Placement::FromWorld(const Vector3& point) const {
  // Undoes the steps in reverse: first the shift, then the turn, last the scale. An axis scaled to
  // 0 can't be undone and gives 0.
  Vector3 turned = rotation.Inverse() * (point - origin);
  auto divide = [](float value, float by) { return by != 0 ? value / by : 0; };
  return {divide(turned.x, spaceScale.x), divide(turned.y, spaceScale.y), divide(turned.z, spaceScale.z)};
}

ParticleSystem::Forces ParticleSystem::FindForces(float seconds) const {
  Forces forces;
  Placement placement = FindPlacement();
  bool isLocal = IsLocal();
  forces.fall = {0, -particleGravity, 0};
  // Gravity points down in the world, so a turned local system needs it in its own directions.
  if (isLocal) forces.fall = placement.rotation.Inverse() * forces.fall;
  if (isLocal && placement.scale.y < 0) forces.fall.y = -forces.fall.y;
  // Turned only when the velocity is given in another space than the particles are kept in.
  if (isLocal != (velocityOverLifetime.space == ParticleSpace::Local))
    forces.turn = isLocal ? placement.rotation.Inverse() : placement.rotation;
  if (!isLocal) forces.size = placement.size;
  // Exponential, so that two half steps slow a particle as much as one whole step.
  if (drag > 0) forces.kept = std::exp(-drag * seconds);
  forces.moves = !IsStill(velocityOverLifetime);
  forces.turns = !IsStill(rotationOverLifetime);
  forces.falls = !main.gravityModifier.Is(0);
  return forces;
}

void ParticleSystem::Move(Particle& particle, float seconds, const Forces& forces) const {
  particle.age += seconds;
  float life = particle.age / particle.lifetime;
  if (forces.falls) {
    float weight = main.gravityModifier.At(life, ShareOfLuck(particle, 1));
    particle.velocity += forces.fall * (weight * forces.size * seconds);
  }
  if (forces.kept < 1) particle.velocity *= forces.kept;
  Vector3 velocity = particle.velocity;
  // Added for this step only and not stored, so it neither builds up nor suffers drag.
  if (forces.moves) velocity += forces.turn * MotionAt(velocityOverLifetime, particle, 2) * forces.size;
  particle.position += velocity * seconds;
  if (forces.turns) particle.rotation += MotionAt(rotationOverLifetime, particle, 5) * seconds;
  // Starts from startSize each time; otherwise the curve's factors would multiply from frame to
  // frame.
  particle.size = particle.startSize;
  if (!sizeOverLifetime.Is(1)) particle.size *= sizeOverLifetime.At(life, ShareOfLuck(particle, 8));
}

void ParticleSystem::Move(float seconds) {
  const Forces forces = FindForces(seconds);
  size_t kept = 0;
  for (size_t i = 0; i < particles.size(); ++i) {
    Particle& particle = particles[i];
    // Checked before moving, so a particle dies at its last place and its share of life stays
    // below 1.
    if (particle.age + seconds >= particle.lifetime) {
      VisitFor(particle, ParticleSubEmitterType::Death, 0);
      continue;
    }
    Move(particle, seconds, forces);
    // Closes the gaps without changing the order, which drawing relies on for what lies in front.
    if (kept != i) particles[kept] = particle;
    ++kept;
  }
  particles.resize(kept);
}

// ---- New ones

// How many burst from one time up to the next.
int ParticleSystem::CountBursts(double from, double to) const {
  int count = 0;
  const double round = std::max<double>(main.duration, shortestRound);
  for (auto& burst : emission.bursts) {
    // Counts the rounds whose burst falls from `from` up to, but not including, `to`, so
    // neighbouring frames never count one twice. With rounds of 5 and a burst at 0, the frame from
    // 4.9 to 5.1 gives 1 up to 2, which is one burst.
    double first = std::max(std::ceil((from - burst.time) / round), 0.0), last = std::ceil((to - burst.time) / round);
    // Without a loop only round 0 is left.
    if (!main.loop) last = std::min(last, 1.0);
    for (; first < last; ++first) count += static_cast<int>(std::lround(burst.count.At(0, Random::Share())));
  }
  return count;
}

void ParticleSystem::EmitDue(float seconds) {
  // Time moves on even when emission is off. The part before 0 is cut away, as it belongs to the
  // delay.
  double from = std::max(time, 0.0), to = time += seconds;
  if (!main.loop) to = std::min<double>(to, main.duration);
  if (to > from && emission.enabled) {
    float share = static_cast<float>(std::fmod(to / std::max<double>(main.duration, shortestRound), 1));
    // Fractions carry over: at 10 a second, a frame of 0.016 adds 0.16, so after the first
    // particle it takes several frames to reach the next whole one.
    due += std::max(emission.rateOverTime.At(share, Random::Share()), 0.f) * static_cast<float>(to - from);
    // Keeps the cast to int in range.
    due = std::min(due, 1e6f);
    int count = static_cast<int>(due);
    due -= static_cast<float>(count);
    Add(count, static_cast<float>(to - from));
    Add(CountBursts(from, to), 0);
  }
  // Only after Add, which needs the old origin to strew particles along the way.
  lastOrigin = transform.Position();
  // It counts as playing until the last particle is gone and no visit is waiting.
  if (!main.loop && time >= main.duration && particles.empty() && visits.empty()) state = State::Stopped;
}

void ParticleSystem::EmitForVisits(float seconds) {
  // Taken out as a whole, because visits that go on are put back into the same list during the
  // loop.
  auto all = std::exchange(visits, {});
  for (auto& visit : all) {
    float from = visit.age, to = std::min(from + seconds, main.duration);
    if (emission.enabled && to > from) {
      // The first one comes at once. No frame ends right between two.
      auto countUntil = [&](float age) {
        return static_cast<int>(std::ceil(emission.rateOverTime.At(0, 0.5f) * age - 0.01f));
      };
      // The difference of two totals, so nothing but the age has to be remembered. At 10 a second,
      // age 0 gives 0, 0.016 gives 1, 0.1 still 1 and 0.116 gives 2.
      Add(countUntil(to) - countUntil(from) + CountBursts(from, to), 0, &visit);
    }
    visit.age = to;
    // Brief visits serve one frame, as the living particle leaves another in the next.
    if (!visit.isBrief && to < main.duration) visits.push_back(visit);
  }
}

void ParticleSystem::VisitFor(const Particle& particle, ParticleSubEmitterType type, float seconds) {
  if (!subEmitters.enabled) return;
  for (auto& sub : subEmitters.emitters) {
    ParticleSystem* system = sub.type == type ? sub.system.Get() : nullptr;
    if (!system || !system->object.IsActive()) continue;
    Visit visit;
    // Visits are in world space, since the two systems may stand in different places.
    visit.position = IsLocal() ? FindPlacement().ToWorld(particle.position) : particle.position;
    if (sub.properties & 1) visit.color = particle.color;
    if (sub.properties & 2) visit.size = particle.size;
    visit.isBrief = type == ParticleSubEmitterType::Birth;
    // Set back to the start of the frame, which EmitForVisits then counts through. After a death
    // the visit starts at 0 and lasts for the duration.
    visit.age = visit.isBrief ? std::max(particle.age - seconds, 0.f) : 0;
    system->visits.push_back(visit);
  }
}

void ParticleSystem::Add(int count, float seconds, const Visit* visit) {
  count = std::min(count, main.maxParticles - ParticleCount());
  if (count <= 0) return;
  const Placement placement = FindPlacement();
  const bool isLocal = IsLocal();
  // A moving spout leaves an even stream behind; one that was put elsewhere doesn't.
  Vector3 way = lastOrigin - placement.origin;
  // A jump of more than 3 units leaves no trail. Local particles move along with the system and
  // need none.
  if (isLocal || way.SquareLength() > 9) way = {};
  const float round =
      static_cast<float>(std::fmod(std::max(time, 0.0) / std::max<double>(main.duration, shortestRound), 1));
  const Quaternion turn = Quaternion::Euler(shape.rotation);
  for (int i = 0; i < count; ++i) {
    Particle particle;
    particle.luck = static_cast<uint32_t>(Random::Range(0, INT32_MAX));
    auto draw = [&](const MinMaxCurve& value) { return value.At(round, Random::Share()); };
    auto drawAngle = [&](const MinMaxCurve& value) {
      return draw(value) * (Random::Share() < main.randomizeRotationDirection ? -1 : 1);
    };
    // The lower limit keeps age divided by lifetime valid.
    particle.lifetime = std::max(draw(main.startLifetime), 0.001f);
    particle.color = main.startColor.At(round, Random::Share());
    particle.startSize = draw(main.startSize);
    // Height is kept as a ratio: size 2 with a y of 3 gives 1.5.
    if (main.startSize3D && particle.startSize != 0) particle.height = draw(main.startSizeY) / particle.startSize;
    particle.rotation.z = drawAngle(main.startRotation);
    if (main.startRotation3D) {
      particle.rotation.x = drawAngle(main.startRotationX);
      particle.rotation.y = drawAngle(main.startRotationY);
    }

    Vector3 direction{0, 0, 1};
    if (shape.enabled) PlaceOnShape(particle.position, direction);
    particle.position = turn * (particle.position * shape.size);
    particle.velocity = turn * (direction * shape.size) * draw(main.startSpeed);
    // The part of the frame it has already lived through, one slice for each particle. The second
    // of 4 with a draw of 0.5 gets 0.375 and starts that far back towards the last origin.
    float early = seconds > 0 ? (static_cast<float>(i) + Random::Share()) / static_cast<float>(count) : 0;
    if (isLocal) {
      if (main.scalingMode == ParticleScaling::Shape) particle.position = particle.position * placement.scale;
      if (visit) particle.position += placement.FromWorld(visit->position);
    } else {
      // The size is never negative, so the signs of the scale are put back here for mirrored
      // systems.
      Vector3 mirrored{std::copysign(1.f, placement.scale.x), std::copysign(1.f, placement.scale.y), 1};
      particle.velocity = placement.rotation * (particle.velocity * mirrored) * placement.size;
      particle.startSize *= placement.size;
      particle.position = placement.rotation * (particle.position * placement.scale) +
                          (visit ? visit->position : placement.origin + way * early);
    }
    if (visit) {
      particle.color = particle.color * visit->color;
      particle.startSize *= visit->size;
    }
    // Also needed for 0 seconds, since it sets the size from startSize. The forces are found for
    // each particle because drag depends on the time.
    Move(particle, seconds * early, FindForces(seconds * early));
    if (particle.age < particle.lifetime) particles.push_back(particle);
  }
}

void ParticleSystem::PlaceOnShape(Vector3& position, Vector3& direction) const {
  // Evenly over a disc.
  auto drawDirection = [&] {
    float angle = Random::Range(0.f, shape.arc) * degreesToRadians;
    return Vector3{std::cos(angle), std::sin(angle)};
  };
  switch (shape.type) {
    case ParticleShapeType::Cone: {
      // The root spreads points evenly over the area: a draw of 0.25 lies halfway out. The tilt
      // grows with it, so at an angle of 30 degrees that point leans by 15.
      float out = std::sqrt(Random::Share()), tilt = shape.angle * degreesToRadians * out;
      Vector3 aside = drawDirection();
      position = aside * (out * shape.radius);
      direction = aside * std::sin(tilt) + Vector3{0, 0, std::cos(tilt)};
      return;
    }
    case ParticleShapeType::Circle:
      direction = drawDirection();
      position = direction * (std::sqrt(Random::Share()) * shape.radius);
      return;
    case ParticleShapeType::Box:
      // A cube of side 1 around the middle, which Add stretches by shape.size. The direction stays
      // forward.
      position = Vector3{Random::Share() - 0.5f, Random::Share() - 0.5f, Random::Share() - 0.5f};
      return;
    case ParticleShapeType::SingleSidedEdge:
      position.x = Random::Range(-shape.radius, shape.radius);
      direction = {0, 1, 0};
      return;
    case ParticleShapeType::Mesh:
      if (shape.mesh) position = shape.mesh->RandomPlace();
      return;
  }
}

}
