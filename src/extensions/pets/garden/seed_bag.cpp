/*
 * A bag shows where it can be sown while it is held, snaps to such a hole, and sows when the
 * hole's socket receives it. Sowing runs as routines: the bag rises and tips, Plant hands the seed
 * to the hole, then the bag bursts and goes away. sownHole marks a sowing under way, and
 * hasPlanted keeps it from planting twice. As the bag owns the spawner of its flowers, it is
 * parked far below while some of them are out, and destroyed once all are back.
 */
#include "extensions/pets/garden/seed_bag.h"

#include "core/motions.h"
#include "core/pool/click_spawner.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/physics_link.h"
#include "engine/objects/scene.h"
#include "extensions/pets/garden/seed_hole.h"
#include "save/sharing.h"
#include "save/travel/share_item.h"

namespace Tillory::Extensions {

void TYESeedBag::OnCreated() {
  if (!Needs(Fill(draggable), "its toy")) return;
  flowersSpawner->OnDraggableAdded.Add(*this, &TYESeedBag::HandleSpawnerRefill);
  SetupSprout();
  draggable->OnPointerDown.Add(*this, &TYESeedBag::ShowPreview);
  draggable->OnPointerUp.Add(*this, &TYESeedBag::HidePreview);
  draggable->OnOverSocketHold.Add(*this, &TYESeedBag::Snap);
  draggable->OnOverSocketExit.Add(*this, &TYESeedBag::HandleOnOverSocketExit);
  draggable->OnOverSocketRecieve.Add(*this, &TYESeedBag::HandleOnOverSocketReceive);
  draggable->OnRemovedFromSocket.Add(*this, &TYESeedBag::EndSowing);
  TYSharing::Instance().onAfterLoad.Add(*this, &TYESeedBag::HandleOnAfterLoad);
}

void TYESeedBag::SetupSprout() {
  if (plantSetup) plantSetup->sprite = growSprites.back();
  for (auto& head : flowersSetup) {
    if (head) head->sprite = flowerSprite;
  }
}

// The spawner's own count includes those that are hidden in a bed.
int TYESeedBag::FlowersLeft() const {
  return flowersSpawner && flowersSpawner->poolTransform ? flowersSpawner->poolTransform->ChildCount() : 0;
}

// ---- In the hand

bool TYESeedBag::IsSoil(const TYSocket& socket) const { return socket.HasTag(seedBagSocketTag.socketTag); }

std::vector<Ref<TYESeedHole>> TYESeedBag::PlantAreas() const {
  // A copy, so the full list stays for HidePreview. Holes may have vanished since the bag was
  // picked up, hence the test for null.
  auto holes = allSeedHoles;
  std::erase_if(holes, [&](const Ref<TYESeedHole>& hole) {
    auto socket = hole ? hole->GetComponent<TYSocket>() : nullptr;
    return !socket || !IsSoil(*socket) || !hole->CanBeSown();
  });
  return holes;
}

void TYESeedBag::ShowPreview() {
  allSeedHoles = Scene::Current().FindAll<TYESeedHole>();
  for (auto& hole : PlantAreas()) {
    if (!hole->plantPreview || growSprites.empty()) continue;
    hole->plantPreview->object.SetActive(true);
    hole->plantPreview->sprite = growSprites.back();
    TYESeedHole::ArrangeFlowers(hole->flowersPreview, *this);
  }
}

void TYESeedBag::HidePreview() {
  for (auto& hole : allSeedHoles) {
    // Goes over all holes found, not just those that can be sown now, as a hole may have changed
    // since its preview was shown.
    if (hole && hole->plantPreview) hole->plantPreview->object.SetActive(false);
  }
}

void TYESeedBag::Snap(Sender, TYSocket& socket) {
  auto hole = socket.GetComponentBelow<TYESeedHole>();
  if (!hole || !IsSoil(socket) || !hole->CanBeSown()) return;
  SetLocalRotation(seedBagSocketTag.rotate);
  SetWorldPosition(socket.WorldPosition() + seedBagSocketTag.offset);
}

void TYESeedBag::HandleOnOverSocketExit(Sender, TYSocket& socket) {
  if (IsSoil(socket)) SetLocalRotation(0);
}

// ---- Sowing

void TYESeedBag::HandleOnOverSocketReceive(Sender, TYSocket& socket) {
  auto hole = socket.GetComponent<TYESeedHole>();
  if (!hole || !IsSoil(socket)) return;
  if (!hole->CanBeSown()) return socket.Discard(draggable);
  // Reserves the hole until Plant or EndSowing lowers this again.
  hole->isReceivingSeeds = true;
  sownHole = hole;
  hasPlanted = false;
  SetLocalRotation(seedBagSocketTag.rotate);
  SetTouchable(*draggable, false);
  StartRoutine(AnimateSeedBag());
}

Routine TYESeedBag::AnimateSeedBag() {
  draggable->SetSortingOrder(draggable->SortingOrder() + 1);
  draggable->StopFalling();
  StartRoutine(DropSeeds());
  StartRoutine(TurnTo(*this, sowingAngle, 1, Ease::easeOutExpo));
  // The rise takes 2 seconds and the seeds are planted after 0.5 + 0.4 = 0.9, so the hole is sown
  // well before the bag bursts.
  co_await MoveLocalTo(*this, LocalPosition() + Vector2{0, 0.5f}, 2, Ease::easeOutElastic);
  StartRoutine(DestroyBag());
}

Routine TYESeedBag::DropSeeds() {
  co_await Seconds(0.5f);
  ScatterSeeds(seedParticle);
  PlaySoundAt(*this, seedingSound);
  co_await Seconds(0.4f);
  Plant();
}

void TYESeedBag::Plant() {
  // The hole is tested first, so a call without one doesn't use up the single planting. Both
  // DropSeeds and a save come here.
  if (!sownHole || std::exchange(hasPlanted, true)) return;
  // Lowered before CanBeSown is asked, so that the bag's own reservation is over by then.
  sownHole->isReceivingSeeds = false;
  if (sownHole->CanBeSown()) sownHole->PlantSeed(*this);  // a shovel may have filled it in
}

Routine TYESeedBag::DestroyBag() {
  PlaySoundAt(*this, boomSound);
  ShowPictures(*draggable, false);
  // Without an effect this is 0, and the bag goes away almost at once.
  co_await Seconds(Burst(boomParticle));
  GoAway();
}

void TYESeedBag::SowAtOnce(TYESeedHole& hole) {
  // For a bag that skips the animation. It sets no sownHole, so EndSowing has nothing to undo
  // afterwards.
  hole.Plow();
  if (!hole.CanBeSown()) return;
  hole.PlantSeed(*this);
  GoAway();
}

// However it leaves the hole.
void TYESeedBag::EndSowing() {
  // Cleared first, so a second call finds no hole and does nothing.
  auto hole = std::exchange(sownHole, nullptr);
  if (!hole) return;
  StopAllRoutines();
  // Taken out before the seeds fell, the bag must free the hole, or it would stay reserved.
  if (!hasPlanted) hole->isReceivingSeeds = false;
  ShowPictures(*draggable, true);
  SetTouchable(*draggable, true);
}

void TYESeedBag::GoAway() {
  if (auto socket = draggable->HoldingSocket()) socket->Discard(draggable);
  // A guest is destroyed even while flowers are out; any other bag waits for them out of sight.
  FlowersLeft() == TYESeedHole::flowerCount || IsGuest() ? DestroyMe() : Park();
}

// ---- Away

static constexpr float parkingDepth = 100;

// Half the depth tells the two places apart: a bag from height 3 is parked at -97, below -50.
// Parking it again then doesn't sink it further.
bool TYESeedBag::IsAway() const { return WorldPositionY() < -parkingDepth / 2; }

void TYESeedBag::Park() {
  draggable->StopFalling();
  draggable->Physics()->SetKinematic(true);
  if (!IsAway()) SetWorldPositionY(WorldPositionY() - parkingDepth);
}

bool TYESeedBag::IsGuest() const {
  auto share = GetComponent<TYShareItem>();
  return share && !share->IsFromThisGame();
}

void TYESeedBag::HandleSpawnerRefill() {
  TYCDebugLogDisplayer::OwnPrinter("refill: ", FlowersLeft());
  // During a sowing it has to stay, as its routines still need it; GoAway decides then.
  if (FlowersLeft() >= TYESeedHole::flowerCount && !sownHole) DestroyMe();
}

void TYESeedBag::OnBeforeSave() {
  if (!sownHole) return;
  // The sowing is finished at once, since a save can't hold running routines. Planting comes
  // first, because GoAway may destroy the bag.
  Plant();
  GoAway();
}

void TYESeedBag::HandleOnAfterLoad() {
  // Puts a bag whose flowers are still out back to where it waits for them.
  if (FlowersLeft() < TYESeedHole::flowerCount && !sownHole && !IsGuest()) Park();
}

}
