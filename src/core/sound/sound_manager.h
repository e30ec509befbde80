#pragma once
#include <unordered_map>

#include "core/sound/audio_controller.h"
#include "core/sound/sound_types.h"
#include "core/start/manager.h"

namespace Tillory::Core {

// The one place through which the game plays sounds:
// each clip has a pool of controllers. Props call PlaySound(bark), and keep an OwnSound for what they drive themselves.
class TYSoundManager : public ManagerSingleton<TYSoundManager> {
 public:
  using GeneralDropSoundClipsType = Core::GeneralDropSoundClipsType;
  using GeneralConsumingSound = Core::GeneralConsumingSound;

  struct DropData {
    GeneralDropSoundClipsType type = GeneralDropSoundClipsType::Default;
    Ref<AudioClip> clip;
    float volume = 1;
  };
  struct SoundData {
    std::string name;
    Ref<AudioClip> audio;
    float volume = 1;
  };

  Ref<AudioClip> thisIsBrightLane;  // the game's jingle
  std::vector<DropData> dropSounds;
  std::vector<SoundData> consumingSounds;  // one of those that share a name is drawn
  std::vector<SoundData> giftSounds;       // of the interface and of rewards

  // Returns who plays it, or none without a clip.
  Ref<TYAudioController> Play(const Ref<AudioClip>& clip, const PlaySettings& settings = {});
  Ref<TYAudioController> Play(const Ref<AudioClip>& clip, float volume) { return Play(clip, {.volume = volume}); }
  // The sound of a kind; a negative volume means its own.
  Ref<TYAudioController> Play(GeneralConsumingSound type, const PlaySettings& settings = {});
  Ref<TYAudioController> Play(GeneralDropSoundClipsType type, const PlaySettings& settings = {});
  void PlayGiftSound(std::string_view soundName);

  // Ready to play, but still silent.
  Ref<TYAudioController> Get(const Ref<AudioClip>& clip, const PlaySettings& settings = {});
  // For the caller to drive. Unless it is locked, all who ask get the same one: props keep an OwnSound.
  Ref<TYAudioController> AllocForCustomUse(const Ref<AudioClip>& clip, bool lockController, bool is3D = false,
                                           const Ref<Transform>& target = {});

  // Whether the play of that PlayID still sounds.
  bool IsControllerWithIDPlaying(const Ref<AudioClip>& clip, int32_t ID);
  void StopControllerWithIDPlaying(const Ref<AudioClip>& clip, int32_t ID);

  const DropData* GetDropData(GeneralDropSoundClipsType type) const;
  static const SoundData* GetFoodSoundData(const std::vector<SoundData>& soundType, std::string_view soundName);
  Ref<AudioListener> Listener();

  void HandleAwake() override;
  void HandleStart() override;
  void HandleLateUpdate() override;

 private:
  friend class OwnSound;
  friend class TYAudioController;
  using Controllers = std::vector<Ref<TYAudioController>>;

  Ref<TYAudioController> CreateController(const Ref<AudioClip>& clip);
  Ref<TYAudioController> AddClipToDictionary(const Ref<AudioClip>& clip);
  Controllers* Clean(const Ref<AudioClip>& clip);
  Ref<TYAudioController> GetControllerFromDictionary(const Ref<AudioClip>& clip);
  void PutAt(TYAudioController& controller, const Ref<Transform>& target, float distance, float maxDistance);
  void PlayMainSound();

  Ref<AudioListener> listener;
  std::unordered_map<int32_t, Controllers> controllers;  // of each clip, by its InstanceId
  Controllers lockZToCamera;
  Ref<SceneObject> instanceExample;  // all controllers are copies of it
};

}
