/*
 * Scans what lies in one of two places and slides a sheet out into the tray, while lights play
 * along. A press starts the scan and then either copies a scanned sheet or asks the spawner for a
 * new one; both paths meet in Move. FollowPlaces keeps the two places exclusive and the button in
 * step with them, and isStarted locks the button during a scan. Copies are kept in cloneList,
 * which has to lose each one that is destroyed.
 */
#include "locations/police/printer.h"

#include "core/pool/click_spawner.h"
#include "core/pool/identifier.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom::Police {

// The name alone decides between copying a thing and printing a new sheet for it.
static bool IsSheet(const TYDraggableObject& thing) { return thing.object.name.find("paper_") != std::string::npos; }

void TYCPolicePrinter::OnStarted() {
  button->OnPointerDown.Add(*this, &TYCPolicePrinter::Button_OnPointerDown);
  HearComingAndGoing(*socketChar, *this, &TYCPolicePrinter::FollowPlaces, &TYCPolicePrinter::FollowPlaces);
  HearComingAndGoing(*socketObj, *this, &TYCPolicePrinter::SocketObj_OnReceivedObject, &TYCPolicePrinter::FollowPlaces);
  poolSocket->OnReceivedObject.Add(*this, &TYCPolicePrinter::PoolSocket_OnReceivedObject);
  spawnerObj->OnDraggableSpawned.Add(*this, &TYCPolicePrinter::Spawner_OnDraggableSpawned);
  StartRoutine(BeginAnew());
}

Routine TYCPolicePrinter::BeginAnew() {
  // The copies of the last game can be reached only after this. Their handlers aren't kept with
  // them, so they are added again; new copies get theirs in CopySheet.
  co_await EndOfStart();
  std::erase_if(cloneList, [](auto& copy) { return !copy; });
  for (auto& copy : cloneList) copy->OnDestroyEvent.Add(*this, &TYCPolicePrinter::HandleCopyLeaving);
  FollowPlaces();
}

// ---- The two places

void TYCPolicePrinter::SocketObj_OnReceivedObject(Sender, TYDraggableObject& thing) {
  // Strips of the photo booth are too glossy.
  if (thing.object.name.find("photo_booth") != std::string::npos) return socketObj->Discard(thing);
  FollowPlaces();
}

// A person shuts the place for things, a thing the one for people, and with both empty both are
// open and the button is dead. Runs after each change in either place.
void TYCPolicePrinter::FollowPlaces() {
  bool holdsSomebody = static_cast<bool>(socketChar->FirstToy()), holdsThing = static_cast<bool>(socketObj->FirstToy());
  socketObj->SetCollider(!holdsSomebody);
  socketChar->SetCollider(!holdsThing);
  button->SetCollider((holdsSomebody || holdsThing) && !isStarted);
}

// ---- Printing

void TYCPolicePrinter::Button_OnPointerDown() {
  constexpr size_t mostCopies = 6;
  std::erase_if(cloneList, [](auto& copy) { return !copy; });
  // Makes room before a seventh could be added. HandleCopyLeaving takes the destroyed one out of
  // the list.
  if (cloneList.size() >= mostCopies) cloneList.front()->DestroyMe();
  // A person goes before a thing, should both be there.
  auto somebody = socketChar->FirstToy(), scanned = somebody ? somebody : socketObj->FirstToy();
  if (scanned) {
    StartScan();
    if (!somebody && IsSheet(*scanned))
      CopySheet(*scanned);
    else
      spawnerObj->GenerateNewItem();
  }
  OnPrintItem();
}

void TYCPolicePrinter::CopySheet(TYDraggableObject& sheet) {
  auto& copy = Copy(sheet);
  // With its original's number it would be taken for one of the spawner's own.
  if (auto identifier = copy.GetComponent<TYIdentifier>()) identifier->ID = 0;
  // The copy still names the socket of the scanned sheet as its own, which must be cleared before
  // the tray receives it.
  copy.SetCurrentSocketParent(nullptr);
  copy.OnDestroyEvent.Add(*this, &TYCPolicePrinter::HandleCopyLeaving);
  cloneList.push_back(copy);
  if (auto tray = spawnerObj->spawnTarget->GetComponent<TYSocket>()) tray->Receive(copy);
  // Comes after the tray has received it, so that the slide begins at the spawn target wherever
  // the tray would lay it.
  copy.SetWorldPosition(spawnerObj->spawnTarget->Position());
  Move(copy);
}

// Thrown away, it is gone for good.
void TYCPolicePrinter::HandleCopyLeaving(Sender copy) {
  auto sheet = copy.As<TYDraggableObject>();
  if (!sheet) return;
  std::erase(cloneList, sheet);
  // Marked before it is destroyed, so that no save can bring it back.
  sheet->object.SetDoNotSave(neverSaved);
  Destroy(&sheet->object);
}

void TYCPolicePrinter::StartScan() {
  if (auto lights = scannerLights.GetTarget<TYCPoliceScannerLights>()) lights->StartWait();
  StartRoutine(PointerDownWait());
  ac.Play();
  // The scan sound loops and needs this to end. The time equals the delay in Move, so the print
  // sound takes over just then.
  CallLater("StopScanSound", 1.3f);
}

// The flag is needed beside the collider: FollowPlaces may run during these 6.5 seconds and would
// otherwise switch the button on.
Routine TYCPolicePrinter::PointerDownWait() {
  isStarted = true;
  button->SetCollider(false);
  co_await Seconds(6.5f);
  isStarted = false;
  button->SetCollider(true);
}

void TYCPolicePrinter::Spawner_OnDraggableSpawned(Sender, TYDraggableObject& sheet) {
  // Ends the sound of a sheet that may still be sliding.
  ac2.Stop();
  sheet.SetSortingOrder(++counter);
  counter %= 100;
  Move(sheet);
}

void TYCPolicePrinter::Move(TYDraggableObject& sheet) {
  // The print sound waits for the slide to begin, 1.3 seconds after the press.
  StartRoutine(inProgressPhoto.SlideOut(
      sheet, {.goal = moveTo, .delay = 1.3f, .seconds = duration, .begins = [this] { ac2.Play(); }}));
}

void TYCPolicePrinter::PoolSocket_OnReceivedObject() {
  auto tray = spawnerObj->spawnTarget->GetComponent<TYSocket>();
  if (!tray || tray->Count() < 2) return;
  auto last = tray->GetDraggableAtIndex(tray->Count() - 1), below = tray->GetDraggableAtIndex(tray->Count() - 2);
  // Sheet orders start over after 100, so a new sheet with 1 could lie under an old one with 100;
  // it gets 101 instead.
  if (last && below && last->SortingOrder() < below->SortingOrder()) last->SetSortingOrder(below->SortingOrder() + 1);
}

// ---- The lights

void TYCPoliceScannerLights::OnStarted() {
  for (auto& segment : loadingList) segment->SetActive(false);
  Vector3 bar = scanLight->transform.LocalPosition();
  scanLight->transform.SetLocalPosition({-7.172f, bar.y, bar.z});
  ShowReady(true);
}

void TYCPoliceScannerLights::StartWait() { StartRoutine(Wait()); }

// Each segment takes 0.25 seconds to fill and 0.3 to empty, with one second between: ten of them
// would make 6.5, as long as the button is locked. The list must not change meanwhile, as the
// loops hold their place in it across the waits.
Routine TYCPoliceScannerLights::Wait() {
  // The bar goes 0.845 to the right. LightBack is called by its name, so the text has to change
  // along with the method.
  Tween::MoveTo(*scanLight, {.x = -6.327f,
                             .speed = 0.8f,
                             .easetype = Ease::easeInSine,
                             .islocal = true,
                             .oncomplete = "LightBack",
                             .oncompletetarget = object});
  ShowReady(false);
  for (auto& segment : loadingList) {
    segment->SetActive(true);
    co_await Seconds(0.25f);
  }
  co_await Seconds(1);
  // Empties from the last segment back to the first.
  for (auto segment = loadingList.rbegin(); segment != loadingList.rend(); ++segment) {
    (*segment)->SetActive(false);
    co_await Seconds(0.3f);
  }
  ShowReady(true);
}

void TYCPoliceScannerLights::LightBack() {
  Tween::MoveTo(*scanLight, {.x = -7.172f, .speed = 0.9f, .easetype = Ease::easeInSine, .islocal = true});
}

void TYCPoliceScannerLights::ShowReady(bool isReady) {
  redLight->SetEnabled(!isReady);
  greenLight->SetEnabled(isReady);
}

}
