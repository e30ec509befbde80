/*
 * Runs a dentist game in which tools that follow the finger mend randomly spoiled teeth. A start
 * resets everything, and each tooth adds what it can earn to badTeeth as it spawns. The tools
 * don't mend by themselves: teeth, cavities, holes and the tray compare the collider that enters
 * them with the manager's trigger fields, and run a routine for the right one. Mended things
 * report their points through FixedATooth, which moves the meter, and its last place starts the
 * celebration that ends the game. The pieces ignore colliders until the manager has handed itself
 * to them.
 */
#include "locations/street/mouth.h"

#include <cfloat>

#include "core/motions.h"
#include "core/reports/analytics.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/touch/clickable.h"
#include "engine/effects/particle_system.h"
#include "engine/interface/canvas.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/effect_copy.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Street {

static void ReportVisit(std::string_view room) {
  if (auto reports = FBManager::Instance()) reports->Analytics()->LogRoom(room);
}

// ---- TYCStreetDentistMiniGameManager

Routine TYCStreetDentistMiniGameManager::OnStarted() {
  gameStarterClickable->OnPointerDown.Add(*this, &TYCStreetDentistMiniGameManager::StartGame);
  if (auto button = holeRemover->GetComponent<TYClickableObject>(); Needs(button, "a touch on its drill"))
    button->OnPointerUp.Add(*this, &TYCStreetDentistMiniGameManager::StopDrillSound);
  gameUI->object.SetActive(false);
  co_await NextFrame();  // its pieces start, too
  co_await NextFrame();
  // A game that was begun within these two frames keeps its body.
  if (!IsPlaying()) miniGameBody->SetActive(false);
}

void TYCStreetDentistMiniGameManager::StartGame() {
  ReportVisit("DentistMinigame");
  RestartGame();
  miniGameBody->SetActive(true);
  gameUI->object.SetActive(true);
  view.Begin({.camera = camPos, .canvas = gameUI});
  if (miniGameMusic) view.PlayMusic(miniGameMusic);
}

void TYCStreetDentistMiniGameManager::RestartGame() {
  TYCameraManager::Instance()->DropAllObjects();  // or a finger that still held a tool would leave it anywhere
  StopRoutine(celebration);
  drill.Stop();
  tray->Init(*this);
  // Has to come before the teeth spawn, since Spawn adds their points to badTeeth.
  badTeeth = fixedTeeth = 0;
  ShowMeter(0);
  toothMeter->transform.Child(0).object.SetActive(false);
  for (auto& tooth : teethParent->object.GetComponentsBelow<TYCStreetDentistMiniGameTooth>(true)) tooth->Spawn(*this);
  for (auto& tool : {cavityRemover, holeRemover, toothBrush, pliers}) tool->ResetTool();
  pliers->Jaw().SetLocalAngle(0);
  pliers->HeldTooth().SetActive(false);
  // A count left from the last game would make PlayBrushSound take the first tooth for a further
  // one and stay silent.
  brushedToothCount = 0;
}

void TYCStreetDentistMiniGameManager::ShowMeter(int state) {
  toothMeterState = state;
  auto place = static_cast<size_t>(state);
  // A state without a place or a picture is remembered but not shown.
  if (place >= toothMeterStatePositions.size() || place >= toothMeterStates.size()) return;
  // A punch that is cut short would leave the meter swollen or tilted, so size and angle are put
  // back before it climbs.
  Tween::Stop(*toothMeter);
  toothMeter->transform.SetLocalScale({1, 1, 1});
  toothMeter->transform.SetLocalAngle(0);
  Tween::MoveTo(*toothMeter, {.value = toothMeterStatePositions[place]});
  if (auto picture = toothMeter->GetComponent<SpriteRenderer>()) picture->sprite = toothMeterStates[place];
}

void TYCStreetDentistMiniGameManager::FixedATooth(int points) {
  fixedTeeth += points;
  if (badTeeth <= 0) return;
  // Whole-number division makes five stages of the points. With badTeeth at 20, 7 points give 35 /
  // 20 - 1 = 0, 8 points give 1, and all 20 give 4, which is the last place when there are five. A
  // mouth with nothing to mend has returned above, before the division.
  int step = 5 * fixedTeeth / badTeeth - 1, last = static_cast<int>(toothMeterStatePositions.size()) - 1;
  if (step <= toothMeterState) return;
  ShowMeter(std::min(step, last));
  if (step < last) return;
  StopRoutine(celebration);
  celebration = StartRoutine(Celebrate());
}

void TYCStreetDentistMiniGameManager::Praise(Vector2 place) {
  Core::PlaySound(shineSound);
  Extensions::ShowEffect(shine, place);
}

Routine TYCStreetDentistMiniGameManager::Celebrate() {
  co_await Seconds(1.01f);  // it has arrived at the top
  Tween::PunchScale(*toothMeter, {.x = 0.4f, .y = 0.4f});
  Tween::PunchRotation(*toothMeter, {.z = 15, .time = 0.5f});
  Core::PlaySound(victorySound);
  SceneObject& party = toothMeter->transform.Child(0).object;
  party.SetActive(true);
  // The hops run through the mouth as a wave. A tooth may vanish during the waits between them,
  // hence the check.
  for (auto& tooth : teethParent->object.GetComponentsBelow<TYCStreetDentistMiniGameTooth>()) {
    if (tooth) tooth->Hop();
    co_await Seconds(0.12f);
  }
  auto effect = party.GetComponentBelow<ParticleSystem>();
  co_await Until([=] { return !effect || !effect->IsPlaying(); });
  co_await Seconds(1);
  // Keep this last: ending the view leads to Leave, which stops this very routine.
  EndGame();
}

// However it ends: by its button, the back key, another room or a save.
void TYCStreetDentistMiniGameManager::Leave() {
  StopRoutine(celebration);
  drill.Stop();
  gameUI->object.SetActive(false);
  miniGameBody->SetActive(false);
  // Counts as a new visit to the room behind the game. With no camera manager or no current room,
  // nothing is reported.
  if (auto* room = TYCameraManager::Instance() ? TYCameraManager::Instance()->CurrentRoom() : nullptr)
    ReportVisit(room->RoomName);
}

void TYCStreetDentistMiniGameManager::PlayScrubSound() { cavityRemover->SetRubbingVolume(1); }
void TYCStreetDentistMiniGameManager::StopScrubSound() { cavityRemover->SetRubbingVolume(0); }

void TYCStreetDentistMiniGameManager::PlayBrushSound() {
  // The brush can touch several teeth at once, so they are counted. Moving from one to its
  // neighbour may run 0, 1, 2, 1: sound and foam begin with the first tooth and go on until the
  // count is back at 0.
  if (brushedToothCount++) return;
  toothBrush->SetRubbingVolume(1);
  toothBrush->PlayParticle();
}

void TYCStreetDentistMiniGameManager::StopBrushSound() {
  // A stop at zero is ignored, or the count would turn negative and the next start would be
  // missed.
  if (!brushedToothCount || --brushedToothCount) return;
  toothBrush->SetRubbingVolume(0);
  toothBrush->StopParticle();
}

// ---- TYCStreetDentistMiniGameTool

void TYCStreetDentistMiniGameTool::OnStarted() { StopParticle(); }

void TYCStreetDentistMiniGameTool::SetDrawingLayer(std::string_view name) {
  if (auto group = GetComponent<SortingGroup>()) group->SetSortingLayerName(name);
}

void TYCStreetDentistMiniGameTool::OnPointerDown(Sender, Vector2) {
  // The first finger picks the tool up. Further ones are just counted, and the tool goes home when
  // the last one lifts.
  if (fingers++) return;
  Tween::Stop(object);
  Tween::RotateTo(object, {.value = Vector3(0, 0, pickedUpRotation), .time = 0.5f});
  Tween::ScaleTo(object, {.value = Vector3(heldScale, heldScale, heldScale), .time = 0.3f});
  SetDrawingLayer("S_DRAGGABLE");
}

void TYCStreetDentistMiniGameTool::OnPointerHold(Sender, Vector2 position) {
  constexpr float nearby = 1, middleOfMouth = 17;
  if (fingers > 1 && Distance(position, WorldPosition()) > nearby) return;  // the second one only touches it
  transform.SetPosition({position, 0});
  if (!flipOnUpperRow) return;
  // Sets y outright and keeps x and z, so the growth begun at the pick-up runs on in those two. At
  // a height of 18 y becomes -1.2, at 16 it is 1.2.
  const Vector3& scale = transform.LocalScale();
  transform.SetLocalScale({scale.x, position.y > middleOfMouth ? -heldScale : heldScale, scale.z});
}

void TYCStreetDentistMiniGameTool::OnPointerUp(Sender, Vector2) {
  // The count is already zero if ResetTool ran while a finger was down. That finger's lift is
  // ignored, as the tool is home by then.
  if (!fingers || --fingers) return;
  Tween::Stop(object);
  Tween::RotateTo(object, {.value = Vector3(0, 0, oRotation), .time = 0.5f});
  Tween::ScaleTo(object, {.value = Vector3(1, 1, 1), .time = 0.3f});
  Tween::MoveTo(object, {.value = origin, .time = 0.5f});
  SetDrawingLayer("S_INTERACTIVE");
}

// Also one that a finger still held when the last game ended.
void TYCStreetDentistMiniGameTool::ResetTool() {
  fingers = 0;
  hasTooth = false;
  Tween::Stop(object);
  StopParticle();
  SetRubbingVolume(0);
  SetDrawingLayer("S_INTERACTIVE");
  transform.SetPosition(origin);
  SetWorldRotation(oRotation);
  transform.SetLocalScale({1, 1, 1});
}

// Looked up late and then kept: playing and stopping call this while particle is empty, and do
// nothing if there is still none.
void TYCStreetDentistMiniGameTool::ReInstParticle() {
  if (particleInst) particle = particleInst->GetComponentBelow<Tillory::ParticleSystem>(true);
}

void TYCStreetDentistMiniGameTool::PlayParticle() {
  if (!particle) ReInstParticle();
  if (particle) particle->Play();
}

void TYCStreetDentistMiniGameTool::StopParticle() {
  if (!particle) ReInstParticle();
  if (particle) particle->Stop();
}

void TYCStreetDentistMiniGameTool::SetRubbingVolume(float volume) {
  if (auto clickable = GetComponent<TYClickableObject>()) clickable->pointerHoldSoundvolume = volume;
}

// ---- What sits on teeth

// Rubbing counts half of its time.
static float RubbedSeconds(const Transform& tip, Vector2& last) {
  // Stores the new position for the next frame while keeping the old one to compare. A resting tip
  // gives 0, and a moving one gives half the frame, so 0.02 seconds count as 0.01.
  Vector2 before = std::exchange(last, Vector2(tip.Position()));
  return Distance(before, last) > FLT_MIN ? Clock::FrameSeconds() / 2 : 0;
}

void TYCStreetDentistMiniGameSpot::Initialize(TYCStreetDentistMiniGameManager& manager) {
  miniGame = manager;
  SetActive(true);
  if (Fill(spr)) spr->color.a = 1;
}

// A spot counts as gone at an alpha of 0.3, so 0.7 has to be worked off. The points are given in
// the call that returns true, and the caller must switch the spot off then, or another call would
// earn them again. Without a picture it is gone at once and earns nothing.
bool TYCStreetDentistMiniGameSpot::Fade(float share, int points) {
  if (!spr) return true;
  spr->color.a -= share;
  if (spr->color.a > 0.3f) return false;
  miniGame->Praise(WorldPosition());
  miniGame->FixedATooth(points);
  return true;
}

void TYCStreetDentistMiniGameCavity::OnTriggerBegan(Collider& tip) {
  if (!miniGame || miniGame->cavityRemoverTrigger != tip) return;
  TYCDebugLogDisplayer::OwnPrinter("Hook entered Cavity zone");
  StartRoutine(CleanOffCavity(tip.transform));
}

void TYCStreetDentistMiniGameCavity::OnTriggerEnded(Collider& tip) {
  if (!miniGame || miniGame->cavityRemoverTrigger != tip) return;
  TYCDebugLogDisplayer::OwnPrinter("Hook left Cavity zone");
  StopAllRoutines();
  miniGame->cavityRemover->StopParticle();
  miniGame->StopScrubSound();
}

Routine TYCStreetDentistMiniGameCavity::CleanOffCavity(Ref<Transform> tool) {
  for (Vector2 last; tool; co_await NextFrame()) {
    float seconds = RubbedSeconds(*tool, last);
    if (seconds == 0) continue;
    miniGame->cavityRemover->PlayParticle();  // it may have left another one just now
    miniGame->PlayScrubSound();
    // Doubling undoes the halving in RubbedSeconds. Alpha falls by 1 for a second of movement, so
    // a cavity takes about 0.7 seconds of rubbing.
    if (!Fade(2 * seconds, miniGame->greenToothPoint)) continue;
    miniGame->cavityRemover->StopParticle();
    miniGame->StopScrubSound();
    SetActive(false);
    co_return;
  }
}

void TYCStreetDentistMiniGameHole::OnTriggerBegan(Collider& tip) {
  if (!miniGame || miniGame->holeRemoverTrigger != tip) return;
  TYCDebugLogDisplayer::OwnPrinter("FillDrill entered Hole zone");
  miniGame->holeRemover->PlayParticle();
  miniGame->PlayDrillSound();
  StartRoutine(FillCleanHole());
}

void TYCStreetDentistMiniGameHole::OnTriggerEnded(Collider& tip) {
  if (!miniGame || miniGame->holeRemoverTrigger != tip) return;
  TYCDebugLogDisplayer::OwnPrinter("FillDriss left Hole zone");
  StopAllRoutines();
  miniGame->holeRemover->StopParticle();
  miniGame->StopDrillSound();
}

// Needs no movement, just a tip that stays inside. Alpha falls by 0.5 a second, so the way from 1
// to 0.3 takes about 1.4 seconds. Leaving stops the routine but keeps the alpha reached so far.
Routine TYCStreetDentistMiniGameHole::FillCleanHole() {
  while (!Fade(Clock::FrameSeconds() / 2, miniGame->holePoint)) co_await NextFrame();
  miniGame->holeRemover->StopParticle();
  SetActive(false);
}

// ---- TYCStreetDentistMiniGameTooth

void TYCStreetDentistMiniGameTooth::OnStarted() {
  Fill(spr);
  if (auto touch = GetComponentBelow<TYClickableObject>(true))
    touch->OnPointerDown.Add(*this, &TYCStreetDentistMiniGameTooth::Hop);
  SetActive(false);
}

void TYCStreetDentistMiniGameTooth::Spawn(TYCStreetDentistMiniGameManager& manager) {
  // The last game may have left this tooth pulled, with its regrowth still waiting. That is ended
  // here, and picture, collider and size are restored below.
  StopAllRoutines();
  Tween::Stop(object);
  miniGame = manager;
  t = 0;
  SetActive(true);
  spr->SetEnabled(true);
  SetCollider(true);
  transform.SetLocalScale({1, 1, 1});
  Transform &cavities = transform.Child(0), &hole = transform.Child(1);
  cavities.object.SetActive(false);
  hole.object.SetActive(false);

  float luck = Random::Range(0.f, 1.f);
  // On average five teeth in ten are white, three yellow and two dead.
  ChangeType(luck < 0.5f ? White : luck < 0.8f ? Yellow : Dead);
  if (type == Yellow) manager.badTeeth += manager.yellowToothPoint;
  // A dead tooth is worth its own points alone, and gets neither hole nor cavities, since it will
  // be pulled.
  if (type == Dead) {
    manager.badTeeth += manager.deadToothPoint;
    return;
  }
  TYCDebugLogDisplayer::OwnPrinter("Nem type 2? : ", type);
  if (Random::Range(0.f, 1.f) < 0.2f) {
    manager.badTeeth += manager.holePoint;
    hole.object.GetComponent<TYCStreetDentistMiniGameHole>()->Initialize(manager);
  }
  if (Random::Range(0.f, 1.f) < 0.35f) {
    // Reckons with three cavities under this child. badTeeth has to match what can be earned, or
    // the meter would arrive too early or not at all. A yellow tooth with a hole and cavities adds
    // 3 + 4 + 3 = 10.
    manager.badTeeth += 3 * manager.greenToothPoint;
    cavities.object.SetActive(true);
    for (auto& each : cavities.object.GetComponentsBelow<TYCStreetDentistMiniGameCavity>(true))
      each->Initialize(manager);
  }
}

void TYCStreetDentistMiniGameTooth::ChangeType(int newType) {
  type = newType;
  if (static_cast<size_t>(type) < typeSprites.size()) spr->sprite = typeSprites[static_cast<size_t>(type)];
}

void TYCStreetDentistMiniGameTooth::Hop() {
  if (!spr->IsEnabled()) return;  // pulled
  Tween::Stop(object);
  // Quick taps cut the punch short. Starting from full size keeps the distortions from adding up.
  transform.SetLocalScale({1, 1, 1});
  Tween::PunchScale(object, {.x = 0.05f, .y = 0.1f, .time = 0.7f});
}

void TYCStreetDentistMiniGameTooth::OnTriggerBegan(Collider& tip) {
  if (!miniGame) return;
  if (miniGame->toothbrushTrigger == tip) {
    // The brush is heard on teeth of any type, but just the yellow ones gain from it.
    miniGame->PlayBrushSound();
    if (type == Yellow) cleaning = StartRoutine(CleanTooth(tip.transform));
  }
  if (miniGame->pliersTrigger == tip && type == Dead && !miniGame->pliers->hasTooth)
    pulling = StartRoutine(PullOutTooth(tip.transform));
}

void TYCStreetDentistMiniGameTooth::OnTriggerEnded(Collider& tip) {
  if (!miniGame) return;
  if (miniGame->toothbrushTrigger == tip) {
    miniGame->StopBrushSound();
    StopRoutine(cleaning);
  }
  if (miniGame->pliersTrigger == tip) {
    // Stopped by its handle, because StopAllRoutines would also end GrowAgain and the tooth would
    // stay away.
    StopRoutine(pulling);
    miniGame->pliers->Jaw().SetLocalAngle(0);
  }
}

Routine TYCStreetDentistMiniGameTooth::CleanTooth(Ref<Transform> tool) {
  for (Vector2 last; tool; co_await NextFrame()) {
    // t is a field, so a brush that comes back goes on where it left off. The 0.5 needed is one
    // second of movement, since half of it counts.
    t += RubbedSeconds(*tool, last);
    if (t < 0.5f) continue;
    ChangeType(White);
    miniGame->Praise(WorldPosition());
    miniGame->FixedATooth(miniGame->yellowToothPoint);
    SetCollider(false);
    co_return;
  }
}

// The jaw closes the nearer it comes.
Routine TYCStreetDentistMiniGameTooth::PullOutTooth(Ref<Transform> tool) {
  for (; tool; co_await NextFrame()) {
    auto& pliers = *miniGame->pliers;
    // The same pliers may have taken another dead tooth since this routine began.
    if (pliers.hasTooth) co_return;
    float distance = Distance(WorldPosition(), Vector2(tool->Position()));
    // At a distance of 1 the jaw turns to -6, at 0.5 to -12. The limit of -60 also covers a
    // distance of 0, where the quotient is minus infinity.
    pliers.Jaw().SetAngle(std::max(-6 / distance, -60.f));
    if (distance >= 0.25f) continue;

    pliers.hasTooth = true;
    pliers.Jaw().SetLocalAngle(0);
    pliers.HeldTooth().transform.SetLocalScale(transform.LocalScale());
    pliers.HeldTooth().SetActive(true);
    Core::PlaySound(miniGame->pullOutToothSound, {.volume = 1, .is3D = true, .target = tool});
    miniGame->FixedATooth(miniGame->deadToothPoint);
    miniGame->tray->Show();
    // A routine of its own, because pulling is stopped when the pliers leave, and the regrowth has
    // to outlast that.
    StartRoutine(GrowAgain());
    co_return;
  }
}

Routine TYCStreetDentistMiniGameTooth::GrowAgain() {
  spr->SetEnabled(false);
  // The type stays Dead during the wait, so with its collider on the tooth could be pulled a
  // second time.
  SetCollider(false);
  transform.SetLocalScale({0, 0, 1});
  co_await Seconds(30);
  // It comes back white, and so can't earn points that badTeeth doesn't hold.
  ChangeType(White);
  spr->SetEnabled(true);
  SetCollider(true);
  co_await ScaleTo(*this, {1, 1}, 0.5f, Ease::easeOutBack);
}

// ---- TYCStreetDentistMiniGameTray

void TYCStreetDentistMiniGameTray::Init(TYCStreetDentistMiniGameManager& manager) {
  StopAllRoutines();
  Tween::Stop(object);
  miniGame = manager;
  // Otherwise a tray interrupted by the new game would still count as busy, and ShowTray would
  // wait for a hiding that no longer runs.
  willHideTray = false;
  transform.Child(0).object.SetActive(false);
  SetWorldPosition({hiddenXPos, hiddenYPos});
}

void TYCStreetDentistMiniGameTray::Slide(Vector2 place, Ease ease) {
  Tween::Stop(object);
  Tween::MoveTo(object, {.x = place.x, .y = place.y, .time = 0.3f, .easetype = ease});
}

Routine TYCStreetDentistMiniGameTray::ShowTray() {
  // The flag is set from the moment the pliers bring a tooth until the tray has gone. Its value
  // before the wait tells whether the held tooth may have been delivered in the meantime.
  bool isBusy = willHideTray;
  while (willHideTray) co_await NextFrame();
  if (isBusy && !miniGame->pliers->HeldTooth().IsActiveSelf()) co_return;  // it has taken that tooth as well
  Slide({shownXPos, shownYPos}, Ease::easeInSine);
}

void TYCStreetDentistMiniGameTray::OnTriggerBegan(Collider& tip) {
  if (!miniGame || miniGame->pliersTrigger != tip || !miniGame->pliers->HeldTooth().IsActiveSelf()) return;
  StopRoutine(hiding);
  hiding = StartRoutine(HideTray(tip.transform));
}

Routine TYCStreetDentistMiniGameTray::HideTray(Ref<Transform> plierSensor) {
  willHideTray = true;
  // The pliers may grip the next dead tooth from here on, even while the held one is still shown.
  miniGame->pliers->hasTooth = false;
  while (true) {
    float distance = Distance(WorldPosition(), Vector2(plierSensor->Position()));
    if (distance <= 0.5f) break;
    // Past 2 units it gives up with willHideTray still set. The tray stays where it is, and
    // bringing the tooth back starts this anew. A further tooth pulled meanwhile waits in
    // ShowTray.
    if (distance > 2) {
      TYCDebugLogDisplayer::OwnPrinter("Exiting Tooth tray: ", distance);
      co_return;
    }
    co_await NextFrame();
  }
  SceneObject &held = miniGame->pliers->HeldTooth(), &lying = transform.Child(0).object;
  held.SetActive(false);
  // The lying tooth appears right where the held one vanished, so it looks like the same tooth.
  lying.transform.SetPosition(held.transform.Position());
  lying.SetActive(true);
  Core::PlaySound(miniGame->dropToothSound, {.volume = 1, .is3D = true, .target = lying.transform});
  Tween::Stop(object);
  co_await Seconds(0.1f);
  Slide({hiddenXPos, hiddenYPos}, Ease::easeOutSine);
  // The slide takes 0.3 seconds, so the tooth is put out after the tray has reached its hidden
  // place. Clearing the flag then lets a waiting ShowTray go on.
  co_await Seconds(1.01f);
  lying.SetActive(false);
  willHideTray = false;
}

}
