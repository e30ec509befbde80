#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom {

// Keeps something behind glass, which each press cracks a little more until it breaks, once and for all.
class TYCMuseumFirebox : public TYInteractive {
 public:
  Ref<AudioClip> tapSound, breakSound;
  Ref<Collider> selfCollider;  // on from then on
  Ref<TYSocket> socket;        // what is in it can't be touched until then
  RSceneObject windowsStates;  // its children are the glass, from whole to nearly broken
  std::vector<Ref<SceneObject>> glassShards;
  bool canBreak = true;
  int32_t curr = 0;

  void ChangeWindowState();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void ShowGlass();
  void Break();
  Routine FadingAwayCourutine();
};

}

namespace Tillory::Extensions {

// Held over a fire box it strikes three times.
class TYEEmergencyHammer : public TYInteractive {
 public:
  Ref<AudioClip> hitGlass, breakGlass;
  [[needed]] float rotateZ = 0;

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Ref<Custom::TYCMuseumFirebox> BoxBelow();
  Routine StartBreaking(Ref<Custom::TYCMuseumFirebox> box);
  void Rest();
  void OnBeforeSave() { Rest(); }

  Ref<Transform> head;
  float currentRot = 0;  // of the head at rest
  bool alreadyCalled = false;
};

}
