#pragma once
#include "core/response.h"
#include "extensions/characters/character_kinds.h"

namespace Tillory::Custom {

// Its socket is drawn further in front or behind, by the size of who came last: a ball pit.
class TYCMallSocketOrderByCharacter : public TYResponse {
 public:
  struct Item {
    CharacterBodyType body = CharacterBodyType::Adult;
    int32_t order = 0;
  };

  int32_t defaultOrder = 11;
  std::vector<Item> items;

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& toy) override;
};

// Each toy has a place of its own in the socket, by its name; all others fall out again. The places lie below it.
class TYCMallSocketPositions : public TYResponse {
 public:
  struct Item {
    std::string name;  // of a toy; in childs, of one of its pictures
    Ref<Transform> position;
    std::vector<Item> childs;
    Vector2 offset;  // how such a picture lies again when its toy has left
    Vector3 rotation;

    void Attach(TYDraggableObject& toy) const;
    void Remove(TYDraggableObject& toy) const;
  };

  std::vector<Item> items;

  Item Contains(const TYDraggableObject& toy) const;  // an empty one when it has no place

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& toy) override;

 private:
  Routine OnStarted();
};

// Its socket has one order while it is empty, and another with something in it: a cot.
class TYCMallSocketSortOrder : public TYResponse {
 public:
  int32_t defaultSortOrder = 0;
  int32_t onReceiveSortOrder = 0;

  void SetReceivedSortingOrder();  // unless a toy is there already
  void SetDefaultSortingOrder();   // unless it has more than one child

 protected:
  void OnBeforeReceivedObject(TYSocket&, TYDraggableObject&) override { SetReceivedSortingOrder(); }
  void OnRemovedObject(TYSocket&, TYDraggableObject&) override { SetDefaultSortingOrder(); }

 private:
  void OnStarted();
  void SetOrder(int order);
};

}
