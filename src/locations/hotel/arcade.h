#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "core/toys/tags.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {
class WorldText;
}
namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

// The machines of the game room that are played with a hammer.
namespace Tillory::Custom::Hotel {

// Moles come up one after the other, and a hammer that is held over one bonks it. So does a finger on a mole with a
// TYClickableObject. One game has 15 turns.
class TYCWhackGame : public TYBehaviour {
 public:
  RComponent outText;  // a WorldText: the score
  // One each for every mole, of which there are four or more. The parent of its face comes up.
  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> psInst;
  [[needed]] std::vector<Ref<TYSocket>> sockets;
  [[needed]] std::vector<Ref<SpriteRenderer>> nohit, hit;  // its faces
  float upTime = 5;                                        // only stored
  float delay = 1.5f;
  std::vector<int32_t> ids;  // only stored
  Ref<AudioClip> popSound, hitSound;
  [[needed]] Ref<TYClickableObject> button;
  float minRot = -10, maxRot = 20;  // degrees of the hammer as it strikes, and as it is raised
  int32_t curNum = 0;
  bool isOn = false;

  // For those who call it by name: a while later another number is drawn, and a mole is heard.
  void GoDown();
  void GoUp();

 private:
  void OnStarted();
  void HandleUp();
  void HandleEnter(TYSocket& socket, TYDraggableObject& hammer, Vector2);
  Routine YRunGame();
  Routine YHit(Ref<TYDraggableObject> hammer);
  void Drop();
  void Score();
  void HandlePoke(TYClickableObject& mole, Vector2);
  Routine YPoke(size_t mole);
  void ShowHit(size_t mole);
  void LetGo();
  void ShowFace(size_t mole, bool isHit);
  void ShowScore();
  SceneObject& Body(size_t mole) const;

  bool canHit = false;  // a game runs
  bool isHit = false;   // one is being bonked
  int hitNum = 0;
  Ref<TYDraggableObject> held;
  size_t struck = 0;  // the mole below it
  bool hasScored = false;
  RoutineHandle swing;
};

// The strength tester. A mallet that is held over its pad strikes, and as many rows light up as luck will have it. So
// does a finger on any TYClickableObject below.
class TYCHammerGame : public TYBehaviour {
 public:
  Ref<Extensions::TYEInstantiateParticleSystem> starPart, smokePart, smoke1Part, smoke2Part;
  [[needed]] Ref<TYSocket> hitPoint;              // the pad
  [[needed]] std::vector<Ref<SceneObject>> rows;  // ten, from below
  [[needed]] Ref<WorldText> score;
  int32_t testnum = -1;  // always this strength, if it is above 0
  TYTagsDefinitions::SensitiveType socketTag;
  float hitRot = 32, maxRot = -100;       // degrees of the mallet as it strikes; the other is only stored
  Ref<AudioClip> hit1, hit2, hit3, hit4;  // from weak to strong
  std::vector<int32_t> ids;               // the number in the TYEDataHolder of a mallet
  Vector2 offset;                         // from the mallet to the pad

  void Play(int num);

 private:
  void OnStarted();
  void HandleDragEnter(TYSocket&, TYDraggableObject& mallet, Vector2);
  void HandlePoke();
  Routine YHit(Ref<TYDraggableObject> mallet);
  void Strike();
  Routine YPlay(int num);
  void Drop();
  void LetGo();
  void ShowRows(int count);

  Ref<TYDraggableObject> hammer;  // swings
  bool hasStruck = false;
  RoutineHandle swing;
};

}
