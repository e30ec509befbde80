/*
 * Runs a television that a finger or a remote switches through its channels, and a second kind of
 * remote that drives such a set from outside. Dragging reaches Zap, which plans a switching on by
 * name; letting go cancels that and plans the darkness. Both classes keep an isOn of their own,
 * and NextChannel, which TYCRemote calls directly, leaves the television's as it is.
 */
#include "locations/hotel/television.h"

#include "core/optional_parts.h"
#include "core/sound/audio_controller.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Hotel {

// What a moving remote does: a dark television comes on after a second, the next channel after two.
static void Zap(Component& prop, std::string_view turnOn, std::string_view turnOff, bool isOn) {
  prop.CancelCalls(turnOff);
  // Drag events keep coming while the finger moves. A call that already waits is left alone, or
  // every event would put it off again.
  if (!prop.HasCalls(turnOn)) prop.CallLater(turnOn, isOn ? 2 : 1);
}

constexpr float secondsUntilDark = 5;  // from the moment when the remote is let go

// ---- The television

void TYCTv::OnStarted() {
  // TurnOff would return at once here, as isOn starts as false.
  TurnOffTv();
  auto remote = rremote.GetTarget<TYDraggableObject>();
  if (!remote) return;
  remote->OnPointerDrag.Add(*this, &TYCTv::HandleOnMouseDrag);
  remote->OnPointerUp.Add(*this, &TYCTv::HandleOnMouseUp);
}

void TYCTv::OnEnabled() {
  if (isOn) aud.KeepPlaying();
}

std::array<Ref<SceneObject>, 3> TYCTv::Channels() const {
  Transform* third = channelThreePart->transform.ParentPointer();
  return {channelOne->object, channelTwo->object, third ? Ref(third->object) : nullptr};
}

void TYCTv::OnPointerDown(Sender, Vector2) {
  CancelCalls("TurnOff");
  isOn ? TurnOff() : TurnOn();
}

void TYCTv::TurnOn() {
  if (!isOn) TurnOnTvSound();
  CancelCalls("TurnOff");
  CancelCalls("TurnOn");
  isOn = true;
  NextChannel();
}

void TYCTv::TurnOff() {
  if (!isOn) return;
  TurnOffTv();
  TurnOffTvSound();
}

void TYCTv::NextChannel() {
  HideChannels();
  auto channels = Channels();
  // This shows 0, 1, 2, 0 in turn. The number outlives a switching off, so a set put out on
  // channel 0 comes back with 1.
  size_t shown = std::exchange(next, (next + 1) % channels.size());
  if (channels[shown]) channels[shown]->SetActive(true);
  PlaySound(channelSwitchSound, false);
  if (shown < channelSound.size()) PlaySound(channelSound[shown], true);
}

void TYCTv::TurnOffTv() {
  HideChannels();
  isOn = false;
}

void TYCTv::HideChannels() {
  for (auto& channel : Channels()) {
    ShowThing(channel, false);
  }
}

void TYCTv::PlaySound(const Ref<AudioClip>& clip, bool isChannel) {
  // StopAllSound stops aud, the looping one, so a short sound on aud1 can play to its end.
  OwnSound& sound = isChannel ? aud : aud1;
  sound.Play(clip);
  if (auto controller = sound.Controller()) {
    controller->SetDistance(21);
    controller->SetMaxDistance(26);
  }
}

void TYCTv::TurnOnTvSound() {
  StopAllSound();
  PlaySound(tvOnSound, false);
}

void TYCTv::TurnOffTvSound() {
  StopAllSound();
  PlaySound(tvOffSound, false);
}

void TYCTv::HandleOnMouseDrag(Sender, Vector2 position) {
  if (position.x < WorldPositionX()) Zap(*this, "TurnOn", "TurnOff", isOn);
}

void TYCTv::HandleOnMouseUp() {
  // A switching on that still waits must go, or the set would change after the remote was let go.
  CancelCalls("TurnOn");
  CancelCalls("TurnOff");
  if (isOn) CallLater("TurnOff", secondsUntilDark);
}

// ---- The other remote

void TYCRemote::OnStarted() {
  auto toy = GetComponent<TYDraggableObject>();
  if (!Needs(toy, "its toy")) return;
  toy->OnPointerDrag.Add(*this, &TYCRemote::HandleOnMouseDrag);
  toy->OnPointerUp.Add(*this, &TYCRemote::HandleOnMouseUp);
}

void TYCRemote::HandleOnMouseDrag() {
  if (tv && tv->WorldPositionX() > WorldPositionX()) Zap(*this, "TurnOnTv", "TurnOffTv", isOn);
}

void TYCRemote::HandleOnMouseUp() {
  CancelCalls("TurnOnTv");
  CancelCalls("TurnOffTv");
  CallLater("TurnOffTv", secondsUntilDark);
}

void TYCRemote::TurnOnTv() {
  if (!tv) return;
  if (!isOn) tv->TurnOnTvSound();
  CancelCalls("TurnOffTv");
  CancelCalls("TurnOnTv");
  isOn = true;
  tv->NextChannel();
}

void TYCRemote::TurnOffTv() {
  if (!tv) return;
  // The television's own TurnOff does nothing while its isOn is false, as it stays when this
  // remote has lit the set. So the two halves are called here.
  tv->TurnOffTv();
  tv->TurnOffTvSound();
  isOn = false;
}

}
