#include "engine/drawing/sprite_renderer.h"
#include "locations/street/posters.h"
#include "locations/street/sprite_animation.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Street;

class Pictures : public PlayedApp {
 protected:
  Pictures() : PlayedApp("street") {}
  static std::string Shown(const Which& thing) { return Get<SpriteRenderer>(thing).sprite->name; }
};

TEST_F(Pictures, ACatWinksAndDoesNotTakeThatForItsFace) {
  Go("Street");
  std::string face = Shown("Cat");
  Tap("Cat");
  Wait(0.2f);
  std::string wink = Shown("Cat");
  EXPECT_NE(wink, face);
  Restart();
  Go("Street");
  EXPECT_EQ(Shown("Cat"), face);
  Tap("Cat");
  Wait(0.2f);
  EXPECT_EQ(Shown("Cat"), wink);
  Wait(1);
  EXPECT_EQ(Shown("Cat"), face);
}

TEST_F(Pictures, AShakenPosterHangsAsStraightAsBefore) {
  Go("Street");
  float angle = Thing("Pudding").transform.LocalAngle();
  Tap("Pudding");
  Wait(0.2f);
  EXPECT_NE(Thing("Pudding").transform.LocalAngle(), angle);
  Restart();
  EXPECT_NEAR(Thing("Pudding").transform.LocalAngle(), angle, 0.01f);
  for (int tap = 0; tap < 3; ++tap) Tap("Pudding"), Wait(0.2f);
  Wait(2);
  EXPECT_NEAR(Thing("Pudding").transform.LocalAngle(), angle, 0.01f) << "also after quick taps";
}

TEST_F(Pictures, NobodyGetsTheLastPartOfThePoster) {
  Go("Street");
  std::set<std::string> heads;
  for (int i = 0; i < 40; ++i) {
    Get<TYCStreetEntrancePosters>("Somebody").ChangePosters();
    heads.insert(Shown("Somebody/Top"));
  }
  EXPECT_EQ(heads.size(), 3u);
}

}
