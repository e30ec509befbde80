#pragma once
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/pets/garden/planting.h"

namespace Tillory::Core {
class TYClickSpawner;
}

namespace Tillory::Extensions {

class TYESeedBag;

// One place in a flower bed: it is dug, sown from a bag and watered, until there are flowers to pick. Left dry, the
// plant withers.
class TYESeedHole : public TYBehaviour {
 public:
  static constexpr int flowerCount = 3;  // of a plant, and in a bag
  static inline Event<> OnSeedPlanted;

  Ref<SpriteRenderer> plantPreview;
  std::vector<Ref<SpriteRenderer>> flowersPreview;
  [[needed]] Ref<SpriteRenderer> plant;
  std::vector<Ref<SpriteRenderer>> flowers;  // the heads; each has a socket for the flower that is picked
  [[needed]] Ref<SpriteRenderer> dirt;       // covers it until it is dug
  [[needed]] Ref<TYClickableObject> clickable;
  [[needed]] Ref<TYClickableObject> deadPlant;
  std::vector<Ref<Sprite>> localGrowSprites;
  Ref<AudioClip> digHoleSound, grownSound, removeDeadPlantSound;
  float flowerDefaultRotation = 0;
  bool isPlowed = false;
  bool hasPlant = false;
  bool growBySprites = false;  // or else by its scale
  bool isGrown = false;
  bool isDead = false;
  Vector3 plantDefaultScale, flowersDefaultScale;
  Vector3 growSpeed{0.005f, 0.01f, 0};  // of the scale, each step
  int32_t currentGrowthSprite = 0;
  int32_t spriteSwitchLimit = 60;  // steps for a picture
  [[not_saved]] float dyingTime = 120;
  [[not_saved]] bool isReceivingSeeds = false;

  bool CanBeSown() const { return isPlowed && !hasPlant && !isReceivingSeeds; }
  void Plow();
  void UnPlow();  // the plant goes too
  void PlantSeed(TYESeedBag& bag);
  void Sow(TYESeedBag& bag, TYClickSpawner& crops);  // the same, with flowers from elsewhere
  void Grow();                                       // one step: who waters it calls this each frame
  void KillPlant();
  void ResetPlant();
  void GrowthComplete();

  // Gives heads the picture and the places that those on the bag have.
  static void ArrangeFlowers(const std::vector<Ref<SpriteRenderer>>& heads, const TYESeedBag& bag);

 private:
  void OnStarted();
  bool IsWhole() const;
  void SetPlowed(bool plowed);
  void HandleOnPointerDown();
  void AdjustDraggable(Sender sender, TYDraggableObject& flower);
  void RemoveFlower(TYSocket& sender, TYDraggableObject& flower);
  void GrowByPicture();
  void GrowByScale();
  void EndGrowing();
  void RemoveDeadPlant();
  void OnBeforeSave();

  int32_t currentGrowValue = 0;
  Jolts jolts;
};

}
