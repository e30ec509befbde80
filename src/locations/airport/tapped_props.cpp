/*
 * Props that speak, wave, slide or animate, on a tap or when the camera changes rooms. Longer
 * motions are routines or delayed calls, and each prop guards against a second one running beside
 * the first: by a tap block, by a pending call, or by stopping its routines before it starts
 * another. Those bound to a room compare RoomName alone.
 */
#include "locations/airport/tapped_props.h"

#include "core/motions.h"
#include "core/pick.h"
#include "core/rest.h"
#include "core/rooms/camera_manager.h"
#include "core/sound/audio_controller.h"
#include "core/texts/translation.h"
#include "engine/physics/collider.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/motion/anim.h"

namespace Tillory::Custom::Airport {

using RoomInformations = TYGeneralGameManager::RoomInformations;

// ---- TYCAirportAnnouncerSounds

static constexpr float heardFrom = 30;

void TYCAirportAnnouncerSounds::OnStarted() {
  TYCameraManager::Instance()->onRoomChanged.Add(*this,
                                                 &TYCAirportAnnouncerSounds::TYCameraManager_Instance_onRoomChanged);
}

void TYCAirportAnnouncerSounds::TYCameraManager_Instance_onRoomChanged(RoomInformations& shown) {
  // The old loop ends first, so coming back to the room never leaves two voices, and the wait
  // begins anew.
  StopAllRoutines();
  if (shown.RoomName == allowedRoom.RoomName) StartRoutine(PlayTheSound());
}

Routine TYCAirportAnnouncerSounds::PlayTheSound() {
  while (true) {
    co_await Seconds(Random::Range(minWaitTime, maxWaitTime));
    auto sound = Pick(sounds);
    voice.Play(sound);
    if (auto controller = voice.Controller()) controller->SetMaxDistance(heardFrom);
    // The next wait starts once the clip is over: a clip of 4 seconds and a wait of 10 make 14
    // from one start to the next. With no clip, the second keeps the loop from spinning when the
    // waits are zero.
    co_await Seconds(sound ? sound->Length() : 1);
  }
}

// ---- TYCAirportBear

static constexpr float waveSeconds = 2.6f;

void TYCAirportBear::OnStarted() { RestsHere(*bearHand); }

void TYCAirportBear::OnPointerDown(Sender, Vector2) {
  if (isAnimating.IsOn()) return;
  // Four turns of 0.6 seconds take 2.4, so taps stay blocked until shortly after the hand is
  // still.
  isAnimating.For(waveSeconds);
  StartRoutine(WaveHand());
}

Routine TYCAirportBear::WaveHand() {
  for (float angle : {highAngle, lowAngle, highAngle, lowAngle})
    co_await TurnTo(bearHand, angle, 0.6f, Ease::easeInOutSine);
}

// ---- TYCAirportBillboardImageChange

static constexpr float above = 2.762f, below = -2.614f;  // where a picture waits, and where it goes
static constexpr float slideSeconds = 1.5f;

void TYCAirportBillboardImageChange::OnStarted() {
  if (!Needs(ads.size() >= 2, "two pictures or more")) return;
  for (auto& picture : ads) Put(picture, above);
  index = helpMyIndex = PickPlace(ads);
  Put(ads[static_cast<size_t>(index)], 0);
}

void TYCAirportBillboardImageChange::Put(const Ref<SceneObject>& picture, float height) {
  Vector3 place = picture->transform.LocalPosition();
  picture->transform.SetLocalPosition({place.x, height, place.z});
}

void TYCAirportBillboardImageChange::OnPointerDown(Sender, Vector2) {
  // The pending call marks a slide under way. Its name has to match the one given to CallLater
  // below.
  if (ads.size() < 2 || HasCalls("ResetPos")) return;
  int count = static_cast<int>(ads.size());
  // At least one step on from the picture shown, wrapping at the end: of 4 pictures, from 3 with a
  // step of 2, it is (3 + 2) % 4 = 1.
  helpMyIndex = (index + Random::Range(1, count)) % count;
  for (auto [picture, height] : {std::pair{index, below}, {helpMyIndex, 0.f}})
    Tween::MoveTo(*ads[static_cast<size_t>(picture)],
                  {.y = height, .time = slideSeconds, .easetype = Ease::easeInOutSine, .islocal = true});
  CallLater("ResetPos", slideSeconds);
}

void TYCAirportBillboardImageChange::ResetPos() {
  // index still means the picture that slid out, so it must go back up before index takes the new
  // one.
  Put(ads[static_cast<size_t>(index)], above);
  index = helpMyIndex;
}

// ---- TYCAirportBillboardText

void TYCAirportBillboardText::OnStarted() {
  std::string translation;
  // Without an entry for the key, the label keeps the text it has.
  if (TranslationManager::GetDataFromKey(transKey, translation)) text->text = translation;
}

// ---- TYCAirportGlobeMover

void TYCAirportGlobeMover::OnStarted() {
  // The way is divided by in YStartAnimation, so it must not be zero.
  if (!Needs(maxTurnTime, "maxTurnTime") || !Needs(endPos.x != spawnPos.x, "a way for it")) return SetEnabled(false);
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCAirportGlobeMover::TYCameraManager_Instance_onRoomChanged);
}

void TYCAirportGlobeMover::OnPointerDown(Sender, Vector2) {
  toMove = !toMove;
  StopAllRoutines();
  if (toMove) StartRoutine(YStartAnimation());
}

void TYCAirportGlobeMover::TYCameraManager_Instance_onRoomChanged(RoomInformations& shown) {
  StopAllRoutines();
  if (toMove && shown.RoomName == room.RoomName) StartRoutine(YStartAnimation());
}

Routine TYCAirportGlobeMover::YStartAnimation() {
  float whole = std::abs(endPos.x - spawnPos.x);
  while (true) {
    float left = std::abs(endPos.x - globe->transform.LocalPosition().x);
    // The time fits the way left, which keeps the speed the same after a hold. From -6 to 6 in 20
    // seconds, a globe held at 3 needs 3 * 20 / 12 = 5 more.
    co_await MoveLocalTo(globe, endPos, left * maxTurnTime / whole);
    globe->transform.SetLocalPosition(spawnPos);
    co_await NextFrame();
  }
}

// ---- TYCAiportSequenceAnimations

void TYCAiportSequenceAnimations::OnStarted() {
  if (anim->loop) TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCAiportSequenceAnimations::OnRoomChanged);
}

void TYCAiportSequenceAnimations::OnRoomChanged(RoomInformations& shown) {
  bool isHere = shown.RoomName == anim->room.RoomName;
  // Away from its room it plays the first state, but currentState stays, so coming back shows the
  // tapped one again.
  anim->Play(states[isHere ? static_cast<size_t>(currentState) % states.size() : 0]);
}

void TYCAiportSequenceAnimations::OnPointerDown(Sender, Vector2) {
  auto next = static_cast<size_t>(currentState + 1) % states.size();
  currentState = static_cast<int32_t>(next);
  // The list of sounds may be shorter than that of states, and the rest are silent.
  if (next < stateSounds.size()) Core::PlaySound(stateSounds[next]);
  anim->Play(states[next]);
}

}
