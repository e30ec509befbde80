#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

class TYEInstantiateParticleSystem;

// The base of barbecues. A button lights the coals, which glow one after the other, and puts them out. Lit, each food
// on the grate is done after a while; anything else clears the grate.
class Barbecue : public TYBehaviour {
 protected:
  Barbecue() = default;
  virtual bool& IsLit() = 0;
  virtual float CookingSeconds() const = 0;
  virtual OwnSound& Crackling() = 0;
  virtual bool CooksOnlyFirst() const { return false; }  // of what lay there before it was lit
  virtual void Say(std::string_view) const {}            // to the log

  // At the start. Its button then calls Switch.
  void Begin(const Ref<TYSocket>& grate, const std::vector<Ref<SpriteRenderer>>& coals,
             const Ref<TYEInstantiateParticleSystem>& smoke);
  void Switch();
  virtual void Receive(Sender sender, TYDraggableObject& toy);

 private:
  void ShowFire();
  Routine Cook(Ref<TYDraggableObject> toy);
  Routine Glow();
  static Routine Fade(Ref<SpriteRenderer> coal, float seconds, bool away);

  Ref<TYSocket> grate;
  std::vector<Ref<SpriteRenderer>> coals;
  Ref<TYEInstantiateParticleSystem> smoke;
};

}
