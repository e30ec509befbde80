#include "extensions/toys/present.h"

#include "core/optional_parts.h"
#include "core/sockets/socket.h"
#include "engine/drawing/renderer.h"
#include "engine/effects/particle_system.h"
#include "engine/time/timed.h"
#include "extensions/behaviours/pictures/effect_copy.h"
#include "extensions/toys/refit.h"

namespace Tillory::Extensions {

void TYEGiftBox::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  using enum TYTagsDefinitions::DefaultSocketTags;
  bool isHand = socket.socketTag.IsEqual(CharLeftHand) || socket.socketTag.IsEqual(CharRightHand);
  if (isHand && !revealed) Timed::Start(YReveal(0.3f));
}

Routine TYEGiftBox::YReveal(float delay) {
  co_await Seconds(delay);
  if (std::exchange(revealed, true)) co_return;  // it has changed hands meanwhile
  ShowThing(wraper, false);
  auto puff = ShowEffect(particle, WorldPosition());
  if (auto system = puff ? puff->GetComponent<ParticleSystem>() : nullptr) {
    for (auto& renderer : puff->GetComponentsBelow<Renderer>()) {
      renderer->sortingOrder = Draggable()->SortingOrder() + 1;
      renderer->SetSortingLayerName("S_INTERACTIVE");
    }
    system->Play();
    co_await Seconds(0.1f);
  }
  Show();
}

void TYEGiftBox::Show() {
  ShowThing(wraper, !revealed);
  ShowThing(gift, revealed);
  if (Draggable()) RefitToPictures(*Draggable());
}

}
