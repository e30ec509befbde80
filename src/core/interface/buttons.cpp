/*
 * Handles the buttons over the game. A press, release or click on a TYInterfaceButton runs the
 * calls listed on it and then its event; a click reaches those who listen to its kind before both.
 * Room changes decide whether such a button is seen. GameCommands holds actions for buttons to
 * call, and LongPressButton measures a hold frame by frame until it is long enough.
 */
#include "core/interface/buttons.h"

#include "core/interface/overlays.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/sound/sound_manager.h"
#include "core/start/game_manager.h"
#include "engine/interface/pointers.h"
#include "save/sharing.h"

namespace Tillory::Core {

void TYInterfaceButton::OnStarted() {
  // Subscribed before the button may switch itself off, since RoomChanged is what can show it
  // again.
  if (TYCameraManager::Instance())
    TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYInterfaceButton::RoomChanged);
  if (hideAtStart) object.SetActive(false);
}

// The game waits for it, since a button that is hidden can't.
void TYInterfaceButton::RoomChanged(TYGeneralGameManager::RoomInformations& room) {
  auto rooms = TYGeneralGameManager::Instance();
  if (auto game = TYGameManager::Instance()) game->StartRoutine(EndFrame(*this, rooms && rooms->IsStartRoom(room)));
}

Routine TYInterfaceButton::EndFrame(Ref<TYInterfaceButton> button, bool isStartRoom) {
  co_await EndOfFrame();
  // Asked only after the wait, as the button may be gone by then. With HideMoment::None it is left
  // as it is.
  if (!button) {
    TYCDebugLogDisplayer::OwnPrinter("null this :(");
  } else if (button->hideMoment == HideMoment::HideInMain) {
    button->object.SetActive(!isStartRoom);
  } else if (button->hideMoment == HideMoment::HideInGame) {
    button->object.SetActive(isStartRoom && TYGameManager::Instance()->GameStarted());
  }
}

void TYInterfaceButton::OnPointerDown(const Pointer& pointer) {
  pointerId = pointer.id;
  MakeControlCalls(*this, pointerDown);
  OnPressed(*this);
}

void TYInterfaceButton::OnPointerUp(const Pointer& pointer) {
  pointerId = pointer.id;
  MakeControlCalls(*this, pointerUp);
  OnReleased(*this);
}

void TYInterfaceButton::OnPointerClick(const Pointer& pointer) {
  if (pressSound && TYSoundManager::Instance()) TYSoundManager::Instance()->Play(pressSound, 0.6f);
  pointerId = pointer.id;
  // The map is shared by all these buttons; a kind that nobody listens to just gets an empty event
  // here.
  clickEvents[buttonType](*this);
  MakeControlCalls(*this, pointerClick);
  OnClicked(*this);
}

void UIButton::OnPointerDown() {
  OnMouseDown();
  OnMouseDownThis(type);
}

void UIButton::OnPointerClick() {
  OnClick();
  OnClickThis(type);
}

void GameCommands::GoToTitle() {
  TYCameraManager::Instance()->DropAllObjects();
  TYCameraManager::Instance()->GoToRoom(TYGeneralGameManager::Instance()->rooms.at(0), 0.5f);
  TYSharing::Instance().Save();  // a device may end the game without a word, and here nothing moves that could stutter
}

// It empties all apps of the family: no child's finger does that, however long it stays.
void GameCommands::ResetGame() {
  if (!IOverlays::Current) return ComplainOnce("there is nobody to ask");
  IOverlays::Current->AskGrownUp(&TYGameManager::Reset);
}

}

namespace Tillory {

void LongPressButton::OnPointerDown() {
  time = Clock::Now();
  pressed = true;
  onPointerDown(*this);
}

void LongPressButton::OnPointerUp() {
  pressed = false;
  onPointerUp(*this);
}

void LongPressButton::OnFrame() {
  // With a triggerTime of 1, a quarter of a second fills a quarter. At 0 the division is skipped
  // and the gauge stays empty.
  if (gauge) gauge->fillAmount = pressed && triggerTime > 0 ? Clamp01(GetProgress()) : 0;
  if (!pressed || GetHoldTime() <= triggerTime) return;
  // Cleared before the calls, so one press triggers once, and the gauge falls back to 0 in the
  // next frame.
  pressed = false;
  onLongPress(*this);
  MakeControlCalls(*this, longPress);
}

void UIObject::SetObjectImage(const Ref<Image>& image) {
  if (auto own = ObjectImage(); own && image) own->sprite = image->sprite;
}

}
