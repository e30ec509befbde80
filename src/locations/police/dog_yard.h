#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/touch/clickable.h"
#include "engine/physics/collider.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

// Where dogs live and play.
namespace Tillory::Custom::Police {

// On the door of a dog house, beside its frames. Its bolt must be drawn before a tap opens it, and shoots again as it
// shuts. The third child of the door is the place inside.
class TYCPoliceDogHouse : public TYInteractive {
 public:
  bool doorOpened = false;
  bool beforeOpen = false;  // the bolt is drawn
  [[needed]] Ref<SceneObject> screw, locker;
  [[needed]] Ref<TYClickableObject> unlock;
  Ref<BoxCollider> doorBoxCl;  // there unless the door is open
  Ref<AudioClip> lockSound, unlockSound;

  void BeforeOpen();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Unlock_OnPointerDown();
  void Anim_onEndAnimReached();
  void Anim_onStartAnimReached();
  void Show(bool isShut);

  Ref<Extensions::TYEClickObjectAnimation> anim;
};

// On its button: a beam that turns nine times with whoever sits in the seat that hangs from its end.
class TYCPoliceCarousel : public TYInteractive {
 public:
  RSceneObject socket, rotatingBeam;
  Vector3 moveTo;  // only stored
  Ref<AudioClip> rotatingSound;
  bool start = false;  // only stored

  void KeepLevel();
  void OnComplete();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Anim_onEndAnimReached();
  Ref<Transform> Hanger() const;

  OwnSound ac{*this, rotatingSound};
};

}
