#include "extensions/behaviours/pictures/light_patterns.h"

namespace Tillory::Extensions {

static void SwitchLight(const LightRow& row, size_t lamp, bool isOn) {
  if (lamp < row.size() && row[lamp]) row[lamp]->SetEnabled(isOn);
}

void SwitchLights(const LightRow& row, bool areOn) {
  for (size_t i = 0; i < row.size(); ++i) SwitchLight(row, i, areOn);
}

Routine ChaseLights(LightRow row, float litSeconds, float darkSeconds, float pauseSeconds) {
  while (!row.empty()) {
    for (size_t i = 0; i < row.size(); ++i) {
      SwitchLight(row, i, true);
      co_await Seconds(litSeconds);
      SwitchLight(row, i, false);
      if (darkSeconds > 0) co_await Seconds(darkSeconds);
    }
    if (pauseSeconds > 0) co_await Seconds(pauseSeconds);
  }
}

Routine AlternateLights(LightRow row, float seconds) {
  for (size_t lit = 0;; lit = 1 - lit) {
    for (size_t i = 0; i < row.size(); ++i) SwitchLight(row, i, i % 2 == lit);
    co_await Seconds(seconds);
  }
}

Routine FillAndEmptyLights(LightRow row, float stepSeconds, float fullSeconds) {
  return FillAndEmptyLights(std::move(row), stepSeconds, fullSeconds, stepSeconds, 0);
}

Routine FillAndEmptyLights(LightRow row, float fillingStep, float fullSeconds, float emptyingStep, float darkSeconds) {
  while (!row.empty()) {
    for (bool areOn : {true, false}) {
      float step = areOn ? fillingStep : emptyingStep;
      for (size_t i = 0; i < row.size(); ++i) {
        SwitchLight(row, i, areOn);
        if (step > 0) co_await Seconds(step);
      }
      if (!areOn) continue;
      if (fullSeconds < 0) co_return;
      co_await Seconds(fullSeconds);
    }
    if (darkSeconds > 0) co_await Seconds(darkSeconds);
  }
}

}
