/*
 * Cracks, shatters and restores a pane of glass. Taps and the respawn timer change only isBroken
 * and state, and Show then brings the pictures, the cleaning socket and the collider in line with
 * them.
 */
#include "locations/bakery/glasses.h"

#include "core/sockets/hovering.h"
#include "core/touch/tap_block.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

void TYCBakeryGlasses::OnStarted() {
  // Show reads children 0 and 1 without asking, so with fewer this switches itself off.
  if (!Needs(NumOfChilds() >= 2, "two pictures")) return SetEnabled(false);
  // Effects are made anew at each start.
  auto effect = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>();
  if (!ps && effect) ps = effect->ParticleSystem();
  Show();
  // A pane that starts out broken waits the full respawnTime again.
  if (isBroken) CallLater("Respawn", respawnTime);
}

void TYCBakeryGlasses::OnPointerDown(Sender, Vector2) {
  if (isBroken) return;
  // From 1, the first tap leaves 0, the cracked picture, and the second finds 0 and breaks the
  // pane.
  if (state > 0) {
    --state;
    PlaySound(glassTap, 1);
  } else {
    isBroken = true;
    if (ps) ps->Play();
    PlaySound(glassBreak, 1);
    CallLater("Respawn", respawnTime);
  }
  Show();
}

void TYCBakeryGlasses::Respawn() {
  isBroken = false;
  state = 1;
  Show();
}

void TYCBakeryGlasses::Show() {
  for (int i = 0; i < 2; ++i) {
    if (auto picture = transform.Child(i).GetComponent<SpriteRenderer>()) picture->SetEnabled(!isBroken && i == state);
  }
  if (windowSocket) windowSocket->SetActive(!isBroken);
  SwitchOnOrOff(GetComponent<Collider>(), !isBroken);
}

}
