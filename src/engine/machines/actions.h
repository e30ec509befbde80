#pragma once
#include "engine/machines/state_action.h"

namespace Tillory {

class AudioClip;
class Sprite;

// The steps that any machine can take. Objects and values are those of its variables; where no object is named, the
// machine's own is meant. All but WaitSeconds and PlayAnimation are done at once.

// set count=3
class SetVariable : public StateAction {
 public:
  VariableName variable;
  MachineValue value;

 protected:
  void OnEntered() override;
};

// add count=-1
class AddToVariable : public StateAction {
 public:
  VariableName variable;
  float amount = 1;

 protected:
  void OnEntered() override;
};

class CopyVariable : public StateAction {
 public:
  VariableName from, to;

 protected:
  void OnEntered() override;
};

// Takes one element of a list; an index beyond its ends leaves things as they are.
class TakeElement : public StateAction {
 public:
  VariableName list, index, to;

 protected:
  void OnEntered() override;
};

class WaitSeconds : public StateAction {
 public:
  float seconds = 1;
  VariableName variable;  // its seconds in their place

 protected:
  void OnEntered() override;
  void OnFrame() override;

 private:
  double end = 0;
};

class SwitchObject : public StateAction {
 public:
  VariableName object;
  bool active = true;

 protected:
  void OnEntered() override;
};

class ShowSprite : public StateAction {
 public:
  VariableName object;
  Ref<Sprite> sprite;
  VariableName variable;  // its sprite in place of that one

 protected:
  void OnEntered() override;
};

// Begins a state of an animator; "wait" finishes when it was played once.
class PlayAnimation : public StateAction {
 public:
  VariableName object;
  std::string state;
  bool wait = false;

 protected:
  void OnEntered() override;
  void OnFrame() override;
};

// In a namespace of its own: props call a function of that name.
namespace Steps {
class PlaySound : public StateAction {
 public:
  VariableName object;
  Ref<AudioClip> clip;
  float volume = 1;

 protected:
  void OnEntered() override;
};
}

// To all machines of another object.
class SendEvent : public StateAction {
 public:
  VariableName object;
  std::string event;

 protected:
  void OnEntered() override;
};

// One of its machine's own.
class SendRandomEvent : public StateAction {
 public:
  std::vector<EventName> events;

 protected:
  void OnEntered() override;
};

// On every component of the object that has such a method.
class CallMethod : public StateAction {
 public:
  VariableName object;
  std::string method;
  VariableName argument;

 protected:
  void OnEntered() override;
};

// The first object with a component of that class, at or below another: what stands in a machine's hollow.
class FindBelow : public StateAction {
 public:
  VariableName object;
  std::string component;
  VariableName to;
  EventName missing;  // is sent when there is none

 protected:
  void OnEntered() override;
};

// A member as "SpriteRenderer.color", of the object's first component of that class.
class ReadSetting : public StateAction {
 public:
  VariableName object;
  std::string member;
  VariableName to;

 protected:
  void OnEntered() override;
};

class WriteSetting : public StateAction {
 public:
  VariableName object;
  std::string member;
  VariableName from;

 protected:
  void OnEntered() override;
};

}
