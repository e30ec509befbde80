#pragma once
#include <map>

#include "core/interactive.h"
#include "core/toys/sprites.h"
#include "extensions/pets/garden/sprout.h"

namespace Tillory::Extensions {

// A box of seeds: held, it shows a ghost of its plant in every free pot; put into one, it sows a sprout there.
class TYESeeds : public TYInteractive {
 public:
  // The ghosts of each kind are built by the first box of that kind, and found by the InstanceId of their socket.
  using Ghosts = std::map<int32_t, Ref<SceneObject>>;
  static inline Ghosts flowerDic, bushDic;
  static inline bool initiateDic = false, hasBeenInitiatedFlowerDic = false, hasBeenInitiatedBushDic = false;

  Ref<AudioClip> seedingSound, boomSound;
  Ref<Sprite> flower;
  TYSocketTag container;    // the pots' tag, and how it is held over one
  Ref<Material> shaderMat;  // of the ghosts
  Ref<SceneObject> plant, draggableFlower;
  std::vector<Ref<Sprite>> growSprites;
  Ref<TYEInstantiateParticleSystem> seedParticle, boomParticle;
  Ref<TYSprites> Sprites;
  bool isBush = false;
  int32_t numberOfSeeds = 1;  // it vanishes after the planting that makes this 0

  void MyInit();
  void ShowGhosts();
  void HideGhosts();
  void HideGhost(const TYSocket& pot);
  void Sow(TYSocket& pot);
  static std::vector<Ref<TYESprout>>& Sprouts() { return sprouts; }  // of the flower ghosts

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketHold(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnStarted();
  void OnDestroyed();
  Ghosts& MyGhosts() const { return isBush ? bushDic : flowerDic; }
  void MakeGhost(TYSocket& pot);
  bool IsFreePot(const TYSocket& socket) const;
  Routine YMove(Ref<TYSocket> pot);
  void Reset();
  void OnBeforeSave();

  static inline std::vector<Ref<TYESprout>> sprouts;
  OwnSound seedingSoundController{*this, seedingSound, {.loop = true}};
  bool isSowing = false;
};

}
