#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/response.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/taps/tap_switch.h"
#include "extensions/stacking/socket_veto.h"

namespace Tillory::Core {
class TYClickSpawner;
class TYClickableObject;
}

namespace Tillory::Custom::Street {

// The bolt beside a toilet's door: while it is shot, the door can't be tapped, and a lamp says so.
class TYCStreetToiletLock : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<TYClickableObject> clickableToDeac;
  [[needed]] Ref<SpriteRenderer> redLight;
  [[needed]] Ref<SceneObject> dummyClickable;  // lies before the door meanwhile, and rattles
  bool isLocked = false;

 protected:
  bool& IsOn() override { return isLocked; }
  void Show() override;
};

// A place to sit on a stair: who sits further up is smaller.
class TYCStreetWaitingRoomStairSit : public TYResponse {
 public:
  float scale = 1;

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& sitter) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& sitter) override;

 private:
  Routine OnStarted();
};

// What lands on it presses a button elsewhere.
class TYCStreetStandOnDoormat : public TYBehaviour {
 public:
  RComponent RClickable;

 private:
  void OnContactBegan(const Contact& contact);
};

// Puts one thing of a spawner into a socket when the game is started for the first time.
class TYCStreetSpawnTheFirstTime : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickSpawner> spawner;
  [[needed]] Ref<TYSocket> target;
  bool firstStartUp = true;

 private:
  Routine OnStarted();
};

// What is taken out of its socket lies at this depth.
class TYCStreetRecalculateZ : public TYResponse {
 public:
  float newZ = -0.1f;

 protected:
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& toy) override;
};

// Its socket takes only toys whose names contain one of these.
class TYCStreetNameSensitiveSocket : public Extensions::TYESocketVeto {
 public:
  std::string Tooltip = "Make sure to only use lower case names in the 'names' array!";
  std::vector<std::string> names;

 private:
  void OnStarted();
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

// One thing shows while another one is hidden. It looks at each tap on the button beside it, when those above it on the
// same object have answered.
class TYCStreetGetInactiveWith : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> getInactivityFrom, setInactiveTo;

 protected:
  void OnPointerDown(Sender, Vector2) override { OnClick(); }

 private:
  void OnStarted();
  void OnClick();
};

// What falls on it can be touched again.
class TYCStreetEnableColliderOfFallenItem : public TYBehaviour {
 private:
  void OnContactBegan(const Contact& contact);
};

// Only its setting: memory that nobody uses is free at once.
class TYCForceGarbageCollector : public TYBehaviour {
 public:
  float frameCount = 30;
};

// A tap starts the effect on it or below.
class TYCStreetPlayParticle : public TYInteractive {
 public:
  bool alsoStop = false;  // the next tap ends it

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// Each press plays one of these sounds.
class TYCStreetPlayRandomSound : public TYInteractive {
 public:
  std::vector<Ref<AudioClip>> soundsToPlay;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

}
