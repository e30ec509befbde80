#pragma once
#include "core/pool/references.h"
#include "core/toys/tags.h"
#include "extensions/behaviours/sockets/pouring_place.h"
#include "extensions/behaviours/sockets/socket_closer.h"

namespace Tillory::Custom {

// A hood beside a chair. A tap swings it down on whoever sits there, and soon their hair has the colour of its liquid.
// The next tap brings it up, and so does leaving the chair. Nobody there can hold somebody else.
class TYCFashionShowHairConditionerMachine : public Extensions::SocketCloser {
 public:
  RSceneObject top;     // its arm, with the effect under the hood
  RSceneObject liquid;  // a picture in the colour
  [[needed]] Ref<TYSocket> charSocket;
  std::vector<TYTagsDefinitions::SensitiveType> disableSockets;  // of the sitter: emptied and shut while it is down
  Ref<Transform> upBxcd, adultBxcd, babyBxcd;                    // where it is touched: up, and over large and small
  Ref<AudioClip> goeson, goesoff, onloop;
  RSceneObject colliderDown, colliderUp;  // there only while it is down, and up
  RSceneObject liquidAnim;                // a TYEClickObjectAnimation that runs while it is down
  RSceneObject buttonOff, buttonOn;

  Event<> OnConditionerStart;  // it starts to go down

  void InvSetHairColor();  // in a moment, if it is down by then

 protected:
  std::vector<Ref<TYSocket>> SocketsOf(TYDraggableObject& sitter) const override;

 private:
  void OnStarted();
  void Clickable_OnPointerDown();
  void CharSocket_OnReceivedObject(TYSocket& chair, TYDraggableObject& comer);
  void CharSocket_OnRemovedObject(TYSocket& chair, TYDraggableObject& leaver);
  void HandReceived(TYSocket& hand, TYDraggableObject& held);
  Routine HandleTop(bool isLowering);
  Routine PressInVain();
  void ShowButton(bool isIn);
  void PlaceTouchAreas();
  void Work(bool isWorking);
  void SetHairColor();

  bool isUp = true;  // or on the way there
  Ref<TYDraggableObject> charDrag;
  RoutineHandle swing;
  OwnSound oncontr{*this, goeson}, offcontr{*this, goesoff}, loopcontr{*this, onloop, {.loop = true}};
};

// Its panel: the bottle that is poured in there gives the liquid its colour, and a second later the hood's effect. The
// bottle's name says "blue", "green" or "orange"; its lid is the second picture below its Sprites.
class TYCFashionShowHairConditionerColors : public Extensions::PouringPlace {
 public:
  RSceneObject liquidAnimation;               // an animator with "Play" and "Default"; its first picture is the liquid
  std::vector<RSceneObject> coloringSprites;  // they take the colour with the effect
  Ref<TYCFashionShowHairConditionerMachine> machine;
  Ref<AudioClip> pouringSound;

 protected:
  float TippedDegrees() const override { return -80; }
  void BeginPouring(TYDraggableObject& bottle) override;
  void EndPouring(TYDraggableObject& bottle) override;

 private:
  void SetLiquidColor(const Color& color);
  void SetColor(const Color& color);
  Routine CallColorchange(Color color);
  void Stir(const std::string& state);

  OwnSound _audioController{*this, pouringSound, {.loop = true}};
};

}
