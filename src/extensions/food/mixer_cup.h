#pragma once
#include "core/behaviour.h"
#include "core/toys/tags.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

// A bowl for muffin batter. It knows what goes in by name: "Milk" is held over its socket, "Egg" and "Flour_Brown",
// "Flour_Orange" or any other "Flour_" are dropped in. Held over a machine's socket with all three, it sends the
// machine "OnTrigger", and only then sets its "spawnInt" to the kind of flour.
class TYEMixerCup : public TYBehaviour {
 public:
  bool isBrownFloured = false, isOrangeFloured = false, isYellowFloured = false;
  bool isEgged = false;
  bool isMilked = false;
  Color flourColor, eggColor, milkColor;
  [[needed]] Ref<SpriteRenderer> liquid;  // the batter
  TYTagsDefinitions::SensitiveType sock;  // of the machine's socket

  int WhichFlour() const;  // 0 brown, 1 orange, 2 yellow, -1 none
  bool CheckIfFloured() const { return WhichFlour() >= 0; }
  void SetAllToFalse() { isBrownFloured = isOrangeFloured = isYellowFloured = false; }

 private:
  void OnStarted();
  bool ValidateDraggable(TYDraggableObject& toy, Vector2 position);
  void Socket_OnDraggableEnterOverMe(Sender sender, TYDraggableObject& toy, Vector2 position);
  void Socket_OnDraggableExitOverMe(Sender sender, TYDraggableObject& toy, Vector2 position);
  void Milking();
  void Socket_OnReceivedObject(Sender sender, TYDraggableObject& toy);
  void FadeColor(Color color);
  void OnBeforeSave();

  void Draggable_OnOverSocketEnter(Sender sender, TYSocket& socket);
  void Draggable_OnOverSocketExit(Sender sender, TYSocket& socket);
  Routine SettingUpMuffin(Ref<TYSocket> socket);

  bool alreadyCalled = false;  // the milk is about to be poured
  RoutineHandle fade, tempSendingEvent;
  Color fadeGoal;
};

}
