/*
 * Turns the plate in the socket into a kind and an index, and these two decide the rest: which
 * preview shows, which list the arrows walk through and which spawner serves. OnStarted joins
 * buttons, door and socket to their handlers. A press on the spawn button leads to SpawnItem,
 * which shuts the door, locks the controls, puts the lamps out one by one and calls Serve if the
 * plate is still there. StopParticle then lets the effect run out. The routines share isCooking,
 * which keeps a second round from starting.
 */
#include "locations/street/cooking_machine.h"

#include "core/lower_case.h"
#include "core/pool/click_spawner.h"
#include "core/reports/logging.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/effects/particle_system.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/food/food_item.h"
#include "save/sharing.h"

namespace Tillory::Custom::Street {

static bool HoldsFood(const TYDraggableObject& plate) {
  return static_cast<bool>(plate.GetComponentBelow<Extensions::TYEFoodItem>());
}

// Who was left while it cooked is at rest again.
Routine TYCStreetFoodieFood::OnStarted() {
  SetControls(true);
  SetLamps(true);
  HidePreviews();
  particle->SetActive(false);
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCStreetFoodieFood::AfterLoad);
  leftArrow->OnPointerDown.Add(*this, &TYCStreetFoodieFood::PressedLeft);
  rightArrow->OnPointerDown.Add(*this, &TYCStreetFoodieFood::PressedRight);
  spawnButton->OnPointerDown.Add(*this, &TYCStreetFoodieFood::PressedSpawn);
  door->OnPointerDown.Add(*this, &TYCStreetFoodieFood::HandleClickOnDoor);
  // Without a socket the buttons stay joined, but EmptyPlate then finds none, so arrows and spawn
  // button do nothing.
  if (!Needs(socket = rSocket.GetTarget<TYSocket>(), "its socket")) co_return;
  HearComingAndGoing(*socket, *this, &TYCStreetFoodieFood::HandleReceive, &TYCStreetFoodieFood::HidePreviews);
  co_await EndOfStart();
  auto plate = socket->FirstToy();
  if (!plate) co_return;
  // The kind is taken even while the door is open, because CheckDoorAndStuff needs it to show the
  // preview once the door is shut.
  TakeKindOf(*plate);
  if (!HoldsFood(*plate) && !doorOpenState->IsActiveSelf()) ShowPreview();
}

void TYCStreetFoodieFood::SetControls(bool enabled) {
  for (auto& control : {leftArrow, rightArrow, spawnButton, door}) control->SetEnabled(enabled);
}

void TYCStreetFoodieFood::SetLamps(bool lit) {
  for (Transform* lamp : doorCloseState->Children()) lamp->object.SetActive(lit);
}

// ---- Choosing

void TYCStreetFoodieFood::TakeKindOf(const TYDraggableObject& plate) {
  // The order is that of selectedType: a name with "ramen" gives 1, one without any of these words
  // gives -1. ShowPreview, Dishes and SpawnItem rely on the same order.
  static constexpr std::string_view kinds[] = {"dimsum", "ramen", "dish_15"};
  auto kind = std::ranges::find_if(kinds, [&](auto& name) { return HasWord(plate.object.name, name); });
  selectedType = kind == std::end(kinds) ? -1 : static_cast<int>(kind - kinds);
  // Back to the first dish, since the lists may differ in length and an old index could lie beyond
  // the new one.
  selected = 0;
}

void TYCStreetFoodieFood::HandleReceive(Sender, TYDraggableObject& plate) {
  HidePreviews();
  TakeKindOf(plate);
}

void TYCStreetFoodieFood::HidePreviews() {
  for (auto& preview : {dimsumPreview, ramenPreview, otherPreview}) preview->object.SetActive(false);
}

void TYCStreetFoodieFood::ShowPreview() {
  if (selectedType < 0) return;
  auto& preview = *std::array{dimsumPreview, ramenPreview, otherPreview}[static_cast<size_t>(selectedType)];
  preview.sprite = Dishes()[selected];
  preview.object.SetActive(true);
}

const std::vector<Ref<Sprite>>& TYCStreetFoodieFood::Dishes() const {
  return selectedType == 0 ? dimsums : selectedType == 1 ? ramens : others;
}

Ref<TYDraggableObject> TYCStreetFoodieFood::EmptyPlate() const {
  auto plates = socket && selectedType >= 0 ? socket->Toys() : std::vector<Ref<TYDraggableObject>>();
  return plates.size() == 1 && !HoldsFood(*plates[0]) ? plates[0] : nullptr;
}

void TYCStreetFoodieFood::SelectItem(int direction) {
  if (!EmptyPlate()) return;
  size_t count = Dishes().size();
  // Adding count first lets a step to the left wrap round: with 3 dishes, 0 + 3 - 1 leaves 2, and
  // from 2 a step to the right gives 6 % 3 = 0. The list must not be empty.
  selected = (selected + count + static_cast<size_t>(direction)) % count;
  ShowPreview();
}

void TYCStreetFoodieFood::HandleClickOnDoor() {
  auto animation = door->GetComponent<Extensions::TYEClickObjectAnimation>();
  if (Needs(animation, "the door's animation")) StartRoutine(CheckDoorAndStuff(animation));
}

Routine TYCStreetFoodieFood::CheckDoorAndStuff(Ref<Extensions::TYEClickObjectAnimation> animation) {
  co_await While([&] { return animation && animation->isPlaying; });
  // Hidden first, so that an open door, a full plate or an empty socket leaves no picture behind.
  HidePreviews();
  auto plate = socket ? socket->FirstToy() : nullptr;
  if (plate && !HoldsFood(*plate) && !doorOpenState->IsActiveSelf()) ShowPreview();
}

// ---- Cooking

void TYCStreetFoodieFood::PressedSpawn() {
  auto plate = isCooking ? nullptr : EmptyPlate();
  if (!plate) return;
  TYCDebugLogDisplayer::OwnPrinter("plat :) = ", plate->object.name);
  StartRoutine(SpawnItem(plate));
}

Routine TYCStreetFoodieFood::SpawnItem(Ref<TYDraggableObject> plate) {
  // The last round's effect may still be on, since StopParticle waits for it to run out.
  particle->SetActive(false);
  auto& spawners = selectedType == 0 ? dimsumSpawners : selectedType == 1 ? ramenSpawners : otherSpawners;
  auto spawner = selected < spawners.size() ? spawners[selected].GetTarget<TYClickSpawner>() : nullptr;
  // Checked before anything changes, so that a dish with no spawner or nothing left costs no
  // cooking time and leaves the controls on.
  if (!Needs(spawner, "the dish's spawner") || spawner->AvailItemsCount() < 1) co_return;
  isCooking = true;
  // Read before the tap that shuts the door, as the wait below depends on how the door stood
  // before.
  bool wasOpen = doorOpenState->IsActiveSelf();
  if (wasOpen) door->SimulatePointerDown(doorOpenState->transform.Position());
  SetControls(false);  // or the next taps would open it again, or show another dish
  if (wasOpen) co_await Seconds(0.5f);
  making.Play();
  particle->SetActive(true);
  // The lamps are the clock: four of them make four seconds.
  for (int lamp = 0; lamp < doorCloseState->ChildCount(); ++lamp) {
    doorCloseState->Child(lamp).object.SetActive(false);
    co_await Seconds(1);
  }
  making.Stop();
  // Somebody may have taken it out meanwhile.
  if (plate && spawner && plate->HoldingSocket() == socket) Serve(*plate, *spawner);
  HidePreviews();
  StartRoutine(StopParticle());
  co_await NextFrame();
  SetLamps(true);
  TYCDebugLogDisplayer::OwnPrinter("Lights turned off :)");
  SetControls(true);
  TYCDebugLogDisplayer::OwnPrinter("Reactivated :)");
  isCooking = false;
}

void TYCStreetFoodieFood::Serve(TYDraggableObject& plate, TYClickSpawner& spawner) {
  if (!plate.Sprites()) return;
  auto places = plate.Sprites()->GetComponentsBelow<TYSocket>();
  auto place = std::ranges::find_if(
      places, [](auto& each) { return each->socketTag.name == Extensions::plateTag && !each->FirstToy(); });
  // The place is found before anything is generated, so a plate with no free place uses up no
  // item.
  if (place == places.end() || !spawner.GenerateNewItem()) return;
  auto dish = spawner.SpawnedDraggable();
  (*place)->Receive(dish);
  TYCDebugLogDisplayer::OwnPrinter("Spawned food :)");
  PlaySound(foodReadySound, {.volume = 1.f, .is3D = true, .target = transform});
  // It stays a trigger: fingers find nothing else.
  if (auto grip = dish->Physics()->DraggableCollider()) grip->SetEnabled(true);
}

Routine TYCStreetFoodieFood::StopParticle() {
  auto effect = particle->GetComponentBelow<ParticleSystem>();
  co_await While([&] { return effect && effect->IsPlaying(); });
  // Asked after the wait: if a new round has begun meanwhile, the effect belongs to that one and
  // stays.
  if (!isCooking) particle->SetActive(false);
}

}
