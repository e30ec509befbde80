/*
 * Answers taps on bells, a light switch and a string of lamps. The alarm and the switch keep their
 * state in isOn and only show it here, while the lamps step through numbered patterns, some of
 * which run as routines. The other two play a state of their animator.
 */
#include "locations/hotel/signals.h"

#include "engine/animation/animator.h"
#include "extensions/behaviours/pictures/light_patterns.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom {

void TYCHotelAlarmSound::Show() {
  auto film = GetComponent<TYEObjectAnimation>();
  if (!Needs(film, "its pictures")) return;
  Rewind(film);
  if (isOn) film->PlayTheAnimation();
}

}

namespace Tillory::Custom::Hotel {

bool TYCLightSwitch::TurnLight() {
  if (!lightGO.IsAssigned()) return false;
  lightGO.Target()->SetActive(isOn);
  return true;
}

void TYCHotelLights::OnPointerUp(Sender, Vector2) {
  if (effectNum <= 0) return;
  // With an effectNum of 3 the taps give 1, 2, 0 and so on.
  curNum = (curNum + 1) % effectNum;
  YLightAnimation(curNum);
}

void TYCHotelLights::YLightAnimation(int cur) {
  enum { Dark, Lit, Alternating, Filling };
  // A pattern that still runs would go on changing the same lamps.
  StopAllRoutines();
  // Both moving patterns begin with all lamps dark. A number above Filling leaves the lamps as the
  // last pattern left them.
  if (cur <= Filling) SwitchLights(sprites, cur == Lit);
  if (cur == Alternating) StartRoutine(AlternateLights(sprites, 0.3f));
  if (cur == Filling) StartRoutine(FillAndEmptyLights(sprites, 0.1f, 0));
}

static void Play(const Component& prop, const char* state) {
  if (auto animator = prop.GetComponent<Animator>()) animator->Play(state);
}

void TYCAlarm::OnPointerUp(Sender, Vector2) { Play(*this, "ring"); }

void TYCBell::OnPointerUp(Sender, Vector2) { Play(*this, "bell"); }

}
