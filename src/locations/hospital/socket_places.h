#pragma once
#include "core/behaviour.h"
#include "core/sockets/socket.h"
#include "extensions/stacking/socket_veto.h"

// Each sits beside a socket and adds one small thing to it.
namespace Tillory::Custom {

// Who lies down loses their shampoo.
class TYCRemoveBedBubbles : public TYBehaviour {
 private:
  void OnStarted();
  void HandleAdd(Sender, TYDraggableObject& patient);
};

// What comes stands aside by so much, as fits its age: before a height chart.
class TYCSetCharacterInSocket : public TYBehaviour {
 public:
  Vector2 adultMaleOffset, adultFemaleOffset, teenMaleOffset, teenFemaleOffset, kidMaleOffset, kidFemaleOffset;
  Vector2 babyOffset;  // of boys; baby girls stay where they are

 private:
  void OnStarted();
  void HandleRecieve(TYSocket& socket, TYDraggableObject& toy);
};

// It notices only toys whose TYEDataHolder has certain numbers.
class TYCIgnoreObject : public Extensions::TYESocketVeto {
 public:
  std::vector<int32_t> ignoreList;
  bool acceptOnlyList = false;  // the list names those that it takes, and nothing else

 private:
  void OnStarted() { Guard(GetComponent<TYSocket>()); }
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

// Soon after the start, what lies in it and has one of these numbers in its TYEDataHolder leans as it should.
class TYCFixLoadRotate : public TYBehaviour {
 public:
  std::vector<int32_t> ids;

 private:
  Routine OnStarted();
};

// It takes all toys that lie below it from the beginning, also deep inside.
class TYCPutChildInSocket : public TYBehaviour {
 public:
  bool rotZero = false;  // only stored

 private:
  void OnStarted();
};

// Folded clothes lie on one another.
class TYCStackClothes : public Extensions::TYESocketVeto {
 public:
  float offsetY = 0;   // from one to the next; below 0 they overlap
  int32_t maxNum = 0;  // it takes one less

 private:
  Routine OnStarted();
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
  void HandleRecieve(Sender, TYDraggableObject& toy);
  void HandleRemove(Sender, TYDraggableObject& toy);
  void Add(TYDraggableObject& toy);
  void Rearrange();

  std::vector<Ref<TYDraggableObject>> list;  // the lowest first
};

}
