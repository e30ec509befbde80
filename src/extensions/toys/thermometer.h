/*
 * Declares a toy whose tilt and liquid scale follow the attached state of its base class,
 * gradually in play and at once after a start or in a socket.
 */
#pragma once
#include "extensions/behaviours/sockets/hover_up_attach.h"

namespace Tillory::Extensions {

// In a mouth it tilts and its liquid rises; taken out, it cools down again.
class TYEThermometer : public TYEOnHoverUpAttach {
 public:
  Ref<AudioClip> increaseTempSound, decreaseTempSound;
  Ref<SceneObject> scaleLiquid;
  int32_t rotateToZ = 60;
  float duration = 1;
  // The liquid's local x scale when cold and when hot; its y and z become 1.
  float minScaleX = 0.07f, maxScaleX = 1;

  void rotate() { Measure(static_cast<float>(rotateToZ), maxScaleX, increaseTempSound); }
  void rotateBack() { Measure(0, minScaleX, decreaseTempSound); }

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void OnOverHoverUp(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void Thermometer_OnAttach();
  void Thermometer_OnDetach();
  void Measure(float degrees, float level, const Ref<AudioClip>& sound);
  void Settle(float degrees, float level);

  // Written at each attach and read at the next detach.
  int _originalSortingOrder = 0;
  OwnSound _audio{*this};
};

}
