#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {
class TYCMallSoundManager;
}

namespace Tillory::Custom::Airport {

// Takes in one thing, looks at it or at what is packed in it, and lets it out on the other side. The first picture
// below it is the monitor, the first socket takes things.
class TYCAirportMiniScanner : public TYBehaviour {
 public:
  std::vector<std::string> forbiddenNames;
  Ref<Sprite> goodSprite, badSprite;
  Ref<AudioClip> sound;                              // while a suitcase is in it
  [[needed]] Ref<SceneObject> redLight, greenLight;  // it is free; it is at work
  Ref<AudioClip> goodAudio, badAudio;

 private:
  void OnStarted();
  void OnReceivedSocket(TYSocket& slot, TYDraggableObject& thing);
  Routine Scan(Ref<TYDraggableObject> thing);
  bool IsGood(const TYDraggableObject& thing) const;
  void SetDynamic();
  void OnBeforeSave();

  OwnSound aud{*this, sound, {.loop = true}};
  Ref<TYSocket> scannerSocket;
  Ref<SpriteRenderer> goodBadSR;
  Ref<TYDraggableObject> draggableO;  // in it
  int handovers = 0;                  // its own, as it went in: with other ones somebody has taken it
};

// Whoever walks in is looked over twice, up and down, with all that they wear and carry.
class TYCAirportPeopleScanner : public TYBehaviour {
 public:
  std::vector<std::string> forbiddenNames;
  [[needed]] Ref<SceneObject> xrayToMove, xrayBGToMove;  // a bar, and what lies behind it
  [[needed]] Ref<TYSocket> socket;
  Vector3 moveToDown, moveToUp;  // local places
  Ref<SceneObject> redLight, redLightDoor;
  Ref<TYCMallSoundManager> scanningSound;
  Ref<AudioClip> goodAudio, badAudio;

 private:
  void OnStarted();
  void SocketReceive(Sender, TYDraggableObject& somebody);
  void SocketRemove();
  Routine Scan(Ref<TYDraggableObject> somebody);
  void Test(const TYDraggableObject& somebody);
  void ShowBar(bool isShown);
  void SetLamps(bool isOn);
  Routine Blink();

  bool hasBeenHeard = false;
  RoutineHandle blinking;
};

}
