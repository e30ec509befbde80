#include "locations/farm/animals.h"

#include "core/motions.h"
#include "core/pick.h"
#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::FarmHouse {

// ---- The cow

void TYCFarmHouseCow::OnStarted() {
  isPlaying = isPlayingMilking = false;
  if (auto cow = GetComponent<TYDraggableObject>(); Needs(cow, "a toy beside it"))
    cow->OnPointerDown.Add(*this, &TYCFarmHouseCow::Cow_OnPointerDown);
  FillFromCildren(udderSocket);
  if (!Needs(udderSocket, "a socket at her udder")) return;
  udderSocket->OnDraggableHoldOverMe.Add(*this, &TYCFarmHouseCow::UdderSocket_OnDraggableHoldOverMe);
  udderSocket->OnDraggableExitOverMe.Add(*this, &TYCFarmHouseCow::UdderSocket_OnDraggableExitOverMe);
}

void TYCFarmHouseCow::Cow_OnPointerDown() {
  if (std::exchange(isPlaying, true)) return;
  PlaySound(Random::Range(0, 2) == 0 ? sound : sound2, {.is3D = true, .target = transform});
  CallLater("NotPlaying", 3);
}

static Ref<Transform> MilkIn(const TYDraggableObject& bucket) {
  bool hasMilk = bucket.transform.ChildCount() > 0 && bucket.transform.Child(0).ChildCount() > 2;
  return hasMilk ? Ref<Transform>(bucket.transform.Child(0).Child(2)) : nullptr;
}

static std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> SplashesIn(const TYDraggableObject& bucket,
                                                                             std::string_view name) {
  auto effects = bucket.GetComponentsBelow<Extensions::TYEInstantiateParticleSystem>(true);
  std::erase_if(effects, [&](auto& effect) { return effect->object.name.find(name) == std::string::npos; });
  return effects;
}

void TYCFarmHouseCow::UdderSocket_OnDraggableHoldOverMe(Sender, TYDraggableObject& bucket, Vector2) {
  if (bucket.object.name.find("Bucket") == std::string::npos) return;
  bucket.SetWorldPosition(udderSocket->WorldPosition() - Vector2{0, 0.2f});
  // A socket that a toy has the tag of hears of it twice a frame.
  if (std::exchange(filledFrame, Clock::Frame()) == Clock::Frame()) return;
  auto milk = MilkIn(bucket);
  if (!Needs(milk, "a bucket with milk in it")) return;
  Vector3 level = milk->LocalScale();
  if (level.y > 1) return StopMilking(bucket);
  milk->SetLocalScale({level.x, level.y + 0.01f, level.z});
  if (std::exchange(isPlayingMilking, true)) return;
  milkingAC.Play();
  splashing = StartRoutine(DelayParticles(bucket));
}

void TYCFarmHouseCow::StopMilking(TYDraggableObject& bucket) {
  if (!std::exchange(isPlayingMilking, false)) return;
  milkingAC.Stop();
  StopRoutine(splashing);
  for (auto& part : {part1, part2, part3}) {
    if (part) part->Stop();
  }
  for (auto& splash : SplashesIn(bucket, "splashBucket")) splash->Stop();
}

Routine TYCFarmHouseCow::DelayParticles(Ref<TYDraggableObject> bucket) {
  const std::array parts{part1, part2, part3};
  for (size_t i = 0; i < parts.size(); ++i) {
    if (i > 0) co_await Seconds(0.3f);
    if (!bucket) co_return;
    if (parts[i]) parts[i]->Play();
    for (auto& splash : SplashesIn(*bucket, Text("splashBucket", i + 1))) splash->Play();
  }
}

// ---- The goat

void TYCFarmHouseGoat::OnStarted() {
  if (auto goat = GetComponent<TYDraggableObject>(); Needs(goat, "a toy beside it"))
    goat->OnPointerDown.Add(*this, &TYCFarmHouseGoat::SheepDraggable_OnPointerDown);
  FillFromCildren(spawner);
  if (!Needs(spawner, "a spawner of wool")) return;
  spawner->OnDraggableSpawned.Add(*this, &TYCFarmHouseGoat::Spawner_OnDraggableSpawned);
  spawner->OnDraggableAdded.Add(*this, &TYCFarmHouseGoat::Spawner_OnDraggableAdded);
}

void TYCFarmHouseGoat::SheepDraggable_OnPointerDown() { PlaySound(Pick(sheepSounds)); }

void TYCFarmHouseGoat::Spawner_OnDraggableSpawned(Sender, TYDraggableObject& tuft) {
  TYUtilities::FreeTransform(tuft);
  tuft.BeginDrop();
  ShowStage(index - 1);
}

void TYCFarmHouseGoat::Spawner_OnDraggableAdded() {
  ++spawner->itemsLeft;
  ShowStage(index + 1);
}

void TYCFarmHouseGoat::ShowStage(int next) {
  if (next >= 0 && next < std::ssize(stages)) index = next;
  auto pictures = GetComponent<TYDraggableObject>()->Sprites();
  auto picture = pictures ? pictures->GetComponentBelow<SpriteRenderer>(true) : nullptr;
  if (Needs(picture, "its picture")) picture->sprite = stages[static_cast<size_t>(index)];
}

// ---- The rooster

void TYCFarmHouseRooster::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  PlaySound(sound);
  StartRoutine(PlayAnimation());
}

Routine TYCFarmHouseRooster::PlayAnimation() {
  auto box = GetComponent<BoxCollider>();
  if (box) SwitchOff(*box);
  for (int pass = 0; pass < 2; ++pass) {
    for (auto& state : states) {
      roosterSR->sprite = state;
      co_await Seconds(0.2f);
    }
  }
  roosterSR->sprite = states.front();
  if (box) SwitchOn(*box);
}

// ---- Faces

void TYCFarmHouseAnimalFace::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  curr = curr + 1 < std::ssize(faces) ? curr + 1 : 0;
  StartRoutine(FaceAnimation());
}

Routine TYCFarmHouseAnimalFace::FaceAnimation() {
  auto box = GetComponent<BoxCollider>();
  if (box) SwitchOff(*box);
  face->sprite = faces[static_cast<size_t>(curr)];
  co_await ScaleTo(face, {1.05f, 1.05f}, 0.15f);
  co_await ScaleTo(face, {1, 1}, 0.15f);
  if (box) SwitchOn(*box);
}

}
