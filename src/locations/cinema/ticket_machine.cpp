/*
 * Keeps the machine's small picture and the cinema's screen on the same film, and prints tickets.
 * Arrows and start all go through Choose(), which alone writes currentScreen.
 */
#include "locations/cinema/ticket_machine.h"

#include "core/pool/click_spawner.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "locations/cinema/screen.h"

namespace Tillory::Custom::Cinema {

void TYCCinemaTicketMachine::OnStarted() {
  leftButton->OnPointerDown.Add(*this, &TYCCinemaTicketMachine::HandleLeftMouseDown);
  rightButton->OnPointerDown.Add(*this, &TYCCinemaTicketMachine::HandleRightMouseDown);
  Choose(currentScreen);
}

void TYCCinemaTicketMachine::Choose(int index) {
  int count = static_cast<int>(Videos.size());
  if (!Needs(count > 0, "films")) return;
  // C++ keeps the sign in a remainder, so the count is added once more. With three films -1
  // becomes 2, and 3 becomes 0.
  currentScreen = (index % count + count) % count;
  auto& film = Videos[currentScreen];
  screen->sprite = film.Thumbnail;
  if (auto player = videoPlayer.GetTarget<TYCCinemaClipPlayer>(); Needs(player, "the screen"))
    player->Choose(film.Name, film.Thumbnail);
}

void TYCCinemaTicketMachine::OnPointerDown(Sender, Vector2) {
  constexpr Vector2 outOfSlot{0, -0.1f};
  auto spawner = spawnTicket->GetComponent<TYClickSpawner>();
  // When no ticket was made there is none to slide out, so sound and movement are left out, too.
  if (!Needs(spawner, "a spawner of tickets") || !spawner->GenerateNewItem()) return;
  StartRoutine(print.SlideOut(
      *spawner->SpawnedDraggable(),
      {.goal = ticketPlace->Position() + outOfSlot, .delay = 0.1f, .begins = [this] { PlaySound(spawnSound); }}));
}

}
