#include <random>

#include "core/drawer/bottom_menu.h"
#include "core/rooms/camera_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/drawing/camera.h"
#include "engine/physics/collider.h"
#include "tests/fixtures/played_room.h"

namespace Tillory::Test {

// Three fingers that take, drag, throw and tap whatever they find in the house, each time in another way.
class ChildTest : public PlayedRoom, public testing::WithParamInterface<int> {
 protected:
  ChildTest() : PlayedRoom(1600, 900, "home") {}

  struct Finger {
    Vector2 from, to;
    int frame = 0, steps = 0, end = 0;
  };

  int Any(int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); }
  static std::vector<Ref<TYDraggableObject>> Toys() { return Scene::Current().FindAll<TYDraggableObject>(); }
  Vector2 Place() {
    auto toys = Toys();
    auto grip = toys[static_cast<size_t>(Any(static_cast<int>(toys.size())))]->Physics()->DraggableCollider();
    Vector2 pixel = TYCameraManager::Instance->GameCamera().WorldToScreen(grip->Bounds().center);
    bool isSeen = pixel.x > 0 && pixel.x < 1600 && pixel.y > 0 && pixel.y < 900;
    return isSeen ? pixel : Vector2(static_cast<float>(Any(1600)), static_cast<float>(Any(900)));
  }
  void Move(int id, Finger& finger) {
    if (finger.frame == finger.end) {
      Touches::Up(id);
      finger = {Place(), Place(), -Any(20), 1 + Any(20), 0};
      finger.end = finger.steps + 1 + Any(15);
    } else if (finger.frame == 0) {
      Touches::Down(id, finger.from);
    } else if (finger.frame > 0 && finger.frame <= finger.steps) {
      float share = static_cast<float>(finger.frame) / static_cast<float>(finger.steps);
      Touches::Move(id, Lerp(finger.from, finger.to, share));
    }
    ++finger.frame;
  }

  std::mt19937 random{static_cast<unsigned>(GetParam())};
};

TEST_P(ChildTest, NothingIsLostOrStuck) {
  for (int round = 0; round < 6; ++round) {
    TYCameraManager::Instance->GoToRoom(Any(2) ? "Bedroom" : "Kitchen", static_cast<float>(Any(10)) / 9);
    std::array<Finger, 3> fingers;
    for (int frame = 0; frame < 600; ++frame) {
      for (int id = 0; id < 3; ++id) Move(id, fingers[static_cast<size_t>(id)]);
      Wait(1);
    }
    for (int id = 0; id < 3; ++id) Touches::Up(id);
    Wait(150);
    for (auto& toy : Toys()) {
      SCOPED_TRACE(testing::Message() << toy->object.name << " in round " << round);
      EXPECT_FALSE(toy->IsMoving());
      EXPECT_FALSE(toy->IsFalling());
      EXPECT_TRUE(toy->Physics()->DraggableCollider()->IsEnabled());
      EXPECT_TRUE(toy->transform.Parent());
      bool isInDrawer = toy->transform.IsBelow(BottomMenu::Instance()->transform);
      EXPECT_TRUE(isInDrawer || toy->Physics()->Bottom() > 0.2f) << toy->Physics()->Bottom();
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Moods, ChildTest, testing::Range(1, 5));

}
