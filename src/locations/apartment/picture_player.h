#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"

namespace Tillory::Custom::Apartment {

// A small television with a disc player: with a disc each tap on it changes between two pictures and their tunes,
// without one it switches the test picture on and off. A tap on the player ejects the disc, to the socket's origin.
class TYCStreetDVDPlayer : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> dvdSocket;
  [[needed]] Ref<TYClickableObject> tvClickable, dvdClickable;
  RSceneObject wrongImage;  // shown without a disc
  RSceneObject image1, image2;
  Vector3 insidePoint;             // of a disc in the socket
  float waitBetweenImages = 0.5f;  // seconds for one to shrink and the other to grow
  Ref<AudioClip> sound1, sound2;   // sound1 goes with image2, and sound2 with image1
  bool isOn = false;               // the next tap without a disc hides the test picture

  void StartTV();
  void RemovedCD();

 private:
  void OnStarted();
  void BeforeReceive(Sender sender, TYDraggableObject& toy);
  void HandleReceived(Sender sender, TYDraggableObject& disc);
  Routine ChangeImage();
  void ResetCDColl();
  void OnBeforeSave() { ResetCDColl(); }  // or a disc on its way out would be saved as one that is inside
  void HandleRemoved(Sender sender, TYDraggableObject& toy);
  void Blank();

  OwnSound ac1{*this, sound1, {.loop = true}}, ac2{*this, sound2, {.loop = true}};
  bool firstImage = true;  // the next change leads from image1 to image2
  bool hasDVD = false;
};

}
