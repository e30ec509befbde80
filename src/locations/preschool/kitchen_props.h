#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/response.h"
#include "engine/objects/routine.h"

namespace Tillory::Core {
class TYClickSpawner;
}

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// A tap pours juice into the cup below, as long as the stream lasts. The juice has the colour of the stream.
class TYCPreschoolJuiceMachine : public TYInteractive {
 public:
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> particle;  // it ends by itself
  [[needed]] Ref<TYSocket> cupSocket;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine Pour();
};

// On the place for the cup: the juice machine can be touched only while one stands there.
class TYCPreschoolJuiceMachineStopper : public TYResponse {
 public:
  RComponent rJuiceMachine;  // the box for the finger

 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& cup) override;
  void OnRemovedObject(TYSocket& sender, TYDraggableObject& cup) override;
};

// Beside a spawner: a bowl that looks full until the last sweet is out.
class TYCPreschoolCandyBowlSpriteManager : public TYBehaviour {
 public:
  std::vector<Ref<Transform>> fullSprites, emptySprites;

 private:
  Routine OnStarted();
  void HandleEmpty() { Show(false); }
  void HandleFull() { Show(true); }
  void Show(bool isFull);
};

// A board of a cabinet with a place for a plate, one for cutlery and one for a cup. A place that is taken takes nothing
// more.
class TYCPreschoolEatRoomCabinet : public TYResponse {
 public:
  Vector3 dish, spoon, cup;

 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& thing) override;

 private:
  void OnStarted();
  bool IsTaken(TYDraggableObject& thing, Vector2 position);
  const Vector3* PlaceOf(const TYDraggableObject& thing) const;
};

}
