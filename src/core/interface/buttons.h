#pragma once
#include <map>

#include "core/start/general_game_manager.h"
#include "engine/interface/control.h"
#include "engine/interface/image.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {

// A button over the game. It comes and goes with the rooms, and whoever listens to its kind hears its clicks.
class TYInterfaceButton : public Behaviour {
 public:
  enum class ButtonType : uint8_t { Home, Characters, Settings, Reset, Gift, CrossPromo, Map };
  // HideInMain: in the title. HideInGame: everywhere else.
  enum class HideMoment { None, HideInMain, HideInGame };

  ButtonType buttonType = ButtonType::Home;
  bool hideAtStart = true;
  HideMoment hideMoment = HideMoment::HideInMain;
  Ref<AudioClip> pressSound;
  std::vector<ControlCall> pointerDown, pointerUp, pointerClick;
  Event<TYInterfaceButton&> OnPressed, OnReleased, OnClicked;  // each after the calls of its list

  template <class T, class Method>
  static void SubscribeToClick(ButtonType type, T& target, Method method) {
    clickEvents[type].Add(target, method);
  }
  template <class T, class Method>
  static void UnsubscribeToClick(ButtonType type, T& target, Method method) {
    clickEvents[type].Remove(target, method);
  }
  int PointerId() const { return pointerId; }  // of the last finger on it

 private:
  void OnStarted();
  void RoomChanged(TYGeneralGameManager::RoomInformations& room);
  static Routine EndFrame(Ref<TYInterfaceButton> button, bool isStartRoom);
  void OnPointerDown(const Pointer& pointer);
  void OnPointerUp(const Pointer& pointer);
  void OnPointerClick(const Pointer& pointer);

  static inline std::map<ButtonType, Event<TYInterfaceButton&>> clickEvents;
  int pointerId = -1;
};

// A plain button that tells what it is for.
class UIButton : public Behaviour {
 public:
  enum class Type { Answer, Close, TryAgain, CrossPromo, Other };

  Type type = Type::Answer;
  Event<> OnMouseDown, OnClick;
  Event<Type> OnMouseDownThis, OnClickThis;

 private:
  void OnPointerDown();
  void OnPointerClick();
};

// What the buttons over the game call, wherever the game and its rooms are in the scene.
class [[not_saved]] GameCommands : public Behaviour {
 public:
  void GoToTitle();
  void ResetGame();
};

}

namespace Tillory {

// A button that has to be held, for what must not happen by chance.
class LongPressButton : public Core::TYBehaviour {
 public:
  float triggerTime = 1;
  std::vector<ControlCall> longPress;
  Ref<Image> gauge;  // fills while it is held; may be none
  Delegate onLongPress, onPointerDown, onPointerUp;

  float GetHoldTime() const { return static_cast<float>(Clock::Now() - time); }
  float GetProgress() const { return GetHoldTime() / triggerTime; }

 private:
  void OnPointerDown();
  void OnPointerUp();
  void OnPointerExit() { OnPointerUp(); }
  void OnDisabled() { pressed = false; }
  void OnFrame();

  bool pressed = false;
  double time = 0;  // of the press
};

// An element with a picture, which can be shown and hidden.
class UIObject : public Behaviour {
 public:
  std::string uniqueID;

  bool Active() const { return object.IsActiveSelf(); }
  void SetActive(bool active) { object.SetActive(active); }
  void Show() { SetActive(true); }
  void Hide() { SetActive(false); }
  Ref<Image> ObjectImage() const { return GetComponent<Image>(); }
  void SetObjectImage(const Ref<Image>& image);  // takes its sprite
};

}
