#include "locations/farm/conveyor_belt.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/animation/animator.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom::FarmHouse {

constexpr float beltSpeed = 1, beltVolume = 0.8f, clickVolume = 0.6f;
constexpr float handOverDistance = 0.1f;

Routine TYCConveyorBelt::OnStarted() {
  for (auto* button : {&rbuttonBarn, &rbuttonMarket, &rbuttonYard}) {
    auto clickable = button->GetTarget<TYClickableObject>();
    if (Needs(clickable, "a button")) clickable->OnPointerUp.Add(*this, &TYCConveyorBelt::HandleButton);
  }
  for (auto* station : {&rsocketBarn, &rsocketMarket, &rsocketYard}) {
    auto socket = station->GetTarget<TYSocket>();
    if (!Needs(socket, "a station")) continue;
    socket->OnReceivedObject.Add(*this, &TYCConveyorBelt::HandleAdd);
    motors.emplace_back(*socket, loopSound, OwnSound::Kind{.loop = true}).SetVolume(beltVolume);
  }
  co_await EndOfStart();
  Run();
}

void TYCConveyorBelt::HandleButton() {
  beltIsOn = !beltIsOn;
  Run();
  PlaySound(beltIsOn ? buttonOn : buttonOff, clickVolume);
}

// Lights, sounds and elevators as the belt is.
void TYCConveyorBelt::Run() {
  SetCorrectSprites();
  for (auto& motor : motors) beltIsOn ? motor.KeepPlaying() : motor.Stop();
  std::pair<Ref<Component>, const char*> elevators[] = {
      {elevatorMarket.Target(), "elevator1"}, {elevatoeBarn.Target(), "elevator2"}, {elevatorYard, "elevator3"}};
  for (auto& [elevator, state] : elevators) {
    if (auto animator = elevator.As<Animator>()) animator->Play(beltIsOn ? state : "Default");
  }
}

void TYCConveyorBelt::SetCorrectSprites() {
  for (auto& light : {yardTopLight, marketTopLight}) {
    if (light) light->sprite = beltIsOn ? topLightGreen : topLightRed;
  }
  for (auto& light : {yardBotLight, barnBotLight, martketBotLight}) {
    if (light) light->sprite = beltIsOn ? botLightGreen : botLightRed;
  }
}

// Nobody rides a skateboard here.
void TYCConveyorBelt::HandleAdd(TYSocket& socket, TYDraggableObject& item) {
  bool isRidden = item.object.name.find("skateboard") != std::string::npos &&
                  item.GetComponentBelow<Extensions::TYECharacterController>();
  if (isRidden) socket.Discard(item);
}

int TYCConveyorBelt::GetIndex(float x) const {
  for (size_t i = 0; i < entrys.size(); ++i) {
    auto socket = entrys[i].socket.GetTarget<TYSocket>();
    if (socket && std::abs(x - socket->WorldPositionX()) < entrys[i].width / 2) return static_cast<int>(i);
  }
  return -1;
}

void TYCConveyorBelt::OnFrame() {
  if (!beltIsOn) return;
  for (size_t segment = entrys.size(); segment-- > 0;) {  // what is handed over waits for the next frame
    auto socket = entrys[segment].socket.GetTarget<TYSocket>();
    if (!socket) continue;
    for (auto& item : socket->Toys()) {
      if (item && item->Active() && !item->IsMoving()) Carry(*item, segment);
    }
  }
}

void TYCConveyorBelt::Carry(TYDraggableObject& item, size_t segment) {
  auto socket = entrys[segment].socket.GetTarget<TYSocket>();
  float middle = socket->WorldPositionX(), half = entrys[segment].width / 2;
  float x = item.WorldPositionX();
  if (std::abs(x - middle) > half + handOverDistance) return;  // beside the belt
  x += beltSpeed * Clock::FrameSeconds();
  if (x < middle + half - handOverDistance) return item.SetWorldPositionX(x);
  auto next = segment + 1 < entrys.size() ? entrys[segment + 1].socket.GetTarget<TYSocket>() : nullptr;
  const TYSocketTag* tag = next ? item.ContainsSocketTag(next->socketTag) : nullptr;
  if (!tag) return socket->Discard(item);
  socket->Remove(item);
  float start = next->WorldPositionX() - entrys[segment + 1].width / 2 + handOverDistance;
  item.SetWorldPosition({start, next->WorldPositionY() + item.WorldPositionY() - socket->WorldPositionY()});
  if (!next->Receive(item, {.tagData = tag})) item.BeginDrop();
}

}
