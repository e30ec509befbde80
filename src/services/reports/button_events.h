/*
 * Components that report presses in the interface. HUD_Event holds what is reported and sends it;
 * the classes derived from it only override Subscribe to choose the button and the signal they
 * listen to.
 */
#pragma once
#include "core/pool/references.h"
#include "services/reports/reporter.h"

namespace Tillory {
// Names are enough for the Ref members here; the source file includes the full types, whose
// signals it needs.
class Button;
class LongPressButton;
}
namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Vessant {
class UIClickable;
}

namespace Tillory::FB {

enum class HUDParameters : int32_t { MainScreen, InGameScreen };

// Reports each press of one button of the interface.
class [[not_saved]] HUD_Event : public FB_Watcher {
 public:
  HUDParameters parameterName = HUDParameters::MainScreen;
  std::string parameterValue;

  void SendEvent() override;
};

class [[not_saved]] HUD_Clickable_EventDispatcher : public HUD_Event {
 public:
  Core::RSceneObject rSceneObject;
  Ref<Core::TYClickableObject> clickable;  // where that refers to nothing

 private:
  void Subscribe() override;
};

class [[not_saved]] HUD_CrossPromoBanner_EventDispatcher : public HUD_Event {
 public:
  Ref<Vessant::UIClickable> crossPromoButton;  // where there is no main canvas with its banner

 private:
  void Subscribe() override;
};

class [[not_saved]] HUD_InGameButtonEvent : public HUD_Event {
 public:
  // The sole source of presses for this class: no scene reference can stand in for it.
  Ref<Button> button;

 private:
  void Subscribe() override;
};

class [[not_saved]] HUD_Reset_EventDispatcher : public HUD_Event {
 public:
  Core::RSceneObject rSceneObject;
  // Subscribe passes this to Resolve together with the reference above, to settle on one button.
  Ref<LongPressButton> longPressButton;

 private:
  void Subscribe() override;
};

}
