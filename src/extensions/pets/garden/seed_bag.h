#pragma once
#include "engine/drawing/sprite_renderer.h"
#include "extensions/pets/garden/planting.h"

namespace Tillory::Core {
class TYClickSpawner;
}

namespace Tillory::Extensions {

class TYESeedHole;

// A bag of flower seeds: it tips itself into a hole that is dug, and stays away until all its flowers are back.
class TYESeedBag : public TYBehaviour {
 public:
  Ref<Sprite> flowerSprite;
  [[needed]] std::vector<Ref<Sprite>> growSprites;  // with only one the plant grows by its scale
  Ref<SpriteRenderer> plantSetup;                   // the plant on its face
  std::vector<Ref<SpriteRenderer>> flowersSetup;
  [[needed]] Ref<TYClickSpawner> flowersSpawner;
  Ref<TYEInstantiateParticleSystem> seedParticle, boomParticle;
  Ref<AudioClip> seedingSound, boomSound;
  TYSocketTag seedBagSocketTag;

  int FlowersLeft() const;
  std::vector<Ref<TYESeedHole>> PlantAreas() const;  // of the holes that the last preview found
  void ShowPreview();
  void HidePreview();
  void SowAtOnce(TYESeedHole& hole);  // unseen, for beds that are sown from the beginning
  void Park();                        // out of sight, until it is sent home
  bool IsAway() const;

 private:
  void OnCreated();
  void SetupSprout();
  bool IsSoil(const TYSocket& socket) const;
  void Snap(Sender sender, TYSocket& socket);
  void HandleOnOverSocketExit(Sender sender, TYSocket& socket);
  void HandleOnOverSocketReceive(Sender sender, TYSocket& socket);

  Routine AnimateSeedBag();
  Routine DropSeeds();
  void Plant();
  Routine DestroyBag();
  void EndSowing();
  void GoAway();
  bool IsGuest() const;

  void HandleSpawnerRefill();
  void OnBeforeSave();
  void HandleOnAfterLoad();

  Ref<TYDraggableObject> draggable;
  std::vector<Ref<TYESeedHole>> allSeedHoles;
  Ref<TYESeedHole> sownHole;  // from the drop until it leaves the socket
  bool hasPlanted = false;
};

}
