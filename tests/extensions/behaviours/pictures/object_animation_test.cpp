/*
 * Plays small films, made of objects that take turns being active or of sprites on one renderer,
 * and writes down what is seen at each step as a string of digits. Such a string shows order,
 * holds and wrapping at once, so a whole run is checked by one comparison.
 */
#include "extensions/behaviours/pictures/object_animation.h"

#include "tests/fixtures/added_props.h"

namespace Tillory::Test {

class FramesTest : public AddedProps {
 protected:
  TYEObjectAnimation& Film() {
    auto& film = Make<TYEObjectAnimation>();
    // Each object is named after its place in the list, so the names of the active ones spell out
    // the run. The list is filled before Start is called.
    for (auto name : {"0", "1", "2"}) film.objects.push_back(SceneObject::Create(name, &film.transform));
    film.object.AddComponent<TYIdentifier>();
    film.frameSpeed = 0.02f;  // one a frame
    Start(film);
    return film;
  }
  std::string Watch(TYEObjectAnimation& film, int frames) {
    std::string seen;
    // Looks first and waits afterwards, so the first digit is the state right after the call
    // before it. Two active objects would show up as an extra digit.
    for (; frames > 0; --frames, Wait(1)) {
      for (auto& frame : film.objects) seen += frame->IsActive() ? frame->name : "";
    }
    return seen;
  }
};

TEST_F(FramesTest, ObjectsTurnWrapAndStop) {
  struct Case {
    bool loop, circular;
    const char *first, *second, *heard;
  };
  // Without looping, the second call plays backwards, or from 0 again if circular. With looping it
  // asks for a stop, and the film runs on to the end it is heading for: 0 when it turns back, 2
  // when it wraps.
  for (auto [loop, circular, first, second, heard] :
       {Case{false, false, "01222", "21000", "onEndAnimReached onStartAnimReached "},
        {false, true, "01222", "01222", "onEndAnimReached onEndAnimReached "},
        {true, false, "01221", "00000", "onEndAnimReached onStartAnimReached "},
        {true, true, "01201", "22222", "onEndAnimReached onEndAnimReached "}}) {
    SCOPED_TRACE(Text(loop, circular));
    auto& film = Film();
    film.loop = loop, film.circularPlay = circular, film.stopIfLooping = true;
    Listen(film);
    film.PlayTheAnimation();
    EXPECT_EQ(Watch(film, 5), first);
    film.PlayTheAnimation();
    EXPECT_EQ(Watch(film, 5), second);
    EXPECT_EQ(Heard(), heard);
  }
}

TEST_F(FramesTest, TwinsFollowButPassNothingOn) {
  auto &first = Film(), &second = Film(), &third = Film();
  // The empty entry must be passed over. Third is a twin of second only, so it stays at 0 and adds
  // the last digit of 01220.
  first.twins = {RComponent(second), {}};
  second.twins = {RComponent(third)};
  first.PlayTheAnimation();
  EXPECT_EQ(Watch(second, 4) + Watch(third, 1), "01220");
  first.ResetAnimation();
  EXPECT_EQ(Watch(second, 1), "0");
}

TEST_F(FramesTest, ListenerMayPlayItAtItsEnd) {
  auto& film = Film();
  film.loop = film.circularPlay = true;
  film.onEndAnimReached.Add(film, &TYEObjectAnimation::PlayTheAnimation);
  film.PlayTheAnimation();
  // Calling play from within the end event must neither stall the film nor skip an object.
  EXPECT_EQ(Watch(film, 7), "0120120");
}

TEST_F(FramesTest, SpritesBeginAStepLaterAndEndTheirLoopWhenAsked) {
  auto& film = Make<TYESpriteAnimation>();
  film.spriteRenderer = film.object.AddComponent<SpriteRenderer>();
  for (auto path : {"toys/ball", "toys/duck", "toys/kite"}) film.sprites.push_back(Resources::Load<Sprite>(path));
  film.frameSpeed = 0.03f;
  film.loop = film.circularPlay = true;
  Start(film);
  auto watch = [&](int frames) {
    std::string seen;
    for (; frames > 0; --frames, Wait(1))
      seen += Text(std::ranges::find(film.sprites, film.spriteRenderer->sprite) - film.sprites.begin());
    return seen;
  };
  film.PlayAnimation();
  EXPECT_EQ(watch(5), "30120");
  film.StopLooping();  // just before the end: one more round
  EXPECT_EQ(watch(6), "120100");
  EXPECT_FALSE(film.IsPlaying());
}

}
