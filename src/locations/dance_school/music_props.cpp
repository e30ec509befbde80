/*
 * Switches the sounds, effects and moving parts of musical props on and off together. Loudspeakers
 * and ballerina follow a switch, piano and disc player follow what is put in or taken out, and the
 * boombox has a button for each direction. For most of them a single method with a flag handles
 * both ways, so that what was started is also stopped.
 */
#include "locations/dance_school/music_props.h"

#include "core/listen_once.h"
#include "core/optional_parts.h"
#include "core/pick.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"
#include "locations/dance_school/dancing_things.h"
#include "save/sharing.h"

namespace Tillory::Custom {

static void SwitchEffectsBelow(TYBehaviour& prop, bool areOn) {
  // The effects are looked up at each call, so none has to be listed in the prop.
  for (auto& effect : prop.GetComponentsBelow<Extensions::TYEInstantiateParticleSystem>()) PlayOrStop(effect, areOn);
}

// ---- Loudspeakers

void TYCDanceSchoolReceptionSpeakers::Show() {
  SwitchEffectsBelow(*this, isOn);
  if (!isOn) {
    StopThumping(bigSpeakers);
    StopThumping(smolSpukers);
    return;
  }
  Thump(bigSpeakers, 1.2f);
  // A size below 1 makes the small ones shrink while the big ones swell, in the same rhythm.
  Thump(smolSpukers, 0.85f);
}

// ---- Boombox

void TYCDanceSchoolStaticBoombox::OnStarted() {
  objAnim = GetComponentBelow<Extensions::TYEObjectAnimation>(true);
  // The first sound counts as the one played last, so with several different ones the music begins
  // with another.
  if (!sounds.empty()) song = sounds.front();
  if (playClick) playClick->OnPointerDown.Add(*this, &TYCDanceSchoolStaticBoombox::PlayClick_OnPointerDown);
  if (stopClick) stopClick->OnPointerDown.Add(*this, &TYCDanceSchoolStaticBoombox::StopClick_OnPointerDown);
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCDanceSchoolStaticBoombox::HandleAfterLoad);
  ShowPlaying(false);  // a restart has silenced it
  HandleAfterLoad();
}

void TYCDanceSchoolStaticBoombox::HandleAfterLoad() {
  // Start and load both come through here. Without this, two close together would each start a
  // song.
  CancelCalls("DoLoad");
  if (isOn) CallLater("DoLoad", 2);
}

void TYCDanceSchoolStaticBoombox::DoLoad() {
  ShowPlaying(true);
  PlaySong();
}

void TYCDanceSchoolStaticBoombox::PlayClick_OnPointerDown() {
  ShowPlaying(true);
  SwitchEffectsBelow(*this, true);
  PlaySong();
}

void TYCDanceSchoolStaticBoombox::StopClick_OnPointerDown() {
  // A stop within the two seconds after a load must also call off the waiting start, or the music
  // would set in by itself.
  CancelCalls("DoLoad");
  ShowPlaying(false);
  SwitchEffectsBelow(*this, false);
  audContr.Stop();
}

void TYCDanceSchoolStaticBoombox::PlaySong() {
  std::vector<Ref<AudioClip>> others;
  // Gaps and the current song are left out, so the same one isn't heard twice in a row. From A, B
  // and C after A, the choice is between B and C.
  std::ranges::copy_if(sounds, std::back_inserter(others), [this](auto& other) { return other && other != song; });
  // With a single sound nothing else is left, and that one is played again.
  if (!others.empty()) song = Pick(others);
  audContr.Play(song);
}

void TYCDanceSchoolStaticBoombox::ShowPlaying(bool isPlaying) {
  if (!Needs(objAnim, "its frames")) return;
  if (isPlaying) {
    // The object is shown before its frames run, and hidden only after they have stopped.
    objAnim->SetActive(true);
    objAnim->PlayTheAnimation();
  } else {
    objAnim->StopAnimation();
    objAnim->SetActive(false);
  }
}

// ---- Piano

void TYCDanceSchoolPianoWithSpeakers::OnReceivedObject(TYSocket&, TYDraggableObject& pianist) {
  auto person = pianist.GetComponent<Extensions::TYECharacterController>();
  // Things that aren't characters can lie here, but they don't make the piano play.
  if (!person) return;
  ListenOnce(person->OnBecameInvisible, *this, &TYCDanceSchoolPianoWithSpeakers::HandleParked);
  ListenOnce(person->OnBecameVisible, *this, &TYCDanceSchoolPianoWithSpeakers::HandleBack);
  // Someone may already be in the menu when they are put here; the piano then stays silent until
  // OnBecameVisible.
  Play(!person->IsInMenu());
}

void TYCDanceSchoolPianoWithSpeakers::OnRemovedObject(TYSocket&, TYDraggableObject& pianist) {
  if (auto person = pianist.GetComponent<Extensions::TYECharacterController>()) {
    // Someone who has left would otherwise still switch this piano whenever they vanish or appear.
    person->OnBecameInvisible.Remove(*this, &TYCDanceSchoolPianoWithSpeakers::HandleParked);
    person->OnBecameVisible.Remove(*this, &TYCDanceSchoolPianoWithSpeakers::HandleBack);
  }
  // This runs for whatever was removed, character or not.
  Play(false);
}

void TYCDanceSchoolPianoWithSpeakers::Play(bool isPlaying) {
  isPlaying ? audContr.KeepPlaying() : audContr.Stop();
  for (auto& effect : particles) PlayOrStop(effect, isPlaying);
  for (auto& speaker : speakersAnim) Dance(speaker, isPlaying);
}

// ---- Ballerina

void TYCDanceSchoolBallerinaFigure::Show() { Dance(GetComponent<Extensions::TYEObjectAnimation>(), isOn); }

// ---- Disc player

void TYCDanceSchoolCdPlayer::StartShow(TYDraggableObject&) { Show(true); }
void TYCDanceSchoolCdPlayer::EndShow() { Show(false); }

// The disc itself isn't looked at, so each one gives the same show.
void TYCDanceSchoolCdPlayer::Show(bool isPlaying) {
  for (auto& thing : gosToActivate) {
    ShowThing(thing.found, isPlaying);
  }
  for (auto& notes : particles) PlayOrStop(notes.GetTarget<Extensions::TYEInstantiateParticleSystem>(), isPlaying);
  for (auto& speaker : speakersAnim) Dance(speaker, isPlaying);
}

}
