#include "extensions/household/wash_basin.h"

#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

// Water that was left running into something is shut by now.
void TYCPreschoolTap::OnStarted() {
  if (auto filler = GetComponentAbove<Extensions::TYEWaterFiller>())
    Show(filler->isPlaying && !filler->socket->FirstToy());
}

void TYCPreschoolTap::OnPointerDown(Sender, Vector2) {
  auto picture = GetComponent<SpriteRenderer>();
  Show(picture && picture->sprite != onSprite);
}

void TYCPreschoolTap::Show(bool isOn) {
  if (auto picture = GetComponent<SpriteRenderer>()) picture->sprite = isOn ? onSprite : offSprite;
}

}

namespace Tillory::Custom::Preschool {

Routine TYCPreschoolSinkSound::OnStarted() {
  if (!waterFiller) {
    auto clickable = GetComponent<TYClickableObject>();
    if (clickable) clickable->OnPointerDown.Add(*this, &TYCPreschoolSinkSound::HandlePointerDown);
    co_return;
  }
  waterFiller->OnStartParticle.Add(*this, &TYCPreschoolSinkSound::PlaySound);
  waterFiller->OnStopParticle.Add(*this, &TYCPreschoolSinkSound::StopSound);
  co_await EndOfStart();
  if (waterFiller && waterFiller->particle && waterFiller->particle->IsPlaying()) PlaySound();  // it was left running
}

void TYCPreschoolSinkSound::HandlePointerDown() {
  if (socket && !socket->FirstToy()) audioController.IsPlaying() ? StopSound() : PlaySound();
}

}
