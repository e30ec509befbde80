#pragma once
#include <functional>

#include "engine/engine.h"

namespace Tillory::FB {

// Hands an event to the facade, where the scene has one.
void Report(std::string_view eventName, std::string_view parameterName, std::string_view value);

template <class Enumeration>
std::string_view NameOf(Enumeration value) {
  return EnumTable<Enumeration>::info.NameOf(static_cast<int64_t>(value));
}

// What all who report have in common: whatever they hear through Hear, they can stop hearing at once. None of them is
// saved, so they stand outside every SaveHierarchy.
class [[not_saved]] FB_Reporter : public Behaviour {
 protected:
  FB_Reporter() = default;

  // Hear(socket, &TYSocket::OnReceivedObject, &FB_RoomsScale::SendEvent). Nothing happens where there is no owner.
  template <class Owner, class Member, class Self, class Method>
  void Hear(const Ref<Owner>& owner, Member event, Method Self::*method) {
    if (!owner) return;
    Self& self = static_cast<Self&>(*this);
    ((*owner).*event).Add(self, method);
    subscriptions.push_back([owner, event, method, &self] {
      if (owner) ((*owner).*event).Remove(self, method);
    });
  }
  template <class StaticEvent, class Self, class Method>
  void Hear(StaticEvent& event, Method Self::*method) {
    Self& self = static_cast<Self&>(*this);
    event.Add(self, method);
    subscriptions.push_back([&event, method, &self] { event.Remove(self, method); });
  }
  void RemoveReferences();

 private:
  std::vector<std::function<void()>> subscriptions;
};

// Watches a thing or several, and finds them again after each load.
class [[not_saved]] FB_Watcher : public FB_Reporter {
 public:
  virtual void SendEvent() = 0;

 protected:
  // Hear(Resolve(scaleReference, scale), &TYSocket::OnReceivedObject, &FB_RoomsScale::SendEvent)
  virtual void Subscribe() = 0;

  // One event for each release that comes after a drag, of a toy or a clickable.
  template <class T>
  void HearDrags(const Ref<T>& thing) {
    Hear(thing, &T::OnPointerDrag, &FB_Watcher::HandleDrag);
    Hear(thing, &T::OnPointerUp, &FB_Watcher::HandleRelease);
  }
  // The component on what an RSceneObject or an RShareItem refers to.
  template <class T, class Reference>
  static Ref<T> Fetch(const Reference& reference) {
    return reference.IsAssigned() ? reference.Target()->template GetComponent<T>() : nullptr;
  }
  // Whether one of its own members refers to something. What isn't there yet is waited for: then it subscribes anew.
  template <class Reference>
  bool IsFound(const Reference& reference) {
    if (!reference.IsAssigned()) awaited.push_back([&reference] { return reference.IsAssigned(); });
    return reference.IsAssigned();
  }
  // The same, and the component there into another member.
  template <class T, class Reference>
  const Ref<T>& Resolve(const Reference& reference, Ref<T>& found) {
    return found = IsFound(reference) ? Fetch<T>(reference) : nullptr;
  }
  virtual void HandleOnAfterLoad();

 private:
  void OnStarted();
  Routine SetReferences();
  void HandleDrag() { shouldSendEvent = true; }
  void HandleRelease();

  RoutineHandle finding;
  std::vector<std::function<bool()>> awaited;
  bool shouldSendEvent = false;
};

// Listens from the end of each load to the beginning of the next save, so that nothing is reported that those do.
class [[not_saved]] FB_PlayListener : public FB_Reporter {
 protected:
  virtual void Subscribe() = 0;

 private:
  void OnStarted();
  void HandleOnAfterLoad();
};

}
