#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"

// What only decorates a room, and answers all the same.
namespace Tillory::Custom::Hotel {

// A frame with another picture at each start.
class TYCHotelImage : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<SpriteRenderer>> images;

 private:
  void OnStarted();
};

// A frame with another picture at each press.
class TYCMovePictures : public TYInteractive {
 public:
  int32_t state = 0;  // which one it shows
  std::vector<Ref<SceneObject>> states;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// Shows something while it is pressed: who lives in a mousehole.
class TYCShowObjectOnClick : public TYInteractive {
 public:
  [[needed]] Ref<Transform> showObj;

 protected:
  void OnPointerDown(Sender, Vector2) override { Show(true); }
  void OnPointerUp(Sender, Vector2) override { Show(false); }

 private:
  void OnStarted() { Show(false); }
  void OnDestroyed() { Show(false); }
  void Show(bool isShown);
};

// A pane on which fingers leave prints. They fade.
class TYCWindowClick : public TYInteractive {
 public:
  Ref<SceneObject> fingerPrefab [[needed]];
  float delay = 0;  // seconds until a print begins to fade

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  Routine Fade(Ref<SceneObject> print);
};

// Above candles: while an effect blows, such as the wind of a fan, they go out.
class TYCCandleUnlight : public TYBehaviour {
 public:
  RComponent part;  // a TYEInstantiateParticleSystem

 private:
  void OnStarted();
  void CheckSocket();
  bool CheckParticle() const;
};

// Beside a hover region: dust flies while a duster is held over it.
class TYCDust : public Behaviour {
 private:
  void OnStarted();
  void HandleEnter(Sender sender, TYDraggableObject& toy, Vector2 position);
  void HandleExit() { CancelCalls("DustEmmit"); }
  void DustEmmit();

  Ref<ParticleSystem> dustPart;
};

}
