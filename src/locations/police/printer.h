#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/motion/sliding_print.h"

namespace Tillory::Core {
class TYClickableObject;
class TYClickSpawner;
}

namespace Tillory::Custom::Police {

// Scans somebody or something, and prints a sheet for it. A sheet it copies: six copies at most, or the oldest one
// goes.
class TYCPolicePrinter : public TYBehaviour {
 public:
  float duration = 1;                             // seconds of a sheet's slide
  [[needed]] Ref<TYClickSpawner> spawnerObj;      // of the sheets, into the socket of the tray
  std::vector<Ref<TYDraggableObject>> cloneList;  // the copies, oldest first
  Vector2 moveTo;                                 // in the world: where that slide ends
  [[needed]] Ref<TYClickableObject> button;
  [[needed]] Ref<TYSocket> socketChar, socketObj;  // one of them at a time
  Ref<AudioClip> scanSound, printSound;
  RComponent scannerLights;
  [[needed]] Ref<TYSocket> poolSocket;  // what comes into it is drawn in front of what lies there

  Event<> OnPrintItem;  // with every press

 private:
  void OnStarted();
  Routine BeginAnew();
  void SocketObj_OnReceivedObject(Sender sender, TYDraggableObject& thing);
  void FollowPlaces();
  void Button_OnPointerDown();
  void CopySheet(TYDraggableObject& sheet);
  void HandleCopyLeaving(Sender copy);
  void StartScan();
  Routine PointerDownWait();
  void StopScanSound() { ac.Stop(); }
  void Spawner_OnDraggableSpawned(Sender sender, TYDraggableObject& sheet);
  void Move(TYDraggableObject& sheet);
  void PoolSocket_OnReceivedObject();
  void OnBeforeSave() { inProgressPhoto.Finish(); }

  Extensions::SlidingPrint inProgressPhoto;
  int counter = 0;
  bool isStarted = false;  // a scan runs
  OwnSound ac{*this, scanSound, {.loop = true}}, ac2{*this, printSound};
};

// What the scanner shows meanwhile: a bar of light that goes to and fro, a row that fills and empties, red and green.
class TYCPoliceScannerLights : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<SceneObject>> loadingList;
  RSceneObject scanner;  // only stored
  [[needed]] Ref<SpriteRenderer> redLight, greenLight;
  [[needed]] Ref<SceneObject> scanLight;

  void StartWait();
  void LightBack();

 private:
  void OnStarted();
  Routine Wait();
  void ShowReady(bool isReady);
};

}
