#pragma once
#include "engine/engine.h"

namespace Tillory {
class Camera;
class Texture;
}

namespace Tillory::Core {

class TYUserInterface;

// On the game's camera: lets the picture of a moment ago grow and fade over the live one, with the interface hidden.
class [[not_saved]] TYCameraEffects : public Behaviour {
 public:
  static Ref<TYCameraEffects> Instance() { return instance; }

  Event<> fadeComplete;
  bool useTransparency = true;  // or else the old picture darkens

  static bool IsTransitioning() { return instance && instance->opacity != 1; }
  // Not in the start room, nor while one is under way.
  static void BeginTransition(bool useTransparency = true);

 private:
  void OnCreated();
  void OnLateFrame();
  void OnDestroyed();
  void HandleRenderEnds(Camera& camera);

  bool transition = false;  // the picture is yet to be taken
  float opacity = 1;
  Ref<Texture> tempTexture;
  std::vector<Ref<TYUserInterface>> disabledInterfaces;
  static inline Ref<TYCameraEffects> instance;
};

}
