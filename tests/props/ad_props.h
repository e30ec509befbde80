#pragma once
#include "engine/services/device.h"
#include "services/ads/ads_manager.h"

namespace Tillory::Test {

// What a video unlocks for a day.
class SmallStage : public Behaviour {
 public:
  Ref<SceneObject> platform;

  void ResetPlatform() { platform->SetActive(false); }
  void ShowPlatform() { platform->SetActive(true); }
};

// Beside the ads manager: the device's setting "fake-ads off" ends its debug mode.
class FakeAdsSwitch : public Behaviour {
 private:
  void OnCreated() {
    if (Device::Setting("fake-ads") == "off") GetComponent<Custom::AdsManager>()->debugMode = false;
  }
};

}
