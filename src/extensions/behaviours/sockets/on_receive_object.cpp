/*
 * Switches a list of things when toys enter or leave the socket beside it. The toys already dealt
 * with are kept in counted, so an arrival told twice acts once and a removal acts only for a toy
 * known here. Both ways end in SetItems, which tells the sound controller and then switches either
 * whole objects or their boxes and effects.
 */
#include "extensions/behaviours/sockets/on_receive_object.h"

#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "save/sharing.h"

namespace Tillory::Custom {

static std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> SwitchedEffects(const Ref<SceneObject>& item) {
  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> effects;
  auto group = item ? item->GetComponent<TYCHomeOnClickObject>() : nullptr;
  if (!group) return effects;
  for (auto& member : group->sceneobjects) {
    auto effect = member ? member->GetComponent<Extensions::TYEInstantiateParticleSystem>() : nullptr;
    // Effects without a particleSys are left out, since the tinting reads it unchecked.
    if (effect && effect->particleSys) effects.push_back(effect);
  }
  return effects;
}

static void TintAfter(TYDraggableObject& toy, Extensions::TYEInstantiateParticleSystem& effect) {
  auto sample = toy.GetComponent<SpriteRenderer>();
  if (!sample || sample->color.a != 0) return;
  MinMaxGradient& startColor = effect.particleSys->main.startColor;
  effect.color = sample->color;  // which is saved
  // The sample is clear, so its own alpha would hide the particles: (1, 0, 0, 0) with a start
  // alpha of 0.5 becomes (1, 0, 0, 0.5).
  effect.color.a = startColor.At(0, 0).a;
  startColor = effect.color;
}

void TYCHomeOnReceiveObject::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "the socket beside it")) return;
  HearComingAndGoing(*socket, *this, &TYCHomeOnReceiveObject::HandleOnReceivedObject,
                     &TYCHomeOnReceiveObject::HandeRemovedObject);
  // After a restart all is as these have left it, or as a tap has since.
  if (!disableFirstReceive) counted = socket->Toys();
  auto toy = socket->FirstToy();
  if (!toy) return;
  for (auto& item : items) {
    for (auto& effect : SwitchedEffects(item)) TintAfter(*toy, *effect);
  }
}

void TYCHomeOnReceiveObject::HandleOnReceivedObject(Sender sender, TYDraggableObject& toy) {
  // A toy that has left this socket by the time its arrival is told isn't counted.
  if (std::ranges::count(counted, Ref(toy)) || toy.HoldingSocket() != sender.As<TYSocket>()) return;
  counted.push_back(toy);
  SetItems(true, toy);
}

void TYCHomeOnReceiveObject::HandeRemovedObject(Sender, TYDraggableObject& toy) {
  // With two toys inside, the first to leave changes nothing and the second switches off; with
  // negateCurrentValue each one acts.
  if (std::erase(counted, toy) > 0 && (counted.empty() || negateCurrentValue)) SetItems(false, toy);
}

void TYCHomeOnReceiveObject::OnBeforeSave() {
  auto socket = GetComponent<TYSocket>();
  if (!socket || items.empty()) return;
  // Arrivals not yet dealt with are handled now, so that the saved state fits what lies in the
  // socket; counted toys are skipped.
  for (auto& toy : socket->Toys()) HandleOnReceivedObject(*socket, *toy);
}

void TYCHomeOnReceiveObject::SetItems(bool isOn, TYDraggableObject& toy) {
  bool isFirst = std::exchange(disableFirstReceive, false);
  if (soundController && !isFirst) soundController->HandleSound(isOn);
  for (Ref<SceneObject> item : items) {
    if (!Needs(item, "each of items")) continue;
    if (disableObject) {
      item->SetActive(isOn);
      continue;
    }
    // With negateCurrentValue a box that is off goes on with the first toy and off again with the
    // second.
    if (auto box = item->GetComponent<BoxCollider>()) box->SetEnabled(negateCurrentValue ? !box->IsEnabled() : isOn);
    if (isFirst) continue;
    for (auto& effect : SwitchedEffects(item)) {
      // The tint comes before the emission, so that the first particles have it.
      if (colorPs && isOn) TintAfter(toy, *effect);
      SwitchEmission(*effect, isOn);
    }
  }
}

}
