/*
 * Runs the props at the museum's entrance, where a press changes a small piece of state and a
 * second step shows it. Buttons that have pictures of their own are asked for their state, since a
 * press on them may have been ignored; others are simply toggled. The skylight compares three such
 * buttons with the position of its blind, and the double door steps through its pictures while it
 * controls the reach of what hangs on the other leaf.
 */
#include "locations/museum/entrance.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/pick.h"
#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "engine/effects/particle_system.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

// A press has changed it. One with pictures is what they show: they ignore a press on their way.
static bool IsOnNow(const Ref<TYClickableObject>& button, bool wasOn) {
  auto pictures = button->GetComponent<Extensions::TYEClickObjectAnimation>();
  return pictures ? pictures->IsOpen() : !wasOn;
}

void TYCMuseumTicketMachine::OnPointerDown(Sender, Vector2) {
  constexpr int clicksNeeded = 3;
  if (++numClicked < clicksNeeded) return;
  numClicked = 0;
  PlaySound(ticket);
  spawner->GenerateNewItem();
}

// ---- The sale

void TYCMuseumSaleStand::OnStarted() {
  salePercentage3D->SetSortingLayerName("S_INTERACTIVE");
  salePercentage3D->sortingOrder = 13;
}

void TYCMuseumSaleStand::OnPointerDown(Sender, Vector2) {
  sale += 10;
  // From 90 the sum is 100, and a tenth of that starts the round again at 10.
  if (sale >= 100) sale /= 10;
  salePercentage3D->text = Text(sale / 10, "0%");
}

// ---- The banners

void TYCMuseumChangeBanner::ChangingBanners() {
  // Up to two pictures are struck from the choice, so three different ones leave at least one to
  // pick.
  if (availableList.size() < 3) return ComplainOnce("it needs three pictures");
  auto change = [&](const RSceneObject& banner, const Ref<Sprite>& other) -> Ref<Sprite> {
    auto object = banner.Target();
    auto renderer = object ? object->GetComponent<SpriteRenderer>() : nullptr;
    if (!renderer) return nullptr;
    auto choice = availableList;
    // Without the picture that hangs there now, the press is sure to change the banner; without
    // the other banner's, the two differ.
    std::erase(choice, renderer->sprite);
    std::erase(choice, other);
    return renderer->sprite = Pick(choice);
  };
  // The left banner is changed first, and its new picture is then barred from the right one.
  change(rightSceneObject, change(leftSceneObject, nullptr));
}

// ---- The chandelier

void TYCMuseumChandelier::OnStarted() {
  audioo.SetVolume(soundPower);
  TapSwitch::OnStarted();
}

void TYCMuseumChandelier::Show() {
  for (auto& flame : GetComponentsBelow<ParticleSystem>()) PlayOrStop(flame, isOn);
}

// ---- The taxi

void TYCMuseumCar::OnStarted() {
  taxiDoor->OnPointerDown.Add(*this, &TYCMuseumCar::HandleDoorOpening);
  // The two negations cancel out: a door without pictures keeps its stored state, and one with
  // pictures reports its own.
  isOpened = IsOnNow(taxiDoor, !isOpened);  // nothing has changed it
  OpenSeat();
}

void TYCMuseumCar::HandleDoorOpening() {
  isOpened = IsOnNow(taxiDoor, isOpened);
  OpenSeat();
}

void TYCMuseumCar::OpenSeat() {
  if (auto seat = socket->GetComponent<BoxCollider>()) seat->SetEnabled(isOpened);
}

void TYCMuseumTaxi::OnStarted() {
  auto sign = GetComponentBelow<SpriteRenderer>(true);
  // The flag is not kept apart from the picture, so it is read back from the sign before the base
  // class starts.
  isOn = sign && sign->sprite == onButton;
  TapSwitch::OnStarted();
}

void TYCMuseumTaxi::Show() {
  if (auto sign = GetComponentBelow<SpriteRenderer>(true)) sign->sprite = isOn ? onButton : offButton;
}

// ---- The skylight

void TYCMuseumOpenWindow::OnStarted() {
  button1->OnPointerDown.Add(*this, &TYCMuseumOpenWindow::HandleButton1);
  button2->OnPointerDown.Add(*this, &TYCMuseumOpenWindow::HandleButton2);
  button3->OnPointerDown.Add(*this, &TYCMuseumOpenWindow::HandleButton3);
  // A set flag means that the blind was stored on its way. It is placed at its goal at once, with
  // its own z kept.
  if (!std::exchange(animationIsPlaying, false)) return;
  window->transform.SetPosition({Goal(), window->transform.Position().z});
}

void TYCMuseumOpenWindow::HandleButton1() {
  hasBeenClick1 = IsOnNow(button1, hasBeenClick1);
  PlayAnimation();
}

void TYCMuseumOpenWindow::HandleButton2() {
  hasBeenClick2 = IsOnNow(button2, hasBeenClick2);
  PlayAnimation();
}

void TYCMuseumOpenWindow::HandleButton3() {
  hasBeenClick3 = IsOnNow(button3, hasBeenClick3);
  PlayAnimation();
}

void TYCMuseumOpenWindow::PlayAnimation() {
  // At rest exactly one of the two is true. If both are, the blind has to rise; if neither is, it
  // has to come down. Otherwise this press makes no difference to it.
  if (isDown != CheckIfAllOn()) return;
  isDown = !isDown;
  // isDown has changed already, so the new run heads for the other end from wherever the old one
  // stopped.
  StopAllRoutines();
  StartRoutine(MovingAnimation());
}

Routine TYCMuseumOpenWindow::MovingAnimation() {
  animationIsPlaying = true;
  co_await MoveTo(window, Goal(), 2);
  animationIsPlaying = false;
}

// ---- The double door

void TYCMuseumRightDoorFix::OnStarted() {
  // Four pictures give 3 for an open door and 0 for a shut one. The list must hold at least one
  // entry, as Show reads the one at this index.
  curr = isOpen ? static_cast<int32_t>(doorSceneobjects.size()) - 1 : 0;
  Show(curr);
  SetContentsWithinReach(isOpen);
}

void TYCMuseumRightDoorFix::OnPointerDown(Sender, Vector2) {
  isOpen = !isOpen;
  StopAllRoutines();
  StartRoutine(ChangeSceneObjects());
}

Routine TYCMuseumRightDoorFix::ChangeSceneObjects() {
  constexpr float frameSeconds = 0.1f;
  // A closing door puts its contents out of reach before the first step, an opening one frees them
  // only after its last picture.
  if (!isOpen) SetContentsWithinReach(false);
  int end = isOpen ? static_cast<int>(doorSceneobjects.size()) - 1 : 0;
  // The walk begins at the picture shown now, so a press at picture 2 of an opening door leads
  // back over 1 to 0.
  while (curr != end) {
    co_await Seconds(frameSeconds);
    Show(curr + (isOpen ? 1 : -1));
  }
  co_await Seconds(frameSeconds);
  if (isOpen) SetContentsWithinReach(true);
}

void TYCMuseumRightDoorFix::Show(int frame) {
  curr = frame;
  for (int i = 0; i < std::ssize(doorSceneobjects); ++i) {
    if (auto& each = doorSceneobjects[static_cast<size_t>(i)]) each->SetActive(i == frame);
  }
  auto& shown = doorSceneobjects[static_cast<size_t>(frame)];
  auto picture = shown ? shown->GetComponent<SpriteRenderer>() : nullptr;
  auto box = GetComponent<BoxCollider>();
  if (!picture || !box) return;
  box->SetSize(picture->Bounds().size);
  // The offset is relative to the door: a picture centred at x = 5 on a door at x = 4 gives 1.
  box->SetOffset(Vector2(picture->Bounds().center) - WorldPosition());
}

void TYCMuseumRightDoorFix::SetContentsWithinReach(bool isWithinReach) {
  for (int i = 0; i < otherDoor->NumOfChilds(); ++i)
    SetWithinReach(otherDoor->transform.Child(i).object, isWithinReach);
}

}
