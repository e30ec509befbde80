#pragma once
#include "core/pool/click_spawner.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "extensions/household/sink.h"
#include "extensions/household/toilet_brush.h"

namespace Tillory::Custom {

// A toilet with a lid, which can't be shut on whoever sits there. It flushes as they get up, and when its button is
// tapped. A "toiletbrush" scrubs the bowl.
class TYCToilet : public Extensions::BrushBowl {
 public:
  RComponent rbutton;                         // the animator of the button
  [[needed]] std::vector<RSceneObject> seat;  // the lid, step by step: first open, last shut
  Ref<AudioClip> upSound, downSound;          // as it shuts, and as it opens
  Ref<AudioClip> flushSound;
  Ref<AudioClip> sound;                   // every few seconds while somebody sits there
  [[needed]] Ref<TYSocket> toiletSocket;  // the bowl
  [[needed]] Ref<TYSocket> sitSocket;
  [[needed]] Ref<TYClickableObject> button;      // flushes
  [[needed]] Ref<TYClickableObject> seatButton;  // lies over the lid, and goes where that goes
  float minY = 0, maxY = 0;                      // of the brush, in the world
  int32_t sortingOffset = 0;                     // how far behind who sits there it is drawn
  bool isClosed = false;

 private:
  Routine OnStarted();
  void HandleSit();
  void HandleRemove();
  void HandleSeatClick();
  void HandleRecieve() { SetConcealed(*toiletSocket, isClosed); }
  void HandleClick() { PlayFlush(); }
  void PlaySound();
  void PlayFlush();
  Routine YSetSeat(bool open);
  void ShowLid(size_t step);
  void SettleLid(bool isOpen);
  void LockLid(bool isLocked);

  RoutineHandle motion;
};

// A shelf of toilet paper. Rolls come out of the spawner beside it; one that lacks pieces waits out of sight until it
// has them back.
class TYCToiletPaperDisplay : public TYBehaviour {
 public:
  int32_t itemNum = 0;  // the pieces of a full roll
  std::vector<RSceneObject> positions;
  float delay = 0;  // seconds until a new roll comes for one that was thrown away

  void SpawnDelayed();

 private:
  Routine OnStarted();
  void HandleSpawn(Sender, TYDraggableObject& roll);
  void HandleAdd();
  void HandlePaperAdd(TYClickSpawner& pieces, TYBehaviour& piece);
  bool FindPlace(TYDraggableObject& roll);

  Ref<TYClickSpawner> spawner;
};

// Beside the controller of its water: while that runs, whoever stands there is rinsed clean.
class TYCShower : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> socket;
  Ref<SceneObject> cleanParticlePrefab;  // only stored

 private:
  void OnStarted();
  void HandleRecieve(TYSocket& place, TYDraggableObject& toy);
  void CheckShampoo();

  Ref<Extensions::TYEGrandparentsSinkController> sink;
};

}
