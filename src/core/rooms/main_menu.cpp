/*
 * Hides the play button, starts the title's parts 1 and 0.5 seconds apart, and shows the button 2
 * seconds after the first; a part that isn't set still takes its time.
 */
#include "core/rooms/main_menu.h"

namespace Tillory::Core {

Routine RoomMainMenu::OnStarted() {
  if (btnPlay) btnPlay->SetActive(false);
  co_await EndOfFrame();
  size_t part = 0;
  for (float seconds : {1.f, 0.5f, 0.5f}) {
    if (part < titleAnimations.size() && titleAnimations[part]) titleAnimations[part]->Play("play");
    ++part;
    co_await Seconds(seconds);
  }
  if (btnPlay) btnPlay->SetActive(true);
}

}
