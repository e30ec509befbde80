#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/response.h"
#include "core/start/general_game_manager.h"
#include "core/touch/tap_block.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

// What is in the dark behind the cells.
namespace Tillory::Custom::Police {

// Lamps that a tap switches. Two quick taps burst them; later they are whole again, and off.
class TYCPoliceBasementLights : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<SpriteRenderer>> lightOn, lightOff, lightBroken;
  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> particles;
  Ref<AudioClip> lightOnSound, lightBrokenSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  bool DoubleClick();
  Routine Wait();
  void BeWholeAgain();

  int clicked = 0;
  double clicktime = 0;
  TapBlock areBroken;
};

// Who takes away what hangs here wakes the bats.
class TYCPoliceBasementBat : public TYResponse {
 public:
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> particle;

 protected:
  void OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& lantern) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& lantern) override;

 private:
  double endTime = 0;
};

// A pipe with an effect of steam: it puffs when the camera comes to the basement, and blows for longer at a tap.
class TYCPoliceSteam : public TYInteractive {
 public:
  Ref<AudioClip> steamSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void CameraManager_onRoomChanged(TYGeneralGameManager::RoomInformations& room);
  Routine StartOnRoomChange();
  void Blow(float usual, float seconds);
  void StopHissing() { ac.Stop(); }

  Ref<Extensions::TYEInstantiateParticleSystem> particle;
  OwnSound ac{*this, steamSound, {.loop = true}};
};

// A tap opens the steam, and the next one shuts it. After four seconds of steam what sticks in these places is gone.
class TYCPoliceValve : public TYInteractive {
 public:
  std::vector<RSceneObject> here;  // each takes nothing by hand: its collider is off
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> particle;
  Ref<AudioClip> steamSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  bool IsSteaming() const;
  Routine Wait();

  OwnSound ac{*this, steamSound, {.loop = true}};
};

}
