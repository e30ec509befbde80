/*
 * Fills the promotion screen from the game lists of ParseManager and keeps its scrolling container
 * as tall as its content. Showing the screen sets the top app, then puts the families in order,
 * hides the empty ones and lets each grid size itself and hand its games to its icons. The late
 * frame adds up those heights, so it depends on the sizes that the grids have set. Without a
 * complete layout both steps do nothing.
 */
#include "services/promotion/promotion_screen.h"

#include "core/start/game_information.h"

namespace Tillory::Vessant {

static constexpr float iconRowHeight = 350;

static FrameworkDirectories::SharedFolderType OwnFamily() {
  auto build = RuntimeGameInformations::Instance();
  // Without build information the app counts as brightlane, which leaves the sections in their
  // written order.
  return build ? build->shareFolderType : FrameworkDirectories::SharedFolderType::brightlane;
}

void UIScreenCrossPromoTopContent::Show() {
  auto backend = ParseManager::Instance();
  if (!backend || !backend->PromoGame()) return;
  object.SetActive(true);
  if (banner) banner->Show(*backend->PromoGame());
  if (icon) icon->Show(*backend->PromoGame(), true);
}

void UIScreenCrossPromoTopContent::Reset() {
  if (banner) banner->Reset();
  if (!icon) return;
  icon->SetVisibility(false);
  icon->Reset();
}

ParseManager::Games UIScreenCrossPromoBottomContent::Games() const {
  // Indexed by GameType, so both must keep the same order: SEAFOAM is 2 and picks the third
  // getter. A type outside the table, also a negative one, which turns into a huge size_t, gives
  // an empty list.
  constexpr std::array lists{&ParseManager::GetBLGamesList, &ParseManager::GetGHGamesList,
                             &ParseManager::GetSeafoamGamesList, &ParseManager::GetHarborvaleGamesList,
                             &ParseManager::GetBLThreedGamesList};
  auto backend = ParseManager::Instance();
  auto family = static_cast<size_t>(type);
  return backend && family < lists.size() ? ((*backend).*lists[family])() : ParseManager::Games{};
}

void UIScreenCrossPromoBottomContent::Show() {
  auto grid = GetComponent<GridLayout>();
  // The number of columns is a divisor below, so zero must not get past here.
  if (!grid || grid->columns <= 0) return ComplainOnce("it needs a grid with a number of columns");
  auto games = Games();
  auto icons = GetComponentsBelow<UIIconCrossPromo>(true);
  // Whole-number division on the icons in the grid, not on the games: 7 icons in 3 columns give 7
  // / 3 + 1 = 3 rows, and with a spacing of 10 a height of 3 * 360 = 1080.
  auto rows = static_cast<float>(std::ssize(icons) / grid->columns + 1);
  Rectangle().SetSize({Rectangle().Size().x, rows * (iconRowHeight + grid->spacing.y)});
  // The shorter list decides: games beyond the last icon aren't shown, and icons beyond the last
  // game aren't touched here.
  for (size_t i = 0; i < std::min(icons.size(), games.size()); ++i) icons[i]->Show(games[i], true);
}

void UIScreenCrossPromoBottomContent::Reset() {
  for (auto& icon : GetComponentsBelow<UIIconCrossPromo>(true)) icon->Reset();
}

bool UIScreenCrossPromoBottomContent::IsReady() const {
  auto icons = GetComponentsBelow<UIIconCrossPromo>(true);
  // An icon without a loader counts as ready, and so does a grid without icons.
  return std::none_of(icons.begin(), icons.end(), [](auto& icon) { return icon->loader && icon->loader->Active(); });
}

std::vector<UIScreenCrossPromo::Section> UIScreenCrossPromo::Sections() const {
  std::vector<Section> sections{{middleContentBL, bottomContentBL},
                                {middleContentGH, bottomContentGH},
                                {middleContentSeafoam, bottomContentSeafoam},
                                {middleContentHarborvale, bottomContentHarborvale},
                                {middleContentBLThreed, bottomContentBLThreed}};
  // Must come before the erasing: only in the full list do 0 and 1 surely stand for these two
  // families.
  if (OwnFamily() == FrameworkDirectories::SharedFolderType::glimmerhollow) std::swap(sections[0], sections[1]);
  std::erase_if(sections, [](const Section& section) { return !section.first || !section.second; });
  return sections;
}

Ref<VerticalLayout> UIScreenCrossPromo::Layout() const {
  auto layout = scrollViewContainer ? scrollViewContainer->GetComponent<VerticalLayout>() : nullptr;
  if (layout && scrollView && topContent) return layout;
  // Complains once because OnLateFrame asks again and again.
  ComplainOnce("it needs a view, a container with a vertical layout, and a top content");
  return nullptr;
}

void UIScreenCrossPromo::Show() {
  auto layout = Layout();
  if (!layout) return;
  UIScreen::Show();
  scrollViewContainer->SetAnchoredPosition({});
  auto backend = ParseManager::Instance();
  bool hasTop = backend && backend->PromoGame();
  hasTop ? topContent->Show() : topContent->Hide();
  layout->padding = {.top = hasTop ? -5.0f : -50.0f};

  // Headers and grids take turns from index 1 on: the first family gets 1 and 2, the second 3 and
  // 4. Hidden families use up their places too, so the order holds when they appear. A freemium
  // app keeps the order it was built with.
  int place = 1;
  for (auto& [header, grid] : Sections()) {
    // A family that was missing while the tables hadn't answered comes when they have.
    for (SceneObject* part : {&header->object, &grid->object}) {
      part->SetActive(!grid->Games().empty());
      if (OwnFamily() != FrameworkDirectories::SharedFolderType::freemium) part->transform.SetSiblingIndex(place++);
    }
    grid->Show();
  }
}

void UIScreenCrossPromo::Reset() {
  if (topContent) topContent->Reset();
  if (bottomContentBL) bottomContentBL->Reset();
  Hide();
}

void UIScreenCrossPromo::Close() {
  if (bottomContentBL) {
    for (auto& icon : bottomContentBL->GetComponentsBelow<UIIconCrossPromo>(true)) icon->Hide();
  }
  Hide();
}

float UIScreenCrossPromo::ContainerHeight() const {
  float height = 0;
  for (auto& [header, grid] : Sections()) height += header->Size().y + grid->Rectangle().Size().y;
  return height;
}

void UIScreenCrossPromo::OnLateFrame() {
  auto layout = Layout();
  if (!layout) return;
  float height = ContainerHeight() + layout->spacing * static_cast<float>(scrollViewContainer->transform.ChildCount());
  if (topContent->object.IsActiveSelf()) {
    height += topContent->Rectangle().Size().y;
    // With the top app shown, a list that fits the view leaves the container's size as it is. In a
    // view of 1000, a height of 900 changes nothing, while 1200 becomes 1300 with the extra 100
    // below.
    if (height <= scrollView->Size().y) return;
    height += 100;
  }
  scrollViewContainer->SetSize({scrollViewContainer->Size().x, height});
}

}
