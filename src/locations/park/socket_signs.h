#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"

// Pictures that show what lies in sockets.
namespace Tillory::Custom {

// Whether a socket is empty, holds something, or is full.
class TYCFrosk1ReceiveSprite : public TYBehaviour {
 public:
  RComponent rSocket, rSpriteRenderer;
  Ref<Sprite> empty, hasItem, full;  // one that isn't set changes nothing

 private:
  void OnStarted();
  void Show(TYSocket& socket, TYDraggableObject&);

  Ref<SpriteRenderer> spriteRenderer;
};

// How much lies in several sockets together.
class TYCFrosk1SocketCountSprite : public TYBehaviour {
 public:
  struct SocketCountSpriteItem {
    int32_t count = 0;
    Ref<Sprite> sprite;
  };

  Delegate OnSpriteChange;  // the sender is the sprite that shows now

  Ref<SpriteRenderer> spriteRenderer;
  std::vector<Ref<TYSocket>> sockets;
  std::vector<SocketCountSpriteItem> items;  // a count that isn't here changes nothing
  [[not_saved]] int32_t commonCount = 0;

 private:
  void OnStarted();
  void Count();
};

// Shuts a socket while the other sign shows a certain picture: all that lies there falls out.
class TYCFrosk1OnSpriteSetSocket : public TYBehaviour {
 public:
  [[needed]] Ref<TYCFrosk1SocketCountSprite> socketCountSprite;
  Ref<Sprite> spriteToDisable;
  Ref<TYSocket> socket;

  void DiscardAllCharacters(const Ref<TYSocket>& socket);  // they stand up first

 private:
  void OnStarted();
  void HandleSprite(Sender sprite);
};

}
