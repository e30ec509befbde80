#pragma once
#include "core/interactive.h"
#include "core/toys/tags.h"
#include "engine/drawing/sprite.h"

namespace Tillory::Extensions {

// Gives a toy another look in the hand, on the ground and in certain sockets: a book shows its cover, lies flat and
// stands on its shelf. A look without a picture changes nothing, and the root of a pile stays as it is.
class TYESpriteManager : public TYInteractive {
 public:
  bool setDragStateOnDestroy = false;  // when this component goes
  Ref<Sprite> onDrag;
  float onDragRotation = 0;
  bool setGroundStateOnDestroy = false;
  Ref<Sprite> onGround;
  float onGroundRotation = 0;
  Ref<Sprite> inSocket;
  float inSocketRotation = 0;
  std::vector<TYTagsDefinitions::SensitiveType> sockets;  // and hover regions, that show inSocket
  bool noStackInGivenSockets = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnBeforeSocketReceive(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverHoverUp(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnStarted();
  void DestroyHandler();
  void OnDestroyed();
  bool IsListed(const TYTagsDefinitions::SensitiveType& tag) const;
  void ShowInSocket();
  void AllowStacking(bool allowed);
  void SetMainSprite(const Ref<Sprite>& newSprite, float newRotation, bool updateColliders = true);
};

}
