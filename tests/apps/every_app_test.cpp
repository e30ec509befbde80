/*
 * Rules that hold for all apps of the family are checked here by playing each app from its own
 * start. The app's name is the test parameter, and the fixture's helpers sort its rooms: which are
 * played in, which are close-ups, which have doors. From there the tests walk through doors, press
 * the back key, look for what each room needs, collect hearts, call the car and search the saved
 * fields for pictures. Rooms are taken from the running app and none is named but the title, so a
 * new app needs no lines of its own.
 */
#include <filesystem>
#include <map>
#include <set>

#include "core/rewards/gifts.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/rooms/room_navigator.h"
#include "core/sockets/socket.h"
#include "core/toys/placement.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/drawing/texture.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_source.h"
#include "extensions/characters/character_controller.h"
#include "extensions/rewards/hearts.h"
#include "map/gps_map_car.h"
#include "save/save_manager.h"
#include "save/travel/share_item.h"
#include "tests/fixtures/all_rooms.h"
#include "tests/fixtures/checkout.h"
#include "tests/fixtures/played_app.h"

// What each app of the family has. A new one is played here by itself.
namespace Tillory::Test {

using RoomInformations = TYGeneralGameManager::RoomInformations;

// An app without a folder in content/apps is left out, so a checkout that holds just some of the
// apps still passes.
static std::vector<std::string> Family() {
  auto apps = AllApps();
  std::erase_if(apps, [](auto& app) { return !std::filesystem::exists(Checkout() / "content/apps" / app); });
  return apps;
}

class EveryApp : public PlayedApp, public testing::WithParamInterface<std::string> {
 protected:
  EveryApp() : PlayedApp(GetParam()) {}

  // All but the title and the map.
  static std::span<RoomInformations> RoomsToPlayIn() {
    // Relies on the title being first and the map last: of five rooms, those at 1, 2 and 3 remain.
    // With fewer than two rooms the size would wrap round. The span looks into the manager's own
    // list and holds no copies.
    std::span rooms = TYGeneralGameManager::Instance()->rooms;
    return rooms.subspan(1, rooms.size() - 2);
  }
  // A room in which the camera stands still shows one thing from close by.
  static bool IsCloseUp(const RoomInformations& room) { return room.DisableSliderInThisRoom; }
  // A vehicle brings the camera into a room without doors, and a button takes it back.
  static bool HasDoors(const RoomInformations& room) { return !DoorsOf(room).empty(); }
  static std::vector<Ref<TYRoomNavigator>> DoorsOf(const RoomInformations& room) {
    auto doors = ThingsOf(room).GetComponentsBelow<TYRoomNavigator>();
    // A door is told by its name, "To" and the room it leads to. Other navigators are dropped.
    std::erase_if(doors, [](auto& door) { return !door->object.name.starts_with("To"); });
    return doors;
  }
  template <class T>
  static std::vector<Ref<T>> AllIn(const RoomInformations& room) {
    return room.room->template GetComponentsBelow<T>(true);
  }
  static Transform& ThingsOf(const RoomInformations& room) { return room.room->SaveHierarchy->transform; }
};

TEST_P(EveryApp, HasMusicAndAPlaceForEachRoom) {
  auto& rooms = TYGeneralGameManager::Instance()->rooms;
  for (auto& room : rooms) {
    SCOPED_TRACE(room.RoomName);
    // Its own, or that of something which plays there from the start on.
    bool hasPlayer =
        std::ranges::any_of(AllIn<AudioSource>(room), [](auto& it) { return it->loop && it->IsPlaying(); });
    EXPECT_TRUE(hasPlayer || !room.room->backgroundAudioInterpolation.soundData.empty());
    // A room may be three camera widths wide at most: with a half width of 8 that is 3 * 2 * 8 =
    // 48.
    EXPECT_LE(room.rightLimit - room.leftLimit, 3 * 2 * TYCameraManager::Instance()->HalfCameraWidth());
    EXPECT_NEAR(room.room->WorldPosition().x, (room.leftLimit + room.rightLimit) / 2, 0.01f);
    for (auto& other : rooms) {
      if (&other == &room) continue;
      // One of the two gaps is zero or more exactly when the rooms don't overlap. For 0 to 20
      // beside 20 to 40 the larger gap is 0, which passes; for 0 to 20 beside 15 to 35 it is -5,
      // which fails.
      EXPECT_GE(std::max(other.leftLimit - room.rightLimit, room.leftLimit - other.rightLimit), 0) << other.RoomName;
    }
  }
}

TEST_P(EveryApp, DoorsShowWhereTheyLeadAndTheWayBackIsInView) {
  // The walk begins in the first room and goes breadth first: rooms found behind doors are added
  // at the end of the list while the loop runs over it.
  std::vector<std::string> reached{RoomsToPlayIn()[0].RoomName};
  std::map<std::string, std::set<std::string>> roomsBySign;
  for (size_t i = 0; i < reached.size(); ++i) {
    // A copy, since push_back below may move the list's strings while this name is still needed.
    std::string room = reached[i];
    Go(room);
    for (auto& navigator : DoorsOf(*TYCameraManager::Instance()->CurrentRoom())) {
      Transform* door = &navigator->transform;
      // Cuts off "To", so "ToKitchen" leads to "Kitchen".
      std::string next = door->object.name.substr(2);
      SCOPED_TRACE(room + " to " + next);
      auto closed = door->Find("Closed");
      // The sign hangs on the door itself or on its closed leaf, and the first place wins.
      auto sign = door->Find("Sign") ? door->Find("Sign") : closed ? closed->Find("Sign") : nullptr;
      ASSERT_TRUE(sign);
      // The door before this one has led out of the room, so the walk has to return before the
      // next one is tried.
      Go(room);
      // Collects under each picture the rooms it stands for. The check at the end wants one room
      // for each, as two doors to different rooms with the same sign would mislead.
      roomsBySign[Get<SpriteRenderer>(*sign).sprite->name].insert(next);
      if (CanTouch(*door))
        Tap(*door);
      else
        navigator->SimulatePointerDown(navigator->WorldPosition());  // behind a lock, or in a lift
      // Short enough to catch the door while it is open. The longer wait below lets the passage
      // end, so the two can't be joined.
      Wait(0.15f);
      for (auto& farSide : DoorsOf(*TYGeneralGameManager::Instance()->ReturnReferencedRoom(next))) {
        // Just the door that leads back is looked at, and only where both sides have a leaf that
        // opens.
        if (farSide->object.name == "To" + room && door->Find("Open") && farSide->transform.Find("Open"))
          EXPECT_TRUE(Picture(farSide).ends_with("-open")) << "its far side";
      }
      Wait(2);
      ASSERT_EQ(Room(), next);
      EXPECT_TRUE(sign->object.IsActive()) << "it closes by itself";
      auto& camera = *TYCameraManager::Instance();
      auto onCamera = camera.CameraTransform().Find("To" + room);  // in a close-up
      // In a close-up the way back hangs on the camera, elsewhere it stands in the room. Either
      // way it has to lie within half a camera width of the middle.
      Vector2 wayBack = onCamera ? Position(*onCamera) : Position("To" + room);
      EXPECT_LT(std::abs(wayBack.x - camera.CameraTransform().Position().x), camera.HalfCameraWidth());
      // Keeps a room from being walked twice, which also ends the walk where doors lead in a
      // circle.
      if (std::ranges::count(reached, next) == 0) reached.push_back(next);
    }
  }
  // The count is 0 or 1 and is compared with a bool. A room with doors or a close-up has to be
  // reached, and one with neither must not be, since something other than a door leads there.
  for (auto& room : RoomsToPlayIn())
    EXPECT_EQ(std::ranges::count(reached, room.RoomName), HasDoors(room) || IsCloseUp(room)) << room.RoomName;
  for (auto& [sign, rooms] : roomsBySign) EXPECT_EQ(rooms.size(), 1u) << sign;
}

TEST_P(EveryApp, TheBackKeyLeadsOutOfEveryRoomAndPlayBackIn) {
  std::string last;
  for (auto& room : RoomsToPlayIn()) {
    if (!HasDoors(room)) continue;
    Go(room.RoomName);
    // As many presses as there are rooms, enough for a way out that passes through all of them.
    // Those left over fall on the title and must not lead away from it.
    for (size_t i = 0; i < RoomsToPlayIn().size(); ++i) PressBack();
    EXPECT_EQ(Room(), "MainMenu") << room.RoomName;
    // Play is expected to return to a proper room, so a close-up isn't remembered as the last one.
    if (!IsCloseUp(room)) last = room.RoomName;
  }
  Go(last);
  Go("MainMenu");
  // The button may not be active at once, and a tap before that would miss it.
  ASSERT_TRUE(WaitUntil([] { return Thing("MainMenu/Play").IsActive(); }));
  Tap("Play");
  EXPECT_EQ(Room(), last) << "play goes on where it was left";
}

TEST_P(EveryApp, HasASeatASurfaceAndABinInEachRoom) {
  for (auto& room : RoomsToPlayIn()) {
    if (IsCloseUp(room)) continue;
    auto has = [&](std::string_view tag) {
      return std::ranges::any_of(AllIn<TYSocket>(room), [&](auto& socket) {
        // A socket on a figure doesn't count, for the figure can be carried out of the room and
        // takes it along.
        bool isWorn = socket->template GetComponentAbove<Extensions::TYECharacterController>().Get();
        return !isWorn && socket->socketTag.name == tag;
      });
    };
    EXPECT_TRUE(has("Default\\CharSitArea")) << room.RoomName << " has no seat";
    EXPECT_TRUE(has("Miscs\\TrashCan")) << room.RoomName << " has no bin";
    EXPECT_TRUE(std::ranges::any_of(AllIn<TYPlacementCollider>(room),
                                    [&](auto& surface) {
                                      auto collider = surface->Collider();
                                      // A surface needs a solid collider whose top is higher than
                                      // 2, so one that ends at 1.8 isn't enough. As with the
                                      // sockets, what belongs to a figure is left out.
                                      return collider && !collider->IsTrigger() && collider->Bounds().Max().y > 2 &&
                                             !surface->template GetComponentAbove<Extensions::TYECharacterController>();
                                    }))
        << room.RoomName << " has nothing to put a toy on";
    for (auto& socket : AllIn<TYSocket>(room)) {
      // Concerns sockets on bodies that are no toys, such as a vehicle. Those on a toy are exempt,
      // and so are sockets without a collider.
      auto body = socket->Collider() ? socket->template GetComponentAbove<RigidBody>() : nullptr;
      if (body && !body->template GetComponentAbove<TYDraggableObject>())
        EXPECT_TRUE(socket->template GetComponent<RigidBody>())
            << socket->object.Path() << " takes nothing without a RigidBody of its own";
    }
  }
}

TEST_P(EveryApp, HidesHeartsAndGifts) {
  std::set<std::string> names;
  for (auto& gift : Scene::Current().FindAll<TYGiftItem>(true)) {
    // insert tells by its second value whether the name was new, so the later of two gifts with
    // one name is reported.
    EXPECT_TRUE(names.insert(gift->object.name).second) << gift->object.name << " has a namesake";
    EXPECT_FALSE(gift->GetComponent<Extensions::TYECharacterController>()) << gift->object.name << " would travel";
  }
  EXPECT_GE(names.size(), 6u);
  EXPECT_EQ(Scene::Current().FindAll<TYDayGiftItem>(true).size(), 2u);

  for (auto& room : RoomsToPlayIn()) {
    if (!IsCloseUp(room)) EXPECT_GE(AllIn<Extensions::TYEHeart>(room).size(), 3u) << room.RoomName;
  }
  Go(RoomsToPlayIn()[0].RoomName);
  EXPECT_TRUE(WaitUntil([] { return Extensions::TYEHeart::activeHearts.size() >= 3; }, 70));
  int before = TYSaveManager::Instance()->commonData.Hearts();
  // Runs over a copy, so that the loop holds even if a tap changes activeHearts.
  for (auto& heart : std::vector(Extensions::TYEHeart::activeHearts)) {
    Go(heart);
    Tap(heart);
  }
  Wait(3);
  // Asks for exactly three, though the wait above accepts more: a fourth active heart would be
  // tapped as well and bring the sum to before + 4.
  EXPECT_EQ(TYSaveManager::Instance()->commonData.Hearts(), before + 3);
}

TEST_P(EveryApp, ACarComesTakesSomebodyAlongAndDrivesOff) {
  auto& arrival = RoomsToPlayIn()[0];
  Go(arrival.RoomName);
  Get<Custom::GPSMapCar>("FamilyCar").ShowCar();
  ASSERT_TRUE(WaitUntil([] { return Thing("ToMap").IsActive(); }));
  // Taken once the car stands, and used twice: it has to be near the middle of the room now, and
  // the car more than 10 away from it at the end, on whichever side.
  Vector2 middle = Position("FamilyCar");
  EXPECT_NEAR(middle.x, (arrival.leftLimit + arrival.rightLimit) / 2, 1);
  auto& guest = PutPerson(Core::CharacterBodyType::Adult, Core::CharacterGender::Female, At(5, 0.6f), "CH_Guest");
  // The guest gets in before the car is sent off, so the drive is tried with somebody on board.
  Carry(guest, "FamilyCar/DriverSeat");
  EXPECT_TRUE(IsIn(guest, "FamilyCar/DriverSeat"));
  Get<Custom::GPSMapCar>("FamilyCar").HideCar();
  EXPECT_TRUE(WaitUntil([&] { return std::abs(Position("FamilyCar").x - middle.x) > 10; }));
}

// Also those that it doesn't show now: what a cake looks like after a bite.
TEST_P(EveryApp, LetsPicturesTravelWithTheirThings) {
  std::set<std::string> left;
  // Captures nothing and gets the set through context, as the bare pointer handed to
  // MapReferences. An empty reference or one to something else makes the cast null and is passed
  // over.
  auto look = [](void* context, Reference& reference) {
    auto picture = dynamic_cast<Sprite*>(reference.Target());
    if (picture && picture->texture && picture->texture->name.starts_with("SpriteAt"))
      static_cast<std::set<std::string>*>(context)->insert(picture->name);
  };
  for (auto& item : Scene::Current().FindAll<TYShareItem>(true)) {
    if (!item->enabledSharing) continue;
    for (auto& part : item->GetComponentsBelow<Component>(true)) {
      for (const FieldInfo* field : part->Class().allFields) {
        // Goes by the saved fields, not by what is drawn, which is how pictures for a later state
        // are found too.
        if (!field->saved || !field->type->IsStored()) continue;
        FieldAccess value(*field, part.Get());
        MapReferences(*field->type, value.Get(), look, &left);
      }
    }
  }
  // The set has gathered each name once, so a picture used by many things makes one failure.
  for (auto& picture : left)
    ADD_FAILURE() << "other apps won't show " << picture << ": no pictures.list lets it travel";
}

// Hyphens in an app's name aren't allowed in a test name.
INSTANTIATE_TEST_SUITE_P(Family, EveryApp, testing::ValuesIn(Family()), [](auto& info) {
  std::string name = info.param;
  std::ranges::replace(name, '-', '_');
  return name;
});

}
