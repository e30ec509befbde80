#include "locations/fire_station/mission_change.h"

#include "core/touch/clickable.h"

namespace Tillory::Custom {

static void ShowArrowPressed(const TYClickableObject& arrow, bool isPressed) {
  if (arrow.NumOfChilds() < 2) return;
  arrow.transform.Child(0).object.SetActive(!isPressed);
  arrow.transform.Child(1).object.SetActive(isPressed);
}

void TYCFireStationMissionChange::OnStarted() {
  auto left = LeftButton.GetTarget<TYClickableObject>(), right = RightButton.GetTarget<TYClickableObject>();
  if (!Needs(left, "LeftButton") || !Needs(right, "RightButton")) return;
  left->OnPointerDown.Add(*this, &TYCFireStationMissionChange::HandleOnPointerDownLeft);
  right->OnPointerDown.Add(*this, &TYCFireStationMissionChange::HandleOnPointerDownRight);
  // A save may have caught them pressed.
  ShowArrowPressed(*left, false);
  ShowArrowPressed(*right, false);
}

void TYCFireStationMissionChange::Step(const RComponent& button, int by) {
  if (!Needs(missions, "missions")) return;
  const int count = static_cast<int>(missions.size());
  numerator = (numerator + by + count) % count;
  if (auto screen = PicturesRenderer.GetTarget<SpriteRenderer>(); Needs(screen, "PicturesRenderer"))
    screen->sprite = missions[static_cast<size_t>(numerator)];
  StartRoutine(Wait(button.GetTarget<TYClickableObject>()));
}

Routine TYCFireStationMissionChange::Wait(Ref<TYClickableObject> arrow) {
  ShowArrowPressed(*arrow, true);
  co_await Seconds(0.2f);
  if (arrow) ShowArrowPressed(*arrow, false);
}

void TYCFireStationMissionChange::ShowOnPanel() {
  garagePanelNumerator = numerator;
  auto picture = static_cast<size_t>(numerator);
  if (auto panel = garagePanel(); panel && picture < missionsGarage.size()) panel->sprite = missionsGarage[picture];
}

std::string_view TYCFireStationMissionChange::PanelRoom() const {
  auto mission = static_cast<size_t>(garagePanelNumerator);
  return mission < missionRooms.size() ? std::string_view(missionRooms[mission].RoomName) : std::string_view();
}

}
