/*
 * Paints strokes into a texture and moves the chalks that seem to make them. A touch reaches the
 * board directly, or through a chalk that is carried over it; both ways end in the board's
 * OnPointerDrag, which joins each point to the last one. The board works with a copy of the chosen
 * chalk's settings, so a chalk has to write itself into mainChalk before it draws. One finger owns
 * a stroke from its first point until it lifts, and then the chalk glides home.
 */
#include "extensions/household/blackboard.h"

#include "core/motions.h"
#include "core/rooms/camera_manager.h"
#include "core/touch/clickable.h"
#include "engine/input/touches.h"
#include "engine/interface/canvas.h"
#include "engine/interface/rect_transform.h"
#include "engine/physics/collider.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

static constexpr float chalkTilt = 30;
static const Color32 slate{0x33, 0x50, 0x7F};  // what the sponge leaves, too

// ---- The board

void TYEBlackboard::OnStarted() {
  isDrawing = false;
  if (!board) MakeBoard();
  if (!Needs(board, "board") || !Needs(texwidth, "texwidth") || !Needs(texheight, "texheight")) return;
  board->texture = texture = Texture::Create(texwidth, texheight, "blackboard");
  texture->SetPixels(std::vector(static_cast<size_t>(texture->Width()) * texture->Height(), slate));
  texture->Upload();
}

// Without a BoxCollider there is no size to take, so board stays null and OnStarted goes no
// further. In here slate is the new object, not the colour. It is made inactive and switched on
// last, when its parts are set up.
void TYEBlackboard::MakeBoard() {
  auto box = GetComponent<BoxCollider>();
  if (!box) return;
  SceneObject& slate = SceneObject::CreateInactive("Slate", &transform);
  slate.SetDoNotSave(neverSaved);
  auto& rectangle = slate.AddComponent<RectTransform>();
  rectangle.SetSizeDelta(box->Size());
  rectangle.SetAnchoredPosition(box->Offset());
  auto& canvas = slate.AddComponent<Canvas>();
  canvas.fitsCamera = false;
  canvas.SetSortingLayerID(SortingLayerOf(SpriteLayer::S_INTERACTIVE));
  canvas.sortingOrder = 1;
  board = slate.AddComponent<RawImage>();
  board->takesPointers = false;
  slate.SetActive(true);
}

void TYEBlackboard::OnDestroyed() {
  // The board made this texture and has to release it. There is none if OnStarted gave up early.
  if (texture) Texture::Release(texture);
}

// A press alone leaves a dot.
void TYEBlackboard::OnPointerDown(Sender sender, Vector2 position) {
  // A finger that is gone from Touches without a pointer-up no longer holds the board, so a new
  // press can take over.
  bool isInUse = isDrawing && Touches::Find(drawingFinger);
  if (isInUse && drawingFinger != TYCameraManager::Instance()->SpeakingFinger()) return;
  isDrawing = false;
  // Without this the new stroke would be joined to the end of an old one.
  oldPos.reset();
  OnPointerDrag(sender, position);
  // DrawLine drops a line without length, so the dot is a short level one. At a scale of 0.002 it
  // is 0.004 of the board wide and as large a share high.
  if (oldPos) Draw(*oldPos - Vector2{mainChalk.scale, 0}, *oldPos + Vector2{mainChalk.scale, 0});
}

void TYEBlackboard::OnPointerDrag(Sender, Vector2 position) {
  if (!mainChalk.obj || !texture || !board) return;
  int finger = TYCameraManager::Instance()->SpeakingFinger();
  // The first point of a stroke claims the finger; points from others are dropped until it ends.
  if (!std::exchange(isDrawing, true)) drawingFinger = finger;
  if (finger != drawingFinger) return;
  Vector2 size = board->Rectangle().SizeDelta();
  if (!Needs(size.x * size.y, "the board's size")) return;
  Vector2 corner = Vector2(board->transform.Position()) - size / 2;
  // Turns a world position into shares of the board and holds it at the edge. On a board of 6 by 4
  // around (0, 0), the position (1.5, 5) gives (0.75, 1), and the chalk is put at (1.5, 2).
  Vector2 point{Clamp01((position.x - corner.x) / size.x), Clamp01((position.y - corner.y) / size.y)};
  mainChalk.obj->DrawAt(corner + Vector2{point.x * size.x, point.y * size.y});
  if (auto picture = mainChalk.obj->Sprite()) picture->sortingOrder = chalkOrder;

  auto from = std::exchange(oldPos, point);
  if (from) Draw(*from, point);
}

void TYEBlackboard::Draw(Vector2 from, Vector2 to) {
  (mainChalk.isSponge ? acDelete : acDraw).KeepPlaying();
  Color color = mainChalk.isSponge ? Color(slate) : mainChalk.color;
  DrawLine(from, to, mainChalk.scale, color);
  // A second pass, 1.3 times as wide and with a third of the alpha, gives chalk a soft edge. The
  // sponge needs none, as it just paints the board's own colour.
  if (!mainChalk.isSponge) DrawLine(from, to, mainChalk.scale * 1.3f, {color.r, color.g, color.b, color.a / 3});
}

// Paints a quad whose sides lie at scale to either side of the line. From (0.2, 0.5) to (0.6, 0.5)
// at 0.002, across is (0, -0.002), so it reaches from 0.498 to 0.502 in height. A line too short
// has no direction to normalize.
void TYEBlackboard::DrawLine(Vector2 start, Vector2 end, float scale, Color color) {
  Vector2 across{end.y - start.y, start.x - end.x};
  if (across.Length() < 0.00001f) return;
  across = across.Normalized() * scale;
  texture->Paint({start + across, start - across, end - across, end + across}, color);
}

void TYEBlackboard::OnPointerUp(Sender, Vector2) {
  if (TYCameraManager::Instance()->SpeakingFinger() != drawingFinger) return;
  if (mainChalk.obj && oldPos) mainChalk.obj->GoBack();
  oldPos.reset();
  acDraw.Stop();
  acDelete.Stop();
  isDrawing = false;
}

// ---- Chalks

void TYEChalk::OnStarted() {
  chalk.obj = *this;
  chalk.ogPos = transform.LocalPosition();
  oRot = transform.LocalRotation();
  // The board's copy may be older than obj and ogPos, which were only just set.
  if (board->mainChalk.obj == *this) board->mainChalk = chalk;
  auto click = GetComponentBelow<TYClickableObject>();
  if (!click) return;
  click->OnPointerDown.Add(*this, &TYEChalk::HandlePress);
  click->OnPointerDrag.Add(*this, &TYEChalk::HandleDrag);
  click->OnPointerUp.Add(*this, &TYEChalk::HandleClick);
}

void TYEChalk::HandleDrag(Sender sender, Vector2 position) {
  constexpr float leastWay = 0.3f;
  // A finger has to move 0.3 before a press counts as carrying, so a shaky tap still chooses the
  // chalk. Once carried, it stays so until the finger lifts.
  if (!board || (!isCarried && (board->isDrawing || Distance(position, pressed) < leastWay))) return;
  if (!std::exchange(isCarried, true)) board->mainChalk = chalk;
  auto box = board->GetComponent<Collider>();
  bool isInUse = board->isDrawing && board->mainChalk.obj != *this;
  // A stroke begun with this chalk goes on beyond the board's edge, where its points are clamped.
  // While another chalk draws, this one just follows the finger.
  if (!isInUse && (board->isDrawing || (box && box->Contains(position)))) {
    board->mainChalk = chalk;
    board->OnPointerDrag(sender, position);
  } else {
    DrawAt(position);
  }
}

void TYEChalk::HandleClick(Sender sender, Vector2 position) {
  if (std::exchange(isCarried, false)) {
    if (board && board->isDrawing && board->mainChalk.obj == *this) return board->OnPointerUp(sender, position);
    return GoBack();
  }
  if (!board || board->isDrawing) return;
  board->mainChalk = chalk;
  // A hop may still be under way, and Animate takes the present height for the one to come back
  // to.
  Rest();
  if (!TYSharing::Instance().BeforeSave()) StartRoutine(Animate());
}

Routine TYEChalk::Animate() {
  constexpr float half = 0.15f;
  float restY = WorldPositionY(), step = 0;
  auto turn = [&] {
    SetLocalRotation(LocalRotation() + 30 * std::sin(step));
    step += Clock::FrameSeconds() * 2.5f;
  };
  co_await Over(half, [&](float share) {
    turn();
    SetWorldPositionY(WorldPositionY() + 0.15f * share);
  });
  co_await Over(half, [&](float share) {
    turn();
    SetWorldPositionY(Lerp(WorldPositionY(), restY, share));
  });
  // The turns don't cancel out: step only gets to about 0.75 in 0.3 seconds, where the sine is
  // still positive, so they all go one way.
  transform.SetLocalRotation(oRot);
}

void TYEChalk::DrawAt(Vector2 place) {
  // Stops a hop or a glide home, which would otherwise go on moving the chalk away from the
  // finger.
  Rest();
  if (!chalk.isSponge) transform.SetLocalAngle(chalkTilt);
  SetWorldPosition(place);
}

void TYEChalk::GoBack() {
  // A glide would still be on its way when the save is made.
  if (TYSharing::Instance().BeforeSave()) return Rest();
  StopAllRoutines();
  StartRoutine(YGoBack());
}

Routine TYEChalk::YGoBack() {
  Vector3 from = transform.LocalPosition();
  co_await Over(0.2f, [&](float share) {
    transform.SetLocalPosition(Lerp(from, chalk.ogPos, share));
    transform.SetLocalRotation(Slerp(Quaternion::Angle(chalkTilt), oRot, share));
  });
}

void TYEChalk::Rest() {
  StopAllRoutines();
  transform.SetLocalPosition(chalk.ogPos);
  transform.SetLocalRotation(oRot);
}

}
