/*
 * Leads components from their creation through the notices they get. One is live while it is
 * created, enabled and on an active object, and UpdateLive sends OnEnabled or OnDisabled when that
 * changes. If its class hears later notices, it then waits until RunStart sends OnStarted, and
 * joins the lists for physics steps, frames and late frames. A list drops a disabled or destroyed
 * component only when it next runs.
 */
#include "engine/objects/component.h"

#include <set>

#include "engine/log.h"
#include "engine/objects/boundary.h"
#include "engine/objects/passes.h"
#include "engine/objects/routine.h"
#include "engine/objects/scene_object.h"

namespace Tillory {

// Must point to the owning object before a component is constructed, as the constructor takes no
// arguments and reads it here.
SceneObject* hostOfNewComponent = nullptr;

static void Tell(Component& component, Notice notice) {
  if (auto* call = component.Class().notices[static_cast<int>(notice)]) {
    Guard(&component, [&] { call(component, {}); });
  }
}

// A transform is its own; it is made before anything else of its object can be read.
Component::Component()
    : object(*hostOfNewComponent),
      transform(&Class() == &ClassTable<Transform>::info ? reinterpret_cast<Transform&>(*this) : object.transform) {}

Component::~Component() = default;

bool Component::IsActiveAndEnabled() const { return enabled && object.IsActive(); }

void Component::SetEnabled(bool value) {
  enabled = value;
  UpdateLive();
}

void Component::ComplainOnce(std::string_view fault, std::string_view more) const {
  static std::set<std::pair<int32_t, std::string>> said;
  if (said.emplace(InstanceId(), Text(fault, more)).second) LogError(*this, ": ", fault, more);
}

bool Component::ShouldLive() const { return life == Life::Created && IsActiveAndEnabled(); }

void Component::UpdateLive() {
  if (ShouldLive() == live) return;
  // Flipped before game code runs: if OnEnabled calls SetEnabled(false), the nested call finds
  // live true and sends OnDisabled.
  live = !live;
  if (live) {
    Passes::Join(*this);
    Tell(*this, Notice::OnEnabled);
  } else {
    Tell(*this, Notice::OnDisabled);
  }
}

void Component::CreateEarly() {
  if (life != Life::Made) return;
  life = Life::BeingCreated;
  Tell(*this, Notice::OnCreated);
  // If OnCreated led to another state, such as Ended, that one must stay.
  if (life == Life::BeingCreated) life = Life::Created;
  UpdateLive();
}

std::vector<Passes::Entry> Passes::waiting;
std::vector<Passes::Sequel> Passes::sequels;
Passes::List Passes::step, Passes::frame, Passes::late;
std::vector<Ref<Component>> Passes::savers;

void Passes::Join(Component& component) {
  const ClassInfo& type = component.Class();
  if (component.started) {
    JoinFrames(component);
  } else if (!component.waitsForStart && (type.Hears(Notice::OnStarted) || type.Hears(Notice::OnPhysicsStep) ||
                                          type.Hears(Notice::OnFrame) || type.Hears(Notice::OnLateFrame) ||
                                          type.Hears(Notice::OnBeforeSave))) {
    component.waitsForStart = true;
    waiting.push_back({component, type.priority});
  }
}

void Passes::JoinFrames(Component& component) {
  step.Join(component, Notice::OnPhysicsStep, component.inStepPass);
  frame.Join(component, Notice::OnFrame, component.inFramePass);
  late.Join(component, Notice::OnLateFrame, component.inLatePass);
}

void Passes::List::Join(Component& component, Notice notice, bool& isMember) {
  if (isMember || !component.Class().Hears(notice)) return;
  // Stays set after a disabling until the next run, so enabling again before then adds no second
  // entry. Newcomers gather in joining because Run may be walking through members.
  isMember = true;
  joining.push_back({component, component.Class().priority});
}

void Passes::CallAfterStart(Component& component, int rank, void (*call)(Component&)) {
  // Sorted ascending and taken from the back, so the highest rank runs first and equal ranks run
  // in the order they came: 1, 5a, 5b are held as 1, 5b, 5a.
  sequels.insert(std::ranges::lower_bound(sequels, rank, {}, &Sequel::rank), {component, rank, call});
}

void Passes::RunStart() {
  do {
    for (StartWaiting(); !sequels.empty(); StartWaiting()) {
      Sequel next = sequels.back();
      sequels.pop_back();
      if (Component* component = next.component.Get()) Guard(component, [&] { next.call(*component); });
    }
    RunEndOfStartRoutines();
  } while (!waiting.empty());
}

void Passes::StartWaiting() {
  while (!waiting.empty()) {
    std::vector<Entry> ready;
    // OnStarted may make more components wait. They gather in the emptied list for another round,
    // so priority orders only those of one round.
    ready.swap(waiting);
    std::sort(ready.begin(), ready.end());
    for (auto& entry : ready) {
      Component* component = entry.component.Get();
      if (!component) continue;
      component->waitsForStart = false;
      if (!component->live || component->started) continue;  // it waits again once it is live
      // Set before OnStarted, so a component that disables and enables itself there isn't started
      // twice.
      component->started = true;
      JoinFrames(*component);
      if (component->Class().Hears(Notice::OnBeforeSave)) {
        if (savers.size() == savers.capacity()) std::erase(savers, nullptr);
        savers.push_back(*component);
      }
      Tell(*component, Notice::OnStarted);
    }
  }
}

void Passes::List::Run(Notice notice, bool Component::*isMember) {
  if (!joining.empty()) {
    std::sort(joining.begin(), joining.end());
    size_t old = members.size();
    members.insert(members.end(), joining.begin(), joining.end());
    std::inplace_merge(members.begin(), members.begin() + static_cast<std::ptrdiff_t>(old), members.end());
    joining.clear();
  }
  // Closes gaps in place while calling: with the second of four gone, the last two move up and
  // kept ends at 3. A disabled one has its flag cleared so that Join can take it again.
  size_t kept = 0;
  for (size_t i = 0; i < members.size(); ++i) {
    Component* component = members[i].component.Get();
    if (!component) continue;
    if (!component->live) {
      component->*isMember = false;
      continue;
    }
    members[kept++] = members[i];
    Guard(component, [&] { component->Class().notices[static_cast<int>(notice)](*component, {}); });
  }
  members.resize(kept);
}

void Passes::RunPhysicsStep() { step.Run(Notice::OnPhysicsStep, &Component::inStepPass); }
void Passes::RunFrame() { frame.Run(Notice::OnFrame, &Component::inFramePass); }
void Passes::RunLate() { late.Run(Notice::OnLateFrame, &Component::inLatePass); }

void Passes::RunBeforeSave() {
  std::erase(savers, nullptr);
  // Goes over a copy, since a callee may start components that are added to savers. Disabled
  // components are told too.
  for (auto& each : std::vector(savers)) {
    if (each) Tell(*each, Notice::OnBeforeSave);
  }
}

}
