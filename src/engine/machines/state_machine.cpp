/*
 * Runs a machine from state to state as its plan says, and keeps the variables that transitions
 * test. MakeActions builds one list of actions for each state in the plan's order, so current
 * indexes both plan->states and actions. Changes go through Enter, which leaves the old state,
 * starts the new one's actions and lets GoOn look for a further change at once, so one event may
 * lead through several states. A loop over actions compares entries before and after each callback
 * to notice that the callback has moved the machine. ToText and FromText carry the state's name
 * and the variables through JSON.
 */
#include "engine/machines/state_machine.h"

#include <nlohmann/json.hpp>

#include "engine/content/resources.h"
#include "engine/json.h"
#include "engine/objects/below.h"
#include "engine/objects/boundary.h"

namespace Tillory {

// The first of several states with one name is found. The -1 for an unknown name may go straight
// to Enter, which ignores it.
int MachinePlan::FindState(std::string_view wanted) const {
  for (size_t i = 0; i < states.size(); ++i) {
    if (states[i].name == wanted) return static_cast<int>(i);
  }
  return -1;
}

StateMachine& StateAction::Machine() const { return *machine; }

MachineVariable* StateAction::Variable(const VariableName& name) const {
  return name.name.empty() ? nullptr : Machine().Find(name.name);
}

void StateAction::Send(const EventName& event) const {
  if (!event.name.empty()) Machine().Send(event.name);
}

SceneObject* StateAction::ObjectIn(const VariableName& name) const {
  if (name.name.empty()) return &Machine().object;
  const MachineVariable* variable = Variable(name);
  if (!variable) return nullptr;
  // A component stands for the object it sits on. Anything that is neither a component nor a scene
  // object, such as an asset, gives nullptr.
  if (auto component = variable->value.object.As<Component>()) return &component->object;
  return variable->value.object.As<SceneObject>().Get();
}

// ---- Variables

std::vector<MachineVariable>& StateMachine::Variables() {
  // The merge is done once for a plan. After a change of plan the next call merges again and
  // replaces the list, which ends the pointers that Find has handed out.
  if (!plan || prepared == plan) return variables;
  prepared = plan;
  // The plan's list decides which variables there are and in what order, so an entry of the
  // content with a name that the plan lacks is dropped.
  std::vector<MachineVariable> all = plan->variables;
  for (MachineVariable& variable : all) {
    // What content gives this one has a name and a value; its kind is the plan's.
    auto own = std::ranges::find(variables, variable.name, &MachineVariable::name);
    if (own != variables.end()) {
      variable.value = own->value;
      // An entry marked as Array replaces the plan's elements even with an empty list. One with
      // another kind and no elements leaves them alone.
      if (own->kind == VariableKind::Array || !own->elements.empty()) variable.elements = own->elements;
    }
    FindObject(variable, variable.value);
    for (MachineValue& element : variable.elements) FindObject(variable, element);
  }
  variables = std::move(all);
  return variables;
}

// Objects are written as their paths from the machine's own object down, assets by their names.
void StateMachine::FindObject(MachineVariable& variable, MachineValue& value) {
  const VariableKind kind = variable.kind == VariableKind::Array ? variable.elementKind : variable.kind;
  if (kind != VariableKind::SceneObject && kind != VariableKind::Object) return;
  const ClassInfo* wanted =
      kind == VariableKind::SceneObject ? &ClassInfo::Of<SceneObject>() : ClassInfo::Find(variable.type);
  if (!wanted) return;
  if (!value.object && !value.text.empty()) {
    if (wanted->kind == ClassInfo::AssetClass) {
      value.object = Resources::Find(value.text, *wanted);
    } else {
      Transform* found = FindBelow(transform, value.text);
      if (found) value.object = found->object;
    }
    if (!value.object) LogWarning(*this, ": ", variable.name, " is to be ", value.text, ", which is not there");
  }
  // Cleared whether or not the search found anything, so the path is looked up once per merge.
  value.text.clear();
  // A path leads to a scene object, but a variable of a component class must hold the component,
  // so the object is exchanged for its first component of that class. When it has none, the
  // variable ends up empty.
  auto holder = wanted->kind == ClassInfo::ComponentClass ? value.object.As<SceneObject>() : nullptr;
  if (!holder) return;
  value.object = nullptr;
  for (auto& component : holder->Components()) {
    if (!value.object && component->Class().IsA(*wanted)) value.object = *component;
  }
}

MachineVariable* StateMachine::Find(std::string_view variable) {
  // Variables() has to run before the end of the list is taken, because it may replace the list.
  auto found = std::ranges::find(Variables(), variable, &MachineVariable::name);
  return found == variables.end() ? nullptr : &*found;
}

MachineVariable* StateMachine::Find(VariableKind kind, std::string_view variable) {
  for (MachineVariable& each : Variables()) {
    if (each.kind == kind && each.name == variable) return &each;
  }
  return nullptr;
}

MachineValue StateMachine::Get(VariableKind kind, std::string_view variable) {
  const MachineVariable* found = Find(kind, variable);
  return found ? found->value : MachineValue();
}

void StateMachine::Set(VariableKind kind, std::string_view variable, const Value& value) {
  // A missing variable or a value that doesn't fit is passed over without a word.
  if (MachineVariable* found = Find(kind, variable)) found->Take(value);
}

std::vector<MachineValue>* StateMachine::GetArray(std::string_view variable) {
  MachineVariable* found = Find(VariableKind::Array, variable);
  return found ? &found->elements : nullptr;
}

// ---- States

void StateMachine::OnCreated() {
  // FromText makes actions too, and those are kept.
  if (actions.empty()) MakeActions();
}

void StateMachine::MakeActions() {
  actions.clear();
  if (!plan) return;
  Variables();
  for (const MachineState& state : plan->states) {
    // Added even for a state without actions, and a failed action is skipped only within its list.
    // Otherwise the indexes would no longer match the plan's states.
    auto& made = actions.emplace_back();
    for (const MadeObject& each : state.actions) {
      auto action = each.Make<StateAction>();
      if (!action) continue;
      action->machine = *this;
      made.push_back(std::move(action));
    }
  }
  // A second pass, so that the actions of every state exist before the first OnMade runs.
  for (auto& made : actions) {
    for (auto& action : made) Guard(this, [&] { action->OnMade(); });
  }
}

void StateMachine::OnEnabled() {
  // Being enabled before the start does nothing, as OnStarted begins the machine then. Later on it
  // begins again from the first state, since OnDisabled has forgotten the current one.
  if (hasStarted) Begin();
}

void StateMachine::OnStarted() {
  hasStarted = true;
  Begin();
}

void StateMachine::OnDisabled() {
  // Leave needs the current state, so it comes before the reset. Raising entries stops a loop in
  // Enter or OnFrame whose action has switched the machine off, before it goes on with a current
  // of -1.
  Leave();
  current = -1;
  ++entries;
}

// An event may come before the first frame.
bool StateMachine::Begin() {
  // Enters the first state when there is none yet. The result tells whether an event can be
  // handled now; it is false during OnLeft, so events sent from there are dropped.
  if (current < 0 && !isLeaving && IsActiveAndEnabled() && !actions.empty()) Enter(0);
  return current >= 0 && !isLeaving;
}

const std::string& StateMachine::State() const {
  static const std::string none;
  return current < 0 ? none : plan->states[static_cast<size_t>(current)].name;
}

void StateMachine::SetState(std::string_view wanted) {
  int state = plan ? plan->FindState(wanted) : -1;
  // Naming the current state is no special case: it is left and entered afresh.
  if (state >= 0 && IsActiveAndEnabled() && !actions.empty() && !isLeaving) Enter(state);
}

void StateMachine::Send(std::string_view event) {
  if (event.empty() || !Begin()) return;
  // The state's own transitions come first, and the plan's are asked only when none of those was
  // taken.
  if (!Follow(plan->states[static_cast<size_t>(current)].transitions, event)) Follow(plan->transitions, event);
}

// Takes the first transition that the event allows, or, without one, that a condition asks for.
bool StateMachine::Follow(const std::vector<MachineTransition>& transitions, std::string_view event) {
  for (const MachineTransition& transition : transitions) {
    if (transition.event != event) continue;
    if (!transition.variable.empty()) {
      const MachineVariable* variable = Find(transition.variable);
      // Number and text are compared whatever the variable's kind, as the member that a kind
      // doesn't use normally stays at its default. A true Bool matches with 1 against 1 and two
      // empty texts. Place, color and object play no part.
      if (!variable || variable->value.number != transition.value.number ||
          variable->value.text != transition.value.text) {
        continue;
      }
    }
    Enter(plan->FindState(transition.state));
    return true;
  }
  return false;
}

void StateMachine::Enter(int state) {
  if (state < 0) return;
  // Enter calls itself through GoOn and through actions that send events. The 101st call within
  // one another is refused, and the machine stays in the state it has reached.
  if (depth == 100) return LogError(*this, " goes from state to state for ever");
  ++depth;
  Leave();
  current = state;
  const int entry = ++entries;
  for (auto& action : actions[static_cast<size_t>(state)]) {
    // Both flags are set before the callback, since OnEntered may already call Finish or move the
    // machine on.
    action->isFinished = false;
    action->isEntered = true;
    Guard(this, [&] { action->OnEntered(); });
    // A callback has changed the state, and the inner Enter has done all that was due, so the
    // remaining actions of this state are never entered.
    if (entries != entry) break;
  }
  if (entries == entry) GoOn();
  --depth;
}

void StateMachine::Leave() {
  // While OnLeft runs, isLeaving makes Begin and SetState refuse, so an action can't start a
  // change in the middle of another.
  if (current < 0 || isLeaving) return;
  isLeaving = true;
  for (auto& action : actions[static_cast<size_t>(current)]) {
    // Only actions that were entered are told, and each once per entry, even when the state was
    // left halfway through its list.
    if (std::exchange(action->isEntered, false)) Guard(this, [&] { action->OnLeft(); });
  }
  isLeaving = false;
}

void StateMachine::OnFrame() {
  if (current < 0) return;
  const int entry = entries;
  for (auto& action : actions[static_cast<size_t>(current)]) {
    if (!action->isFinished) Guard(this, [&] { action->OnFrame(); });
    if (entries != entry) return;
  }
  GoOn();
}

void StateMachine::GoOn() {
  const MachineState& state = plan->states[static_cast<size_t>(current)];
  auto isFinished = [](auto& action) { return action->isFinished; };
  // With no actions this is true at once, so an empty state passes straight on to its next one.
  // That takes precedence over conditions.
  if (!state.next.empty() && std::ranges::all_of(actions[static_cast<size_t>(current)], isFinished)) {
    return Enter(plan->FindState(state.next));
  }
  // The empty event picks the transitions that wait for a condition alone. They are tried on entry
  // and after each frame.
  if (!Follow(state.transitions, "")) Follow(plan->transitions, "");
}

// ---- As text

static Json ToJson(VariableKind kind, const MachineValue& value) {
  switch (kind) {
    case VariableKind::Bool:
      return value.number != 0;
    case VariableKind::Int:
      return static_cast<int64_t>(value.number);
    case VariableKind::Float:
      return JsonNumber(static_cast<float>(value.number));
    case VariableKind::Text:
      return value.text;
    case VariableKind::Vector2:
    case VariableKind::Vector3:
      return JsonNumbers(std::array{value.place.x, value.place.y, value.place.z});
    case VariableKind::Color:
      return JsonNumbers(std::array{value.color.r, value.color.g, value.color.b, value.color.a});
    // References to objects are written as null, and FromJson skips them, so they come back empty.
    default:
      return nullptr;
  }
}

static void FromJson(VariableKind kind, MachineValue& value, const Json& json) {
  switch (kind) {
    case VariableKind::Bool:
      value.number = json.get<bool>();
      break;
    case VariableKind::Int:
    case VariableKind::Float:
      // The JSON library writes a number that isn't finite as null, which is read as 0.
      value.number = json.is_null() ? 0 : json.get<double>();
      break;
    case VariableKind::Text:
      value.text = json.get<std::string>();
      break;
    case VariableKind::Vector2:
    case VariableKind::Vector3:
      value.place = {json.at(0), json.at(1), json.at(2)};
      break;
    case VariableKind::Color:
      value.color = {json.at(0), json.at(1), json.at(2), json.at(3)};
      break;
    default:
      break;
  }
}

std::string StateMachine::ToText() {
  Json written = Json::array();
  for (const MachineVariable& variable : Variables()) {
    Json each = {{"kind", static_cast<int>(variable.kind)}, {"name", variable.name}};
    if (variable.kind == VariableKind::Array) {
      Json& elements = each["elements"] = Json::array();
      for (auto& element : variable.elements) elements.push_back(ToJson(variable.elementKind, element));
    } else {
      each["value"] = ToJson(variable.kind, variable.value);
    }
    written.push_back(std::move(each));
  }
  const Json json = {
      {"name", name}, {"plan", plan ? plan->number : 0}, {"state", State()}, {"variables", std::move(written)}};
  // The -1 keeps it on one line, true escapes whatever isn't ASCII, and broken UTF-8 is replaced
  // instead of throwing.
  return json.dump(-1, ' ', true, Json::error_handler_t::replace);  // saves hold it as plain ASCII
}

std::string StateMachine::FromText(std::string_view text) {
  // All is read before anything changes.
  const Json json = ParseJson(text);
  std::string writtenName = json.at("name"), state = json.at("state");
  Ref<MachinePlan> writtenPlan =
      FromObject<MachinePlan>(Resources::Find(json.at("plan").get<int32_t>(), ClassInfo::Of<MachinePlan>()));
  // When the written plan isn't found, the present one stays.
  if (!writtenPlan) writtenPlan = plan;
  // Starting from the plan's list gives variables that the text doesn't mention their planned
  // values, and leaves out those that the plan doesn't know.
  std::vector<MachineVariable> all = writtenPlan ? writtenPlan->variables : std::vector<MachineVariable>();
  for (auto& each : json.at("variables")) {
    for (MachineVariable& variable : all) {
      // Name and kind must both match, so a variable that has changed its kind since keeps the
      // plan's value.
      if (each.at("name") != variable.name.c_str() || each.at("kind") != static_cast<int>(variable.kind)) continue;
      variable.value = {};
      if (variable.kind == VariableKind::Array) {
        const Json& elements = each.at("elements");
        variable.elements.assign(elements.size(), {});
        for (size_t i = 0; i < elements.size(); ++i) {
          FromJson(variable.elementKind, variable.elements[i], elements[i]);
        }
      } else {
        FromJson(variable.kind, variable.value, each.at("value"));
      }
      break;
    }
  }

  // The old state is left while its plan, variables and actions are still in place.
  OnDisabled();
  name = std::move(writtenName);
  // Marks the list as merged already, so that Variables() returns what was read.
  plan = prepared = writtenPlan;
  variables = std::move(all);
  MakeActions();
  // This enters the first state, not the written one. A machine that hasn't started yet is left to
  // OnStarted.
  if (hasStarted) Begin();
  return state;
}

}
