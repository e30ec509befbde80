#include "core/camera_manager.h"
#include "core/draggable.h"
#include "core/identifier.h"
#include "core/physics_link.h"
#include "core/placement.h"
#include "core/socket.h"
#include "core/sprites.h"
#include "engine/drawing/sorting_group.h"
#include "engine/drawing/sprite_renderer.h"
#include "tests/played_room.h"

namespace Tillory::Test {

// Where toys come to rest in the test room: its floor at height 1, its shelf at 4, the rug that lies before the wall.
class FallingTest : public PlayedRoom {
 protected:
  TYDraggableObject& ball = Get<TYDraggableObject>("Ball");
  TYDraggableObject& tower = Get<TYDraggableObject>("Tower");
  TYPlacementCollider& floor = Get<TYPlacementCollider>("Floor");
  TYPlacementCollider& shelf = Get<TYPlacementCollider>("Shelf");
  TYPlacementCollider& rug = Get<TYPlacementCollider>("Rug");

  // Takes a toy by its middle and lets it go elsewhere, without a swing.
  void Carry(TYDraggableObject& toy, Vector2 to) {
    Vector2 from = toy.WorldPosition();
    Down(0, At(from.x, from.y));
    Move(0, At(to.x, to.y));
    Wait(3);
    Up(0);
  }
  static Ref<Transform> StandOf(const TYDraggableObject& toy) { return toy.transform.Parent(); }
  static float FootOf(const TYDraggableObject& toy) { return toy.Physics()->Bottom(); }
  TYPlacementCollider& MakeShelf(Vector2 place, Vector2 size, std::string_view layer = "L_SHELF") {
    SceneObject& object = SceneObject::CreateInactive("New shelf");
    object.SetLayer(Layers::Find(layer));
    object.transform.SetPosition(place);
    object.AddComponent<BoxCollider>().SetSize(size);
    auto& placement = object.AddComponent<TYPlacementCollider>();
    object.SetActive(true);
    return placement;
  }
};

TEST_F(FallingTest, ToysComeToRestWhereTheyAreLetGo) {
  struct Case {
    const char* what;
    Vector2 to;
    const char* stand;
    float foot;
    const char* heard;  // besides what the finger did
  };
  for (const Case& test : {Case{"above the floor", {1, 3}, "Floor", 1, "OnGroundDroped "},
                           {"above the shelf", {3.5f, 6}, "Shelf", 4, "OnGroundDroped "},
                           {"just above the shelf", {3.5f, 4.6f}, "Shelf", 4, "OnGroundDroped "},
                           {"in the shelf", {3.5f, 4.2f}, "Shelf", 3.9f, "OnGroundPlaced "},
                           {"on the rug", {-6, 3}, "Rug", 2.5f, "OnGroundPlaced "},
                           {"above the rug", {-6, 5}, "Floor", 1, "OnGroundDroped "},
                           {"below the floor", {1, 1}, "Floor", 1, "OnGroundDroped "}}) {
    SCOPED_TRACE(test.what);
    Carry(ball, test.to);
    Wait(60);
    ASSERT_TRUE(StandOf(ball));
    EXPECT_EQ(StandOf(ball)->object.name, test.stand);
    EXPECT_NEAR(FootOf(ball), test.foot, 0.03f);
    EXPECT_FALSE(ball.IsFalling());
  }
}

}
