#pragma once
#include "engine/engine.h"

namespace Tillory::Test {

// Writes down what it is told, with its object's name: "Lamp created".
class Diary : public Behaviour {
 public:
  static std::vector<std::string> lines;
  static std::string Take();  // everything since the last time, separated by commas

  // What it does in OnCreated.
  Ref<SceneObject> switchOff;
  Ref<SceneObject> destroy;
  // Raised when it has written this.
  std::string awaited;
  Event<Diary&> OnAwaited;

 protected:
  void Write(const char* what);

 private:
  void OnCreated();
  void OnEnabled() { Write("enabled"); }
  void OnStarted() { Write("started"); }
  void OnFrame() { Write("frame"); }
  void OnDisabled() { Write("disabled"); }
  void OnDestroyed() { Write("destroyed"); }
  void OnBeforeSave() { Write("saved"); }
};

// Comes first in every pass.
class [[priority(100)]] EarlyDiary : public Diary{};

class Sayer {
 public:
  virtual ~Sayer() = default;
  virtual int Say() const = 0;
};

struct Charm {
  int value = 0;
  Ref<SceneObject> giver;
};

enum class Mood { Calm, Merry = 5, Cross };

// A member of every kind that a prop may have.
class Trunk : public Behaviour, public Sayer {
 public:
  int count = 1;
  std::string label = "trunk";
  Mood mood = Mood::Calm;
  Ref<Trunk> twin;
  Ref<SceneObject> handle;
  std::vector<Ref<Transform>> places;
  std::vector<Charm> charms;
  Optional<Charm> secret;
  std::vector<Tillory::Flag> marks;
  [[not_saved]] int visits = 0;
  [[key("template")]] float templateValue = 2;
  [[property(twice, Twice, SetTwice)]] int Twice() const { return half * 2; }
  void SetTwice(int value) { half = value / 2; }
  Event<int> OnOpened;
  Question<int> OnMayOpen;

  int Say() const override { return count; }
  int heard = 0;
  void HandleOpened(int value) { heard = heard * 10 + value; }

 private:
  void Add(int value) { count += value; }
  void Rename(const std::string& name) { label = name; }
  void Follow(Trunk& other) { twin = other; }
  void Shut() { count = 0; }
  int half = 0;
};

}
