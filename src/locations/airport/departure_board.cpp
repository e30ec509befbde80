/*
 * Rolls rows of flaps out of view, swaps the times, flights and flags on them, and rolls them
 * back. The start and a tap both go through Roll, which runs CloseLetters as a routine. The
 * collider is off during the first half, so taps can't restart the roll before the texts have
 * changed.
 */
#include "locations/airport/departure_board.h"

#include "core/pick.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "engine/time/tween.h"

namespace Tillory::Custom::Airport {

static constexpr float flapSeconds = 0.5f;

static std::string TwoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

static std::string RandomTime() {
  std::string hour = TwoDigits(Random::Range(1, 23));
  return hour + ":" + TwoDigits(Random::Range(0, 59));
}

static std::string RandomFlight() {
  // The upper bounds are exclusive, so this gives one or two letters and two or three digits, such
  // as "KB 407".
  int letters = Random::Range(1, 3), digits = Random::Range(2, 4);
  std::string flight;
  while (letters-- > 0) flight += static_cast<char>('A' + Random::Range(0, 26));
  flight += ' ';
  while (digits-- > 0) flight += static_cast<char>('0' + Random::Range(0, 10));
  return flight;
}

void TYCAirportDepartureBoard::OnPointerDown(Sender, Vector2) { Roll(); }

void TYCAirportDepartureBoard::Roll() {
  StopAllRoutines();
  StartRoutine(CloseLetters());
}

Routine TYCAirportDepartureBoard::CloseLetters() {
  auto board = GetComponent<Collider>();
  if (board) SwitchOff(*board);
  Turn(-90);
  co_await Seconds(flapSeconds);
  // The flaps have had the full length of their tween to reach -90 degrees, so the change happens
  // while they are turned away.
  ChangeFlags();
  ChangeLetters();
  if (board) SwitchOn(*board);
  Turn(0);
}

void TYCAirportDepartureBoard::Turn(float tilt) {
  for (auto& row : objectsToRoll) {
    if (row) Tween::RotateTo(*row, {.value = Vector3(tilt, 0, 0), .time = flapSeconds});
  }
}

void TYCAirportDepartureBoard::ChangeLetters() {
  for (auto& label : timesText) {
    if (label) label->text = RandomTime();
  }
  for (auto& label : namesText) {
    if (label) label->text = RandomFlight();
  }
}

void TYCAirportDepartureBoard::ChangeFlags() {
  if (flags.size() < flagRenderers.size()) return ComplainOnce("it has fewer flags than places for them");
  // Drawing from a copy and erasing what was drawn keeps two places from getting the same entry of
  // flags. The size check above keeps the copy from running empty.
  auto left = flags;
  for (auto& place : flagRenderers) {
    auto drawn = left.begin() + PickPlace(left);
    if (place) place->sprite = *drawn;
    left.erase(drawn);
  }
}

}
