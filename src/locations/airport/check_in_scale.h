#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {
class TYRoomNavigator;
}
namespace Tillory::Extensions {
class TYEObjectAnimation;
}

namespace Tillory::Custom::Airport {

// The scale where one checks in. Suitcases lie down, slip through the hatch, and come out in another room; all else is
// let go. The first picture below it is the monitor, the first socket the plate, further ones notice people, the first film the hatch that opens,
// and its fourth child the hatch that shuts.
class TYCAirportWeightMachine : public TYBehaviour {
 public:
  Ref<AudioClip> sound;
  Ref<Sprite> okSprite;                 // for what isn't a suitcase
  Ref<Sprite> notOkSprite;              // while a suitcase is on its way
  Ref<TYRoomNavigator> arrowClickable;  // who goes there finds the suitcase
  RComponent socketSecurityRoom;

  void TPToOtherRoom();

 private:
  void OnStarted();
  void SomebodyCame(Sender, TYDraggableObject& who, Vector2 position);
  void SocketReceive(TYSocket& plate, TYDraggableObject& thing);
  Routine AfterSocketReceive();
  Routine NullifyPicture();
  void MoveHatch(bool opens);
  void OnBeforeSave() { TPToOtherRoom(); }

  OwnSound aud{*this, sound, {.loop = true}};
  Ref<SpriteRenderer> monitor;
  Ref<Extensions::TYEObjectAnimation> doorAnim, doorAnimReversed;
  Ref<TYSocket> socket;
  Ref<TYDraggableObject> draggableObject;  // on its way
  int handovers = 0;                       // its own, as it set out: with other ones somebody has taken it
};

}
