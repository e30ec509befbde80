/*
 * Keeps a table of problems by character, and lets medicines clear them. A medicine's event leads
 * to a handler that carries the number of its list, then to the character above the socket or
 * region, and by its identifier to TryCurePatient. The table is reached through Instance, and
 * without one a cure does nothing.
 */
#include "locations/preschool/patients.h"

#include "core/listen_once.h"
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"
#include "save/sharing.h"

namespace Tillory::Custom {

// ---- The patients

static constexpr float secondsUntilForgotten = 20;

void TYCPreschoolPatients::OnStarted() {
  // The first one stays, and a later one removes itself before it can take over Instance.
  if (Instance && Instance != *this) return Destroy(&object);
  Instance = *this;
}

int32_t TYCPreschoolPatients::CheckForPatient(int32_t id) const {
  auto found = patients.find(id);
  return found == patients.end() ? -1 : found->second;
}

void TYCPreschoolPatients::AddPatient(int32_t id, int32_t problem) {
  // emplace leaves a known entry as it is, so a second examination neither changes the problem nor
  // starts another timer.
  if (!patients.emplace(id, problem).second) return;
  if (problem == 0) StartRoutine(ResetPatient(id, secondsUntilForgotten));
}

bool TYCPreschoolPatients::TryCurePatient(int32_t id, int32_t solution) {
  auto patient = patients.find(id);
  if (patient == patients.end()) return false;
  // Any medicine succeeds on the healthy, and their timer runs on. Each entry thus gets one timer,
  // at the moment it becomes 0.
  if (patient->second == 0) return true;
  if (patient->second != solution) return false;
  patient->second = 0;
  StartRoutine(ResetPatient(id, secondsUntilForgotten));
  return true;
}

Routine TYCPreschoolPatients::ResetPatient(int32_t id, float time) {
  co_await Seconds(time);
  patients.erase(id);
}

// ---- The cures

// A medicine that comes back from another app is a new one.
void TYCPreschoolCures::OnStarted() {
  HearMedicines();
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCPreschoolCures::HearMedicines);
}

// This runs again after loads, over medicines that may have been heard before, so what it does to
// them must bear repeating.
void TYCPreschoolCures::HearMedicines() {
  Hear<1>(curesA);
  Hear<2>(curesB);
  Hear<3>(curesC);
  Hear<4>(curesD);
}

// The number is part of the handler's type, because the events pass only the toy and the place.
// With 2, a medicine cures problem 2 and leaves 3 alone.
template <int32_t solution>
void TYCPreschoolCures::Hear(const std::vector<Cure>& cures) {
  for (auto& [cure, subscription] : cures) {
    auto medicine = cure.GetTarget<TYDraggableObject>();
    if (!medicine) continue;
    switch (subscription) {
      case DelegateType::OnSocketReceive:
        ListenOnce(medicine->OnOverSocketRecieve, *this, &TYCPreschoolCures::HandleCure<solution>);
        break;
      case DelegateType::OnSocketEnter:
        ListenOnce(medicine->OnOverSocketEnter, *this, &TYCPreschoolCures::HandleCure<solution>);
        break;
      case DelegateType::OnHoverEnter:
        ListenOnce(medicine->OnOverHoverEnter, *this, &TYCPreschoolCures::HandleHoverCure<solution>);
        break;
    }
  }
}

static void CureWhoseItIs(const Component& region, int32_t solution) {
  auto character = region.GetComponentAbove<Extensions::TYECharacterController>();
  auto identifier = character ? character->Identifier() : nullptr;
  if (identifier && TYCPreschoolPatients::Instance)
    TYCPreschoolPatients::Instance->TryCurePatient(identifier->ID, solution);
}

template <int32_t solution>
void TYCPreschoolCures::HandleCure(Sender, TYSocket& socket) {
  CureWhoseItIs(socket, solution);
}

template <int32_t solution>
void TYCPreschoolCures::HandleHoverCure(Sender, TYHovering& region) {
  CureWhoseItIs(region, solution);
}

}
