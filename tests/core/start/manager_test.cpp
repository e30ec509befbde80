#include "core/start/manager.h"

#include "core/rewards/gift_screen.h"
#include "core/start/general_game_manager.h"
#include "tests/fixtures/time_fixture.h"

namespace Tillory::Test {

using ManagerTest = TimeTest;

TEST_F(ManagerTest, OfSeveralInASceneTheFirstIsMeant) {
  EXPECT_FALSE(TYGiftSystem::Instance());
  SceneObject& sleeping = SceneObject::CreateInactive("Sleeping");
  auto& first = sleeping.AddComponent<TYGiftSystem>();
  EXPECT_EQ(TYGiftSystem::Instance(), &first) << "although it was never created";
  auto& second = Make<TYGiftSystem>();
  EXPECT_EQ(TYGiftSystem::Instance(), &first);
  DestroyNow(&second.object);
  EXPECT_EQ(TYGiftSystem::Instance(), &first) << "found again";
  DestroyNow(&sleeping);
  EXPECT_FALSE(TYGiftSystem::Instance());
}

TEST_F(ManagerTest, AManagerIsKnownOnceItIsAwake) {
  auto manager = New<TYGeneralGameManager>();
  EXPECT_NE(TYGeneralGameManager::Instance(), manager.get());
  manager->ManagerSingleton::HandleAwake();
  EXPECT_EQ(TYGeneralGameManager::Instance(), manager.get());
  EXPECT_FALSE(manager->IsStartRoom(TYGeneralGameManager::RoomInformations())) << "it has no rooms";
}

}
