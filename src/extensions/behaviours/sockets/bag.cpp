/*
 * Fits toys into the bag's socket. A toy that arrives is either one too many, and a routine on the
 * bag drops it again, or it gets a fitting: a routine on the game manager that straightens,
 * measures, shrinks, turns and settles it. The list of fittings lets that routine be stopped when
 * the toy leaves or is fitted anew, so that no two work on one toy. Start and load both end in
 * Setup, which fits all contents again.
 */
#include "extensions/behaviours/sockets/bag.h"

#include "core/motions.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/drawing/sorting_group.h"
#include "engine/drawing/world_text.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/behaviours/sockets/packing_rules.h"
#include "extensions/stacking/stackable.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

// How a toy lies in a bag.
struct PoseInBag {
  float scale = 1;
  std::optional<float> angle;
};

static Ref<TYEDataHolder> OwnPoseInBag(const TYDraggableObject& toy) {
  auto data = toy.GetComponent<TYEDataHolder>();
  return data && data->bools ? data : nullptr;
}

static PoseInBag FitIntoBag(const TYDraggableObject& toy, Vector2 size, const TYEBag& bag) {
  auto [x, y] = size;
  float width = bag.width, height = bag.height;
  PoseInBag pose;
  if (y > height && x <= width) {
    pose = {height / y};
  } else if (x > width && y < height) {
    // In a bag 2 wide and 3 high, a toy of 6 by 1 is longer than 5.2, so it is turned and scaled
    // by 3 / 6; one of 4 by 1 stays level at 2 / 4.
    bool isLong = x > y && x > 2.6f * width;
    pose = isLong ? PoseInBag{x > height ? height / x : width / y, 90} : PoseInBag{width / x};
  } else if (x >= width && y >= height) {
    // Too big both ways, so the tighter side decides. In the same bag, 4 by 4 gets 2 / 4; 3 by 6
    // is tighter in height and more than 1.5 times as high as wide, so it is laid down at 2 / 6.
    if (height / y >= width / x) {
      pose = {width / x};
    } else {
      pose = y > 1.5f * x ? PoseInBag{width / y, 90} : PoseInBag{height / y};
    }
  } else if (x > y && y < bag.socketOffset) {
    pose.angle = 90;
  }
  // Toys are never enlarged. Written as a negation, the test also catches NaN, which fails both
  // comparisons.
  if (!(pose.scale > 0 && pose.scale < 1)) pose.scale = 1;

  if (auto own = OwnPoseInBag(toy)) {
    // -30.08 means 90 degrees at 0.8, since the sign overrides the whole part. A fraction under
    // about 0.01, as in a plain 30, keeps the scale worked out above.
    float degrees, scale = 10 * std::modf(std::abs(own->floats), &degrees);
    if (scale >= 0.1f) pose.scale = scale;
    pose.angle = own->floats < 0 && degrees > 0 ? 90 : degrees;
  }
  return pose;
}

static void RefitForBag(TYDraggableObject& toy) {
  auto own = OwnPoseInBag(toy);
  auto wish = [&](size_t i, bool usual) {
    return own && i < own->boolsArray.size() ? bool(own->boolsArray[i]) : usual;
  };
  // Whatever the toy leaves unsaid falls back to following in width but not in height.
  toy.Physics()->UpdateDragCollider(wish(0, true), wish(1, false));
}

// ---- Beginning

Ref<TYSocket> TYEBag::socket() {
  if (!_socket) FillFromCildren(_socket);
  return _socket;
}

void TYEBag::OnCreated() {
  if (socket()) socket()->draggableIgnoreInterogations.Add(*this, &TYEBag::Socket_DraggableIgnoreInterogations);
}

bool TYEBag::Socket_DraggableIgnoreInterogations(TYDraggableObject& toy, Vector2) { return !CanBePacked(toy); }

Routine TYEBag::OnStarted() {
  if (!Needs(socket(), "its socket") || !Needs(Fill(draggable), "its TYDraggableObject")) co_return;
  socket()->SetLocalPosition({});
  socket()->SetCollider(true);
  if (auto box = socket()->Collider().As<BoxCollider>()) {
    if (width <= 0) width = box->Size().x;
    if (height <= 0) height = box->Size().y;
  }
  draggable->OnDestroyEvent.Add(*this, &TYEBag::HandleDestroy);
  socket()->OnReceivedObject.Add(*this, &TYEBag::HandleRecieve);
  socket()->OnRemovedObject.Add(*this, &TYEBag::HandleRemove);
  TYSharing::Instance().onAfterLoad.Add(*this, &TYEBag::HandleLoad);
  co_await Seconds(0.3f);
  Setup();
}

void TYEBag::HandleLoad() {
  if (socket()) socket()->SetCollider(true);
  Setup();
}

void TYEBag::Setup() {
  if (!socket() || !draggable) return;
#ifdef TILLORY_CHECKED
  rtext = GetTextNum();
#endif
  SetNum();
  for (auto& toy : socket()->Toys()) StartFitting(*toy);
}

// ---- A toy comes

void TYEBag::HandleRecieve(Sender, TYDraggableObject& toy) {
  TYCDebugLogDisplayer::OwnPrinter("recieve s=", *socket(), " dho=", toy.object.name, " w=", width, " h=", height);
  // The newcomer is already counted: with itemNum 3, the fourth toy is the first to fall out.
  if (socket()->Count() > itemNum && object.IsActive()) {
    StartRoutine(YFull(toy));
  } else {
    StartFitting(toy);
  }
}

Routine TYEBag::YFull(Ref<TYDraggableObject> toy) {
  constexpr float bobSeconds = 1 / 6.1f;
  socket()->SetCollider(false);
  // The toy is taken out only after the event that reported its arrival has run its course.
  co_await EndOfFrame();
  if (socket()->Remove(toy)) DropInFront(*toy, *draggable);
  aud.Play();
  co_await MoveLocalTo(socket(), {0, -0.2f}, bobSeconds);
  co_await MoveLocalTo(socket(), {}, bobSeconds);
  EndFull();
}

// Runs after the bob, and also when the bag is switched off or destroyed in the middle of it, so
// that the socket doesn't stay lowered with its collider off.
void TYEBag::EndFull() {
  if (!_socket) return;
  _socket->SetLocalPositionY(0);
  _socket->SetCollider(true);
}

// It goes on while the bag is switched off.
void TYEBag::StartFitting(TYDraggableObject& toy) {
  StopFitting(toy);
  fittings.push_back({toy, TYGameManager::Instance()->StartRoutine(YRecieve(toy))});
}

void TYEBag::StopFitting(const TYDraggableObject& toy) {
  // A fitting that gave up early leaves its entry behind, so those that have ended are swept out
  // here too.
  std::erase_if(fittings, [&](Fitting& each) {
    if (each.toy == toy) TYGameManager::Instance()->StopRoutine(each.routine);
    return !each.routine.IsRunning();
  });
}

Routine TYEBag::YRecieve(Ref<TYDraggableObject> toy) {
  SetNum();
  co_await Seconds(0.1f);
  // The routine runs on the game manager and can outlive the bag; the toy may also have left
  // during the wait.
  if (!Exists() || !toy || toy->HoldingSocket() != socket()) co_return;
  float seconds = speed > 0 ? 1 / speed : 0;
  auto measure = [&] {
    // Without usable bounds the toy counts as a point at its own position, which gets scale 1 and
    // no turn unless it brings its own pose.
    Rectangle bounds = TYUtilities::CalculateBoundsFromRenderers(toy->object, toy->Physics()->customBounds);
    return IsFinite(bounds.Center()) && bounds.width > 0
               ? bounds
               : Rectangle{toy->WorldPositionX(), toy->WorldPositionY(), 0, 0};
  };

  auto sprites = toy->Sprites();
  // Back to full size and straight first, or a second fitting would measure the shrunken toy and
  // work out the wrong scale.
  if (sprites) sprites->SetScale({1, 1}), sprites->SetLocalRotation(0);
  toy->SetScale({1, 1}), toy->SetLocalRotation(0);
  TYUtilities::ComponentSetActive<TYEStackable>(Ref(toy->object), false);
  draggable->canBeDestroyed = false;
  SetComponents(*toy, false);
  aud2.Play();
  // Within the socket, since the bag may be carried meanwhile.
  if (!co_await MoveLocalTo(toy, socket()->WorldToLocal(socket()->WorldPosition() + Vector2{0, 0.5f}), seconds))
    co_return;

  Rectangle bounds = measure();
  PoseInBag pose = FitIntoBag(*toy, {bounds.width, bounds.height}, *this);
  TYCDebugLogDisplayer::OwnPrinter("name=", toy->object.name, " x1=", bounds.width, " y1=", bounds.height, " w=", width,
                                   " h=", height);
  if (!co_await ScaleTo(toy, {pose.scale, pose.scale}, seconds)) co_return;
  if (pose.angle && sprites && !co_await TurnBy(sprites, *pose.angle, seconds / 3).Of(toy)) co_return;

  Vector2 middle = (measure().Center() - toy->WorldPosition()) * pose.scale;
  if (!co_await MoveLocalTo(toy, {toy->LocalPositionX() - middle.x, socketOffset - middle.y}, seconds)) co_return;
  RefitForBag(*toy);
  // StopFitting would stop this very routine, so the entry is erased by hand.
  std::erase_if(fittings, [&](Fitting& each) { return each.toy == toy; });
  draggable->canBeDestroyed = SetDestroyable();
}

void TYEBag::SetComponents(TYDraggableObject& toy, bool enabled) {
  for (auto& body : toy.GetComponentsBelow<RigidBody>(true)) {
    if (&body->object == &toy.object) continue;
    body->SetSimulated(enabled);
    // They are kinematic after leaving the bag as well, so gravity doesn't pull them off the toy.
    body->SetType(BodyType::Kinematic);
  }
}

bool TYEBag::SetDestroyable() { return !socket() || CanAllBeDestroyed(*socket()); }

// ---- A toy goes

void TYEBag::HandleRemove(Sender, TYDraggableObject& toy) {
  // This comes first, or the fitting would go on shrinking a toy that is already out.
  StopFitting(toy);
  SetComponents(toy, true);
  TYUtilities::ComponentSetActive<TYEStackable>(Ref(toy.object), true);
  toy.SetScale({1, 1});
  RefitForBag(toy);
  SetNum();
  draggable->canBeDestroyed = SetDestroyable();
}

void TYEBag::HandleDestroy() {
  StopAllRoutines();
  EndFull();
  DestroyContents(*socket());
}

// ---- The count

Ref<WorldText> TYEBag::GetTextNum() {
  if (auto label = GetComponentBelow<WorldText>(); label || !socket()) return label;
  SceneObject& sign = SceneObject::Create("text", socket()->transform.ParentPointer());
  sign.SetDoNotSave(neverSaved);
  sign.transform.SetLocalScale({0.25f, 0.25f, 0.25f});
  TYUtilities::QuickSort(sign.AddComponent<SortingGroup>(), 100);
  auto& label = sign.AddComponent<WorldText>();
  label.anchor = TextAnchor::MiddleCenter;
  label.alignment = TextAlignment::Center;
  label.color = {0, 0, 0, 1};
  label.fontSize = 27;
  return label;
}

void TYEBag::SetNum() {
  if (socket()) SetNum(socket()->Count());
}

// Without a label, as in a build that isn't checked, this does nothing.
void TYEBag::SetNum(int num) {
  if (rtext) rtext->text = std::to_string(num);
}

}
