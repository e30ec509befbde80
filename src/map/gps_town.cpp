/*
 * Shows a plot's trees while its building picture has no sprite, and fits a slider's window to the
 * width that the camera sees.
 */
#include "map/gps_town.h"

#include "core/rooms/camera_manager.h"
#include "map/gps_map_game.h"
#include "map/gps_map_slider.h"

namespace Tillory::Custom {

void GPSPlot::OnStarted() {
  if (auto building = GetComponentBelow<GPSMapGame>()) buildingPicture = building->GetComponentBelow<SpriteRenderer>();
  // OnLateFrame reads the picture without a check, so a plot that found none is switched off.
  SetEnabled(!!buildingPicture);
}

void GPSPlot::OnLateFrame() { trees->SetEnabled(!buildingPicture->sprite); }

void GPSScreenWindow::OnFrame() {
  auto slider = GetComponent<GPSMapSlider>();
  if (!Needs(slider, "a slider beside it") || !Needs(slider->content, "the slider's content")) return;
  float width = 2 * Core::TYCameraManager::Instance()->HalfCameraWidth();
  // The exchange stores the new width and returns the old one, so the content is fitted again only
  // when the width has changed.
  if (std::exchange(slider->_bounds.size.x, width) != width) slider->TryToMove(slider->content->Position());
}

}
