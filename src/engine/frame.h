#pragma once

// The order in which everything happens.
namespace Tillory {

// One frame of the game after so much real time. Whether the cameras' pictures are wanted is asked of the screen.
void RunFrame(double realSeconds);

// Runs once per process, when the first scene's objects are created and none has started.
void AtStart(void (*function)());

// What the device does to the app. The pause notice is sent inside the call: the game saves in it.
struct App {
  static void Pause(bool paused);
  static void Focus(bool focused);
  static bool IsPaused();
  // The pause before the end: it is told also to a paused game, which must not overhear it.
  static void PauseForGood();
  static bool IsPausingForGood();
  // Pauses first, so that the game saves; the main loop then ends.
  static void Quit();
  static bool HasQuit();
};

}
