#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/start/general_game_manager.h"
#include "core/start/manager.h"

namespace Tillory::Extensions {

// The weather of a scene: it lets it rain, and may leave to chance whether it does in a room that is entered.
class TYEWeather : public SceneSingleton<TYEWeather> {
 public:
  enum class Weather { Sunny, Rain, Snow };
  enum class DayTime { Day = 32, Night = 12 };

  Weather weather = Weather::Sunny;
  DayTime daytime = DayTime::Day;
  std::vector<TYGeneralGameManager::RoomInformations> rainRoom;
  [[needed]] Ref<Transform> rainParticles;  // all effects below it play all the time, and emit while it rains
  bool autoChange = false;
  float chance = 0;

  bool isDay() const { return daytime == DayTime::Day; }
  void Rain() { SetWeather(Weather::Rain); }
  void Sunny() { SetWeather(Weather::Sunny); }
  void SetWeather(Weather value);
  void SetRain(bool rain);
  void ChangeWeather();

 private:
  void OnStarted();
  void HandleRoomChange(TYGeneralGameManager::RoomInformations& room);
};

// One drop of a dripper. Where it falls through a socket called "OldBowlSocketParent_socket" on L_SOCKET, it is gone,
// and the cave bowl in there is a little fuller.
class TYERainDrop : public TYInteractive {
 public:
  Ref<AudioClip> dropletSound;

 protected:
  void OnAir(TYDraggableObject& sender) override;

 private:
  void OnStarted() { initPosition = WorldPosition(); }

  std::optional<Vector2> initPosition;
};

// Lets its drops fall one after another, a few seconds apart.
class TYERaindropController : public TYBehaviour {
 public:
  [[needed]] std::vector<RSceneObject> rainRCompList;

  void RandomTimeDrop();
  void DropRain();

 private:
  Routine OnStarted();
  void Gather(bool areShown);
  void OnBeforeSave() { Gather(true); }

  std::vector<Ref<TYDraggableObject>> rainDrops;
  size_t current = 0;
};

}
