#include "locations/home/media_props.h"

#include "core/sockets/socket.h"
#include "extensions/food/bottle.h"

namespace Tillory::Extensions {

void TYCHomeMachineLight::OnStarted() { HideLight(); }

void TYCHomeMachineLight::OnPointerDown(Sender, Vector2) {
  if (isBlocked) return;
  auto bottle = checkSocket->GetComponentBelow<TYEBottle>();
  bool isWrong = checkSocket->Count() == 0 || (bottle && bottle->scale >= 1);
  spriteRenderer->sprite = isWrong ? buttons.wrong : buttons.right;
  PlaySound(isWrong ? sounds.wrong : sounds.right, 1);
  isBlocked = true;
  CallLater("HideLight", lightLifetime);
}

void TYCHomeMachineLight::HideLight() {
  CancelCalls();
  isBlocked = false;
  if (spriteRenderer) spriteRenderer->sprite = nullptr;
}

}

namespace Tillory::Custom {

void TYCHomeTv::Play() { audioo->Play(); }

void TYCHomeTv::Stop() {
  if (audioo) audioo->Stop();
}

}
