/*
 * Plays the scan of a ticket put into the reader and points the way to it with blinking lights. A
 * received ticket starts Scan, which raises the reader, sweeps the laser, shows a random country
 * and lowers the reader; removing the ticket undoes this at any stage. Apart from that, a change
 * of room starts or stops the arrows and the glow of the golden ticket. The two routines have
 * their own handles, so stopping one leaves the other running.
 */
#include "locations/airport/gate_scanner.h"

#include "core/motions.h"
#include "core/rest.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "engine/time/tween.h"

namespace Tillory::Custom::Airport {

static constexpr int countries = 5;
static constexpr float rise = 0.21f;  // of the reader, while it scans

void TYCAirportWaitingRoomTicketScanner::OnStarted() {
  // PutAtRest in OnRemovedObject relies on this, and Scan measures its rise from readerHeight, so
  // both are taken before anything moves the reader.
  RestsHere(transform);
  readerHeight = LocalPositionY();
  ShowCountry(-1);
  TYCameraManager::Instance()->onRoomChanged.Add(
      *this, &TYCAirportWaitingRoomTicketScanner::TYCameraManager_Instance_onRoomChanged);
}

// ---- The way to the gate

void TYCAirportWaitingRoomTicketScanner::TYCameraManager_Instance_onRoomChanged(
    TYGeneralGameManager::RoomInformations& shown) {
  StopRoutine(pointing);
  std::vector<Ref<SceneObject>> lights;
  for (auto& arrow : arrows) lights.push_back(arrow.Target());
  auto ticket = goldenTicket.Target();
  if (ticket) lights.push_back(ticket->object.Handle<SceneObject>());
  // The fades loop without end and outlive the routine that started them, so each has to be
  // stopped by itself.
  for (auto& light : lights) {
    if (light) Tween::Stop(*light);
  }
  animating = shown.RoomName == room.RoomName;
  if (!animating) return;
  if (ticket) {  // it may have been left at any brightness
    Tween::ColorTo(ticket->object, {.alpha = 0});
    Tween::ColorTo(ticket->object, {.alpha = 1, .delay = 1, .looptype = Loop::pingPong});
  }
  pointing = StartRoutine(StartArrowAnimations());
}

Routine TYCAirportWaitingRoomTicketScanner::StartArrowAnimations() {
  for (auto& arrow : arrows) {
    if (auto light = arrow.Target()) Tween::ColorTo(*light, {.alpha = 0, .time = 0});
  }
  co_await Seconds(0.3f);
  for (auto& arrow : arrows) {
    if (auto light = arrow.Target()) Tween::ColorTo(*light, {.alpha = 1, .time = 0.3f, .looptype = Loop::pingPong});
    // Starting the arrows 0.3 seconds apart, as long as one fade takes, makes the light run along
    // the row.
    co_await Seconds(0.3f);
  }
}

// ---- A ticket

void TYCAirportWaitingRoomTicketScanner::OnReceivedObject(TYSocket& reader, TYDraggableObject&) {
  if (!reader.IsPlayingSoundThisReceive()) return ShowCountry(Random::Range(0, countries));  // it was there already
  StopRoutine(scan);
  scan = StartRoutine(Scan());
}

Routine TYCAirportWaitingRoomTicketScanner::Scan() {
  // Hides the result of an earlier ticket before the new scan.
  ShowCountry(-1);
  co_await MoveLocalTo(*this, {LocalPositionX(), readerHeight + rise}, 1, Ease::easeInSine);
  auto laser = RscanLaser.Target();
  float x = laser->transform.LocalPosition().x;
  // Even sweeps go to the top and odd ones to the bottom, so four make two rounds and leave the
  // laser at the bottom.
  for (int sweep = 0; sweep < 4; ++sweep) {
    Core::PlaySound(scanSound, {.is3D = true, .target = transform});
    co_await MoveLocalTo(laser, {x, sweep % 2 ? botCoordinate : topCoordinate}, 0.5f, Ease::easeOutSine);
  }
  Core::PlaySound(printSound, {.is3D = true, .target = transform});
  ShowCountry(Random::Range(0, countries));
  co_await MoveLocalTo(*this, {LocalPositionX(), readerHeight}, 1, Ease::easeOutExpo);
}

void TYCAirportWaitingRoomTicketScanner::OnRemovedObject(TYSocket&, TYDraggableObject&) {
  // The routine has to stop before the reader is put back, or it would go on moving it.
  StopRoutine(scan);
  PutAtRest(transform);
  ShowCountry(-1);
}

void TYCAirportWaitingRoomTicketScanner::ShowCountry(int country) {
  auto screen = RticketResultScreen.Target(), monitor = Rmonitor.Target();
  bool isShown = country >= 0;
  for (auto& places : {screen, monitor}) {
    // When nothing is to be shown, the children stay as they are, so the screen shrinks with its
    // last picture still on it. For country 2, only the third child is on.
    for (int i = 0; isShown && i < places->transform.ChildCount(); ++i)
      places->transform.Child(i).object.SetActive(i == country);
  }
  monitor->object.SetActive(isShown);
  Tween::MoveTo(screen->object, {.y = isShown ? screenTopCoord : screenBotCoord,
                                 .time = isShown ? 0.3f : 0.5f,
                                 .easetype = Ease::linear,
                                 .islocal = true});
  Tween::ScaleTo(screen->object, {.y = isShown ? 1.f : 0.f, .time = isShown ? 0.3f : 0.5f, .easetype = Ease::linear});
}

}
