#pragma once
#include "core/interactive.h"

namespace Tillory::Extensions {

// A ladle of soup. It is there only while it is held; let go over a plate, it fills that.
class TYESoupLaddle : public TYBehaviour {
 public:
  Ref<SceneObject> soupSprite;  // the pot's

 private:
  void OnCreated();
  void Released() { Destroy(&object); }
};

// A pot of soup: a press puts a ladle of it into the finger, until it is empty.
class TYESoupLaddleSpawner : public TYInteractive {
 public:
  Ref<SceneObject> soupSprite;  // its first two children show the soup, and are off when there is none
  Ref<SceneObject> laddleTemplate;
  int32_t soupSpriteScale = 20;  // a ladle takes one in so many of what is left

  Ref<SceneObject> soupInstance() const { return lastSoup; }
  Ref<SceneObject> laddleInstance() const { return lastLadle; }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();

  Ref<SceneObject> lastSoup, lastLadle;
};

// A portion of a pot's soup, a little below its holder. It shows even if it was the pot's last one.
SceneObject& CopySoup(SceneObject& soup, Transform& holder, Vector3 scale);

}
