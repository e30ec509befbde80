#pragma once
#include "core/pool/references.h"
#include "core/response.h"
#include "engine/animation/animator.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_controller.h"

// Seats that do something for whoever sits in them.
namespace Tillory::Custom {

// A machine that runs while somebody is in it.
class RunsWithSomebody : public TYResponse {
 protected:
  RunsWithSomebody() = default;
  virtual void Run() = 0;
  virtual void Rest() = 0;

  void OnReceivedObject(TYSocket& socket, TYDraggableObject& sitter) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& sitter) override;

 private:
  void OnStarted() { Rest(); }  // it may have been saved as somebody got up; who sits there is told of afterwards
};

// Weights go up and down.
class TYCSpaChestMachine : public RunsWithSomebody {
 public:
  RComponent anim [[needed]];
  RSceneObject weights [[needed]];
  Ref<AudioClip> loop;
  RComponent part;  // an effect

 protected:
  void Run() override;
  void Rest() override;

 private:
  Routine Lift();
  Routine Lower();

  OwnSound sound{*this, loop, {.loop = true}};
  RoutineHandle lifting;
};

class TYCSpaExerciseBike : public RunsWithSomebody {
 public:
  [[needed]] Ref<Animator> animThreads, animPedals;
  Ref<AudioClip> loop;
  RComponent part;

 protected:
  void Run() override { Show("Start", true); }
  void Rest() override { Show("Default", false); }

 private:
  void Show(const char* state, bool runs);

  OwnSound sound{*this, loop, {.loop = true}};
};

// Takes the shoes off, and goes to the height of whoever sits there.
class TYCSpaFootMassage : public TYResponse {
 public:
  RSceneObject seat [[needed]];
  // Local heights: for nobody and grown-ups, for teenagers, for children.
  Vector3 seatPositions, socketPositions;
  RSceneObject onButton [[needed]], offButton [[needed]];
  Ref<AudioClip> switchOnSound, switchOffSound, onLoop;
  Ref<TYECharacterController> charInSocket;

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& sitter) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& sitter) override;

 private:
  void OnStarted();
  void OnBeforeSave();
  void OnAfterLoad();
  void Character_OnBecameInvisible() { ShowShoes(true); }
  void Character_OnBecameVisible() { ShowShoes(false); }
  void ShowShoes(bool areShown);
  void ShowRunning(bool runs);
  void MoveToHeights(CharacterBodyType type);

  OwnSound loop{*this, onLoop, {.loop = true}};
};

// Paints the nails of whoever sits beside the bottle that was put here.
class TYCSpaNailPolisher : public TYResponse {
 public:
  [[needed]] Ref<TYSocket> rightCharSock;
  [[needed]] Ref<Transform> animParent;  // carries the brush
  [[needed]] Ref<Animator> anim;
  Ref<AudioClip> sound;
  RComponent particle [[needed]];

  void Reset();

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& bottle) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& bottle) override;

 private:
  void OnStarted();
  void OnBeforeSave() { Reset(); }
  void TryToPaint();
  Routine StartPainting(Ref<TYECharacterController> sitter);

  Ref<TYDraggableObject> currentNailPolisher;  // the bottle
  Ref<Transform> movingPart;                   // its brush
  RoutineHandle painting;
};

}
