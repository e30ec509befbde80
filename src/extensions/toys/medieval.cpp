/*
 * Drives a chariot, swings a catapult and lets two riders joust, each through routines that wait
 * between pictures or positions. Halt, Rest and EndDuel end a run, and also clean up after one
 * that was cut short, so that the toy can be used again. The saddles of the joust also tell the
 * armoury of whoever mounts or leaves, and a lance then changes between upright and lowered.
 */
#include "extensions/toys/medieval.h"

#include "core/touch/clickable.h"
#include "core/toys/physics_link.h"
#include "engine/effects/particle_system.h"
#include "extensions/behaviours/motion/droppers.h"
#include "extensions/behaviours/motion/rolling.h"
#include "extensions/behaviours/pictures/frame_steps.h"
#include "extensions/behaviours/pictures/visibility.h"
#include "extensions/characters/character_controller.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

// ---- The chariot

void TYEChariot::OnGroundPlaced(TYDraggableObject&, Collider& ground) {
  constexpr float reach = 1;  // of the horse
  auto floor = ground.GetComponent<PolygonCollider>();
  if (!floor || ground.GetComponent<TYERepelObject>() || GetComponentAbove<TYSocket>()) return;
  if (TYSharing::Instance().BeforeSave()) return;
  for (auto& ahead : Physics::OverlapPointAll(front->Position(), Layers::Mask("L_INTERACTIVE"))) {
    if (ahead->GetComponentBelow<TYERepelObject>()) return;
  }
  Vector2 nose = WorldPosition() + Vector2{reach, 0};
  if (!floor->Contains(nose)) return;
  Halt();
  // The pivot stops one reach before the edge, so that the horse doesn't run over it: on a floor
  // that ends at 12 the goal is 11.
  StartRoutine(YMoveChariot(RightEndOfFloor(*floor, nose) - reach));
}

Routine TYEChariot::YMoveChariot(float endX) {
  soundIsOn = true;
  ac.Play();
  // Runs beside the drive and has no end of its own while there are pictures; the Halt below stops
  // both.
  StartRoutine(Gallop());
  co_await RollTo(*Draggable(), endX, 6);
  Halt();
}

Routine TYEChariot::Gallop() {
  while (animationTransf && animationTransf->ChildCount() > 0) {
    co_await Seconds(animSpeed);
    // animationTransf may have gone during the wait, hence the second test. After the last of 4
    // pictures, (3 + 1) % 4 leads back to 0, and the max keeps the divisor from being 0.
    if (animationTransf) ShowFrame((curr + 1) % std::max(animationTransf->ChildCount(), 1));
  }
}

void TYEChariot::ShowFrame(int index) {
  curr = index;
  if (!animationTransf) return;
  for (Transform* frame : animationTransf->Children()) {
    if (auto picture = frame->GetComponent<SpriteRenderer>()) picture->SetEnabled(frame->SiblingIndex() == index);
  }
}

void TYEChariot::Halt() {
  ac.Stop();
  soundIsOn = false;
  StopAllRoutines();
}

void TYEChariot::OnBeforeSave() {
  Halt();
  ShowFrame(0);
}

// ---- The catapult

// Its swing ended when it was switched off.
void TYECatapult::OnEnabled() {
  // isPlaying is still set here if MakeAnimations didn't reach Rest; without this the collider
  // would stay off and presses would be refused.
  if (isPlaying) Rest();
}

void TYECatapult::OnPointerDown(Sender, Vector2) {
  if (isPlaying) return;
  PlaySound(catapultSound, {.volume = 1, .is3D = true, .target = transform});
  StartRoutine(MakeAnimations());
}

Routine TYECatapult::MakeAnimations() {
  isPlaying = true;
  SetCollider(false);
  for (int index = 1; index < std::ssize(animations); ++index) {
    ShowFrame(index);
    if (auto rock = index == throwingState && rockPos ? rockPos->FirstToy() : nullptr) {
      rockPos->Discard(rock);
      // The push to the right is never weaker than the one upwards: 20 and 20 is the steepest at
      // 45 degrees, 40 and 10 the flattest at about 14.
      Vector2 impulse{static_cast<float>(Random::Range(20, 40)), static_cast<float>(Random::Range(10, 20))};
      rock->Physics()->AddForce(impulse, ForceMode::Impulse);
    }
    co_await Seconds(frameSpeed);
  }
  Rest();
}

void TYECatapult::ShowFrame(int index) {
  FrameSteps::Show(animations, index, false);
  // The socket travels with the arm and carries the rock along; a frame without a place leaves it
  // where it was.
  if (rockPos && index < std::ssize(socketPos) && socketPos[index])
    rockPos->SetWorldPosition(socketPos[index]->Position());
}

void TYECatapult::Rest() {
  ShowFrame(0);
  SetCollider(true);
  isPlaying = false;
}

// ---- The joust

static Ref<TYECharacterController> RiderOn(const Transform& horse) {
  return horse.GetComponentBelow<TYECharacterController>();
}

// Who is held can't be lifted off, and isn't parked when the horse runs out of view.
static void HoldInSaddle(TYECharacterController& rider, bool isHeld) {
  rider.addToMenu = !isHeld;
  auto toy = rider.DraggableObject();
  if (auto grip = toy ? toy->Physics()->DraggableCollider() : nullptr) grip->SetEnabled(!isHeld);
}

void TYEJoust::OnStarted() {
  if (!Needs(leftHorse && leftImpactPlace && leftHorseSocket && rightHorse && rightImpactPlace && rightHorseSocket,
             "two horses with their saddles and goals"))
    return;
  joust->OnPointerDown.Add(*this, &TYEJoust::DuelHandler);
  for (auto& saddle : {leftHorseSocket, rightHorseSocket}) {
    saddle->OnReceivedObject.Add(*this, &TYEJoust::RiderReceived);
    saddle->OnRemovedObject.Add(*this, &TYEJoust::RiderRemoved);
  }
  // Homes are taken only while both are still zero. Later starts keep them, so a horse that was
  // moved since doesn't get a new home.
  if (endLeftGlobal == Vector3() && endRightGlobal == Vector3()) {
    endLeftGlobal = leftHorse->Position();
    endRightGlobal = rightHorse->Position();
  }
  for (auto& effect : GetComponentsBelow<ParticleSystem>()) {
    effect->Stop();
    effect->Clear();
  }
  HideBanners();
  // Treats whoever sits there as held, so that EndDuel gives them back their collider and
  // addToMenu.
  riders = {RiderOn(*leftHorse), RiderOn(*rightHorse)};
  EndDuel();
}

void TYEJoust::DuelHandler() {
  auto left = RiderOn(*leftHorse), right = RiderOn(*rightHorse);
  if (!left || !right) return;
  // The next duel can start 3.5 seconds after the last, while the banner fades until 5.5; an old
  // fade must end here or it would hide the new banner.
  StopAllRoutines();
  HideBanners();
  PlaySound(horseWhining, 1);
  isDuelling = true;
  joust->SetCollider(false);
  riders = {left, right};
  for (auto& rider : riders) HoldInSaddle(*rider, true);
  StartRoutine(Moving());
}

Routine TYEJoust::Moving() {
  auto ride = [this](float shareOfWay) {
    leftHorse->SetPosition(Slerp(endLeftGlobal, leftImpactPlace->Position(), shareOfWay));
    rightHorse->SetPosition(Slerp(endRightGlobal, rightImpactPlace->Position(), shareOfWay));
  };
  PlaySound(horseRun, 1);
  co_await Over(0.5f, ride);
  for (auto& effect : GetComponentsBelow<ParticleSystem>()) {
    if (!effect->GetComponentAbove<TYDraggableObject>()) effect->Play();  // not the riders' own
  }
  // 0 to 50 is for the right side and 51 upwards for the left, so the right wins slightly more
  // often. The fade is a routine of its own, as it outlasts the ride back.
  if (auto winner = Random::Range(0, 100) < 51 ? rightWinner : leftWinner) StartRoutine(FadeOut(winner));
  PlaySound(horseImpact, 1);
  co_await Over(3, [&](float share) { ride(1 - share); });
  EndDuel();
}

Routine TYEJoust::FadeOut(Ref<SpriteRenderer> winner) {
  winner->object.SetActive(true);
  co_await FadeTo(winner, 0, 5);
  HideBanners();
}

void TYEJoust::EndDuel() {
  isDuelling = false;
  if (leftHorse) leftHorse->SetPosition(endLeftGlobal);
  if (rightHorse) rightHorse->SetPosition(endRightGlobal);
  if (joust) joust->SetCollider(true);
  for (auto& rider : std::exchange(riders, {})) {
    if (!rider) continue;
    HoldInSaddle(*rider, false);
    // So that it tells anew if they are out of view.
    if (auto marker = rider->GetComponentBelow<TYEVisibility>())
      marker->isVisibleStatus = TYEVisibility::VisibleStatus::Visible;
  }
}

void TYEJoust::BreakOff() {
  // Comes first, or Moving would go on and put the horses back on their way after EndDuel has sent
  // them home.
  StopAllRoutines();
  HideBanners();
  if (isDuelling) EndDuel();
}

void TYEJoust::HideBanners() {
  for (auto& banner : {leftWinner, rightWinner}) {
    if (!banner) continue;
    // A fade has lowered the alpha; without this the banner would stay invisible next time.
    banner->color.a = 1;
    banner->object.SetActive(false);
  }
}

void TYEJoust::RiderReceived(TYSocket&, TYDraggableObject& rider) {
  for (auto& item : rider.GetComponentsBelow<TYEArmory>()) {
    if (auto slot = item->GetComponentAbove<TYSocket>()) item->ChangeRotation(*slot);
  }
}

void TYEJoust::RiderRemoved(TYSocket&, TYDraggableObject& rider) {
  // A finger that was on them before the duel began.
  if (auto person = rider.GetComponent<TYECharacterController>(); person && std::erase(riders, person))
    HoldInSaddle(*person, false);
  for (auto& item : rider.GetComponentsBelow<TYEArmory>()) {
    if (auto slot = item->GetComponentAbove<TYSocket>()) item->ChangeRotationBack(*slot);
  }
}

// ---- The lance

constexpr float uprightLance = 90;

void TYEArmory::OnOverSocketHold(TYDraggableObject&, TYSocket& socket) {
  auto person = socket.GetComponentAbove<TYECharacterController>();
  Prepare(person && person->charState() == CharState::Sitting);
}

// How a hand will turn it, also when it takes it back after a restart.
void TYEArmory::Prepare(bool isLowered) {
  // Only a lance comes to the check of its tags, so armour and shields may have fewer than two.
  if (itemType != ArmoryType::lance || !Needs(Draggable() && Draggable()->socketTags.size() >= 2, "tags for two hands"))
    return;
  Draggable()->socketTags[0].rotate = isLowered ? leftHand.rotate : uprightLance;
  Draggable()->socketTags[1].rotate = isLowered ? rightHand.rotate : uprightLance;
}

void TYEArmory::Turn(TYSocket& socket, bool isLowered) {
  if (itemType != ArmoryType::lance || !socket.GetComponentAbove<TYECharacterController>()) return;
  Prepare(isLowered);
  for (auto* hand : {&leftHand, &rightHand}) {
    // Prepare sets the angle for the next grip, this the present one. With 20 in leftHand, a lance
    // in the left hand goes to 20 when its rider mounts and back to 90 on leaving; in a slot with
    // neither tag it isn't turned.
    if (socket.HasTag(hand->socketTag)) SetLocalRotation(isLowered ? hand->rotate : uprightLance);
  }
}

}
