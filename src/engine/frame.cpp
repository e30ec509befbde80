/*
 * Runs one frame as a fixed list of calls, and passes on to the current scene when the app is
 * paused or loses focus. Later calls build on earlier ones, so their order is part of how the game
 * behaves. RunFrame() doesn't look at the pause or quit flags: whoever calls it has to ask for
 * them.
 */
#include "engine/frame.h"

#include "engine/animation/animator.h"
#include "engine/content/scenes.h"
#include "engine/drawing/draw.h"
#include "engine/effects/particle_system.h"
#include "engine/effects/trail_renderer.h"
#include "engine/input/touches.h"
#include "engine/interface/canvas.h"
#include "engine/objects/boundary.h"
#include "engine/objects/destruction.h"
#include "engine/objects/passes.h"
#include "engine/objects/routine.h"
#include "engine/objects/scene.h"
#include "engine/physics/step.h"
#include "engine/services/preferences.h"
#include "engine/sound/audio_source.h"
#include "engine/time/calls.h"
#include "engine/time/clock.h"
#include "engine/time/timed.h"
#include "engine/time/tween.h"

namespace Tillory {

static std::vector<void (*)()> startFunctions;
static bool isAppPaused = false, isAppFocused = false, hasAppQuit = false, hasBegun = false;
static bool isLastPause = false;

void AtStart(void (*function)()) { startFunctions.push_back(function); }

void RunFrame(double realSeconds) {
  // Before the touches, which take the length of the frame from the clock.
  Clock::Advance(realSeconds);
  Touches::BeginFrame();
  // The list is emptied first, so a function that is added by one of these runs in the next frame.
  for (auto* function : std::exchange(startFunctions, {})) Guard(nullptr, function);
  if (!std::exchange(hasBegun, true)) App::Focus(true);

  Passes::RunStart();
  StepPhysics();
  Passes::RunFrame();
  RunDelayedCalls();
  RunTweens();
  RunFrameRoutines();
  RunTimedRoutines(TimedSegment::Frame);
  AdvanceAnimators();
  Passes::RunLate();
  RunTimedRoutines(TimedSegment::Late);
  DestroyMarked();
  LayOutInterface();
  AdvanceParticles();
  AdvanceTrails();
  AdvanceSound();
  DrawFrame();
  RunEndOfFrameRoutines();
  Scenes::ChangeIfAsked();  // the new scene starts before it is seen
  FreeDestroyed();
}

void App::Pause(bool paused) {
  // A repeated pause is dropped, unless it is the last one: that is sent even when the app is
  // paused already.
  if (paused == isAppPaused && !isLastPause) return;
  isAppPaused = paused;
  // The touches show as cancelled only in the next frame that runs.
  if (paused) Touches::CancelAll();
  PauseSound(paused);
  Scene::Current().Send(Notice::OnAppPause, paused);
  if (paused) Preferences::Save();  // after the notice, in which the game may write some
}

void App::Focus(bool focused) {
  if (std::exchange(isAppFocused, focused) != focused) Scene::Current().Send(Notice::OnAppFocus, focused);
}
bool App::IsPaused() { return isAppPaused; }
void App::PauseForGood() {
  isLastPause = true;
  Pause(true);
  isLastPause = false;
}
bool App::IsPausingForGood() { return isLastPause; }
void App::Quit() {
  PauseForGood();
  hasAppQuit = true;
}
bool App::HasQuit() { return hasAppQuit; }

}
