#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Cinema {

// A lever that changes the set of a stage: a dark one and a yellow one, each of two objects. The other one waits far
// away, with all that stands on it.
class TYCCinemaChangeScene : public TYInteractive {
 public:
  RSceneObject darkStatic, darkDynamic, yellowStatic, yellowDynamic;
  Ref<AudioClip> leverSound, sceneChangeSound;
  Ref<Extensions::TYEInstantiateParticleSystem> bubble1, bubble2;  // they burst at a pull
  Ref<SceneObject> clickableFixer;                                 // covers the stage meanwhile
  bool canChange = true;
  bool yellowRoomActive = false;  // it stands there, or is about to
  bool secondStart = false;       // only stored

  Event<> OnSceneChanged;

  void ChangeScene();
  void ShowAtOnce(bool yellow);  // also in the middle of a change
  // Neither changes the flag.
  void darkEnable() { Place(false); }
  void yellowEnable() { Place(true); }

 protected:
  void OnPointerDown(Sender, Vector2) override { ChangeScene(); }

 private:
  void OnStarted();
  void OnDestroyed();
  void HandleAfterLoad();
  void OnBeforeSave() { ShowAtOnce(yellowRoomActive); }  // a change that it interrupts is over
  void Place(bool yellow);
  void PlaySound();
  void enableLever() { canChange = true; }
  void DisableClickableFixer() { SetCover(false); }
  void SetCover(bool isOn);
};

// A button that lights up for a moment.
class TYCCinemaButtonPressed : public TYInteractive {
 public:
  Color custom, original;  // pressed, at rest

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnBeforeSave() { OriginalColor(); }
  void OriginalColor() { Show(original); }
  void Show(const Color& color);
};

// On the place where a magician stands: nothing in this hand, and nothing in that one.
class TYCCinemaStandingArea : public TYBehaviour {
 private:
  void OnStarted();
  void Socket_OnReceivedObject(TYSocket& socket, TYDraggableObject& draggable);
};

}
