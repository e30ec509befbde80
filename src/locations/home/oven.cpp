#include "locations/home/oven.h"

#include "core/listen_once.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/motion/rocking.h"
#include "extensions/behaviours/pictures/effect_copy.h"
#include "extensions/food/food_item.h"

namespace Tillory::Custom {

// ---- Steam

void TYCHomeOven::OnStarted() {
  psInst = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>();
  if (socket) Hear(*socket);
  std::erase(foodSockets, nullptr);
  for (auto& pan : foodSockets) Hear(*pan);
}

void TYCHomeOven::Hear(TYSocket& holder) {
  ListenOnce(holder.OnReceivedObject, *this, &TYCHomeOven::Socket_OnReceivedObject);
  ListenOnce(holder.OnRemovedObject, *this, &TYCHomeOven::Socket_OnRemovedObject);
}

void TYCHomeOven::OnPointerDown(Sender, Vector2) {
  isOn = !isOn;
  auto toy = place->GetComponentBelow<TYDraggableObject>();
  if (!toy) return;
  if (!isOn) return RemoveFromStove(*toy);
  StartRoutine(PlayEffect(toy));
}

void TYCHomeOven::Socket_OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  if (!toy.HoldingSocket()) return;  // no burner was free
  for (auto& pan : toy.GetComponentsBelow<TYSocket>()) {
    if (!std::ranges::count(foodSockets, pan)) foodSockets.push_back(pan);
    Hear(*pan);
  }
  if (isOn) StartRoutine(PlayEffect(toy));
}

void TYCHomeOven::Socket_OnRemovedObject(TYSocket&, TYDraggableObject& toy) {
  for (auto& pan : toy.GetComponentsBelow<TYSocket>(true)) {
    if (std::erase(foodSockets, pan) == 0) continue;
    pan->OnReceivedObject.Remove(*this, &TYCHomeOven::Socket_OnReceivedObject);
    pan->OnRemovedObject.Remove(*this, &TYCHomeOven::Socket_OnRemovedObject);
  }
  RemoveFromStove(toy);
}

void TYCHomeOven::Food_OnRemoved(Sender food, TYSocket& holder) {
  if (auto toy = food.As<TYDraggableObject>()) Socket_OnRemovedObject(holder, *toy);
}

// A burner that was switched off meanwhile is still warm, and steams.
Routine TYCHomeOven::PlayEffect(Ref<TYDraggableObject> toy) {
  co_await Seconds(delay);
  if (!toy || !toy->object.IsActive() || !toy->transform.IsBelow(*place)) co_return;
  if (!Needs(psInst ? psInst->particleSys : nullptr, "an effect below it")) co_return;
  std::erase(psList, nullptr);
  for (auto& food : toy->GetComponentsBelow<Extensions::TYEFoodItem>()) {
    if (std::ranges::any_of(psList, [&](auto& steam) { return steam->transform.Parent() == food->transform; }))
      continue;
    auto steam = Extensions::CopyEffect(psInst->particleSys->object, food->transform.Position(),
                                        {.parent = food->transform, .keepsRotation = true});
    steam->GetComponent<ParticleSystem>()->Play();
    psList.push_back(steam);
    if (auto bite = food->Draggable()) ListenOnce(bite->OnRemovedFromSocket, *this, &TYCHomeOven::Food_OnRemoved);
  }
}

void TYCHomeOven::RemoveFromStove(TYDraggableObject& toy) {
  for (auto& steam : toy.GetComponentsBelow<ParticleSystem>(true)) {
    if (std::erase(psList, steam->object) == 0) continue;
    steam->emission.enabled = false;
    Destroy(&steam->object, steam->main.duration);
  }
}

void TYCHomeOven::OnBeforeSave() {
  for (auto& steam : std::exchange(psList, {})) {
    if (steam) Destroy(steam);
  }
}

// ---- The whistle

void TYCHomeOvenWhistle::OnStarted() {
  mySocket->OnReceivedObject.Add(*this, &TYCHomeOvenWhistle::MySocket_OnReceivedObject);
  mySocket->OnRemovedObject.Add(*this, &TYCHomeOvenWhistle::MySocket_OnRemovedObject);
  for (auto& oven : myOvens) {
    if (!Needs(oven.position, "position") || !Needs(oven.particleInstantiater, "particleInstantiater")) continue;
    if (auto toy = oven.position->GetComponentBelow<TYDraggableObject>()) MySocket_OnReceivedObject(*mySocket, *toy);
  }
}

// The checks have ended when the hob was switched off with its room.
void TYCHomeOvenWhistle::OnEnabled() {
  for (auto& [kettle, check] : checks) {
    StopRoutine(check);
    check = StartRoutine(CheckMyDraggable(kettle));
  }
}

void TYCHomeOvenWhistle::MySocket_OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  StopCheck(toy);
  if (!toy.GetComponent<Extensions::TYEOnReceiveRotation>() || !Needs(checkTime, "checkTime")) return;
  checks.emplace_back(toy, StartRoutine(CheckMyDraggable(toy)));
}

void TYCHomeOvenWhistle::MySocket_OnRemovedObject(TYSocket&, TYDraggableObject& toy) {
  StopCheck(toy);
  if (auto whistle = toy.GetComponent<Extensions::TYEOnReceiveRotation>()) whistle->StopRotate(0);
}

Routine TYCHomeOvenWhistle::CheckMyDraggable(Ref<TYDraggableObject> kettle) {
  for (;;) {
    co_await Seconds(checkTime);
    auto whistle = kettle ? kettle->GetComponent<Extensions::TYEOnReceiveRotation>() : nullptr;
    if (!whistle) co_return;
    if (IsHeated(*kettle) == whistle->isRotating) continue;
    whistle->isRotating ? whistle->StopRotate(0) : whistle->StartRotate();
  }
}

void TYCHomeOvenWhistle::StopCheck(const TYDraggableObject& kettle) {
  auto check = std::ranges::find_if(checks, [&](auto& each) { return each.first == kettle; });
  if (check == checks.end()) return;
  StopRoutine(check->second);
  checks.erase(check);
}

bool TYCHomeOvenWhistle::IsHeated(const TYDraggableObject& kettle) const {
  return std::ranges::any_of(myOvens, [&](const Oven& oven) {
    auto flames = oven.particleInstantiater ? oven.particleInstantiater->particleSys : nullptr;
    return flames && flames->emission.enabled && oven.position && kettle.transform.IsBelow(*oven.position);
  });
}

}
