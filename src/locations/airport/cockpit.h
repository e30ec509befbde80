#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"

namespace Tillory {
class BoxCollider;
}
namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEObjectAnimation;
}
namespace Tillory::Custom {
class TYCMallSoundManager;
}
namespace Tillory::Custom::Airport {

class TYCAirportEngineButton;

// Two signs, of which the one that comes next is shown: take off, or land. The first child of each is its lamp.
class TYCAirportTakeOffLandSign : public TYBehaviour {
 public:
  [[needed]] Ref<SceneObject> landSign, takeOffSign;

  void TakeOff();  // the plane takes off: next it lands
  void Land();

 private:
  void OnStarted() { Land(); }
  void Show(SceneObject& shown, SceneObject& hidden);
  void AnimateLight(SceneObject& light);
};

// The throttle in the cockpit. With the engine running a press or a pull lets the plane take off, and the next one lets
// it land. It knows how the plane is: all others ask it, and find it by its name, "Varnolo". Its children are the
// handle, with its light as the first child, and the icons for landing and taking off.
class TYCAirportSpeedLever : public TYInteractive {
 public:
  float timeToMoveLever = 1;
  float timeToMovePlane = 4;
  RComponent movingBGScript;  // the cockpit's window
  RComponent rSpawnRandom;    // its clouds
  RComponent rDoorScript;     // the emergency exit
  [[needed]] Ref<TYCAirportEngineButton> buttonScript;
  bool engine = false;
  bool inAir = false;
  Ref<AudioClip> pilotLandingSound;
  [[not_saved]] bool nextWillLand = false;

  void TakeAction();
  void StartBlink();
  void StopBlink();

 protected:
  void OnPointerDown(Sender, Vector2) override { TakeAction(); }
  void OnPointerDrag(Sender sender, Vector2 position) override;

 private:
  Routine OnStarted();
  Routine NotTakingActions();
  Routine BlinkLight();
  void MoveWindow();
  void ResetCollider();

  Ref<TYCAirportTakeOffLandSign> signScript;
  Ref<BoxCollider> leverCollider;
  Ref<SceneObject> lever, landIcon, takeOffIcon, blinkLight;
  Vector2 middle;
  bool blinkOn = true;
  RoutineHandle blinkLightCoroutine, flight;
};

// Starts and stops the engine. While the lever waits for the child, a ring turns round it. Its children are its lights,
// off and on.
class TYCAirportEngineButton : public TYInteractive {
 public:
  [[needed]] Ref<TYCAirportSpeedLever> lever;
  Ref<TYCMallSoundManager> startSound, loopSound, stopSound;
  [[needed]] Ref<SceneObject> leverOutline;
  [[needed]] Ref<Extensions::TYEObjectAnimation> buttonAnimation;  // invites a press while the engine is off
  [[not_saved]] bool on = false;

  static Ref<TYCAirportEngineButton> Instance() { return instance; }

  void StartEngine();
  static void GlobalEngineTakeAction();
  void StopTween();  // the lever has been used
  Ref<BoxCollider> Collider() const { return coll; }

 protected:
  void OnCreated() override;
  void OnPointerDown(Sender, Vector2) override { StartEngine(); }

 private:
  void OnStarted();
  void Show();
  void PointToLever();

  static inline Ref<TYCAirportEngineButton> instance;
  Ref<BoxCollider> coll;
  Ref<SceneObject> offLight, onLight;
};

}
