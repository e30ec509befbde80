/*
 * Each Subscribe settles on one button and ties its press to the inherited SendEvent, which
 * reports under "hud" with the name and value set on the component.
 */
#include "services/reports/button_events.h"

#include "core/interface/buttons.h"
#include "core/touch/clickable.h"
#include "engine/interface/control.h"
#include "services/frame/main_canvas.h"
#include "services/promotion/banners.h"

namespace Tillory::FB {

void HUD_Event::SendEvent() { Report("hud", NameOf(parameterName), parameterValue); }

void HUD_Clickable_EventDispatcher::Subscribe() {
  // An assigned reference wins over the clickable set by hand, whatever the fetch returns.
  if (rSceneObject.IsAssigned()) clickable = Fetch<Core::TYClickableObject>(rSceneObject);
  Hear(clickable, &Core::TYClickableObject::OnPointerUp, &HUD_Event::SendEvent);
}

void HUD_CrossPromoBanner_EventDispatcher::Subscribe() {
  // The banner of the main canvas replaces a button set by hand; without a canvas or banner that
  // one stays.
  if (auto canvas = Vessant::UICanvasMainScene::Instance(); canvas && canvas->popUpBanner)
    crossPromoButton = canvas->popUpBanner->bannerBtn;
  Hear(crossPromoButton, &Vessant::UIClickable::OnClick, &HUD_Event::SendEvent);
}

void HUD_InGameButtonEvent::Subscribe() { Hear(button, &Button::OnClicked, &HUD_Event::SendEvent); }

void HUD_Reset_EventDispatcher::Subscribe() {
  Hear(Resolve(rSceneObject, longPressButton), &LongPressButton::onLongPress, &HUD_Event::SendEvent);
}

}
