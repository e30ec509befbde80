/*
 * Runs a parachute jump, with the birds met on the way and the lamps at the place one jumps from.
 * Somebody held over that place goes from DraggableEntered through TakeParachute to Jump, which
 * sets up the view, birds and clouds and hands over to Land; after the fall ResetAll undoes it and
 * GiveBack returns a borrowed parachute. An interruption takes a shorter way to the same two. The
 * spawner runs two flights side by side that share the flying array, and a bird's triggerer holds
 * its anger, which MeetBirds sets off and the flight answers by turning away.
 */
#include "locations/airport/sky.h"

#include "core/lower_case.h"
#include "core/motions.h"
#include "core/pick.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/emotions.h"
#include "extensions/characters/props/parachute.h"
#include "extensions/household/fire.h"
#include "locations/airport/cockpit.h"
#include "locations/airport/window_view.h"

namespace Tillory::Custom::Airport {

// ---- TYCAirportBirdSpawner

void TYCAirportBirdSpawner::OnStarted() {
  for (auto& bird : birds) {
    startpositions.push_back(bird->transform.Position());
    bird->transform.Child(0).object.SetActive(false);
  }
}

// Each bird needs its place at the same index, as Flights reads positions by the bird's number.
// Two routines start here, so StopFlights has to come before another start, or four would share
// the two slots.
void TYCAirportBirdSpawner::StartStartSpawn() {
  if (!Needs(!birds.empty() && positions.size() == birds.size(), "birds, and a place for each")) return;
  for (auto& bird : birds) {
    if (auto triggerer = bird->GetComponent<TYCAirportBirdTriggerer>()) triggerer->StartFlapping();
  }
  goesOn = true;
  for (int slot : {0, 1}) StartRoutine(Flights(slot));
}

// Just the sound ends here: goesOn stays true, and Flights keeps sending birds until StopFlights.
void TYCAirportBirdSpawner::StopSpawn() {
  for (auto& bird : birds) {
    if (auto triggerer = bird->GetComponent<TYCAirportBirdTriggerer>()) triggerer->StopFlapping();
  }
}

void TYCAirportBirdSpawner::StopFlights() {
  StopSpawn();
  // The routines end before the birds are set back, or a flight under way would pull them off
  // again. The loop counts startpositions, which is empty until OnStarted has run.
  StopAllRoutines();
  goesOn = false;
  flying = {-1, -1};
  for (size_t i = 0; i < startpositions.size(); ++i) {
    if (auto triggerer = birds[i]->GetComponent<TYCAirportBirdTriggerer>()) triggerer->ResetAnimation();
    birds[i]->transform.SetPosition(startpositions[i]);
    birds[i]->transform.Child(0).object.SetActive(false);
  }
}

Routine TYCAirportBirdSpawner::Flights(int slot) {
  while (goesOn) {
    int i = PickPlace(birds);
    // The other slot's bird is taken, so the next one goes instead: with 5 birds, 2 becomes 3, and
    // 4 wraps to 0.
    if (i == flying[1 - slot]) i = SafeIndex(i);
    flying[slot] = i;
    auto bird = birds[i];
    auto triggerer = bird->GetComponent<TYCAirportBirdTriggerer>();
    bird->transform.Child(0).object.SetActive(true);
    if (triggerer) triggerer->secondBird = slot == 1;
    // Time is distance by speed: 12 units at a flySpeed of 3 take 4 seconds. The floor of 0.1
    // keeps a speed of zero from dividing by zero.
    auto flyTo = [&](Vector2 place) {
      return MoveTo(bird, place, Distance(Vector2(bird->transform.Position()), place) / std::max(flySpeed, 0.1f));
    };
    bool isCalm =
        co_await flyTo(positions[i]->transform.Position()).While([&] { return !triggerer || !triggerer->IsAngry(); });
    // An angry bird breaks off its way, waits where it is for a second and then flies to its own
    // moveToPos.
    if (!isCalm && triggerer) {
      co_await Seconds(1);
      co_await flyTo(triggerer->moveToPos->Position());
    }
    if (triggerer) triggerer->ResetAnimation();
    bird->transform.SetPosition(startpositions[i]);
    bird->transform.Child(0).object.SetActive(false);
  }
}

// ---- TYCAirportBirdTriggerer

void TYCAirportBirdTriggerer::CollidedWithCharacter(TYDraggableObject& character) {
  // MeetBirds calls this in every frame of an overlap; the flag lets the first call through and
  // holds back the rest until ResetAnimation clears it.
  if (isAngry) return;
  collisionSound.Play();
  Show(true);
  if (inst) inst->Play();
  StartRoutine(CalmDown(character));
}

// It is the character that calms down; the bird stays angry. They may be gone after the 3 seconds,
// so look finds the face anew each time.
Routine TYCAirportBirdTriggerer::CalmDown(Ref<TYDraggableObject> character) {
  using Extensions::TYEEmotions;
  auto look = [&](TYEEmotions::Emotion emotion) {
    auto who = character ? character->GetComponent<Extensions::TYECharacterController>() : nullptr;
    auto face = who ? who->Emotions() : nullptr;
    if (!face) return;
    face->UpdateFace(emotion);
    if (emotion == TYEEmotions::Surprise && face->datas.size() > emotion) Core::PlaySound(face->datas[emotion].clip);
  };
  look(TYEEmotions::Surprise);
  co_await Seconds(3);
  look(TYEEmotions::Rest);
}

void TYCAirportBirdTriggerer::ResetAnimation() {
  secondBird = false;
  Show(false);
  if (inst) inst->Stop();
}

void TYCAirportBirdTriggerer::Show(bool angry) {
  isAngry = angry;
  for (auto& [look, isShown] : {std::pair{normalBird, !angry}, {angryBird, angry}}) {
    look->SetActive(isShown);
    auto wings = look->GetComponent<Extensions::TYEObjectAnimation>();
    if (wings) isShown ? wings->PlayTheAnimation() : wings->StopAnimation();
  }
}

// ---- TYCAirportParachuteSky: who jumps

void TYCAirportParachuteSky::OnStarted() {
  auto place = GetComponentBelow<TYSocket>(true);
  if (Needs(place, "a socket")) place->OnDraggableEnterOverMe.Add(*this, &TYCAirportParachuteSky::DraggableEntered);
}

void TYCAirportParachuteSky::DraggableEntered(Sender, TYDraggableObject& who, Vector2) {
  if (!Needs(camPos.Target(), "camPos") || !Needs(topOfEntrance.Target(), "topOfEntrance")) return;
  auto plane = leverScript.GetTarget<TYCAirportSpeedLever>();
  if (parachuteist || TYCameraManager::Instance()->GetNumberOfInputs() > 1 || !plane || !plane->inAir) return;
  // The call that ResetAll has put off for 2 seconds is done now, since TakeParachute overwrites
  // parachute and onShelf.
  CancelCalls();
  GiveBack();  // of the jump before
  if (TakeParachute(who)) StartRoutine(Jump(who));
}

bool TYCAirportParachuteSky::TakeParachute(TYDraggableObject& who) {
  auto character = who.GetComponent<Extensions::TYECharacterController>();
  auto back = character ? character->socketData.accesory : nullptr;
  if (!back) return false;
  parachute = back->FirstToy();
  hasNoParachute = !parachute || !HasWord(parachute->object.name, "parachute");
  // One's own parachute is used and stays on, as hasNoParachute is false for GiveBack.
  if (!hasNoParachute) return true;
  auto shelf = parachutePool.IsAssigned() ? parachutePool.Target()->GetComponent<TYSocket>() : nullptr;
  auto spare = shelf ? shelf->FirstToy() : nullptr;
  if (!spare) return false;
  onShelf = spare->WorldPosition();
  if (parachute) back->Discard(parachute);
  shelf->Remove(spare);
  back->Receive(spare);
  parachute = spare;
  return true;
}

// ---- The jump

Routine TYCAirportParachuteSky::Jump(Ref<TYDraggableObject> who) {
  // Set before the first wait, so DraggableEntered turns others away from now on.
  parachuteist = who;
  isLanding = false;
  co_await NextFrame();  // the finger that brought them is done
  if (!who) co_return;
  if (auto fire = fireScript.GetTarget<Extensions::TYEFire>()) fire->StopFire(1);
  float depth = TYCameraManager::Instance()->CameraTransform().Position().z;
  Vector2 middle = camPos.Target()->transform.Position();
  view.Begin({.camera = Vector3(middle, depth)});
  view.PlayMusic(newBgMusic);
  who->StopFalling();
  who->Physics()->SetKinematic(true);
  ride.emplace(*who, Vector2(topOfEntrance.Target()->transform.Position().x, 1.13f));
  who->lockPosition = true;
  who->SetWorldPosition(middle - Vector2(0, 1.6f));
  if (auto canopy = parachute ? parachute->GetComponent<Extensions::TYEParachuteFixer>() : nullptr)
    canopy->OpenParachute();
  // From -13 the tween swings to 13 and back, 3 seconds each way. Its name is what Land and
  // ResetAll stop it by.
  who->SetWorldRotation(-13);
  Tween::RotateTo(
      who->object,
      {.z = 13, .time = 3, .easetype = Ease::easeInOutSine, .looptype = Loop::pingPong, .name = "parachuteist"});
  if (auto birds = Birds()) birds->StartStartSpawn();
  if (auto clouds = cloudSpawner.GetTarget<TYCAirportSpawnRandom>()) clouds->StartSpawnPublic(2, "y", 0);
  StartRoutine(Land(who));
}

void TYCAirportParachuteSky::MeetBirds(TYDraggableObject& who) {
  auto birds = Birds();
  if (!birds) return;
  Bounds body = who.Physics()->DraggableCollider()->Bounds();
  for (auto& bird : birds->birds) {
    auto triggerer = bird->GetComponent<TYCAirportBirdTriggerer>();
    auto wings = bird->GetComponent<Collider>();
    // Flights shows a bird by its first child, so one whose child is inactive is not under way and
    // can't be met.
    bool flies = triggerer && wings && bird->transform.Child(0).object.IsActive();
    if (flies && wings->Bounds().Overlaps(body)) triggerer->CollidedWithCharacter(who);
  }
}

Routine TYCAirportParachuteSky::Land(Ref<TYDraggableObject> who) {
  co_await Tillory::Seconds(0.1f);
  if (auto wire = shortCircuitClickable.GetTarget<TYClickableObject>()) wire->SimulatePointerDown({});
  if (auto birds = Birds()) birds->StopSpawn();
  for (double end = Clock::Now() + seconds; Clock::Now() < end && who;) {
    MeetBirds(*who);
    co_await NextFrame();
  }
  // From here Interrupted leaves the landing alone, and it runs through to ResetAll.
  isLanding = true;
  view.End();
  if (!who) co_return ResetAll();
  Core::PlaySound(landingSound);
  Tween::Stop(who->object, {.name = "parachuteist"});
  who->SetWorldRotation(0);
  who->SetWorldPosition(topOfEntrance.Target()->transform.Position());
  if (auto arrow = roomArrow.GetTarget<TYClickableObject>()) arrow->SimulatePointerDown({});
  co_await MoveTo(who, {who->WorldPositionX(), 1.13f}, 3, Ease::easeOutSine);
  ResetAll();
}

// By the back key, another room or a save: they are down already.
void TYCAirportParachuteSky::Interrupted(bool isInterrupted) {
  if (!isInterrupted || isLanding) return;
  StopAllRoutines();
  auto ground = topOfEntrance.Target();
  if (!ground) return;  // the whole scene goes
  if (parachuteist) parachuteist->SetWorldPosition({ground->transform.Position().x, 1.13f});
  ResetAll();
  // Called directly, as a save can't wait for the 2 seconds; the call that ResetAll has put off
  // then finds nothing to return.
  GiveBack();
}

void TYCAirportParachuteSky::ResetAll() {
  if (auto clouds = cloudSpawner.GetTarget<TYCAirportSpawnRandom>()) clouds->StopRandomSpawning(0, {});
  if (auto birds = Birds()) birds->StopFlights();
  // The exchange lets this part run once per jump. Swing, lock and ride end before BeginDrop lets
  // them fall.
  if (auto who = std::exchange(parachuteist, nullptr)) {
    Tween::Stop(who->object, {.name = "parachuteist"});
    who->SetWorldRotation(0);
    who->lockPosition = false;
    ride.reset();
    if (!who->HoldingSocket()) who->BeginDrop();
  }
  if (auto canopy = parachute ? parachute->GetComponent<Extensions::TYEParachuteFixer>() : nullptr)
    canopy->LetDownParachute();
  CallLater("GiveBack", 2);
}

void TYCAirportParachuteSky::GiveBack() {
  // Both fields are cleared whatever follows, so a repeated call does nothing.
  auto borrowed = std::exchange(parachute, nullptr);
  if (!std::exchange(hasNoParachute, false) || !borrowed || !parachutePool.IsAssigned()) return;
  auto back = borrowed->HoldingSocket();
  if (!back) return;  // somebody has taken it meanwhile
  back->Remove(borrowed);
  borrowed->SetWorldPosition(onShelf);  // the shelf leaves things where they are put down
  parachutePool.Target()->GetComponent<TYSocket>()->Receive(borrowed);
}

// ---- TYCAirportParachuteLights

void TYCAirportParachuteLights::OnStarted() {
  // The lamps are told apart by their order below this object: red first, then green.
  redLight = transform.Child(0).object;
  greenLight = transform.Child(1).object;
  redLight->SetActive(false);
  greenLight->SetActive(false);
  parachuteSocket->OnDraggableEnterOverMe.Add(*this, &TYCAirportParachuteLights::DraggableEntered);
  parachuteSocket->OnDraggableExitOverMe.Add(*this, &TYCAirportParachuteLights::DraggableExited);
}

void TYCAirportParachuteLights::DraggableEntered(Sender, TYDraggableObject&, Vector2) { redLight->SetActive(true); }
void TYCAirportParachuteLights::DraggableExited() { redLight->SetActive(false); }

void TYCAirportParachuteLights::Green() {
  // index is shared, so two blinking routines would count it up together.
  StopRoutine(blinkGreenRoutine);
  blinkGreenRoutine = StartRoutine(BlinkGreen());
}

Routine TYCAirportParachuteLights::BlinkGreen() {
  // Eleven steps of 0.2 seconds, 2.2 in all, lit at even numbers. Step 10 is put out at once after
  // the loop, which leaves five flashes.
  for (index = 0; index <= 10; ++index) {
    co_await Seconds(0.2f);
    greenLight->SetActive(index % 2 == 0);
  }
  greenLight->SetActive(false);
}

void TYCAirportParachuteLights::Red() {
  StopRoutine(blinkGreenRoutine);
  StartRoutine(BlinkRed());
}

Routine TYCAirportParachuteLights::BlinkRed() {
  // Green may have been stopped while lit.
  greenLight->SetActive(false);
  co_await Seconds(0.2f);
  redLight->SetActive(true);
  co_await Seconds(0.2f);
  redLight->SetActive(false);
}

}
