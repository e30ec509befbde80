#pragma once
#include "core/interactive.h"
#include "core/motions.h"
#include "core/pool/references.h"
#include "core/start/general_game_manager.h"
#include "engine/sound/audio_clip.h"
#include "extensions/characters/carried.h"

namespace Tillory::Custom {

// A trolley that rolls with all that stands on it from the props' room to the auditorium, and back. A tap sends it off,
// another one stops it on its way. Every save has it at rest in the room where it is just then.
class TYCDanceSchoolTrolley : public TYInteractive {
 public:
  using RoomInformations = TYGeneralGameManager::RoomInformations;

  Vector2 propsLimits;  // its local places there: where it rests, and at the door
  RoomInformations propsroom;
  Vector2 auditLimits;  // at the door, and where it rests
  RoomInformations auditorium;
  RSceneObject propsParent, auditParent;  // hold it while it is in their room
  RSceneObject dummyAudit, dummyProps;    // what it comes out from behind; each shows only during a ride
  [[needed]] Ref<SceneObject> lever;
  Ref<AudioClip> sound;
  bool isOn = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  struct Side {
    float rest, door, leverAngle;
    RSceneObject &parent, &cover;
    const RoomInformations& room;
  };

  void OnStarted();
  void OnDisabled();
  Side PropsRoom() { return {propsLimits.x, propsLimits.y, 0, propsParent, dummyProps, propsroom}; }
  Side Auditorium() { return {auditLimits.y, auditLimits.x, -125, auditParent, dummyAudit, auditorium}; }
  Side Here() { return IsInPropsRoom() ? PropsRoom() : Auditorium(); }
  bool IsInPropsRoom() const;
  Routine Ride();
  Motion RollTo(float x);
  void RoomChanger(const Side& from, const Side& to);
  void ResetThings();
  void PointLever(const Side& side);
  void HideInterface();
  void ShowCovers(bool areShown);

  std::vector<Ref<SceneObject>> hidden;
  Extensions::CarryingFloor floor;
  RoutineHandle ride;
  OwnSound audContr{*this, sound, {.loop = true}};
};

}
