/*
 * Turns a fruit into ten units of juice and gives them out two at a time. A tap either starts
 * WorkingBlender, which fills the jug at once and waits for the motor sound, or starts Pour. A
 * pour ends in StopPouring, whether the cup is full, is taken away or a save comes.
 */
#include "locations/mall/stores/blender.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"

namespace Tillory::Custom {

void TYCStoresBlender::OnStarted() {
  if (cupSocket) cupSocket->OnRemovedObject.Add(*this, &TYCStoresBlender::StopPouring);
}

void TYCStoresBlender::SetCurrentLevel(int32_t value) {
  level = value;
  // The scale is a share of the full jug: level 4 of 10 gives a height of 0.4.
  if (liquidLevel) liquidLevel->transform.SetLocalScale({1, static_cast<float>(level) / refills, 0});
}

void TYCStoresBlender::OnPointerDown(Sender, Vector2) {
  if (auto fruit = blenderSocket->FirstToy(); fruit && level < 1) {
    SetCollider(false);
    StartRoutine(WorkingBlender(fruit));
    return;
  }
  auto cup = cupSocket->GetComponentBelow<Extensions::TYECup>();
  if (level >= levelsOfCup && cup && !cup->IsFilled()) Pour(*cup);
}

Routine TYCStoresBlender::WorkingBlender(Ref<TYDraggableObject> fruit) {
  motor.Play();
  // The colour has to be read before the fruit is destroyed below.
  liquidColor = JuiceOf(*fruit);
  if (auto juice = liquidLevel ? liquidLevel->GetComponent<SpriteRenderer>() : nullptr) juice->color = liquidColor;
  blenderSocket->DiscardAll();
  blenderSocket->SetCollider(false);
  fruit->DestroyMe();
  SetCurrentLevel(refills);
  co_await Seconds(motor.Length());
  // Removing a cup while it blends runs StopPouring, which turns the collider on early, so a pour
  // may be running by now. That pour turns it on when it ends.
  if (!filling) SetCollider(true);
}

Color TYCStoresBlender::JuiceOf(const TYDraggableObject& fruit) const {
  auto isCalled = [&](const std::string& word) { return fruit.object.name.find(word) != std::string::npos; };
  auto picture = fruit.Sprites() ? fruit.Sprites()->MainSprite() : nullptr;
  if (isCalled("apple") && picture && picture->sprite && picture->sprite->texture) {
    Rect part = picture->sprite->rect;
    Color middle = picture->sprite->texture->Pixel(static_cast<int>(part.x + part.width / 2),
                                                   static_cast<int>(part.y + part.height / 2));
    if (middle.a > 0) return middle.WithAlpha(1);  // or else the middle has been bitten away
  }
  // The first entry whose name occurs in the fruit's name wins; without one, the last juice's
  // colour stays.
  auto known = std::ranges::find_if(fruits, isCalled, &FruitsAndColors::fruitName);
  return known == fruits.end() ? liquidColor : known->fruitColor;
}

void TYCStoresBlender::Pour(Extensions::TYECup& cup) {
  filling = cup;
  cup.OnIsFull.Add(*this, &TYCStoresBlender::StopPouring);
  gurgle.Play();
  if (auto stream = partInst ? partInst->ParticleSystem() : nullptr) {
    stream->main.startColor = liquidColor;
    stream->Play();
  }
  SetCurrentLevel(level - levelsOfCup);
  if (level <= 1) blenderSocket->SetCollider(true);
  SetCollider(false);
  cup.FillWith(liquidColor);
  OnPourJuice();
}

void TYCStoresBlender::StopPouring() {
  // Emptying filling first lets a repeated call, or one without a pour, pass over the cup.
  if (auto cup = std::exchange(filling, nullptr)) {
    cup->StopFilling();
    cup->OnIsFull.Remove(*this, &TYCStoresBlender::StopPouring);
  }
  if (partInst) partInst->Stop();
  gurgle.Stop();
  SetCollider(true);
}

void TYCStoresBlender::OnBeforeSave() {
  // This also ends a blending wait that would have turned the collider on; StopPouring does that
  // instead.
  StopAllRoutines();
  if (filling) filling->Fill(filling->maxScale);  // the jug has given all of it already
  StopPouring();
}

}
