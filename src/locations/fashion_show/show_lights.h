#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

// The lamps of the fashion show.
namespace Tillory::Custom {

// The base of lamps, each a child of its object, that play another pattern after each tap. They begin dark.
class PatternLights : public TYInteractive {
 protected:
  PatternLights() = default;
  using Row = std::vector<Ref<SpriteRenderer>>;
  virtual int Patterns() const = 0;
  virtual Routine Play(int pattern, Row lamps) = 0;
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Row Lamps() const;

  int clickCount = 0;  // the pattern, or 0 while they are dark
};

class TYCFashionShowLightsAnimEntrace : public PatternLights {
 protected:
  int Patterns() const override { return 2; }
  Routine Play(int pattern, Row lamps) override;
};

class TYCFashionShowLogoLights : public PatternLights {
 protected:
  int Patterns() const override { return 3; }
  Routine Play(int pattern, Row lamps) override;
};

// Floor panels: each tap gives every one another colour.
class TYCFashionShowCatwalkColorChange : public TYInteractive {
 public:
  [[needed]] std::vector<Color> colorToChange;
  [[needed]] std::vector<Ref<SpriteRenderer>> changeTargets;

 protected:
  void OnPointerDown(Sender, Vector2) override { ChangeColor(); }

 private:
  void OnStarted() { ChangeColor(); }
  void ChangeColor();
};

// Two groups of lamps that take turns for ever.
class TYCFashionShowSideLightsAnimation : public TYBehaviour {
 public:
  [[needed]] Ref<SceneObject> threelights, fourlights;

 private:
  Routine OnStarted();
};

// A ring of lamps, one of which is lit at a time. A tap puts them out, and the next one on again.
class TYCFashionShowTurnOnRandomLights : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<SceneObject>> lights;

  void Model();  // all of them shine and blink for somebody on the catwalk

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { running = StartRoutine(Light()); }
  Routine Light();
  Routine Blink();
  void Switch(bool areOn);

  RoutineHandle running;
  size_t x = 0;  // the one that is lit
};

}
