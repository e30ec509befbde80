#include "extensions/household/toilet_paper.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"

namespace Tillory::Extensions {

void TYEToiletPaper::OnStarted() {
  if (!Needs(Draggable(), "its toy")) return;
  if (!spawner) FillFromCildren(spawner);
  Draggable()->OnDestroyEvent.Add(*this, &TYEToiletPaper::ChangeToFull);
  if (!holderSprite) {
    TYCDebugLogDisplayer::OwnPrinterError(
        "<color=#ff1493ff><b><size=20>Please set up your toiletpaper properly (holderSprite)!</size></b></color>",
        object);
  }
  Change(isEmpty);
}

void TYEToiletPaper::Change(bool toEmpty) {
  isEmpty = toEmpty;
  if (auto picture = Draggable()->Sprites()->MainSprite()) picture->sprite = isEmpty ? emptySprite : fullSprite;
}

Routine TYEToiletPaperHolder::OnStarted() {
  if (!Needs(Fill(paper_socket), "its socket") || !Needs(FillFromCildren(_full), "its picture")) co_return;
  _full->SetEnabled(false);
  paper_socket->OnBeforeReceivedObject.Add(*this, &TYEToiletPaperHolder::HandleRecieve);
  paper_socket->OnRemovedObject.Add(*this, &TYEToiletPaperHolder::HandleRemoved);
  co_await EndOfStart();
  paper_socket->TakeContentsBack();  // with a roll in it, it was saved disabled and doesn't start
}

void TYEToiletPaperHolder::HandleRecieve(Sender, TYDraggableObject& toy) {
  auto roll = toy.GetComponent<TYEToiletPaper>();
  if (!roll || roll->isEmpty) return paper_socket->Discard(toy);
  paper_spawn = roll->spawner;
  maxPiece = paper_spawn ? paper_spawn->AvailItemsCount() : 0;
  if (maxPiece <= 0) return RemoveRoll();
  _full->sprite = roll->holderSprite;
  SetHanging(toy, true);
  paper_spawn->OnDraggableSpawned.Add(*this, &TYEToiletPaperHolder::HandleSpawn);
}

void TYEToiletPaperHolder::HandleSpawn(Sender, TYDraggableObject& piece) {
  TYUtilities::FreeTransform(piece);
  piece.BeginDrop();
  if (--maxPiece == 0) RemoveRoll();
}

void TYEToiletPaperHolder::RemoveRoll() {
  auto tube = paper_socket->FirstChild();
  if (auto roll = tube ? tube->GetComponent<TYEToiletPaper>() : nullptr) roll->ChangeToEmpty();
  paper_socket->Discard(tube);
}

void TYEToiletPaperHolder::HandleRemoved(Sender, TYDraggableObject& toy) {
  if (!paper_spawn) return;
  SetHanging(toy, false);
  paper_spawn->OnDraggableSpawned.Remove(*this, &TYEToiletPaperHolder::HandleSpawn);
  paper_spawn = nullptr;
}

void TYEToiletPaperHolder::SetHanging(TYDraggableObject& roll, bool hangs) {
  auto switchBoth = [](TYBehaviour& part, bool isOn) {
    part.SetEnabled(isOn);
    part.SetCollider(isOn);
  };
  switchBoth(roll, !hangs);
  switchBoth(*paper_socket, !hangs);
  switchBoth(*paper_spawn, hangs);
  if (auto picture = roll.Sprites()->MainSprite()) picture->SetEnabled(!hangs);
  _full->SetEnabled(hangs);
}

}
