#pragma once
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_kinds.h"

namespace Tillory::Extensions {

// A region that a sponge washes: of a person, a window, a car.
class TYEPolygon : public Behaviour {
 public:
  float cleanTime = 3;               // twice the seconds of rubbing that it takes
  std::vector<Vector2> polyDefault;  // from its object's place; neither scaled, turned nor mirrored with it
  Ref<TYEInstantiateParticleSystem> washParticle, cleanParticle;

  virtual void StopWashParticle();                   // no more foam, until a little later it can be washed again
  virtual bool MoveWashParticle(Vector2 point) = 0;  // one rub; true when it foamed there
  virtual void ShowCleanParticle() = 0;

 protected:
  // Left and lower edges belong to it, right and upper ones don't. The point is one of the world.
  bool Contains(const std::vector<Vector2>& polygon, Vector2 point) const;
  Ref<ParticleSystem> Foam() const { return washParticle ? washParticle->ParticleSystem() : nullptr; }

  float _cleanTime = 0;         // what is left to do
  bool isShowParticle = false;  // it has just been cleaned

 private:
  void OnStarted() { _cleanTime = cleanTime; }
  void ResetWashParticle();
};

// Of who stands or sits, beside their controller: it foams where they are rubbed, they sparkle when they are clean, and
// a little later they can be washed again. Who sleeps isn't washed.
class TYEPolygonBody : public TYEPolygon {
 public:
  std::vector<Vector2> polySitting;
  Ref<TYEInstantiateParticleSystem> cleanSitParticle;

  bool MoveWashParticle(Vector2 point) override;
  void ShowCleanParticle() override;
  bool IsInArea(Vector2 point) const;

 protected:
  virtual CharState Posture() const = 0;
};

class TYEPolygonCharacter : public TYEPolygonBody {
 protected:
  CharState Posture() const override;
};

class TYEPolygonPet : public TYEPolygonBody {
 protected:
  CharState Posture() const override;
};

// Whatever a sponge meets below this object, such as clothes, counts as the region on it or below it.
class TYEPolygonParent : public Behaviour {
 public:
  Ref<TYEPolygon> Poly();

 private:
  Ref<TYEPolygon> _poly;
};

}
