/*
 * Plants a seedling into a dug hole at a tap and lets scissors trim the grown bush once. What can
 * be seen and touched is worked out anew in each late frame from the hole, so planting and
 * trimming need only change the hole's fields and wasTrimmed. The bush itself is the hole's plant,
 * to which the seedling hands its pictures.
 */
#include "locations/grandparents/bush_seedling.h"

#include "core/pick.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "extensions/pets/garden/seed_bag.h"
#include "extensions/pets/garden/seed_hole.h"

namespace Tillory::Custom::Grandparents {

// Runs in each frame, so it touches the collider only when its state differs from the wanted one.
static void LetBeFound(const Ref<Collider>& area, bool canBe) {
  if (area && area->IsEnabled() != canBe) SwitchOnOrOff(area, canBe);
}

void TYCGrandparentsBushSeedling::OnStarted() {
  OnTrimmed.Add(*this, &TYCGrandparentsBushSeedling::TrimmBush);
  if (auto soil = seedHole->GetComponent<TYSocket>())
    soil->draggableIgnoreInterogations.Add(*this, &TYCGrandparentsBushSeedling::IgnoreSeedBag);
}

bool TYCGrandparentsBushSeedling::IgnoreSeedBag(TYDraggableObject& draggable, Vector2) {
  return static_cast<bool>(draggable.GetComponent<Extensions::TYESeedBag>());
}

// The hole says what there is: it may be filled in, wither, or be emptied by a save.
void TYCGrandparentsBushSeedling::OnLateFrame() {
  if (!seedHole) return;
  if (seedHole->plantPreview) seedHole->plantPreview->object.SetActive(false);  // a seed bag shows it
  EnableSeedling(!seedHole->hasPlant);
  LetBeFound(scissorHoverSocket->Collider(), WaitsForScissors());
}

void TYCGrandparentsBushSeedling::EnableSeedling(bool state) {
  if (auto look = GetComponentBelow<SpriteRenderer>(true)) look->object.SetActive(state);
  LetBeFound(GetComponent<Collider>(), state);
}

// ---- Planting

void TYCGrandparentsBushSeedling::OnPointerUp(Sender, Vector2) {
  if (seedHole && seedHole->isPlowed && !seedHole->hasPlant) PlantSeedling();
}

void TYCGrandparentsBushSeedling::PlantSeedling() {
  Extensions::PlaySoundAt(*this, plantingSound);
  Extensions::Burst(GetComponentBelow<Extensions::TYEInstantiateParticleSystem>(true));
  // The mark belongs to the bush before; left true, it would keep the scissors from the new one.
  wasTrimmed = false;
  seedHole->plantDefaultScale = {1, 1, 1};
  // Picture 0 here and growSprites.front() below are the same one, so the hole's count agrees with
  // what is seen.
  seedHole->currentGrowthSprite = 0;
  seedHole->localGrowSprites = growSprites;
  seedHole->growBySprites = true;
  seedHole->plant->object.SetActive(true);
  seedHole->plant->sprite = growSprites.front();
  seedHole->hasPlant = true;
}

// ---- Trimming

bool TYCGrandparentsBushSeedling::WaitsForScissors() const {
  return seedHole && seedHole->hasPlant && seedHole->isGrown && !seedHole->isDead && !wasTrimmed;
}

void TYCGrandparentsBushSeedling::SetWasTrimmed(bool value) {
  wasTrimmed = value;
  // Only true fires the event, and TrimmBush hangs on that for the new picture; false just clears
  // the mark.
  if (value) OnTrimmed();
}

void TYCGrandparentsBushSeedling::TrimmBush() {
  if (seedHole) seedHole->plant->sprite = Pick(cutSprites);
}

}
