#pragma once
#include "core/sound/band.h"
#include "extensions/behaviours/sockets/disc_show.h"

namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::Custom {

// The DJ's turntable: with a disc in it the ball throws its lights, loudspeakers beat and sliders wander. "123", "124"
// or "125_others_disk" in the disc's name is its song, "disk_yellow", "disk_red" or "disk_blue" its tempo. Whoever
// stands at the singer's place sings along: men, women, boys and girls each in a voice of their own.
class TYCWeddingDiscoBallWithFloorDots : public Extensions::DiscShow, public IPlaysAlong {
 public:
  RSceneObject discoBallLights, floorLights;  // all pictures below them are lights
  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> particles;
  std::vector<RSceneObject> speakers;
  RSceneObject floorConstantLights, floorDummy;  // shown meanwhile
  std::vector<DJButtons> buttonList;
  [[needed]] Ref<TYSocket> singerSocket;
  // One for each song, as long as that.
  [[needed]] std::vector<Ref<AudioClip>> maleSingingSounds, femaleSingingSounds, girlSingingSounds, boySingingSounds;
  Ref<Extensions::TYEInstantiateParticleSystem> singing;  // while somebody is heard

 protected:
  void StartShow(TYDraggableObject& disc) override;
  void EndShow() override;

 private:
  void OnStarted();
  Routine LightsSwitch();
  void ShowLights(bool areOn);
  void Sing();
  OwnSound& VoiceOf(const Extensions::TYECharacterController& singer);

  bool isPlaying = false;
  size_t song = 0;
  float waitTime = 0.25f;  // seconds of a cycle
  bool sideToGo = true;
  RoutineHandle shining;
  OwnSound male{*this, {.loop = true}}, female{*this, {.loop = true}}, girl{*this, {.loop = true}},
      boy{*this, {.loop = true}};
};

}
