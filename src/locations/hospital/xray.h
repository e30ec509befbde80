#pragma once
#include "core/pool/click_spawner.h"
#include "core/pool/references.h"
#include "locations/hospital/arrows.h"

namespace Tillory::Custom::Hospital {

// An X-ray head on its carriage above a bed: a finger leads it, or two arrows roll it along. The picture on the screen
// goes with it. Where the head may go is the world's, in the hospital's X-ray room.
class TYCHospitalXray : public ArrowDriven {
 public:
  RSceneObject xrayscreen;   // holds the pictures, and slides up by 1.2 while the head goes from left to right
  RSceneObject rhead;        // hangs below its carriage
  RSceneObject rbackground;  // a beam of light, while the head or an arrow is pressed
  Ref<AudioClip> sound;      // as an arrow is pressed
  Ref<AudioClip> holdSound;  // for as long as it is

 private:
  void OnStarted();
  void HandleDown() { Shine(true); }
  void HandleHold(Sender sender, Vector2 pointer);
  void HandleUp() { Shine(false); }
  void BeginDrive() override;
  void Drive(int way) override;
  void EndDrive() override;
  void MoveImage();
  void Shine(bool isOn);

  static constexpr float limitx1 = 146.2f, limitx2 = 148.8f, limity1 = 4.3f, limity2 = 4.95f;
  static constexpr float move = 0.05f;  // a frame

  OwnSound aud{*this, sound}, aud2{*this, holdSound, {.loop = true, .is3D = false}};
  Ref<TYClickableObject> head;
};

// The bed below it. Who lies down there is shown with a broken arm or leg, always the same one, and a sign tells which
// cast they need.
class TYCHospitalXrayBed : public TYBehaviour {
 public:
  RSceneObject image;     // a child for each kind of person, with a child for each place that may be broken
  RComponent background;  // the screen's, a sprite renderer
  RComponent rspawner_hand, rspawner_leg;
  RSceneObject displayHand, displayLeg;  // the sign's two faces
  RSceneObject gui;                      // on the screen while somebody is
  RSceneObject buttons;                  // with two arrows, which work while somebody lies there
  Ref<SceneObject> blanket;
  int32_t breakPoint = 0;  // of who lay there last: 0 and 1 are in an arm, 2 and 3 in a leg

  int32_t handCount() const { return CountIn(spawnerHand); }
  int32_t legCount() const { return CountIn(spawnerLeg); }

 private:
  void OnStarted();
  void HandleRecieve(Sender sender, TYDraggableObject& item);
  void RemoveCharacter();
  void SetImage(int type, int point);
  void HideImage();
  void SetBlanket(bool isOn);
  void SetButtons(bool isOn);
  void SetBackground(Color color);

  void SetBreakPoint() { SetDisplay((breakPoint <= 1 && handCount() > 0) || legCount() < 1); }
  void HandleLegOut() { SetDisplay(true); }
  void HandleHandOut() { SetDisplay(legCount() < 1); }
  void HandleLegSpawn();
  void HandleHandSpawn();
  void SetDisplay(bool hand);
  static int32_t CountIn(const Ref<TYClickSpawner>& spawner) { return spawner ? spawner->AvailItemsCount() : 0; }

  int charType = 0;
  Ref<TYClickSpawner> spawnerHand, spawnerLeg;
};

}
