/*
 * Carries out the single steps of a state. A step looks up its variables and objects by name when
 * it is entered, acts if they are there, and calls Finish either way, so that a missing one
 * doesn't hold up the machine. WaitSeconds and PlayAnimation can stay unfinished and look again in
 * OnFrame.
 */
#include "engine/machines/actions.h"

#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/machines/state_machine.h"
#include "engine/sound/audio_source.h"
#include "engine/time/due.h"

namespace Tillory {

void SetVariable::OnEntered() {
  if (MachineVariable* set = Variable(variable)) set->value = value;
  Finish();
}

void AddToVariable::OnEntered() {
  if (MachineVariable* changed = Variable(variable)) changed->value.number += amount;
  Finish();
}

void CopyVariable::OnEntered() {
  const MachineVariable* source = Variable(from);
  MachineVariable* target = Variable(to);
  // The elements go along with the value, so a list is copied whole. Different types leave the
  // target as it was.
  if (source && target && target->IsSameType(*source)) {
    target->value = source->value;
    target->elements = source->elements;
  }
  Finish();
}

void TakeElement::OnEntered() {
  const MachineVariable *source = Variable(list), *place = Variable(index);
  MachineVariable* target = Variable(to);
  // The index is checked as a double before the cast, which drops its fraction: of three elements,
  // 2.9 takes the last and 3 takes none.
  if (source && place && target && target->kind == source->elementKind && place->value.number >= 0 &&
      place->value.number < static_cast<double>(source->elements.size())) {
    target->value = source->elements[static_cast<size_t>(place->value.number)];
  }
  Finish();
}

void WaitSeconds::OnEntered() {
  const MachineVariable* given = Variable(variable);
  // The variable is read once, on entry; changing it later doesn't alter the wait.
  end = Clock::Now() + (given ? given->value.number : seconds);
}
void WaitSeconds::OnFrame() {
  if (IsDue(end)) Finish();
}

void SwitchObject::OnEntered() {
  Finish();
  if (SceneObject* switched = ObjectIn(object)) switched->SetActive(active);
}

void ShowSprite::OnEntered() {
  const MachineVariable* given = Variable(variable);
  SceneObject* holder = ObjectIn(object);
  auto renderer = holder ? holder->GetComponent<SpriteRenderer>() : nullptr;
  // A variable that is found wins over the step's own sprite.
  if (renderer) renderer->sprite = given ? given->value.object.As<Sprite>() : sprite;
  Finish();
}

static Ref<Animator> AnimatorOf(SceneObject* object) { return object ? object->GetComponent<Animator>() : nullptr; }

void PlayAnimation::OnEntered() {
  auto animator = AnimatorOf(ObjectIn(object));
  if (animator) animator->Play(state, 0);
  if (!animator || !wait) Finish();
}
void PlayAnimation::OnFrame() {
  auto animator = AnimatorOf(ObjectIn(object));
  // Looked up anew each frame, as the animator may be gone by now. Leaving the state ends the wait
  // too, or else an interrupted animation would hold it forever.
  if (!animator || !animator->IsIn(state) || animator->NormalizedTime() >= 1) Finish();
}

void Steps::PlaySound::OnEntered() {
  if (SceneObject* place = ObjectIn(object)) {
    auto source = place->GetComponent<AudioSource>();
    // A source is added only when the object has none; later sounds use the same one, with volume
    // and clip set afresh.
    if (!source) {
      source = place->AddComponent<AudioSource>();
      source->SetDoNotSave(neverSaved);
    }
    source->volume = volume;
    source->SetClip(clip);
    source->Play();
  }
  Finish();
}

void SendEvent::OnEntered() {
  // The step is finished before the event goes out, as the target may be this machine's own object
  // and react to it.
  Finish();
  SceneObject* target = ObjectIn(object);
  if (!target) return;
  for (auto& machine : target->GetComponents<StateMachine>()) {
    // Checked at each turn, since an earlier machine's reaction may have removed this one.
    if (machine) machine->Send(event);
  }
}

void SendRandomEvent::OnEntered() {
  Finish();
  if (!events.empty()) Send(events[static_cast<size_t>(Random::Range(0, static_cast<int>(events.size())))]);
}

void CallMethod::OnEntered() {
  Finish();
  const MachineVariable* given = Variable(argument);
  // Without a variable the method is called with an empty value.
  if (SceneObject* target = ObjectIn(object)) target->Tell(method, given ? given->ToValue() : Value());
}

void FindBelow::OnEntered() {
  Finish();
  Ref<SceneObject> found;
  if (SceneObject* root = ObjectIn(object)) {
    const ClassInfo* type = ClassInfo::Find(component);
    auto all = root->GetComponentsBelow<Component>();
    // An unknown class name matches nothing, so it ends like a search without a find.
    auto first = std::ranges::find_if(all, [&](auto& each) { return type && each->Class().IsA(*type); });
    if (first != all.end()) found = (*first)->object;
  }
  // Written even when nothing was found, so no old object stays behind, and before the event is
  // sent, so that whoever reacts to it sees the new value.
  if (MachineVariable* target = Variable(to)) target->value.object = found;
  if (!found) Send(missing);
}

void ReadSetting::OnEntered() {
  auto [owner, name] = FindSetting(ObjectIn(object), member);
  MachineVariable* target = Variable(to);
  if (owner && target) target->Take(ReadMember(*owner, name));
  Finish();
}

void WriteSetting::OnEntered() {
  auto [owner, name] = FindSetting(ObjectIn(object), member);
  const MachineVariable* source = Variable(from);
  // Nothing is written unless both the member's owner and the variable are found.
  if (owner && source) WriteMember(*owner, name, source->ToValue());
  Finish();
}

}
