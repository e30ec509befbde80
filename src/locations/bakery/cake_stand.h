#pragma once
#include "core/interactive.h"
#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "locations/bakery/pale_pictures.h"

namespace Tillory::Custom::Bakery {

class TYCCakeBuilderUpdated;

// A cake for the stands. It can be carried while it is on none, and is cut while it is on one: its slices take its
// decorations along.
class TYCCakeDecorHandler : public TYInteractive {
 public:
  [[needed]] Ref<TYSocket> topDecoration, leftDecoration, centerDecoration, rightDecoration;
  [[needed]] Ref<TYClickSpawner> spawner;       // of its slices
  [[needed]] Ref<TYClickableObject> clickable;  // a tap there cuts, on a stand
  int32_t totalSlices = -1;                     // counted as it is first picked up
  bool topDecorationLocked = false;             // another cake is on top of it

  bool IsFull() const { return spawner->itemsLeft == totalSlices; }
  int Type() const;                                                   // cakes of one type are stacked
  Ref<TYSocket> PlaceFor(const TYDraggableObject& decoration) const;  // or none
  void SetOnStand(bool isOnStand, bool isTop);
  void CutSlice();

 protected:
  void OnCreated() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender, Vector2) override { previews.Clear(); }

 private:
  void OnDisabled() { previews.Clear(); }
  void TogglePlate(bool isShown);
  bool IgnorePaperBagsInterogations(TYSocket& socket);
  void PressToCut();
  void Tap();
  void HandOverDecorations(Sender sender, TYDraggableObject& slice);
  void SendDecorationsHome();

  std::vector<Ref<TYCCakeBuilderUpdated>> stands;  // as it was picked up
  PalePictures previews;
};

// A stand for a tower of cakes of one type, each smaller than the one below. Decorations find their places on them, and
// a tap cuts the one on top: from then on until that one is gone the stand takes nothing. What it holds is all that it
// knows, so that it is the same after a restart.
class TYCCakeBuilderUpdated : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> socket;  // has room for one thing more than there are layers

  // Without what is just coming.
  std::vector<Ref<TYCCakeDecorHandler>> Cakes(const TYDraggableObject* coming = nullptr) const;
  std::vector<Ref<Transform>> FreeLayers(const TYCCakeDecorHandler& cake) const;  // none when it doesn't take it
  Ref<TYSocket> PlaceFor(const TYDraggableObject& decoration) const;              // or none
  void CutTop();

 private:
  void OnCreated();
  std::vector<Ref<Transform>> Layers() const;
  bool IsClosed(const std::vector<Ref<TYCCakeDecorHandler>>& cakes) const;
  bool Socket_DraggableIgnoreInterogations(TYDraggableObject& toy, Vector2 position);
  void Socket_OnReceivedObject(Sender sender, TYDraggableObject& toy);
  void Socket_OnRemovedObject(Sender sender, TYDraggableObject& toy);
  void Arrange();
};

}
