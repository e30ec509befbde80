#pragma once
#include "core/interface/buttons.h"
#include "engine/interface/layout.h"

namespace Tillory::Core {

// A row of buttons that pop out of another one, each after the other, and fold away again when nobody uses them.
class [[not_saved]] TYButtonListPopup : public TYBehaviour {
 public:
  float popSpeed = 5;
  int32_t buttonsMaxSize = 100;
  float popMultiplier = 1.4f;  // how much too large a button gets as it pops
  Ref<AudioClip> popSound;
  Event<> onBecameVisible, onBecameInvisible;
  std::vector<ControlCall> onChildPressed;
  Event<> OnChildPressed;
  Ref<AudioClip> openClip, closeClip;
  Question<> ignoreClick;                                                          // a yes keeps it shut
  std::vector<Ref<LayoutElement>> elements;                                        // they begin at size 0
  TYInterfaceButton::ButtonType buttonType = TYInterfaceButton::ButtonType::Home;  // whose clicks open and close it
  std::vector<Ref<TYButtonListPopup>> mustBeClosed;

  bool IsVisible() const { return isVisible; }
  void SetVisible(bool visible);
  bool Animating() const { return animating; }

  void Show();
  void Hide();
  void HideInstant();
  void ChildPressed();  // its buttons tell it by name

 private:
  static constexpr float idleSeconds = 30;

  void OnStarted();
  void OnEnabled();
  void Clicked();
  void RoomChanged(TYGeneralGameManager::RoomInformations& room);
  Routine Unfold();
  Routine Fold();

  void Resize(size_t element, float size, float share);  // nothing where there is no such element
  void SwitchGraphics(bool enabled);
  std::vector<Ref<TYButtonListPopup>> InnerPopups() const;

  bool isVisible = false, animating = false;
  RoutineHandle show, hide;
};

}
