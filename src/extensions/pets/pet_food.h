#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"
#include "core/sound/own_sound.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

// Is filled with pet food, portion by portion, and eaten empty at a mouth: an animal's, or anybody's.
class TYEPetFoodBowl : public TYInteractive {
 public:
  std::vector<Ref<SpriteRenderer>> states;  // the portions, from the lowest; those that are on are in it
  float eatDelay = 1.5f;                    // seconds for one
  Ref<AudioClip> eatSound, pourSound;
  Ref<ParticleSystem> eatEffect;  // unless the next one gives it
  Ref<TYEInstantiateParticleSystem> psInst;
  TYTagsDefinitions::SensitiveType mouthSocket, charMouthSocket;  // it sets them itself

  bool isFull() const { return _currentState == states.size(); }
  bool hasFood() const { return _hasFood; }
  void addFood(const Ref<Sprite>& sprite);  // with none the portion looks as it did before
  void Reset();                             // empties it

 protected:
  void OnOverHoverHold(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnOverHoverExit(TYDraggableObject& sender, TYHovering& hovering) override;

 private:
  void OnStarted();
  void removeFood();
  static void SetSpritesInChildren(SceneObject& go, const Ref<Sprite>& sprite);

  size_t _currentState = 0;  // portions
  bool canEat = true;        // none is being eaten
  bool _hasFood = false;
  OwnSound _eatAudio{*this, eatSound}, _pourAudio{*this, pourSound};
};

// A bag of pet food. Held over a bowl it tips and pours; empty, it vanishes and comes back full.
class TYEPetFood : public TYInteractive {
 public:
  std::vector<Ref<SpriteRenderer>> states;        // what is left in it, from full; one of them is on
  std::vector<Ref<Sprite>> bowlFoodStateSprites;  // of a portion, by the state after it was poured; or else the first
  float stateChangeInterval = 1.5f;               // seconds for a portion
  bool respawnAfter = true;                       // it stays away for the interval below
  bool destroyWhenEmpty = false;                  // it comes back by way of the pool
  bool resetAfterEachState = false;               // it stands up between portions
  float respwanInterval = 2;
  Vector2 offset{0.3f, 0.3f};  // of its pictures from the bowl's region, while it pours
  Ref<TYEInstantiateParticleSystem> psInstance;
  Ref<Sprite> psPourTexture;  // of what falls out
  TYHoverTag container;       // of the bowl's region

 protected:
  void OnOverHoverHold(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnOverHoverExit(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnPointerUp(Sender, Vector2) override { reset(); }

 private:
  void OnStarted();
  Routine TipOver();
  void TweenComplete();
  Ref<Sprite> GetFoodSprite() const;
  void reset();
  void StartReset();
  void respawn();
  void OnBeforeSave();
  void ResetState();
  void ShowState(size_t state);
  bool IsUsedUp() const { return !states.empty() && _currentState >= states.size(); }

  size_t _currentState = 0;
  Ref<TYDraggableObject> _draggable;
  Ref<TYEPetFoodBowl> _bowl;
  Ref<TYHovering> _hover;
  Ref<ParticleSystem> _pourPS;
  Vector3 _initialWorldPosition;
  Ref<Transform> initialParent;  // none unless it began on something that stays where it is
  int initialOrder = 0;
  RoutineHandle tipping;
};

}
