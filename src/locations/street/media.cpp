/*
 * Plays discs, runs a pair of loudspeakers and switches two kinds of television. A disc that stays
 * in the player's socket starts its own clip and mutes the loudspeakers through their static
 * Instance; half a second after it is taken out, they may be heard again. The loudspeakers keep
 * being switched on apart from being muted, so a disc doesn't change what was chosen by a tap.
 * Both televisions take their first state from the screen that is active at the start.
 */
#include "locations/street/media.h"

#include "core/optional_parts.h"
#include "core/pick.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/sound/audio_source.h"
#include "extensions/behaviours/pictures/frame_steps.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Street {

// ---- The player

void TYCStreetMuicPlayer::OnReceivedObject(TYSocket&, TYDraggableObject& disc) {
  StartRoutine(AfterReceive(disc.Handle<TYDraggableObject>()));
}

Routine TYCStreetMuicPlayer::AfterReceive(Ref<TYDraggableObject> disc) {
  co_await Seconds(0.01f);
  // During the short wait the disc may be destroyed or dragged out again. Its removal has then
  // already stopped the music, and nothing would stop a clip that started afterwards.
  if (!disc || disc->HoldingSocket() != Socket()) co_return;
  disc->SetSortingOrder(15);
  auto source = disc->GetComponentBelow<AudioSource>(true);
  if (Needs(source, "an audio source on its disc")) Play(source->Clip());
}

void TYCStreetMuicPlayer::Play(const Ref<AudioClip>& musicOnDisk) {
  ac.Play(musicOnDisk);
  if (auto inst = GetComponent<Extensions::TYEInstantiateParticleSystem>()) inst->Play();
  if (auto speakers = TYCStreetSpeakers::Instance) speakers->SetMuted(true);
}

void TYCStreetMuicPlayer::OnRemovedObject(TYSocket&, TYDraggableObject&) {
  ac.Stop();
  if (auto inst = GetComponent<Extensions::TYEInstantiateParticleSystem>()) inst->Stop();
  CallLater("Rest", 0.5f);
}

// Unless another disc has come in its place.
void TYCStreetMuicPlayer::Rest() {
  auto speakers = TYCStreetSpeakers::Instance;
  if (speakers && !Socket()->FirstToy()) speakers->SetMuted(false);
}

// ---- The loudspeakers

void TYCStreetSpeakers::OnStarted() {
  // Without two children Instance isn't set here and both sounds stay empty, which Show allows
  // for.
  if (!Needs(NumOfChilds() >= 2, "two children")) return;
  Instance = *this;
  const OwnSound::Kind kind{.loop = true, .fillsRoom = true};
  ac1.emplace(transform.Child(0), sound, kind);
  ac2.emplace(transform.Child(1), sound, kind);
  TapSwitch::OnStarted();
}

// A tap on silent ones is heard, also while a disc plays.
void TYCStreetSpeakers::OnPointerDown(Sender sender, Vector2 position) {
  // Under the mute isPlaying may still be true, and the base class would then switch them off.
  // Clearing it first makes this tap switch them on.
  if (std::exchange(isMuted, false)) isPlaying = false;
  TapSwitch::OnPointerDown(sender, position);
}

void TYCStreetSpeakers::SetMuted(bool value) {
  // Leaves isPlaying alone: loudspeakers that were off before the disc came stay silent when it
  // goes.
  isMuted = value;
  Show();
}

void TYCStreetSpeakers::Show() {
  bool isHeard = isPlaying && !isMuted;
  for (auto* speaker : {&ac1, &ac2}) {
    if (*speaker) isHeard ? (*speaker)->KeepPlaying() : (*speaker)->Stop();
  }
  for (auto& inst : insts) PlayOrStop(inst, isHeard);
}

// ---- The televisions

static int FindShown(const std::vector<Ref<SceneObject>>& screens) {
  auto shown = std::ranges::find_if(screens, [](auto& screen) { return screen && screen->IsActiveSelf(); });
  return shown == screens.end() ? -1 : static_cast<int>(shown - screens.begin());
}

void TYCStreetSkateTV::OnStarted() {
  int shown = FindShown(screens);
  isOn = shown >= 0;
  // No active screen gives -1, so the set is off and will begin at place 0.
  index = std::max(shown, 0);
  TapSwitch::OnStarted();
}

void TYCStreetSkateTV::Show() {
  // Otherwise a second loop could run beside the first, and both would advance index.
  StopRoutine(TvOnRoutine);
  if (isOn)
    TvOnRoutine = StartRoutine(TvOn());
  else
    Extensions::FrameSteps::Show(screens, -1, false);
}

Routine TYCStreetSkateTV::TvOn() {
  while (true) {
    Extensions::FrameSteps::Show(screens, index, false);
    co_await Seconds(std::max(waitTime, 0.34f));  // nothing flashes
    // With three screens the places go 0, 1, 2, 0. index outlives the routine, so a set switched
    // off at place 1 comes on there again.
    index = (index + 1) % static_cast<int>(screens.size());
  }
}

void TYCStreetTV::OnStarted() {
  int shown = FindShown(screens);
  shown < 0 ? Clicked() : Extensions::FrameSteps::Show(screens, shown, false);
}

void TYCStreetTV::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  Clicked();
}

void TYCStreetTV::Clicked() { Extensions::FrameSteps::Show(screens, PickPlace(screens), false); }

}
