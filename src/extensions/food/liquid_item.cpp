/*
 * Keeps the level and colour of a liquid in a toy and shows them on its picture. Pour and Fill
 * change scale, ShowLevel passes it to the controller, and the controller writes it to the
 * material late in the frame. TYEVessel repeats those steps in timed routines under one tag, so
 * filling and running out replace each other. LiquidSetup has to run first, since it finds the toy
 * and the controller.
 */
#include "extensions/food/liquid_item.h"

#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/time/timed.h"
#include "extensions/food/eating.h"

namespace Tillory::Extensions {

// ---- TYEWaterSpriteController

Ref<SpriteRenderer> TYEWaterSpriteController::Picture() {
  if (!spriteRenderer) spriteRenderer = GetComponent<SpriteRenderer>();
  return spriteRenderer;
}

Color TYEWaterSpriteController::GetColor() { return Picture() ? Picture()->color : Color(); }

void TYEWaterSpriteController::SetColor(const Color& color) {
  if (Picture()) Picture()->color = color;
}

// Also out of view, or the first frame in view would show an old level.
void TYEWaterSpriteController::OnLateFrame() {
  if (!Needs(Picture(), "its picture")) return;
  Shown now{fill, circleShink, transform.Angle(), spriteRenderer->color};
  // Stores the new values and writes them only if one differs. The first time nothing is stored,
  // so they are always written.
  if (std::exchange(shown, now) == now) return;
  MaterialValues& values = spriteRenderer->Values();
  values.Set("_Angle", now.angle * degreesToRadians);
  values.Set("_Radian", circleShink);
  values.Set("_Color", now.color);
  values.Set("_Cutoff", fill);
}

// ---- TYELiquidItem

void TYELiquidItem::LiquidSetup() {
  lastColor = color;
  // The event is added only when the toy is first found, so a second setup doesn't add it twice.
  // The class name is needed because this class has a Fill of its own.
  if (!tyo && TYBehaviour::Fill(tyo)) tyo->OnDestroyEvent.Add(*this, &TYELiquidItem::HandleDestroy);
  if (waterSocket) waterSocket->draggableIgnoreInterogations.Add(*this, &TYELiquidItem::CannotPourIn);
  if (waterCollider) waterCollider->SetEnabled(false);
  if (waterCollider) {
    Bounds water = waterSprite->Bounds();
    // Kept relative to the pivot, so that the surface can be found wherever the toy is carried.
    waterStart = water.Min().y - WorldPositionY();
    waterHeight = water.size.y;
  }
  if (!FillFromCildren(controller)) return;
  ShowLevel();
  controller->SetColor(color);
  controller->circleShink = hasWaterTop ? waterAngle : 0;
}

// Or a cup would hide the mouth or the plate behind it from all other toys.
bool TYELiquidItem::CannotPourIn(TYDraggableObject& toy, Vector2) { return waterSocket && !waterSocket->IsFor(toy); }

void TYELiquidItem::ShowLevel() {
  if (controller) controller->fill = Level();
}

void TYELiquidItem::Drink() {
  if (!IsEmpty()) PlaySound(drinkSound, 1);
}

bool TYELiquidItem::Pour(float speed) {
  // From 0.3 a step of 0.05 leaves 0.25 and is true. From 0.03 it leaves 0 and is false, as only
  // part of it was there.
  bool fits = scale > 0 && scale - speed >= 0;
  scale = fits ? scale - speed : 0;
  ShowLevel();
  return fits;
}

bool TYELiquidItem::Fill(float speed, Color incoming) {
  if (IsFilled()) return false;
  // A stream brings its colour with each step; lastColor lets only the first one mix.
  if (incoming != noColor && incoming != lastColor) {
    // An empty vessel takes the colour whole. Otherwise it is half and half, whatever the amounts:
    // red into blue gives (0.5, 0, 0.5).
    color = IsEmpty() ? incoming : CombineColors(incoming, color);
    lastColor = incoming;
    if (controller) controller->SetColor(color);
  }
  bool fits = scale + speed <= Top();
  scale = fits ? scale + speed : Top();
  ShowLevel();
  return fits;
}

void TYELiquidItem::SetWaterCollider() {
  if (!waterCollider || stopWaterCollider) return;
  Vector3 place = waterCollider->transform.Position();
  // With waterStart -0.4, waterHeight 0.8 and a level of 0.75, the surface lies 0.2 above the
  // pivot.
  place.y = WorldPositionY() + waterStart + waterHeight * Level();
  waterCollider->transform.SetPosition(place);
}

void TYELiquidItem::HandleDestroy() {
  // Leaving play resets the level, so the toy is ready for when it comes back.
  scale = fillOnSpawn ? 1 : 0;
  ShowLevel();
  if (controller) controller->SetColor(color);
  if (waterSocket) waterSocket->SetCollider(true);
}

void TYELiquidItem::TiltTo(Vector2 pivot, float degrees) {
  auto sprites = tyo ? tyo->Sprites() : nullptr;
  if (!sprites) return;
  Vector3 arm{WorldToLocal(pivot), 0};
  sprites->SetLocalRotation(degrees);
  // Shifts the pictures so that the pivot stays put. For an arm of (1, 0) and 90 degrees the
  // turned arm is (0, 1) and the shift (1, -1), which brings that point back to (1, 0).
  sprites->SetLocalPosition(arm - Quaternion::Angle(degrees) * arm);
}

Motion TYELiquidItem::TiltIn(std::function<Vector2()> pivot, float degrees) {
  // The pivot is asked for at each step, because it may move during the tilt.
  return Over(0.2f, [this, pivot, degrees](float share) { TiltTo(pivot(), degrees * share); });
}

Motion TYELiquidItem::TurnBack() {
  auto sprites = tyo ? tyo->Sprites() : nullptr;
  // Without pictures the caller still gets a motion, one that does nothing.
  if (!sprites) return Over(0, [](float) {});
  return Over(0.2f, [sprites, angle = sprites->LocalRotation(), place = sprites->LocalPosition()](float share) {
    if (!sprites) return;
    sprites->SetLocalRotation(LerpAngle(angle, 0, share));
    sprites->SetLocalPosition(place * (1 - share));
  });
}

// At 0 degrees the shift is zero for any pivot, so this puts the pictures back in place.
void TYELiquidItem::StandUpright() { TiltTo(WorldPosition(), 0); }

// ---- TYEVessel

void TYEVessel::NameMouths() {
  mouthSocket.ToDefault(TYTagsDefinitions::DefaultHoverTags::CharMouth);
  petMouthSocket.name = animalMouthTag;
}

void TYEVessel::FillAll(float speed, Color incoming) {
  StopFilling();
  Timed::Start(YFill(speed, incoming), PourTag(), TimedSegment::Late);
}

void TYEVessel::FillWith(const Color& juice) {
  // Setting both colours keeps the juice from being mixed with what was there.
  color = lastColor = juice;
  if (waterSprite) waterSprite->color = juice;
  if (controller) controller->SetColor(juice);
  FillAll();
}

Routine TYEVessel::YFill(float speed, Color incoming) {
  // Doesn't end when the vessel is full; only StopFilling, by the tag, ends it.
  for (;;) {
    Fill(speed, incoming);
    co_await Seconds(0.1f);
  }
}

void TYEVessel::StopFilling() { Timed::Kill(PourTag()); }

void TYEVessel::OnOverHoverHold(TYDraggableObject& toy, TYHovering& hovering) {
  bool isMouth = hovering.hoverTag == mouthSocket || hovering.hoverTag == petMouthSocket;
  if (!canDrink || !isMouth || toy.TimeHoverSocket() <= drinkDelay) return;
  Drink();
  toy.ResetHoverTime();
}

void TYEVessel::Drink() {
  // The sound comes before the pouring, as it is silent once empty and the last sip would go
  // unheard.
  TYELiquidItem::Drink();
  StopFilling();
  Pour(drinkLevel > 0 ? drinkLevel : pourSpeed);
}

void TYEVessel::Tilt(float speed, bool pour, bool) {
  StopFilling();
  if (pour) Timed::Start(RunOut(speed), PourTag(), TimedSegment::Late);
}

Routine TYEVessel::RunOut(float speed) {
  for (;;) {
    Pour(speed);
    ShowRunningOut();
    co_await Seconds(0.1f);
  }
}

void TYEVessel::Untilt() {
  StopFilling();
  StandUpright();
  ShowLevel();
}

void TYEVessel::RefillLater() {
  // A call already waiting is left alone, so repeated requests don't add up.
  if (!HasCalls("SetRefill")) CallLater("SetRefill", refillDelay);
}

void TYEVessel::SetRefill() {
  if (!autoRefill || !IsEmpty()) return;
  // Nobody should see it fill, so it tries again later: after 1.5 seconds for a delay of 1.5, but
  // after 1 for a delay of 5.
  if (tyo && tyo->IsVisibleByCamera()) return CallLater("SetRefill", refillDelay < 3 ? refillDelay : 1);
  scale = 1;
  ShowLevel();
  if (controller) controller->SetColor(color);
  SetWaterCollider();
}

}
