#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/motion/sliding_parts.h"
#include "extensions/household/roll_up.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

// The doors of the station's vehicles: what lies behind one can be reached exactly while it is open.
namespace Tillory::Custom {

// The ambulance's door, which slides to the left.
class TYCFireStationAmbulanceSlideDoor : public TYInteractive {
 public:
  [[needed]] Ref<Transform> ambulanceDoor;  // the leaf
  float distance = 1;
  bool isLeft = false;            // open, or on the way there
  Ref<TYSocket> ambulanceSocket;  // the bed
  Ref<AudioClip> sound, sound2;   // of opening, and of shutting

  void Close();  // its vehicle's machine calls it

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void MoveLeft();

  Extensions::SlidingParts leaf;
  OwnSound ac{*this, sound}, ac2{*this, sound2};
};

// A locker's door.
class TYCFireStationCarScaleDoors : public Extensions::RollUp {
 public:
  RComponent DoorSocket;
  bool recalcCollider = false;  // only stored

  void CloseDoor() { Roll(false, 0.2f); }

 private:
  float HeightWhenUp() const override { return 0.075f; }
  void HandleChange() override;
};

// The seat behind a door of several pictures.
class TYCFireStationCarDoorSocket : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> sit;
  Ref<Extensions::TYEClickObjectAnimation> anim;  // the one on its own object

 private:
  void OnStarted();
  void Anim_onStartAnimReached() { SetOpen(false); }
  void Anim_onEndAnimReached() { SetOpen(true); }
  void SetOpen(bool isOpen);
};

// Marks the doors at the fire truck's back.
class TYCFireStationFireTruckBackDoors : public TYBehaviour {};

}
