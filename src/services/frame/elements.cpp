/*
 * Gives the frame its tappable elements, its loading sign and the version text. A tap locks the
 * element and starts a tween, which calls OnCompleteAnimation at its end; that unlocks the element
 * and tells the listeners. CancelPunch unlocks it without telling them, and an end that still
 * arrives afterwards is ignored.
 */
#include "services/frame/elements.h"

#include "core/sound/sound_manager.h"
#include "core/start/game_information.h"
#include "engine/content/scenes.h"
#include "engine/time/tween.h"
#include "save/sharing.h"

namespace Tillory::Vessant {

static constexpr const char* tapPunch = "tap punch";

void UIClickable::OnPointerClick() {
  if (!_isClickable) return;
  _isClickable = false;
  // Taken before the tween changes the scale, so that CancelPunch can put it back. The lock above
  // keeps a second tap from storing a scale in mid-bounce.
  restingScale = transform.LocalScale();
  if (pressSound && Core::TYSoundManager::Instance()) Core::TYSoundManager::Instance()->Play(pressSound);
  // The end is tied to the method by its name, so both must be renamed together. Ignoring the time
  // scale lets buttons answer while the game's time stands still.
  Tween::ScaleFrom(object, {.value = Vector3{scale, scale, 1},
                            .time = 0.2f,
                            .name = tapPunch,
                            .oncomplete = "OnCompleteAnimation",
                            .ignoretimescale = true});
}

void UIClickable::OnCompleteAnimation() {
  if (std::exchange(_isClickable, true)) return;  // it was that of another one on this object
  OnClick();
  OnClickWithType(type);
  OnClickThis(*this);
}

void UIClickable::CancelPunch() {
  // Unlocked already means that no tap is under way, and then the scale is left alone.
  if (std::exchange(_isClickable, true)) return;
  Tween::Stop(object, {.name = tapPunch});
  transform.SetLocalScale(restingScale);
}

void UILoading::Show() {
  SetActive(true);
  StopAllRoutines();
  // Under a hidden parent the object stays inactive in spite of SetActive, and then no turning is
  // started.
  if (object.IsActive()) StartRoutine(Spin());
}

void UILoading::Hide() {
  StopAllRoutines();
  transform.SetEulerAngles({});
  SetActive(false);
}

Routine UILoading::Spin() {
  // Turns by 100 degrees a second and wraps at a full circle: 359 plus 2 goes on at 1.
  for (float angle = 0;; angle = std::fmod(angle + 100 * Clock::FrameSeconds(), 360.0f)) {
    transform.SetEulerAngles({0, 0, angle});
    co_await NextFrame();
  }
}

void UIVersion::OnCreated() {
  // The old instance has to be passed on before the next line overwrites it.
  KeepInPlaceOf(object, instance.Get());
  instance = *this;
}

Ref<InterfaceText> UIVersion::VersionText() {
  if (!versionText) versionText = GetComponentBelow<InterfaceText>();
  return versionText;
}

void UIVersion::ShowVersion() {
  auto build = RuntimeGameInformations::Instance();
  if (!build || !Needs(VersionText(), "versionText")) return;
  versionText->text = Text(build->Version(), build->BuildVersion(), build->OS(), build->OSVersion(), "s",
                           Core::TYSharing::sharingVersion);
}

void KeepInPlaceOf(SceneObject& object, const Component* predecessor) {
  object.transform.SetParent(nullptr);
  Scenes::Keep(object);
  if (predecessor) Destroy(&predecessor->object);
}

}
