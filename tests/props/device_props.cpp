/*
 * Shows device facts as text, and turns a press into one request to the device. The report
 * rebuilds its text in each frame. A button of kind Video subscribes and loads its ad at the
 * start, shows it when pressed, and switches the reward on when the ad network raises its event.
 */
#include "tests/props/device_props.h"

#include "engine/drawing/world_text.h"
#include "engine/services/advertising.h"
#include "engine/services/device.h"
#include "engine/services/network.h"
#include "engine/services/other_apps.h"

namespace Tillory::Test {

void DeviceReport::OnFrame() {
  std::string text;
  if (showsRequests) {
    for (auto& asked : Device::Asked()) text += asked + "\n";
  } else {
    // Reach is used as the index, so the order of the names must follow the values of its enum.
    constexpr std::string_view networks[] = {"none", "mobile data", "local network"};
    text = Text("system: ", Device::SystemText(), "\napp: ", Device::PackageName(), " ", Device::AppVersion(),
                "\nmemory: ", Device::MemorySize(), " MB\nnetwork: ", networks[static_cast<int>(Network::Reach())],
                "\nother apps: ", OtherApps::Installed().size());
  }
  GetComponent<WorldText>()->text = text;
}

void DeviceButton::OnStarted() {
  if (kind != Kind::Video) return;
  Device::Set("ads-children", "rewarded");
  // The handler is added before the ad is loaded, and long before a press can show it.
  AdNetwork::Children().rewarded.OnRewarded.Add(*this, &DeviceButton::HandleReward);
  AdNetwork::Children().Load(AdNetwork::Rewarded);
}

void DeviceButton::OnPointerPressed() {
  switch (kind) {
    case Kind::StorePage:
      return static_cast<void>(OtherApps::OpenStorePage(what));
    case Kind::Link:
      return static_cast<void>(OtherApps::OpenLink(what));
    case Kind::App:
      OtherApps::Launch(what);
      return;
    case Kind::Video:
      AdNetwork::Children().Show(AdNetwork::Rewarded);
      return;
  }
}

void DeviceButton::HandleReward() { reward->SetActive(true); }

}
