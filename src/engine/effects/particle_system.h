#pragma once
#include "engine/effects/particle_values.h"
#include "engine/objects/component.h"

namespace Tillory {

class Mesh;
class ParticleSystem;

// Local particles go where their object goes; those of the world stay behind.
enum class ParticleSpace { Local, World, Custom };
// Which scales make an effect larger: all above its object, its object's own, or only that of where particles begin.
enum class ParticleScaling { Hierarchy, Local, Shape };

// Curves of "start" values run over the round, all others over the life of a particle. The marks are more names for the
// value that they stand at.
struct ParticleMain {
  float duration = 1;  // seconds of a round
  bool loop = true;
  bool prewarm = false;  // it begins as if it had played for a round
  [[property(startDelayMultiplier, startDelay.Multiplier, startDelay.SetMultiplier)]] MinMaxCurve startDelay;
  [[property(startLifetimeMultiplier, startLifetime.Multiplier,
             startLifetime.SetMultiplier)]] MinMaxCurve startLifetime = 1;
  [[property(startSpeedMultiplier, startSpeed.Multiplier, startSpeed.SetMultiplier)]] MinMaxCurve startSpeed = 1;
  bool startSize3D = false;  // width and height by themselves
  // Of the longer side of its picture, in units.
  [[property(startSizeMultiplier, startSize.Multiplier, startSize.SetMultiplier),
    property(startSizeX, startSize.Itself, startSize.SetItself),
    property(startSizeXMultiplier, startSize.Multiplier, startSize.SetMultiplier)]] MinMaxCurve startSize = 0.2f;
  [[property(startSizeYMultiplier, startSizeY.Multiplier, startSizeY.SetMultiplier)]] MinMaxCurve startSizeY = 0.2f;
  [[property(startSizeZMultiplier, startSizeZ.Multiplier, startSizeZ.SetMultiplier)]] MinMaxCurve startSizeZ = 0.2f;
  bool startRotation3D = false;  // also about the other axes, as paper does in the air
  // Radians.
  [[property(startRotationMultiplier, startRotation.Multiplier,
             startRotation.SetMultiplier)]] MinMaxCurve startRotation;
  [[property(startRotationXMultiplier, startRotationX.Multiplier,
             startRotationX.SetMultiplier)]] MinMaxCurve startRotationX;
  [[property(startRotationYMultiplier, startRotationY.Multiplier, startRotationY.SetMultiplier),
    property(startRotationZ, startRotation.Itself, startRotation.SetItself),
    property(startRotationZMultiplier, startRotation.Multiplier,
             startRotation.SetMultiplier)]] MinMaxCurve startRotationY;
  float randomizeRotationDirection = 0;  // the share of those that turn the other way
  MinMaxGradient startColor;
  // 1 falls as everything does, less than 0 rises.
  [[property(gravityModifierMultiplier, gravityModifier.Multiplier,
             gravityModifier.SetMultiplier)]] MinMaxCurve gravityModifier;
  ParticleSpace simulationSpace = ParticleSpace::Local;
  float simulationSpeed = 1;
  ParticleScaling scalingMode = ParticleScaling::Hierarchy;
  bool playOnAwake = true;
  int32_t maxParticles = 1000;
};

struct ParticleBurst {
  float time = 0;
  MinMaxCurve count = 10;
};
struct ParticleEmission {
  bool enabled = true;
  MinMaxCurve rateOverTime;  // particles a second
  std::vector<ParticleBurst> bursts;
};

// Where particles begin, and where they go to: a cone, a box and a mesh send them along z, a circle outwards, an edge
// lies along x and sends them along y. An object turned by (-90 0 0) lets its cone point up.
enum class ParticleShapeType { Cone, Circle, Box, SingleSidedEdge, Mesh };
struct ParticleShape {
  bool enabled = true;  // or else all begin in one point, and go along z
  ParticleShapeType type = ParticleShapeType::Cone;
  float radius = 0.1f;    // half the length of an edge
  float angle = 25;       // by which a cone opens, in degrees
  float arc = 360;        // of a circle, from x on
  Vector3 size{1, 1, 1};  // of a box; makes the others, and all speeds, longer or flatter
  Ref<Mesh> mesh;
  [[not_saved]] Vector3 rotation;  // degrees, of the shape alone: it stays when code turns the object straight
};

struct ParticleMotion {
  MinMaxCurve x, y, z;
  ParticleSpace space = ParticleSpace::World;  // whose axes these are
};

enum class ParticleSubEmitterType { Birth, Collision, Death };
// Shows an effect of its own wherever a particle is, or is gone. Below its emitter a sub-emitter doesn't play by
// itself.
struct ParticleSubEmitter {
  Ref<ParticleSystem> system;
  ParticleSubEmitterType type = ParticleSubEmitterType::Death;
  int32_t properties = 1;  // 1: its particles take over the colour; 2: the size
};
struct ParticleSubEmitters {
  bool enabled = true;
  std::vector<ParticleSubEmitter> emitters;
};

struct Particle {
  Vector3 position;  // in the simulation space
  float size = 1;    // as it is now
  Vector3 velocity;
  float age = 0, lifetime = 1;  // seconds
  Vector3 rotation;             // radians
  Color color;                  // with which it began
  float startSize = 1;
  float height = 1;   // a share of its size, when it has a height by itself
  uint32_t luck = 0;  // decides wherever it has a choice
};

// Many small pictures that come, fly and go: dust, sparks, bubbles. A ParticleRenderer beside it draws them.
//
// Live particles can be taken out, changed and put back: bubbles burst when they are touched.
class [[not_recorded]] ParticleSystem : public Component {
 public:
  ParticleMain main;
  ParticleEmission emission;
  ParticleShape shape;
  ParticleMotion velocityOverLifetime;
  ParticleMotion rotationOverLifetime;  // radians a second
  MinMaxCurve sizeOverLifetime = 1;     // times the start size
  MinMaxGradient colorOverLifetime;     // times the start colour
  float drag = 0;                       // the share of its speed that a particle loses in a second, more or less
  ParticleSubEmitters subEmitters;

  // Goes on after a pause, begins anew after the end, and changes nothing while it plays. All but Emit also mean the
  // systems below.
  void Play(bool withChildren = true);
  void Pause(bool withChildren = true);
  // Nothing new appears; what is there lives on.
  void Stop(bool withChildren = true);
  void Clear(bool withChildren = true);
  // One that doesn't loop plays until its last particle is gone.
  bool IsPlaying(bool withChildren = true) const;
  // It plays, and new particles may still appear: not in what is left of its only round.
  bool IsEmitting() const;
  // Now and here, whether it plays or not.
  void Emit(int count);

  int ParticleCount() const { return static_cast<int>(particles.size()); }
  const std::vector<Particle>& Particles() const { return particles; }
  void SetParticles(std::vector<Particle> all) { particles = std::move(all); }

 private:
  friend class ParticleRenderer;
  friend void AdvanceParticles();
  enum class State { Stopped, Playing, Paused };
  // A place where this system plays for another one's particle.
  struct Visit {
    Vector3 position;  // in the world
    Color color;
    float size = 1, age = 0;
    bool isBrief = false;  // for this frame only
  };
  // From the simulation space of local particles to the world.
  struct Placement {
    Vector3 origin;
    Quaternion rotation;
    Vector3 scale;       // of the object
    Vector3 spaceScale;  // of the space
    float size = 1;      // of particles
    Vector3 ToWorld(const Vector3& point) const { return origin + rotation * (point * spaceScale); }
    Vector3 FromWorld(const Vector3& point) const;
  };
  // What acts on all particles alike, in their simulation space.
  struct Forces {
    Vector3 fall;     // of a gravity modifier of 1
    Quaternion turn;  // of what moves them over their life
    float size = 1;
    float kept = 1;  // the share of their speed that air leaves them
    bool moves = false, turns = false, falls = false;
  };

  void OnEnabled();
  void OnDisabled();
  template <class F>
  void ForEach(bool withChildren, F function) const;
  bool IsSubEmitter() const;
  void Begin();

  void Advance(float seconds);
  void Move(float seconds);
  void Move(Particle& particle, float seconds, const Forces& forces) const;
  void EmitDue(float seconds);
  void EmitForVisits(float seconds);
  void VisitFor(const Particle& particle, ParticleSubEmitterType type, float seconds);
  int CountBursts(double from, double to) const;
  void Add(int count, float seconds, const Visit* visit = nullptr);
  void PlaceOnShape(Vector3& position, Vector3& direction) const;

  Placement FindPlacement() const;
  Forces FindForces(float seconds) const;
  bool IsLocal() const { return main.simulationSpace == ParticleSpace::Local; }

  std::vector<Particle> particles;
  std::vector<Visit> visits;
  State state = State::Stopped;
  double time = 0;  // since it began to play
  float due = 0;    // particles, not yet a whole one
  Vector3 lastOrigin;
};

// After all game code of the frame.
void AdvanceParticles();

}
