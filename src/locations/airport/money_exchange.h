#pragma once
#include <array>

#include "core/behaviour.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/drawing/world_text.h"

namespace Tillory {
class Animator;
}
namespace Tillory::Core {
class TYClickableObject;
class TYClickSpawner;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}
namespace Tillory::Custom {
class TYCMallSoundManager;
}

namespace Tillory::Custom::Airport {

// Phones for play money. A button makes coins; one to three of them in the slot unlock the glass with their number, and
// a tap on that opens it. A fourth one comes out again. All places are local ones.
class TYCAirportMoneyExchange : public TYBehaviour {
 public:
  Ref<TYCMallSoundManager> giveMoneySound, getMoneyBackSound;
  Color offColor, onColor;  // of the numbers: the one that can be tapped blinks
  [[needed]] Ref<SpriteRenderer> number1, number2, number3;
  Ref<WorldText> eu, us, gb, japan;
  [[needed]] Ref<SceneObject> glass1, glass2, glass3;
  [[needed]] Ref<TYSocket> trashSocket;            // the slot
  [[needed]] Ref<Animator> animator;               // its states "Spawn" and "GiveBack" make a coin, "Unspawn" takes one
  [[needed]] Ref<TYClickableObject> moneySpawner;  // beside the spawner of the coins
  [[needed]] Ref<TYClickableObject> clickToMoney;  // the button
  Ref<SceneObject> pool;                           // only stored
  Ref<Extensions::TYEInstantiateParticleSystem> poofParticle, poofBack;
  Vector2 moneySpawnHere, moneyGiveBackHere;
  Vector3 moveToGlass1, moveToGlass2, moveToGlass3;  // open
  Vector3 moveBackToGlass1, moveBackToGlass2, moveBackToGlass3;
  [[needed]] Ref<TYClickSpawner> glassSpawner1, glassSpawner2, glassSpawner3;  // a phone behind each glass
  float xPosToStartSecondScroll = 0;  // there one copy of the running text is gone, and the other begins at tpTo
  Vector3 tpTo;
  Ref<WorldText> scrollingText1, scrollingText2;
  std::string translationKey;
  bool giveBack = false;

 private:
  // What stands in one of the three windows.
  struct Window {
    Ref<SceneObject> glass;
    Ref<SpriteRenderer> number;
    Ref<TYClickSpawner> phones;
    Vector3 open, shut;
    bool isOpen = false;
  };
  void OnStarted();
  void ShowRates();
  Routine ScrollTheText();
  void ClickToMoneyClick();
  Routine MakeCoin(bool isGivenBack);
  void DraggableEntered(Sender, TYDraggableObject& toy, Vector2);
  void SetCount(int count);
  Routine Blink(Ref<SpriteRenderer> number);
  void GlassClicked(TYClickableObject& glass, Vector2);
  void SpawnedPhone(TYClickSpawner& phones, TYDraggableObject&);
  void SetOpen(Window& window, bool isOpen);

  std::array<Window, 3> windows;
  int moneyCount = 0;
  RoutineHandle blinking;
};

}
