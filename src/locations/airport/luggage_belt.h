#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEObjectAnimation;
class TYEScannedSuitcase;
}

namespace Tillory::Custom::Airport {

// The belt with the X-rays. It takes suitcases alone, and shows on each whether something forbidden is packed. What
// leaves it on the left lies in a socket of the hall. Every start finds it at rest.
class TYCAirportLuggageCheck : public TYBehaviour {
 public:
  std::vector<Ref<Extensions::TYEObjectAnimation>> normalAnims, reverseAnims;  // of the belt, to the right and back
  float mostLeftPosition = 0;                                                  // its end; these places are local ones
  RComponent mainHallwayPos;                                                   // that socket
  Ref<AudioClip> conveyorSound;
  std::vector<std::string> forbiddenNames;
  RComponent conveyorSocket [[needed]];
  std::vector<Ref<SceneObject>> spritesToChange;  // not shown
  float minPos = 0, maxPos = 0;                   // between them it moves suitcases
  Ref<Sprite> goodSprite, badSprite, emptySprite;
  bool holdingRight = false, holdingLeft = false;
  bool isSubbed = false;  // only stored

  void HoldingRight() { Run(1); }
  void HoldingLeft() { Run(-1); }
  void StopSound() { Run(0); }

 private:
  void OnStarted();
  void Run(int direction);
  void OnFrame();
  void BeforeReceive(TYSocket& belt, TYDraggableObject& thing);
  void SocketRemove(Sender, TYDraggableObject& thing);
  const Ref<Sprite>& TestTheLuggage(Extensions::TYEScannedSuitcase& suitcase) const;

  OwnSound aud{*this, conveyorSound, {.loop = true}};
};

// Its lever, with three looks as its children: left, at rest, right. It goes where it is touched, and a step along with
// a finger that slides on. Who leaves the room puts it back.
class TYCAirportConveyorLever : public TYInteractive {
 public:
  [[needed]] Ref<TYCAirportLuggageCheck> luggageCheck;
  Ref<TYClickableObject> roomClickable1, roomClickable2;  // only stored
  std::vector<Vector3> buttonPositions;                   // local places for the three

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void ChangedRoom() { Put(0); }
  bool HasPoses() const { return NumOfChilds() >= 3 && buttonPositions.size() == 3; }
  void Put(int direction);

  Vector2 mouseDown;
  int pose = 0;
};

// The beacon over the belt. A suitcase on the belt that passes below it turns it green or red.
class TYCAirportRotatingLight : public TYBehaviour {
 public:
  Ref<SceneObject> lightToRotate;
  float rotateTime = 1;  // seconds for a turn
  [[needed]] Ref<SpriteRenderer> lightSide1, lightSide2, lightToColor;
  Ref<Sprite> yellowImage, redImage, greenImage;
  Color yellowColor, redColor, greenColor;
  Ref<AudioClip> scannerGoodSound, scannerBadSound;
  Ref<TYSocket> conveyorSocket;

 private:
  void OnStarted();
  void OnTriggerBegan(Collider& other);
  void OnTriggerEnded(Collider& other);
  void ChangeColor(const Ref<Sprite>& image, const Color& color);

  std::vector<Ref<Extensions::TYEScannedSuitcase>> luggages;
};

}
