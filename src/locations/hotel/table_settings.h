#pragma once
#include "extensions/food/eating.h"
#include "extensions/stacking/socket_veto.h"

namespace Tillory::Core {
class TYConstantSpawner;
}

// How the restaurant's tables are laid.
namespace Tillory::Custom::Hotel {

// ---- Beside a socket: what it notices

// Plates alone, and what carries one.
class TYCPlateSocket : public Extensions::TYESocketVeto {
 private:
  void OnStarted() { Guard(GetComponent<TYSocket>()); }
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

// What can stand on a table: no people, no pets.
class TYCTableSocket : public Extensions::TYESocketVeto {
 private:
  void OnStarted() { Guard(GetComponent<TYSocket>()); }
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

// Some kinds of cutlery.
class TYCOnlySilverware : public Extensions::TYESocketVeto {
 public:
  bool plate = false;  // plates, too
  bool silverware = false;
  std::vector<Extensions::CulteryType> type;

 private:
  void OnStarted() { Guard(GetComponent<TYSocket>()); }
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

// ---- Above a spawner: what lies in its things

// The base of those that lay out what lies in the things of a spawner: one in the middle, the others around it.
class ContentArranger : public TYBehaviour {
 protected:
  ContentArranger() = default;
  virtual Ref<TYSocket> HolderOf(TYDraggableObject& toy) const = 0;  // or none
  virtual void BeginAnew(TYSocket& /*holder*/) const {}

 private:
  void OnStarted();
  void HandleSpawn(Sender sender, TYDraggableObject& toy);
  Routine YCheckSize(Ref<TYDraggableObject> toy, Ref<TYSocket> holder);
  void ResetInSocket(TYSocket& holder);

  Ref<TYConstantSpawner> spawner;
};

// Food on plates.
class TYCSetPlateSocket : public ContentArranger {
  Ref<TYSocket> HolderOf(TYDraggableObject& toy) const override;
};

// Crayons in glasses. The socket of such a glass has a machine that is called "PenHolder".
class TYCSetPenGlass : public ContentArranger {
  Ref<TYSocket> HolderOf(TYDraggableObject& toy) const override;
  void BeginAnew(TYSocket& holder) const override;
};

}
