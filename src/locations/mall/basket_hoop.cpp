/*
 * Runs the game of a basketball machine: button, clock, score, sounds and the gate's pictures. A
 * press waits in Activate, which then starts or stops the game according to isActive. StartGame
 * lets the kept balls go and begins CountDown, which presses the button itself at the end. Every
 * frame moves the balls on and brings gate and flap to the pictures that fit the state.
 */
#include "locations/mall/basket_hoop.h"

#include "core/reports/logging.h"
#include "core/toys/in_use.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/drawing/world_text.h"
#include "save/sharing.h"

namespace Tillory::Custom {

static void ShowOnDisplay(const RComponent& display, std::string text) {
  if (auto label = display.GetTarget<WorldText>()) label->text = std::move(text);
}

// Once it stands still at the other end.
static void PlayToEnd(const Ref<Extensions::TYESpriteAnimation>& animation, bool toLast) {
  if (!animation || animation->IsPlaying() || !animation->spriteRenderer || animation->sprites.size() < 2) return;
  // The left side tells whether the last picture shows; if that is what is wanted already, nothing
  // plays.
  if ((animation->spriteRenderer->sprite == animation->sprites.back()) != toLast) animation->PlayAnimation();
}

void TYCMallBasketHoop::OnCreated() {
  if (auto& flap = cover.keepBallAnimation) {
    flap->circularPlay = flap->loop = false;
    flap->playFromStart = true;
  }
}

void TYCMallBasketHoop::OnStarted() {
  throwArea->OnReceivedObject.Add(*this, &TYCMallBasketHoop::ThrowToy);
  button->OnPointerDown.Add(*this, &TYCMallBasketHoop::PressButton);
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCMallBasketHoop::Reset);
  if (auto gate = Gate()) {
    for (Transform* ball : gate->Children()) Watch(*ball);
  }
  // A new animation begins with its first picture, whichever was saved.
  if (cover.stateAnimation) cover.stateAnimation->ResetAnimation();
  Reset();
}

void TYCMallBasketHoop::OnFrame() {
  Advance(Clock::FrameSeconds());
  // The gate turns at the press, before the delay is over: open while a start waits or a game
  // runs, closed once a stop waits.
  bool isOpen = isActive != activate.IsRunning();
  PlayToEnd(cover.stateAnimation, isOpen);
  PlayToEnd(cover.keepBallAnimation, !isOpen && Gate() && CountToysOn(*Gate()) > 0);
}

// Even an endless step finishes just the current leg of a flight, as the next one starts from
// zero. Hence the loop.
void TYCMallBasketHoop::OnBeforeSave() {
  while (!flights.empty()) Advance(INFINITY);
}

void TYCMallBasketHoop::Reset() {
  // A press that still waits would otherwise start a game after the reset.
  StopRoutine(activate);
  StopGame();
}

void TYCMallBasketHoop::PressButton() {
  TYCDebugLogDisplayer::OwnPrinter("button");
  sounds.Play(sounds.button);
  if (auto& group = cover.sortingGroup)
    group->sortingOrder = group->sortingOrder == cover.closedOrder ? cover.openOrder : cover.closedOrder;
  // A second press within the delay begins the wait anew, so the game changes over once.
  StopRoutine(activate);
  activate = StartRoutine(Activate());
}

Routine TYCMallBasketHoop::Activate() {
  co_await Seconds(cover.dropBallsDelay);
  TYCDebugLogDisplayer::OwnPrinter("isActive");
  sounds.Play(isActive ? sounds.end : sounds.start);
  isActive ? StopGame() : StartGame();
}

void TYCMallBasketHoop::StartGame() {
  isActive = true;
  sounds.backgroundController = sounds.Play(sounds.background, true);
  if (cover.sortingGroup) cover.sortingGroup->sortingOrder = cover.openOrder;
  ReleaseBalls();
  currentScore = 0;
  ShowOnDisplay(rscore, "0");
  timer = StartRoutine(CountDown());
}

void TYCMallBasketHoop::StopGame() {
  isActive = false;
  if (auto music = std::exchange(sounds.backgroundController, nullptr)) music->Stop();
  if (cover.sortingGroup) cover.sortingGroup->sortingOrder = cover.closedOrder;
  ShowOnDisplay(rtime, "");
  StopRoutine(timer);
}

Routine TYCMallBasketHoop::CountDown() {
  // Zero is shown for a second too: a duration of 60 presses the button after 61 seconds.
  for (int currentTime = gameDuration; currentTime >= 0; --currentTime) {
    ShowOnDisplay(rtime, std::to_string(currentTime));
    co_await Seconds(1);
  }
  PressButton();
}

void TYCMallBasketHoop::Score() {
  if (int clips = static_cast<int>(sounds.score.size()))
    sounds.Play(sounds.score[static_cast<size_t>(Random::Range(0, clips))]);
  ShowOnDisplay(rscore, std::to_string(++currentScore));
}

}
