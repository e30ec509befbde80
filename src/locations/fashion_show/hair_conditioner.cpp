/*
 * Dyes the hair of whoever sits under a hood, in the colour of a liquid that is poured in at a
 * panel. In the machine, a tap or a sitter who leaves starts HandleTop, which swings the arm, and
 * once it has arrived Work switches the effects and the hair is coloured a little later. Its
 * methods share charDrag, the sitter, and isUp, which tells where the hood is heading rather than
 * where it is. The panel recolours the liquid at once and asks the machine to colour the hair
 * again.
 */
#include "locations/fashion_show/hair_conditioner.h"

#include "core/listen_once.h"
#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/rest.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "engine/animation/animator.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

using Extensions::TYECharacterController;
using Extensions::TYEInstantiateParticleSystem;

constexpr float raisedDegrees = 44;

// The smaller the sitter, the further the hood comes down: from 44 degrees it turns by 84 for a
// baby, 74 for a child or teenager and 64 for others.
static float LoweredDegrees(const TYECharacterController& sitter) {
  switch (sitter.bodyType) {
    case CharacterBodyType::Baby:
      return -40;
    case CharacterBodyType::Child:
    case CharacterBodyType::Teenager:
      return -30;
    default:
      return -20;
  }
}

static Ref<TYEInstantiateParticleSystem> EffectBelow(const RSceneObject& hood) {
  return hood.Target() ? hood.Target()->GetComponentBelow<TYEInstantiateParticleSystem>(true) : nullptr;
}

// No save holds the hood down, nor anybody's slots shut.
void TYCFashionShowHairConditionerMachine::OnStarted() {
  auto clickable = GetComponent<TYClickableObject>();
  // If either is missing, nothing is listened to and the machine stays idle.
  if (!Needs(top.Target(), "its top") || !Needs(clickable, "its clickable")) return;
  top.Target()->transform.SetLocalAngle(raisedDegrees);
  RestsHere(top.Target()->transform);
  ShowButton(false);
  PlaceTouchAreas();
  Work(false);
  clickable->OnPointerDown.Add(*this, &TYCFashionShowHairConditionerMachine::Clickable_OnPointerDown);
  HearComingAndGoing(*charSocket, *this, &TYCFashionShowHairConditionerMachine::CharSocket_OnReceivedObject,
                     &TYCFashionShowHairConditionerMachine::CharSocket_OnRemovedObject);
}

void TYCFashionShowHairConditionerMachine::Clickable_OnPointerDown() {
  auto sitter = charSocket ? charSocket->FirstToy() : nullptr;
  // Taps are ignored during a swing. Only a sitter who leaves can break into one.
  if (swing.IsRunning()) return;
  bool isOccupied = sitter && sitter->GetComponent<TYECharacterController>();
  // A hood that is up is to be lowered, so isUp serves directly as isLowering.
  swing = StartRoutine(isOccupied ? HandleTop(isUp) : PressInVain());
}

// With nobody there, the button comes out again.
Routine TYCFashionShowHairConditionerMachine::PressInVain() {
  ShowButton(true);
  co_await Seconds(0.2f);
  ShowButton(false);
}

// ---- Who sits there

std::vector<Ref<TYSocket>> TYCFashionShowHairConditionerMachine::SocketsOf(TYDraggableObject& sitter) const {
  std::vector<Ref<TYSocket>> slots;
  auto person = sitter.GetComponent<TYECharacterController>();
  if (!person) return slots;
  for (auto& slot : person->socketData.Sockets()) {
    if (slot && std::ranges::count(disableSockets, slot->socketTag)) slots.push_back(slot);
  }
  return slots;
}

void TYCFashionShowHairConditionerMachine::CharSocket_OnReceivedObject(TYSocket&, TYDraggableObject& comer) {
  charDrag = comer;
  // The qualified call takes the base class's list, not the override above, which holds only the
  // slots to be shut.
  for (auto& hand : SocketCloser::SocketsOf(comer)) {
    if (!hand) continue;
    ListenOnce(hand->OnReceivedObject, *this, &TYCFashionShowHairConditionerMachine::HandReceived);
    // The event tells only of what comes later, so what the hand holds already is checked here.
    for (auto& held : hand->Toys()) HandReceived(*hand, *held);
  }
}

void TYCFashionShowHairConditionerMachine::HandReceived(TYSocket& hand, TYDraggableObject& held) {
  if (held.GetComponent<TYECharacterController>()) hand.DiscardAll();
}

// Also in the middle of its way down.
void TYCFashionShowHairConditionerMachine::CharSocket_OnRemovedObject(TYSocket&, TYDraggableObject& leaver) {
  for (auto& hand : SocketCloser::SocketsOf(leaver)) {
    if (hand) hand->OnReceivedObject.Remove(*this, &TYCFashionShowHairConditionerMachine::HandReceived);
  }
  // This comes before HandleTop, which would otherwise open the slots of the one who has left a
  // second time.
  if (charDrag == leaver) charDrag = nullptr;
  Open(leaver);
  // The hood is up already or on its way, so there is nothing to turn back.
  if (isUp) return;
  StopRoutine(swing);
  swing = StartRoutine(HandleTop(false));
}

// ---- The hood

Routine TYCFashionShowHairConditionerMachine::HandleTop(bool isLowering) {
  // A colouring still due from an earlier lowering would otherwise come too soon after this one.
  CancelCalls("SetHairColor");
  // It is set before the turn, so that someone who leaves halfway down still finds it false and
  // sends the hood back up.
  isUp = !isLowering;
  float goal = raisedDegrees;
  if (isLowering) {
    // Lowering needs a character in the chair, which the tap handler has checked.
    auto sitter = charDrag->GetComponent<TYECharacterController>();
    goal = LoweredDegrees(*sitter);
    EmptyAndClose(*charSocket, *charDrag);
    OnConditionerStart();
  } else if (charDrag) {
    Open(*charDrag);
  }
  loopcontr.Stop();
  (isLowering ? oncontr : offcontr).Play();
  ShowButton(isLowering);
  PlaceTouchAreas();
  // A swing that was broken off ends here, without effects or loop sound. On the way up the
  // effects run on until the arm has arrived.
  if (!co_await TurnTo(top.Target(), goal, 0.5f)) co_return;
  Work(isLowering);
  if (!isLowering) co_return;
  loopcontr.Play();
  // The hair changes about three seconds after the tap: 0.5 for the swing and 2.5 for the wait.
  InvSetHairColor();
}

void TYCFashionShowHairConditionerMachine::ShowButton(bool isIn) {
  ShowThing(buttonOn, isIn);
  ShowThing(buttonOff, !isIn);
}

void TYCFashionShowHairConditionerMachine::PlaceTouchAreas() {
  auto sitter = charDrag ? charDrag->GetComponent<TYECharacterController>() : nullptr;
  bool isSmall = sitter && sitter->bodyType == CharacterBodyType::Baby;
  // One condition of the three is true at a time. Children and teenagers share the large area with
  // adults.
  for (auto& [area, isThere] :
       {std::pair{upBxcd, isUp}, {adultBxcd, !isUp && !isSmall}, {babyBxcd, !isUp && isSmall}}) {
    if (area) area->object.SetActive(isThere);
  }
}

void TYCFashionShowHairConditionerMachine::Work(bool isWorking) {
  ShowThing(colliderDown, isWorking);
  ShowThing(colliderUp, !isWorking);
  PlayOrStop(EffectBelow(top), isWorking);
  auto bubbles = liquidAnim.Target() ? liquidAnim.Target()->GetComponent<TYEClickObjectAnimation>() : nullptr;
  if (!isWorking) return Rewind(bubbles);
  if (bubbles) bubbles->PlayAnimation();
}

void TYCFashionShowHairConditionerMachine::InvSetHairColor() { CallLater("SetHairColor", 2.5f); }

// Also of who has been parked meanwhile: they are back with it.
void TYCFashionShowHairConditionerMachine::SetHairColor() {
  // The colour is read only now, so a liquid poured during the wait counts.
  auto colour = liquid.Target() ? liquid.Target()->GetComponent<SpriteRenderer>() : nullptr;
  auto sitter = charDrag ? charDrag->GetComponent<TYECharacterController>() : nullptr;
  if (isUp || !colour || !sitter) return;
  sitter->ChangeHairColor(colour->color);
  sitter->visualData.isHairColorChanged = true;
}

// ---- The panel

static std::optional<Color> ColorOf(const TYDraggableObject& bottle) {
  static const std::pair<std::string_view, Color32> colors[] = {
      {"blue", {7, 174, 238}}, {"green", {81, 206, 84}}, {"orange", {255, 156, 67}}};
  for (auto& [word, color] : colors) {
    if (bottle.object.name.find(word) != std::string::npos) return color;
  }
  // A bottle without such a word still plays its sound and opens its lid, but colours nothing.
  return {};
}

static void TurnLid(const TYDraggableObject& bottle, float degrees) {
  auto& pictures = bottle.transform.Child(0);
  if (pictures.ChildCount() > 1) pictures.Child(1).SetLocalAngle(degrees);
}

void TYCFashionShowHairConditionerColors::BeginPouring(TYDraggableObject& bottle) {
  if (auto color = ColorOf(bottle)) {
    SetLiquidColor(*color);
    // EndPouring stops this routine, so a bottle taken away within a second has changed the liquid
    // but not the hood's effect.
    StartRoutine(CallColorchange(*color));
  }
  _audioController.Play();
  TurnLid(bottle, 60);
  Stir("Play");
}

void TYCFashionShowHairConditionerColors::EndPouring(TYDraggableObject& bottle) {
  StopAllRoutines();
  _audioController.Stop();
  TurnLid(bottle, 0);
  Stir("Default");
}

void TYCFashionShowHairConditionerColors::Stir(const std::string& state) {
  auto animator = liquidAnimation.Target() ? liquidAnimation.Target()->GetComponent<Animator>() : nullptr;
  if (animator) animator->Play(state);
}

void TYCFashionShowHairConditionerColors::SetLiquidColor(const Color& color) {
  if (!liquidAnimation.Target()) return;
  if (auto picture = liquidAnimation.Target()->GetComponentBelow<SpriteRenderer>(true)) picture->color = color;
  // It is asked for even when the hood is up, as SetHairColor checks that itself.
  if (machine) machine->InvSetHairColor();
}

Routine TYCFashionShowHairConditionerColors::CallColorchange(Color color) {
  co_await Seconds(1);
  SetColor(color);
}

void TYCFashionShowHairConditionerColors::SetColor(const Color& color) {
  if (auto effect = machine ? EffectBelow(machine->top) : nullptr) {
    effect->color = color;  // from the next start on
    // The effect's own field counts only from its next start, so a system that exists already is
    // recoloured directly.
    if (auto system = effect->ParticleSystem()) system->main.startColor = color;
  }
  for (auto& each : coloringSprites) {
    if (auto picture = each.Target() ? each.Target()->GetComponent<SpriteRenderer>() : nullptr) picture->color = color;
  }
}

}
