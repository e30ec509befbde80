#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {
class SpriteRenderer;
}
namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::Custom {

// Baseball in the yard, while one has the bat and one the glove, both near its middle. The third hit breaks a window
// for a minute. Where a ball meets bat and glove is the "middle" of their machines; the glove's has the "ball", too.
class TYCSchoolBaseballPlay : public TYBehaviour {
 public:
  RComponent bat, glove;
  RComponent yardWindow, headmasterWindow;  // the broken glass of each
  Ref<AudioClip> batHitBall, windowBreak;

  void PlayGame();  // from the beginning
  void StopPlaying();
  void RepairWindow() { BreakWindows(false); }

 private:
  struct Player {
    Ref<TYDraggableObject> thing;
    Ref<Extensions::TYECharacterController> character;
    Ref<Transform> middle;
  };

  void OnStarted();
  void OnBeforeSave();
  void OnDestroyed();
  void HandleSaved() { CallLater("GoOn", 0.2f); }

  void Taken(TYDraggableObject& thing, TYSocket& hand);
  void LetGo(TYDraggableObject& thing, TYSocket& hand);
  void CharacterSeen(bool isVisible);
  void GoOn();
  Player& PlayerWith(const TYDraggableObject& thing);
  void Forget(Player& player);
  static bool IsInYard();
  static bool IsReady(const Player& player);
  Routine Rally();
  void ShowBall(bool isShown);
  void BreakWindows(bool areBroken);

  Player batter, catcher;
  Ref<Transform> ball;
  RoutineHandle rally;
  int cicle = 0;  // hits since the rally began
  bool isBroken = false;
  OwnSound hitContr{*this, batHitBall}, breakContr{*this, windowBreak};
};

}
