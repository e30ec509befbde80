#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/toys/tags.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {
class TYEMultipleSocketTarget;
class TYEPillow;
}

namespace Tillory::Custom::Hotel {

// The base of beds with two sides and a loose pillow on each. The blanket is there while somebody lies in them, and the
// pillow on their side is dented.
class PillowBed : public TYBehaviour {
 public:
  Ref<TYSocket> sleepSocket;
  Ref<Extensions::TYEMultipleSocketTarget> target1, target2;  // its sides
  std::vector<Ref<TYSocket>> sitSockets;
  Ref<TYSocket> pillowSocket;
  Ref<Extensions::TYEMultipleSocketTarget> pillowTarget1, pillowTarget2;
  Vector2 pillowOffset;  // of the picture of a pillow that is lain on

 protected:
  PillowBed() = default;
  virtual Ref<SceneObject> Blanket() const = 0;
  virtual bool Dents(const TYDraggableObject& sleeper) const = 0;
  virtual void OnStarted();
  virtual void UpdateBed();
  void Init();
  bool InBed() const;

 private:
  void HandleRecievePillow1(Sender sender, TYDraggableObject& toy);
  void HandleRemovePillow1(Sender sender, TYDraggableObject& toy);
  void ShowPillow(const Ref<Extensions::TYEPillow>& pillow, const Ref<Extensions::TYEMultipleSocketTarget>& side);

  Ref<Extensions::TYEPillow> pillow1, pillow2;  // the one that shows each side, on whichever it lies
};

// A plain bed: it takes one sleeper at a time.
class TYEBed : public PillowBed {
 public:
  Ref<TYIdentifier> blanket;  // on the blanket's object

 protected:
  Ref<SceneObject> Blanket() const override;
  bool Dents(const TYDraggableObject&) const override { return true; }
  void UpdateBed() override;
  virtual bool IsMade() const { return true; }  // one can lie down in it
};

// A bed that a tap opens, and shuts again when nobody and nothing is in it.
class TYCRedbed : public TYEBed {
 public:
  Ref<AudioClip> openSound, closeSound;
  Ref<Animator> Ranim [[needed]];  // has the states "Open" and "Close"
  bool open = false;

  void SetColliderState(bool state);  // for machines: what can be reached while something else goes on

 protected:
  void OnStarted() override;
  bool IsMade() const override { return open; }

 private:
  void OnEnabled();
  void HandleClick();
  bool Checksockets() const;
  void ShowSockets();
  void HideSockets();
  void Play(float start);

  bool hasStarted = false;
};

// The same for two at a time. Pets leave no dent.
class TYEBedOptimized : public PillowBed {
 public:
  RSceneObject blanket;  // may be none

 protected:
  Ref<SceneObject> Blanket() const override { return blanket; }
  bool Dents(const TYDraggableObject& sleeper) const override;
};

// A bed of two places, each with a blanket of its own.
class TYCHotelBed : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> sleepSocket1, sleepSocket2;
  std::vector<Ref<TYSocket>> sitSockets;  // only stored, like the next one
  Vector2 pillowOffset;
  RSceneObject blanket1, blanket2;

 private:
  void OnStarted();
  void HandleLoad();
  void HandleAdd1() { SetBlanket(true, 0); }
  void HandleAdd2() { SetBlanket(true, 1); }
  void HandleRemove1() { SetBlanket(false, 0); }
  void HandleRemove2() { SetBlanket(false, 1); }
  void SetBlanket(bool en, int num);
};

// A loose blanket. In a socket of its kind it is spread out.
class TYCBlanket : public TYInteractive {
 public:
  [[needed]] Ref<Sprite> sprite0;   // in the hand, and wherever it falls
  [[needed]] Ref<Sprite> sprite1;   // spread out
  Ref<SpriteRenderer> inBedSprite;  // what shows besides then
  TYTagsDefinitions::SensitiveType socketType;

  void SetState(bool state);

 protected:
  void OnPointerDown(Sender, Vector2) override { TakeUp(); }
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject&, TYSocket&) override { TakeUp(); }

 private:
  void TakeUp();
  void Show(const Ref<Sprite>& picture, bool isSpread);
};

}
