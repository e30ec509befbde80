/*
 * Hands out sound controllers and reuses them: each clip has a pool, from which a request takes
 * the first controller that neither plays nor waits, or else a new copy of one template. The Play
 * overloads for kinds of sounds look up a clip and its volume and end in the one that takes a
 * clip, which sets the controller up and starts it. Get and AllocForCustomUse leave the start to
 * the caller. Pools may hold destroyed controllers, so Clean has to run before one is walked. The
 * hooks at the end empty the pools on waking, start the menu's jingle and keep some controllers at
 * the camera's depth.
 */
#include "core/sound/sound_manager.h"

#include "core/pick.h"
#include "core/rooms/camera_bounds.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/start/game_manager.h"

namespace Tillory::Core {

// ---- The pool

Ref<TYAudioController> TYSoundManager::CreateController(const Ref<AudioClip>& clip) {
  Transform& home = TYGameManager::Instance()->transform;
  if (!instanceExample) {
    // The template is made once, and its copies take over the doppler level of 0.
    instanceExample = SceneObject::Create("instanceExample", &home);
    instanceExample->AddComponent<TYAudioController>();
    instanceExample->AddComponent<AudioSource>().dopplerLevel = 0;
  }
  SceneObject& made = Copy(*instanceExample, &home);
  made.name = Text("sound_", clip->name);
  made.GetComponent<AudioSource>()->SetClip(clip);
  return made.GetComponent<TYAudioController>();
}

Ref<TYAudioController> TYSoundManager::AddClipToDictionary(const Ref<AudioClip>& clip) {
  auto made = CreateController(clip);
  controllers[clip.InstanceId()].push_back(made);
  return made;
}

// Forgets the destroyed ones. Without a pool for the clip there is nothing to return.
TYSoundManager::Controllers* TYSoundManager::Clean(const Ref<AudioClip>& clip) {
  auto pool = controllers.find(clip.InstanceId());
  if (!clip || pool == controllers.end()) return nullptr;
  std::erase(pool->second, nullptr);
  return &pool->second;
}

Ref<TYAudioController> TYSoundManager::GetControllerFromDictionary(const Ref<AudioClip>& clip) {
  // A delayed play counts as busy, or a second request would take its controller away. From an
  // empty pool, three overlapping plays of a clip thus leave three controllers in it.
  if (Controllers* pool = Clean(clip)) {
    for (auto& controller : *pool) {
      if (!controller->IsPlaying() && !controller->IsWaiting()) return controller;
    }
  }
  return AddClipToDictionary(clip);
}

// ---- Playing

Ref<TYAudioController> TYSoundManager::Play(const Ref<AudioClip>& clip, const PlaySettings& settings) {
  if (!clip) return nullptr;
  auto controller = GetControllerFromDictionary(clip);
  // A reused controller may still hang on the target of an earlier play and have its loop and
  // volume, so all of these are set again.
  controller->SetParent(TYGameManager::Instance()->transform);
  controller->SetIs3D(settings.is3D);
  if (settings.is3D && settings.target) {
    PutAt(*controller, settings.target, settings.distance, 30);
    controller->SetSpread(0.25f);
  }
  controller->SetLoop(settings.loop);
  controller->SetVolume(settings.volume.value_or(1));
  // Neither fade or both mean a plain play, the only case that heeds the delay.
  if (settings.fadeIn == settings.fadeOut) {
    controller->Play(settings.delay);
  } else if (settings.fadeIn) {
    controller->FadeIn();
  } else {
    controller->FadeOut();
  }
  return controller;
}

// It stands where the target is, as deep in the picture as the ear.
void TYSoundManager::PutAt(TYAudioController& controller, const Ref<Transform>& target, float distance,
                           float maxDistance) {
  controller.SetIs3D(true);
  controller.SetMaxDistance(maxDistance);
  controller.SetRolloff(2);
  // The order matters: the local position puts it on the target, and only then is the depth
  // replaced. For a target at (3, 2, 5) and an ear at depth -10 it ends at (3, 2, -10), so depth
  // adds nothing to the distance that is heard. Without a listener it keeps the target's depth.
  controller.transform.SetParent(target);
  controller.transform.SetLocalPosition({});
  if (auto ear = Listener()) controller.SetWorldPositionZ(ear->transform.Position().z);
  controller.SetDistance(distance);
}

static PlaySettings WithOwnVolume(PlaySettings settings, float volume) {
  // An unset volume counts as -1 and is replaced like a negative one. With an own volume of 0.6,
  // unset and -1 both give 0.6, but 0 stays 0 and is silent.
  if (settings.volume.value_or(-1) < 0) settings.volume = volume;
  return settings;
}

Ref<TYAudioController> TYSoundManager::Play(GeneralConsumingSound type, const PlaySettings& settings) {
  // Indexed by the value of the enum, so the order must be that of GeneralConsumingSound.
  constexpr std::string_view names[] = {"Default", "Bite", "Drink", "Custom"};
  const SoundData* sound = GetFoodSoundData(consumingSounds, names[static_cast<int>(type)]);
  return sound ? Play(sound->audio, WithOwnVolume(settings, sound->volume)) : nullptr;
}

Ref<TYAudioController> TYSoundManager::Play(GeneralDropSoundClipsType type, const PlaySettings& settings) {
  const DropData* sound = GetDropData(type);
  return sound ? Play(sound->clip, WithOwnVolume(settings, sound->volume)) : nullptr;
}

const TYSoundManager::DropData* TYSoundManager::GetDropData(GeneralDropSoundClipsType type) const {
  auto found = std::ranges::find(dropSounds, type, &DropData::type);
  return found == dropSounds.end() ? nullptr : &*found;
}

const TYSoundManager::SoundData* TYSoundManager::GetFoodSoundData(const std::vector<SoundData>& soundType,
                                                                  std::string_view soundName) {
  std::vector<const SoundData*> fitting;
  for (auto& sound : soundType) {
    if (sound.name == soundName) fitting.push_back(&sound);
  }
  return Pick(fitting);
}

void TYSoundManager::PlayGiftSound(std::string_view soundName) {
  // The first entry of that name counts; an unknown name plays nothing.
  auto sound = std::ranges::find(giftSounds, soundName, &SoundData::name);
  if (sound != giftSounds.end()) Play(sound->audio, sound->volume);
}

// ---- For callers that drive a sound themselves

Ref<TYAudioController> TYSoundManager::Get(const Ref<AudioClip>& clip, const PlaySettings& settings) {
  if (!clip) return nullptr;
  // Nothing is started here, so the controller still counts as idle, and another request for the
  // clip can get the same one until the caller plays it.
  auto controller = GetControllerFromDictionary(clip);
  controller->SetParent(TYGameManager::Instance()->transform);
  if (settings.is3D && settings.target) PutAt(*controller, settings.target, settings.distance, 25);
  controller->SetLoop(settings.loop);
  controller->SetVolume(settings.volume.value_or(1));
  return controller;
}

Ref<TYAudioController> TYSoundManager::AllocForCustomUse(const Ref<AudioClip>& clip, bool lockController, bool is3D,
                                                         const Ref<Transform>& target) {
  if (!clip) return nullptr;
  auto controller = GetControllerFromDictionary(clip);
  // Out of the pool, it is no longer found by later requests, nor by the two methods that look for
  // a PlayID.
  if (lockController) std::erase(controllers[clip.InstanceId()], controller);
  if (is3D) PutAt(*controller, target, 1, 25);
  return controller;
}

bool TYSoundManager::IsControllerWithIDPlaying(const Ref<AudioClip>& clip, int32_t ID) {
  const Controllers* pool = Clean(clip);
  if (!pool) return false;
  // A controller knows only its last play. Once it is reused, the old ID is found nowhere and the
  // answer is false.
  auto found = std::ranges::find_if(*pool, [&](auto& controller) { return controller->PlayID() == ID; });
  return found != pool->end() && (*found)->IsPlaying();
}

void TYSoundManager::StopControllerWithIDPlaying(const Ref<AudioClip>& clip, int32_t ID) {
  const Controllers* pool = Clean(clip);
  if (!pool) return;
  for (auto& controller : *pool) {
    if (controller->PlayID() == ID && controller->IsPlaying()) controller->Stop();
  }
}

Ref<AudioListener> TYSoundManager::Listener() {
  // Looked up again when there was none yet or the last one is destroyed.
  if (!listener) listener = Scene::Current().FindFirst<AudioListener>();
  return listener;
}

// ---- With the game

void TYSoundManager::HandleAwake() {
  lockZToCamera.clear();
  controllers.clear();
  ManagerSingleton::HandleAwake();
}

// In the menu the game says its name, and then the menu's music begins.
void TYSoundManager::HandleStart() {
  auto camera = TYCameraManager::Instance();
  auto rooms = TYGeneralGameManager::Instance();
  if (!camera || !rooms || !rooms->IsStartRoom(camera->CurrentRoom())) return;
  auto jingle = Play(thisIsBrightLane);
  if (!jingle) return;
  float length = thisIsBrightLane->Length();
  // For a jingle of 3 seconds the event is due after 2.9, shortly before the jingle is destroyed
  // at 3. Clean then drops it from its pool on the next request for that clip.
  TYGameManager::Instance()->eventsDispatcher.AddTimedEvent(*this, &TYSoundManager::PlayMainSound, length - 0.1f,
                                                            false);
  Destroy(jingle, length);
}

void TYSoundManager::PlayMainSound() {
  // Taken off the dispatcher first, so that the event does not come again.
  TYGameManager::Instance()->eventsDispatcher.RemoveTimedEvent(*this, &TYSoundManager::PlayMainSound);
  if (auto camera = TYCameraManager::Instance()) camera->SendRoomChangedEvent();
}

void TYSoundManager::HandleLateUpdate() {
  TYRoom::GiveWayToTunes();
  // Destroyed controllers must go before the loop below, which calls each one that is left.
  std::erase(lockZToCamera, nullptr);
  auto camera = TYCameraBounds::Instance();
  if (lockZToCamera.empty() || !camera) return;
  for (auto& controller : lockZToCamera) controller->SetWorldPositionZ(camera->WorldPositionZ());
}

}
