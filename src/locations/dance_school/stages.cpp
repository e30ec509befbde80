/*
 * Moves a stage between ceiling and floor, by its lever or in a show. The lever keeps isOn and
 * slides the stage and the disc's socket together. A show is a component on the same object:
 * ShowPlatform starts music, effects and mask, then has the lever lower the stage over the same 10
 * seconds. Each slide ends by calling ActivateBoxcol by name on that object, where lever and show
 * both have one: the lever sets the colliders, the show ends its effects and fades the mask.
 */
#include "locations/dance_school/stages.h"

#include "core/listen_once.h"
#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/placement.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_source.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/pictures/light_patterns.h"
#include "locations/dance_school/spotlights.h"
#include "save/sharing.h"

namespace Tillory::Custom {

// ---- The lever

void TYCDanceSchoolMoveStage::OnStarted() {
  if (!Needs(stage.found, "stage")) return;
  for (auto& part : {stage.found, cdSocket}) {
    platform.Add(part, {0, yValue}, {});
    platform.AddContents(part);
  }
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCDanceSchoolMoveStage::HandleAfterLoad);
  HandleAfterLoad();
}

void TYCDanceSchoolMoveStage::HandleAfterLoad() {
  Stand();
  // Nobody may be left standing in a place that is up at the ceiling.
  if (!isOn && charSocket) charSocket->DiscardAll();
}

// Puts everything where isOn says, without a slide. The block on taps goes too, as the slide it
// was meant for may have been cut short.
void TYCDanceSchoolMoveStage::Stand() {
  moving.Lift();
  ShowLever();
  platform.Stand(isOn);
  Open(isOn);
}

void TYCDanceSchoolMoveStage::Switch() {
  if (moving.IsOn()) return;
  // isOn still has its old value here: true means that the stage is about to go up, so the show
  // ends and everybody gets off before it moves.
  if (isOn) {
    if (auto show = GetComponent<TYCDanceSchoolMoveStageAd>()) show->HidePlatform();
    audContrOff.Play();
    Empty();
  } else {
    audContrOn.Play();
  }
  isOn = !isOn;
  ShowLever();
  constexpr float seconds = 1;
  moving.For(seconds);
  platform.Slide(
      isOn, {.time = seconds, .easetype = Ease::linear, .oncomplete = "ActivateBoxcol", .oncompletetarget = object});
}

void TYCDanceSchoolMoveStage::Raise() {
  if (isOn) Switch();
}

void TYCDanceSchoolMoveStage::PutAway() {
  constexpr float outOfSight = 8;
  Empty();
  platform.Stand(false);
  // This must follow Stand, which sets the stage to its usual raised place. Lower then slides it
  // down from here.
  if (stage.found) stage.found->transform.SetLocalPosition({0, outOfSight, 0});
}

// Unlike Switch, this leaves moving alone, so a tap gets through during the slow slide. Switch
// then finds isOn true and takes the stage up.
void TYCDanceSchoolMoveStage::Lower(float seconds) {
  isOn = true;
  ShowLever();
  platform.Slide(
      true, {.time = seconds, .easetype = Ease::linear, .oncomplete = "ActivateBoxcol", .oncompletetarget = object});
}

// Runs after a slide either way: the places open when the stage is down and stay shut when it is
// up.
void TYCDanceSchoolMoveStage::ActivateBoxcol() {
  moving.Lift();
  Open(isOn);
}

void TYCDanceSchoolMoveStage::ShowLever() {
  ShowThing(leverOn.found, isOn);
  ShowThing(leverOff.found, !isOn);
}

Ref<TYPlacementCollider> TYCDanceSchoolMoveStage::Boards() const {
  if (!stage.found) return nullptr;
  for (auto& placement : stage.found->GetComponentsBelow<TYPlacementCollider>()) {
    if (!placement->GetComponentAbove<TYDraggableObject>()) return placement;  // no tray in somebody's hand
  }
  return nullptr;
}

void TYCDanceSchoolMoveStage::Open(bool isOpen) {
  auto boards = Boards();
  for (auto& collider : {charSocket ? charSocket->Collider() : nullptr, boards ? boards->Collider() : nullptr})
    SwitchOnOrOff(collider, isOpen);
}

void TYCDanceSchoolMoveStage::Empty() {
  if (auto boards = Boards()) boards->DisableCollider();  // what lies there falls
  Open(false);
  if (charSocket) charSocket->DiscardAll();
  auto discs = cdSocket ? cdSocket->GetComponentBelow<TYSocket>(true) : nullptr;
  if (discs) discs->DiscardAll();
}

// ---- The shows

void TYCDanceSchoolMoveStageAd::ResetPlatform() {
  HidePlatform();
  if (auto lever = Lever()) lever->PutAway();
}

void StageShow::ShowPlatform() {
  auto lever = Lever();
  if (!Needs(lever, "a lever beside it")) return;
  // With no AudioSource, or one without a clip, the show goes on without starting music.
  if (auto source = GetComponent<AudioSource>(); source && source->Clip()) music.Play(source->Clip());
  isShowing = true;
  SwitchEffects(true);
  if (auto mask = rmask.found) {
    constexpr float dark = 0.7f;
    // The fade at the end of an earlier show may still run, and both would write the mask's alpha.
    StopRoutine(fading);
    fading = StartRoutine(FadeTo(mask, dark, 1));
    Tween::MoveTo(*mask, {.y = maskY, .time = seconds, .easetype = Ease::linear, .islocal = true});
  }
  lever->Lower(seconds);
}

// The mask stays as it is. After a tap on the lever it fades once the stage has gone up, in
// ActivateBoxcol.
void StageShow::HidePlatform() {
  isShowing = false;
  music.Stop();
  SwitchEffects(false);
}

// The stage has arrived, with a show or without.
void StageShow::ActivateBoxcol() {
  isShowing = false;
  SwitchEffects(false);
  StopRoutine(fading);
  if (rmask.found) fading = StartRoutine(FadeTo(rmask.found, 0, 1));
  if (auto lever = Lever(); lever && isOn) lever->Open(true);
}

void StageShow::OnBeforeSave() {
  HidePlatform();
  StopRoutine(fading);
  if (!rmask.found) return;
  for (auto& picture : rmask.found->GetComponentsBelow<SpriteRenderer>()) picture->color.a = 0;
}

void StageShow::SwitchEffects(bool areOn) {
  for (auto& place : particles)
    PlayOrStop(place.found ? place.found->GetComponent<Extensions::TYEInstantiateParticleSystem>() : nullptr, areOn);
}

void TYCDanceSchoolMoveStageAdDJ::SwitchEffects(bool areOn) {
  StageShow::SwitchEffects(areOn);
  constexpr float firstAngle = -30, lastAngle = 20, secondsLit = 1;
  Extensions::LightRow beams;
  for (auto& each : lights) {
    auto lamps = each.found ? each.found->GetComponent<TYCDanceSchoolRotateLights>() : nullptr;
    if (!lamps) continue;
    // The first lamp gets the highest order: three lamps get 19003, 19002 and 19001 during a show.
    // A lamp without a beam uses up its number too.
    int order = (areOn ? 19000 : 1280) + static_cast<int>(lamps->lights.size());
    for (auto& lamp : lamps->lights) {
      int ownOrder = order--;
      auto beam =
          lamp && lamp->transform.ChildCount() ? lamp->transform.Child(0).GetComponent<SpriteRenderer>() : nullptr;
      if (!beam) continue;
      Tween::Stop(*lamp, {.kind = TweenKind::Rotate});
      if (areOn) {
        lamp->transform.SetLocalEulerAngles({0, 0, firstAngle});
        Tween::RotateTo(*lamp, {.z = lastAngle, .time = seconds, .easetype = Ease::linear, .islocal = true});
      }
      beam->SetSortingLayerName(areOn ? "S_DRAGGABLE" : "S_INTERACTIVE");
      beam->sortingOrder = ownOrder;
      beams.push_back(beam);
    }
  }
  StopRoutine(blinking);
  // The alternation may have stopped with the beams in different states, so all get the same one
  // before it starts anew or the show ends.
  Extensions::SwitchLights(beams, true);
  if (areOn) blinking = StartRoutine(Extensions::AlternateLights(beams, secondsLit));
}

}
