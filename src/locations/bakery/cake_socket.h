#pragma once
#include "core/response.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/stacking/socket_veto.h"

namespace Tillory::Custom {

class TYCBakeryCakeHandlerv2;

// The decorating table: whole cakes are stacked on it, each smaller than the one below, and decorations find their
// places on them. Its socket has room for two: the cake at the bottom, and what is just coming.
class TYCBakeryCakeSocket : public TYResponse {
 public:
  float distance = 0.5f;      // from one cake to the next
  float scaling = 1;          // of the lowest
  float scaleDiff = 0.3f;     // by which each is smaller
  int32_t maxCakeLevel = 2;   // so many on top of the lowest
  Ref<SpriteRenderer> plate;  // pale: where a cake that is held could go
  Ref<SpriteRenderer> cake1;

  Event<> OnCakeReceive;

  Ref<TYCBakeryCakeHandlerv2> BottomCake() const;
  bool CanStack(TYCBakeryCakeHandlerv2& cake) const;
  void ShowGhost(const SpriteRenderer& cake);
  void HideGhost();

 protected:
  void OnCreated() override;
  void OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& toy) override;

 private:
  bool Handle_DraggableInterogation(TYDraggableObject& toy, Vector2 position);
  Ref<TYSocket> PlaceFor(const TYDraggableObject& decoration) const;
  Vector2 HeightAndScale(int level) const;
};

namespace Bakery {

// Marks a free layer of a cake stand.
class TYCBakeryCakeSocketDummy : public Behaviour {};

}

// Its socket takes nothing but what has this in its name.
class TYCBigCakeSockets : public Extensions::TYESocketVeto {
 public:
  std::string ignore_Name = "BigCake";

 private:
  void OnCreated();
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

// The base of sockets that are too low for a tower of cakes.
class NoTowers : public Extensions::TYESocketVeto {
 protected:
  NoTowers() = default;
  void OnCreated();
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};
class TYCBakeryDontAcceptDecoratedCakes : public NoTowers {};
class TYCBakeryLifeMachineIgnoreCakes : public NoTowers {};

}
