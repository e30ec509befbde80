/*
 * Takes one planting place through being dug, sown, grown, withered and emptied, with a few flags
 * as its whole state. Sow fills it from a bag, repeated Grow steps bring the flowers out, and
 * ResetPlant returns it to unplanted without touching isPlowed. A Grow step that is accepted puts
 * off KillPlant by dyingTime. The flowers lie hidden below their heads until EndGrowing shows
 * them.
 */
#include "extensions/pets/garden/seed_hole.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "extensions/pets/garden/seed_bag.h"

namespace Tillory::Extensions {

// The other methods use the hole's own socket and the heads unchecked after this has passed. An
// empty list of heads passes too.
bool TYESeedHole::IsWhole() const {
  auto isHead = [](auto& head) { return head && head->template GetComponent<TYSocket>(); };
  return Needs(GetComponent<TYSocket>(), "its socket") &&
         Needs(std::ranges::all_of(flowers, isHead), "the socket of a flower");
}

void TYESeedHole::OnStarted() {
  if (!IsWhole()) return;
  clickable->OnPointerDown.Add(*this, &TYESeedHole::HandleOnPointerDown);
  deadPlant->OnPointerUp.Add(*this, &TYESeedHole::RemoveDeadPlant);
  for (auto& head : flowers) {
    auto holder = head->GetComponent<TYSocket>();
    holder->OnReceivedObject.Add(*this, &TYESeedHole::AdjustDraggable);
    holder->OnRemovedObject.Add(*this, &TYESeedHole::RemoveFlower);
  }
  // Brings the socket's limit and the dirt in line with the flag, which may be set before the
  // start.
  SetPlowed(isPlowed);
  if (hasPlant && !isDead) PutOffWithering(*this, "KillPlant", dyingTime);
}

// ---- Digging

void TYESeedHole::HandleOnPointerDown() {
  // Ripe flowers and seeds on their way are protected from a tap. A plant that is still growing is
  // not: UnPlow removes it.
  if (isPlowed && (isGrown || isReceivingSeeds)) return;
  isPlowed ? UnPlow() : Plow();
  PlaySoundAt(*this, digHoleSound);
}

void TYESeedHole::Plow() {
  if (!isPlowed && IsWhole()) SetPlowed(true);
}

void TYESeedHole::UnPlow() {
  if (!isPlowed || !IsWhole()) return;
  SetPlowed(false);
  if (hasPlant) ResetPlant();
}

void TYESeedHole::SetPlowed(bool plowed) {
  isPlowed = plowed;
  // With 0 the socket also fails the free-pot test of TYESeeds.
  GetComponent<TYSocket>()->maxAcceptedItems = plowed ? 3 : 0;
  dirt->SetEnabled(!plowed);
}

// ---- Sowing

void TYESeedHole::ArrangeFlowers(const std::vector<Ref<SpriteRenderer>>& heads, const TYESeedBag& bag) {
  if (bag.flowersSetup.size() < heads.size()) bag.ComplainOnce("it has fewer flowers than the hole");
  // The shorter list decides: with 3 heads and 2 models the third head keeps its picture and
  // place.
  for (size_t i = 0; i < std::min(heads.size(), bag.flowersSetup.size()); ++i) {
    auto &head = heads[i], &model = bag.flowersSetup[i];
    if (!head || !model) continue;
    head->sprite = bag.flowerSprite;
    head->transform.SetLocalPosition(model->transform.LocalPosition());
    head->transform.SetLocalRotation(model->transform.LocalRotation());
    head->flipX = model->flipX;
    head->flipY = model->flipY;
  }
}

void TYESeedHole::PlantSeed(TYESeedBag& bag) {
  Sow(bag, *bag.flowersSpawner);
  // Sow can give up before it sets hasPlant, and then no planting is announced.
  if (hasPlant) OnSeedPlanted();
}

void TYESeedHole::Sow(TYESeedBag& bag, TYClickSpawner& crops) {
  // Cleared before the checks, so that a sowing that fails does not leave the hole closed to taps
  // and to CanBeSown.
  isReceivingSeeds = false;
  if (!IsWhole() || !bag.Needs(bag.growSprites, "growSprites")) return;
  currentGrowthSprite = 0;
  localGrowSprites = bag.growSprites;
  // One picture means growth by scale, two or more mean growth by pictures.
  growBySprites = localGrowSprites.size() > 1;
  plant->object.SetActive(true);
  plant->sprite = localGrowSprites.front();
  ArrangeFlowers(flowers, bag);
  for (auto& head : flowers) {
    // An empty spawner would fetch those that are hidden in another hole.
    if (!crops.poolTransform || crops.poolTransform->ChildCount() == 0) break;
    // Set anew for each item, because EndGrowing and ResetPlant look for a flower below its own
    // head.
    crops.spawnTarget = head->transform;
    crops.GenerateNewItem();
  }
  hasPlant = true;
}

void TYESeedHole::AdjustDraggable(Sender, TYDraggableObject& flower) {
  // The rotation is kept here while the flower sits in its head, and RemoveFlower gives it back. A
  // flower that comes with 0 does not overwrite the value: after 30 and then 0, 30 is still kept.
  if (flower.defaultRotation != 0) flowerDefaultRotation = std::exchange(flower.defaultRotation, 0);
  if (!isGrown) flower.SetActive(false);
}

void TYESeedHole::RemoveFlower(TYSocket& sender, TYDraggableObject& flower) {
  if (flowerDefaultRotation != 0) flower.defaultRotation = flowerDefaultRotation;
  // The socket sits on the head itself, so the head's picture goes together with the picked
  // flower.
  sender.GetComponent<SpriteRenderer>()->sprite = nullptr;
}

// ---- Growing

void TYESeedHole::Grow() {
  if (!hasPlant || isDead || isGrown || !IsWhole()) return;
  // A grown plant has already returned above, so watering no longer puts off its withering.
  PutOffWithering(*this, "KillPlant", dyingTime);
  growBySprites ? GrowByPicture() : GrowByScale();
}

void TYESeedHole::GrowByPicture() {
  if (currentGrowthSprite == 0) plant->transform.SetLocalScale({1, 1, 1});  // later the jolts see to that
  ++currentGrowValue;
  // Asked before the limit, so the last picture needs no full round. With 3 pictures and a limit
  // of 60, steps 60 and 120 show the second and third, and step 121 ends the growing.
  if (currentGrowthSprite >= std::ssize(localGrowSprites) - 1) return EndGrowing();
  if (currentGrowValue < spriteSwitchLimit) return;
  currentGrowthSprite = std::max(currentGrowthSprite + 1, 0);
  plant->sprite = localGrowSprites[static_cast<size_t>(currentGrowthSprite)];
  jolts.Start(plant->object, 0.5f, object, "GrowthComplete");
  currentGrowValue = 0;
}

void TYESeedHole::GrowthComplete() { PlaySoundAt(*this, grownSound); }

void TYESeedHole::GrowByScale() {
  // The stem comes first; the heads start only when its y has reached 1.
  if (plant->transform.LocalScale().y < 1) return GrowBy(plant->transform, growSpeed);
  for (auto& head : flowers) {
    // The heads grow by equal steps, so the first one to reach 1 ends it for the rest, and
    // EndGrowing sets them to exactly 1.
    if (head->transform.LocalScale().x >= 1) return EndGrowing();
    GrowBy(head->transform, {growSpeed.y, growSpeed.y, 0});
  }
}

void TYESeedHole::EndGrowing() {
  for (auto& head : flowers) {
    head->transform.SetLocalScale({1, 1, 1});
    auto flower = head->GetComponentBelow<TYDraggableObject>(true);
    if (!flower) continue;
    // The head's flip becomes the sign of the flower's scale: flipX alone gives (-1, 1).
    flower->SetScale({head->flipX ? -1.f : 1.f, head->flipY ? -1.f : 1.f});
    flower->SetActive(true);
    // Growing by pictures, the last picture has already had its jolt and sound.
    if (growBySprites) continue;
    jolts.Start(head->object, 1);
    GrowthComplete();
  }
  isGrown = true;
}

// ---- Withering

void TYESeedHole::KillPlant() {
  if (!IsWhole()) return;
  jolts.Settle();
  plant->object.SetActive(false);
  deadPlant->SetActive(true);
  // hasPlant stays true, so the hole cannot be sown again before ResetPlant.
  isDead = true;
}

void TYESeedHole::RemoveDeadPlant() {
  // A second tap within the half second before ResetPlant is ignored.
  if (!isDead || HasCalls("ResetPlant")) return;
  Burst(deadPlant->GetComponent<TYEInstantiateParticleSystem>());
  PlaySoundAt(*this, removeDeadPlantSound);
  CallLater("ResetPlant", 0.5f);
}

void TYESeedHole::ResetPlant() {
  if (!IsWhole()) return;
  // A KillPlant still waiting would otherwise put a dead plant into the emptied hole.
  CancelCalls();
  jolts.Settle();
  hasPlant = isDead = isGrown = growBySprites = false;
  currentGrowthSprite = currentGrowValue = 0;
  for (auto& head : flowers) {
    if (auto flower = head->GetComponentBelow<TYDraggableObject>(true)) flower->DestroyMe();
    head->transform.SetLocalScale(flowersDefaultScale);
  }
  flowerDefaultRotation = 0;  // only now: the flowers have taken it along
  plant->transform.SetLocalScale(plantDefaultScale);
  plant->object.SetActive(false);
  deadPlant->SetActive(false);
}

void TYESeedHole::OnBeforeSave() {
  jolts.Settle();
  // A growing plant must have its 3 flowers below it, or it is reset instead of saved. A grown one
  // is exempt, since its flowers may have been picked.
  if (hasPlant && !isGrown && std::ssize(GetComponentsBelow<TYDraggableObject>(true)) < flowerCount) ResetPlant();
}

}
