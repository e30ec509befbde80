#pragma once
#include <list>

#include "core/behaviour.h"
#include "core/pool/references.h"
#include "core/sound/own_sound.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom::FarmHouse {

// The belt that carries things to the right, from the yard through the barn to the market. A button at each station
// switches all of it. What leaves one segment begins the next one, in another room; what leaves the last one falls.
class TYCConveyorBelt : public TYBehaviour {
 public:
  struct BeltEntry {
    float width = 0;
    RComponent socket;  // in the segment's middle
  };

  RComponent rbuttonYard, rbuttonBarn, rbuttonMarket;
  RComponent rsocketYard, rsocketBarn, rsocketMarket;  // of the stations
  bool beltIsOn = false;
  Ref<AudioClip> buttonOn, buttonOff, loopSound;
  Ref<SpriteRenderer> yardTopLight, yardBotLight, barnBotLight, marketTopLight, martketBotLight;
  Ref<Sprite> topLightGreen, botLightGreen, topLightRed, botLightRed;
  RComponent elevatorMarket, elevatoeBarn;  // animators that run with it
  Ref<Component> elevatorYard;
  std::vector<float> positions;  // only stored
  std::vector<BeltEntry> entrys;

  int GetIndex(float x) const;  // of the segment there; -1 beside the belt
  void SetCorrectSprites();

 private:
  Routine OnStarted();
  void OnFrame();
  void HandleButton();
  void HandleAdd(TYSocket& socket, TYDraggableObject& item);
  void Run();
  void Carry(TYDraggableObject& item, size_t segment);

  std::list<OwnSound> motors;  // one at each station
};

}
