#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/response.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::Street {

// A book of the library's sign. Its heights are local ones.
class TYCStreetLibrarySignBook : public TYBehaviour {
 public:
  Vector2 newPositions;  // where it halts on each way, and where it ends below
  float speed = 0;       // units a second

  void MoveDown() { MoveTo(newPositions.x, "MoveDown2"); }
  void MoveDown2() { MoveTo(newPositions.y, ""); }
  void MoveUp() { MoveTo(newPositions.x, "MoveUp2"); }
  void MoveUp2() { MoveTo(startPos, ""); }

 private:
  void OnStarted();
  void MoveTo(float height, const char* next);

  float startPos = 0;
};

// A tap sends its books down one after the other, and up again in the opposite order.
class TYCStreetLibrarySign : public TYInteractive {
 public:
  std::vector<Ref<TYCStreetLibrarySignBook>> books;
  float waitBetweenBooks = 0;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine MoveBooks();
};

// A row of books: the one under the finger pops up.
class TYCStreetBookLift : public TYInteractive {
 public:
  float height = 0, time = 0;
  float waitTime = 0;  // how long it stays up
  Ref<AudioClip> sound;
  [[needed]] std::vector<Ref<Transform>> books;

 protected:
  void OnPointerDown(Sender, Vector2 position) override { StartRoutine(Move(position)); }
  void OnPointerDrag(Sender, Vector2 position) override { StartRoutine(Move(position)); }

 private:
  void OnStarted();
  Routine Move(Vector2 finger);

  std::vector<float> initPoses;
  OwnSound soundAC{*this, sound};
};

// Beside a seat: who sits there with a magic book sees what it is about.
class TYCStreetBookChangePoster : public TYResponse {
 public:
  RSceneObject elphantPoster, witchPoster;

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& reader) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& reader) override;

 private:
  void LeftReceive(Sender sender, TYDraggableObject& book);
  void CheckBook(TYDraggableObject& book);
  void ChangePoster(int bookIndex);

  Ref<TYSocket> accSocket;
};

// Holds library cards alone. The first child of a card has two looks: lying about, and held here.
class TYCStreetCardHolder : public TYResponse {
 protected:
  void OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& card) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& card) override;
};

// Shows a green lamp for a library card that is held over it, and a red one for all else.
class TYCStreetCardReader : public TYResponse {
 public:
  [[needed]] Ref<SpriteRenderer> greenLight, redLight;
  Ref<Extensions::TYEInstantiateParticleSystem> inst;  // or else the first one on it or below
  Ref<AudioClip> greenSound, redSound;

 protected:
  void OnDraggableEnterOverMe(TYSocket& socket, TYDraggableObject& card, Vector2 position) override;

 private:
  void OnStarted();
  void LightLamp(bool green);
  void ShutLights();
};

// Puts the first thing that has found no place of its own onto the first one that has a picture.
class TYCStreetNewspaperHolder : public TYResponse {
 public:
  std::vector<Ref<Transform>> positions;

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& paper) override;

 private:
  bool hasPos = false;
};

// A tap on the monitor switches it, one on the keyboard shows any of its screens.
class TYCStreetPC : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> monitor, keyboard;
  [[needed]] std::vector<Ref<SceneObject>> screens;
  bool justShake = false;  // the monitor shakes, and stays as it is

 private:
  void OnStarted();
  void ClickedMonitor();
  void ClickedKeyboard();
  void ChangeScreen();

  bool isOn = false;
  size_t index = 0;
};

}
