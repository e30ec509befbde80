/*
 * Takes toys out of play once a socket has received them. The receive handlers don't destroy at
 * once but start a routine that waits for the end of the frame, checks that the toy is still in
 * the socket, removes it and then destroys it. TYETrash also shrinks the toy, beginning before it
 * is received.
 */
#include "extensions/stacking/trash.h"

#include "core/sockets/socket.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "extensions/food/food_item.h"

namespace Tillory::Extensions {

void DestroyWithContents(Ref<TYDraggableObject> toy) {
  // The innermost first: the pool hides what is still on a toy, and doesn't bring back what is hidden.
  auto all = toy->GetComponentsBelow<TYDraggableObject>();
  // Walking backwards reaches inner toys before those that carry them. The toy itself is skipped
  // here and goes last.
  for (auto each = all.rbegin(); each != all.rend(); ++each) {
    if (*each && *each != toy) (*each)->DestroyMe();
  }
  if (toy) toy->DestroyMe();
}

// ---- SwallowingSocket

void SwallowingSocket::SwallowAllOf(const Ref<TYSocket>& socket) {
  if (Needs(socket, "its socket")) socket->OnReceivedObject.Add(*this, &SwallowingSocket::HandleReceived);
}

void SwallowingSocket::HandleReceived(TYSocket& socket, TYDraggableObject& toy) { StartRoutine(Swallow(socket, toy)); }

Routine SwallowingSocket::Swallow(Ref<TYSocket> socket, Ref<TYDraggableObject> toy) {
  co_await EndOfFrame();
  // If Remove fails, the toy has left the socket during the frame and stays in play.
  if (toy && socket && socket->Remove(toy)) toy->DestroyMe();  // with what lies on it
}

// ---- TYETrash

void TYETrash::OnCreated() {
  if (!Needs(Fill(socket), "its socket")) return;
  socket->OnBeforeReceivedObject.Add(*this, &TYETrash::HandleBeforeReceived);
  socket->OnReceivedObject.Add(*this, &TYETrash::HandleReceived);
}

void TYETrash::HandleBeforeReceived(Sender, TYDraggableObject& toy) {
  if (object.IsActive()) StartRoutine(ScaleDown(toy));
}

Routine TYETrash::ScaleDown(Ref<TYDraggableObject> toy) {
  for (float share = 0; share < 1;) {
    co_await NextFrame();  // somebody may yet refuse it
    if (!Holds(toy)) co_return;
    // The share grows while the scale it is applied to has already shrunk, so the shrinking speeds
    // up. At 0.1 s per frame the factors are 0.986, 0.972 and so on, which leaves about 0.958 of
    // the size after two frames. The clamp keeps the factor from going below zero.
    share += Clock::FrameSeconds() * 0.14f;
    toy->SetScale(toy->Scale() * (1 - Clamp01(share)));
  }
}

void TYETrash::HandleReceived(Sender, TYDraggableObject& toy) {
  auto* entry = toy.ContainsTagType(socket->socketTag.name);
  if (!entry || !entry->enterClip) PlaySound(throwSound, 1);
  // Like the glide, this goes on when the bin is switched off.
  TYGameManager::Instance()->StartRoutine(DisableObject(toy));
}

Routine TYETrash::DisableObject(Ref<TYDraggableObject> toy) {
  co_await EndOfFrame();
  if (!Holds(toy)) co_return;
  socket->Remove(toy);
  if (!toy) co_return;
  // Such food is destroyed as an object instead of going through DestroyMe.
  if (auto food = toy->GetComponent<TYEFoodItem>(); food && food->destroyForever) co_return Destroy(&toy->object);
  DestroyWithContents(toy);
}

bool TYETrash::Holds(const Ref<TYDraggableObject>& toy) const {
  return toy && socket && std::ranges::count(socket->DraggablesList(), toy) > 0;
}

}
