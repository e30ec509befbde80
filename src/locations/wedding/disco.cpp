/*
 * Runs the disco: a disc's name picks song and tempo, four voices play together, and lights swell
 * in groups. StartShow sets the state, starts the voices and launches the light routine; EndShow
 * takes all of it back. Whoever stands in the singer's socket decides which voice is audible, so
 * Sing runs at the start of a show and whenever that socket changes. Volume alone changes then,
 * which keeps the voices in step.
 */
#include "locations/wedding/disco.h"

#include <cmath>
#include <numbers>

#include "core/lower_case.h"
#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

void TYCWeddingDiscoBallWithFloorDots::OnStarted() {
  ShowLights(false);
  singerSocket->OnReceivedObject.Add(*this, &TYCWeddingDiscoBallWithFloorDots::Sing);
  singerSocket->OnRemovedObject.Add(*this, &TYCWeddingDiscoBallWithFloorDots::Sing);
}

void TYCWeddingDiscoBallWithFloorDots::StartShow(TYDraggableObject& disc) {
  const std::string& name = disc.object.name;
  auto isCalled = [&](auto& each) { return name.find(each.first) != std::string::npos; };
  const std::pair<const char*, size_t> songs[] = {
      {"123_others_disk", 0}, {"124_others_disk", 1}, {"125_others_disk", 2}};
  // A disc that matches none of these leaves the song as it was, while an unknown tempo falls back
  // to 0.25 seconds.
  if (auto found = std::ranges::find_if(songs, isCalled); found != std::end(songs)) song = found->second;
  const std::pair<const char*, float> tempos[] = {{"disk_yellow", 0.2f}, {"disk_red", 0.3f}, {"disk_blue", 0.15f}};
  auto tempo = std::ranges::find_if(tempos, isCalled);
  waitTime = tempo != std::end(tempos) ? tempo->second : 0.25f;

  isPlaying = true;
  // Needs isPlaying to be set already, and sets the volumes before the voices start, so no wrong
  // one is heard for a moment.
  Sing();
  // All at once, and at most one of them is heard: whoever comes later is in the middle of the song.
  for (auto& [voice, sounds] : {std::pair(&male, &maleSingingSounds),
                                {&female, &femaleSingingSounds},
                                {&girl, &girlSingingSounds},
                                {&boy, &boySingingSounds}}) {
    // A voice with no recording for this song is not started.
    if (song < sounds->size()) voice->Play((*sounds)[song]);
  }
  ShowLights(true);
  SwitchEffects(particles, true);
  SwitchSpeakers(speakers, true);
  // A show started during another replaces its light routine; two together would make lights flash
  // more often.
  StopRoutine(shining);
  shining = StartRoutine(LightsSwitch());
}

void TYCWeddingDiscoBallWithFloorDots::EndShow() {
  isPlaying = false;
  StopRoutine(shining);
  for (auto* voice : {&male, &female, &girl, &boy}) voice->Stop();
  SwitchEffects(particles, false);
  SwitchEffects({singing}, false);
  SwitchSpeakers(speakers, false);
  ShowLights(false);
}

void TYCWeddingDiscoBallWithFloorDots::ShowLights(bool areOn) {
  for (auto* lights : {&discoBallLights, &floorLights, &floorConstantLights, &floorDummy}) {
    ShowThing(lights->found, areOn);
  }
}

// ---- Lights

// With each cycle the next few get another colour, swell and fade. None does so more than once in a good while, however
// fast the song is: a room that flashes can harm a child.
Routine TYCWeddingDiscoBallWithFloorDots::LightsSwitch() {
  constexpr float swellSeconds = 0.8f;
  // Rounded up so that a light has faded before its group's turn returns. At 0.25 seconds a beat,
  // 0.8 / 0.25 = 3.2 gives 4 groups and a turn each 1 second; at 0.15 it is 6 groups and 0.9
  // seconds.
  const auto groups = static_cast<size_t>(std::ceil(swellSeconds / waitTime));
  auto swell = [](const Ref<SpriteRenderer>& light) {
    // The lower bound keeps every tone above zero, so the division by the brightest one below is
    // sound.
    auto tone = [] { return Random::Range(0.3f, 1.f); };
    const Color any{tone(), tone(), tone()};
    const float brightest = std::max({any.r, any.g, any.b});
    light->StartRoutine(Over(light, swellSeconds, [=](float share) {
      // Half a sine wave: alpha climbs from 0 to 0.7 at the middle of the swell and falls back to
      // 0. The colour is scaled until its strongest part is 1, so tones 0.3, 0.6 and 0.45 become
      // 0.5, 1 and 0.75.
      const float alpha = 0.7f * std::sin(std::numbers::pi_v<float> * share);
      light->color = {any.r / brightest, any.g / brightest, any.b / brightest, alpha};
    }));
  };
  auto all = [](const RSceneObject& lights) {
    return lights.found ? lights.found->GetComponentsBelow<SpriteRenderer>(true) : std::vector<Ref<SpriteRenderer>>();
  };
  const auto ballRenders = all(discoBallLights), floorRenders = all(floorLights);
  for (auto* lights : {&ballRenders, &floorRenders}) {
    // All lights begin transparent, so those whose group has not had its turn stay dark.
    for (auto& light : *lights) light->color = Color{1, 1, 1, 0};
  }
  for (size_t group = 0;; group = (group + 1) % groups, sideToGo = !sideToGo) {
    // Takes every light whose index leaves this remainder: with 4 groups, group 1 has lights 1, 5,
    // 9 and so on.
    for (size_t i = group; i < ballRenders.size(); i += groups) {
      // Lights of the ball also need a lucky draw, while those on the floor swell at each turn of
      // their group.
      if (ballRenders[i] && Random::Range(0, 2) == 1) swell(ballRenders[i]);
    }
    for (size_t i = group; i < floorRenders.size(); i += groups) {
      if (floorRenders[i]) swell(floorRenders[i]);
    }
    SlideButtons(buttonList, sideToGo, waitTime);
    co_await Seconds(waitTime);
  }
}

// ---- Voices

void TYCWeddingDiscoBallWithFloorDots::Sing() {
  auto toy = singerSocket->FirstToy();
  auto singer = toy ? toy->GetComponent<TYECharacterController>() : nullptr;
  const OwnSound* heard = singer ? &VoiceOf(*singer) : nullptr;
  // Without a singer heard is null, matches no voice, and all four play on in silence.
  for (auto* voice : {&male, &female, &girl, &boy}) voice->SetVolume(voice == heard ? 1 : 0);
  SwitchEffects({singing}, isPlaying && heard);
}

OwnSound& TYCWeddingDiscoBallWithFloorDots::VoiceOf(const TYECharacterController& singer) {
  bool isMale = singer.gender == CharacterGender::Male;
  // For a baby the name counts instead of the gender: without "boy" in it, the girl's voice is
  // used.
  if (singer.bodyType == CharacterBodyType::Baby) isMale = HasWord(singer.object.name, "boy");
  if (singer.bodyType == CharacterBodyType::Adult) return isMale ? male : female;
  return isMale ? boy : girl;
}

}
