#pragma once
#include "core/interface/buttons.h"
#include "engine/interface/text.h"

// What the popups and screens of the frame are made of.
namespace Tillory::Vessant {

// Answers a tap with a little bounce, and only then tells of it. Hidden meanwhile, it tells nobody.
class UIClickable : public UIObject {
 public:
  enum class Type : int32_t { BigBanner, Icon, Button, SmallBanner, Answer, Ok };

  Event<> OnClick;
  Event<Type> OnClickWithType;
  Event<UIClickable&> OnClickThis;
  Type type = Type::BigBanner;
  float scale = 0.9f;  // from which it grows back
  Ref<AudioClip> pressSound;

  bool IsClickable() const { return _isClickable; }
  // Forgets the tap that is under way, if any.
  void CancelPunch();

 protected:
  virtual void OnPointerClick();
  virtual void OnDisabled() { CancelPunch(); }

 private:
  void OnCompleteAnimation();

  bool _isClickable = true;
  Vector3 restingScale;
};

// One of the answers to a question.
class UITextButton : public UIClickable {
 public:
  Ref<InterfaceText> txt;
  bool isCorrect = false;
};

// Turns while something is on its way.
class UILoading : public Behaviour {
 public:
  bool Active() const { return object.IsActiveSelf(); }
  void SetActive(bool active) { object.SetActive(active); }
  void Show();
  void Hide();

 private:
  Routine Spin();
};

// Tells which build this is, in all scenes. It stands on a canvas of its own.
class [[not_saved]] UIVersion : public Behaviour {
 public:
  static Ref<UIVersion> Instance() { return instance; }
  Ref<InterfaceText> versionText;

  Ref<InterfaceText> VersionText();
  void ShowVersion();

 private:
  void OnCreated();
  void OnStarted() { ShowVersion(); }

  static inline Ref<UIVersion> instance;
};

// The object becomes a root that stays for all scenes to come, in place of the one that an earlier scene has left.
void KeepInPlaceOf(SceneObject& object, const Component* predecessor);

}
