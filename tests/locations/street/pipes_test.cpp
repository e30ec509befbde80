#include "core/rooms/camera_manager.h"
#include "core/rooms/full_view.h"
#include "engine/services/preferences.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "locations/street/pipe_board.h"
#include "locations/street/pipe_game.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Street;

class Pipes : public PlayedApp {
 protected:
  // A piece of a way over the board, and how many quarter turns it needs for that.
  struct Turned {
    IntInt cell;
    int turns;
  };
  using Types = std::function<TileType(IntInt)>;

  Pipes() : PlayedApp("street") {}

  static TYCStreetPipeGameSpawner& Board() { return Get<TYCStreetPipeGameSpawner>("Pipe Game"); }
  static TYCStreetPipeGameManager& Game() { return Get<TYCStreetPipeGameManager>("Pipe Game"); }
  static int Score() { return Get<TYCStreetPipeGameScoreManager>("Pipe Game").Score(); }
  static bool IsDripping() {
    auto effect = Get<Extensions::TYEInstantiateParticleSystem>("Pipe Game/Leak").ParticleSystem();
    return effect && effect->IsEmitting();
  }

  void Play() {
    Go("Laundry");
    Tap("Pipe Game");
    ASSERT_TRUE(Core::FullView::IsAnyOn());
  }

  // The shortest way from the valve to the flower, with every piece turned as it needs to be.
  static std::vector<Turned> Solve(const Types& types) {
    for (int length = 2; length < 30; ++length) {
      for (int side = 0; side < 4; ++side) {
        std::vector<Turned> way{{{0, 0}, (side + 2) % 4}};
        if (Extend(types, way, side, length)) return way;
      }
    }
    return {};
  }

 private:
  static bool Extend(const Types& types, std::vector<Turned>& way, int side, int length) {
    constexpr IntInt steps[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};
    IntInt cell{way.back().cell.x + steps[side].x, way.back().cell.y + steps[side].y};
    if (cell.x < 0 || cell.x > 8 || cell.y < 0 || cell.y > 5 || static_cast<int>(way.size()) == length) return false;
    for (auto& turned : way) {
      if (turned.cell == cell) return false;
    }
    int entry = (side + 2) % 4;
    auto leave = [&](int exit, int turns) {
      way.push_back({cell, turns});
      if (Extend(types, way, exit, length)) return true;
      way.pop_back();
      return false;
    };
    TileType type = types(cell);
    switch (type) {
      case TileType::End:
        way.push_back({cell, 0});
        return true;
      case TileType::Straight:
      case TileType::Cross:
        return leave(side, type == TileType::Cross ? 0 : entry % 2);
      case TileType::Curve:
      case TileType::DoubleCurve: {
        int pairs = type == TileType::Curve ? 4 : 2;
        return leave((entry + 1) % 4, (entry + 3) % 4 % pairs) || leave((entry + 3) % 4, (entry + 2) % 4 % pairs);
      }
      default:
        return false;
    }
  }
};

TEST_F(Pipes, EveryBoardCanBeSolvedAlongItsOwnWay) {
  Go("Laundry");
  for (int i = 0; i < 3000; ++i) {
    Board().Generate();
    ASSERT_FALSE(Solve([](IntInt cell) { return Board().TypeAt(cell); }).empty()) << "board " << i;
  }
}

TEST_F(Pipes, NoBoardIsSolvedBeforeItBegins) {
  Play();
  constexpr IntInt steps[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};
  for (int i = 0; i < 300; ++i) {
    Board().StartSpawn(20);
    IntInt cell;
    for (int side = 2, length = 0; length < 100; ++length) {
      cell = {cell.x + steps[side].x, cell.y + steps[side].y};
      auto tile = Board().TileAt(cell);
      int entry = (side + 2) % 4;
      if (!tile || !tile->gates[static_cast<size_t>(entry)]) break;
      ASSERT_NE(tile->tileType, TileType::End) << "board " << i;
      bool isBent = tile->tileType == TileType::Curve || tile->tileType == TileType::DoubleCurve;
      side = isBent ? 3 - entry : side;
    }
  }
}

TEST_F(Pipes, WhoLeadsTheWaterToTheFlowerHasADryPipe) {
  Play();
  auto way = Solve([](IntInt cell) { return Board().TileAt(cell)->tileType; });
  ASSERT_FALSE(way.empty());
  for (auto& [cell, turns] : way) {
    for (int i = 0; i < turns; ++i) {
      Tap(Board().TileAt(cell));
      Tap(Board().TileAt(cell));  // it turns already
      Wait(0.6f);
    }
    EXPECT_EQ(Board().TileAt(cell)->rotation, turns);
  }
  ASSERT_TRUE(WaitUntil([] { return Board().TileAt({0, 0})->full; }, 30));
  int pieces = static_cast<int>(way.size()) - 1;
  EXPECT_TRUE(WaitUntil([&] { return Score() == 2 * pieces + 1; }, 120));
  EXPECT_EQ(Preferences::GetInt("HighScore"), Score());
  Wait(9);
  EXPECT_FALSE(IsDripping());
  Tap("UI/Leave/Button");
  EXPECT_FALSE(Core::FullView::IsAnyOn());
  EXPECT_NEAR(Core::TYCameraManager::Instance()->CameraTransform().Position().y, 5, 0.01f);
  EXPECT_FALSE(IsDripping());
  Wait(150);
  EXPECT_TRUE(IsDripping());
}

TEST_F(Pipes, WaterThatFindsNoPipeFloodsTheBoard) {
  Play();
  auto start = Board().TileAt({0, 0});
  Tap(start);  // to the left, off the board
  Wait(21);
  ASSERT_TRUE(WaitUntil([] { return Board().TileAt({8, 5})->full; }, 10));
  EXPECT_EQ(Score(), 0);
  EXPECT_FALSE(Heard("reward"));
  Wait(5);
  EXPECT_TRUE(IsDripping());
  Tap("UI/Leave/Button");
  Tap("Pipe Game");
  Wait(1);
  Tap(Board().TileAt({8, 5}));
  EXPECT_EQ(Board().TileAt({8, 5})->rotation, 1) << "the next board can be turned again";
}

TEST_F(Pipes, APauseGivesTimeToLook) {
  Play();
  Wait(3);
  auto& left = Get<InterfaceText>("UI/Time");
  Tap("UI/Stop");
  std::string before = left.text;
  Wait(5);
  EXPECT_EQ(left.text, before);
  Tap("UI/Pause");
  Wait(2);
  EXPECT_NE(left.text, before);
}

TEST_F(Pipes, HoweverAGameIsLeftTheChildIsInTheRoomAndTimeRuns) {
  const std::pair<const char*, std::function<void()>> ways[] = {{"back key", [&] { PressBack(); }},
                                                                {"another room", [&] { Go("Street"); }},
                                                                {"pause", [&] { Pause(); }},
                                                                {"restart", [&] { Restart(); }},
                                                                {"crash", [&] { Crash(); }}};
  for (auto& [name, leave] : ways) {
    for (float seconds : {0.2f, 22.f, 30.f}) {
      SCOPED_TRACE(Text(name, " after ", seconds));
      Play();
      Wait(seconds);
      Tap("UI/Stop");
      EXPECT_EQ(Clock::Scale(), 0);
      leave();
      EXPECT_EQ(Clock::Scale(), 1);
      EXPECT_FALSE(Core::FullView::IsAnyOn());
      EXPECT_NEAR(Core::TYCameraManager::Instance()->CameraTransform().Position().y, 5, 0.01f);
      EXPECT_FALSE(Thing("Pipe Game/Board").IsActive());
      EXPECT_TRUE(CanTouch("HomeButton"));
    }
  }
}

}
