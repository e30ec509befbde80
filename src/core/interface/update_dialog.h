#pragma once
#include "engine/drawing/texture.h"
#include "engine/engine.h"

namespace Tillory {

// Asks whether to fetch a newer version, with pictures that come from outside. It begins hidden, and outlasts scenes.
class UpdateDialog : public Behaviour {
 public:
  static inline Ref<UpdateDialog> instance;
  Ref<SceneObject> YesButton, NoButton;

  void SetBackgroundImage(const Ref<Texture>& texture) { SetImage(object, texture); }
  void SetYesImage(const Ref<Texture>& texture) { SetImage(YesButton, texture); }
  void SetNoImage(const Ref<Texture>& texture) { SetImage(NoButton, texture); }

 private:
  void OnCreated();
  void SetImage(const Ref<SceneObject>& button, const Ref<Texture>& texture);
};

}
