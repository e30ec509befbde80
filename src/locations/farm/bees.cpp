#include "locations/farm/bees.h"

#include "core/motions.h"
#include "core/pick.h"
#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/machines/state_machine.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::FarmHouse {

// ---- The bush

static constexpr Vector2 speck{0.05f, 0.05f};

Routine TYCFlowerForBees::OnStarted() {
  Fill(spawner);
  if (!Needs(spawner, "a spawner of fruit")) co_return;
  spawner->OnDraggableSpawned.Add(*this, &TYCFlowerForBees::Spawner_OnDraggableSpawned);
  sock->OnReceivedObject.Add(*this, &TYCFlowerForBees::Sock_OnReceivedObject);
  sock->OnRemovedObject.Add(*this, &TYCFlowerForBees::Sock_OnRemovedObject);
  co_await EndOfStart();
  ResetItems();
}

// Whatever it was saved in the middle of: it bears a whole fruit, or is in bloom.
void TYCFlowerForBees::ResetItems() {
  spawnedItems.clear();
  auto fruit = sock->FirstToy();
  if (fruit) fruit->SetScale({1, 1});
  hasBeenPollened = static_cast<bool>(fruit);
  flower->SetEnabled(!fruit);
  flower->transform.SetLocalScale(fruit ? Vector3(speck, 1) : Vector3{1, 1, 1});
  sock->SetCollider(hasBeenPollened);
}

void TYCFlowerForBees::StartPollenning() {
  hasBeenPollened = true;
  if (partInst) partInst->Play();
  CallLater("Pollening", 0.5f);
}

void TYCFlowerForBees::Pollening() {
  sock->SetCollider(true);
  if (spawner->GenerateNewItem()) return;
  sock->SetCollider(false);
  hasBeenPollened = false;
}

void TYCFlowerForBees::Spawner_OnDraggableSpawned(Sender, TYDraggableObject& fruit) {
  fruit.SetScale(speck);
  spawnedItems.push_back(fruit);
  StartRoutine(GrowFruit(fruit));
}

Routine TYCFlowerForBees::GrowFruit(Ref<TYDraggableObject> fruit) {
  Ref<Collider> collider = fruit->Physics()->DraggableCollider();
  if (collider) SwitchOff(*collider);
  co_await ScaleTo(flower, speck, 0.7f);
  flower->SetEnabled(false);
  co_await ScaleTo(fruit, {1, 1}, 0.7f);
  if (collider) SwitchOn(*collider);
  std::erase(spawnedItems, fruit);
}

// Put back at once, as by a finger that has only touched it.
void TYCFlowerForBees::Sock_OnReceivedObject() { CancelCalls("StartGrowCoroutine"); }

void TYCFlowerForBees::Sock_OnRemovedObject() { CallLater("StartGrowCoroutine", 2); }

void TYCFlowerForBees::StartGrowCoroutine() {
  sock->SetCollider(false);
  flower->SetEnabled(true);
  StopRoutine(tempCor);
  tempCor = StartRoutine(GrowFlower());
}

Routine TYCFlowerForBees::GrowFlower() {
  co_await ScaleTo(flower, {1, 1}, 1.3f);
  co_await TurnBy(flower, 4, 0.3f);
  hasBeenPollened = false;
}

// ---- The bees

void TYCBees::OnStarted() {
  beesNumberOut = 0;
  ResetCooldown();
  for (Transform* bee : transform.Children()) bee->SetPosition(beginPos->Position());
  DeActiveteSprites(false);
}

void TYCBees::DeActiveteSprites(bool state) {
  for (auto& picture : GetComponentsBelow<SpriteRenderer>(true)) picture->SetEnabled(state);
}

void TYCBees::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  if (isOnCooldown) return;
  auto blooming = flowers;
  std::erase_if(blooming, [](auto& flower) { return !flower || !flower->IsInBloom(); });
  if (blooming.empty()) return;
  isOnCooldown = true;
  ac.Play();
  DeActiveteSprites(true);
  auto chosen = static_cast<size_t>(PickPlace(blooming));
  StartRoutine(MoveToFlowerAnimationManager(blooming[chosen]));
}

Routine TYCBees::MoveToFlowerAnimationManager(Ref<TYCFlowerForBees> flower) {
  std::vector<Ref<Transform>> bees;
  for (Transform* bee : transform.Children()) {
    if (bee->GetComponent<SpriteRenderer>()) bees.push_back(*bee);
  }
  beesNumberOut = static_cast<int32_t>(bees.size());
  for (auto& bee : bees) {
    StartRoutine(MoveToFlower(bee, flower));
    co_await Seconds(0.3f);
  }
}

// On an arc about a point below the way.
static Motion FlyTo(const Ref<Transform>& bee, Vector2 place, float seconds) {
  Vector3 from = bee->Position(), to{place, from.z};
  Vector3 centre = (from + to) / 2 - Vector3{0, 4, 0};
  if (auto picture = bee->GetComponent<SpriteRenderer>()) picture->flipX = to.x < from.x;
  return Over(bee, seconds, [=](float share) { bee->SetPosition(centre + Slerp(from - centre, to - centre, share)); });
}

Routine TYCBees::MoveToFlower(Ref<Transform> bee, Ref<TYCFlowerForBees> flower) {
  const Vector2 blossom = flower->flower->transform.Position();
  co_await FlyTo(bee, blossom, Random::Range(0.8f, 1.7f));
  for (int hop = 0; hop < 4; ++hop) {
    if (hop == 2 && flower && !flower->hasBeenPollened) flower->StartPollenning();
    Vector2 beside{Random::Range(-0.3f, 0.3f), Random::Range(-0.3f, 0.3f)};
    co_await FlyTo(bee, blossom + beside, Random::Range(0.7f, 1.5f));
  }
  co_await FlyTo(bee, beginPos->Position(), 1.3f);
  ComeHome(*bee);
}

void TYCBees::ComeHome(Transform& bee) {
  bee.GetComponent<SpriteRenderer>()->SetEnabled(false);
  if (!std::exchange(getHoneyCooldown, true) && honeyPlace) honeyPlace->Send("OnTrigger");
  if (--beesNumberOut > 0) return;
  ResetCooldown();
  ac.Stop();
}

// ---- Jars

void TYCFarmHouseHoneyJar::OnStarted() {
  if (auto jar = GetComponent<TYDraggableObject>(); Needs(jar, "a toy beside it"))
    jar->OnDestroyEvent.Add(*this, &TYCFarmHouseHoneyJar::Empty);
}

int TYCFarmHouseHoneyJar::Level() const {
  const Transform& levels = GetComponent<TYDraggableObject>()->Sprites()->transform;
  for (int level = 0; level < levels.ChildCount(); ++level) {
    if (levels.Child(level).object.IsActiveSelf()) return level;
  }
  return -1;
}

void TYCFarmHouseHoneyJar::ShowLevel(int level) {
  for (int each = 0; Transform * picture : GetComponent<TYDraggableObject>()->Sprites()->transform.Children())
    picture->object.SetActive(each++ == level);
}

// ---- The honey tap

Routine TYCFarmHouseHoneySocket::OnStarted() {
  Fill(honey);
  if (!Needs(honey, "a machine that counts the honey")) co_return;
  click->OnPointerDown.Add(*this, &TYCFarmHouseHoneySocket::Click_OnPointerDown);
  co_await EndOfStart();
  // It was saved while it poured.
  while (hasBeenPressed) hasBeenPressed = PourALevel(socket->FirstToy());
  ShowStore();
}

void TYCFarmHouseHoneySocket::ShowStore() {
  float steps = static_cast<float>(honey ? honey->GetInt("counter") : 0);
  bar->SetLocalPosition({bar->LocalPosition().x, beginBarPos.y + offset * steps, bar->LocalPosition().z});
}

void TYCFarmHouseHoneySocket::Click_OnPointerDown() {
  if (auto jar = socket->FirstToy()) StartRoutine(FillJar(jar));
}

Routine TYCFarmHouseHoneySocket::FillJar(Ref<TYDraggableObject> jar) {
  auto stream = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>();
  std::vector<Ref<Collider>> colliders{jar->Physics()->DraggableCollider(), click->EventCollider()};
  for (auto& collider : colliders) SwitchOff(*collider);
  PlaySound(pourHoney);
  hasBeenPressed = true;
  while (PourALevel(jar)) {
    if (stream) stream->Play();
    co_await Seconds(0.2f);
  }
  hasBeenPressed = false;
  if (stream) stream->Stop();
  for (auto& collider : colliders) {
    if (collider) SwitchOn(*collider);
  }
}

bool TYCFarmHouseHoneySocket::PourALevel(const Ref<TYDraggableObject>& jar) {
  auto glass = jar && jar->HoldingSocket() == socket ? jar->GetComponent<TYCFarmHouseHoneyJar>() : nullptr;
  int store = honey->GetInt("counter");
  if (!glass || store <= 0 || glass->Level() + 1 >= spriteLastIndex) return false;
  glass->ShowLevel(glass->Level() + 1);
  honey->SetInt("counter", store - 1);
  ShowStore();
  return true;
}

}
