/*
 * A tap copies the film into the world and starts a routine of sounds that also times it. The
 * routine's end, a second tap and a save all go through one shutdown, which stops the routine and
 * destroys the copy.
 */
#include "locations/hospital/ambulance_film.h"

#include "engine/content/resources.h"
#include "engine/objects/scene.h"

namespace Tillory::Custom::Hospital {

void TYCHospitalTVAmbulanceVideo::OnPointerDown(Sender, Vector2) {
  if (isOn) return HandleBeforeSave();
  isOn = true;
  if (auto film = Resources::Load<SceneObject>("HospitalAmbulance/video")) {
    constexpr Vector3 screen{84.232f, 5.101f, 0};
    animationVideo = Copy(*film, screen, {}, &transform);
    animationVideo->SetDoNotSave(neverSaved);
  }
  StartRoutine(PlaySounds());
}

Routine TYCHospitalTVAmbulanceVideo::PlaySounds() {
  struct Step {
    Ref<AudioClip> clip;
    float seconds;
  };
  // 0.6 + 0.5 + 10 + 0.5: left alone, the film is shown for 11.6 seconds.
  const Step steps[] = {{tvOn, 0.6f}, {tvStatic, 0.5f}, {ambulanceSound, 10}, {tvStatic, 0.5f}};
  for (auto& [clip, seconds] : steps) {
    audContr.Play(clip);
    co_await Seconds(seconds);
  }
  HandleBeforeSave();
}

void TYCHospitalTVAmbulanceVideo::HandleBeforeSave() {
  StopAllRoutines();
  isOn = false;
  audContr.Play(tvOff);
  if (auto film = std::exchange(animationVideo, nullptr)) Destroy(film);
}

}
