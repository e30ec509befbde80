#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"
#include "locations/garage/spot.h"

namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// The colour of a car: any of five at first, and then what it was painted with.
class TYCGarageCarColor : public TYBehaviour {
 public:
  Color color{0, 0, 0, 0};  // clear before its first start
  [[needed]] std::vector<Ref<SpriteRenderer>> sprites;
  std::vector<RComponent> preview;  // pictures of the same car elsewhere

  void UpdateColor();

 private:
  void OnStarted();
};

// A paint gun. Held over a car it sprays, and the longer it does, the faster the car takes on its colour.
class TYCGaragePaint : public TYInteractive {
 public:
  Color color;
  [[needed]] Ref<SceneObject> point;  // the nozzle
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> ps;
  Ref<AudioClip> hiss;

 protected:
  void OnPointerDown(Sender, Vector2) override { t = 0; }
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender, Vector2) override { Stop(); }

 private:
  void OnDisabled() { Stop(); }
  void Stop();

  float t = 0;  // the share of the remaining way that a frame takes the car
  OwnSound hissing{*this, hiss, {.loop = true}};
};

// Two buttons that leaf through five colours. The car below it has the one that shows.
class TYCGarageColorPicker : public TYBehaviour, public ICarSpot {
 public:
  [[needed]] std::vector<Color> colors;
  Ref<TYCGarageCarColor> carColor;  // of the car that stands here
  [[needed]] Ref<TYClickableObject> left, right;
  Ref<SpriteRenderer> sample;

  bool TakeCar(TYCGarageCarTire& car) override;
  void LetCarGo(TYCGarageCarTire& car) override;

 private:
  void OnStarted();
  void Left_OnPointerDown() { Leaf(-1); }
  void Right_OnPointerDown() { Leaf(1); }
  void Leaf(int step);
  void ShowSample();

  int i = 0;
};

}
