#pragma once
#include "engine/machines/state_machine.h"

namespace Tillory::Core {

// Steps of machines that hear other components, fetch from other machines, and shuffle what they remember.

// As long as its state lasts, an event of a component is one of its machine's:
//   EventListener targetObject=door eventName=OnOpened results=[visitor] calledEvent=Opened
class EventListener : public StateAction {
 public:
  VariableName targetObject;  // whose event it is
  std::string eventName;
  std::vector<VariableName> results;  // get what the event tells, in its order, each if it can hold that
  EventName calledEvent;

  void SubscribeEvent();
  void UnsubscribeEvent();

 protected:
  void OnEntered() override;
  void OnLeft() override { UnsubscribeEvent(); }

 private:
  static void Hear(Object& self, std::span<const Value> arguments);

  Ref<Object> source;
};

// One machine asks all others for values, by an event; the first that answers it with a Set fills them in.
class FsmVarTransfer : public StateAction {
 public:
  enum class TransferType { Get, Set };

  TransferType transferType = TransferType::Get;
  std::string eventName;  // that asks
  std::vector<VariableName> vars;

 protected:
  void OnMade() override;
  void OnEntered() override;

 private:
  void GetValues();
  void SetValues();

  struct Request {
    Ref<StateMachine> machine;
    std::vector<VariableName> vars;
  };
  static inline Request requestVar;  // that nobody has answered yet
};

// Lets the machines of its object hear such questions. Machines that answer add it themselves.
class FsmVarTransferCaller : public Behaviour {
 public:
  std::vector<Ref<StateMachine>> fsms;
  static inline std::vector<Ref<FsmVarTransferCaller>> instances;

  void CallEvent(const std::string& eventName);

 private:
  void OnCreated();
  void OnDestroyed() { std::erase(instances, *this); }
};

// Gets a player for a sound, which other steps then start and stop.
class AudioControllerAllocation : public StateAction {
 public:
  VariableName clip;
  VariableName sceneObject;  // where it is heard from; none: the machine's own
  // Variables of yes and no; none is no.
  VariableName lockController;  // nobody else is given it
  VariableName is3D;
  VariableName playOnCreate;
  VariableName controller;  // holds the player from then on

 protected:
  void OnEntered() override;
};

class GetAllChildren : public StateAction {
 public:
  VariableName object;         // none: the machine's own
  VariableName storeChildren;  // a list of SceneObject
  VariableName storeLenght;

 protected:
  void OnEntered() override;
};

// Finds a number that occurs just so often: three equal pictures in a row.
class GetExceptions : public StateAction {
 public:
  std::vector<VariableName> intVariables;
  EventName groupEvent;
  VariableName storedValue;
  int32_t searchCount = 0;
  VariableName searchValue;  // only this number; none: any
  bool everyFrame = false;

 protected:
  void OnEntered() override;
  void OnFrame() override { Compare(); }

 private:
  void Compare();
};

// Each takes the value of the next, the last one that of the first.
class RotateVariables : public StateAction {
 public:
  std::vector<VariableName> vars;

 protected:
  void OnMade() override;
  void OnEntered() override;

 private:
  std::vector<MachineVariable*> FindVariables() const;  // none when they are of different types
};

class SwapProperty : public StateAction {
 public:
  struct Property {
    VariableName object;  // none: the machine's own
    std::string member;   // "SpriteRenderer.color"
  };
  Property propertyOne, propertyTwo;

 protected:
  void OnEntered() override;
};

}
