/*
 * Runs a television in three parts: flickering snow, the channels, and lights of one random
 * colour. A press starts the Delay routine, which puts up full snow and lets ShowChannel settle
 * the picture two seconds later, or ends in SwitchOff behind the last channel. The channels'
 * sounds start together at volume 0, so a change of channel only moves the volume.
 */
#include "locations/grandparents/television.h"

#include "core/reports/logging.h"
#include "engine/animation/animator.h"

namespace Tillory::Custom::Grandparents {

// ---- Snow

void TYCGrandparentsBuzzingEffect::SetStage1() {
  // SetStage1 and SetStage2 book each other by name, so whoever renames one has to change these
  // strings too.
  Show(stage1);
  CallLater("SetStage2", 0.2f);
}

void TYCGrandparentsBuzzingEffect::SetStage2() {
  Show(stage2);
  CallLater("SetStage1", 0.2f);
}

// What can't be seen rests, or the room would be drawn again for it.
void TYCGrandparentsBuzzingEffect::Show(const Ref<Sprite>& snow) {
  auto picture = GetComponentBelow<SpriteRenderer>();
  if (Needs(picture, "a picture") && picture->color.a > 0) picture->sprite = snow;
}

// A share above 1 is cut to 1: an aerial at 60 degrees with a maximumAngle of 40 gives 1.5, which
// is full snow.
void TYCGrandparentsBuzzingEffect::SetStrength(float share) {
  if (auto picture = GetComponentBelow<SpriteRenderer>()) picture->color = {1, 1, 1, Clamp01(share)};
}

// ---- The set

void TYCGrandparentsTVChannel::OnStarted() {
  for (auto& clip : sounds) {
    OwnSound& channel = soundsAc.emplace_back(*this, OwnSound::Kind{.loop = true});
    channel.SetVolume(0);
    channel.Play(clip);
  }
  auto channels = Channels();
  auto shown = std::ranges::find_if(channels, [](auto& channel) { return channel->IsActiveSelf(); });
  if (shown != channels.end()) currentChannel = static_cast<int>(shown - channels.begin());
  hasBeenClicked ? ShowChannel() : buzz->SetStrength(0);
}

// A save holds which channel shows, and not which one it looks for.
void TYCGrandparentsTVChannel::OnBeforeSave() {
  if (!isSearching) return;
  StopAllRoutines();
  ShowChannel();
}

std::vector<Ref<SceneObject>> TYCGrandparentsTVChannel::Channels() const {
  std::vector<Ref<SceneObject>> channels;
  for (Transform* child : transform.Children()) {
    if (child->GetComponent<Animator>()) channels.push_back(child->object);
  }
  return channels;
}

void TYCGrandparentsTVChannel::OnPointerDown(Sender, Vector2) {
  // A press during a search drops the old wait, or its ShowChannel would still come and end the
  // new search too early.
  StopAllRoutines();
  buzzingSoundAc.Stop();
  StartRoutine(Delay());
}

Routine TYCGrandparentsTVChannel::Delay() {
  auto channels = Channels();
  if (channels.empty()) co_return ComplainOnce("it has no channels");
  // Noted before it changes below: the press that switches the set on shows currentChannel as it
  // is, and later ones step on by one.
  bool isNext = hasBeenClicked;
  if (isNext) {
    for (auto& channel : channels) channel->SetActive(false);
    if (++currentChannel >= std::ssize(channels)) co_return SwitchOff();
  } else {
    PlaySound(tvOn);
    hasBeenClicked = true;
  }
  buzz->SetStrength(1);
  isSearching = true;
  buzzingSoundAc.Play();
  StopAllSounds();
  co_await Seconds(2);
  ShowChannel();
  if (isNext) TYCDebugLogDisplayer::OwnPrinter(channels.size(), " ", currentChannel);
}

void TYCGrandparentsTVChannel::ShowChannel() {
  isSearching = false;
  buzzingSoundAc.Stop();
  // Brings the angle into -180 to 180, so 350 counts as -10: with a maximumAngle of 40 that is
  // snow of 0.25.
  float angle = std::remainder(rotateThisAntena->LocalEulerAngles().z, 360.f);
  buzz->SetStrength(std::abs(angle) / maximumAngle);
  auto channels = Channels();
  if (currentChannel >= std::ssize(channels)) return;
  channels[currentChannel]->SetActive(true);
  // A channel beyond the last clip stays silent.
  if (currentChannel < std::ssize(soundsAc)) std::next(soundsAc.begin(), currentChannel)->SetVolume(1);
  channels[currentChannel]->GetComponent<Animator>()->Play("Play");
}

void TYCGrandparentsTVChannel::SwitchOff() {
  currentChannel = 0;
  hasBeenClicked = isSearching = false;
  StopAllSounds();
  PlaySound(tvOff);
  buzz->SetStrength(0);
}

void TYCGrandparentsTVChannel::StopAllSounds() {
  for (auto& channel : soundsAc) channel.SetVolume(0);
}

void TYCGrandparentsCustomColourTV::SetColor() {
  auto share = [] { return Random::Range(0.f, 1.f); };
  // Rolled once before the loop, so that the sprites share it.
  Color customColor{share(), share(), share(), 1};
  for (auto& sprite : sprites) {
    if (sprite) sprite->color = customColor;
  }
}

}
