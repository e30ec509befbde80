/*
 * Carries out steps that a machine's state runs when it is entered, reading and writing the
 * machine's variables by name. Most call Finish first and do their work in the same call; an
 * EventListener goes on hearing until its state is left, and GetExceptions can compare again each
 * frame. Values pass between machines through one shared request: a Get stores it and sends its
 * event through the callers, and a Set entered in answer takes it and copies its own variables
 * into the asking machine.
 */
#include "core/machines/machine_actions.h"

#include "core/sound/sound_manager.h"

namespace Tillory::Core {

// ---- Events

void EventListener::OnEntered() {
  SubscribeEvent();
  Finish();
}

void EventListener::SubscribeEvent() {
  // There is room for one source only, so an earlier one is let go before another is heard.
  UnsubscribeEvent();
  const MachineVariable* target = Variable(targetObject);
  if (target && target->value.object && Listen(*target->value.object, eventName, *this, &Hear)) {
    // Kept only when Listen succeeds. Leaving then unlistens from this very object, even if the
    // variable holds another by that time.
    source = target->value.object;
  }
}

void EventListener::UnsubscribeEvent() {
  if (auto heard = std::exchange(source, nullptr)) Unlisten(*heard, eventName, *this, &Hear);
}

void EventListener::Hear(Object& self, std::span<const Value> arguments) {
  auto& action = static_cast<EventListener&>(self);
  // With five arguments or more nothing is stored or sent, and the step stays deaf until it
  // subscribes again.
  if (arguments.size() > 4) {
    LogError(action.Machine(), ": Event have too manny params");
    return action.UnsubscribeEvent();
  }
  // Paired by place, up to the end of the shorter list: of three arguments and two results the
  // third argument is dropped. A name without a variable still uses up its place.
  for (size_t i = 0; i < std::min(arguments.size(), action.results.size()); ++i) {
    if (MachineVariable* result = action.Variable(action.results[i])) result->Take(arguments[i]);
  }
  // Sent after the results are stored, so whatever reacts to the event reads the new values.
  action.Send(action.calledEvent);
}

// ---- Values of other machines

void FsmVarTransfer::OnMade() {
  SceneObject& object = Machine().object;
  // One caller serves all machines of the object; a second one would send them each question
  // twice.
  if (transferType != TransferType::Set || object.GetComponent<FsmVarTransferCaller>()) return;
  object.AddComponent<FsmVarTransferCaller>().SetDoNotSave(neverSaved);
}

void FsmVarTransfer::OnEntered() {
  Finish();
  transferType == TransferType::Get ? GetValues() : SetValues();
}

void FsmVarTransfer::GetValues() {
  // Stored before the event goes out, because a Set may answer while CallEvent is still running. A
  // new question replaces one that is still open.
  requestVar = {Machine(), vars};
  // Loops over a copy, since a machine that hears the event may create or destroy callers and so
  // change the list.
  for (auto& caller : std::vector(FsmVarTransferCaller::instances)) {
    if (caller) caller->CallEvent(eventName);
  }
}

void FsmVarTransfer::SetValues() {
  // Taking the request out closes it: a second Set finds no machine and leaves the values of the
  // first alone.
  Request request = std::exchange(requestVar, {});
  if (!request.machine) return;
  // Paired by place, not by name: asked for [points, lives], a Set with [score] fills points and
  // leaves lives as it was.
  for (size_t i = 0; i < std::min(vars.size(), request.vars.size()); ++i) {
    const MachineVariable* from = Variable(vars[i]);
    MachineVariable* to = request.machine->Find(request.vars[i].name);
    if (!from || !to || !to->IsSameType(*from)) continue;
    to->value = from->value;
    to->elements = from->elements;
  }
}

void FsmVarTransferCaller::OnCreated() {
  fsms = GetComponents<StateMachine>();
  instances.push_back(*this);
}

void FsmVarTransferCaller::CallEvent(const std::string& eventName) {
  for (auto& machine : std::vector(fsms)) {
    if (machine) machine->Send(eventName);
  }
}

// ---- Sound

void AudioControllerAllocation::OnEntered() {
  Finish();
  MachineVariable* result = Variable(controller);
  if (!result) return;
  const MachineVariable* sound = Variable(clip);
  auto found = sound ? sound->value.object.As<AudioClip>() : nullptr;
  if (!found) return LogWarning(Machine(), ": Missing Audio Clip!");
  if (!TYSoundManager::Instance()) return LogWarning(Machine(), ": TYSoundManager not initialised!");
  SceneObject* target = ObjectIn(sceneObject);
  if (!target) return;
  // A missing variable counts as no, any number but 0 as yes.
  auto isOn = [&](const VariableName& name) { return Variable(name) && Variable(name)->value.number != 0; };
  auto player =
      TYSoundManager::Instance()->AllocForCustomUse(found, isOn(lockController), isOn(is3D), target->transform);
  player->Source()->playOnAwake = isOn(playOnCreate);
  result->value.object = player;
}

// ---- What it remembers

void GetAllChildren::OnEntered() {
  Finish();
  SceneObject* parent = ObjectIn(object);
  if (!parent) return;
  if (MachineVariable* children = Variable(storeChildren)) {
    children->elements.clear();
    for (Transform* child : parent->transform.Children()) children->elements.push_back({.object = child->object});
  }
  if (MachineVariable* count = Variable(storeLenght)) count->value.number = parent->transform.ChildCount();
}

void GetExceptions::OnEntered() {
  // Unless it repeats, it finishes before comparing, so that groupEvent is sent last.
  if (!everyFrame) Finish();
  Compare();
}

void GetExceptions::Compare() {
  std::vector<std::pair<int, int>> counts;  // each number and how often it occurs, in order of appearance
  for (const VariableName& name : intVariables) {
    const MachineVariable* variable = Variable(name);
    if (!variable) continue;
    // Fractions are cut off: 2.7 counts as a 2.
    int number = static_cast<int>(variable->value.number);
    auto known = std::ranges::find(counts, number, &std::pair<int, int>::first);
    known == counts.end() ? void(counts.emplace_back(number, 1)) : void(++known->second);
  }
  const MachineVariable* wanted = Variable(searchValue);
  for (auto [number, count] : counts) {
    LogInfo(number);
    LogInfo(count);
    // The count must match exactly. For 3, 5, 3 the counts are (3, 2) and (5, 1), so searchCount 2
    // stores 3. Of several matches the one that appeared first wins, and the event is sent once.
    if (count != searchCount || (wanted && wanted->value.number != number)) continue;
    if (MachineVariable* stored = Variable(storedValue)) stored->value.number = number;
    return Send(groupEvent);
  }
}

std::vector<MachineVariable*> RotateVariables::FindVariables() const {
  std::vector<MachineVariable*> found;
  for (const VariableName& name : vars) {
    found.push_back(Variable(name));
    // Returns an empty list on the first missing or differing variable; callers notice by
    // comparing its size with that of vars.
    if (!found.back() || !found.back()->IsSameType(*found.front())) return {};
  }
  return found;
}

void RotateVariables::OnMade() {
  if (FindVariables().size() == vars.size()) return;
  LogWarning(Machine(), ": When swapping two variabiles make shure the types are the same!");
}

void RotateVariables::OnEntered() {
  Finish();
  auto variables = FindVariables();
  if (variables.size() != vars.size()) {
    return LogError(Machine(), ": When swapping two properties make shure the types are the same!");
  }
  // Swapping neighbours from the front carries the first value to the end: 1, 2, 3 becomes 2, 1, 3
  // and then 2, 3, 1.
  for (size_t i = 1; i < variables.size(); ++i) {
    std::swap(variables[i - 1]->value, variables[i]->value);
    std::swap(variables[i - 1]->elements, variables[i]->elements);
  }
}

void SwapProperty::OnEntered() {
  Finish();
  auto [one, nameOne] = FindSetting(ObjectIn(propertyOne.object), propertyOne.member);
  auto [two, nameTwo] = FindSetting(ObjectIn(propertyTwo.object), propertyTwo.member);
  const FieldInfo* fieldOne = one ? one->Class().FindField(nameOne) : nullptr;
  const FieldInfo* fieldTwo = two ? two->Class().FindField(nameTwo) : nullptr;
  // Tested before anything is written, so a failed swap leaves both members as they were.
  if (!fieldOne || !fieldTwo || fieldOne->type != fieldTwo->type) {
    return LogError(Machine(), ": When swapping two properties make shure the types are the same!");
  }
  Value before = ReadMember(*one, nameOne);
  WriteMember(*one, nameOne, ReadMember(*two, nameTwo));
  WriteMember(*two, nameTwo, before);
}

}
