#include "core/rooms/room.h"

#include "core/rooms/camera_manager.h"
#include "core/rooms/runtime_sprites.h"
#include "core/sound/band.h"
#include "core/start/game_manager.h"
#include "engine/sound/heard.h"
#include "engine/video/video_player.h"
#include "save/sharing.h"

namespace Tillory::Core {

float TYRoom::AudioInterpolateData::IsInRange(float value) const {
  return value < start ? value - start : value > end ? value - end : 0;
}

namespace {
// What one of the two players is to do.
struct Music {
  Ref<AudioClip> clip;
  float volume = 0;
};
}

static void PlayMusic(AudioSource& source, const Music& music) {
  if (source.Clip() != music.clip) source.SetClip(music.clip);  // which stops the old one
  source.volume = music.volume;
  if (music.clip && !source.IsPlaying()) source.Play();
}

void TYRoom::BackgroundAudioInterpolation::UpdateSounds(AudioSource& srcOne, AudioSource& srcTwo, float percent) const {
  if (soundData.size() < 2) {  // and nothing else, whatever was there before
    PlayMusic(srcOne, soundData.empty() ? Music() : Music{soundData[0].clip, volumeMultiplier});
    return PlayMusic(srcTwo, {});
  }
  percent = Clamp01(percent);
  Music one, two;
  bool isSettled = false;
  for (size_t i = 0; i + 1 < soundData.size(); ++i) {
    const AudioInterpolateData &left = soundData[i], &right = soundData[i + 1];
    float pastLeft = left.IsInRange(percent), pastRight = right.IsInRange(percent);
    if (pastLeft == 0) {
      if (!left.clip) continue;
      one = {left.clip, volumeMultiplier}, two = {};
    } else if (pastRight == 0) {
      one = {}, two = {right.clip, volumeMultiplier};
    } else if (pastLeft > 0 && pastRight < 0) {
      float gap = right.start - left.end;
      one = {left.clip, (1 - pastLeft / gap) * volumeMultiplier};
      two = {right.clip, (1 + pastRight / gap) * volumeMultiplier};
    } else {
      continue;
    }
    isSettled = true;
  }
  if (!isSettled) return;

  // What plays already goes on where it is.
  auto isOnlyOn = [](const AudioSource& source, const AudioSource& other, const Music& music) {
    return music.clip && source.Clip() == music.clip && other.Clip() != music.clip;
  };
  if (isOnlyOn(srcTwo, srcOne, one) || isOnlyOn(srcOne, srcTwo, two)) std::swap(one, two);
  PlayMusic(srcOne, one);
  PlayMusic(srcTwo, two);
}

void TYRoom::OnCreated() {
  for (Ref<AudioSource>* source : {&sourceOne, &sourceTwo}) {
    AudioSource& player = object.AddComponent<AudioSource>();
    player.playOnAwake = false;
    player.loop = true;
    *source = player;
  }
  CollectResources();
  if (auto camera = TYCameraManager::Instance()) {
    camera->onRoomChanged.Add(*this, &TYRoom::HandleRoomChanged);
    camera->onCameraMoved.Add(*this, &TYRoom::HandleCameraMoved);
  }
  TYSharing::Instance().beforeRoomSave.Add(*this, &TYRoom::HandleBeforeSave);
  TYSharing::Instance().afterRoomSave.Add(*this, &TYRoom::HandleAfterSave);
  TYSharing::Instance().onAfterLoad.Add(*this, &TYRoom::HandleAfterLoad);
}

void TYRoom::OnEnabled() { rooms.push_back(*this); }

void TYRoom::OnStarted() {
  if (auto camera = TYCameraManager::Instance()) HandleCameraMoved(camera->CameraTransform().Position().x);
}

void TYRoom::HandleCameraMoved(float x) {
  if (!TYGameManager::Instance()->GameStarted() || !IsInThisRoom()) return;
  UpdateBackgroundMusic(TYCameraManager::PlaceInRoom(*TYCameraManager::Instance()->CurrentRoom(), x));
  if (musicShare < 1 && !musicFade.IsRunning()) musicFade = StartRoutine(FadeMusic(true));
}

void TYRoom::HandleRoomChanged(RoomInformations& room) {
  if (!TYGameManager::Instance()->GameStarted()) return;
  bool isHere = IsInThisRoom(room);
  if (isHere) {
    UpdateBackgroundMusic(
        TYCameraManager::PlaceInRoom(room, TYCameraManager::Instance()->CameraTransform().Position().x));
  }
  StopRoutine(musicFade);
  musicFade = StartRoutine(FadeMusic(isHere));
  ShowResources(isHere);
}

// At a door the music of one room goes while that of the other comes.
Routine TYRoom::FadeMusic(bool in) {
  constexpr float seconds = 1 / 3.f;
  for (float end = in; musicShare != end;) {
    co_await NextFrame();
    float step = Clock::RealFrameSeconds() / seconds;
    musicShare = Clamp01(musicShare + (in ? step : -step));
    UpdateBackgroundMusic(musicPlace);
  }
}

void TYRoom::ShowResources(bool shown) {
  for (auto& resource : resources) {
    if (resource) shown ? resource->Load() : resource->Unload();
  }
  shown ? DynamicAtlass().Load() : DynamicAtlass().Unload();
}

// What is taken away while the camera is elsewhere must be saved as it is.
void TYRoom::HandleBeforeSave(TYRoom& room) {
  if (&room == this) ShowResources(true);
}
void TYRoom::HandleAfterSave(TYRoom& room) {
  if (&room == this && TYGameManager::Instance()->GameStarted()) ShowResources(IsInThisRoom());
}

void TYRoom::CollectResources() {
  collected = SaveHierarchy;
  resources = GetComponentsBelow<RuntimeResourceBase>(true);
  dynamicAtlass.reset();
}

// Other objects may have taken the place of those that it knew.
void TYRoom::HandleAfterLoad() {
  if (collected == SaveHierarchy) return;
  ShowResources(true);
  CollectResources();
  if (TYGameManager::Instance()->GameStarted()) ShowResources(IsInThisRoom());
}

DynamicAtlass& TYRoom::DynamicAtlass() {
  if (!dynamicAtlass) {
    std::vector<Ref<SpriteRenderer>> renderers;
    for (auto& sprite : GetComponentsBelow<RuntimeSprite>(true)) renderers.push_back(sprite->GetSpriteRenderer());
    dynamicAtlass.emplace(std::move(renderers));
  }
  return *dynamicAtlass;
}

void TYRoom::OnDisabled() { std::erase(rooms, *this); }

void TYRoom::OnDestroyed() {
  if (auto camera = TYCameraManager::Instance()) {
    camera->onRoomChanged.Remove(*this, &TYRoom::HandleRoomChanged);
    camera->onCameraMoved.Remove(*this, &TYRoom::HandleCameraMoved);
  }
  TYSharing::Instance().beforeRoomSave.Remove(*this, &TYRoom::HandleBeforeSave);
  TYSharing::Instance().afterRoomSave.Remove(*this, &TYRoom::HandleAfterSave);
  TYSharing::Instance().onAfterLoad.Remove(*this, &TYRoom::HandleAfterLoad);
}

void TYRoom::UpdateBackgroundMusic(float percent) {
  musicPlace = percent;
  backgroundAudioInterpolation.UpdateSounds(*sourceOne, *sourceTwo, percent);
  sourceOne->volume *= musicShare;
  sourceTwo->volume *= musicShare;
}

bool TYRoom::IsInThisRoom() const {
  auto* room = TYCameraManager::Instance() ? TYCameraManager::Instance()->CurrentRoom() : nullptr;
  return room && IsInThisRoom(*room);
}

bool TYRoom::Mute() const { return isMuted || isOutplayed; }

// What things say and do is over, or comes round, sooner. A film may be short.
static bool IsTune(const AudioSource& source) {
  if (!source.Clip() || source.GetComponent<TYRoom>()) return false;
  auto film = source.GetComponentAbove<VideoPlayer>();
  return source.Clip()->Length() >= 15 || (film && film->audioSource == &source);
}

// One tune at a time: of those that are near, the one that was turned up last, or else the room's song. A band plays
// together. All others go on, and are heard again when it ends or is left behind.
void TYRoom::GiveWayToTunes() {
  constexpr float faint = 0.05f;
  struct Tune {
    Ref<AudioSource> source;
    Ref<AudioClip> clip;
    bool isNear = true;    // or else it would be too quiet
    int silentFrames = 0;  // one, when a film begins anew
  };
  // In the order in which they were turned up: some begin in silence. Whoever leaves and comes back hears the same one.
  static std::vector<Tune> tunes;
  for (auto& tune : tunes) ++tune.silentFrames;
  for (auto& [source, volume, wasOutplayed] : HeardSounds()) {
    if (!source || source->volume <= faint || !IsTune(*source)) continue;
    auto clip = source->Clip();
    auto known = std::ranges::find_if(tunes, [&](auto& tune) { return tune.source == source && tune.clip == clip; });
    if (known == tunes.end()) known = tunes.insert(known, {source, clip});
    known->isNear = volume > source->volume * (known->isNear ? 0.3f : 0.4f);  // what sways there doesn't come and go
    known->silentFrames = 0;
  }
  std::erase_if(tunes,
                [](auto& tune) { return !tune.source || tune.source->Clip() != tune.clip || tune.silentFrames > 1; });

  std::vector<Ref<AudioSource>> outplayed;
  Ref<AudioSource> last;
  for (auto& tune : tunes) {
    if (!tune.isNear) {
      outplayed.push_back(tune.source);
    } else if (!tune.source->GetComponentAbove<IPlaysAlong>()) {
      if (last) outplayed.push_back(last);
      last = tune.source;
    }
  }
  const bool isAnyNear = std::ranges::any_of(tunes, &Tune::isNear);
  for (auto& room : rooms) {
    const bool isHere = room->IsInThisRoom();
    if (isHere || room->musicShare == 0) room->isOutplayed = isHere && isAnyNear;  // or else it fades as it was
    if (room->Mute()) outplayed.insert(outplayed.end(), {room->sourceOne, room->sourceTwo});
  }
  Outplay(std::move(outplayed));
}

}
