/*
 * Checks the panels of a showroom one at a time: inventory, banner, update dialog, plain button
 * and drawer, and in the home app the scenery of the title. The fixture opens the room they stand
 * in, and each test then taps or calls a panel and looks at what is left on screen.
 */
#include "core/drawer/bottom_menu.h"
#include "core/interface/buttons.h"
#include "core/interface/inventory.h"
#include "core/interface/update_dialog.h"
#include "core/rooms/main_menu_changer.h"
#include "core/rooms/runtime_sprites.h"
#include "engine/drawing/sprite_renderer.h"
#include "services/notification.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class Panels : public Showroom {
 protected:
  Panels() { Go("Panels"); }
};

TEST_F(Panels, TheInventoryShowsOnePageAndWrapsAround) {
  auto& inventory = Get<TYInventory>("Inventory");
  EXPECT_TRUE(IsIn("Item4", "Place1") && IsIn("Item6", "Place3"));
  EXPECT_LT(Distance(Position("Item5"), Vector2(Get<RectTransform>("Place2").WorldCorners()[0])), 0.01f);
  EXPECT_EQ(inventory.GetPage(2), std::vector{Ref(Thing("Item7"))});
  // Seven items at three to a page make pages 0 to 2. Page 3 therefore wraps to 0 and -1 to 2,
  // while 1 stays as it is.
  for (auto [asked, shown] : {std::pair{3, 0}, {-1, 2}, {1, 1}}) {
    inventory.SetCurrentPage(asked);
    EXPECT_EQ(inventory.CurrentPage(), shown);
  }
  // Without items there is no last page to wrap to, and -1 has to end at 0.
  inventory.objects.clear();
  inventory.SetCurrentPage(-1);
  EXPECT_EQ(inventory.CurrentPage(), 0);
}

TEST_F(Panels, TheBannerEndsWhereItWasSentLast) {
  auto& banner = Get<NotificationPopup>("Banner");
  Tap("ShowBanner");
  Wait(0.6f);
  EXPECT_NEAR(banner.Rectangle().AnchoredPosition().y, -5, 0.01f);
  // The tap follows before the banner has moved for this Show, and the later of the two orders has
  // to win: it ends at 100, not at -5.
  banner.Show();
  Tap("Banner");
  Wait(0.6f);
  EXPECT_NEAR(banner.Rectangle().AnchoredPosition().y, 100, 0.01f);
}

TEST_F(Panels, TheUpdateDialogBeginsHiddenAndTakesPictures) {
  EXPECT_FALSE(CanTouch("Update/No"));
  Tap("ShowUpdate");
  UpdateDialog::instance->SetNoImage(Texture::Create(8, 4));
  EXPECT_EQ(Get<Image>("Update/No").sprite->Size(), (Vector2{8, 4}));
  Tap("Update/No");
  EXPECT_FALSE(CanTouch("Update/No"));
}

TEST_F(Panels, APlainButtonTellsOfItsPressAndThenOfItsClick) {
  static std::string told;
  // The string is static for the sake of the plain function pointers, so it outlives the test and
  // has to be emptied when the test is repeated.
  told.clear();
  Get<UIButton>("Answer").OnMouseDown.Add(+[] { told += "down "; });
  Get<UIButton>("Answer").OnClickThis.Add(+[](UIButton::Type) { told += "click"; });
  Tap("Answer");
  EXPECT_EQ(told, "down click");
}

TEST_F(Panels, TheDeleteButtonOpensTheDrawerAsABinAndLeavesItOpen) {
  // The second tap finds the drawer already open and must not shut it.
  for (int tap = 0; tap < 2; ++tap) {
    Tap("DeleteButton");
    Wait(1);
    EXPECT_TRUE(BottomMenu::IsVisible());
    EXPECT_EQ(BottomMenu::Instance()->GetActiveGroup(), "DELETE");
  }
}

TEST_F(Home, TheTitleKeepsThePicturesOfOneSceneryOnly) {
  EXPECT_EQ(Picture("Layered"), "sky");
  EXPECT_FALSE(Thing("Flat").GetComponentBelow<SpriteRenderer>(true));
  Get<Custom::TYCMainMenuChanger>("MainMenu").SetLowEnd();
  WaitFrames(1);
  EXPECT_FALSE(Thing("Layered").GetComponentBelow<RuntimeSprite>(true));
  EXPECT_EQ(Position("Flat").y, 0);
  // The scenery that isn't wanted is moved out of the way to y = 100 as well as losing its
  // pictures.
  EXPECT_EQ(Position("Layered").y, 100);
}

}
