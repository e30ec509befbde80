#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"

namespace Tillory::Core {
class TYRoomNavigator;
class TYSocket;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
class TYEObjectAnimation;
}

// What rings, shines and turns at the police station.
namespace Tillory::Custom::Police {

class TYCPoliceAlarm;

// A bell that rings, together with its siren, until the next tap, or as long as the alarm's lever is down.
class TYCPoliceAlarmFirstFloor : public TYInteractive {
 public:
  Ref<AudioClip> bellSound, alarmSound;
  Ref<TYCPoliceAlarm> policeAlarm;  // only stored

  void Stop();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  OwnSound ac{*this, bellSound, {.loop = true}}, ac2{*this, alarmSound, {.loop = true}};
};

// On the lever of the alarm: bells ring, lamps shine and the doors are gone until it is back up. Also after a restart.
class TYCPoliceAlarm : public TYInteractive {
 public:
  std::vector<Ref<Extensions::TYEObjectAnimation>> alarms;  // five lamps; what comes after them only changes, too
  Ref<SceneObject> leverOn, leverOff;
  std::vector<Ref<TYRoomNavigator>> roomNavigator;
  Ref<AudioClip> bellSound;
  Ref<TYCPoliceAlarmFirstFloor> alarmFirstFloor;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Lever_onEndAnimReached() { Switch(true); }
  void Lever_onStartAnimReached() { Switch(false); }
  void Switch(bool isOn);

  Ref<Extensions::TYEClickObjectAnimation> leverAnim;
  OwnSound ac{*this, bellSound, {.loop = true}};
};

// Moves and sounds from one tap to the next one, or until its frames have come to their end.
class PoliceSignal : public TYInteractive {
 protected:
  PoliceSignal() = default;
  virtual OwnSound& Sound() = 0;
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Rest();

  Ref<Extensions::TYEObjectAnimation> anim;
};

class TYCPoliceGardenSiren : public PoliceSignal {
 public:
  Ref<AudioClip> sirenSound;

 private:
  OwnSound& Sound() override { return ac; }
  OwnSound ac{*this, sirenSound, {.loop = true}};
};

class TYCPoliceSpeaker : public PoliceSignal {
 public:
  Ref<AudioClip> sound;

 private:
  OwnSound& Sound() override { return ac; }
  OwnSound ac{*this, sound};
};

// The light of a board: it shines for a while when something is held over one of the board's places.
class TYCPoliceBoardLight : public TYBehaviour {
 public:
  RComponent socketBoard;  // the other place; the first one lies below it

 private:
  void OnStarted();
  void DraggableEnter();
  void StopAnimation();

  Ref<Extensions::TYEClickObjectAnimation> anim;
};

// A dish that swings as long as the sound of its tap lasts.
class TYCPoliceSatellite : public TYInteractive {
 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void AnimReached();

  Ref<Extensions::TYEClickObjectAnimation> anim;
  double soundEnd = 0;
};

}
