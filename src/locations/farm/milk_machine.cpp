/*
 * Milk moves in two steps: a bucket dragged over the machine fills the tank, and the button
 * empties the tank into a glass. The tank's level is the height of a picture, so there is no
 * second count to keep in step with it. Pour tips the bucket and starts MoveBack, which runs the
 * milk over; FillBottle drains the tank and ends in Finish. The fields poured, source and
 * hasBeenClicked tell which of these is under way, so that saving and starting can bring it to its
 * end.
 */
#include "locations/farm/milk_machine.h"

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/food_item.h"

namespace Tillory::Custom::FarmHouse {

constexpr float tipSeconds = 0.5f;
constexpr float emptyBucket = 0.01f;

static Ref<TYEFoodItem> FoodIn(const TYSocket& socket) {
  auto toy = socket.FirstToy();
  return toy ? toy->GetComponentBelow<TYEFoodItem>(true) : nullptr;
}

// If hasBeenClicked is already set here, a filling was cut off halfway, and Finish takes it
// straight to its end: tank empty, glass whole.
void TYCFarmHouseMilkMachine::OnStarted() {
  bucketSucket->OnDraggableEnterOverMe.Add(*this, &TYCFarmHouseMilkMachine::BucketSucket_OnDraggableEnterOverMe);
  glassSocket->OnReceivedObject.Add(*this, &TYCFarmHouseMilkMachine::GlassSocket_OnReceivedObject);
  startButton->OnPointerDown.Add(*this, &TYCFarmHouseMilkMachine::StartButton_OnPointerDown);
  cooldown = false;
  canPour = true;
  if (hasBeenClicked) Finish(FoodIn(*glassSocket));
}

float TYCFarmHouseMilkMachine::Level() const { return milkQuantity->LocalScale().y; }

void TYCFarmHouseMilkMachine::SetLevel(float level) { milkQuantity->SetLocalScale({1, level, 1}); }

// ---- The bucket

void TYCFarmHouseMilkMachine::Cooldown() {
  cooldown = false;
  // While a bucket still hangs here, this stays false and LetGoOfBucket opens it. For a bucket
  // that was refused, this is the line that opens it again.
  canPour = !poured;
}

// The rest of 0.8 seconds starts with whatever toy comes over it, before anything is checked about
// that toy.
void TYCFarmHouseMilkMachine::BucketSucket_OnDraggableEnterOverMe(TYSocket&, TYDraggableObject& bucket, Vector2) {
  constexpr float restSeconds = 0.8f, leastMilk = 0.64f;
  if (cooldown) return;
  cooldown = true;
  CallLater("Cooldown", restSeconds);
  if (!canPour || bucket.object.name.find("Bucket") == std::string::npos) return;
  canPour = false;
  auto pictures = bucket.NumOfChilds() > 0 ? bucket.transform.Child(0).Handle<Transform>() : nullptr;
  if (!Needs(pictures && pictures->ChildCount() > 2, "the bucket's milk")) return;
  auto milk = pictures->Child(2).Handle<Transform>();
  // The bucket must hold more than 0.64 and the tank must be below 1. At 0.64 exactly the bucket
  // is refused.
  if (milk->LocalScale().y <= leastMilk || Level() >= 1) return;
  poured = bucket;
  bucket.OnPointerUp.Add(*this, &TYCFarmHouseMilkMachine::LetGoOfBucket);
  pouring = StartRoutine(Pour(milk));
}

// Tipping, flowing and righting take 0.5 + 0.6 + 0.5 = 1.6 seconds. Cooldown falls due after 0.8,
// in the middle of it, which is why it looks at poured.
Routine TYCFarmHouseMilkMachine::Pour(Ref<Transform> milk) {
  constexpr float flowSeconds = 0.6f;
  PlaySound(pourMilk, {.is3D = true, .target = transform});
  poured->lockPosition = true;
  poured->SetWorldPosition(bucketSucket->WorldPosition() + bucketOffsetOnSocket);
  if (auto stream = poured->GetComponentBelow<TYEInstantiateParticleSystem>()) stream->Play();
  // A tip that is not completed ends the routine here, before any milk has moved.
  if (!co_await TurnTo(poured, 90, tipSeconds, Ease::easeOutExpo)) co_return;
  flowing = StartRoutine(MoveBack(milk));  // also when the bucket is taken away now
  co_await Seconds(flowSeconds);
  if (co_await TurnTo(poured, 0, tipSeconds, Ease::easeOutExpo)) LetGoOfBucket();
}

// The tank gains a whole 1 however much the bucket held. With an empty tank and a bucket at 0.8,
// half the time gives 0.5 in the tank and 0.405 in the bucket.
Routine TYCFarmHouseMilkMachine::MoveBack(Ref<Transform> milk) {
  constexpr float flowSeconds = 0.6f;
  source = milk;
  float full = milk->LocalScale().y, before = Level();
  co_await Over(flowSeconds, [=, this](float share) {
    SetLevel(before + share);
    if (milk) milk->SetLocalScale({1, std::lerp(full, emptyBucket, share), 1});
  });
  source = nullptr;
}

// What runs in is all in.
void TYCFarmHouseMilkMachine::OnBeforeSave() {
  LetGoOfBucket();
  auto milk = std::exchange(source, nullptr);
  if (!milk) return;
  // The flow has to stop before the final heights are set, or its next step would overwrite them.
  StopRoutine(flowing);
  SetLevel(1);
  milk->SetLocalScale({1, emptyBucket, 1});
}

// Upright, and the finger's again.
void TYCFarmHouseMilkMachine::LetGoOfBucket() {
  // The finger, the end of Pour and saving all lead here. Taking poured out first makes a second
  // call do nothing.
  auto bucket = std::exchange(poured, nullptr);
  if (!bucket) return;
  StopRoutine(pouring);
  canPour = true;
  // Each pouring adds this handler anew, so it must go with the bucket.
  bucket->OnPointerUp.Remove(*this, &TYCFarmHouseMilkMachine::LetGoOfBucket);
  bucket->lockPosition = false;
  bucket->SetLocalRotation(0);
  if (auto stream = bucket->GetComponentBelow<TYEInstantiateParticleSystem>()) stream->Stop();
}

// ---- The glass

void TYCFarmHouseMilkMachine::GlassSocket_OnReceivedObject(TYSocket&, TYDraggableObject& glass) {
  auto& name = glass.object.name;
  if (name.find("Milk_0") == std::string::npos && name.find("cup_") == std::string::npos) glassSocket->DiscardAll();
}

void TYCFarmHouseMilkMachine::StartButton_OnPointerDown() {
  constexpr float enough = 0.99f;
  constexpr int nearlyFull = 3;
  auto glass = FoodIn(*glassSocket);
  if (hasBeenClicked || !glass || Level() <= enough || glass->currentState > nearlyFull) return;
  if (auto steam = GetComponentBelow<TYEInstantiateParticleSystem>()) steam->Play();
  PlaySound(finishSound, {.is3D = true, .target = transform});
  StartRoutine(FillBottle(glass));
}

// The glass climbs through its states as the tank sinks. With 5 sprites, steps is 6: at half time
// the state is 3 - 1 = 2. A glass that starts at state 2 waits until two thirds of the time, when
// state 3 comes up.
Routine TYCFarmHouseMilkMachine::FillBottle(Ref<TYEFoodItem> glass) {
  constexpr float fillSeconds = 0.7f;
  hasBeenClicked = true;
  auto toy = glass->GetComponentAbove<TYDraggableObject>();
  auto touched = toy && toy->Physics() ? toy->Physics()->DraggableCollider() : nullptr;
  if (touched) SwitchOff(*touched);
  int steps = static_cast<int>(glass->foodSprites.size()) + 1;
  co_await Over(fillSeconds, [=, this](float share) {
    SetLevel(1 - share);
    int state = static_cast<int>(share * steps) - 1;
    // The glass may vanish meanwhile, and the tank drains all the same. State never falls back,
    // and the last value, 5 in that example, lies past the sprites.
    if (!glass || state <= glass->currentState || state > steps - 2) return;
    glass->currentState = state;
    glass->UpdateSprite();
  });
  Finish(glass);
  if (touched) SwitchOn(*touched);
}

// Works without a glass too: the tank is emptied and the machine is free for the next tap.
void TYCFarmHouseMilkMachine::Finish(const Ref<TYEFoodItem>& glass) {
  hasBeenClicked = false;
  SetLevel(0);
  if (!glass) return;
  glass->currentState = glass->WholeState();
  glass->UpdateSprite();
}

}
