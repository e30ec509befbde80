#pragma once
#include "core/interactive.h"
#include "core/toys/tags.h"
#include "engine/drawing/sprite_renderer.h"

// Toys that look different in some sockets: an umbrella folds in its stand, a scarf hangs down from its peg.
namespace Tillory::Extensions {

// Changes its first picture, until it is picked up.
class TYEChangeStateInSocket : public TYInteractive {
 public:
  struct IntarectedSocketsAndSprites {
    TYTagsDefinitions::SensitiveType socketTag;
    Ref<Sprite> stateInSocket;
  };

  [[needed]] Ref<Sprite> defaultSprite;
  std::vector<IntarectedSocketsAndSprites> states;  // of two for one tag the later one counts

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnStarted();
  void Show(const Ref<Sprite>& sprite);
  void Refit();
};

// Shows other objects in place of its usual one, while it is in the socket.
class TYESceneObjectSwapInSocket : public TYInteractive {
 public:
  struct SwapModule {
    TYTagsDefinitions::SensitiveType socketTag;
    Ref<SceneObject> sceneObject;
  };

  [[needed]] Ref<SceneObject> defaultSceneObject;
  bool preview = false;  // also while it is held over the socket
  std::vector<SwapModule> modules;

  void Reset();
  void Set(TYSocket& socket, bool preview);
  void AfterSet();  // fingers and floors meet it where its pictures are now

 protected:
  void OnCreated() override;
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;
};

}
