#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/material.h"

namespace Tillory::Extensions {

class TYEDinoBones;

// Held with its pivot over a bone that still lies where it was buried, it shows that bone clean.
class TYEMagnifyingForBones : public TYInteractive {
 public:
  Ref<Material> mat;  // of the clean pictures
  Ref<AudioClip> foundSound;
  bool hasFound = false;
  RSceneObject secondFloorRndObj, caveRndObj;  // only stored

  void SetAllShaderInactive();

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender, Vector2) override { LookAway(); }

 private:
  // Only a picture, hidden where the bone lay at the start. No save holds it.
  struct CleanCopy {
    Ref<TYEDinoBones> bone;
    Ref<SceneObject> copy;
  };

  void OnStarted();
  void OnDisabled() { LookAway(); }
  void OnDestroyed();
  void LookAway();

  std::vector<CleanCopy> shaders;
};

}
