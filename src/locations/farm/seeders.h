#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {
class TYClickSpawner;
}

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
class TYESeedBag;
class TYESeedHole;
class TYESeeds;
}

// What sows behind the tractor.
namespace Tillory::Custom {

// Swallows a bag of seeds, which lasts for ten holes and then stands on its shelf again. Its own crops grow there, made
// to look and taste like those of the bag.
class TYCNewSeeder : public TYBehaviour {
 public:
  bool attached = false;  // to the tractor
  int32_t numberOfSeeds = 0;
  Ref<Extensions::TYESeedBag> currentSeedBag;  // out of sight
  Ref<SpriteRenderer> seedBagImage;            // shows it
  Ref<Extensions::TYEInstantiateParticleSystem> seedParticle;
  Ref<TYClickSpawner> flowersSpawner;       // the first one below it: three crops for each hole, and some to spare
  Ref<TYDraggableObject> exampleDraggable;  // a crop of the bag
  Ref<SpriteRenderer> cropImage;            // shows what it sows
  [[not_saved]] int32_t defaultNumberOfSeeds = 10;

  void PreviewPlants(bool show);
  void AddPlant(TYSocket& socket);  // of a seed hole

 private:
  void OnStarted();
  void HandleOnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& arriving);
  void HandleAfterReceive(TYSocket& socket, TYDraggableObject& bag);
  void ShowBag();
  void SendBagHome();
  bool HasCropsForOneMore() const;
  Routine PlantSeed(Ref<Extensions::TYESeedHole> hole);
  void Plant(Extensions::TYESeedHole& hole);
  void HandleOnDraggableSpawned(Sender sender, TYDraggableObject& crop);
  void HandleSpawnerRefill();
  void OnBeforeSave();

  std::vector<Ref<Extensions::TYESeedHole>> sownHoles;  // in which nothing stands yet
};

}

namespace Tillory::Custom::FarmHouse {

// Swallows a box of seeds, and sows them into plots that are dug.
class TYCSeeder : public TYInteractive {
 public:
  TYSocketTag container;  // the plots' tag
  Ref<Extensions::TYEInstantiateParticleSystem> seedParticle;
  Ref<Extensions::TYEInstantiateParticleSystem> seedBoxParticle;  // only stored
  int32_t numberOfSeeds = 1;
  bool attached = false;  // to the tractor
  // From the first seed until the tractor has left the plot.
  [[property(IsPlanting, IsPlanting, SetIsPlanting)]] bool IsPlanting() const { return _isPlanting; }
  void SetIsPlanting(bool value) { _isPlanting = value; }

  void PreviewPlants(bool show);
  void AddPlant(TYSocket& socket);  // of a plot

 private:
  void OnStarted();
  bool IgnoreNonSeeds(TYDraggableObject& toy, Vector2 position);
  void SeedBoxReceived(TYSocket& socket, TYDraggableObject& box);
  void DestroySeedbox();

  Ref<Extensions::TYESeeds> seedBox;  // hidden in its socket
  bool _isPlanting = false;
};

}
