#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {
class TYClickableObject;
class TYClickSpawner;
}

namespace Tillory::Custom {

// A cash machine: some taps on its keys are the code, taps on its screen choose an amount, and one more key pays out.
class TYCMallAtm : public TYBehaviour {
 public:
  enum class State { locked, unlocked, finish };
  struct Buttons {
    Ref<TYClickableObject> clickable;
    int32_t clickToUnlock = 0;
    float resetDelay = 0;  // left alone for so many seconds it locks; 0 is never
    int32_t clickCount = 0;
    std::vector<Ref<SpriteRenderer>> asterisk;  // one shows for each tap

    bool Click();  // true when the code is complete
    void ResetClickCount();
  };
  struct Screen {
    Ref<TYClickableObject> clickable;
    Ref<Sprite> locked;
    std::vector<Ref<Sprite>> sum;
    std::vector<Ref<Sprite>> finish;  // in turn, while it pays
    int32_t counter = 0;              // which amount

    Ref<Sprite> Click();
    Ref<Sprite> Amount() const;
  };
  struct Sounds {
    Ref<AudioClip> pin, finish;
    float volume = 0;  // only stored
  };

  Ref<TYClickSpawner> spawner;
  [[needed]] Ref<SpriteRenderer> atm;  // the screen
  State state = State::locked;
  float animDelay = 1;  // seconds between the steps of paying
  Buttons buttons;
  Screen screen;
  Sounds sounds;

  void Finish();
  void SetSprite(const Ref<Sprite>& sprite);

 private:
  void OnStarted();
  void HandleKeypad();
  void HandleScreen();
  Routine PayOut();
  void LockWhenIdle();
  void Lock();
};

}
