/*
 * Runs a till and a computer by counting taps. At the till, clickSum decides when a tap opens the
 * drawer, and canChange locks it while the drawer moves and while a bill lies in the socket of a
 * shut till. The computer counts taps on its keyboard and goes round its list of screens.
 */
#include "locations/hotel/reception_desk.h"

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"

namespace Tillory::Custom::Hotel {

// ---- The till

constexpr float drawerShutX = 17.279f, drawerOpenX = 17.091f;  // local

void TYCHotelRegister::OnStarted() {
  auto tray = spawner->spawnTarget;
  socket = tray ? tray->GetComponent<TYSocket>() : nullptr;
  if (Needs(socket, "a socket at its spawner's spawnTarget"))
    socket->OnRemovedObject.Add(*this, &TYCHotelRegister::Socket_OnRemovedObject);
  // Only the very first start sets the count; later ones keep it. With nrOfClicks at 3, taps lead
  // from -1 to 0, 1, 2 and 3, so the fourth one opens the drawer.
  if (!std::exchange(firstStart, true)) clickSum = -1;
  canChange = !isOpen || !socket || socket->Toys().empty();
  if (auto drawer = door.Target()) {
    drawer->transform.SetLocalPosition({isOpen ? drawerOpenX : drawerShutX, drawer->transform.LocalPosition().y, 0});
  }
  ChangeSprite(isOpen);
}

void TYCHotelRegister::OnPointerDown(Sender, Vector2) {
  if (!canChange) return;
  ++clickSum;
  if (!isOpen && clickSum != nrOfClicks) return;
  isOpen = !isOpen;
  PlaySound(isOpen ? openSound : closeSound);
  StartRoutine(YMove());
  if (isOpen) {
    // The tap that shuts the drawer raises this to -1, so the next opening takes as many taps as
    // the first.
    clickSum = -2;
  } else {
    PlaySound(billSpawn);
    Print();
  }
}

void TYCHotelRegister::Print() {
  // The order matters: a new bill is made only when the socket is there and empty. Without a
  // custom angle the work ends there.
  if (!spawner || !socket || !socket->Toys().empty() || !spawner->GenerateNewItem() || !spawnCustomAngle) return;
  auto bill = socket->FirstToy();
  if (auto pictures = bill ? bill->Sprites() : nullptr) pictures->transform.SetLocalAngle(customAngle);
}

Routine TYCHotelRegister::YMove() {
  canChange = false;
  if (auto drawer = door.Target()) {
    float y = drawer->transform.LocalPosition().y;
    // The drawer has to be visible while it slides, even when it is shutting; it is hidden only at
    // the end.
    ChangeSprite(true);
    co_await MoveLocalTo(drawer, {isOpen ? drawerOpenX : drawerShutX, y}, 1 / 6.f);
    ChangeSprite(isOpen);
  }
  // Shut with a bill in the socket, the till stays locked until Socket_OnRemovedObject.
  canChange = isOpen || !socket || socket->Toys().empty();
}

void TYCHotelRegister::ChangeSprite(bool isShown) {
  if (auto drawer = door.Target()) drawer->SetActive(isShown);
}

// ---- The computer

void TYCComputer::OnStarted() {
  SetScreen();
  keyboard->OnPointerUp.Add(*this, &TYCComputer::HandleClick);
}

void TYCComputer::HandleClick() {
  if (++clickNum < numClick) return;
  clickNum = 0;
  NextScreen();
}

void TYCComputer::NextScreen() {
  if (!Needs(screens, "screens")) return;
  curScreen = (curScreen + 1) % static_cast<int32_t>(screens.size());
  SetScreen();
}

void TYCComputer::SetScreen() {
  // A number outside the list leaves the picture as it is.
  if (screen && curScreen >= 0 && curScreen < std::ssize(screens))
    screen->sprite = screens[static_cast<size_t>(curScreen)];
}

}
