/*
 * Keeps a balloon on the nozzle small, and on a tap swells it for two seconds and releases it.
 * HandleDraggableSpawned and EmptyAgain shrink what hangs there; HandlePointerDown starts Inflate,
 * which ends in SetFreeBalloon. They share swelling, the balloon being blown up: while it is set,
 * further taps do nothing and EmptyAgain passes that balloon by. Beside this, TYCBalloonInSocket
 * looks at the size of a balloon on its socket again and again, and gives its grip back when it is
 * no longer small.
 */
#include "locations/hospital/balloon_tank.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/pool/constant_spawner.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/effects/line_renderer.h"
#include "engine/machines/state_machine.h"
#include "save/sharing.h"

namespace Tillory::Custom {

static constexpr Vector2 emptySize{0.2f, 0.3f};
static constexpr Color emptyTint{0.85f, 0.85f, 0.85f};

static Ref<SpriteRenderer> PictureOf(const TYDraggableObject& balloon) {
  auto pictures = balloon.Sprites();
  return pictures ? pictures->GetComponentBelow<SpriteRenderer>() : nullptr;
}

void TYCBalloonTank::OnStarted() {
  SetKnob(false);
  clickable = GetComponentBelow<TYClickableObject>();
  if (Needs(clickable, "a clickable")) clickable->OnPointerDown.Add(*this, &TYCBalloonTank::HandlePointerDown);
  if (auto spawner = GetComponentBelow<TYConstantSpawner>())
    spawner->OnDraggableSpawned.Add(*this, &TYCBalloonTank::HandleDraggableSpawned);
  TYSharing::Instance().onSaved.Add(*this, &TYCBalloonTank::EmptyAgain);  // its spawner has given it its full size
  EmptyAgain();
}

Ref<TYDraggableObject> TYCBalloonTank::FindBalloon() const {
  return target ? target->GetComponentBelow<TYDraggableObject>() : nullptr;
}

void TYCBalloonTank::SetKnob(bool isOn) {
  ShowThing(knob1.found, !isOn);
  ShowThing(knob2.found, isOn);
}

// ---- A new balloon

void TYCBalloonTank::HandleDraggableSpawned(Sender, TYDraggableObject& balloon) { Empty(balloon); }

void TYCBalloonTank::EmptyAgain() {
  auto balloon = FindBalloon();
  if (balloon && balloon != swelling) Empty(*balloon);
}

void TYCBalloonTank::Empty(TYDraggableObject& balloon) {
  if (auto pictures = balloon.Sprites()) {
    pictures->SetLocalRotation(startRot);
    pictures->SetScale(emptySize);
  }
  if (auto picture = PictureOf(balloon)) picture->color = emptyTint;
  StartRoutine(SetSimulate());
}

Routine TYCBalloonTank::SetSimulate() {
  // Much can happen before the frame ends, so the balloon is looked up anew: if it has gone, or a
  // tap has begun to swell it, its physics and string are left alone.
  co_await EndOfFrame();
  auto balloon = FindBalloon();
  if (!balloon || balloon == swelling) co_return;
  balloon->Physics()->SetSimulated(false);
  if (auto string = balloon->GetComponentBelow<LineRenderer>()) string->object.SetActive(false);
}

// ---- Blowing it up

void TYCBalloonTank::HandlePointerDown() {
  auto balloon = FindBalloon();
  if (balloon && !swelling) StartRoutine(Inflate(balloon));
}

Routine TYCBalloonTank::Inflate(Ref<TYDraggableObject> balloon) {
  constexpr float seconds = 2, tintingSeconds = 0.25f;
  swelling = balloon;
  SetKnob(true);
  aud.Play();
  // Stays off until SetFreeBalloon switches it on again.
  if (auto collider = clickable->EventCollider()) SwitchOff(*collider);
  balloon->Physics()->SetSimulated(false);
  if (auto picture = PictureOf(*balloon)) StartRoutine(TintTo(picture, Color{}, tintingSeconds));
  if (auto pictures = balloon->Sprites()) {
    Vector2 size = pictures->Scale();
    // Takes the short way round: 270 becomes -90, so the balloon makes a quarter turn to upright
    // instead of three quarters.
    float rotation = std::remainder(pictures->LocalRotation(), 360.f);
    co_await Over(
        balloon, seconds,
        [=](float share) {
          // easeOutElastic runs past 1 before it settles: at a share of 1.1 a width of 0.2 becomes
          // 0.2 + 0.8 * 1.1 = 1.08, so the balloon bulges a little and springs back.
          pictures->SetScale(size + (Vector2{1, 1} - size) * share);
          pictures->SetLocalRotation(rotation * (1 - share));
        },
        Ease::easeOutElastic);
  }
  // Comes whether or not the swelling ran to its end; a balloon without pictures is set free at
  // once.
  SetFreeBalloon();
}

void TYCBalloonTank::SetFreeBalloon() {
  constexpr float weight = -0.1f, stringWidth = 0.1f;
  // The tank itself is put right before the balloon is looked at, so it works again even if the
  // balloon has vanished.
  SetKnob(false);
  aud.Stop();
  if (auto collider = clickable ? clickable->EventCollider() : nullptr) SwitchOn(*collider);
  auto balloon = std::exchange(swelling, nullptr);
  if (!balloon) return;
  // SetSimulate has made the string inactive, hence the search with true, which takes in inactive
  // parts.
  if (auto string = balloon->GetComponentBelow<LineRenderer>(true)) {
    string->SetEnabled(true);
    string->object.SetActive(true);
    string->SetWidths(stringWidth, stringWidth);
    string->SetColors(Color{}, Color{});
  }
  if (auto picture = PictureOf(*balloon)) picture->color = Color{};
  if (balloon != FindBalloon()) return;  // a hand has it
  balloon->Physics()->SetSimulated(true);
  if (auto nozzle = balloon->HoldingSocket()) nozzle->Remove(balloon);
  if (auto grip = balloon->Physics()->DraggableCollider()) SwitchOn(*grip);
  // Below zero, so that it rises once it is let go.
  balloon->Physics()->Rigidbody2D()->SetGravityScale(weight);
  balloon->BeginDrop();
}

// ---- On the nozzle

void TYCBalloonInSocket::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (Needs(socket, "a socket")) socket->OnReceivedObject.Add(*this, &TYCBalloonInSocket::HandleRecieve);
}

void TYCBalloonInSocket::HandleRecieve(Sender, TYDraggableObject& balloon) {
  for (auto& machine : balloon.GetComponentsBelow<StateMachine>()) machine->Send("OnTrigger");
  StartRoutine(YWaitSpawn(balloon));
}

Routine TYCBalloonInSocket::YWaitSpawn(Ref<TYDraggableObject> balloon) {
  auto socket = GetComponent<TYSocket>();
  auto isSmall = [&] {
    auto pictures = balloon->Sprites();
    // A balloon that has left this socket no longer counts as small, whatever its size, so the
    // loop ends and its grip comes back.
    return balloon->HoldingSocket() == socket && pictures && pictures->Scale().x < 1;
  };
  do {  // whoever else deals with it switches the collider on
    if (auto grip = balloon->Physics()->DraggableCollider()) SwitchOff(*grip);
    co_await Seconds(0.2f);
    // The balloon may have been destroyed during the wait, and isSmall would then reach through an
    // empty reference.
    if (!balloon) co_return;
  } while (isSmall());
  if (auto grip = balloon->Physics()->DraggableCollider()) SwitchOn(*grip);
}

}
