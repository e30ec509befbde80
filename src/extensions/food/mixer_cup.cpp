/*
 * Collects milk, an egg and flour in a cup, and hands the finished batter to a machine as a muffin
 * kind. Egg and flour are received by the cup's socket and destroyed, while milk only has to hover
 * over it for half a second. Each one sets a flag and fades the batter's colour. Once all are in,
 * holding the cup over the machine's socket starts SettingUpMuffin, which empties the cup.
 */
#include "extensions/food/mixer_cup.h"

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/machines/state_machine.h"

namespace Tillory::Extensions {

static bool IsIngredientCalled(const TYDraggableObject& toy, std::string_view word) {
  return toy.object.name.find(word) != std::string::npos;
}

void TYEMixerCup::OnStarted() {
  auto socket = GetComponentBelow<TYSocket>(true);
  auto toy = GetComponent<TYDraggableObject>();
  if (!Needs(socket, "a socket") || !Needs(toy, "a toy")) return;
  socket->draggableIgnoreInterogations.Add(*this, &TYEMixerCup::ValidateDraggable);
  socket->OnDraggableEnterOverMe.Add(*this, &TYEMixerCup::Socket_OnDraggableEnterOverMe);
  socket->OnDraggableExitOverMe.Add(*this, &TYEMixerCup::Socket_OnDraggableExitOverMe);
  socket->OnReceivedObject.Add(*this, &TYEMixerCup::Socket_OnReceivedObject);
  toy->OnOverSocketEnter.Add(*this, &TYEMixerCup::Draggable_OnOverSocketEnter);
  toy->OnOverSocketExit.Add(*this, &TYEMixerCup::Draggable_OnOverSocketExit);
}

// The number that the machine gets as "spawnInt"; -1 stands for no flour.
int TYEMixerCup::WhichFlour() const { return isBrownFloured ? 0 : isOrangeFloured ? 1 : isYellowFloured ? 2 : -1; }

// ---- Ingredients

bool TYEMixerCup::ValidateDraggable(TYDraggableObject& toy, Vector2) {
  // True refuses the toy: a second egg or a second flour isn't taken.
  return (isEgged && IsIngredientCalled(toy, "Egg")) || (CheckIfFloured() && IsIngredientCalled(toy, "Flour_"));
}

void TYEMixerCup::Socket_OnDraggableEnterOverMe(Sender, TYDraggableObject& toy, Vector2) {
  // The exchange comes last, so that the flag is set only for milk that is really about to be
  // poured.
  if (!IsIngredientCalled(toy, "Milk") || isMilked || std::exchange(alreadyCalled, true)) return;
  CallLater("Milking", 0.5f);
}

void TYEMixerCup::Socket_OnDraggableExitOverMe(Sender, TYDraggableObject& toy, Vector2) {
  if (!IsIngredientCalled(toy, "Milk")) return;
  alreadyCalled = false;
  // Milk taken away before the half second is over doesn't count.
  CancelCalls("Milking");
}

void TYEMixerCup::Milking() {
  alreadyCalled = false;
  isMilked = true;
  FadeColor(milkColor);
}

void TYEMixerCup::Socket_OnReceivedObject(Sender, TYDraggableObject& toy) {
  liquid->SetEnabled(true);
  bool isEgg = IsIngredientCalled(toy, "Egg"), isFlour = IsIngredientCalled(toy, "Flour_");
  if (!isEgg && !isFlour) return;
  if (isEgg) isEgged = true;
  if (isFlour) {
    isBrownFloured = IsIngredientCalled(toy, "Brown");
    isOrangeFloured = !isBrownFloured && IsIngredientCalled(toy, "Orange");
    // Any flour that is neither brown nor orange counts as yellow, so exactly one of the three is
    // set.
    isYellowFloured = !isBrownFloured && !isOrangeFloured;
  }
  toy.DestroyMe();
  FadeColor(isFlour ? flourColor : eggColor);
}

void TYEMixerCup::FadeColor(Color color) {
  // Two fades would both write the colour. The new one starts from whatever shade the old one had
  // reached.
  StopRoutine(fade);
  fadeGoal = color;
  fade = StartRoutine(Over(liquid, 1, [batter = liquid, from = liquid->color, color](float share) {
    batter->color = Lerp(from, color, share);
  }));
}

void TYEMixerCup::OnBeforeSave() {
  if (!fade.IsRunning()) return;
  StopRoutine(fade);
  // A save in mid-fade would otherwise keep a shade in between, so the colour jumps to its goal.
  liquid->color = fadeGoal;
}

// ---- Into the machine

void TYEMixerCup::Draggable_OnOverSocketEnter(Sender, TYSocket& socket) {
  if (!socket.HasTag(sock) || !isMilked || !isEgged || !CheckIfFloured()) return;
  StopRoutine(tempSendingEvent);
  tempSendingEvent = StartRoutine(SettingUpMuffin(socket));
}

void TYEMixerCup::Draggable_OnOverSocketExit(Sender, TYSocket& socket) {
  if (socket.HasTag(sock)) StopRoutine(tempSendingEvent);
}

Routine TYEMixerCup::SettingUpMuffin(Ref<TYSocket> socket) {
  co_await Seconds(0.5f);
  // The socket may have gone during the wait. Moving the cup away stops the routine before this,
  // and the batter stays.
  auto machine = socket ? socket->GetComponentAbove<StateMachine>() : nullptr;
  if (!machine) co_return;
  // A fade still running would paint over the clear colour set next.
  StopRoutine(fade);
  liquid->color = {1, 1, 1, 0};
  // Read before the ingredients are reset for the next batter.
  int kind = WhichFlour();
  SetAllToFalse();
  isEgged = isMilked = false;
  machine->Send("OnTrigger");
  machine->SetInt("spawnInt", kind);
}

}
