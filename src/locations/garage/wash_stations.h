#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
class TYEObjectAnimation;
}

// What works on a car in the car wash.
namespace Tillory::Custom {

class TYCGarageCarWasher;

// The base of the stations. Each waits below the floor or above the ceiling, right of the car. After a restart it does
// so again.
class CarWashStation : public TYBehaviour {
 public:
  void MoveToPosition();  // to the car; then the line can be started
  void Run();             // over the car and back, home, and the line goes on

 protected:
  using Effects = std::vector<Ref<Extensions::TYEInstantiateParticleSystem>>;
  struct Parts {
    float rise;  // from home to the car
    Ref<TYCGarageCarWasher> line;
    Ref<AudioClip> moving, working;
    Effects jets = {};                                        // play while it works
    Ref<Extensions::TYEObjectAnimation> floorDoor = nullptr;  // through which it comes
    Ref<SceneObject> ceilingDoor = nullptr;
    float closingSeconds = 0.5f;  // that the line waits for its door
  };
  CarWashStation() = default;
  virtual Parts GetParts() const = 0;
  virtual void Arrived() {}
  virtual void Work(bool) {}  // it begins and ends
  virtual void OnStarted();   // whoever overrides it calls this one last

 private:
  Routine ComeOut();
  Routine Sweep();
  Routine MoveDoor(bool isOpening);

  Vector2 home, ceilingDoorHome;
  OwnSound SoundCtrl{*this};
  OwnSound SoundCtrl2{*this, {.loop = true}};
};

// Washes and rinses.
class TYCGarageCarWasherWater : public CarWashStation {
 public:
  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> particle;
  Ref<Extensions::TYEObjectAnimation> anim;  // the door in the floor
  Ref<AudioClip> Sound, Sound2;              // as it moves, and as it works
  [[needed]] Ref<TYCGarageCarWasher> washManager;

  void Wash() { Run(); }

 protected:
  Parts GetParts() const override { return {4.27f, washManager, Sound, Sound2, particle, anim}; }
};

// Scrubs. Two brushes turn beside the car, and a third one rolls along its outline.
class TYCGarageCarWasherScrub : public CarWashStation {
 public:
  [[needed]] Ref<SceneObject> scruber;  // turns
  Ref<Extensions::TYEObjectAnimation> front, back;
  [[needed]] Ref<SceneObject> mid;   // carries scruber up and down
  [[needed]] Ref<SceneObject> refr;  // on mid: this point feels for the car
  Ref<Extensions::TYEObjectAnimation> anim;
  Ref<AudioClip> Sound, Sound2;
  [[needed]] Ref<TYCGarageCarWasher> washManager;

  void Scrub() { Run(); }

 protected:
  void OnStarted() override;
  Parts GetParts() const override { return {4.27f, washManager, Sound, Sound2, {}, anim}; }
  void Arrived() override;
  void Work(bool begins) override;

 private:
  Routine MidPart();

  bool ok = true;  // it feels for the car
  Vector2 midHome;
};

// Soaps, in the colour of the bottle that lies in its socket.
class TYCGarageCarWasherSoap : public CarWashStation {
 public:
  [[needed]] Ref<SceneObject> carSpot;  // holds the car that is washed
  [[needed]] Ref<TYSocket> socket;
  RSceneObject ceilingDor;
  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> particle;
  std::vector<Ref<SceneObject>> pipes;  // by the num of a bottle; one shows
  Ref<AudioClip> Sound, Sound2;
  RComponent washManager;

  void Soap() { Run(); }

 protected:
  void OnStarted() override;
  Parts GetParts() const override {
    return {-6.1f, washManager.GetTarget<TYCGarageCarWasher>(), Sound, Sound2, particle, nullptr, ceilingDor, 0};
  }
  void Work(bool begins) override;

 private:
  void Socket_OnReceivedObject(TYSocket& socket, TYDraggableObject& bottle);
  void ChangeColor();

  Color color;
};

// A bottle of soap.
class TYCGarageSoapColor : public TYBehaviour {
 public:
  Color color;
  int32_t num = 0;  // of its pipe

 private:
  void OnStarted() { color.a = 0.6f; }
};

// Blows the car dry.
class TYCGarageCarWasherDryer : public CarWashStation {
 public:
  Ref<SceneObject> ceilingDor;
  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> particle;
  Ref<AudioClip> Sound, Sound2;
  [[needed]] Ref<TYCGarageCarWasher> washManager;

  void Drye() { Run(); }

 protected:
  Parts GetParts() const override { return {-6.9f, washManager, Sound, Sound2, particle, nullptr, ceilingDor}; }
};

}
