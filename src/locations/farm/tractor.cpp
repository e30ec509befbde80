/*
 * Dragging the tractor runs its motor and works the tool on its hitch. The tool is looked up anew
 * each time, by component for the seeders and by name for the plow and the spray, so no reference
 * to it can go stale. Pointer events handle motor, wheels, previews and water; the events over
 * sockets sow and plow. What is remembered about plowing lasts for one drag at most.
 */
#include "locations/farm/tractor.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/effect_copy.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/household/tools.h"
#include "extensions/pets/garden/seed_hole.h"
#include "locations/farm/seeders.h"

namespace Tillory::Custom::FarmHouse {

constexpr float wheelRadius = 0.6f;

void TYCFarmHouseTractor::OnStarted() {
  motor.SetVolume(0.6f);
  if (!Needs(FillFromCildren(hitch), "a socket for its tools")) return;
  hitch->OnReceivedObject.Add(*this, &TYCFarmHouseTractor::TractorSocket_OnReceivedObject);
  hitch->OnRemovedObject.Add(*this, &TYCFarmHouseTractor::TractorSocket_OnRemovedObject);
}

// ---- What it pulls

template <class Seeder>
Ref<Seeder> TYCFarmHouseTractor::Hitched() const {
  // Null without a hitch, with an empty one, or when the tool is of another kind.
  auto tool = hitch ? hitch->FirstToy() : nullptr;
  return tool ? tool->GetComponent<Seeder>() : nullptr;
}

bool TYCFarmHouseTractor::Pulls(std::string_view name) const {
  auto tool = hitch ? hitch->FirstToy() : nullptr;
  return tool && tool->object.name == name;
}

void TYCFarmHouseTractor::TractorSocket_OnReceivedObject(TYSocket& socket, TYDraggableObject& tool) {
  auto boxSeeder = tool.GetComponent<TYCSeeder>();
  auto bagSeeder = tool.GetComponent<TYCNewSeeder>();
  // Clears what an earlier drive may have left set, or the seeder would refuse its first plot.
  if (boxSeeder) boxSeeder->attached = true, boxSeeder->SetIsPlanting(false);
  if (bagSeeder) bagSeeder->attached = true;
  // The flags above are set before this, so a tool that is received silently is attached too.
  if (!socket.IsPlayingSoundThisReceive()) return;
  if (boxSeeder || bagSeeder) PlaySound(seedNozzle);
  if (tool.object.name == "Plow") PlaySound(plowNozzle);
  if (tool.object.name == "water_spray") PlaySound(waterNozzle);
}

void TYCFarmHouseTractor::TractorSocket_OnRemovedObject(TYSocket&, TYDraggableObject& tool) {
  if (auto seeder = tool.GetComponent<TYCSeeder>()) seeder->PreviewPlants(false), seeder->attached = false;
  if (auto seeder = tool.GetComponent<TYCNewSeeder>()) seeder->PreviewPlants(false), seeder->attached = false;
  // The spray may be taken off while it is still pouring.
  StopWatering();
}

// ---- Driving

void TYCFarmHouseTractor::OnPointerDown(Sender, Vector2) {
  // Otherwise the first roll would count the way from where the last drag ended.
  lastX = WorldPositionX();
  if (smokePart) smokePart->Play();
  motor.Play();
  ShowPreviews(true);
}

void TYCFarmHouseTractor::OnPointerHold(Sender, Vector2) {
  RollWheels();
  if (Pulls("water_spray")) UseWater();
}

void TYCFarmHouseTractor::OnPointerUp(Sender, Vector2) {
  motor.Stop();
  if (smokePart) smokePart->Stop();
  ShowPreviews(false);
  StopWatering();
  // A hole is worked once in a drag; from here on it can be worked again.
  worked.clear();
  plowedNow = nullptr;
}

void TYCFarmHouseTractor::ShowPreviews(bool show) {
  // Hiding is done even with no seeds left; showing needs at least one.
  if (auto seeder = Hitched<TYCNewSeeder>(); seeder && (!show || seeder->numberOfSeeds > 0))
    seeder->PreviewPlants(show);
  if (auto seeder = Hitched<TYCSeeder>()) seeder->PreviewPlants(show);
}

void TYCFarmHouseTractor::RollWheels() {
  float way = WorldPositionX() - std::exchange(lastX, WorldPositionX());
  if (way == 0) return;
  for (auto& wheel : wheels) {
    // Way divided by radius gives radians, and 57.3 makes degrees of them. Moving 0.3 to the right
    // turns a wheel by 0.3 / 0.6 * 57.3 = 28.65 degrees, downwards in angle.
    if (wheel) wheel->SetLocalRotation(Quaternion::Angle(wheel->LocalAngle() - way / wheelRadius * 57.3f));
  }
}

// ---- Sowing

void TYCFarmHouseTractor::OnOverSocketEnter(TYDraggableObject&, TYSocket& socket) {
  if (auto seeder = Hitched<TYCNewSeeder>()) seeder->AddPlant(socket);
  if (auto seeder = Hitched<TYCSeeder>()) seeder->AddPlant(socket);
}

void TYCFarmHouseTractor::OnOverSocketExit(TYDraggableObject&, TYSocket&) {
  // Coming back to the same hole starts its count from zero.
  plowedNow = nullptr;
  if (auto seeder = Hitched<TYCSeeder>()) seeder->SetIsPlanting(false);
}

// ---- Plowing

void TYCFarmHouseTractor::OnOverSocketHold(TYDraggableObject&, TYSocket& socket) {
  auto hole = socket.GetComponent<Extensions::TYESeedHole>();
  if (!hole || !Pulls("Plow") || std::ranges::count(worked, Ref(socket))) return;
  // The socket's own count of these seconds runs twice as fast.
  if (!(std::exchange(plowedNow, socket) == Ref(socket))) plowedSeconds = 0;
  // Adds up while the tractor stays over one socket; a change of socket has set it to zero just
  // before.
  plowedSeconds += Clock::FrameSeconds();
  if (plowedSeconds <= plowOnSocketDelay) return;
  // Noted before the hole is changed. As plowing a plowed hole undoes it, holding still would
  // otherwise turn it back and forth.
  worked.push_back(socket);
  Extensions::ShowEffect(plowingParticle, socket.WorldPosition3(), {.keepsRotation = true});
  PlaySound(soundWhenPlowing);
  hole->isPlowed ? hole->UnPlow() : hole->Plow();
}

// ---- Watering

void TYCFarmHouseTractor::UseWater() {
  auto soil = Extensions::SocketFor(plantSocket.socketTag, Extensions::AllUnderTip(WateringPoint(), "L_SOCKET"));
  if (!soil) return StopWatering();
  // Called throughout the hold, but sound and effect start just on the change from dry to pouring.
  // The plants are watered at each call.
  if (!std::exchange(pouring, true)) {
    water.Play(0.3f);
    if (instpart) instpart->Play();
  }
  Extensions::WaterPlants(*soil);
}

void TYCFarmHouseTractor::StopWatering() {
  // Does nothing unless water is running, so callers need not check first.
  if (!std::exchange(pouring, false)) return;
  water.Stop();
  if (instpart) instpart->Stop();
}

}
