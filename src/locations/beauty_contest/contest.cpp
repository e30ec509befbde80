/*
 * Waits until three sockets each hold a character who isn't resting, then runs a timed show that
 * draws points, decorates the highest and lets the contestants rest. Arrivals, play buttons and
 * room changes lead to CheckContestAvailability, which calls StartContest two seconds later; that
 * opens the full view and starts Show as one long routine. Leave, handed to the view as its
 * callback, stops what still runs and puts the stage back. The list of those who rest links one
 * show to the next: Leave fills it, IsReady reads it and timers empty it.
 */
#include "locations/beauty_contest/contest.h"

#include "core/lower_case.h"
#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/pick.h"
#include "core/pool/click_spawner.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/free_place.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/interface/text.h"
#include "engine/time/timed.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/draggable_transformer.h"
#include "extensions/characters/emotions.h"

namespace Tillory::Custom::BeautyContest {

using namespace Extensions;

void TYCBeautyContestStageContestManager::OnStarted() {
  for (Stage* stage : Stages()) {
    if (Needs(stage->characterHolderSocket, "the socket of a stage")) {
      HearComingAndGoing(*stage->characterHolderSocket, *this,
                         &TYCBeautyContestStageContestManager::HandleSocketReceived,
                         &TYCBeautyContestStageContestManager::HandleSocketRemoved);
    }
  }
  for (RComponent* button : {&playButton1, &playButton2}) {
    auto clickable = button->GetTarget<TYClickableObject>();
    if (Needs(clickable, "a play button"))
      clickable->OnPointerDown.Add(*this, &TYCBeautyContestStageContestManager::HandlePlayPressed);
  }
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCBeautyContestStageContestManager::HandleRoomChanged);
  // Read before PutAtRest, which moves the boards to this very position; the other way round they
  // would jump to whatever the field held.
  if (auto boards = scoreCanvas.Target()) scoreCanvasOriginalPos = boards->transform.Position();
  PutAtRest();
  ShowWhoRests();
}

// ---- Who stands there

TYCBeautyContestStageContestManager::Person TYCBeautyContestStageContestManager::Contestant(const Stage& stage) {
  // Looked up anew at each call instead of being remembered. The result is null without a socket,
  // with nobody in it, or when what stands there has no character controller.
  auto toy = stage.characterHolderSocket ? stage.characterHolderSocket->FirstChild() : nullptr;
  return toy ? toy->GetComponent<TYECharacterController>() : nullptr;
}

// The rest belongs to the character and not to the platform: who changes places still rests, while
// somebody new on the same platform is ready at once.
bool TYCBeautyContestStageContestManager::IsReady(const Stage& stage) const {
  auto contestant = Contestant(stage);
  return contestant && !std::ranges::count(resting, contestant);
}

void TYCBeautyContestStageContestManager::HandleSocketReceived(Sender socket, TYDraggableObject&) {
  ShowWhoRests();
  auto* room = TYCameraManager::Instance()->CurrentRoom();
  // A receive for which the socket plays no sound still updates the platforms' pictures, but it
  // doesn't set off a contest.
  if (room && socket.As<TYSocket>()->IsPlayingSoundThisReceive()) CheckContestAvailability(*room);
}

void TYCBeautyContestStageContestManager::HandleSocketRemoved() {
  // Whoever steps off within the two seconds calls the start off; the wait begins anew with the
  // next check that finds three ready.
  CancelCalls("StartContest");
  ShowWhoRests();
}

void TYCBeautyContestStageContestManager::HandleRoomChanged(const TYRoom::RoomInformations& room) {
  CheckContestAvailability(room);
}

// The room is known by a word in its name alone, so under a name without that word no contest
// would start.
static bool IsStage(const TYRoom::RoomInformations& room) { return HasWord(room.RoomName, "stage"); }

void TYCBeautyContestStageContestManager::CheckContestAvailability(const TYRoom::RoomInformations& room) {
  // Dropped before anything is tested: repeated checks restart the two seconds instead of piling
  // up starts, and a change to another room ends the wait.
  CancelCalls("StartContest");
  if (IsStage(room) && std::ranges::all_of(Stages(), [&](Stage* stage) { return IsReady(*stage); }))
    CallLater("StartContest", 2);
}

// Where somebody is missing or rests, the platform says so.
void TYCBeautyContestStageContestManager::HandlePlayPressed() {
  // During a show the press only ends it. Nobody is nudged and no new start is planned.
  if (view.IsOn()) {
    FullView::Interrupt();
    return;
  }
  // Each platform that isn't ready hops by itself. If even one does, the check below finds the
  // same gap and plans no start.
  for (Stage* stage : Stages()) {
    if (!IsReady(*stage)) StartRoutine(Nudge(stage->stageSceneObject));
  }
  if (auto* room = TYCameraManager::Instance()->CurrentRoom()) CheckContestAvailability(*room);
}

// A mark that isn't assigned gives the origin instead of failing.
static Vector2 PlaceOf(const RSceneObject& mark) {
  return mark.IsAssigned() ? mark.Target()->transform.Position() : Vector3();
}

Routine TYCBeautyContestStageContestManager::Nudge(Ref<SceneObject> platform) {
  for (Stage* stage : Stages()) {
    if (stage->stageSceneObject != platform) continue;
    // Both moves aim at places reckoned from the mark and not from where the platform is now, so
    // quick presses can't drive it higher and higher. It goes up by 0.15 and falls back to the
    // mark.
    Vector2 rest = PlaceOf(stage->bottomPosition);
    co_await MoveTo(platform, rest + Vector2{0, 0.15f}, 0.12f, Ease::easeOutSine);
    co_await MoveTo(platform, rest, 0.25f, Ease::easeOutBounce);
  }
}

// ---- The show

void TYCBeautyContestStageContestManager::StartContest() {
  TYCameraManager& cameras = *TYCameraManager::Instance();
  // Two seconds may have passed since the check, and the method is public, so room and view are
  // tested again here.
  if (FullView::IsAnyOn() || !cameras.CurrentRoom() || !IsStage(*cameras.CurrentRoom())) return;
  cameras.DropAllObjects();  // whoever was just being taken away is out of it
  // Tested after the drop, because letting go of a dragged contestant can change who stands in the
  // sockets.
  if (!std::ranges::all_of(Stages(), [&](Stage* stage) { return IsReady(*stage); })) return;
  view.Begin({});
  // Begin can leave the view off. Nothing has been switched by then, so there is nothing to put
  // back.
  if (!view.IsOn()) return;
  // PutAtRest reverses both of these switches, however the show ends.
  if (auto all = inputDisabler.Target()) all->SetActive(true);
  if (auto door = goToHallwayButton.Target()) door->SetActive(false);
  StartRoutine(Show());
}

static void ShowText(const ScoreBoard& board, const std::string& text) {
  if (auto label = board.scoreText.GetTarget<InterfaceText>()) label->text = text;
}

static void ShowPicture(const Ref<Component>& renderer, const Ref<Sprite>& picture) {
  if (auto shown = renderer.As<SpriteRenderer>()) shown->sprite = picture;
}

Routine TYCBeautyContestStageContestManager::Show() {
  // Steps under co_await hold up the next one, while those given to StartRoutine run beside it.
  // Nothing is tidied up in here, since an interruption can stop the routine at any wait; that is
  // left to Leave.
  Vector3 from = TYCameraManager::Instance()->CameraTransform().Position();
  Vector3 middle{stageMiddle.characterHolderSocket->WorldPositionX(), from.y, from.z};
  StartRoutine(Over(2, [this](float share) { view.SetMusicVolume(1 - share); }));
  co_await Over(
      0.8f, [=, this](float share) { view.MoveCamera(from + (middle - from) * share); }, Ease::easeInOutSine);
  ClearTheStageArea(0.7f);  // now that nobody who stands there is parked
  // The slides started above take the same 0.7 seconds, so they are over before the boards rise.
  co_await Seconds(0.7f);

  auto boards = scoreCanvas.Target();
  Vector2 below = scoreCanvasOriginalPos, above = below;
  if (boards) {
    boards->SetActive(true);
    // The boards rise by their own height: 3 units high and at rest at y = -5, they stop at -2.
    // They have to return to the same resting place later, which is why below is kept apart.
    above.y += boards->GetComponent<RectTransform>()->WorldBounds().size.y;
  }
  co_await MoveTo(boards, above, stageAndScoreBoardMovingDuration);

  scoreCounting.Play();
  for (size_t board = 0; board < 3; ++board) {
    // A new number is drawn at each step of the motion, so the board flickers, and the last one
    // drawn stands as the score.
    co_await Over(scoreCalculateTime, [=, this](float) { DrawScore(board); });
  }
  scoreCounting.Stop();
  co_await Seconds(0.5f);

  // With 412, 873 and 640 the winner goes from 0 to 1 and stays there, as 640 isn't above 873.
  // DrawScore rules out equal scores, so the order of the boards never decides.
  size_t winner = 0;
  for (size_t board : {1u, 2u}) {
    if (Boards()[board]->Score > Boards()[winner]->Score) winner = board;
  }
  EnableWinDecorations(winner);
  co_await Seconds(1);

  Stage& stage = *Stages()[winner];
  for (OwnSound* sound : {&applause, &winMusic, &smoke, &confetti}) sound->Play();
  co_await MoveTo(stage.stageSceneObject, PlaceOf(stage.topPosition), stageAndScoreBoardMovingDuration);
  co_await Seconds(4);

  smoke.FadeOut();
  confetti.FadeOut();
  for (auto* effect : {&stage.confettiParticle, &stage.smokeParticle}) {
    if (auto particles = effect->GetTarget<TYEInstantiateParticleSystem>()) particles->Stop();
  }
  // With the default of 0.7 the music takes 1.7 seconds to come back, just as long as the
  // platform's way down and the second of waiting before the view ends.
  StartRoutine(Over(stageAndScoreBoardMovingDuration + 1, [this](float share) { view.SetMusicVolume(share); }));
  StartRoutine(FadeTo(stage.lightUnderWinner, 0, stageAndScoreBoardMovingDuration));
  StartRoutine(FadeTo(stage.lightAboveWinner.Target(), 0, stageAndScoreBoardMovingDuration));
  StartRoutine(MoveTo(boards, below, stageAndScoreBoardMovingDuration));
  co_await MoveTo(stage.stageSceneObject, PlaceOf(stage.bottomPosition), stageAndScoreBoardMovingDuration);
  co_await Seconds(1);
  view.End();
}

// It stays on its floor all the while, so that it stands well whenever the show ends. What stands aside already stays
// there, or one show after the other would push it all into a heap.
void TYCBeautyContestStageContestManager::ClearTheStageArea(float seconds) {
  constexpr float crowding = 0.25f;  // of the distances that were between them
  float middle = PlaceOf(stageMiddle.bottomPosition).x;
  for (auto& floor : floorsToClear) {
    if (!floor) continue;
    for (Transform* child : floor->Children()) {
      auto toy = child->GetComponent<TYDraggableObject>();
      if (!toy || !toy->Active() || toy->IsFalling()) continue;
      Vector2 place = toy->WorldPosition();
      float side = PlaceOf(place.x < middle ? clearedItemsTargetLeft : clearedItemsTargetRight).x;
      float way = std::abs(side - middle);
      // With the middle at 0 and the right target at 10, whatever lies at 7.5 or beyond stays. A
      // toy at 2 goes to 10 + (2 - 10) * 0.25 = 8 and one at 6 to 9, so they keep their order.
      // Even a toy at 0 lands on 7.5, where the next show leaves it alone.
      if (std::abs(place.x - middle) >= way * (1 - crowding)) continue;
      place.x = Lerp(side, place.x, crowding);
      // The slide lasts only while the toy keeps this floor as its parent; otherwise it would go
      // on pulling at a toy that has been put somewhere else.
      StartRoutine(MoveTo(toy, place, seconds).While([toy, floor] { return toy->transform.Parent() == floor; }));
      StepAside(*toy);
    }
  }
}

// No two have the same.
void TYCBeautyContestStageContestManager::DrawScore(size_t board) {
  auto boards = Boards();
  // Only the boards before this one are compared, as their scores are settled. Those after it may
  // still hold points of the last show. For the first board the range is empty, so one draw is
  // enough.
  auto isTaken = [&] {
    return std::any_of(boards.begin(), boards.begin() + board,
                       [&](ScoreBoard* other) { return other->Score == boards[board]->Score; });
  };
  do boards[board]->Score = Random::Range(1, 1000);
  while (isTaken());
  ShowText(*boards[board], Text(boards[board]->Score));
}

// ---- Who has won

static void ShowEmotion(TYECharacterController& person, int emotion, float delay) {
  auto face = person.Emotions();
  // A character whose list of faces is too short for this one keeps the present face and makes no
  // sound.
  if (!face || emotion >= std::ssize(face->datas)) return;
  face->UpdateFace(emotion);
  Core::PlaySound(face->datas[emotion].clip, {.delay = delay});
}

void TYCBeautyContestStageContestManager::EnableWinDecorations(size_t winner) {
  // Four faces for two losers: the one picked is struck off the list, so the two never get the
  // same.
  std::vector<int> losersFaces{TYEEmotions::Angry, TYEEmotions::Rest, TYEEmotions::Sad, TYEEmotions::Surprise};
  for (size_t i = 0; i < 3; ++i) {
    auto person = Contestant(*Stages()[i]);
    if (!person) continue;
    const float delay = 0.3f * static_cast<float>(i);  // one voice after the other
    if (i == winner) {
      ShowEmotion(*person, TYEEmotions::Laugh, delay);
      auto& slots = person->socketData;
      GivePrize(flowerBouquetClickSpawner, slots.leftHand);
      GivePrize(trophyClickSpawner, slots.rightHand);
      GivePrize(crownClickSpawner, slots.hat);
      GivePrize(person->gender == CharacterGender::Female ? ribbonClickSpawnerFemale : ribbonClickSpawnerMale,
                slots.accesory);
    } else {
      auto face = losersFaces.begin() + PickPlace(losersFaces);
      ShowEmotion(*person, *face, delay);
      losersFaces.erase(face);
    }
  }

  Stage& stage = *Stages()[winner];
  ShowPicture(Boards()[winner]->boardBackground, winnerScreenSprite);
  // PutAtRest left both lights inactive with an alpha of 0, so they must be switched on before the
  // fade can be seen.
  for (const Ref<SceneObject>& light : {stage.lightUnderWinner, stage.lightAboveWinner.Target()}) {
    ShowThing(light, true);
    StartRoutine(FadeTo(light, 1, 0.6f));
  }
  for (auto* effect : {&stage.confettiParticle, &stage.smokeParticle}) {
    if (auto particles = effect->GetTarget<TYEInstantiateParticleSystem>()) particles->Play();
  }
}

// What is there already falls, a baby too. The pools never run out: TYCMallCyclicSpawner takes the oldest prize back.
void TYCBeautyContestStageContestManager::GivePrize(const Ref<TYClickSpawner>& prizes, const Ref<TYSocket>& slot) {
  if (!slot) return;
  // The slot is emptied before a prize is asked for, so it stays empty if the spawner has none to
  // give.
  slot->DiscardAll();
  if (!prizes || !prizes->GenerateNewItem()) return;
  auto prize = prizes->SpawnedDraggable();
  // A prize that the slot refuses is destroyed, or it would be left over with nobody wearing it.
  if (!slot->Receive(prize)) return prize->DestroyMe();
  if (auto fitted = prize->GetComponent<TYEDraggableTransformer>()) fitted->Apply(*slot);
  if (auto effect = prize->GetComponentBelow<TYEInstantiateParticleSystem>()) effect->Play();
}

// ---- Its end: its own, a play button, the back key, another room or a save

void TYCBeautyContestStageContestManager::Leave(bool isInterrupted) {
  // This has to come first: a routine still under way could move platforms, boards or lights again
  // after PutAtRest has set them.
  StopAllRoutines();
  // Loops don't end by themselves, so they stop in either case. Applause and winning music may
  // ring out after a full show and are cut only by an interruption.
  for (OwnSound* sound : {&scoreCounting, &smoke, &confetti}) sound->Stop();
  if (isInterrupted) {
    applause.Stop();
    winMusic.Stop();
  } else {
    TYCameraManager::Instance()->SlideTo(stageMiddle.characterHolderSocket->WorldPositionX());
  }
  PutAtRest();
  // Whoever stands on a platform rests even after a show that was broken off early, so a play
  // button can't begin the next one right away.
  for (Stage* stage : Stages()) Rest(Contestant(*stage));
  ShowWhoRests();
}

// Sets fixed values instead of undoing steps, so it works at the start and from any moment of a
// show. Only the text of the boards is reset; Score keeps its number until the next draw.
void TYCBeautyContestStageContestManager::PutAtRest() {
  for (Stage* stage : Stages()) {
    for (const Ref<SceneObject>& light : {stage->lightUnderWinner, stage->lightAboveWinner.Target()}) {
      if (!light) continue;
      light->SetActive(false);
      if (auto picture = light->GetComponent<SpriteRenderer>()) picture->color.a = 0;
    }
    for (auto* effect : {&stage->confettiParticle, &stage->smokeParticle}) {
      if (auto particles = effect->GetTarget<TYEInstantiateParticleSystem>()) particles->Stop();
    }
    if (stage->stageSceneObject && stage->bottomPosition.IsAssigned())
      stage->stageSceneObject->transform.SetPosition(stage->bottomPosition.Target()->transform.Position());
  }
  for (ScoreBoard* board : Boards()) {
    ShowText(*board, "???");
    ShowPicture(board->boardBackground, defaultScreenSprite);
  }
  if (auto boards = scoreCanvas.Target()) {
    boards->transform.SetPosition(scoreCanvasOriginalPos);
    boards->SetActive(false);
  }
  if (auto all = inputDisabler.Target()) all->SetActive(false);
  if (auto door = goToHallwayButton.Target()) door->SetActive(true);
}

void TYCBeautyContestStageContestManager::Rest(const Person& contestant) {
  if (!contestant) return;
  resting.push_back(contestant);
  // Each contestant has a timer of their own. The name must leave the list before the pictures are
  // renewed, or the platform would stay silver. The end of a rest starts no contest: that takes a
  // press, an arrival or a change of room.
  Timed::CallAfter(characterCooldownTime, *this, [this, contestant] {
    std::erase(resting, contestant);
    ShowWhoRests();
  });
}

void TYCBeautyContestStageContestManager::ShowWhoRests() {
  for (Stage* stage : Stages()) {
    auto contestant = Contestant(*stage);
    // An empty platform isn't ready either, yet it shows gold; silver is kept for somebody who
    // stands there and rests.
    bool rests = contestant && !IsReady(*stage);
    auto platform = stage->stageSceneObject ? stage->stageSceneObject->GetComponent<SpriteRenderer>() : nullptr;
    ShowPicture(platform, rests ? silverStageSprite : goldStageSprite);
  }
}

}
