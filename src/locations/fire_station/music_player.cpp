/*
 * Plays a list of tunes and shows by speakers, pictures, notes and equalizer bars whether the
 * player is on. Show brings all of these in line with isOn, while a touch on the switch button
 * changes only the index and the clip. The equalizer runs as a routine of its own, whose handle
 * Show keeps so that it can end it.
 */
#include "locations/fire_station/music_player.h"

#include "core/optional_parts.h"
#include "core/pick.h"
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom::FireStation {

void TYCFireStationMusicPlayer::OnStarted() {
  auto play = PlayButton.GetTarget<TYClickableObject>(), tunes = SwitchButton.GetTarget<TYClickableObject>();
  if (!Needs(play, "PlayButton") || !Needs(tunes, "SwitchButton")) return;
  index = std::clamp(index, 0, static_cast<int32_t>(musicList.size()) - 1);
  ac.SetClip(musicList[static_cast<size_t>(index)]);
  tunes->OnPointerDown.Add(*this, &TYCFireStationMusicPlayer::HandleSwitchButtonOnPointerDown);
  play->OnPointerDown.Add(*this, &TYCFireStationMusicPlayer::Switch);
  TapSwitch::OnStarted();
}

static void ShowChild(const Ref<SceneObject>& parent, int place, bool isShown) {
  // A missing parent, or one with too few children, is passed over.
  if (!parent || parent->transform.ChildCount() <= place) return;
  if (auto picture = parent->transform.Child(place).GetComponent<SpriteRenderer>()) picture->SetEnabled(isShown);
}

void TYCFireStationMusicPlayer::Show() {
  for (auto& speaker : speakers) PlayOrRewind(speaker.GetTarget<Extensions::TYEObjectAnimation>(), isOn);
  // Off means volume 0 and not a stop, so the tune keeps its place.
  ac.SetVolume(isOn ? 1 : 0);
  ac.KeepPlaying();
  for (int child : {0, 1}) {
    if (auto play = PlayButton.Target()) ShowChild(play->object, child, isOn == (child == 1));
    ShowChild(indicators, child, isOn == (child == 0));
  }
  for (auto& notes : {particleInstantiate, particleInstantiate2}) PlayOrStop(notes, isOn);
  // The old routine goes first, also when turning on, or a second Show would leave two of them
  // moving the same bars.
  StopRoutine(equalizer);
  if (isOn) equalizer = StartRoutine(EqualizerAnimation());
  for (auto& bar : equalizerSprites) {
    if (!isOn && !heightList.empty()) SetBar(bar, heightList.front());
  }
}

void TYCFireStationMusicPlayer::SetBar(const RSceneObject& bar, float height) {
  if (auto place = bar.Target()) place->transform.SetLocalPosition({place->transform.LocalPosition().x, height, 0});
}

Routine TYCFireStationMusicPlayer::EqualizerAnimation() {
  while (!heightList.empty()) {
    for (auto& bar : equalizerSprites) SetBar(bar, Pick(heightList));
    co_await Seconds(0.4f);
  }
}

void TYCFireStationMusicPlayer::HandleSwitchButtonOnPointerDown(TYClickableObject& button, Vector2 position) {
  auto count = static_cast<int32_t>(musicList.size());
  // Adding count - 1 steps back without going below zero: with 3 tunes, index 0 becomes (0 + 2) %
  // 3 = 2, and index 2 becomes 4 % 3 = 1.
  index = (index + (position.x < button.WorldPositionX() ? 1 : count - 1)) % count;
  ac.Stop();
  ac.SetClip(musicList[static_cast<size_t>(index)]);
  ac.Play();
}

}
