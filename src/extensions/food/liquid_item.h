#pragma once
#include "core/interactive.h"
#include "core/motions.h"
#include "core/toys/tags.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"

namespace Tillory::Extensions {

// On the picture of a liquid, which is drawn with the material "liquid": shows it up to a level.
class TYEWaterSpriteController : public Behaviour {
 public:
  float fill = 0;
  float circleShink = 0;  // degrees at which one looks down on it

  Color GetColor();
  void SetColor(const Color& color);

 private:
  void OnLateFrame();
  Ref<SpriteRenderer> Picture();

  struct Shown {
    float fill, top, angle;
    Color color;
    bool operator==(const Shown&) const = default;
  };
  Ref<SpriteRenderer> spriteRenderer;
  std::optional<Shown> shown;
};

// A toy that holds a liquid: it is filled, poured and drunk, and colours mix in it.
class TYELiquidItem : public TYInteractive {
 public:
  static constexpr Color noColor{0, 0, 0, 0};

  Color color = noColor;  // content gives it that of pale water, or the first fill is half dark
  float scale = 0.3f;     // how full it is
  float maxScale = 1, minScale = 0;
  float startTilt = 30, endTilt = 110;  // degrees while it pours: full, and empty
  float pourSpeed = 0.05f;              // of a step
  float drinkLevel = 0;                 // of a sip; or else that of a step
  bool canDrink = true;
  bool canPour = false;
  bool hasWaterTop = true;
  float waterAngle = 15;
  [[needed]] Ref<SpriteRenderer> waterSprite;
  Ref<TYSocket> waterSocket;  // over which others pour into it
  bool fillOnSpawn = false;   // it comes back full, and not empty
  Ref<AudioClip> drinkSound;
  Ref<Collider> waterCollider;  // lies at the surface
  bool stopWaterCollider = false;

  Delegate OnIsFull, OnisEmtpy;  // only of cups

  bool IsFilled() const { return scale >= maxScale; }
  bool IsEmpty() const { return scale <= minScale; }
  float Level() const { return scale * maxScale; }
  Ref<TYEWaterSpriteController> Controller() const { return controller; }
  void ShowLevel();  // for those who set the scale themselves

  virtual void Drink();  // here only the sound
  // Both are true when the whole step fitted. A colour is mixed in once, however many steps bring it.
  virtual bool Pour(float speed);
  virtual bool Fill(float speed, Color incoming);
  bool Fill(float speed) { return Fill(speed, noColor); }

 protected:
  TYELiquidItem() = default;
  void LiquidSetup();  // when it starts; again does no harm
  virtual float Top() const { return 1; }
  void SetWaterCollider();
  static Color CombineColors(const Color& a, const Color& b) { return Lerp(a, b, 0.5f); }

  // Its pictures turn about a place in the world while it pours.
  void TiltTo(Vector2 pivot, float degrees);
  Motion TiltIn(std::function<Vector2()> pivot, float degrees);
  Motion TurnBack();
  void StandUpright();

  Color lastColor = noColor;
  Ref<TYDraggableObject> tyo;
  Ref<TYEWaterSpriteController> controller;

 private:
  void HandleDestroy();
  bool CannotPourIn(TYDraggableObject& toy, Vector2 position);

  float waterStart = 0, waterHeight = 0;  // from its pivot
};

// What cups and bottles share: sips at a mouth, a slow fill, and filling up unseen.
class TYEVessel : public TYELiquidItem {
 public:
  bool autoRefill = false;  // once it is empty and out of view
  TYTagsDefinitions::SensitiveType mouthSocket, petMouthSocket;
  float refillDelay = 1.5f;
  float drinkDelay = 0.5f;  // seconds for a sip

  // A step every tenth of a second, until it is stopped.
  void FillAll(float speed = 0.05f, Color incoming = noColor);
  void FillWith(const Color& juice);  // the same, and all of it has that colour now
  void StopFilling();
  void Drink() override;
  void Tilt(float speed, bool pour, bool left);  // it runs out
  void Untilt();
  void SetRefill();

 protected:
  TYEVessel() = default;
  void OnOverHoverHold(TYDraggableObject& sender, TYHovering& hovering) override;
  void NameMouths();
  void RefillLater();
  virtual std::string PourTag() const = 0;  // of its timed routines
  virtual void ShowRunningOut() {}

 private:
  Routine YFill(float speed, Color incoming);
  Routine RunOut(float speed);
};

}
