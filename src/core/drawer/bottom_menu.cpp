/*
 * Builds the strip and the row, opens and closes the drawer, and moves it sideways. Opening and
 * closing are routines that glide the camera and the row together, with isVisible and isClosing as
 * their state, so whoever stops one has to set these right. Sideways a finger only leaves a push
 * in offsetX, which OnLateFrame spends: it fills and measures the row, lets its members glide, and
 * moves the whole last.
 */
#include "core/drawer/bottom_menu.h"

#include "core/rooms/camera_bounds.h"
#include "core/rooms/camera_manager.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite_renderer.h"

// What it holds is in bottom_menu_objects.cpp.
namespace Tillory::Core {

void BottomMenu::OnCreated() {
  SceneSingleton::OnCreated();
  SetupWalls();
  sortingGroup = object.AddComponent<Tillory::SortingGroup>();
  // ShowAbove writes to the sorting group, so that has to exist first. The layer set after it
  // wins, but the order of 32000 stays.
  ShowAbove(true);
  sortingGroup->SetSortingLayerName("Default");
}

void BottomMenu::SetupWalls() {
  walls = SceneObject::Create("walls", &transform);
  objects = SceneObject::Create("objects", &transform);
  PlaceRow(-2 * Height());
  if (!wall) return LogError("A drawer needs a picture of its wall", *this);
  // Neighbours overlap a little, so that no gap shows.
  float step = wall->Size().x - 0.03f;
  // With a step of 2 this is 56, and the tiles stand from -55 to 55, centred on the drawer.
  wallsWidth = step * numberOfWalls / 2;
  for (int i = 0; i < numberOfWalls; ++i) {
    SceneObject& tile = SceneObject::Create(Text(i), &walls->transform);
    tile.transform.SetLocalPosition({(static_cast<float>(i) + 0.5f) * step - wallsWidth, 0, 0});
    auto& renderer = tile.AddComponent<SpriteRenderer>();
    renderer.sprite = wall;
    renderer.SetSortingLayerName("S_INTERACTIVE");
  }
  maxNumberOfChars = static_cast<int>(wallsWidth * numberOfWalls / spaceBetwenObjects);
}

Routine BottomMenu::OnStarted() {
  while (!TYCameraBounds::Instance()) co_await NextFrame();
  transform.SetPosition({TYCameraBounds::Instance()->WorldPositionX(), 0, 0});
  if (auto game = TYGameManager::Instance()) game->unfocused.Add(*this, &BottomMenu::HandleUnfocused);
  if (auto camera = TYCameraManager::Instance()) {
    camera->onCameraMoved.Add(*this, &BottomMenu::CameraMoved);
    camera->onUnderMoved.Add(*this, &BottomMenu::Slide);
    camera->onPointerDownUnderMenu.Add(*this, &BottomMenu::HideMenuClick);
    camera->onRoomChanged.Add(*this, &BottomMenu::HandleRoomChanged);
  }
}

void BottomMenu::OnDestroyed() {
  SceneSingleton::OnDestroyed();
  if (auto game = TYGameManager::Instance()) game->unfocused.Remove(*this, &BottomMenu::HandleUnfocused);
  if (auto camera = TYCameraManager::Instance()) {
    camera->onCameraMoved.Remove(*this, &BottomMenu::CameraMoved);
    camera->onUnderMoved.Remove(*this, &BottomMenu::Slide);
    camera->onPointerDownUnderMenu.Remove(*this, &BottomMenu::HideMenuClick);
    camera->onRoomChanged.Remove(*this, &BottomMenu::HandleRoomChanged);
  }
}

// ---- Open and close

bool BottomMenu::IsVisible() {
  auto drawer = Instance();
  return drawer && drawer->isVisible;
}

bool BottomMenu::MovesCamera() {
  auto drawer = Instance();
  return drawer && (drawer->isVisible || drawer->isClosing);
}

float BottomMenu::Height() const { return wall ? wall->Size().y : 0; }

void BottomMenu::ShowAbove(bool isAbove) {
  sortingGroup->SetSortingLayerName(isAbove ? "S_DRAGGABLE" : "S_INTERACTIVE");
  sortingGroup->sortingOrder = isAbove ? 32000 : 0;
}

void BottomMenu::PlaceRow(float height) {
  Vector3 place = objects->transform.Position();
  objects->transform.SetPosition({place.x, height, place.z});
}

void BottomMenu::ShowMenu() {
  bool isStartRoom = TYGeneralGameManager::Instance()->IsStartRoom(TYCameraManager::Instance()->CurrentRoom());
  // Opening during the closing glide would stop YHideMenu before it clears isClosing.
  if (isStartRoom || isVisible || isClosing) return;
  RebuildMenu();
  StopAllRoutines();
  StartRoutine(YShowMenu());
}

Routine BottomMenu::YShowMenu() {
  if (ShouldHideMenu()) co_return;
  isVisible = true;
  ShowAbove(true);
  for (auto& [group, members] : menuObjects) {
    if (group == currentMenuGroup) continue;
    for (auto& member : members) {
      if (member) member->transform.SetPosition(hidePosition);
    }
  }
  // Wherever the camera is, and however many there are, the row is seen from its beginning: there stand those who live
  // here.
  const Rectangle& view = TYCameraBounds::Instance()->Rect();
  // With a spacing of 2, three people reach 4 to either side; in a view 20 wide the width is 10,
  // and they stand in its middle. Fifteen reach 16, so the first of them stands 2 from the left
  // edge and the last ones lie beyond the right.
  width = std::max(view.width / 2, layout.Update(objects->transform, spaceBetwenObjects, maxNumberOfChars));
  offsetX = 0;
  transform.SetPosition({view.XMin() + width, 0, WorldPositionZ()});
  co_await YGlide(true);
}

// The camera goes down to the drawer while the row rises into it, or the other way round.
Routine BottomMenu::YGlide(bool isOpening) {
  // Starts from where both are now, so a glide that replaces another goes on without a jump. At 60
  // frames a second it takes about 20 frames, and the cap at 1 makes the last one land exactly on
  // the end.
  float cameraStart = TYCameraBounds::Instance()->WorldPositionY(), rowStart = objects->transform.Position().y;
  for (float progress = 0; progress < 1;) {
    progress = std::min(progress + Clock::FrameSeconds() * menuAnimationSpeed, 1.f);
    TYCameraBounds& camera = *TYCameraBounds::Instance();
    float cameraEnd = camera.GameCamera().size - (isOpening ? Height() : 0);
    camera.SetWorldPositionY(Lerp(cameraStart, cameraEnd, progress));
    PlaceRow(Lerp(rowStart, Height() * (isOpening ? -1 : hiddenRow), progress));
    co_await EndOfFrame();
  }
}

// Gliding starts only from an open drawer, so a second call doesn't restart it. The instant way
// also runs on a closed one and puts everything straight.
void BottomMenu::HideMenu(bool instant) {
  if (!instant) {
    if (!isVisible) return;
    StopAllRoutines();
    StartRoutine(YHideMenu());
    return;
  }
  if (auto camera = TYCameraBounds::Instance()) camera->SetWorldPositionY(camera->GameCamera().size);
  PlaceRow(hiddenRow * Height());
  StopAllRoutines();
  // A glide that was stopped can't clear these itself.
  isVisible = isClosing = false;
  for (int i = 0; i < SlotCount(); ++i) objects->transform.Child(i).SetLocalPosition(SlotOf(i));
  ShowAbove(false);
  hideMenu(true);
}

// The row stays in front until it is down, and until then isClosing keeps MovesCamera true and
// ShowMenu from opening.
Routine BottomMenu::YHideMenu() {
  isVisible = false;
  isClosing = true;
  hideMenu(false);
  co_await YGlide(false);
  ShowAbove(false);
  isClosing = false;
}

void BottomMenu::SwapGroups(std::string group) {
  // This may cut off YHideMenu, which would leave isClosing set. The routine outlives this call,
  // so it gets a name of its own.
  StopAllRoutines();
  isClosing = false;
  StartRoutine(YSwapMenu(std::move(group)));
}

Routine BottomMenu::YSwapMenu(std::string group) {
  co_await YHideMenu();
  co_await Seconds(0.1f);
  SetActiveMenuGroup(group);
  co_await YShowMenu();
}

void BottomMenu::SetActiveMenuGroup(std::string_view group) {
  if (group == currentMenuGroup) return;
  currentMenuGroup = group;
  RebuildMenu();
}

// A toy in the hand is on its way into a room, so the room is shown whole. People may be on their way into the drawer.
bool BottomMenu::ShouldHideMenu() const {
  for (auto& held : TYCameraManager::Instance()->GetCurrentObjects()) {
    auto* component = dynamic_cast<Component*>(held.Target());
    if (!component) continue;
    // Compares the exact class, so one derived from it is no plain toy. A plain toy closes the
    // drawer at any height, unless it is a character, which then never does; everything else
    // closes it only above y = 0.
    bool isPlainToy = &component->Class() == &ClassTable<TYDraggableObject>::info;
    if (isPlainToy ? !IsCharacter(component->object) : component->transform.Position().y > 0) return true;
  }
  return false;
}

void BottomMenu::HideMenuClick(Vector2) { HideMenu(false); }

void BottomMenu::CameraMoved(float) {
  if (isVisible && !TYCameraManager::Instance()->InputsWithoutObjects().empty()) HideMenu(false);
}

void BottomMenu::HandleRoomChanged(TYGeneralGameManager::RoomInformations& room) {
  HideMenu(TYGeneralGameManager::Instance()->IsStartRoom(room));
}

// ---- Every frame

void BottomMenu::OnLateFrame() {
  if (!TYCameraBounds::Instance()) return;
  if (isVisible && ShouldHideMenu()) HideMenu(false);
  KeepGroupInRow();
  const Rectangle& view = TYCameraBounds::Instance()->Rect();
  float reach = layout.Update(objects->transform, spaceBetwenObjects, maxNumberOfChars);
  float before = std::exchange(width, std::max(view.width / 2, reach));
  // Whoever joins it in front is seen, too, unless a finger has pulled it. The others glide on from where they are.
  if (std::abs(WorldPositionX() - before - view.XMin()) < 0.1f) {
    // In a view up to 20 wide, nine people reach 10 and ten reach 11: the drawer moves 1 to the
    // right and each child 1 to the left, so they stay put in the world.
    transform.SetPosition({view.XMin() + width, 0, WorldPositionZ()});
    for (Transform* child : objects->transform.Children())
      child->SetLocalPosition(child->LocalPosition() + Vector3{before - width, 0, 0});
  }
  GlideToSlots();
  KeepInView();
}

// By pixels, turned round.
void BottomMenu::Slide(Vector2 positionDelta) {
  if (!TYCameraBounds::Instance()) return;
  Camera& camera = *TYGameManager::Instance()->gameCamera;
  float delta = camera.ScreenToWorld({}).x - camera.ScreenToWorld(positionDelta).x;
  const Rectangle& view = TYCameraBounds::Instance()->Rect();
  float x = WorldPositionX();
  // Past its end the row follows the finger only slowly.
  if (x - width > view.XMin()) delta *= 0.25f;
  if (x + width < view.XMax()) delta *= 0.25f;
  float target = x + delta;
  if (target - width > view.XMin()) target = view.XMin() + width;
  if (target + width < view.XMax()) target = view.XMax() - width;
  // The push may end at most maxOffset past the edge. If the row is already 1 past it, a finger's
  // way of 4 counts as 1, the target falls back to the edge, and the push is cut to 0.6, which
  // ends at 1.6.
  offsetX = Clamp(delta, target - x - maxOffset, target - x + maxOffset);
  justSet = true;
}

void BottomMenu::KeepInView() {
  const Rectangle& view = TYCameraBounds::Instance()->Rect();
  float x = WorldPositionX() + offsetX;
  // A push that would lead past maxOffset, as when it is still there in the next frame, is undone
  // whole.
  if (x - width > view.XMin() + maxOffset || x + width < view.XMax() - maxOffset) {
    x -= std::exchange(offsetX, 0);
  }

  if (x - wallsWidth > view.XMin()) x = view.XMin() + wallsWidth;
  if (x + wallsWidth < view.XMax()) x = view.XMax() - wallsWidth;

  if (!std::exchange(justSet, false)) {
    // The row springs back to the edge of the screen, and what is left of a push runs out.
    float share = Clamp01(Clock::FrameSeconds() * 6);
    if (x - width > view.XMin()) x = Lerp(x, view.XMin() + width, share);
    if (x + width < view.XMax()) x = Lerp(x, view.XMax() - width, share);
    // At 60 frames a second the push loses about 23% in a frame. That alone never reaches 0, so a
    // small remainder is cut off.
    offsetX = Lerp(offsetX, 0, Clamp01(Clock::FrameSeconds() * 14));
    if (std::abs(offsetX) < 0.04f) offsetX = 0;
  }
  transform.SetPosition({x, 0, WorldPositionZ()});
}

}
