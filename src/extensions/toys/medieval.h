#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"
#include "engine/drawing/sprite_renderer.h"

// Toys of olden times: a chariot, a catapult, and a joust with what its riders carry.
namespace Tillory::Extensions {

class TYECharacterController;

// Set down on a floor, it drives to the right until that ends.
class TYEChariot : public TYInteractive {
 public:
  Ref<AudioClip> movingSound;
  bool soundIsOn = false;
  [[needed]] Ref<Transform> front;  // it doesn't start while this is on something that repels
  float animSpeed = 0;              // seconds for a picture
  Ref<Transform> animationTransf;   // its children are the pictures

 protected:
  void OnPointerDown(Sender, Vector2) override { Halt(); }
  void OnGroundPlaced(TYDraggableObject& sender, Collider& ground) override;

 private:
  void OnEnabled() { Halt(); }
  Routine YMoveChariot(float endX);
  Routine Gallop();
  void ShowFrame(int index);
  void Halt();
  void OnBeforeSave();

  int curr = 0;
  OwnSound ac{*this, movingSound, {.loop = true}};
};

// A press swings its arm, which throws the rock that lies in it up and to the right.
class TYECatapult : public TYInteractive {
 public:
  int32_t throwingState = 0;  // the frame at which the rock leaves; never at the first
  std::vector<Ref<SceneObject>> animations;
  std::vector<Ref<Transform>> socketPos;  // where the rock lies in each frame
  float frameSpeed = 0.1f;
  Ref<TYSocket> rockPos;
  bool isPlaying = false;
  Ref<AudioClip> catapultSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { Rest(); }
  void OnEnabled();
  Routine MakeAnimations();
  void ShowFrame(int index);
  void Rest();
};

// Two horses charge at each other when both have a rider, and a banner tells who has won.
class TYEJoust : public TYBehaviour {
 public:
  Ref<AudioClip> horseWhining, horseRun, horseImpact;
  Ref<Transform> leftHorse, leftImpactPlace;
  Ref<TYSocket> leftHorseSocket;
  Ref<Transform> rightHorse, rightImpactPlace;
  Ref<TYSocket> rightHorseSocket;
  [[needed]] Ref<TYClickableObject> joust;
  Vector3 endLeftGlobal, endRightGlobal;  // the horses' homes: where they stand at the very first start
  Ref<SpriteRenderer> leftWinner, rightWinner;

 private:
  void OnStarted();
  void OnDisabled() { BreakOff(); }
  void DuelHandler();
  Routine Moving();
  Routine FadeOut(Ref<SpriteRenderer> winner);
  void EndDuel();
  void BreakOff();
  void OnBeforeSave() { BreakOff(); }  // the riders may travel on to another app
  void HideBanners();
  void RiderReceived(TYSocket& saddle, TYDraggableObject& rider);
  void RiderRemoved(TYSocket& saddle, TYDraggableObject& rider);

  std::vector<Ref<TYECharacterController>> riders;  // who are held in their saddles
  bool isDuelling = false;
};

// What a knight carries. A lance stands upright, and is lowered on horseback; its first two socket tags are those of
// the left and the right hand.
class TYEArmory : public TYInteractive {
 public:
  enum class ArmoryType : int32_t { armor, shield, lance };

  ArmoryType itemType = ArmoryType::armor;
  TYSocketTag leftHand, rightHand;  // how it is turned there on horseback

  void ChangeRotation(TYSocket& socket) { Turn(socket, true); }
  void ChangeRotationBack(TYSocket& socket) { Turn(socket, false); }

 protected:
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override { OnOverSocketHold(sender, socket); }
  void OnOverSocketHold(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void Turn(TYSocket& socket, bool isLowered);
  void Prepare(bool isLowered);
};

}
