/*
 * Turns a cannon's barrel with a dragging finger and fires a short salvo of coloured balls at a
 * tap. The angle is kept in deltaX with its sign reversed, and canFire keeps salvos from
 * overlapping. Each ball is a copy that flies by physics and sets off an effect at the targets it
 * touches.
 */
#include "locations/hotel/cannon.h"

#include "core/pick.h"
#include "core/touch/clickable.h"
#include "core/toys/sprites.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"
#include "engine/input/touches.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/effect_copy.h"

namespace Tillory::Custom::Hotel {

void TYCCannon::OnStarted() {
  sprites = GetComponentBelow<TYSprites>(true);
  if (!Needs(sprites, "its barrel")) return;
  // LerpAngle brings the rotation into the range around zero: 350 degrees become -10, so deltaX
  // starts at 10.
  deltaX = -LerpAngle(0, sprites->LocalRotation(), 1);  // or else it would jump at the first touch
  dragPoint->OnPointerHold.Add(*this, &TYCCannon::HandleHold);
  dragPoint->OnPointerUp.Add(*this, &TYCCannon::HandleUp);
  clickPoint->OnPointerUp.Add(*this, &TYCCannon::HandleClick);
}

void TYCCannon::HandleHold(Sender, Vector2 finger) {
  constexpr float degreesPerStep = 5;
  float moved = Touches::PointerAxis();
  // From 10, a movement of 0.4 gives 12, and the barrel turns to -12, provided that minX and maxX
  // allow it.
  deltaX = std::clamp(deltaX + degreesPerStep * moved, minX, maxX);
  if (moved) sprites->SetLocalRotation(-deltaX);
  finger != prevPos ? aud.KeepPlaying() : aud.Stop();
  prevPos = finger;
}

void TYCCannon::HandleClick() {
  if (canFire) StartRoutine(YFire());
}

Routine TYCCannon::YFire() {
  constexpr int flyingOrder = 10000;
  canFire = false;
  // This makes three to six balls.
  for (int left = Random::Range(3, 7); left > 0; --left) {
    // The copy hangs beside the cannon, not below it, so it doesn't move along with it.
    auto& flying = Copy(*ball, point->Position(), Quaternion(), transform.Parent().Get());
    PlaySound(fireSound, 1);
    if (auto picture = flying.GetComponent<SpriteRenderer>()) {
      picture->color = Pick(colors);
      picture->sortingOrder = flyingOrder;
    }
    if (auto body = flying.GetComponent<RigidBody>()) {
      body->SetType(BodyType::Dynamic);
      body->SetVelocity(point->Right() * static_cast<float>(Random::Range(10, 15)));
    }
    co_await Seconds(Random::Range(0.1f, 0.4f));
  }
  canFire = true;
}

// ---- The ball

void TYCCannonBall::OnCreated() { object.SetDoNotSave(neverSaved); }

void TYCCannonBall::DestroyThis() { Destroy(&object); }

void TYCCannonBall::OnTriggerBegan(Collider& other) {
  if (other.object.name != "target") return;
  Vector2 place = other.transform.Position();
  // The effect appears at the target's centre, not where the ball is. The ball flies on and can
  // set off another target.
  if (ps) Extensions::ShowEffect(ps->object.Handle<SceneObject>(), {place, -1.1f}, {.seconds = 2.f});
  PlaySound(explosionSound, 0.9f);
}

}
