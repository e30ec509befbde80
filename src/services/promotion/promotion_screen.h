#pragma once
#include "engine/interface/layout.h"
#include "services/promotion/banners.h"

namespace Tillory::Vessant {

// The app whose turn it is, large.
class [[not_saved]] UIScreenCrossPromoTopContent : public InterfaceElement {
 public:
  Ref<UIBannerCrossPromo> banner;
  Ref<UIIconCrossPromo> icon;

  void Show();
  void Hide() { object.SetActive(false); }
  void Reset();
};

// The apps of one family: a grid whose children are icons.
class [[not_saved]] UIScreenCrossPromoBottomContent : public InterfaceElement {
 public:
  enum class GameType : int32_t { BRIGHT_LANE, GLIMMER_HOLLOW, SEAFOAM, HARBORVALE, THREED };

  GameType type = GameType::BRIGHT_LANE;

  void Show();
  void Reset();
  bool IsReady() const;  // no icon waits for its picture
  ParseManager::Games Games() const;
};

// All other apps in a list that scrolls: one on top, and the others by families.
class [[not_saved]] UIScreenCrossPromo : public UIScreen {
 public:
  Ref<RectTransform> scrollView;
  Ref<RectTransform> scrollViewContainer;  // with a vertical layout
  Ref<UIScreenCrossPromoTopContent> topContent;
  Ref<RectTransform> middleContentBL, middleContentGH, middleContentSeafoam, middleContentHarborvale,
      middleContentBLThreed;  // the headers
  Ref<UIScreenCrossPromoBottomContent> bottomContentBL, bottomContentGH, bottomContentSeafoam, bottomContentHarborvale,
      bottomContentBLThreed;

  void Show();
  void Reset();
  void Close();
  float ContainerHeight() const;  // of all sections, shown or not

 private:
  using Section = std::pair<Ref<RectTransform>, Ref<UIScreenCrossPromoBottomContent>>;

  void OnLateFrame();
  std::vector<Section> Sections() const;  // those that it has, the app's own family first
  Ref<VerticalLayout> Layout() const;
};

}
