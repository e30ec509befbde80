#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::FarmHouse {

// The hatch of the market: all that comes into its socket is worth a coin, and a board shows how many there are. It
// takes any number at once.
class TYCFarmHouseMarket : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<Sprite>> numbers;               // the ten digits
  [[needed]] std::vector<Ref<SpriteRenderer>> boardNumbers;  // units first
  int32_t balance = 0;
  [[needed]] Ref<SceneObject> lid;
  Ref<AudioClip> sellSound;
  Ref<Extensions::TYEInstantiateParticleSystem> partInst;

  void UpdateBalance();

 private:
  void OnStarted();
  void OnBeforeSave();
  void Socket_ReceivedObject(TYSocket& socket, TYDraggableObject& item);
  void Socket_RemovedObject(TYSocket& socket, TYDraggableObject& item);
  Routine MoveBack(Ref<TYDraggableObject> item);
  void MoveLid(float height);

  std::vector<Ref<TYDraggableObject>> sold;  // still to be seen behind the lid
};

}
