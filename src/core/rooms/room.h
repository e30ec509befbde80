#pragma once
#include "core/shapes/dynamic_atlass.h"
#include "core/start/general_game_manager.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {
class AudioSource;
}

namespace Tillory::Core {

class RuntimeResourceBase;

// One room of the scene: plays its music while the camera is there, gives its heavy pictures back while it is not, and
// knows what of it is saved and where the back key leads.
class TYRoom : public TYBehaviour {
 public:
  using RoomInformations = TYGeneralGameManager::RoomInformations;

  // A stretch of the room, 0 at its left limit to 1, and what plays there.
  struct AudioInterpolateData {
    Ref<AudioClip> clip;
    float start = 0, end = 1;

    // 0 within, below 0 to the left, above 0 to the right.
    float IsInRange(float value) const;
  };
  // From left to right. Between the end of one and the start of the next both play.
  struct BackgroundAudioInterpolation {
    std::vector<AudioInterpolateData> soundData;
    [[property(Volume, Volume, SetVolume)]] float Volume() const { return volumeMultiplier; }
    void SetVolume(float volume) { volumeMultiplier = Clamp01(volume); }

    void UpdateSounds(AudioSource& srcOne, AudioSource& srcTwo, float percent) const;

   private:
    float volumeMultiplier = 1;
  };

  // The enabled ones, in the order in which they were enabled.
  static inline std::vector<Ref<TYRoom>> rooms;

  RoomInformations RoomTag;        // which one it is, by name
  RoomInformations PreviousRoom;   // where the back key leads
  Ref<SceneObject> SaveHierarchy;  // what is saved of it
  BackgroundAudioInterpolation backgroundAudioInterpolation;
  [[property(Mute, Mute, SetMute)]] bool Mute() const;
  void SetMute(bool mute) { isMuted = mute; }
  // The music of the camera's room is silent while a tune plays nearby. Once a frame.
  static void GiveWayToTunes();

  void UpdateBackgroundMusic(float percent);
  bool IsInThisRoom() const;  // the camera
  bool IsInThisRoom(const RoomInformations& room) const { return room.RoomName == RoomTag.RoomName; }
  // Its sprites that can be taken away.
  Core::DynamicAtlass& DynamicAtlass();

 private:
  void OnCreated();
  void OnEnabled();
  void OnStarted();
  void OnDisabled();
  void OnDestroyed();
  void HandleRoomChanged(RoomInformations& room);
  void HandleCameraMoved(float x);
  void HandleBeforeSave(TYRoom& room);
  void HandleAfterSave(TYRoom& room);
  void HandleAfterLoad();
  Routine FadeMusic(bool in);
  void CollectResources();
  void ShowResources(bool shown);

  Ref<AudioSource> sourceOne, sourceTwo;
  float musicPlace = 0;  // where in the room it plays
  float musicShare = 0;  // how much of it is heard: 1 while the camera is here
  RoutineHandle musicFade;
  bool isMuted = false;
  bool isOutplayed = false;  // by a tune
  std::optional<Core::DynamicAtlass> dynamicAtlass;
  std::vector<Ref<RuntimeResourceBase>> resources;  // of the whole room
  Ref<SceneObject> collected;                       // SaveHierarchy, as it was then
};

}
