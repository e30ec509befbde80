/*
 * Every subscription is kept together with the step that ends it, so listeners can be dropped and
 * taken anew around saves and loads. A watcher does so in a routine that begins again for as long
 * as a reference is awaited. A play listener drops all before a save and subscribes after a load.
 */
#include "services/reports/reporter.h"

#include "core/reports/analytics.h"
#include "save/sharing.h"

namespace Tillory::FB {

void Report(std::string_view eventName, std::string_view parameterName, std::string_view value) {
  if (auto analytics = FBManager::Instance() ? FBManager::Instance()->Analytics() : nullptr)
    analytics->LogNewEvent(eventName, parameterName, value);
}

void FB_Reporter::RemoveReferences() {
  // The list is emptied before the first call, so a second RemoveReferences ends nothing twice.
  for (auto& end : std::exchange(subscriptions, {})) end();
}

void FB_Watcher::OnStarted() {
  Core::TYSharing::Instance().onAfterLoad.Add(*this, &FB_Watcher::HandleOnAfterLoad);
  FB_Watcher::HandleOnAfterLoad();
}

void FB_Watcher::HandleOnAfterLoad() {
  // Without this, an older routine that still waits would go on beside the new one, and both would
  // subscribe.
  StopRoutine(finding);
  finding = StartRoutine(SetReferences());
}

Routine FB_Watcher::SetReferences() {
  shouldSendEvent = false;
  while (true) {
    RemoveReferences();
    awaited.clear();
    Subscribe();
    if (awaited.empty()) co_return;
    // One arrival is enough: the next turn drops all, hears what is there by now and awaits the
    // rest again.
    co_await Until([this] { return std::ranges::any_of(awaited, [](auto& hasCome) { return hasCome(); }); });
  }
}

void FB_Watcher::HandleRelease() {
  // Many drag calls before one release make one event, and a release without a drag makes none.
  if (std::exchange(shouldSendEvent, false)) SendEvent();
}

void FB_PlayListener::OnStarted() {
  // Before those who have a method OnBeforeSave.
  Core::TYSharing::Instance().onBeforeSave.Add(*this, &FB_PlayListener::RemoveReferences);
  Core::TYSharing::Instance().onAfterLoad.Add(*this, &FB_PlayListener::HandleOnAfterLoad);
}

void FB_PlayListener::HandleOnAfterLoad() {
  RemoveReferences();
  Subscribe();
}

}
