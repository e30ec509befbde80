/*
 * Lets a product be chosen and drops its picture from the row into the tray, where its spawner
 * then makes the real thing. The choice, spawnId, is the index of the spawner, of the display's
 * picture and of the row alike, so these must be in the same order. While isAnim is set, the
 * buttons and the tray refuse everything, and HandOut ends that state, after the fall or early
 * before a save. A product that comes back to its spawner finds its row through its place in ids.
 */
#include "locations/hospital/vending_machine.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/pool/click_spawner.h"
#include "core/reports/logging.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom::Hospital {

static void SetWorking(const Ref<TYClickableObject>& button, bool works) {
  SwitchOnOrOff(button ? button->EventCollider() : nullptr, works);
}

Routine TYCHospitalVendingMachine::OnStarted() {
  isAnim = false;
  for (auto& spawner : spawn) {
    if (!Needs(spawner, "one of spawn")) co_return;
  }
  // The list is made only once, and later starts keep it.
  if (!std::exchange(firstLoad, true)) {
    ids.clear();
    for (auto& spawner : spawn) {
      for (auto& product : spawner->PoolChildrens()) {
        auto identifier = TYUtilities::GetIdentifier(*product);
        // A product without an identifier still takes a place, since the row is worked out from
        // the index.
        ids.push_back(identifier ? identifier->ID : 0);
      }
    }
  }
  for (auto& item : items) {
    // A picture that has fallen has left its place, which is the origin of its parent.
    if (item.found) item.found->transform.SetLocalPosition({});
  }
  if (display.found) {
    displayItems = display.found->GetComponentsBelow<Transform>(true);
    // The index of a picture must be that of its product, so the display itself may not be among
    // them.
    std::erase(displayItems, display.found->transform);
  }
  for (auto& spawner : spawn) spawner->OnDraggableAdded.Add(*this, &TYCHospitalVendingMachine::HandleAdd);
  dropPoint->OnBeforeReceivedObject.Add(*this, &TYCHospitalVendingMachine::RefuseMeanwhile);
  HearComingAndGoing(*dropPoint, *this, &TYCHospitalVendingMachine::ShowTray, &TYCHospitalVendingMachine::ShowTray);
  if (upButton) upButton->OnPointerUp.Add(*this, &TYCHospitalVendingMachine::HandleClickUp);
  if (downButton) downButton->OnPointerUp.Add(*this, &TYCHospitalVendingMachine::HandleClickDown);
  if (checkButton) checkButton->OnPointerUp.Add(*this, &TYCHospitalVendingMachine::HandleClick);
  co_await EndOfStart();
  ShowTray();
}

int32_t TYCHospitalVendingMachine::spawnNum() const {
  // A choice outside the list counts as sold out.
  bool isChosen = spawnId >= 0 && spawnId < std::ssize(spawn) && spawn[static_cast<size_t>(spawnId)];
  return isChosen ? spawn[static_cast<size_t>(spawnId)]->AvailItemsCount() : 0;
}

// ---- Choosing

void TYCHospitalVendingMachine::ChangeDisplay(int step) {
  if (isAnim) return;  // another finger had pressed before
  auto count = static_cast<int32_t>(spawn.size());
  // Adding count keeps the sum from going below 0: of four products, -1 leads from 0 to 3, and +1
  // from 3 to 0.
  spawnId = (spawnId + step + count) % count;
  SetDisplay();
}

void TYCHospitalVendingMachine::SetDisplay() {
  if (spawnId >= std::ssize(displayItems)) return;
  for (auto& picture : displayItems) {
    if (picture) picture->object.SetActive(picture == displayItems[static_cast<size_t>(spawnId)]);
  }
}

// ---- Handing out

// What comes back while another one falls may leave a gap in the row.
Ref<SceneObject> TYCHospitalVendingMachine::FindLastItem() const {
  // Product 2 of 4 has the places 8 to 11, which are searched from 11 down. The loop holds the
  // place plus one, as an unsigned number cannot go below 0.
  size_t count = spawn.size(), first = static_cast<size_t>(spawnId) * count;
  for (size_t place = std::min(first + count, items.size()); place > first; --place) {
    auto& item = items[place - 1].found;
    if (item && item->IsActiveSelf()) return item;
  }
  return nullptr;
}

void TYCHospitalVendingMachine::HandleClick() {
  TYCDebugLogDisplayer::OwnPrinter("id=", spawnId, " num=", spawnNum());
  // One at a time: nothing else may be falling, and the tray must be empty.
  if (isAnim || spawnNum() < 1 || !dropPoint->Toys().empty()) return;
  falling = FindLastItem();
  if (Needs(falling, "a picture of the chosen product")) StartRoutine(YSpawnItem());
}

Routine TYCHospitalVendingMachine::YSpawnItem() {
  constexpr float highest = 4, slowest = 0.5f;
  isAnim = true;
  // HandOut uses spawnId after the fall, so the choice must not change meanwhile.
  for (auto& button : {upButton, downButton, checkButton}) SetWorking(button, false);
  if (auto tray = dropPoint->Collider()) SwitchOff(*tray);
  Vector2 from = falling->transform.Position(), to{from.x, dropPoint->WorldPositionY()};
  // The last argument is 1/6 for a fall of 1 and 1/2 for a fall of 3. From 3.5 on it stays at 1,
  // as the divisor would otherwise reach 0 or turn negative.
  co_await MoveTo(falling, to, 1 / (2 * std::max(highest - (from.y - to.y), slowest)));
  HandOut();
}

void TYCHospitalVendingMachine::HandOut() {
  // This comes first, because RefuseMeanwhile turns away what reaches the tray while it is set.
  isAnim = false;
  ShowThing(falling, false);
  spawn[static_cast<size_t>(spawnId)]->GenerateNewItem();
  for (auto& button : {upButton, downButton, checkButton}) SetWorking(button, true);
  if (auto tray = dropPoint->Collider()) SwitchOn(*tray);
  ShowTray();
}

// A finger that was over the tray already may let go at the very moment in which another one lifts from the button.
void TYCHospitalVendingMachine::RefuseMeanwhile(Sender, TYDraggableObject& toy) {
  if (isAnim) dropPoint->RemoveOnBeforeRecieveObject(toy);
}

void TYCHospitalVendingMachine::OnBeforeSave() {
  // The fall is stopped before HandOut finishes its work, or the routine could hand out a second
  // time.
  StopAllRoutines();
  if (isAnim) HandOut();
}

void TYCHospitalVendingMachine::ShowTray() {
  if (door) door->object.SetActive(dropPoint->Toys().empty());
}

// ---- Coming back

void TYCHospitalVendingMachine::HandleAdd(Sender, TYBehaviour& product) {
  auto identifier = TYUtilities::GetIdentifier(product);
  auto found = identifier ? std::ranges::find(ids, identifier->ID) : ids.end();
  if (found == ids.end()) return;
  // With four spawners, index 6 gives 6 / 4 * 4 = 4, the first place of the second row. The first
  // hidden picture from there on is shown again, and in a full row nothing changes.
  auto count = std::ssize(spawn), first = (found - ids.begin()) / count * count;
  for (auto place = first; place < std::min(first + spawnSize, std::ssize(items)); ++place) {
    auto& item = items[static_cast<size_t>(place)].found;
    if (!item || item->IsActiveSelf()) continue;
    item->transform.SetLocalPosition({});
    return item->SetActive(true);
  }
}

}
