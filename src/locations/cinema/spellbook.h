#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::Cinema {

// The base of pages that hold a spell. It is cast for as long as a finger lies on the page, and nobody can turn that
// meanwhile.
class Spellbook : public TYInteractive {
 public:
  Ref<BoxCollider> leftButton, rightButton;  // that turn the pages

  bool IsCast() const { return fingers > 0; }

 protected:
  Spellbook() = default;
  virtual void Begin() = 0;
  virtual void End() = 0;  // also when nothing has begun

  void Press();
  void Release();
  void OnPointerDown(Sender, Vector2) override { Press(); }
  void OnPointerUp(Sender, Vector2) override { Release(); }

 private:
  void OnDisabled() { Rest(); }
  void OnBeforeSave() { Rest(); }
  void Rest();

  int fingers = 0;
};

// Thunder and lightning.
class TYCCinemaLightningSpellbook : public Spellbook {
 public:
  Ref<AudioClip> thunder;
  RSceneObject lightningSpell;        // all effects on and below it
  Ref<TYClickableObject> otherClick;  // casts it, too

 private:
  void OnStarted();
  void Begin() override;
  void End() override;
  void SetParticles(bool start);

  OwnSound ac{*this, thunder, {.loop = true}};
};

// A dragon that sleeps until a finger tickles its nose: that is where this object is.
class TYCCinemaDragonFireSpellbook : public Spellbook {
 public:
  [[needed]] Ref<SpriteRenderer> dragonsHead;
  [[needed]] Ref<Sprite> sleepingHead, awakeHead;
  Ref<AudioClip> fireSound;
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> partInst;  // the fire

  void Sleep();

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;

 private:
  void Begin() override {}
  void End() override { Sleep(); }

  double tickledUntil = 0;
  OwnSound ac{*this, fireSound, {.loop = true, .is3D = false}};
};

// Soap bubbles from two places.
class TYCCinemaBubbleSpellbook : public Spellbook {
 public:
  Ref<AudioClip> sound;
  Ref<Extensions::TYEInstantiateParticleSystem> psInst, psInst2;

 private:
  void Begin() override;
  void End() override;

  OwnSound ac{*this, sound, {.loop = true}};
};

// Turns the pages of a book of spells, round and round. Two pictures of a leaf in the air show it.
class TYCCinemaSpellController : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<SceneObject>> sets;              // the pages; the first one that is on is shown
  [[needed]] Ref<TYClickableObject> leftButton, rightButton;  // to the page before and to the next
  [[needed]] Ref<SpriteRenderer> image1, image2;              // the leaf over the right and over the left half
  Ref<AudioClip> changePage;
  bool shareBugFixer = false;  // the first page was put away, once
  Ref<TYCCinemaDragonFireSpellbook> dragonFire;

  int currentEnabled() const;  // -1 when no page is on

 private:
  void OnStarted();
  void HandleLeftButton() { Turn(-1); }
  void HandleRightButton() { Turn(1); }
  void Turn(int direction);
  Routine Flash(Ref<SpriteRenderer> first, Ref<SpriteRenderer> second);
  void OnBeforeSave();
  void SetButtons(bool areOn);
};

}
