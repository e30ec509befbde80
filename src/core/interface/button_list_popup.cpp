/*
 * Opens and closes a list of buttons by changing their preferred sizes over several frames. A
 * click on a button of its kind calls Show or Hide, which start Unfold or Fold; each first stops
 * the other's routine, so that only one of them changes the sizes. A call set for later closes the
 * list when it is left alone, and entering the start room closes it at once. Popups below this one
 * close along with it.
 */
#include "core/interface/button_list_popup.h"

#include "core/reports/analytics.h"
#include "core/rooms/camera_manager.h"
#include "core/sound/sound_manager.h"

namespace Tillory::Core {

static void PlayPopupSound(const Ref<AudioClip>& clip, float volume) {
  if (clip && TYSoundManager::Instance()) TYSoundManager::Instance()->Play(clip, volume);
}

void TYButtonListPopup::OnStarted() {
  if (TYCameraManager::Instance())
    TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYButtonListPopup::RoomChanged);
  TYInterfaceButton::SubscribeToClick(buttonType, *this, &TYButtonListPopup::Clicked);
  Hide();
  SwitchGraphics(false);  // however small, they would take touches
}

void TYButtonListPopup::OnEnabled() {
  if (animating) isVisible ? Show() : Hide();
}

void TYButtonListPopup::Clicked() {
  if (auto reports = FBManager::Instance(); reports && reports->Analytics())
    reports->Analytics()->LogNewEvent(FBAnalytics::MENU);
  isVisible ? Hide() : Show();
}

void TYButtonListPopup::RoomChanged(TYGeneralGameManager::RoomInformations& room) {
  if (TYGeneralGameManager::Instance()->IsStartRoom(room)) HideInstant();
}

void TYButtonListPopup::SetVisible(bool visible) {
  if (visible == isVisible) return;
  // Listeners run before the flag changes, so IsVisible() still gives them the old state.
  visible ? onBecameVisible() : onBecameInvisible();
  isVisible = visible;
}

void TYButtonListPopup::ChildPressed() {
  MakeControlCalls(*this, onChildPressed);
  OnChildPressed();
  // Each press starts the 30 seconds anew; without the cancel the earlier call would still close
  // the list.
  CancelCalls("Hide");
  CallLater("Hide", idleSeconds);
}

// ---- Opening

void TYButtonListPopup::Show() {
  // A refusal comes before anything is touched: the timer and a running fold stay as they are.
  if (ignoreClick.Ask() || std::ranges::any_of(mustBeClosed, [](auto& other) { return other && other->isVisible; }))
    return;
  CallLater("Hide", idleSeconds);
  StopRoutine(std::exchange(hide, {}));
  if (show || isVisible || !object.IsActive()) return;
  PlayPopupSound(openClip, 1);
  show = StartRoutine(Unfold());
}

Routine TYButtonListPopup::Unfold() {
  co_await EndOfFrame();
  animating = true;
  SetVisible(true);
  SwitchGraphics(true);
  auto full = static_cast<float>(buttonsMaxSize);
  // The round after the last button only lets that one settle.
  for (size_t i = 0; i <= elements.size(); ++i) {
    if (i < elements.size() && elements[i] && elements[i]->object.IsActiveSelf()) PlayPopupSound(popSound, 0.6f);
    for (float progress = 0; progress < 1 && !elements.empty();) {
      // The pace triples as progress goes from 0 to 1. With the default sizes button i swells to
      // 140 while the one before it settles at 100 and the next one starts to grow with a fifth of
      // the share. Shares are clamped to 1, so the last step lands on 140 and 100, however long
      // the frame was.
      progress += Clock::FrameSeconds() * popSpeed * (2 * progress + 1);
      Resize(i, popMultiplier * full, progress);
      Resize(i + 1, full, progress / 5);
      if (i > 0) Resize(i - 1, full, progress);
      co_await NextFrame();
    }
  }
  show = {};
  animating = false;
}

// ---- Closing

void TYButtonListPopup::Hide() {
  if (!object.IsActive()) return HideInstant();
  CancelCalls("Hide");
  StopRoutine(std::exchange(show, {}));
  if (!hide && isVisible) {
    PlayPopupSound(closeClip, 1);
    // Fold waits only between steps, so with no elements it can be over as soon as it is started.
    // Keeping its handle then would undo the reset at its end and block the next fold.
    if (auto folding = StartRoutine(Fold()); folding.IsRunning()) hide = folding;
  }
  for (auto& inner : InnerPopups()) inner->Hide();
}

Routine TYButtonListPopup::Fold() {
  SetVisible(false);
  animating = true;
  for (size_t i = 0; i < elements.size(); ++i) {
    if (elements[i] && elements[i]->object.IsActiveSelf() && elements[i]->preferredWidth != 0)
      PlayPopupSound(popSound, 0.3f);
    for (float progress = 0; progress < 1;) {
      progress += Clock::FrameSeconds() * popSpeed * (progress + 1.2f);
      Resize(i, 0, progress);
      Resize(i + 1, 0, progress / 5);
      co_await NextFrame();
    }
  }
  SwitchGraphics(false);
  hide = {};
  animating = false;
}

void TYButtonListPopup::HideInstant() {
  StopRoutine(std::exchange(show, {}));
  StopRoutine(std::exchange(hide, {}));
  CancelCalls("Hide");
  // A stopped routine never gets to its own last lines, so the flag is cleared here.
  animating = false;
  SetVisible(false);
  for (size_t i = 0; i < elements.size(); ++i) Resize(i, 0, 1);
  SwitchGraphics(false);
  for (auto& inner : InnerPopups()) inner->HideInstant();
}

// ---- Its buttons

void TYButtonListPopup::Resize(size_t element, float size, float share) {
  if (element >= elements.size() || !elements[element]) return;
  LayoutElement& button = *elements[element];
  // Width follows height. The change starts from the present size, so a fold can take over in the
  // middle of an unfold.
  button.preferredWidth = button.preferredHeight = Lerp(button.preferredHeight, size, Clamp01(share));
}

void TYButtonListPopup::SwitchGraphics(bool enabled) {
  for (auto& element : elements) {
    if (!element) continue;
    for (auto& graphic : element->GetComponentsBelow<Graphic>(true)) graphic->SetEnabled(enabled);
  }
}

std::vector<Ref<TYButtonListPopup>> TYButtonListPopup::InnerPopups() const {
  auto popups = GetComponentsBelow<TYButtonListPopup>();
  // With itself in the list, Hide and HideInstant would call themselves without end.
  std::erase_if(popups, [&](auto& popup) { return popup.Get() == this; });
  return popups;
}

}
