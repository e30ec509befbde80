#pragma once
#include <map>

#include "core/start/general_game_manager.h"

namespace Tillory {
class Sprite;
class SortingGroup;
}

namespace Tillory::Core {

class TYPhysics;

// The drawer below the house, where people, pets and a few things are put away. It keeps them in groups and shows one
// of them as a row. Opening it lowers the camera; a finger on it pulls the row to and fro.
//
// An object that is taken out stays where it is: whoever takes it puts it where it belongs.
class [[not_saved]] BottomMenu : public SceneSingleton<BottomMenu> {
 public:
  // What an object tells the drawer that it lies in.
  class IMenuLayoutElement {
   public:
    virtual ~IMenuLayoutElement() = default;
    virtual Vector2 GetOffsetInMenu() const = 0;  // from the middle of its slot
    virtual std::string GetGroupString() const = 0;
  };
  struct MenuEntry {
    float localOffset = 0;  // its x in the row
    Ref<SceneObject> sceneObject;
  };
  // The slots of the row: one for each child of the row's object, in their order.
  class [[not_saved]] MenuLayout {
   public:
    const std::vector<MenuEntry>& Entrys() const { return entrys; }
    const MenuEntry* GetMenuEntry(SceneObject& target) const;  // or nullptr
    // Returns how far the row reaches to either side.
    float Update(Transform& parentTransform, float spaceBetwenObjects, int maxNumberOfObjects);

   private:
    std::vector<MenuEntry> entrys;
  };
  using MenuData = std::map<std::string, std::vector<Ref<SceneObject>>, std::less<>>;

  Event<bool> hideMenu;                 // it closes: at once, or else gliding
  Ref<Sprite> wall;                     // a tile of the strip that the row stands before; its height is the drawer's
  float maxOffset = 1.6f;               // how far the row can be pulled past an edge of the screen
  float yOffset = 0;                    // of the slots in the row
  Vector3 hidePosition{-999, -100, 0};  // where the other groups wait
  float spaceBetwenObjects = 2;

  // ---- Open and close

  static bool IsVisible();    // also where there is no drawer
  static bool MovesCamera();  // it is open, or still closing
  void ShowMenu();          // not in the start room, nor while something is held that doesn't belong in it
  void HideMenu(bool instant);
  void SwapGroups(std::string group);  // closes it and opens it with another one
  void SetActiveMenuGroup(std::string_view group);
  bool ShouldHideMenu() const;

  // ---- What is in it

  // The one that is shown. Writing it lays out nothing; SetActiveMenuGroup does.
  [[property(currentMenuGroup, CurrentMenuGroup, SetCurrentMenuGroup)]] const std::string& CurrentMenuGroup() const {
    return currentMenuGroup;
  }
  void SetCurrentMenuGroup(std::string_view group) { currentMenuGroup = group; }
  const std::string& GetActiveGroup() const { return currentMenuGroup; }
  const MenuData& GetMenuData() const { return menuObjects; }
  const MenuLayout& Layout() const { return layout; }
  void AddMenuGroup(std::string_view group) { menuObjects.try_emplace(std::string(group)); }
  bool ContainsObject(std::string_view group, SceneObject& object) const;  // that group, or else any
  static bool ContainsObjectSlowCheck(SceneObject& object);                // also where there is no drawer

  // Without a group it goes into the one that is shown: next to where it is, or else in front; at once into its slot,
  // or else gliding. What is put into the shown group "DELETE" is gone for good.
  void AddObjectToMenu(std::string_view group, SceneObject& object, bool toClosest, bool snap);
  void AddObjectToCurrentMenu(SceneObject& object, bool toClosest, bool snap);  // only into the row
  void AddToGroupInternal(SceneObject& object, std::string_view group);         // only into the list
  void RemoveObjectFromMenu(std::string_view group, SceneObject& object);
  // Also lets what it carries fall and bump again. False when it wasn't there.
  bool RemoveIfInMenu(std::string_view group, SceneObject& object);
  // Whether what an object carries falls and bumps.
  void EnableDisableMenuItemPhysics(SceneObject& object, bool enable);
  // Sorts all objects into their groups and lays the row out anew.
  void RebuildMenu();

 private:
  static constexpr int numberOfWalls = 56;
  static constexpr float menuAnimationSpeed = 3;       // of the whole way, in a second
  static constexpr float characterAnimationSpeed = 8;  // units a second
  static constexpr float hiddenRow = -2.5f;            // where the row is while the drawer is closed, in its heights
  struct StilledParts {
    Ref<SceneObject> object;
    std::vector<Ref<TYPhysics>> parts;
  };

  void OnCreated() override;
  Routine OnStarted();
  void OnLateFrame();
  void OnDestroyed() override;
  void SetupWalls();

  void HideMenuClick(Vector2 position);
  void CameraMoved(float x);
  void Slide(Vector2 positionDelta);
  void HandleRoomChanged(TYGeneralGameManager::RoomInformations& room);
  void HandleUnfocused() { HideMenu(true); }
  Routine YShowMenu();
  Routine YHideMenu();
  Routine YSwapMenu(std::string group);
  Routine YGlide(bool isOpening);

  float Height() const;  // of the wall
  void PlaceRow(float height);
  void ShowAbove(bool isAbove);
  int SlotCount() const;
  static Vector2 OffsetIn(SceneObject& object);
  Vector2 SlotOf(int child) const;
  void KeepGroupInRow();
  void GlideToSlots();
  void KeepInView();
  bool RemoveFromGroups(std::string_view group, SceneObject& object);

  Ref<SceneObject> walls, objects;  // the strip and the row
  int maxNumberOfChars = 0;         // that the row has slots for
  float wallsWidth = 0;             // half the strip's length
  float width = 0;                  // how far the row reaches to either side, at least as far as the view
  float offsetX = 0;                // how far the drawer moves in a frame
  bool justSet = false;             // a finger has moved it in this frame
  bool isVisible = false;
  bool isClosing = false;
  MenuLayout layout;
  Ref<Tillory::SortingGroup> sortingGroup;
  std::string currentMenuGroup = "none";
  MenuData menuObjects;
  std::vector<StilledParts> disabledPhysicsList;
};

}
