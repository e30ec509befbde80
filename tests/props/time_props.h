#pragma once
#include "engine/engine.h"

namespace Tillory::Test {

// Tells which part of the frame it is.
class Watchman : public Behaviour {
 public:
  static std::string_view hour;

 private:
  void OnFrame() { hour = "frame"; }
  void OnLateFrame() { hour = "late"; }
};

// Where routines write down when they went on: "frame 1 late" is one frame after the note was opened.
class Notebook : public Behaviour {
 public:
  std::string notes;
  int asked = 0;

  void Open();
  void Note(std::string_view what);

 private:
  int64_t begin = 0;
};

// Counts, in several ways.
class Counter : public Behaviour {
 public:
  int count = 0;

  Routine CountFrames();
  Routine AddSlowly(int amount);

 private:
  void Add() { ++count; }
  void AddSome(int amount) { count += amount; }
  void AddOnce();   // although it is called repeatedly
  void AddAgain();  // in the next frame
  void AddAndFail();
};

// Needs a while to get up.
class LateRiser : public Behaviour {
 public:
  bool isUp = false;

 private:
  Routine OnStarted();
};

// Can't be switched off.
class Stubborn : public Behaviour {
 private:
  void OnDisabled() { object.SetActive(true); }
};

// Hears what tweens call.
class Listener : public Behaviour {
 public:
  int started = 0, updated = 0, completed = 0;
  float number = 0;
  Color color;

 private:
  void HandleStart() { ++started; }
  void HandleUpdate() { ++updated; }
  void HandleComplete(int amount) { completed += amount; }
  void HandleNumber(float value) { number = value; }
  void HandleColor(const Color& value) { color = value; }
  void MoveOn();
  void Vanish() { DestroyNow(&object); }
};

}
