#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/touch/tap_block.h"
#include "extensions/behaviours/motion/sliding_parts.h"

namespace Tillory::Core {
class TYPlacementCollider;
}

namespace Tillory::Custom {

class TYCDanceSchoolMoveStageAd;

// A lever that lowers a stage from the ceiling, and draws it up again. All that stands there then gets off: people in
// their places, and props if the stage has a surface for them.
class TYCDanceSchoolMoveStage : public TYInteractive {
 public:
  RSceneObject stage, leverOn, leverOff;
  Ref<TYSocket> charSocket;   // where people stand
  Ref<SceneObject> cdSocket;  // holds the disc's socket, and goes where the stage goes
  float yValue = 6.7f;        // their own height at the ceiling; down here it is 0
  Ref<AudioClip> onSound, offSound;
  bool isOn = false;

  void Raise();  // unless it is up
  // For a show: it is out of sight and empty at once, and then comes down slowly. A tap may draw it up meanwhile.
  void PutAway();
  void Lower(float seconds);
  void Open(bool isOpen);

 protected:
  void OnPointerDown(Sender, Vector2) override { Switch(); }

 private:
  void OnStarted();
  void HandleAfterLoad();
  void Switch();
  void OnBeforeSave() { Stand(); }
  void Stand();
  void ShowLever();
  void Empty();
  Ref<TYPlacementCollider> Boards() const;  // where props stand, or none
  void ActivateBoxcol();                    // called when the stage has arrived

  Extensions::SlidingParts platform;
  TapBlock moving;
  OwnSound audContrOn{*this, onSound}, audContrOff{*this, offSound};
};

// Beside the lever: a stage that can come down in a show of its own.
class TYCDanceSchoolMoveStageAd : public Behaviour {
 public:
  float maskY = 0;     // where the mask has slid at the end
  RSceneObject rmask;  // darkens what is behind the stage
  [[not_saved]] bool isShowing = false;

  virtual void ShowPlatform() {}
  virtual void HidePlatform() {}
  void ResetPlatform();  // before a show, or in place of one

 protected:
  Ref<TYCDanceSchoolMoveStage> Lever() const { return GetComponent<TYCDanceSchoolMoveStage>(); }
};

// The base of both shows. They play the clip of an AudioSource beside them.
class StageShow : public TYCDanceSchoolMoveStageAd {
 public:
  std::vector<RSceneObject> particles;  // with an effect each
  bool isOn = false;                    // the end of a show opens the stage for people, whatever the lever says

  void ShowPlatform() override;
  void HidePlatform() override;

 protected:
  StageShow() = default;
  static constexpr float seconds = 10;
  virtual void SwitchEffects(bool areOn);

 private:
  void ActivateBoxcol();
  void OnBeforeSave();

  RoutineHandle fading;
  OwnSound music{*this};
};

// The DJ's: lamps sweep over the stage and take turns.
class TYCDanceSchoolMoveStageAdDJ : public StageShow {
 public:
  Ref<TYCDanceSchoolMoveStage> stageLever;  // only stored: it is the one beside this
  std::vector<RSceneObject> lights;         // with a TYCDanceSchoolRotateLights each

 protected:
  void SwitchEffects(bool areOn) override;

 private:
  RoutineHandle blinking;
};

class TYCDanceSchoolMoveStageAdHarp : public StageShow {};

}
