/*
 * Tilts a toy and stretches its liquid when it is attached, and undoes both when it is detached.
 * Changes made in play go through Measure, which tweens them and plays a sound, while Settle sets
 * the end state at once for the start and for sockets. Both work on the same two objects, so
 * Settle stops their tweens before it sets anything.
 */
#include "extensions/toys/thermometer.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/time/tween.h"

namespace Tillory::Extensions {

void TYEThermometer::OnCreated() {
  TYEOnHoverUpAttach::OnCreated();
  OnAttach.Add(*this, &TYEThermometer::Thermometer_OnAttach);
  OnDetach.Add(*this, &TYEThermometer::Thermometer_OnDetach);
}

// It may have been saved halfway.
void TYEThermometer::OnStarted() {
  TYEOnHoverUpAttach::OnStarted();
  Settle(attached ? static_cast<float>(rotateToZ) : 0, attached ? maxScaleX : minScaleX);
}

// The base class handles the release first, so attached is read as that leaves it.
void TYEThermometer::OnOverHoverUp(TYDraggableObject& sender, TYHovering& hovering) {
  TYEOnHoverUpAttach::OnOverHoverUp(sender, hovering);
  if (attached) rotate();
}

void TYEThermometer::Thermometer_OnAttach() {
  // The old order has to be kept before it is overwritten, as the detach restores it.
  _originalSortingOrder = Draggable()->SortingOrder();
  Draggable()->SetSortingOrder(INT32_MAX);
}

void TYEThermometer::Thermometer_OnDetach() {
  Draggable()->SetSortingOrder(_originalSortingOrder);
  rotateBack();
}

void TYEThermometer::Measure(float degrees, float level, const Ref<AudioClip>& sound) {
  Tween::RotateTo(object, {.z = degrees, .time = duration});
  if (scaleLiquid) {
    Tween::ScaleTo(*scaleLiquid, {.value = Vector3{level, 1, 1}, .time = duration, .easetype = Ease::linear});
  }
  if (sound) _audio.Play(sound);
}

void TYEThermometer::OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) {
  // If several entries match the socket, the last one counts; without a match the toy stands at 0
  // degrees.
  float degrees = 0;
  for (auto& entry : toy.socketTags) {
    if (socket.HasTag(entry.socketTag)) degrees = entry.rotate;
  }
  Settle(degrees, minScaleX);
}

void TYEThermometer::Settle(float degrees, float level) {
  Tween::Stop(object);
  SetLocalRotation(degrees);
  if (!scaleLiquid) return;
  Tween::Stop(*scaleLiquid);
  scaleLiquid->transform.SetLocalScale({level, 1, 1});
}

}
