/*
 * Brings a library to life: books on a sign and a shelf, posters, cards, newspapers and a
 * computer. Taps start routines and tweens, while socket events drive the rest. The longest path
 * is that of the posters: a reader arrives in the chair, the reader's own accessory socket is
 * watched, and the number held by a magic book there picks the poster.
 */
#include "locations/street/library.h"

#include "core/listen_once.h"
#include "core/lower_case.h"
#include "core/motions.h"
#include "core/pick.h"
#include "core/rest.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom::Street {

// ---- The sign

void TYCStreetLibrarySignBook::OnStarted() {
  RestsHere(transform);
  startPos = transform.LocalPosition().y;
}

void TYCStreetLibrarySignBook::MoveTo(float height, const char* next) {
  // The pace is fixed instead of the time, so a longer way takes longer. The last argument names
  // what is called on arrival.
  Tween::MoveTo(object, {.y = height, .speed = speed, .easetype = Ease::linear, .islocal = true, .oncomplete = next});
}

void TYCStreetLibrarySign::OnPointerDown(Sender, Vector2) { StartRoutine(MoveBooks()); }

Routine TYCStreetLibrarySign::MoveBooks() {
  auto coll = GetComponent<BoxCollider>();
  // The collider is off until the last book has had its turn, so a second tap can't start a run
  // that crosses this one.
  if (coll) SwitchOff(*coll);
  for (size_t i = 0; i < books.size(); ++i) {
    if (books[i]) books[i]->MoveDown();
    co_await Seconds(waitBetweenBooks);
  }
  co_await Seconds(0.5f);
  // The books go up in reverse order. The index is unsigned, so it counts from the size down to 1
  // and looks one below.
  for (size_t i = books.size(); i > 0; --i) {
    if (books[i - 1]) books[i - 1]->MoveUp();
    co_await Seconds(waitBetweenBooks);
  }
  if (coll) SwitchOn(*coll);
}

// ---- The shelf

void TYCStreetBookLift::OnStarted() {
  for (auto& book : books) {
    RestsHere(*book);
    // The heights are stored in the order of the books, so one index serves both lists.
    initPoses.push_back(book->LocalPosition().y);
  }
}

Routine TYCStreetBookLift::Move(Vector2 finger) {
  if (!soundAC.IsPlaying()) soundAC.Play();
  // A missing book counts as endlessly far away, so one is chosen only if all are missing, and the
  // test below then ends the routine.
  auto nearest = std::ranges::min_element(
      books, {}, [&](auto& book) { return book ? Distance(Vector2(book->Position()), finger) : HUGE_VALF; });
  auto book = static_cast<size_t>(nearest - books.begin());
  if (!books[book]) co_return;
  if (auto coll = GetComponent<BoxCollider>()) SwitchOffFor(*coll, waitTime);
  auto glide = [this, book](float place) {
    Tween::MoveTo(books[book]->object, {.y = place, .time = time, .easetype = Ease::easeInOutSine, .islocal = true});
  };
  glide(books[book]->LocalPosition().y + height);
  co_await Seconds(waitTime);
  // It returns to the stored height, not down by the lift. A book at rest at 1 and caught at 1.2
  // on its way back rises by 0.5 to 1.7, but still ends at 1.
  if (books[book]) glide(initPoses[book]);
}

// ---- The reading chair

void TYCStreetBookChangePoster::OnReceivedObject(TYSocket&, TYDraggableObject& reader) {
  auto person = reader.GetComponent<Extensions::TYECharacterController>();
  if (!person) return;
  accSocket = person->socketData.accesory;
  if (!accSocket) return;
  // The book may come later or be worn already; this covers the first case and the search below
  // the second.
  ListenOnce(accSocket->OnReceivedObject, *this, &TYCStreetBookChangePoster::LeftReceive);
  auto worn = accSocket->Toys();
  auto book = std::ranges::find_if(worn, [](auto& toy) { return HasWord(toy->object.name, "magicbook"); });
  if (book != worn.end()) CheckBook(**book);
}

void TYCStreetBookChangePoster::LeftReceive(Sender, TYDraggableObject& book) {
  if (HasWord(book.object.name, "magicbook")) CheckBook(book);
}

void TYCStreetBookChangePoster::CheckBook(TYDraggableObject& book) {
  if (auto data = book.GetComponent<Extensions::TYEDataHolder>()) ChangePoster(data->ints);
}

void TYCStreetBookChangePoster::ChangePoster(int bookIndex) {
  // 1 and 2 each show one poster and hide the other, and 0 hides both. Other numbers leave the
  // posters as they are.
  if (bookIndex < 0 || bookIndex > 2) return;
  if (elphantPoster.Target()) elphantPoster.Target()->SetActive(bookIndex == 1);
  if (witchPoster.Target()) witchPoster.Target()->SetActive(bookIndex == 2);
}

void TYCStreetBookChangePoster::OnRemovedObject(TYSocket&, TYDraggableObject&) {
  if (!accSocket) return;
  // The reader takes the socket along, so without this a book received elsewhere could still
  // change the posters here.
  accSocket->OnReceivedObject.Remove(*this, &TYCStreetBookChangePoster::LeftReceive);
  accSocket = nullptr;
  ChangePoster(0);
}

// ---- Cards

static void ShowAsHeld(TYDraggableObject& card, bool isHeld) {
  // A card needs a first child with two pictures below it, the first for lying loose and the
  // second for being held. Cards built otherwise are left alone.
  if (card.transform.ChildCount() == 0 || card.transform.Child(0).ChildCount() < 2) return;
  card.transform.Child(0).Child(0).object.SetActive(!isHeld);
  card.transform.Child(0).Child(1).object.SetActive(isHeld);
}

void TYCStreetCardHolder::OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& card) {
  if (HasWord(card.object.name, "library"))
    ShowAsHeld(card, true);
  else
    socket.RemoveOnBeforeRecieveObject(card);
}

void TYCStreetCardHolder::OnRemovedObject(TYSocket&, TYDraggableObject& card) {
  if (HasWord(card.object.name, "library")) ShowAsHeld(card, false);
}

void TYCStreetCardReader::OnStarted() {
  if (!inst) inst = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>();
  if (inst) inst->Play();
  ShutLights();
}

void TYCStreetCardReader::OnDraggableEnterOverMe(TYSocket&, TYDraggableObject& card, Vector2) {
  if (inst) inst->Play();
  LightLamp(HasWord(card.object.name, "library card"));
}

void TYCStreetCardReader::LightLamp(bool green) {
  PlaySound(green ? greenSound : redSound);
  // Both lamps go out first, so red and green are never lit together.
  ShutLights();
  (green ? greenLight : redLight)->SetEnabled(true);
  // With cards at 0 and 0.6 seconds, the first call would darken the second lamp at 1.0 instead of
  // 1.6.
  CancelCalls("ShutLights");  // of an earlier card
  CallLater("ShutLights", 1);
}

void TYCStreetCardReader::ShutLights() {
  greenLight->SetEnabled(false);
  redLight->SetEnabled(false);
}

// ---- Newspapers

void TYCStreetNewspaperHolder::OnReceivedObject(TYSocket&, TYDraggableObject& paper) {
  bool isOnOne = std::ranges::any_of(positions, [&](auto& spot) { return spot && paper.transform.Parent() == spot; });
  if (hasPos || isOnOne) return;
  auto place = std::ranges::find_if(positions, [](auto& spot) { return spot && spot->ChildCount() > 0; });
  if (place == positions.end()) return;
  paper.transform.SetParent(**place);
  // The position is relative to the parent, so it is set after the paper has moved to its new one.
  paper.SetLocalPosition({0, 0});
  hasPos = true;
}

// ---- The computer

void TYCStreetPC::OnStarted() {
  RestsHere(monitor->transform);
  // The screen that is active at the start decides both whether the computer is on and where the
  // index stands.
  auto shown = std::ranges::find_if(screens, [](auto& screen) { return screen && screen->IsActiveSelf(); });
  isOn = shown != screens.end();
  if (isOn) index = static_cast<size_t>(shown - screens.begin());
  monitor->OnPointerDown.Add(*this, &TYCStreetPC::ClickedMonitor);
  keyboard->OnPointerDown.Add(*this, &TYCStreetPC::ClickedKeyboard);
}

void TYCStreetPC::ClickedMonitor() {
  // Going back to rest first keeps quick taps from adding up to a lasting tilt.
  PutAtRest(monitor->transform);
  Tween::ShakeRotation(monitor->object, {.z = 5, .time = 1});
  if (!justShake) screens[index]->SetActive(!isOn);
  isOn = !isOn;
}

void TYCStreetPC::ClickedKeyboard() {
  if (justShake) ChangeScreen();
  if (isOn) ChangeScreen();
}

void TYCStreetPC::ChangeScreen() {
  // The index is the only record of which screen is lit, so that one must go dark before a new
  // index is picked.
  screens[index]->SetActive(false);
  index = static_cast<size_t>(PickPlace(screens));
  screens[index]->SetActive(true);
}

}
