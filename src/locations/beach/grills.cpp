/*
 * Finds the parts of two kinds of barbecue and hands them to the shared Begin: the grate, the
 * coals and the particles. The button calls Switch, on the press for one kind and on the lift for
 * the other.
 */
#include "locations/beach/grills.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

using Extensions::TYEInstantiateParticleSystem;

void TYCBarbecueGrill::OnStarted() {
  auto body = barbecueGrillGo.Target();
  // The socket is on this very object, the rest on the body.
  auto grate = GetComponent<TYSocket>();
  if (!Needs(body, "barbecueGrillGo") || !Needs(grate, "its socket")) return;
  auto button = body->GetComponent<TYClickableObject>();
  if (!Needs(button, "a button on its body")) return;
  button->OnPointerDown.Add(*this, &TYCBarbecueGrill::Switch);
  // The coals come from this child here, while TYCBbq has them listed in a field.
  auto bed = body->transform.Find("Coals");
  if (!Needs(bed, "Coals on its body")) return;
  Begin(grate, bed->GetComponentsBelow<SpriteRenderer>(), body->GetComponentBelow<TYEInstantiateParticleSystem>(true));
}

void TYCBbq::OnStarted() {
  auto button = GetComponentBelow<TYClickableObject>(true);
  auto grate = rSocket.GetTarget<TYSocket>();
  if (!Needs(button, "a button") || !Needs(grate, "rSocket")) return;
  button->OnPointerUp.Add(*this, &TYCBbq::Switch);
  Begin(grate, coals, GetComponentBelow<TYEInstantiateParticleSystem>(true));
}

void TYCBbq::Say(std::string_view text) const { TYCDebugLogDisplayer::OwnPrinter(text); }

}
