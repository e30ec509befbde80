/*
 * Finds states by name and sorts their tracks into channels, one for each object and property,
 * which the controller's animators share.
 */
#include "engine/animation/animator_controller.h"

namespace Tillory {

int AnimatorController::FindState(std::string_view wanted) const {
  for (size_t i = 0; i < states.size(); ++i) {
    if (states[i].name == wanted) return static_cast<int>(i);
  }
  return -1;
}

void AnimatorController::Prepare() {
  // Done once. Channels point into the states' tracks, so these mustn't be moved or changed
  // afterwards.
  if (!plans.empty()) return;
  plans.resize(states.size());
  for (size_t i = 0; i < states.size(); ++i) {
    std::erase_if(states[i].tracks, [](auto& track) { return track.keys.empty(); });
    for (const AnimationTrack& track : states[i].tracks) {
      auto same = [&](const Channel& channel) {
        return channel.first->property == track.property && channel.first->object == track.object;
      };
      auto known = std::find_if(channels.begin(), channels.end(), same);
      // For a new channel this is channels.size(), the place that the push_back() below fills.
      plans[i].channels.push_back(static_cast<size_t>(known - channels.begin()));
      if (known == channels.end()) channels.push_back({&track});
    }
  }
  // Needs the channels of all states, hence a second pass.
  for (Plan& plan : plans) {
    for (size_t channel = 0; channel < channels.size(); ++channel) {
      if (std::ranges::find(plan.channels, channel) == plan.channels.end()) plan.resting.push_back(channel);
    }
  }
}

}
