/*
 * Takes photographs of the riders of a big wheel. When the wheel's animation plays, the handler
 * has the lowest cart take a picture, if it carries a character and has none yet, and the cart
 * numbered before it gives up its own. The carts enter themselves by number in a shared map,
 * through which they are found. After a load, carts and handler connect again.
 */
#include "locations/park/wheel.h"

#include "core/listen_once.h"
#include "core/sockets/socket.h"
#include "extensions/behaviours/motion/anim.h"
#include "extensions/characters/character_controller.h"
#include "save/sharing.h"

namespace Tillory::Custom {

static Ref<TYCFrosk1WheelCart> FindCart(int32_t number) {
  // Looks up with find, as operator[] would add an empty entry for a missing number and so raise
  // the size that the loops count up to.
  auto found = TYCFrosk1WheelCart::carts.find(number);
  return found == TYCFrosk1WheelCart::carts.end() ? nullptr : found->second;
}

// ---- All of them

void TYCFrosk1WheelCart::TriggerMakeCapture() {
  int32_t lowest = GetLowerCartIndex();
  if (auto cart = FindCart(lowest)) cart->MakeCapture();
  // Of 8 carts, 2 is cleared when 3 is lowest, and 7 when 0 is. It can then be photographed afresh
  // at its own turn.
  if (auto next = FindCart(GetPreviousIndexOf(lowest))) next->RemoveCapture();
}

int32_t TYCFrosk1WheelCart::GetLowerCartIndex() {
  // At equal height the lower number wins. An empty map also gives 0, for which FindCart then
  // returns null.
  int32_t lowest = 0;
  for (int32_t i = 1; i < std::ssize(carts); ++i) {
    auto cart = FindCart(i), other = FindCart(lowest);
    if (cart && (!other || cart->WorldPositionY() < other->WorldPositionY())) lowest = i;
  }
  return lowest;
}

int32_t TYCFrosk1WheelCart::GetPreviousIndexOf(int32_t index) {
  return index == 0 ? static_cast<int32_t>(carts.size()) - 1 : index - 1;
}

std::vector<Ref<Sprite>> TYCFrosk1WheelCart::Captures() {
  std::vector<Ref<Sprite>> pictures;
  for (int32_t i = 0; i < std::ssize(carts); ++i) {
    if (auto cart = FindCart(i); cart && cart->HasCapture()) pictures.push_back(cart->Capture());
  }
  return pictures;
}

// ---- One

void TYCFrosk1WheelCart::OnStarted() {
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCFrosk1WheelCart::Init);
  Init();
}

void TYCFrosk1WheelCart::OnDestroyed() {
  // Another cart may have entered itself under this number in the meantime, and its entry must
  // stay.
  if (FindCart(number) == *this) carts.erase(number);
}

Ref<TYSocket> TYCFrosk1WheelCart::Socket() {
  if (!socket) FillFromCildren(socket);
  return socket;
}

bool TYCFrosk1WheelCart::HasCharacter() {
  // The character is looked for below the socket's parent, so one that sits beside the socket is
  // found as well.
  auto around = Socket() ? socket->transform.Parent() : nullptr;
  return around && around->GetComponentBelow<TYECharacterController>(true);
}

void TYCFrosk1WheelCart::MakeCapture() {
  auto camera = rCamera.GetTarget<TYCFrosk1WheelRoomCapture>();
  if (!HasCharacter() || HasCapture() || !Needs(camera, "rCamera")) return;
  // The camera must be at this cabin before it takes the picture.
  TakeCamera();
  capture = camera->Capture();
}

void TYCFrosk1WheelCart::TakeCamera() {
  constexpr float below = 2.452f;
  if (auto camera = rCamera.GetTarget<TYCFrosk1WheelRoomCapture>())
    camera->SetWorldPosition(WorldPosition() - Vector2{0, below});
}

// ---- The wheel

void TYCFrosk1WheelRoomCameraHandler::OnStarted() {
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCFrosk1WheelRoomCameraHandler::OnAfterLoad);
  OnAfterLoad();
}

void TYCFrosk1WheelRoomCameraHandler::OnAfterLoad() {
  // Looked up again only if the wheel it knew is gone.
  if (!wheel) wheel = rWheel.GetTarget<TYCMallAnim>();
  if (wheel) ListenOnce(wheel->OnPlayAnimation, *this, &TYCFrosk1WheelRoomCameraHandler::Wheel_OnPlayAnimation);
}

}
