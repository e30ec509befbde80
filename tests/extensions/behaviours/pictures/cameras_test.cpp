/*
 * Tries out things that take, show or store pictures and sound: a photo camera with its pool of
 * photos, a video camera, a microphone, a postcard whose texture is saved, and a television.
 * FilmCorner puts a woman in front of a backdrop, so that there is a face to photograph, and
 * ScreenRoom visits the screen and the television. The tests wait between steps because shutters,
 * films and fades take game time, and they compare the state before and after restarts, pauses and
 * room changes.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/interface/canvas.h"
#include "engine/interface/control.h"
#include "engine/services/device.h"
#include "engine/video/video_player.h"
#include "extensions/behaviours/pictures/photo_camera.h"
#include "extensions/behaviours/pictures/recorders.h"
#include "extensions/behaviours/pictures/texture_saver.h"
#include "extensions/behaviours/pictures/video_screen.h"
#include "extensions/behaviours/taps/click_object_enabler.h"
#include "save/sharing.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class FilmCorner : public Home {
 protected:
  FilmCorner() {
    Go("Playroom");
    Go("Backdrop");
    Put("people/woman", At(20.2f, 1.2f), "Ann");
    Wait(0.5f);
  }
  // Lists the active photos by number and not by age. The first entry is therefore the oldest only
  // while a single photo is out.
  static std::vector<std::string> PhotosOut() {
    std::vector<std::string> out;
    for (int i = 1; i <= 6; ++i) {
      if (Thing(Text("Photo", i)).IsActive()) out.push_back(Text("Photo", i));
    }
    return out;
  }
};

TEST_F(FilmCorner, EachFaceGivesAPhotoAndTheOldestComesBackForTheSixth) {
  // Held over an empty spot first, to show that the camera needs a face and not merely a finger.
  Hold("PhotoCamera", At(24, 6), 0.5f);
  Wait(1.5f);
  EXPECT_TRUE(PhotosOut().empty());
  Keep("PhotoCamera", "Ann/Sprites/Mask");
  Wait(1.5f);
  ASSERT_EQ(PhotosOut().size(), 1u);
  std::string first = PhotosOut()[0];
  EXPECT_TRUE(Heard("shutter"));
  EXPECT_TRUE(IsIn(first, "PhotoCamera"));
  EXPECT_LT(Position(first).y, Position("PhotoCamera").y - 0.6f);
  // The photo was still hanging below the camera. After the restart it comes off and falls.
  Restart();
  Wait(2);
  EXPECT_FALSE(IsIn(first, "PhotoCamera"));
  EXPECT_LT(Position(first).y, 2.4f);

  // The counts after the second to the seventh shot. Five photos stay out at most, so from the
  // sixth shot on one has to come back for each new one.
  for (size_t out : {2, 3, 4, 5, 5, 5}) {
    Carry("PhotoCamera", At(23, 0.6f));  // not past her face
    Wait(1);
    Hold("PhotoCamera", "Ann/Sprites/Mask", 0.2f);
    Wait(1.5f);
    EXPECT_EQ(PhotosOut().size(), out);
  }
  Get<TYDraggableObject>(first).DestroyMe();
  // A photo that leaves play goes back into the camera, where it can be used again.
  EXPECT_TRUE(IsIn(first, "PhotoCamera"));
}

TEST_F(FilmCorner, WithoutTheSpawnerTheOldestPhotoComesBackForTheLast) {
  auto& camera = Get<Extensions::TYEPhotoCamera>("PhotoCamera");
  // Three photos go into the pool before setPics is told, so that it finds them there. With three,
  // the third shot already calls the oldest back, and so the count stays at 2.
  for (int i = 1; i <= 3; ++i) Thing(Text("Photo", i)).transform.SetParent(&camera.picturesPool->transform, false);
  camera.object.Tell("setPics");
  for (size_t out : {1, 2, 2, 2, 2}) {
    camera.object.Tell("generateDraggablePicture");
    Wait(0.2f);
    EXPECT_EQ(PhotosOut().size(), out);
  }
}

TEST_F(FilmCorner, VideoCameraWhirsInHandsAlone) {
  for (auto [place, whirs] :
       {std::pair{"Ann/Sprites/LeftHand", true}, {"Ann/Sprites/RightHand", true}, {"Box", false}}) {
    // Only the last round needs the box. It must not throw out a toy that is bigger than itself,
    // or the camera would not stay in it for the check below.
    if (!whirs) Put("books/compartment", At(17, 4), "Box").GetComponent<TYSocket>()->RemoveIfDraggableIsBigger = false;
    WaitFrames(2);
    Sounds();
    Carry("VideoCamera", place);
    Wait(0.5f);
    EXPECT_TRUE(IsIn("VideoCamera", place));
    EXPECT_EQ(Heard("whirr"), whirs) << place;
  }
}

TEST_F(FilmCorner, MicrophoneIsOnAgainAfterAShortPressAndGoesOffByItself) {
  auto& microphone = Get<Extensions::TYEMicrophone>("Microphone");
  Tap("Microphone");
  EXPECT_FALSE(microphone.IsOn());
  Wait(0.5f);
  // The short press turned it off, and this new one turns it on. The finger stays down through the
  // next three seconds, so it goes off without being let go.
  Keep("Microphone", At(22, 6));
  EXPECT_TRUE(microphone.IsOn());
  Wait(3);
  EXPECT_FALSE(microphone.IsOn());
  LetGo();
}

class ScreenRoom : public Showroom {
 protected:
  ScreenRoom() {
    Go("Screen");
    Go("Television");
  }
  // The network is set for the whole device and not for the fixture, so a value left behind would
  // reach the tests that follow.
  ~ScreenRoom() override { Device::Set("network", ""); }
  static Extensions::TYEVideoPlayer& Television() { return Get<Extensions::TYEVideoPlayer>("Television"); }
  void TapTwice() {
    Tap("Television/Case");
    Wait(0.3f);
    Tap("Television/Case");
  }
};

TEST_F(ScreenRoom, APictureOutlivesSavesAndIsEncodedOnlyOnce) {
  auto shown = [] { return Get<SpriteRenderer>("Postcard").sprite; };
  // Returns a reference, so that the byte added below lands in the component's own buffer.
  auto bytes = []() -> auto& { return Get<Extensions::TYETextureSaver>("Postcard").textureBytes; };
  Vector2 size = shown()->Size();
  auto photo = Texture::Create(16, 16);
  photo->SetPixels(std::vector<Color32>(256, {200, 40, 40, 255}));
  Get<SpriteRenderer>("Postcard").sprite = Sprite::Create(photo, {0, 0, 16, 16});
  TYSharing::Instance().Save();
  ASSERT_FALSE(bytes().empty());
  bytes().push_back(7);  // no encoder ends a file so
  // This is a copy, since auto drops the reference. It keeps the marked bytes for comparison
  // whatever the component does with its own.
  auto marked = bytes();
  TYSharing::Instance().Save();
  Pause();
  EXPECT_TRUE(shown());
  for (int round = 0; round < 2; ++round) {
    Restart();
    WaitFrames(2);
    EXPECT_EQ(bytes(), marked);
    ASSERT_TRUE(shown());
    EXPECT_NEAR(shown()->texture->Pixel(8, 8).r, 200, 8);
    // The new sprite is only 16 pixels wide, yet after a restart the postcard has to be as wide as
    // it was with its first picture.
    EXPECT_NEAR(shown()->Size().x, size.x, 0.02f);
  }
  Get<SpriteRenderer>("Postcard").sprite = nullptr;  // wiped, it stays so
  Pause();
  EXPECT_FALSE(shown());
}

TEST_F(ScreenRoom, TwoTapsFillTheViewUntilSomethingEndsThat) {
  // A canvas that has nothing to do with the television, taken out of its parent. Full screen
  // turns it off, and every ending must turn it on again.
  auto& other = *Put("interface/canvas", At(0, 0), "Other").GetComponent<Canvas>();
  other.object.transform.SetParent(nullptr);
  // Leaving for another room comes last, since the rounds before it need the television in view.
  std::pair<const char*, std::function<void()>> endings[] = {
      {"the film's end", [&] { Wait(8.5f); }},
      {"its button", [&] { Television().exitFullscreenButton->OnClicked(*Television().exitFullscreenButton); }},
      {"a pause", [&] { Pause(); }},
      {"another room", [&] { Go("MainMenu"); }}};
  for (auto& [name, end] : endings) {
    SCOPED_TRACE(name);
    Wait(1.5f);
    TapTwice();
    ASSERT_TRUE(Television().IsFullScreen());
    EXPECT_TRUE(Television().VideoPlayer()->IsPlaying());
    EXPECT_FALSE(other.IsEnabled());
    end();
    EXPECT_FALSE(Television().IsFullScreen());
    EXPECT_FALSE(Extensions::TYEVideoPlayer::FullScreenQuad().IsActive());
    EXPECT_TRUE(other.IsEnabled());
  }
}

TEST_F(ScreenRoom, AddressesArePlayedOnlyOverALocalNetwork) {
  Television().videoList = {{"https://films.invalid/boat.avi"}};
  for (auto [network, plays] : {std::pair{"mobile", false}, {"local", true}, {"none", false}}) {
    Device::Set("network", network);
    Television().PlayRandom();
    WaitFrames(3);
    // The first call may only set things going, so the answer is taken three frames later. With
    // one address in the list the random choice has a single outcome.
    EXPECT_EQ(Television().PlayRandom(), plays) << network;
  }
  EXPECT_EQ(Television().VideoPlayer()->Address(), "https://films.invalid/boat.avi");
}

TEST_F(ScreenRoom, ASwitchThatIsPutAwayInMidFadeWorksAfterwards) {
  auto& button = Put("books/knob", At(-14, 6), "Switch");
  auto& light = button.AddComponent<Custom::TYCClickObjectEnablerNonR>();
  light.objectsToSet = {Thing("Television/Case")};
  light.toFadeIn = true;
  light.fadeInTime = 1;
  WaitFrames(2);
  Tap("Switch");
  // Turned off and on while the fade of one second has barely begun. The case must be fully opaque
  // at once, and the next tap has to hide it as usual.
  button.SetActive(false);
  button.SetActive(true);
  EXPECT_EQ(Get<SpriteRenderer>("Television/Case").color.a, 1);
  WaitFrames(2);
  Tap("Switch");
  EXPECT_FALSE(Thing("Television/Case").IsActive());
}

}
