/*
 * Two seeders swallow a supply of seeds, hide it, and count it down as the tractor passes over
 * soil. The one for bags works in two steps: AddPlant reserves a hole, and Plant sows it a moment
 * later with crops from its own spawner, which are dressed up after a sample crop of the bag. The
 * one for boxes sows at once, and one plot at a time. When the count reaches zero, both let go of
 * their supply, and a new one can be put in.
 */
#include "locations/farm/seeders.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/food/food_item.h"
#include "extensions/pets/garden/seed_bag.h"
#include "extensions/pets/garden/seed_hole.h"
#include "extensions/pets/garden/seeds.h"

namespace Tillory::Custom {

// What it takes shrinks on its way in.
static Ref<TYSocket> OpenMouth(const TYBehaviour& seeder) {
  // Gives null when there is no socket, and then neither seeder hooks up its handlers.
  auto mouth = seeder.GetComponentBelow<TYSocket>(true);
  if (seeder.Needs(mouth, "its socket")) mouth->animateScale = true;
  return mouth;
}

static void DropSeeds(TYBehaviour& seeder, const Ref<Extensions::TYEInstantiateParticleSystem>& seeds,
                      const Ref<AudioClip>& sound) {
  // The sound does not depend on the effect: it is asked for even when there are no particles.
  if (seeds && seeds->ParticleSystem()) {
    seeds->ParticleSystem()->transform.SetLocalEulerAngles({90, 0, 0});
    seeds->Play();
  }
  Extensions::PlaySoundAt(seeder, sound);
}

// ---- With bags

void TYCNewSeeder::OnStarted() {
  auto mouth = OpenMouth(*this);
  // Nothing is hooked up without a spawner, so the handlers can use flowersSpawner unchecked.
  if (!mouth || !Needs(FillFromCildren(flowersSpawner), "a spawner")) return;
  mouth->OnBeforeReceivedObject.Add(*this, &TYCNewSeeder::HandleOnBeforeReceivedObject);
  mouth->OnReceivedObject.Add(*this, &TYCNewSeeder::HandleAfterReceive);
  flowersSpawner->OnDraggableSpawned.Add(*this, &TYCNewSeeder::HandleOnDraggableSpawned);
  flowersSpawner->OnDraggableAdded.Add(*this, &TYCNewSeeder::HandleSpawnerRefill);
}

void TYCNewSeeder::HandleOnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& arriving) {
  auto bag = arriving.GetComponent<Extensions::TYESeedBag>();
  // The old bag leaves before the new one is taken in, and also when what arrives is no bag.
  SendBagHome();
  if (!bag) return socket.Discard(arriving);
  if (socket.IsPlayingSoundThisReceive()) Extensions::PlaySoundAt(*this, bag->seedingSound);
}

// Relies on the toy being a bag, which is checked before it is received; currentSeedBag is used
// here without a test.
void TYCNewSeeder::HandleAfterReceive(TYSocket& socket, TYDraggableObject& toy) {
  currentSeedBag = toy.GetComponent<Extensions::TYESeedBag>();
  numberOfSeeds = defaultNumberOfSeeds;
  auto crops =
      currentSeedBag->flowersSpawner ? currentSeedBag->flowersSpawner->PoolChildrens() : std::vector<Ref<Transform>>();
  // The first crop in the bag's pool is the sample for all that grow from it. Without one, the
  // spawned crops keep their own looks.
  exampleDraggable = crops.empty() || !crops.front() ? nullptr : crops.front()->GetComponent<TYDraggableObject>();
  // Discarding empties the mouth for the next bag. The scale is set back because the mouth has
  // shrunk the bag on its way in.
  socket.Discard(toy);
  toy.SetScale({1, 1});
  currentSeedBag->Park();
  ShowBag();
}

// Serves for clearing as well: without a bag both pictures become empty.
void TYCNewSeeder::ShowBag() {
  auto toy = currentSeedBag ? currentSeedBag->GetComponent<TYDraggableObject>() : nullptr;
  auto picture = toy && toy->Sprites() ? toy->Sprites()->MainSprite() : nullptr;
  if (seedBagImage) seedBagImage->sprite = picture ? picture->sprite : nullptr;
  if (cropImage) cropImage->sprite = currentSeedBag ? currentSeedBag->flowerSprite : nullptr;
}

void TYCNewSeeder::SendBagHome() {
  // Must come before currentSeedBag is taken out, since the preview is reached through it.
  PreviewPlants(false);
  auto bag = std::exchange(currentSeedBag, nullptr);
  numberOfSeeds = 0;
  ShowBag();
  if (bag && bag->IsAway()) bag->DestroyMe();  // or else it has gone home by itself
}

void TYCNewSeeder::PreviewPlants(bool show) {
  if (currentSeedBag) show ? currentSeedBag->ShowPreview() : currentSeedBag->HidePreview();
}

// Reserves the hole and shows the falling seeds. The seed itself is not counted until Plant, so a
// hole that is still waiting has not lowered numberOfSeeds.
void TYCNewSeeder::AddPlant(TYSocket& socket) {
  auto hole = socket.GetComponent<Extensions::TYESeedHole>();
  if (!currentSeedBag || !hole || !hole->CanBeSown() || !HasCropsForOneMore()) return;
  hole->isReceivingSeeds = true;
  if (hole->plantPreview) hole->plantPreview->object.SetActive(false);
  DropSeeds(*this, seedParticle, currentSeedBag->seedingSound);
  sownHoles.push_back(hole);
  StartRoutine(PlantSeed(hole));
}

// Without them the plant would show crops that nobody can pick.
bool TYCNewSeeder::HasCropsForOneMore() const {
  auto pool = flowersSpawner ? flowersSpawner->poolTransform : nullptr;
  // Holes that wait have taken no crops yet, so theirs are counted in. With three crops to a hole
  // and two holes waiting, a further one needs 9 in the pool.
  return pool && pool->ChildCount() >= (std::ssize(sownHoles) + 1) * Extensions::TYESeedHole::flowerCount;
}

Routine TYCNewSeeder::PlantSeed(Ref<Extensions::TYESeedHole> hole) {
  co_await Seconds(0.4f);
  // Erasing gives 0 if OnBeforeSave has already sown this hole, and then nothing is sown twice.
  if (std::erase(sownHoles, hole) && hole) Plant(*hole);
}

void TYCNewSeeder::Plant(Extensions::TYESeedHole& hole) {
  hole.isReceivingSeeds = false;
  // Things may have changed during the wait: if another hole used up the last seed, the bag is
  // gone and this hole stays empty.
  if (!currentSeedBag || !hole.CanBeSown()) return;
  hole.Sow(*currentSeedBag, *flowersSpawner);
  if (--numberOfSeeds <= 0) SendBagHome();
}

// Runs for each crop that leaves the spawner and copies the sample onto it: picture, touch,
// sounds, tags and taste. The fields are copied one by one, so a new one that matters to crops
// must be added here.
void TYCNewSeeder::HandleOnDraggableSpawned(Sender, TYDraggableObject& crop) {
  auto food = crop.GetComponent<Extensions::TYEFoodItem>();
  // Switched off first, and on again below if the sample is food. A crop whose sample has no taste
  // thus stays switched off as food.
  if (food) food->SetEnabled(false);
  if (!currentSeedBag || !exampleDraggable) return;
  TYDraggableObject& model = *exampleDraggable;
  if (crop.Sprites() && model.Sprites()) crop.Sprites()->MainSprite()->sprite = model.Sprites()->MainSprite()->sprite;
  // Both colliders are updated after the picture has been exchanged, not before.
  crop.Physics()->UpdateDragCollider();
  crop.Physics()->UpdateSupportCollider();

  crop.draggableOffset = model.draggableOffset;
  crop.SetScale(model.Scale());
  crop.draggableRotation = model.draggableRotation;
  crop.defaultRotation = model.defaultRotation;
  crop.recalcCollider = model.recalcCollider;
  crop.dropSound = model.dropSound;
  crop.pointerDown = model.pointerDown;
  crop.pointerHold = model.pointerHold;
  crop.pointerUp = model.pointerUp;
  // The search for the stalk's tag further down goes through these, so they must be copied before
  // it.
  crop.socketTags = model.socketTags;
  crop.hoverTags = model.hoverTags;
  crop.canBeDestroyed = model.canBeDestroyed;
  // It was put onto its stalk before it had these tags.
  auto stalk = crop.HoldingSocket();
  if (auto* tag = stalk ? crop.ContainsSocketTag(stalk->socketTag) : nullptr) crop.SetLocalPosition(tag->offset);

  if (auto word = crop.GetComponent<Extensions::TYEDataHolder>()) {
    auto own = model.GetComponent<Extensions::TYEDataHolder>();
    word->strings = own ? own->strings : "";
  }
  auto taste = model.GetComponent<Extensions::TYEFoodItem>();
  if (!taste) return;
  if (!food) food = crop.object.AddComponent<Extensions::TYEFoodItem>();
  food->SetEnabled(true);
  food->foodSprite = taste->foodSprite;
  food->shrink = taste->shrink;
  food->eatParticleColor = taste->eatParticleColor;
  food->consumeDelay = taste->consumeDelay;
  food->foodSprites = taste->foodSprites;
  food->foodSceneObjects = taste->foodSceneObjects;
  food->currentState = taste->currentState;
  food->eatOnlyIfCooked = taste->eatOnlyIfCooked;
  food->canTakeWith = taste->canTakeWith;
  food->cookType = taste->cookType;
  food->isCooked = taste->isCooked;
  food->respawnFull = taste->respawnFull;
  food->isOnlyFood = taste->isOnlyFood;
  food->destroyAfterLastState = taste->destroyAfterLastState;
  food->generalConsumeSound = taste->generalConsumeSound;
  food->customConsumeSound = taste->customConsumeSound;
  food->stopPlayingSound = taste->stopPlayingSound;
}

void TYCNewSeeder::HandleSpawnerRefill() {
  if (flowersSpawner->itemsLeft >= 0) flowersSpawner->Refill(1);  // or else it has no limit
}

void TYCNewSeeder::OnBeforeSave() {
  // Holes that still wait are sown now, so that the save finds plants in them. The list is emptied
  // first, and the waiting routines then find nothing to do.
  for (auto& hole : std::exchange(sownHoles, {})) {
    if (hole) Plant(*hole);
  }
}

}

namespace Tillory::Custom::FarmHouse {

// ---- With boxes

constexpr int seedsInFullBox = 4;

void TYCSeeder::OnStarted() {
  auto mouth = OpenMouth(*this);
  if (!mouth) return;
  mouth->draggableIgnoreInterogations.Add(*this, &TYCSeeder::IgnoreNonSeeds);
  mouth->OnReceivedObject.Add(*this, &TYCSeeder::SeedBoxReceived);
  mouth->OnBeforeDiscardObject.Add(*this, &TYCSeeder::DestroySeedbox);
}

// True means that the mouth ignores the toy, so whatever is not a box of seeds is passed over.
bool TYCSeeder::IgnoreNonSeeds(TYDraggableObject& toy, Vector2) { return !toy.GetComponent<Extensions::TYESeeds>(); }

// A box with 2 seeds gives 2, and an empty one gives 4. A receive without sound leaves
// numberOfSeeds as it was.
void TYCSeeder::SeedBoxReceived(TYSocket& socket, TYDraggableObject& box) {
  seedBox = box.GetComponent<Extensions::TYESeeds>();
  if (!seedBox) return;
  box.SetScale({1, 1});
  // It stays inactive while it is in use; DestroySeedbox wakes it before it goes.
  box.SetActive(false);
  // One that was emptied by hand is full again when it has come back to its shelf.
  if (socket.IsPlayingSoundThisReceive())
    numberOfSeeds = seedBox->numberOfSeeds > 0 ? seedBox->numberOfSeeds : seedsInFullBox;
}

void TYCSeeder::DestroySeedbox() {
  // Reached from the last seed and from the socket's discarding. Taking seedBox out first lets the
  // second call end at once.
  auto box = std::exchange(seedBox, nullptr);
  if (!box) return;
  box->SetActive(true);
  box->DestroyMe();
}

void TYCSeeder::PreviewPlants(bool show) {
  if (seedBox) show ? seedBox->ShowGhosts() : seedBox->HideGhosts();
}

// Sows at most one seed until the tractor reports that it has left the plot and clears
// _isPlanting.
void TYCSeeder::AddPlant(TYSocket& socket) {
  bool isDugPlot = socket.HasTag(container.socketTag) && socket.maxAcceptedItems != 0;
  if (!isDugPlot || _isPlanting || !seedBox || numberOfSeeds < 1) return;
  // Set before the look for a sprout, so a plot that is already planted also counts as dealt with
  // until the tractor leaves.
  _isPlanting = true;
  if (socket.GetComponentBelow<Extensions::TYESprout>()) return;
  --numberOfSeeds;
  seedBox->Sow(socket);
  DropSeeds(*this, seedParticle, seedBox->seedingSound);
  if (numberOfSeeds > 0) return seedBox->HideGhost(socket);
  // The ghosts are reached through seedBox, so they are hidden before the box is let go.
  PreviewPlants(false);
  DestroySeedbox();
}

}
