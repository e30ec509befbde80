#pragma once
#include "core/pool/references.h"
#include "extensions/behaviours/sockets/socket_closer.h"
#include "extensions/household/toilet_brush.h"

namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom::FarmHouse {

// Beside a seat: whoever sits there has empty hands, and takes nothing.
class TYCDiscardItemFromCharacter : public Extensions::SocketCloser {
 private:
  void OnStarted() { CloseFor(GetComponent<TYSocket>()); }
};

// Beside the seat of a toilet: whoever sits there is heard every few seconds, and less behind a shut door. It flushes
// as they get up.
class TYCFarmHouseToilet : public TYBehaviour {
 public:
  Ref<AudioClip> flushSound, fartSound;
  RSceneObject toiletDoor;

 private:
  void OnStarted();
  void HandleReceivedObject();
  void HandleRemovedObject();
  void PlaySound();
  void HandleOpened() { ac.SetVolume(1); }
  void HandleClosed() { ac.SetVolume(0.2f); }

  Ref<TYSocket> socket;
  OwnSound ac{*this, fartSound};
};

// On the socket of a bowl that is scrubbed.
class TYCFarmHouseToiletBrush : public Extensions::BrushBowl {
 public:
  Ref<AudioClip> loopSound;
  float minY = 0, maxY = 0;      // of the brush, in the world
  Ref<TYClickableObject> click;  // a lid or a door: each tap lets brushes in or keeps them out
  bool isOn = false;             // it keeps them out

 private:
  void OnStarted();
  void Click_OnPointerDown();
  bool TakesBrushes() const override { return !isOn; }
};

}
