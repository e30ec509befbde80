#pragma once
#include <unordered_map>

#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Custom {

// Remembers what the health check has found, by the identifiers of those whom it has examined: 0 is healthy. Who is
// healthy is forgotten after a while, and may have something else the next time.
class TYCPreschoolPatients : public TYBehaviour {
 public:
  static inline Ref<TYCPreschoolPatients> Instance;

  int32_t CheckForPatient(int32_t id) const;          // -1 when nothing is known
  void AddPatient(int32_t id, int32_t problem);       // unless something is known
  bool TryCurePatient(int32_t id, int32_t solution);  // true when they are healthy now, or were

 private:
  void OnStarted();
  Routine ResetPatient(int32_t id, float time);

  std::unordered_map<int32_t, int32_t> patients;
};

// Knows which medicine helps against what. It cures whoever it is brought to.
class TYCPreschoolCures : public Behaviour {
 public:
  enum class DelegateType { OnSocketReceive, OnSocketEnter, OnHoverEnter };
  struct Cure {
    RComponent cure;  // the medicine, a toy
    DelegateType subscription = DelegateType::OnSocketReceive;
  };
  std::vector<Cure> curesA, curesB, curesC, curesD;  // against 1, 2, 3 and 4

 private:
  void OnStarted();
  void HearMedicines();
  template <int32_t solution>
  void Hear(const std::vector<Cure>& cures);
  template <int32_t solution>
  void HandleCure(Sender medicine, TYSocket& socket);
  template <int32_t solution>
  void HandleHoverCure(Sender medicine, TYHovering& region);
};

// Says which medicine it stands on.
class TYCPreschoolMedicine : public TYBehaviour {
 public:
  enum class MedicineType { A, B, C, D };
  MedicineType medicineType = MedicineType::A;
};

}
